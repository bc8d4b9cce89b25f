#pragma once

#include <string>
#include <vector>

#include "Screens/Stickers/AlbumPage.h"

namespace vorlane {

class StickerCollectionScreen;
class Textfield;

// The right-hand page of the open album: the explanation, the title page of a case, or stickers. What is new on it is shown one after
// the other when the page has come, and is new no more then.
class StickerCollectionPage : public AlbumPage {
public:
    static StickerCollectionPage* create(StickerCollectionScreen* screen);

    std::string getTitle() const;
    std::string getStickerCount() const;  // how many of its stickers the player has
    const StickerPagesLayout& getLayout() const { return _layout; }
    void onAppeared();

private:
    struct NewSticker {
        StickerSprite* card;
        CCNodeRGBA* title;  // or null
    };

    explicit StickerCollectionPage(StickerCollectionScreen* screen);
    void _build(CCDictionary* page) override;
    Textfield* _addText(const std::string& text, float size, const ccColor3B& color, const CCPoint& position, const CCSize& room);

    // --- pages without stickers
    void _buildExplanation();
    void _buildCaseTitle();
    void _buildLockedTitle();
    void _addBorder(const CCPoint& position, const CCSize& size);

    // --- stickers
    void _buildStickerPage(CCDictionary* page);
    void _addScribbles();

    // --- what is new
    void _onSticker(const StickerId& sticker, StickerSprite* card, CCNodeRGBA* title) override;
    void _onPicture(const std::vector<StickerId>& stickers, const PictureCard& picture) override;
    void _revealNext();
    void _revealPicture(const PictureCard& picture);
    void _endReveal();

    StickerCollectionScreen* _screen;
    std::vector<StickerId> _shownNew;
    std::vector<NewSticker> _newStickers;
    std::vector<PictureCard> _newPictures;  // their common picture has just become complete
    std::size_t _revealed = 0;
};

}  // namespace vorlane
