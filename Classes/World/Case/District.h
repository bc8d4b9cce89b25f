#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// A part of a city, with the cases that lie in it.
class District : public CCObject {
public:
    static District* create();
    void initWithDictionary(CCDictionary* record);
    void addCase(int caseId) { _cases.push_back(caseId); }

    int getId() const { return _id; }
    std::string getName() const;  // in the game language
    const std::string& getStatus() const { return _status; }
    int getPetShopId() const { return _petShopId; }  // 0: none
    const std::vector<int>& getCases() const { return _cases; }
    int getNumberOfCases() const { return static_cast<int>(_cases.size()); }
    bool hasCase(int caseId) const;

private:
    District() = default;

    int _id = 0;
    int _petShopId = 0;
    std::string _nameKey, _status;
    std::vector<int> _cases;
};

}  // namespace vorlane
