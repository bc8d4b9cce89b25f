/*
 * Callback for the end of a dialog; does nothing unless overridden.
 */
#pragma once

namespace vorlane {

class DialogScreenDelegate {
public:
    virtual ~DialogScreenDelegate() = default;
    virtual void onDialogFinished() {}
};

}  // namespace vorlane
