/*
 * Fills the left-hand page according to how much of it the window shows. Pages with stickers are
 * shifted so that their last column meets the fold, and then built by the base class; others get a
 * single picture. Below a smallest width the page stays empty.
 */
#include "Screens/Stickers/AlbumPageBefore.h"

#include "Player/Player.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

AlbumPageBefore* AlbumPageBefore::create(float seenWidth) { return autoreleased(new AlbumPageBefore(seenWidth)); }

AlbumPageBefore::AlbumPageBefore(float seenWidth) : AlbumPage(CCPointZero), _seenWidth(seenWidth) {}

// Where it has no stickers, whoever collects keeps a list.
void AlbumPageBefore::_build(CCDictionary* page) {
    constexpr float kSmallest = 180, kWithList = 330;
    const bool hasStickers = page && _address.page > 0 && !utils::getBoolForKey(page, "isTitle");
    if (_seenWidth < (hasStickers ? kSmallest : kWithList)) return;
    if (hasStickers) {
        // Must come before the stickers are built, since they are placed and cut by the values set
        // here.
        _moveToFold(utils::getDictionaryForKey(page, "stickers", false, true));
        _buildStickers(page);
    } else {
        _origin.x = -236;
        _addArt(_address.page > 0 ? "stickers_book_swaps" : "stickers_book_owner", CCPointZero)->setScale(2);
    }
}

bool AlbumPageBefore::_isShown(const StickerId& sticker) const {
    return AlbumPage::_isShown(sticker) && !Player::getInstance()->isStickerNew(sticker);
}

// Its last column ends there, however narrow it is.
void AlbumPageBefore::_moveToFold(CCDictionary* stickers) {
    constexpr float kFold = 135;
    const float end = _getRightEdge(stickers);
    _origin.x = -kFold - end;
    // With an end of 369 and 300 seen, the origin is -504 and the edge 204, which is -300 from the
    // book.
    _leftEdge = end + kFold - _seenWidth;
}

}  // namespace vorlane
