#pragma once

#include "system/Cover.h"

namespace os {

struct AlertText {
    std::string title, message;
    std::vector<std::string> buttons;  // at least one
    int preferred = 0;                 // the button that stands out
    int wayOut = 0;                    // the one that Escape presses
};

// A panel with a title, a message and buttons. Belongs to whoever shows it.
class AlertView : public Cover {
public:
    static AlertView* create(const AlertText& text, std::function<void(int button)> onTap);
    void press(Key key) override;

private:
    AlertView(const AlertText& text, std::function<void(int button)> onTap);
    void _build();
    void _buildPanel(const cocos2d::CCRect& box);
    void _buildTitle(const std::string& title, const cocos2d::CCPoint& centre);

    const AlertText _text;
    const std::function<void(int button)> _onTap;
};

}  // namespace os
