#pragma once

namespace vorlane {

// The kinds of steps that a case consists of. A new one has a row in the table of NodeFactory.cpp, which names it for the case files.
enum class NodeKind {
    Plain,
    Stage,
    Investigate,
    Clue,
    Sample,
    Chapter,
    Suspect,
    Attribute,
    Evidence,
    Quote,
    Charge,
    EndCase,
    EndCity,
    UnlockCaseTwo,
    Location,
    Dialog
};

}  // namespace vorlane
