#include "Screens/Case/Suspects/SuspectInfoPanel.h"

#include <algorithm>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/SuspectNode.h"
#include "Font/Textfield.h"
#include "Screens/Case/Suspects/FactBox.h"
#include "Text/Language.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kWidth = 740, kHeight = 875;
constexpr float kFirstRow = 158, kRowDistance = 80, kLeft = -265, kRight = 285;
constexpr float kAttributesY = -295;
constexpr ccColor3B kPlain{253, 253, 253};

constexpr struct {
    const char *name, *textKey, *icon;
} kFeatures[] = {
    {"age", "SuspectFeature_age", "ico_age"},
    {"weight", "SuspectFeature_weight", "ico_weight"},
    {"eyes", "SuspectFeature_eyes", "ico_eye"},
    {"blood", "SuspectFeature_bloodWallTitle", "ico_blood"},
};

// Later cities bring their own colours.
ccColor3B getHeadColor(bool isName) {
    if (utils::hasOwnInterface()) return isName ? kPlain : ccColor3B{247, 217, 128};
    return {217, 239, 255};
}

const TextStroke kEdge(3, {11, 28, 46});  // the badge behind the letters is pale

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
    addPanel(this, "casescreen_panel_shadow", CCSize(770, 905), CCPointZero, {64, 64, 8, 8});
    const struct {
        const char* part;
        float top, height;
    } colors[] = {{"color_top", 400, 190}, {"color_middle", 218, 376}, {"color_bottom", -150, 250}};
    for (const auto& color : colors) {
        CCSprite* field = _addPart(color.part, {0, color.top});
        field->setAnchorPoint({0.5f, 1});
        utils::scaleToSize(field, kWidth - 40, color.height);
    }
    _addPart("police_logo", {0, 34})->setScale(2.4f);
    _addPart("line", {0, 192})->setScaleX(5);
    _addPart("line", {0, -150})->setScaleX(5);
    addPanel(this, "casescreen_panel_inner_shadow", CCSize(690, 800), CCPointZero, {62, 62, 4, 4});
    _addPart("reflect_top", {-155, 270})->setScale(4);
    _addPart("reflect_bottom", {155, -270})->setScale(4);
    addPanel(this, "casescreen_panel_bg", CCSize(kWidth, kHeight), CCPointZero, {44, 44, 44, 44});
    _addPart("deco", {0, 409});
}

CCSprite* SuspectInfoPanel::_addPart(const std::string& part, const CCPoint& place) { return addSprite(this, "casescreen_panel_" + part, place); }

void SuspectInfoPanel::_addTexts() {
    float y = kFirstRow;
    for (std::size_t i = 0; i < _values.size(); ++i, y -= kRowDistance) {
        _addPart(kFeatures[i].icon, {kLeft, y - 18});
        Textfield* title = addLabel(this, TextManager::getText(kFeatures[i].textKey), TextStyle(32, kPlain), kEdge, {kLeft + 45, y - 20});
        title->setScale(1.4f);
        title->setAnchorPoint({0, 0.5f});
        _values[i] = addLabel(this, "", TextStyle(32, kPlain), kEdge, {kRight, y - 20});
        _values[i]->setScale(1.4f);
        _values[i]->setAnchorPoint({1, 0.5f});
    }
    // On every card: whether a suspect has something special isn't to be told by its absence.
    addLabel(this, TextManager::getText("SuspectFeatureProfile"), TextStyle(32, getHeadColor(true)), kEdge, {0, -190})->setScale(1.5f);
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
    if (_head) _head->removeFromParent();
    _head = addGroup(this);
    Textfield* name = addLabel(_head, TextManager::getText(_suspect->getName()), TextStyle(32, getHeadColor(true)), kEdge, {0, 356});
    name->setUpperCase(true);
    name->fitInto({620, 124}, 1.75f);
    addText(_head, TextManager::getText(_suspect->getInfo()), TextStyle(32, getHeadColor(false)), kEdge, {0, 257}, {560, 122}, 1.25f);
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
    constexpr float kDistance = 156;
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
        box->setPosition(x, kAttributesY);
        x += kDistance;
    }
}

std::optional<CCPoint> SuspectInfoPanel::findFact(const EvidenceNode* evidence) const {
    const std::string& about = evidence->getRelatedTo();
    if (about == "feature") return convertToWorldSpace(CCPointZero);
    if (about == "attribute") {
        const auto isSame = [&](const AttributeBox* box) { return box->getNode()->getInfo() == evidence->getInfo(); };
        const auto found = std::find_if(_attributes.begin(), _attributes.end(), isSame);
        return convertToWorldSpace(found == _attributes.end() ? CCPoint(0, kAttributesY) : (*found)->getPosition());
    }
    for (std::size_t i = 0; i < _values.size(); ++i) {
        if (about == kFeatures[i].name) return convertToWorldSpace({0, _values[i]->getPositionY()});
    }
    return std::nullopt;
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
