#pragma once

// The small helpers that every part of the game uses, by subject.
#include "Util/utilsAssets.h"
#include "Util/utilsBits.h"
#include "Util/utilsData.h"
#include "Util/utilsMath.h"
#include "Util/utilsNodes.h"
#include "Util/utilsText.h"
