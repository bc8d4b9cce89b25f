#pragma once

#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// The notepad of the decrypting game: it tells which symbol stands for which digit. It is bound in the middle, and opens upwards.
class MGDecryptCodex : public CCNode {
public:
    // Symbols are frames; the order names those that are listed, from above. Symbol 0 stands for the digit 1.
    static MGDecryptCodex* create(const std::vector<std::string>& symbols, const std::vector<int>& order);

    void open();

private:
    void _buildBackground();
    void _buildPages();
    void _addEntry(int row, const std::string& symbol, int digit);

    float _pageHeight = 0;
    // children
    CCNode *_upperPage = nullptr, *_lowerPage = nullptr;
    CCSprite *_shade = nullptr, *_cover = nullptr;  // of the upper page while it turns; over the lower one
};

}  // namespace vorlane
