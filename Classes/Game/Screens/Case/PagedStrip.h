#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Widget/SimpleScrollView.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;

// Boxes in columns that scroll sideways and rest on whole columns. What leaves on one side fades out; an arrow beside each end moves on by
// one column. Its position is the lower left corner of what is seen.
class PagedStrip : public CCNode, public SimpleScrollViewDelegate {
public:
    struct Layout {
        int columnWidth, visibleColumns;
        float height;
        CCPoint arrow;  // how far the arrows stand outside, and their height
    };
    static PagedStrip* create(const Layout& layout, const std::string& arrowFrame);  // "": no arrows

    // In the middle of a column. After the last one, finish shows the first columns or the last ones.
    void addBox(CCNodeRGBA* box, int column, float y);
    void finish(bool atEnd);
    void setOnClicked(std::function<void(int column, float y)> onClicked) { _onClicked = std::move(onClicked); }
    void setInteractionBlocked(bool blocked);

    void scrollViewDidScroll(SimpleScrollView* view, const CCPoint& delta) override;
    void scrollViewClicked(SimpleScrollView* view, const CCPoint& point) override;

private:
    explicit PagedStrip(const Layout& layout) : _layout(layout) {}
    void _build(const std::string& arrowFrame);
    ControlButton* _addArrow(const std::string& frame, bool isLeft);
    void _updateArrows();
    void _scrollBy(int columns);
    void _onLeftArrow(CCObject* sender, unsigned event) { _scrollBy(-1); }
    void _onRightArrow(CCObject* sender, unsigned event) { _scrollBy(1); }

    const Layout _layout;
    std::vector<CCNodeRGBA*> _boxes;  // children of the container
    int _columns = 0;
    bool _isBlocked = false;
    std::function<void(int, float)> _onClicked;

    // children
    CCNode* _container = nullptr;
    SimpleScrollView* _view = nullptr;
    ControlButton *_leftArrow = nullptr, *_rightArrow = nullptr;
};

}  // namespace vorlane
