#pragma once

#include "vorlane.h"

namespace vorlane {

class ChapterNode;
class Node;

// The order in which a case is told. The game may have been saved with an older version of the case, which told it in another one: what was
// found then stays found. `nodes` are those of a case by their ids, `records` the saved ones.
namespace storyOrder {

ChapterNode* getChapterOf(Node* node);  // the latest one that leads to it, or null

void waitForAncestors(CCDictionary* nodes);  // once the graph is read
void keepCompletedChapters(CCDictionary* nodes, CCDictionary* records);
bool openFoundNode(CCDictionary* nodes, CCDictionary* records);  // one that was done though it comes later now; false when there is none

}  // namespace storyOrder
}  // namespace vorlane
