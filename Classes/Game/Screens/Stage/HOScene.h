#pragma once

#include <string>

#include "Widget/LayerPanZoom.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

class HOItem;

// The crowded picture of a hidden-object scene between the bars. The player moves and enlarges it. It is never stretched: where the
// window is wider, the place goes on out of focus.
class HOScene : public CCNode {
public:
    static HOScene* create(const std::string& picturePath, const CCRect& area);

    LayerPanZoom* getPanZoom() const { return _panZoom; }
    CCNode* getItemLayer() const { return _itemLayer; }  // as large as the picture

    void playIntro();  // from the middle back to the whole picture
    void zoomOut(float seconds);
    void zoomTo(const HOItem* item, float scale, float seconds);
    // The item of the list that lies below a point of the window, or else the nearest one close by, or null. Later ones lie above the others.
    HOItem* findItemAt(const CCPoint& point, CCArray* candidates) const;
    CCRect getVisibleArea() const { return _area; }

    void visit() override;

private:
    void _addPicture(const std::string& picturePath);

    CCRect _area;
    LayerPanZoom* _panZoom = nullptr;
    CCSprite *_picture = nullptr, *_surroundings = nullptr;
    CCNode* _itemLayer = nullptr;
};

}  // namespace vorlane
