#pragma once

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

class CCNode;

// A member function of any CCObject subclass as a small value: CCCallFunc::create(this, &HomeScreen::onPlay).
// Two made from the same member compare equal.
template <class... Arguments>
class CCMemberSelector {
public:
    CCMemberSelector() = default;
    CCMemberSelector(std::nullptr_t) {}
    template <class T>
    CCMemberSelector(void (T::*member)(Arguments...)) : _member(static_cast<Member>(member)) {}

    void operator()(CCObject* target, Arguments... arguments) const { (target->*_member)(arguments...); }
    explicit operator bool() const { return _member != nullptr; }
    bool operator==(const CCMemberSelector& other) const { return _member == other._member; }
    bool operator!=(const CCMemberSelector& other) const { return _member != other._member; }

private:
    using Member = void (CCObject::*)(Arguments...);
    Member _member = nullptr;
};

using CCSelector = CCMemberSelector<>;
using CCNodeSelector = CCMemberSelector<CCNode*>;
using CCDataSelector = CCMemberSelector<CCNode*, void*>;
using CCTimeSelector = CCMemberSelector<float>;
using CCControlSelector = CCMemberSelector<CCObject*, unsigned>;  // sender, event

}  // namespace cocos2d
