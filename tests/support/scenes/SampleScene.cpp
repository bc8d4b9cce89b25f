#include "support/scenes/SampleScreen.h"
#include "support/play/TestScenes.h"

static const TestScene sample("sample", &vorlane::SampleScreen::createScene);
