#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

class PurchaseRequestDelegate;
class SampleNode;

// Impatient players can buy the result of an analysis that still runs: in the laboratory, and in the notebook.
namespace instantAnalysis {

std::string getPrice(SampleNode* sample);  // as the store writes it; "" when it gave none
void buy(SampleNode* sample, PurchaseRequestDelegate* delegate);
void showBoughtPopup();

// --- for the purchase manager: the goods go to the sample that was asked for, else to another one that is being analysed
bool canDeliver();
void deliver();

}  // namespace instantAnalysis
}  // namespace vorlane
