/*
 * Plays a film as a node with one child sprite for each part, in the order of the film's part
 * list. A tick moves a fractional frame position within the played range, and applyCurrentFrame()
 * writes the sprites anew from the keys there. Where the film has a pose, _takePose() then moves
 * the freshly written sprites as one picture, so it can't run on its own. The end of an unlooped
 * run is marked in one tick and told to the delegate in the next.
 */
#include "gaf/GAFAnimatedObject.h"

#include <algorithm>
#include <cmath>

#include "cocos2d/nodes/CCRenderTexture.h"
#include "cocos2d/nodes/CCSprite.h"
#include "gaf/GAFFilm.h"

namespace cocos2d {

// How the whole picture stands. Who begins another sequence before the player's eyes gets there on a short way.
struct GAFAnimatedObject::Pose {
    static constexpr float kWay = 0.3f;  // seconds
    GAFAsset::Film::Key now{}, before{};
    // Starts as if the way were over, so a new object stands in its film's pose at once.
    float time = kWay;  // since the sequence began
};

GAFAnimatedObject::GAFAnimatedObject(GAFAsset* asset)
    : _asset(asset), _last(asset->getFilm().frames), _pose(asset->getFilm().pose.keys.empty() ? nullptr : new Pose) {
    const GAFAsset::Film& film = asset->getFilm();
    setContentSize(film.size);
    // The origin counts down from the top, an anchor up from the bottom: in a box of 200 by 100,
    // the origin (50, 100) gives the anchor (0.25, 0).
    setAnchorPoint(CCPoint(film.origin.x / film.size.width, 1 - film.origin.y / film.size.height));
    setCascadeOpacityEnabled(true);
    setCascadeColorEnabled(true);
    for (const GAFAsset::Film::Part& part : film.parts) addChild(CCSprite::createWithSpriteFrame(part.frame));
    applyCurrentFrame();
}

GAFAnimatedObject::~GAFAnimatedObject() = default;

void GAFAnimatedObject::start() { _play(_first, _last); }

// Also drops an end that is marked but not yet told.
void GAFAnimatedObject::stop() { _playing = _finished = false; }

bool GAFAnimatedObject::playSequence(const std::string& name, bool looped) {
    for (const GAFAsset::Film::Sequence& sequence : _asset->getFilm().sequences) {
        if (sequence.name != name) continue;
        _looped = looped;
        _play(sequence.first, sequence.last);
        return true;
    }
    return false;
}

bool GAFAnimatedObject::setFrame(int frame) {
    if (frame < 1 || frame > getTotalFrames()) return false;
    // A frame outside the played range gives up the sequence: a later start() plays the whole
    // film.
    if (frame < _first || frame > _last) {
        _first = 1;
        _last = getTotalFrames();
    }
    _position = static_cast<float>(frame);
    applyCurrentFrame();
    return true;
}

void GAFAnimatedObject::showShare(float share) {
    stop();
    _first = 1;
    _last = getTotalFrames();
    // In a film of 101 frames, a share of 0.5 gives 1 + 0.5 * 100 = 51.
    _position = 1 + std::clamp(share, 0.f, 1.f) * static_cast<float>(_last - 1);
    applyCurrentFrame();
}

void GAFAnimatedObject::gotoAndPlay(int frame) {
    if (!setFrame(frame)) return;
    _playing = true;
    _finished = false;
}

bool GAFAnimatedObject::gotoAndStop(const std::string& label) {
    for (const GAFAsset::Film::Label& known : _asset->getFilm().labels) {
        if (known.name != label) continue;
        stop();
        return setFrame(known.frame);
    }
    return false;
}

int GAFAnimatedObject::getTotalFrames() const { return _asset->getFilm().frames; }

std::vector<std::string> GAFAnimatedObject::getFrameLabels() const {
    std::vector<std::string> names;
    for (const GAFAsset::Film::Label& label : _asset->getFilm().labels) names.push_back(label.name);
    return names;
}

void GAFAnimatedObject::applyCurrentFrame() {
    const GAFAsset::Film& film = _asset->getFilm();
    for (std::size_t i = 0; i < film.parts.size(); ++i) {
        const GAFAsset::Film::Key key = film.parts[i].at(_position);
        // Found by index, so the sprites must stay the first children and keep their order.
        auto* sprite = static_cast<CCSprite*>(getChildren()->objectAtIndex(static_cast<int>(i)));
        sprite->setPosition(key.x, film.size.height - key.y);
        sprite->setScale(key.scaleX, key.scaleY);
        sprite->setRotation(key.turn);
        sprite->setOpacity(static_cast<GLubyte>(std::lround(key.opacity)));
        sprite->setVisible(key.opacity > 0);
    }
    // Place, scale and turn were just overwritten, so those of the pose don't pile up from call to
    // call.
    if (_pose) _takePose();
}

void GAFAnimatedObject::_takePose() {
    const GAFAsset::Film& film = _asset->getFilm();
    const float share = std::min(1.f, _pose->time / Pose::kWay);
    // Eases in and out: after a quarter of the time the share is 0.0625 * 2.5, about 0.16, and
    // after half of it 0.5.
    _pose->now = GAFAsset::Film::between(_pose->before, film.pose.at(_position), share * share * (3 - 2 * share));
    const GAFAsset::Film::Key& pose = _pose->now;
    const float angle = pose.turn * static_cast<float>(M_PI) / 180, sine = std::sin(angle), cosine = std::cos(angle);
    for (CCNode* part : getChildren()->as<CCNode>()) {
        const float x = (part->getPositionX() - film.size.width / 2) * pose.scaleX;
        const float y = (part->getPositionY() - film.size.height / 2) * pose.scaleY;
        // This turns clockwise with y up: at 90 degrees, a part 10 points right of the middle
        // comes to lie 10 points below it.
        part->setPosition(pose.x + x * cosine + y * sine, film.size.height - pose.y + y * cosine - x * sine);
        part->setScale(part->getScaleX() * pose.scaleX, part->getScaleY() * pose.scaleY);
        part->setRotation(part->getRotation() + pose.turn);
    }
}

CCSprite* GAFAnimatedObject::renderToSprite(bool powerOfTwo) {
    const auto sideFor = [powerOfTwo](float length) {
        int side = static_cast<int>(std::ceil(length));
        if (powerOfTwo) {
            for (side = 1; side < length;) side *= 2;
        }
        return side;
    };
    const CCSize size = getContentSize();
    CCRenderTexture* target = CCRenderTexture::create(sideFor(size.width), sideFor(size.height), kCCPixelFormatRGBA8888, 0);
    if (!target) return nullptr;
    updateDisplayedOpacity(255);  // as if nothing were above: who shows the still fades it himself
    updateDisplayedColor(ccWHITE);
    target->begin();
    for (CCNode* part : getChildren()->as<CCNode>()) part->visit();  // without this node's own place and scale
    target->end();
    onParentChanged();

    // The texture may be larger than the picture, so the content size is cut out of it.
    CCSprite* still = CCSprite::createWithTexture(target->getSprite()->getTexture(), CCRect(CCPointZero, size));
    still->setAnchorPoint(getAnchorPoint());
    still->setPosition(getPosition());
    return still;
}

// Films go on after a removal with clean-up, too.
void GAFAnimatedObject::onEnter() {
    CCNodeRGBA::onEnter();
    scheduleUpdate();
}

void GAFAnimatedObject::update(float dt) {
    if (_finished) {
        _finished = false;
        if (_delegate) _delegate->onAnimationFinished(this);
    } else if (_playing) {
        const int before = getCurrentFrame();
        _advance(dt * _speed * _asset->getFilm().rate);
        if (_pose) _pose->time += dt;
        applyCurrentFrame();
        // A long tick skips frames: from 3.5 to 6.2, only 6 is told.
        if (_delegate && getCurrentFrame() != before) _delegate->onFrameEvent(this, getCurrentFrame());
    }
}

void GAFAnimatedObject::_play(int first, int last) {
    _first = first;
    _last = last;
    if (_pose) {
        // Must come before gotoAndPlay(), which writes a new pose over this one. A change in the
        // middle of a way goes on from where the picture stands.
        _pose->before = _pose->now;
        _pose->time = isRunning() ? 0 : Pose::kWay;
    }
    gotoAndPlay(first);
}

void GAFAnimatedObject::_advance(float frames) {
    const auto first = static_cast<float>(_first), last = static_cast<float>(_last);
    _position += frames;
    if (_looped) {  // the last frame looks like the first
        // With frames 1 to 25, 25.5 becomes 1 + fmod(24.5, 24) = 1.5. The least length of 1 keeps
        // a range of one frame from dividing by 0.
        _position = first + std::fmod(_position - first, std::max(1.0f, last - first));
    } else if (_position >= last) {
        _position = last;
        _playing = false;
        _finished = true;
    }
}

}  // namespace cocos2d
