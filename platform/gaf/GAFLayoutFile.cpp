/*
 * Plays a film once as a decoration and reports its end through a small object that serves as the
 * film's delegate.
 */
#include <filesystem>

#include "gaf/GAFAnimatedObject.h"
#include "system/Threads.h"

namespace cocos2d {

namespace {

// Passes the end of a film on, to a target that may be gone by then.
class EndCall : public CCObject, public GAFAnimationPlaybackDelegate {
public:
    EndCall(CCObject* target, CCSelector call) : _target(target), _call(call) {}

    void make() const {
        // Holds the target during the call, which might otherwise release it.
        const RefPtr<CCObject> target = _target.get();
        if (target && _call) _call(target);
    }
    void onAnimationFinished(GAFAnimatedObject*) override { make(); }

private:
    const WeakPtr<CCObject> _target;
    const CCSelector _call;
};

}  // namespace

CCNode* ccReadLayoutFile(const std::string& root, const std::string& file, const std::string& timeline, CCObject* target, CCSelector atEnd) {
    const auto end = RefPtr<EndCall>::adopt(new EndCall(target, atEnd));
    GAFAsset* asset = root.empty() || file.empty() ? nullptr : GAFAsset::create(std::filesystem::path(root) / file);
    if (!asset) {
        // Put off, so the caller has its null before the end is reported. The copy of the pointer
        // keeps the object until then.
        os::callLater([end] { end->make(); });
        return nullptr;
    }
    GAFAnimatedObject* film = asset->createObject();
    film->setPlaybackDelegate(end);
    film->setUserObject(end);  // holds it
    // A timeline the film doesn't know plays the whole film instead.
    if (!film->playSequence(timeline, false)) film->start();
    return film;
}

}  // namespace cocos2d
