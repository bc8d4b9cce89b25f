#pragma once

#include "Managers/Shop/SalesManager.h"
#include "Managers/Shop/VideoAdHelper.h"
#include "Screens/Case/NotePad/NotePadNodeListNode.h"
#include "Widget/LoadedSheet.h"

// Offers that fill the room below the tasks: a sale, the wheel of fortune, a video. Each has a sheet of its own.
namespace vorlane {

class NotePadAdNode : public NotePadNodeListNode {
protected:
    explicit NotePadAdNode(const std::string& sheet);
    void describe(const std::string& text);  // below the title, in place of the present description

private:
    const LoadedSheet _sheet;
    Textfield* _description = nullptr;
};

// Leaves when the sale ends.
class NotePadSalesNode : public NotePadAdNode {
public:
    explicit NotePadSalesNode(const Sale& sale);
    void build() override;
    void onPress() override;
    void popupDidClose(Popup* popup) override;

protected:
    std::string getActionText() const override;
    std::string getButtonTextKey() const override { return "VR_SalesNotePadButton"; }
    CCNode* createPictureSprite() override;
    ccColor3B getTitleColor() const override;

private:
    void _updateTime(float dt);

    const Sale _sale;
    bool _isPopupOpen = false;
    Textfield* _time = nullptr;
};

// Leaves when the wheel can't be turned again.
class NotePadSpinTheWheelNode : public NotePadAdNode {
public:
    NotePadSpinTheWheelNode();
    void build() override;
    void onPress() override;
    void popupDidClose(Popup* popup) override;

protected:
    std::string getActionText() const override;
    std::string getButtonTextKey() const override { return "DailySpinButtonTxt"; }
    CCNode* createPictureSprite() override;

private:
    void _updateDescription(float dt);
};

// Energy or coins for watching a video. Leaves when there is none to watch.
class NotePadVideoAdNode : public NotePadAdNode, public VideoAdDelegate {
public:
    explicit NotePadVideoAdNode(VideoKind kind);  // energy or coins
    void build() override;
    void onPress() override;

    int getRewardedVideoKind() const override { return _kind; }
    int getVideoReward() const override { return _reward; }
    void onVideoAdRewarded() override { _isRewarded = true; }
    void onVideoAdClosed() override;

protected:
    std::string getActionText() const override;
    std::string getButtonTextKey() const override { return "VR_VideoAdButtonLabel"; }
    CCNode* createPictureSprite() override;

private:
    void _checkAvailability(float dt);
    void _end();

    const VideoKind _kind;
    const int _reward;
    float _waited = 0;  // seconds, for a video
    bool _isWatching = false, _isRewarded = false;
};

}  // namespace vorlane
