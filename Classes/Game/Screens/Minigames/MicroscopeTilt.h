#pragma once

#include "Screens/Stage/Tilt.h"

namespace vorlane {

// The pause for those who tap wildly below the microscope. Its grill closes the whole screen, and it counts in the display.
class MicroscopeTilt : public Tilt {
public:
    static MicroscopeTilt* create();
    bool init() override;

protected:
    void showCountdown() override;
};

}  // namespace vorlane
