#include "Screens/Case/Suspects/SuspectInfoPanel.h"

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/SuspectNode.h"
#include "Font/Textfield.h"
#include "Screens/Case/Suspects/FactBox.h"
#include "Text/Language.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kWidth = 740, kHeight = 875;
constexpr float kFirstRow = 158, kRowDistance = 80, kLeft = -265, kRight = 285;
constexpr ccColor3B kPlain{253, 253, 253};

constexpr struct {
    const char *textKey, *icon;
} kFeatures[] = {
    {"SuspectFeature_age", "ico_age"},
    {"SuspectFeature_weight", "ico_weight"},
    {"SuspectFeature_eyes", "ico_eye"},
    {"SuspectFeature_bloodWallTitle", "ico_blood"},
};

// Later cities bring their own colours.
ccColor3B getHeadColor(bool isName) {
    if (utils::hasOwnInterface()) return isName ? kPlain : ccColor3B{247, 217, 128};
    return isName ? ccColor3B{133, 210, 255} : ccColor3B{170, 222, 250};
}

CCSprite* createSprite(const std::string& part) { return AssetManager::getInstance()->createSprite("casescreen_panel_" + part); }

CCScale9Sprite* createPanel(const std::string& part, const CCRect& insets, const CCSize& size) {
    CCScale9Sprite* panel = AssetManager::getInstance()->createScale9WithInsets("casescreen_panel_" + part, insets);
    panel->setPreferredSize(size);
    return panel;
}

Textfield* createText(const std::string& text, const ccColor3B& color, const CCSize& dimensions = CCSizeZero) {
    TextStyle style(0, 32);
    style.color = color;
    return Textfield::create(text, style, TextStroke(2, ccBLACK, {}, 100), dimensions);
}

}  // namespace

SuspectInfoPanel* SuspectInfoPanel::create() {
    auto* panel = autoreleased(new SuspectInfoPanel);
    panel->setCascadeOpacityEnabled(true);
    panel->_buildCard();
    panel->_addTexts();
    return panel;
}

// --- building, from back to front

void SuspectInfoPanel::_buildCard() {
    addChild(createPanel("shadow", {64, 64, 8, 8}, CCSize(770, 905)));
    const struct { const char* part; float top, height; } colors[] = {{"color_top", 400, 190}, {"color_middle", 218, 376}, {"color_bottom", -150, 250}};
    for (const auto& color : colors) {
        CCSprite* field = createSprite(color.part);
        field->setAnchorPoint({0.5f, 1});
        const CCSize size = field->getContentSize();
        _addPart(field, {0, color.top}, (kWidth - 40) / size.width, color.height / size.height);
    }
    _addPart(createSprite("police_logo"), {0, 34}, 2.4f, 2.4f);
    _addPart(createSprite("line"), {0, 192}, 5);
    _addPart(createSprite("line"), {0, -150}, 5);
    addChild(createPanel("inner_shadow", {62, 62, 4, 4}, CCSize(690, 800)));
    _addPart(createSprite("reflect_top"), {-155, 270}, 4, 4);
    _addPart(createSprite("reflect_bottom"), {155, -270}, 4, 4);
    addChild(createPanel("bg", {44, 44, 44, 44}, CCSize(kWidth, kHeight)));
    _addPart(createSprite("deco"), {0, 409});
}

void SuspectInfoPanel::_addPart(CCNode* part, const CCPoint& position, float scaleX, float scaleY) {
    part->setPosition(position);
    part->setScale(scaleX, scaleY);
    addChild(part);
}

void SuspectInfoPanel::_addTexts() {
    float y = kFirstRow;
    for (std::size_t i = 0; i < _values.size(); ++i, y -= kRowDistance) {
        _addPart(createSprite(kFeatures[i].icon), {kLeft, y - 18});
        Textfield* title = createText(TextManager::getText(kFeatures[i].textKey), kPlain);
        title->setScale(1.4f);
        title->setAnchorPoint({0, 0.5f});
        title->setPosition(kLeft + 45, y - 20);
        addChild(title);
        _values[i] = createText("", kPlain);
        _values[i]->setScale(1.4f);
        _values[i]->setAnchorPoint({1, 0.5f});
        _values[i]->setPosition(kRight, y - 20);
        addChild(_values[i]);
    }
    Textfield* profile = createText(TextManager::getText("SuspectFeatureProfile"), getHeadColor(true));
    profile->setScale(1.5f);
    profile->setPositionY(-190);
    addChild(profile);
}

// --- what it shows

void SuspectInfoPanel::setSuspect(SuspectNode* suspect) {
    if (!suspect || suspect == _suspect) return;
    _suspect = suspect;
    _showHead();
    _showFeatures();
    _showAttributes();
}

void SuspectInfoPanel::_showHead() {
    const CCSize room(620, 124);
    if (_head) _head->removeFromParent();
    CCNodeRGBA* head = CCNodeRGBA::create();
    head->setCascadeOpacityEnabled(true);
    Textfield* name = createText(TextManager::getText(_suspect->getName()), getHeadColor(true));
    name->setUpperCase(true);
    name->setScale(utils::getNodeFitScaleCapped(name, room, 1.75f));
    name->setPositionY(345);
    Textfield* info = createText(TextManager::getText(_suspect->getInfo()), getHeadColor(false), CCSize(610, 0));
    info->setScale(utils::getNodeFitScaleCapped(info, room, 1.1f));
    info->setPositionY(252);
    head->addChild(name);
    head->addChild(info);
    addChild(_head = head);
}

void SuspectInfoPanel::_showFeatures() {
    CCDictionary* features = _suspect->getFeatures();
    const auto get = [&](const char* key) { return utils::getStringForKey(features, key); };
    const std::string weight = get("weight"), eyes = get("eyes");
    const std::string texts[] = {get("age"), weight.empty() || isRussianLanguage() ? weight : weight + " lbs",
                                 eyes.empty() ? "" : TextManager::getText("SuspectEyeColor_" + eyes), get("blood")};
    for (std::size_t i = 0; i < _values.size(); ++i) _values[i]->setString(texts[i]);
}

// Those that are found; all of them once the case is over.
void SuspectInfoPanel::_showAttributes() {
    constexpr float kDistance = 156, kY = -295;
    for (AttributeBox* box : _attributes) box->removeFromParent();
    _attributes.clear();
    const Case* current = CurrentCity::getInstance()->getCurrentCase();
    for (const int id : _suspect->getAttributes()) {
        Node* attribute = current->getAttributeNodeById(id);
        if (!attribute || (attribute->getState() == NodeState::Locked && !current->isEndCaseDone())) continue;
        AttributeBox* box = AttributeBox::create(attribute, _suspect->getMultiple());
        box->setButtonBlocked(_attributesBlocked);
        addChild(box);
        _attributes.push_back(box);
    }
    float x = -kDistance * static_cast<float>(_attributes.size() - 1) / 2;
    for (AttributeBox* box : _attributes) {
        box->setPosition(x, kY);
        x += kDistance;
    }
}

void SuspectInfoPanel::setAttributesBlocked(bool blocked) {
    _attributesBlocked = blocked;
    for (AttributeBox* box : _attributes) box->setButtonBlocked(blocked);
}

void SuspectInfoPanel::setOpacity(GLubyte opacity) {
    CCNodeRGBA::setOpacity(opacity);
    for (AttributeBox* box : _attributes) box->setOpacity(opacity);
}

}  // namespace vorlane
