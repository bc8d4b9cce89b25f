/*
 * Keeps torn pieces in groups that move as one node. join() makes one piece the direct parent of
 * the rest of its group, and the box, the opacity test and the rendered looks are taken from that
 * tree. Homes count y down and nodes count y up, so y is flipped wherever one becomes the other.
 * The rim is a child but no member, so the box and the opacity test skip it.
 */
#include "Screens/Minigames/MGRestorePiece.h"

#include "Effect/AlphaMask.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kRimWidth = 25;
constexpr GLubyte kRimOpacity = 230, kHintOpacity = 80, kFaintHintOpacity = 60;
constexpr int kRimZ = -1, kHintZ = 1;  // below its group, and above it

}  // namespace

MGRestorePiece* MGRestorePiece::create(const std::string& frame, const CCPoint& home) {
    auto* piece = autoreleased(new MGRestorePiece(home));
    if (!piece->initWithSpriteFrameName(frame)) return nullptr;
    piece->setAnchorPoint({0, 1});
    piece->_mask = std::make_unique<AlphaMask>(piece);
    return piece;
}

MGRestorePiece::MGRestorePiece(const CCPoint& home) : _home(home) {}
MGRestorePiece::~MGRestorePiece() = default;

// --- places

CCRect MGRestorePiece::getHomeBox() const { return {_home, getContentSize()}; }

bool MGRestorePiece::isOpaqueAtHome(const CCPoint& point) const {
    // The mask counts y up from the lower edge: with home (100, 50), height 200 and point (130,
    // 90) it is asked at (30, 160).
    return _mask->isOpaqueAt({point.x - _home.x, getContentSize().height - (point.y - _home.y)});
}

CCPoint MGRestorePiece::getPlaceBeside(const MGRestorePiece* other) const {
    const CCPoint way = (_home - other->_home) * getScale();
    return other->getPosition() + CCPoint(way.x, -way.y);
}

// --- groups

MGRestorePiece* MGRestorePiece::getGroup() {
    auto* owner = dynamic_cast<MGRestorePiece*>(getParent());
    // One step up is enough, because join() leaves no member below another member.
    return owner ? owner : this;
}

// The other group's members move over first, from a copy of the list, since each join takes a
// child out of it. The reference keeps the piece alive between its two parents. Each child is
// taken for a piece here, so the other group must have no rim.
void MGRestorePiece::join(MGRestorePiece* other, int z) {
    const RefPtr<MGRestorePiece> held = other;
    const RefPtr<CCArray> members = CCArray::createWithArray(other->getChildren());
    for (CCNode* member : members->as<CCNode>()) join(static_cast<MGRestorePiece*>(member), member->getZOrder());
    other->removeFromParentAndCleanup(false);
    other->setScale(1);
    other->setPosition(other->_home.x - _home.x, getContentSize().height - (other->_home.y - _home.y));
    addChild(other, z);
}

bool MGRestorePiece::isOpaqueAt(const CCPoint& point) const {
    if (_mask->isOpaqueAt(convertToNodeSpace(point))) return true;
    for (CCNode* member : getChildren()->as<CCNode>()) {
        if (member != _rim && static_cast<MGRestorePiece*>(member)->isOpaqueAt(point)) return true;
    }
    return false;
}

CCRect MGRestorePiece::getGroupBox() const {
    CCRect box(CCPointZero, getContentSize());
    for (CCNode* member : getChildren()->as<CCNode>()) {
        if (member != _rim) box = box.unionRect(member->boundingBox());
    }
    const float height = getContentSize().height;
    // Measured from the upper left corner: a lone piece 200 high at scale 0.5 reaches from y -100
    // to 0.
    return {(box.origin - CCPoint(0, height)) * getScale(), box.size * getScale()};
}

// --- looks while it is held

CCSprite* MGRestorePiece::renderGroup() {
    const CCPoint place = getPosition();
    CCSprite* picture = utils::renderNodeRectToSprite(this, getGroupBox());
    setPosition(place);
    if (picture) picture->setFlipY(true);
    return picture;
}

void MGRestorePiece::setLifted(bool lifted) {
    // The old rim goes first, or it would be rendered into the new one.
    if (_rim) _rim->removeFromParent();
    _rim = nullptr;
    CCSprite* picture = lifted ? renderGroup() : nullptr;
    _rim = picture ? utils::createGlowSprite(picture, {0, 0, 0, 255}, kRimWidth) : nullptr;
    if (!_rim) return;
    const CCPoint corner = getGroupBox().origin - CCPoint(kRimWidth, kRimWidth);
    _rim->setOpacity(kRimOpacity);
    _rim->setAnchorPoint(CCPointZero);
    // The rim is already in window points, so the group's scale is undone for it.
    _rim->setScale(1 / getScale());
    _rim->setPosition(corner / getScale() + CCPoint(0, getContentSize().height));
    addChild(_rim, kRimZ);
}

void MGRestorePiece::showHint(CCNode* ground, const CCPoint& place) {
    // Rendered once, then only moved until hideHint() drops it.
    if (!_hint) {
        _hint = renderGroup();
        if (!_hint) return;
        _hint->setColor(ccBLACK);
        _hint->setOpacity(kFaintHintOpacity);
        _hint->setAnchorPoint(CCPointZero);
        _hint->runAction(
            CCRepeatForever::create(CCSequence::create(CCFadeTo::create(0.3f, kHintOpacity), CCFadeTo::create(0.3f, kFaintHintOpacity))));
        ground->addChild(_hint, kHintZ);
    }
    _hint->setPosition(place + getGroupBox().origin);
}

void MGRestorePiece::hideHint() {
    if (_hint) _hint->removeFromParent();
    _hint.reset();
}

}  // namespace vorlane
