#pragma once

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class Case;

// Tells what is missing before a case can be played in elite mode, each task with its state: solve it, and win every star. For the
// collection only the stars count.
class HowToUnlockElitePopup : public Popup {
public:
    static HowToUnlockElitePopup* create(bool collectionMode);

    std::string getName() const override { return _collectionMode ? "HowToUnlockCollectionPopup" : "HowToUnlockElitePopup"; }
    enum class Answer { None, Unlock, Stars };
    Answer getAnswer() const { return _answer; }  // the task whose button was pressed, once it has closed

private:
    explicit HowToUnlockElitePopup(bool collectionMode);
    void _buildCurtain();
    void _buildEndTask(float y);
    void _buildStarsTask(float y);
    void _addScenes(CCNode* task);
    CCNode* _addTask(float y, const char* number, bool isDone, const std::string& title, const std::string& description);
    void _addShine(CCNode* task);
    void _addAction(CCNode* task, bool isDone, ControlButton* button);
    void _onUnlock(CCObject* sender, unsigned event) { _close(Answer::Unlock); }
    void _onStars(CCObject* sender, unsigned event) { _close(Answer::Stars); }
    void _close(Answer answer);

    const LoadedSheet _sheet{"data/app/ui/popup/elite/howtounlockelite_popup.plist"};
    const bool _collectionMode;
    const RefPtr<Case> _case;
    Answer _answer = Answer::None;
};

}  // namespace vorlane
