#pragma once

#include <string>

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

class Case;

// What hangs on the board beside the scenes: what the case is about, and the unknown killer, whom each finding dresses.
// The case draws it all in its sheet "board", in frames as large as the board: "board" hangs there from the beginning, "board_505"
// once node 505 is done, and "board_777" after the arrest; higher numbers hang in front. What needs several pieces goes on with "board_b" or
// "board_505_b", then "_c" and so on.
class CaseBoard : public CCNode {
public:
    static CaseBoard* create(Case* shown);
    void refresh();  // hangs up what has been found since

private:
    explicit CaseBoard(Case* shown);
    void _hang(const std::string& name);

    Case* _case;
    const LoadedSheet _sheet;
};

}  // namespace vorlane
