/*
 * Makes SampleScreen's scene available to the plays as "sample".
 */
#include "support/play/TestScenes.h"
#include "support/scenes/SampleScreen.h"

static const TestScene sample("sample", &vorlane::SampleScreen::createScene);
