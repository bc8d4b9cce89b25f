#pragma once

#include <string>

#include "Shader/ShaderNodes.h"
#include "cocos2d/nodes/CCNodeRGBA.h"

namespace vorlane {

class Textfield;
struct HappyHourInfo;

// A line of a reward popup: icon, "+", amount and caption. When a happy hour has multiplied the reward, the amount can count up to it while
// a flag flies in.
class RewardItem : public ShaderBrightSatCont<CCNode> {
public:
    static RewardItem* create(const std::string& iconFrame, const std::string& caption, int amount, const ccColor3B& color,
                              const HappyHourInfo* happyHour = nullptr);

    void playAppear();  // nothing without a happy hour
    void stopAppear();  // at once at its end
    void setAmountText(int value);
    CCPoint getAmountPosition() const;
    CCPoint getIconPosition() const;

    void update(float dt) override;

private:
    void _build(const std::string& iconFrame, const std::string& caption, const ccColor3B& color);
    void _buildFlag(const HappyHourInfo& happyHour);
    void _placeTexts();
    Textfield* _addText(const std::string& text, float fontSize, const ccColor3B& color);

    int _amount = 0, _startAmount = 0;
    float _elapsed = 0;
    CCNode* _icon = nullptr;
    Textfield *_plus = nullptr, *_amountText = nullptr, *_caption = nullptr;
    CCNodeRGBA* _flag = nullptr;
    CCPoint _flagPlace;
};

}  // namespace vorlane
