#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// How popups show what the player has won.
namespace vorlane {

constexpr ccColor3B kEveningStroke{58, 22, 72};  // of letters before their pictures

// Turning light, and stars that come and go. The prize is added above them.
void addPrizeLight(CCNode* parent, const std::string& shineFrame, float shineScale, const std::string& starFrame);
// The prize grows out of the light once the popup has come to rest, and paper falls around it.
void presentPrize(CCNode* prize);

constexpr const char* kPrizeSheet = "data/app/ui/popup/sqreward/sqreward_popup.plist";
// A prize in its light, by its frame in kPrizeSheet.
CCSprite* addPrize(CCNode* parent, const std::string& frame);

CCSprite* createRankBadge(int rank);  // that of the first rank when it has none; or null

}  // namespace vorlane
