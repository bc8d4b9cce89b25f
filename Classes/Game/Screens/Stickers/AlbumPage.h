#pragma once

#include <limits>
#include <string>
#include <vector>

#include "Managers/Stickers/StickerCollection.h"
#include "Screens/Stickers/AlbumPageAddress.h"
#include "Screens/Stickers/StickerPagesLayout.h"
#include "cocos2d/nodes/CCNodeRGBA.h"

namespace vorlane {

class StickerSprite;

// What both pages of the open album have in common: the stickers in their places, with the pictures that some make together and their
// titles. Its position is that of the book.
class AlbumPage : public CCNodeRGBA {
public:
    void setPage(const AlbumPageAddress& address);

protected:
    struct PictureCard {
        StickerSprite* card;
        CCSize grid;
        std::vector<CCNodeRGBA*> titles;
    };

    explicit AlbumPage(const CCPoint& origin);

    virtual void _build(CCDictionary* page) = 0;  // null: the album has no such page
    virtual bool _isShown(const StickerId& sticker) const;
    virtual void _onSticker(const StickerId& sticker, StickerSprite* card, CCNodeRGBA* title) {}  // the title may be null
    virtual void _onPicture(const std::vector<StickerId>& stickers, const PictureCard& picture) {}

    void _add(CCNode* node, const CCPoint& position);
    CCSprite* _addArt(const std::string& frame, const CCPoint& position);
    void _buildStickers(CCDictionary* page);
    float _getRightEdge(CCDictionary* stickers) const;
    StickerId _getSticker(int number) const { return {"C", _address.caseId, number}; }

    CCPoint _origin;                                         // the middle of the page, from the position of the book
    float _leftEdge = std::numeric_limits<float>::lowest();  // from there; nobody sees what ends left of it
    const StickerPagesLayout _layout;
    AlbumPageAddress _address;

private:
    std::vector<CCNodeRGBA*> _buildKeyTitles(CCDictionary* page);
    std::vector<int> _buildPictures(CCDictionary* page, const std::vector<CCNodeRGBA*>& keyTitles);
    std::vector<CCNodeRGBA*> _buildTitles(CCDictionary* boxes);
    void _buildSticker(int number, CCDictionary* place);
    void _addPlaceholder(const StickerId& sticker, const CCPoint& position);
    CCNodeRGBA* _addTitle(const std::string& text, CCArray* box);
    std::vector<StickerId> _getStickers(CCArray* numbers) const;  // none unless all are shown
};

}  // namespace vorlane
