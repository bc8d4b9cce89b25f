#pragma once

#include <limits>
#include <string>
#include <vector>

#include "Managers/Stickers/StickerCollection.h"
#include "Screens/Stickers/AlbumPageAddress.h"
#include "Screens/Stickers/StickerPagesLayout.h"
#include "cocos2d/nodes/CCNodeRGBA.h"

namespace vorlane {

class StickerCollectionScreen;
class StickerSprite;
class Textfield;

// The right-hand page of the open album: the explanation, the title page of a case, or stickers. What is new on it is shown one after
// the other when the page has come, and is new no more then. Its position is that of the book.
class StickerCollectionPage : public CCNodeRGBA {
public:
    static StickerCollectionPage* create(StickerCollectionScreen* screen);
    // The page before, on the left. A wide window shows that much of it, from the fold on. Nothing on it is new.
    static StickerCollectionPage* createBefore(StickerCollectionScreen* screen, float seenWidth);

    void setPage(const AlbumPageAddress& address);
    std::string getTitle() const;
    std::string getStickerCount() const;  // how many of its stickers the player has
    const StickerPagesLayout& getLayout() const { return _layout; }
    void onAppeared();

private:
    // A group of stickers whose common picture has just become complete.
    struct NewPicture {
        StickerSprite* card;
        CCSize grid;
        std::vector<CCNodeRGBA*> titles;
    };
    struct NewSticker {
        StickerSprite* card;
        CCNodeRGBA* title;  // or null
    };

    StickerCollectionPage(StickerCollectionScreen* screen, float seenWidth);
    bool _isBefore() const { return _seenWidth > 0; }
    void _add(CCNode* node, const CCPoint& position);
    CCSprite* _addArt(const std::string& frame, const CCPoint& position);
    Textfield* _addText(const std::string& text, float size, const ccColor3B& color, const CCPoint& position, const CCSize& room);

    // --- the page before
    void _buildBefore(CCDictionary* page);
    void _moveToFold(CCDictionary* stickers);

    // --- pages without stickers
    void _buildExplanation();
    void _buildCaseTitle();
    void _buildLockedTitle();
    void _addBorder(const CCPoint& position, const CCSize& size);

    // --- stickers
    void _buildStickers(CCDictionary* page);
    std::vector<CCNodeRGBA*> _buildKeyTitles(CCDictionary* page);
    std::vector<int> _buildPictures(CCDictionary* page, const std::vector<CCNodeRGBA*>& keyTitles);
    void _buildSticker(int number, CCDictionary* place);
    void _addPlaceholder(const StickerId& sticker, const CCPoint& position);
    CCNodeRGBA* _addTitle(const std::string& text, CCArray* box);
    void _addScribbles();
    bool _isShown(const StickerId& sticker) const;
    StickerId _getSticker(int number) const { return {"C", _address.caseId, number}; }
    std::vector<StickerId> _getStickers(CCArray* numbers) const;  // none unless all are shown

    // --- what is new
    void _revealNext();
    void _revealPicture(const NewPicture& picture);
    void _endReveal();

    StickerCollectionScreen* _screen;
    const float _seenWidth;                                  // of the page before, else 0
    CCPoint _origin;                                         // the middle of the page, from the position of the book
    float _leftEdge = std::numeric_limits<float>::lowest();  // from there; nobody sees what ends left of it
    const StickerPagesLayout _layout;
    AlbumPageAddress _address;
    std::vector<StickerId> _shownNew;
    std::vector<NewSticker> _newStickers;
    std::vector<NewPicture> _newPictures;
    std::size_t _revealed = 0;
};

}  // namespace vorlane
