#pragma once

#include <string>

#include "Case/NodeKind.h"
#include "vorlane.h"

namespace vorlane {

class Node;

namespace NodeFactory {

Node* createNode(int caseId, int id, CCDictionary* record);  // of the kind that its record in the case file names
NodeKind findKind(const std::string& name);                  // Plain for an unknown one
const char* getName(NodeKind kind);

}  // namespace NodeFactory
}  // namespace vorlane
