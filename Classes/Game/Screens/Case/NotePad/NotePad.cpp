#include "Screens/Case/NotePad/NotePad.h"

#include "Util/utils.h"

namespace vorlane {

namespace {

constexpr float kSlideTime = 0.35f;

}  // namespace

NotePad* NotePad::create() {
    auto* notePad = new NotePad;
    notePad->autorelease();
    return notePad;
}

void NotePad::open(float delay) { utils::callAfterDelay(this, &NotePad::_slideIn, delay); }

void NotePad::_slideIn() {
    if (_delegate) _delegate->notePadWillOpen();
    _isOpen = true;
    if (_delegate) _delegate->notePadReady();
}

void NotePad::close() {
    if (_delegate) _delegate->notePadWillClose();
    utils::callAfterDelay(this, &NotePad::_onClosed, kSlideTime);
}

void NotePad::_onClosed() {
    const RefPtr<NotePad> self(this);
    _isOpen = false;
    if (_delegate) _delegate->notePadDidClose();
}

void NotePad::setInteractionBlocked(bool blocked) {}
NotePadNodeListNode* NotePad::getEntryByNodeId(int nodeId) const { return nullptr; }
NotePadNodeListNode* NotePad::getChapterEntry() const { return nullptr; }
NotePadNodeListNode* NotePad::getEliteEntry() const { return nullptr; }
void NotePad::showEntryButton(bool show, int nodeId) {}
void NotePad::focusEntry(int nodeId, int angle) {}
void NotePad::stopFocus() {}
void NotePad::setKeepNodes() {}

}  // namespace vorlane
