#pragma once

#include <string>

#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// One murder case of a city. Before the player enters it, it is only its record in the city file.
class Case : public CCObject {
public:
    enum Status { Available, Closed, ComingSoon };
    static Status parseStatus(const std::string& text);

    static Case* create(int caseId, CCDictionary* record, int districtId);
    ~Case() override;

    // --- the record
    int getId() const { return _id; }
    int getCaseNumber() const { return _caseNumber; }  // shown to the player
    int getDistrictId() const { return _districtId; }
    int getTotalStars() const { return _totalStars; }
    Status getStatus() const { return _status; }
    bool isEndCity() const { return _endCity; }  // the last one of its city
    bool hasReports() const { return _hasReports; }
    const std::string& getSource() const { return _source; }  // stem of the graph file

    // --- the graph
    bool isOpened() const { return _opened; }
    CCObject* getStageNodeById(int id) const;
    CCDictionary* getStagePreset(int id) const;
    int getNumberOfStages() const;

    // --- progress
    bool isElite() const;
    bool isReplayed() const;
    void recordNode(int id);  // once; saves

private:
    Case(int caseId, CCDictionary* record, int districtId);

    int _id, _caseNumber, _districtId, _totalStars;
    Status _status;
    bool _endCity, _hasReports;
    std::string _source;

    bool _opened = false;
    RefPtr<CCDictionary> _stages;        // nodes by id
    RefPtr<CCDictionary> _stagePresets;  // by id
};

}  // namespace vorlane
