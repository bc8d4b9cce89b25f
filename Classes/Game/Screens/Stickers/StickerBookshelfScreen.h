#pragma once

#include <vector>

#include "Content/CityDownloadManager.h"
#include "Screens/Stickers/StickerBottomBar.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class SimpleScrollView;

// An album on the shelf: that of a city, or a plain one while the city is not on the device.
class StickerBookshelfSlot : public CCNodeRGBA {
public:
    static StickerBookshelfSlot* create(int cityId);
    int getCityId() const { return _cityId; }
    bool containsPoint(const CCPoint& local) const;
    void press(bool pressed);
    void refresh();  // the city has arrived

private:
    explicit StickerBookshelfSlot(int cityId) : _cityId(cityId) {}
    CCSprite* _addBook();
    void _addSigns();

    const int _cityId;
    CCSprite* _book = nullptr;
    CCNode* _signs = nullptr;
};

// The shelf with the sticker albums of all cities whose collection is open.
class StickerBookshelfScreen : public Layer, public StickerBottomBarDelegate, public CityDownloadManagerDelegate {
public:
    static StickerBookshelfScreen* create(bool openWithPacksPopup);
    ~StickerBookshelfScreen() override;

    std::vector<std::string> getSoundEffects() override { return {}; }
    void build() override;
    Layer* createAgain() override { return _isBlocked ? nullptr : create(false); }
    bool ccTouchBegan(CCTouch* touch, CCEvent* event) override;
    void ccTouchMoved(CCTouch* touch, CCEvent* event) override;
    void ccTouchEnded(CCTouch* touch, CCEvent* event) override;
    void ccTouchCancelled(CCTouch* touch, CCEvent* event) override { _letGo(); }

    void onBottomBarButton(int button) override;
    bool goBack() override;
    void onCityDownloadFinished(int cityId, DownloadState state) override;

private:
    explicit StickerBookshelfScreen(bool openWithPacksPopup);
    void _buildGround();
    void _buildBooks();
    static void _addThing(CCNode* row, std::size_t place);
    void _setBlocked(bool blocked);
    StickerBookshelfSlot* _findSlot(CCTouch* touch) const;
    void _letGo();
    void _open(int cityId);

    const LoadedSheet _sheet;
    const bool _openWithPacksPopup;
    bool _isBlocked = false;
    std::vector<StickerBookshelfSlot*> _slots;  // children of the row
    StickerBookshelfSlot* _pressed = nullptr;
    CCPoint _touchStart;
    SimpleScrollView* _view = nullptr;
    StickerBottomBar* _bottomBar = nullptr;
};

}  // namespace vorlane
