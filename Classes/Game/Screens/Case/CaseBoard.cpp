/*
 * Builds the board from the current states of the case's nodes: refresh clears it, hangs the
 * opening picture, then adds what belongs to the nodes that are done. It can be repeated after
 * progress without doubling anything.
 */
#include "Screens/Case/CaseBoard.h"

#include <algorithm>
#include <vector>

#include "Case/Case.h"
#include "Case/Node.h"
#include "Util/FileUtils.h"
#include "Util/utilsData.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

CaseBoard* CaseBoard::create(Case* shown) { return autoreleased(new CaseBoard(shown)); }

CaseBoard::CaseBoard(Case* shown) : _case(shown), _sheet(FileUtils::resolveContentPath(utils::resolveResourcePath("board", ".plist"))) {}

void CaseBoard::refresh() {
    removeAllChildren();
    _hang("board");
    std::vector<const Node*> done;
    for (const auto& [id, node] : utils::getRecords<Node>(_case->getNodes())) {
        if (node->getState() == NodeState::Done) done.push_back(node);
    }
    // Later children cover earlier ones, so this order decides what lies in front.
    std::sort(done.begin(), done.end(), Node::compareById);
    for (const Node* node : done) _hang("board_" + std::to_string(node->getId()));
}

void CaseBoard::_hang(const std::string& name) {
    const auto isDrawn = [](const std::string& frame) { return CCSpriteFrameCache::sharedSpriteFrameCache()->hasSpriteFrame(frame); };
    if (isDrawn(name)) addSprite(this, name);
    // Letters must follow without a gap: with b and d but no c, d is not hung.
    for (char piece = 'b'; isDrawn(name + "_" + piece); ++piece) addSprite(this, name + "_" + piece);
}

}  // namespace vorlane
