#pragma once

#include "cocos2d/forward.h"
#include "cocos2d/nodes/CCLayer.h"
#include "system/TextField.h"

namespace vorlane {

// What the program shows until the game has screens of its own: a row of detectives, and whoever writes his name may take their
// case. It uses each part of the layer below once.
class SampleScreen : public cocos2d::CCLayer, public os::TextFieldDelegate {
public:
    static cocos2d::CCScene* createScene();
    bool init() override;

    bool textFieldShouldChangeCharacters(os::TextField* field, int start, int length, const std::u16string& replacement) override;
    bool textFieldShouldReturn(os::TextField* field) override;

private:
    void _buildBackground();
    void _buildWindow();
    cocos2d::CCNode* _createPortraits();
    void _buildNamePlate();
    void _buildButton();
    cocos2d::CCControlButton* _addButton(cocos2d::CCScale9Sprite* background, const cocos2d::CCPoint& middle, cocos2d::CCControlSelector handler);
    float _columnX() const;
    void _onNamePlate();
    void _onTakeCase();
    void _welcome();

    cocos2d::CCSize _size;
    cocos2d::RefPtr<os::TextField> _name;
    cocos2d::RefPtr<cocos2d::CCNode> _hint, _welcomeText;
};

}  // namespace vorlane
