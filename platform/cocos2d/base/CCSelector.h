#pragma once

#include <cstddef>
#include <type_traits>

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

class CCNode;

// A member function of any CCObject subclass as a small value: CCCallFunc::create(this, &HomeScreen::onPlay). It may leave the
// arguments out. Two made from the same member compare equal.
template <class... Arguments>
class CCMemberSelector {
public:
    CCMemberSelector() = default;
    CCMemberSelector(std::nullptr_t) {}
    template <class T>
    CCMemberSelector(void (T::*member)(Arguments...)) : _member(static_cast<Member>(member)) {}
    template <class T, std::size_t count = sizeof...(Arguments), std::enable_if_t<(count > 0), int> = 0>
    CCMemberSelector(void (T::*member)()) : _plain(static_cast<Plain>(member)) {}

    void operator()(CCObject* target, Arguments... arguments) const { _plain ? (target->*_plain)() : (target->*_member)(arguments...); }
    explicit operator bool() const { return _member || _plain; }
    bool operator==(const CCMemberSelector& other) const { return _member == other._member && _plain == other._plain; }
    bool operator!=(const CCMemberSelector& other) const { return !(*this == other); }

private:
    using Member = void (CCObject::*)(Arguments...);
    using Plain = void (CCObject::*)();
    Member _member = nullptr;
    Plain _plain = nullptr;
};

using CCSelector = CCMemberSelector<>;
using CCNodeSelector = CCMemberSelector<CCNode*>;
using CCDataSelector = CCMemberSelector<CCNode*, void*>;
using CCTimeSelector = CCMemberSelector<float>;
using CCControlSelector = CCMemberSelector<CCObject*, unsigned>;  // sender, event

}  // namespace cocos2d
