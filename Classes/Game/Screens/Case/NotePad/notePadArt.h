#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// What the parts of the notebook have in common: panels, colours, pictures of the case.
namespace vorlane::notePadArt {

float getScale();  // of frames that the fourth city draws at half their size

// The position is the middle; "artScale" is that of the frame, whose insets are given for 1. Empty, never null, without the frame.
CCScale9Sprite* addPanel(CCNode* parent, const std::string& frame, const CCRect& insets, const CCSize& size, const CCPoint& position,
                         float artScale = 1);

CCSprite* createCasePicture(const std::string& resource, const std::string& ending = ".webp");  // null when there is none
CCSprite* createCasePreview(int caseId);                                                        // the one of the map
CCSprite* cropToSquare(CCSprite* picture);                                                      // its middle; from a file of its own
CCSprite* createSuspectPicture(int suspectId, const std::string& mood);                         // null when nobody has the id

const ccColor3B& getHighlightColor();
const ccColor3B& getCostColor();

}  // namespace vorlane::notePadArt
