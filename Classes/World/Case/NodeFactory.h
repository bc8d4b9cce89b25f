#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

class Node;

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

namespace NodeFactory {

Node* createNode(int caseId, int id, CCDictionary* record);  // of the kind that its record in the case file names
NodeKind findKind(const std::string& name);                  // Plain for an unknown one
const char* getName(NodeKind kind);

}  // namespace NodeFactory
}  // namespace vorlane
