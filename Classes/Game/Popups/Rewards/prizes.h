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

// The sheet with a picture of each kind of reward.
constexpr const char* kPrizeSheet = "data/app/ui/popup/sqreward/sqreward_popup.plist";
std::string getPrizeFrame(const std::string& type);
CCSprite* addPrize(CCNode* parent, const std::string& type);  // in its light

CCSprite* createRankBadge(int rank);  // that of the first rank when it has none; or null

}  // namespace vorlane
