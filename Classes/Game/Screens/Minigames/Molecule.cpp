/*
 * Builds the round molecules, moves them within their field and puts single ones on tiles. A
 * molecule keeps its picture in an inner body, which takes turning and tint, while position and
 * scale belong to the outer node. The field holds no state: layOut proposes starting places, and
 * move is called once a frame with all molecules, turning back those at the edge, letting each
 * drift a step and then parting those that overlap. Velocity and spin live in the molecule, and
 * the field changes only the velocity and the position.
 */
#include "Screens/Minigames/Molecule.h"

#include <algorithm>
#include <cmath>

#include "Effect/CCFlashAdvancedTintTo.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

struct Ellipse {
    CCPoint middle, radius;

    bool contains(const CCPoint& p) const {
        const float x = (p.x - middle.x) / radius.x, y = (p.y - middle.y) / radius.y;
        return x * x + y * y <= 1;
    }
};
// The field reaches from y -450 to 650, and the display cuts out what lies between -580 and -220
// around the middle.
constexpr Ellipse kField{{0, 100}, {800, 550}}, kDisplay{{0, -400}, {300, 180}};

bool isFree(const CCPoint& point) { return kField.contains(point) && !kDisplay.contains(point); }

// Directions to the points around a molecule that are looked at.
CCPoint getDirection(int eighth) {
    const float angle = static_cast<float>(eighth) * static_cast<float>(M_PI) / 4;
    return {std::cos(angle), std::sin(angle)};
}

// What is left of the picture's own colour, as a multiplier. Its alpha of 255 and the 0 in
// getShare leave the transparency of the picture alone.
ccColor4B getRest(int strength) {
    const auto rest = static_cast<GLubyte>(255 - strength);
    return {rest, rest, rest, 255};
}

// Added to what getRest leaves. For {36, 62, 75} at strength 240 the share is {33, 58, 70}, and
// the rest is 15 of 255.
ccColor4B getShare(const ccColor3B& color, int strength) {
    const auto part = [strength](GLubyte channel) { return static_cast<GLubyte>(channel * strength / 255); };
    return {part(color.r), part(color.g), part(color.b), 0};
}

}  // namespace

// --- Molecule

Molecule* Molecule::create(int kind) {
    CCSprite* picture = AssetManager::getInstance()->createSprite("msc_mol" + std::to_string(kind));
    if (!picture) return nullptr;
    auto* molecule = autoreleased(new Molecule);
    molecule->_kind = kind;
    const CCSize size = picture->getContentSize();
    // Half the longer side and 3 percent more, so that pictures don't quite touch when they
    // collide: 100 by 80 gives 51.5.
    molecule->_radius = 1.03f * std::max(size.width, size.height) / 2;
    molecule->_body = new ShaderFlashTint<CCNodeRGBA>;
    molecule->_body->autorelease();
    molecule->_body->addChild(picture);
    molecule->addChild(molecule->_body);
    for (CCNodeRGBA* node : {static_cast<CCNodeRGBA*>(molecule), static_cast<CCNodeRGBA*>(molecule->_body)}) node->setCascadeOpacityEnabled(true);
    return molecule;
}

void Molecule::turnTo(float degrees) { _body->setRotation(degrees); }
float Molecule::getTurn() const { return _body->getRotation(); }

// CCRotateTo takes the shorter way round, so a body at 300 degrees turns on by 60 instead of back
// by 300.
void Molecule::turnUpright(float seconds, float delay) {
    _body->runAction(CCSequence::create(CCDelayTime::create(delay), CCRotateTo::create(seconds, 0)));
}

void Molecule::startDrifting() {
    constexpr float kFastest = 0.2f, kSlowest = 0.05f;
    // Drawn again while too slow, or a molecule could seem to stand still.
    do _velocity = {utils::randomFloat(-kFastest, kFastest), utils::randomFloat(-kFastest, kFastest)};
    while (_velocity.getLength() < kSlowest);
    _spin = utils::randomFloat(0.3f, 0.7f) * static_cast<float>(utils::randomSign());
}

void Molecule::stopDrifting() {
    _velocity = CCPointZero;
    _spin = 0;
}

void Molecule::drift() {
    setPosition(getPosition() + _velocity * 2);
    turnTo(std::fmod(getTurn() + _spin, 360.0f));
}

void Molecule::setTint(const ccColor3B& color, int strength) {
    // A tint still running would overwrite the new one. This also ends a turnUpright, which runs
    // on the same body.
    _body->stopAllActions();
    _body->setTintMultiplier(getRest(strength));
    _body->setTintOffset(getShare(color, strength));
    setShaderProgramRecursive(_body, getShaderFlashTint());
}

void Molecule::tintTo(float seconds, const ccColor3B& color, int strength, float delay) {
    CCAction* tint = CCFlashAdvancedTintTo::create(seconds, getRest(strength), getShare(color, strength), false);
    _body->runAction(CCSequence::create(CCDelayTime::create(delay), tint));
}

// --- MoleculeField

bool MoleculeField::isInside(const CCPoint& middle, float radius) {
    // Tests eight points on the rim, 45 degrees apart, and not the middle.
    for (int i = 0; i < 8; ++i) {
        if (!isFree(middle + getDirection(i) * radius)) return false;
    }
    return true;
}

std::vector<CCPoint> MoleculeField::layOut(int count) {
    constexpr float kRowHeight = 0.83666f;  // of the distance within a row
    constexpr float kMargin = 150, kRadius = 90, kSmallestGap = 90;
    // A count of zero would be a divisor below.
    if (count < 1) return {};
    const CCPoint radius = kField.radius;
    std::vector<CCPoint> places;
    // Starts with the gap at which count cells of gap times row height would fill the whole
    // ellipse, about 287 for 20. The edge and the display take room away, so the grid is tightened
    // by 10 until all fit, or until a gap below kSmallestGap has been tried, too.
    for (float gap = std::sqrt(static_cast<float>(M_PI) * radius.x * radius.y / (static_cast<float>(count) * kRowHeight));; gap -= 10) {
        places.clear();
        bool isShifted = false;
        for (float y = kField.middle.y + radius.y - kMargin; y > kField.middle.y - radius.y + kMargin; y -= kRowHeight * gap) {
            // Each second row is shifted by half a gap, which sets its places between those of the
            // row above.
            for (float x = isShifted ? gap / 2 - radius.x : -radius.x; x < radius.x; x += gap) {
                if (!isInside({x, y}, kRadius)) continue;
                places.emplace_back(x, y);
                if (static_cast<int>(places.size()) == count) return places;
            }
            isShifted = !isShifted;
        }
        if (gap < kSmallestGap) return places;
    }
}

void MoleculeField::move(const std::vector<RefPtr<Molecule>>& molecules) {
    for (Molecule* molecule : molecules) {
        _turnBack(molecule);
        molecule->drift();
    }
    // Each pair is met once. A push may shove a molecule over the edge; the next frame's _turnBack
    // deals with that.
    for (std::size_t i = 0; i < molecules.size(); ++i) {
        for (std::size_t j = i + 1; j < molecules.size(); ++j) _bounce(molecules[i], molecules[j]);
    }
}

// Away from the side where it has left the field.
void MoleculeField::_turnBack(Molecule* molecule) {
    // Sums the directions of all rim points that are outside. If only those at 315, 0 and 45
    // degrees are, the sum points right, and the molecule leaves to the left at its old speed.
    // Opposite points cancel out, and with no clear side the velocity stays.
    CCPoint outwards;
    for (int i = 0; i < 8; ++i) {
        if (!isFree(molecule->getPosition() + getDirection(i) * molecule->getRadius())) outwards += getDirection(i);
    }
    if (outwards.getLength() > 0.01f) molecule->setVelocity(outwards.normalize() * -molecule->getVelocity().getLength());
}

void MoleculeField::_bounce(Molecule* a, Molecule* b) {
    constexpr float kImpulse = 0.95f;  // both weigh the same and lose a tenth of their bounce
    const CCPoint way = a->getPosition() - b->getPosition();
    const float distance = way.getLength(), overlap = a->getRadius() + b->getRadius() - distance;
    // Two at the very same place have no direction between them, and the division would fail.
    if (overlap < 0 || distance == 0) return;
    const CCPoint direction = way / distance;
    a->setPosition(a->getPosition() + direction * (overlap / 2));
    b->setPosition(b->getPosition() - direction * (overlap / 2));
    const float approach = (a->getVelocity() - b->getVelocity()).dot(direction);
    // They are parting already; another impulse would pull them together again.
    if (approach > 0) return;
    // With a to the right of b, moving at -0.1 and 0.1 along x, approach is -0.2. Each changes by
    // 0.19, and they part at 0.09 and -0.09.
    a->setVelocity(a->getVelocity() - direction * (kImpulse * approach));
    b->setVelocity(b->getVelocity() + direction * (kImpulse * approach));
}

// --- MoleculeTile

MoleculeTile* MoleculeTile::create(int kind, bool isDone) {
    CCSprite* ground = AssetManager::getInstance()->createSprite("mc_ui_tile");
    Molecule* molecule = Molecule::create(kind);
    if (!ground || !molecule) return nullptr;
    auto* tile = autoreleased(new MoleculeTile);
    tile->setCascadeOpacityEnabled(true);
    if (utils::hasOwnInterface()) ground->setScale(2);
    // The bounding box takes in the scale set above, which the content size would not.
    const CCSize size = ground->boundingBox().size;
    tile->setContentSize(size);
    const CCPoint middle(size.width / 2, size.height / 2 + (utils::hasOwnInterface() ? 0 : 6));
    ground->setPosition(size.width / 2, size.height / 2);
    tile->addChild(ground);
    molecule->setPosition(middle);
    molecule->setScale(0.6f);
    tile->addChild(molecule);
    // One still to be found shows as a dark shape, with little of its own colours.
    if (!isDone) molecule->setTint({36, 62, 75}, 240);
    CCSprite* check = isDone ? AssetManager::getInstance()->createSprite("mc_ui_check") : nullptr;
    if (!check) return tile;
    check->setPosition(middle + CCPoint(-50, 46));
    tile->addChild(check);
    return tile;
}

}  // namespace vorlane
