/*
 * Keeps the fingers that are down and carries each phase of theirs to the registered handlers. A
 * touch that begins is offered to targeted handlers in order until one swallows it; those that
 * claimed it are remembered with the touch and hear its later phases directly. What nobody
 * swallowed then goes to the standard handlers as one set. Calls may register, unregister or
 * delete handlers, so each event walks a copy of the list and checks every handler just before its
 * call.
 */
#include "cocos2d/touches/CCTouchDispatcher.h"

#include <algorithm>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/touches/CCTouchWheel.h"

namespace cocos2d {

// Shared between the list and the copies that events walk, so that clearing registered is seen in
// the middle of an event.
struct CCTouchDispatcher::Handler {
    WeakDelegate<CCTouchDelegate> delegate;
    int priority;
    bool targeted;
    bool swallows;
    bool registered = true;

    // At equal numbers neither comes before the other, which lets _insert put the newer one in
    // front.
    bool isAskedBefore(const Handler& other) const { return targeted != other.targeted ? targeted : priority < other.priority; }
};

// Claimers are kept as delegates, not as handlers: one that registers anew gets another Handler
// and is still found. swallowed hides the touch from standard handlers until its end.
struct CCTouchDispatcher::DownTouch {
    int64_t key;
    RefPtr<CCTouch> touch;
    std::vector<WeakDelegate<CCTouchDelegate>> claimers;
    bool swallowed = false;
};

namespace {

// By phase; the first of a targeted handler is a question and asked apart.
constexpr void (CCTouchDelegate::*kTouchCalls[])(CCTouch*, CCEvent*) = {nullptr, &CCTouchDelegate::ccTouchMoved, &CCTouchDelegate::ccTouchEnded,
                                                                        &CCTouchDelegate::ccTouchCancelled};
// In both tables the values of Phase are the indexes, so their order has to stay the same: Ended
// is 2.
constexpr void (CCTouchDelegate::*kTouchesCalls[])(CCSet*, CCEvent*) = {&CCTouchDelegate::ccTouchesBegan, &CCTouchDelegate::ccTouchesMoved,
                                                                        &CCTouchDelegate::ccTouchesEnded, &CCTouchDelegate::ccTouchesCancelled};

}  // namespace

CCTouchDispatcher::CCTouchDispatcher() : _event(RefPtr<CCEvent>::adopt(new CCEvent)), _wheel(std::make_unique<CCTouchWheel>(*this)) {}

// Defined here because the header only declares CCTouchWheel, and unique_ptr needs the whole type
// to delete it.
CCTouchDispatcher::~CCTouchDispatcher() = default;

void CCTouchDispatcher::addTargetedDelegate(CCTouchDelegate* delegate, int priority, bool swallows) {
    _insert(std::make_shared<Handler>(Handler{delegate, priority, true, swallows}));
}

void CCTouchDispatcher::addStandardDelegate(CCTouchDelegate* delegate, int priority) {
    _insert(std::make_shared<Handler>(Handler{delegate, priority, false, false}));
}

void CCTouchDispatcher::_insert(std::shared_ptr<Handler> handler) {
    if (!CCAssert(handler->delegate.getObject(), "A touch handler has to be an object")) return;
    // A delegate has one handler at most; _handlerOf relies on it. Registering again therefore
    // replaces the old priority and kind.
    removeDelegate(handler->delegate.get());
    // Finds the first handler that is not asked earlier: a targeted 0 among targeted -1, 0 and 5
    // goes in front of the old 0.
    const auto place =
        std::lower_bound(_handlers.begin(), _handlers.end(), handler, [](const auto& a, const auto& b) { return a->isAskedBefore(*b); });
    _handlers.insert(place, std::move(handler));
}

void CCTouchDispatcher::removeDelegate(CCTouchDelegate* delegate) {
    const auto handler = _handlerOf(delegate);
    if (!handler) return;
    // An event under way still has this handler in its copy and passes over it by this flag.
    handler->registered = false;
    _handlers.erase(std::find(_handlers.begin(), _handlers.end(), handler));
}

void CCTouchDispatcher::setPriority(CCTouchDelegate* delegate, int priority) {
    const auto handler = _handlerOf(delegate);
    if (!handler) return;
    removeDelegate(delegate);
    handler->priority = priority;
    // removeDelegate has cleared the flag. The same Handler goes back in, so an event under way
    // still reaches it, at its old place.
    handler->registered = true;
    _insert(handler);
}

std::shared_ptr<CCTouchDispatcher::Handler> CCTouchDispatcher::_handlerOf(CCTouchDelegate* delegate) const {
    for (const auto& handler : _handlers) {
        if (handler->delegate.get() == delegate) return handler;
    }
    return nullptr;
}

// Drops handlers whose delegate is gone, then returns a copy, as calls may change _handlers during
// the walk.
CCTouchDispatcher::Handlers CCTouchDispatcher::_livingHandlers() {
    _handlers.erase(std::remove_if(_handlers.begin(), _handlers.end(), [](const auto& handler) { return !handler->delegate; }), _handlers.end());
    return _handlers;
}

void CCTouchDispatcher::handleFingers(Phase phase, const std::vector<Finger>& fingers) {
    // Wheel and fingers do not mix: the wheel stops before a finger comes down, and handleWheel
    // does nothing while one is down.
    if (phase == Phase::Began) _wheel->stop();
    if (phase == Phase::Moved) _lead(fingers);
    else _handOut(phase, fingers, false);
}

// On a slow computer a finger has gone far since the last frame. It is led there by as many ways as that had steps: lists and maps run on by the
// last of them.
void CCTouchDispatcher::_lead(const std::vector<Finger>& fingers) {
    // Each round goes one part in left of the way that remains. With three steps from 0 to 90: 90
    // / 3 leads to 30, 60 / 2 to 60, and the call after the loop to 90.
    for (int left = CCDirector::sharedDirector()->getStepCount(); left > 1; --left) {
        std::vector<Finger> ways = fingers;
        for (Finger& way : ways) {
            // Looked up anew in each round, as a handler may have cancelled the touches in the
            // round before. Unknown fingers are passed over here and in _move.
            const auto isMeant = [&](const auto& touch) { return touch->key == way.key; };
            const auto touch = std::find_if(_touches.begin(), _touches.end(), isMeant);
            if (touch == _touches.end()) continue;
            const CCPoint place = (*touch)->touch->getLocationInView();
            way.point = place + (way.point - place) / static_cast<float>(left);
        }
        _handOut(Phase::Moved, ways, false);
    }
    _handOut(Phase::Moved, fingers, false);
}

void CCTouchDispatcher::_handOut(Phase phase, const std::vector<Finger>& fingers, bool fromWheel) {
    const Handlers handlers = _livingHandlers();
    const DownTouches touches = phase == Phase::Began ? _putDown(fingers, fromWheel) : _move(fingers);
    if (phase == Phase::Ended || phase == Phase::Cancelled) {
        // Taken out before anyone is told, so that a handler that cancels all touches during its
        // call does not end these twice. The local list keeps them alive until all have heard.
        for (const auto& touch : touches) _touches.erase(std::find(_touches.begin(), _touches.end(), touch));
    }
    for (const auto& touch : touches) {
        if (phase == Phase::Began) _offer(*touch, handlers, fromWheel);
        else _tellClaimers(*touch, phase);
    }
    // Comes last, because the targeted handlers decide what is swallowed.
    _tellStandardHandlers(touches, phase, handlers, fromWheel);
}

CCTouchDispatcher::DownTouches CCTouchDispatcher::_putDown(const std::vector<Finger>& fingers, bool fromWheel) {
    DownTouches began;
    for (const Finger& finger : fingers) {
        auto touch = RefPtr<CCTouch>::adopt(new CCTouch);
        // Each touch joins _touches before the next one gets its number, so two fingers of one
        // call get different ones.
        touch->setTouchInfo(_lowestFreeId(), finger.point.x, finger.point.y);
        touch->setFromWheel(fromWheel);
        // Touches of the wheel are not counted as clicks; they keep the series INT_MAX.
        if (!fromWheel) _clicks.begin(*touch);
        began.push_back(std::make_shared<DownTouch>(DownTouch{finger.key, touch, {}}));
        _touches.push_back(began.back());
    }
    // Also marks those that were down before. The mark stays when the other finger leaves.
    if (_touches.size() > 1) {
        for (const auto& each : _touches) each->touch->setAccompanied();
    }
    return began;
}

// Serves ends and cancels, too, so the last position is recorded before handlers hear of them.
CCTouchDispatcher::DownTouches CCTouchDispatcher::_move(const std::vector<Finger>& fingers) {
    DownTouches moved;
    for (const Finger& finger : fingers) {
        for (const auto& touch : _touches) {
            if (touch->key != finger.key) continue;
            touch->touch->setTouchInfo(touch->touch->getID(), finger.point.x, finger.point.y);
            // Holding or dragging does not use up the pause between clicks, which runs from the
            // last move or the end.
            _clicks.goOn(*touch->touch);
            moved.push_back(touch);
        }
    }
    return moved;
}

int CCTouchDispatcher::_lowestFreeId() const {
    int id = 0;
    const auto isTaken = [&](const auto& touch) { return touch->touch->getID() == id; };
    while (std::any_of(_touches.begin(), _touches.end(), isTaken)) ++id;
    return id;
}

void CCTouchDispatcher::_offer(DownTouch& touch, const Handlers& handlers, bool fromWheel) {
    // A repeated click in its silent time counts as swallowed with no claimer, so neither kind of
    // handler hears of it, down to its end.
    touch.swallowed = _clicks.isDropped(*touch.touch);
    if (touch.swallowed) return;
    for (const auto& handler : handlers) {
        // Keeps the delegate alive should its own call release it. An earlier call may have
        // deleted or unregistered it, hence the checks for each one.
        const CCHold<CCObject> held(handler->delegate.getObject());
        if (!held || !handler->registered || !handler->targeted) continue;
        const CCWheelUse wheelUse = fromWheel ? handler->delegate->getWheelUse() : CCWheelUse::Takes;
        if (wheelUse == CCWheelUse::None) continue;
        // HoldsBack ends the search with no claimer: the wheel's touch then reaches nobody.
        touch.swallowed = wheelUse == CCWheelUse::HoldsBack;
        if (touch.swallowed) return;
        if (!handler->delegate->ccTouchBegan(touch.touch, _event)) continue;
        touch.claimers.push_back(handler->delegate);
        // A handler that claims without swallowing lets those after it claim the touch as well, so
        // there may be several claimers.
        touch.swallowed = handler->swallows;
        if (touch.swallowed) return;
    }
}

void CCTouchDispatcher::_tellClaimers(DownTouch& touch, Phase phase) {
    // Began must not come here, as its entry is null; _handOut sends it to _offer.
    const auto call = kTouchCalls[static_cast<int>(phase)];
    for (const auto& claimer : touch.claimers) {
        const CCHold<CCObject> held(claimer.getObject());
        // Asks the present list, not a handler's flag: who is away misses this call but stays a
        // claimer, and hears the next one if it is back by then.
        if (held && _handlerOf(claimer.get())) (claimer.get()->*call)(touch.touch, _event);
    }
}

void CCTouchDispatcher::_tellStandardHandlers(const DownTouches& touches, Phase phase, const Handlers& handlers, bool fromWheel) {
    const auto set = RefPtr<CCSet>::adopt(new CCSet);
    for (const auto& touch : touches) {
        if (!touch->swallowed) set->addObject(touch->touch);
    }
    // With everything swallowed, standard handlers get no call rather than an empty set.
    if (set->count() == 0) return;
    const auto call = kTouchesCalls[static_cast<int>(phase)];
    for (const auto& handler : handlers) {
        const CCHold<CCObject> held(handler->delegate.getObject());
        if (!held || handler->targeted) continue;
        // One that left and came back during this event still learns that its touches moved or ended.
        const bool registered = phase == Phase::Began ? handler->registered : _handlerOf(handler->delegate.get()) != nullptr;
        // Fingers are meant for every standard handler, touches of the wheel only for those that
        // take them.
        const bool isMeant = !fromWheel || handler->delegate->getWheelUse() == CCWheelUse::Takes;
        if (registered && isMeant) (handler->delegate.get()->*call)(set, _event);
    }
}

void CCTouchDispatcher::handleWheel(const CCPoint& point, const CCPoint& notches) {
    // _touches holds the wheel's own touches as well, so only a number above theirs means a
    // finger.
    const bool fingersAreDown = static_cast<int>(_touches.size()) > _wheel->getTouchCount();
    if (!fingersAreDown) _wheel->turn(point, notches);
}

void CCTouchDispatcher::update(float dt) {
    _clicks.update(dt);
    _wheel->update(dt);
}

void CCTouchDispatcher::cancelAllTouches() {
    _wheel->stop();
    std::vector<Finger> fingers;
    // Copied first, because handleFingers takes the touches out of _touches. Each is cancelled
    // where it last was.
    for (const auto& touch : _touches) fingers.push_back({touch->key, touch->touch->getLocationInView()});
    handleFingers(Phase::Cancelled, fingers);
}

// A key that is not down counts as not swallowed.
bool CCTouchDispatcher::_isSwallowed(int64_t key) const {
    return std::any_of(_touches.begin(), _touches.end(), [&](const auto& touch) { return touch->key == key && touch->swallowed; });
}

}  // namespace cocos2d
