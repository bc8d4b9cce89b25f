#pragma once

#include <string>

#include "Shader/ShaderNodes.h"
#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class BoosterBox;
class ControlButton;
class Textfield;
struct HappyHourInfo;

class BoosterBoxDelegate {
public:
    virtual ~BoosterBoxDelegate() = default;
    virtual void onBoosterAdded(BoosterBox* box) {}   // charges the player, then calls confirmPurchase at once
    virtual void onBoosterTapped(BoosterBox* box) {}  // on its picture: takes it along, or leaves it here
};

// One booster on the screen before a scene: its picture, the stock, and a button that buys one more. A happy hour can give it away.
class BoosterBox : public ShaderGrey<CCNode> {
public:
    // Title and text are keys of the tooltip.
    static BoosterBox* create(int boosterId, const std::string& iconFrame, const std::string& titleKey, const std::string& textKey,
                              bool forceAvailable = false);
    void setDelegate(BoosterBoxDelegate* delegate) { _delegate = delegate; }  // not held

    void confirmPurchase();   // of the one that was asked for
    void highlight(bool on);  // taken along
    bool isHighlighted() const { return _isHighlighted; }
    void showTooltip();

    int getId() const { return _id; }
    int getStock() const { return _stock; }
    int getPending() const { return _pending; }  // while the delegate is asked
    int getPrice() const { return _price; }      // -1 when it can't be bought
    bool isAvailable() const { return _isAvailable; }
    bool isHappyHour() const { return _isHappyHour; }
    CCSize getSize() const { return getContentSize(); }
    CCPoint getIconPosition() const;  // in the box's parent

private:
    BoosterBox(int boosterId, const std::string& iconFrame, const std::string& titleKey, const std::string& textKey, bool forceAvailable);
    void _build();
    void _buildFlag(const HappyHourInfo& event);
    void _buildPlusButton();
    void _buildCounters();
    void _buildUnavailableText();
    void _showStock(bool animated);
    void _showMaximum(bool on);
    void _onTapped();
    void _onHeld(CCObject* sender, unsigned event);  // what it does is read meanwhile
    void _onPlusPressed();

    const LoadedSheet _sheet{"data/app/ui/partner/partner.plist"};
    const int _id;
    const std::string _iconFrame, _titleKey, _textKey;
    int _stock, _pending = 0, _price;
    bool _isAvailable, _isHappyHour = false, _isHighlighted = false;
    BoosterBoxDelegate* _delegate = nullptr;

    ControlButton* _background = nullptr;
    CCSprite *_icon = nullptr, *_glow = nullptr, *_over = nullptr;
    CCNode *_counter = nullptr, *_maximum = nullptr;  // one of them is seen
    Textfield* _stockLabel = nullptr;
};

}  // namespace vorlane
