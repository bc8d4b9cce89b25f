#pragma once

#include "App/TransitionScreen.h"

namespace vorlane {

class Node;

// The curtain after a task of the case: shows how far the chapter has come, and what the task has earned.
class ProgressScreen : public TransitionScreen {
public:
    static ProgressScreen* create(Node* task);

private:
    explicit ProgressScreen(Node* task) : TransitionScreen(true, false), _task(task) {}

    Node* _task;
};

}  // namespace vorlane
