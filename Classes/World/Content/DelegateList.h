#pragma once

#include <algorithm>
#include <vector>

namespace vorlane {

// Observers that are not held, each at most once. They may come and go while they are being told.
template <class Delegate>
class DelegateList {
public:
    void add(Delegate* delegate) {
        if (!_has(delegate)) _delegates.push_back(delegate);
    }
    void remove(Delegate* delegate) { _delegates.erase(std::remove(_delegates.begin(), _delegates.end(), delegate), _delegates.end()); }

    // In the order in which they came.
    template <class Call>
    void tell(const Call& call) const {
        const std::vector<Delegate*> delegates = _delegates;
        for (Delegate* delegate : delegates) {
            if (_has(delegate)) call(delegate);
        }
    }

private:
    bool _has(Delegate* delegate) const { return std::find(_delegates.begin(), _delegates.end(), delegate) != _delegates.end(); }

    std::vector<Delegate*> _delegates;
};

}  // namespace vorlane
