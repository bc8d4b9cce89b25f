#pragma once

#include "vorlane.h"

namespace vorlane {

class Node;

// Makes the node of the kind that its record in the case file names.
namespace NodeFactory {

Node* createNode(int caseId, int id, CCDictionary* record);

}  // namespace NodeFactory
}  // namespace vorlane
