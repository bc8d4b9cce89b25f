#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCSelector.h"
#include "vorlane.h"

// Nodes: drawn into pictures, fitted into boxes, treated with all that is below them, and called after a while.
namespace vorlane::utils {

// --- pictures of nodes. Their rows lie bottom up, so callers turn them (scale y -1 or flip).
// A width and height below 1 mean the node's own; the anchor is where the node stands in the picture.
CCSprite* renderNodeToSprite(CCNode* node, bool useRenderSprite, const CCPoint& anchor, float width = 0, float height = 0);
CCSprite* renderNodeRectToSprite(CCNode* node, const CCRect& rect);
CCSprite* createSilhouette(CCSprite* sprite, const ccColor3B& color, int width, int height);
CCSprite* createGlowSprite(CCSprite* sprite, const ccColor4B& glowColor, float glowSize);
// A thread writes the file, since that takes longer than a frame. What was there before is gone at once.
bool saveRenderTexture(CCRenderTexture* texture, const std::string& path, int format, bool flipped);

// --- everything below a node
void setOpacityRecursive(CCNode* node, GLubyte opacity);
void runActionRecursive(CCNode* node, CCAction* action);  // copies of it
void stopAllActionsRecursive(CCNode* node);

// --- sizes
void scaleToWidth(CCNode* node, float width, bool keepRatio);
void scaleToHeight(CCNode* node, float height, bool keepRatio);
void scaleToSize(CCNode* node, float width, float height);
// The factor by which something of w x h fits into the size, or fills it; 1 for what has no size.
float getFitScale(const CCSize& size, float w, float h);
float getFillScale(const CCSize& size, float w, float h);
float getFitScaleCapped(const CCSize& size, float w, float h, float cap);
float getNodeFitScale(CCNode* node, const CCSize& size);
float getNodeFillScale(CCNode* node, const CCSize& size);
float getNodeFitScaleCapped(CCNode* node, const CCSize& size, float cap);

// Whether the node, seen from the window, fills that part of it: what lies behind an opaque picture needn't be drawn.
bool fillsArea(const CCNode* node, const CCRect& area);

float getScreenHeightInches();  // below 3, many screens are laid out for small hands

// --- calls; they end with the node's actions. A delay of 0 calls at once.
void callAfterDelay(CCNode* target, CCSelector selector, float delay);
void callAfterDelayWithData(CCNode* target, CCDataSelector selector, void* data, float delay);
void stopActionByTag(CCNode* node, int tag);

}  // namespace vorlane::utils
