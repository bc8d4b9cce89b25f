#pragma once

#include <map>
#include <vector>

#include "Managers/Stickers/StickerCollection.h"
#include "Network/ImageCacheManager.h"
#include "Shader/ShaderNodes.h"
#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNodeRGBA.h"

namespace vorlane {

class QBDrawNode;

// The card of a sticker, on the pages of the album and from an opened pack. A pack's cards lie face down until they are turned over.
// Several stickers that make one picture together share a card, once the player owns them all.
class StickerSprite : public CCNodeRGBA, public ImageCacheManagerDelegate {
public:
    static StickerSprite* create(const StickerId& sticker, bool withShadow);
    static StickerSprite* createFaceDown(const std::string& key);
    // In reading order. The gap is what the card is larger than its pictures. Null without stickers or rows.
    static StickerSprite* createBlock(const std::vector<StickerId>& stickers, const CCSize& grid, const CCSize& gap, bool withShadow);
    ~StickerSprite() override;

    void setNew();  // with a sign in the corner, once the face is up
    bool isNew() const { return _isNew; }
    bool isFaceDown() const { return _faceDown; }
    void reveal(bool playSound);

    // Under the finger, while it is face down. Both answer the seconds that it takes.
    float press(const CCPoint& touchPoint);
    float letGo();

    void sweepOver(CCNode* light, float duration);  // moves it over the picture from left to right, and no further

    void setVisible(bool visible) override;
    void onImageRequestFinished(bool error, int64_t code, HttpImageRequest* request) override;

private:
    enum { kFlipTag = 100, kPressTag = 101, kReleaseTag = 102 };

    StickerSprite(const std::vector<StickerId>& stickers, const CCSize& grid, const CCSize& gap, bool faceDown);

    CCSize _getCardSize(bool asShown) const;  // else as its art lies
    void _build(bool withShadow);
    void _buildGround(bool withShadow);
    void _buildFrame();
    CCNode* _addToFace(CCNode* node, int z);
    CCScale9Sprite* _createBorder() const;
    CCPoint _getSweepStart() const;

    void _requestPictures();
    void _request(int index);
    void _showPicture();
    void _compose();
    void _removePlaceholders();

    void _turnFace();
    void _onTurned();
    void _sweepLight();
    void _endSweep();
    void _showBadge(bool immediately);
    void _showRareLabel();

    const LoadedSheet _sheet;
    const std::vector<StickerId> _stickers;
    const int _columns, _rows;
    const CCSize _gap;
    const bool _rare, _lying;  // lying: its picture is kept turned by a quarter
    bool _faceDown;
    const bool _turned;  // the art lies on its side from the start
    bool _isNew = false, _sweepIsPending;
    bool _isBuilt = false, _playsSound = false;
    std::map<HttpImageRequest*, int> _requests;  // under way, with the places of their stickers
    int _missing;                                // pictures

    CCNodeRGBA* _face = nullptr;
    CCNode *_background = nullptr, *_back = nullptr, *_spinner = nullptr, *_glow = nullptr, *_badge = nullptr;
    ShaderFlashTint<CCNodeRGBA>* _picture = nullptr;
    CCClippingNode* _clip = nullptr;
    QBDrawNode* _stencil = nullptr;
};

}  // namespace vorlane
