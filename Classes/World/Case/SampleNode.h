#pragma once

#include <cstdint>

#include "Case/Node.h"

namespace vorlane {

class Npc;

// Something for the laboratory: an expert analyses it in real time, then the player collects the result. Times are in seconds.
class SampleNode : public Node {
public:
    SampleNode(int caseId, int id, CCDictionary* record);
    ~SampleNode() override;

    const std::string& getAnalysisKind() const { return _analysisKind; }  // "autopsy", "fiber", "dataBase" ...
    void chooseExpert();                                                  // once the case's nodes are read
    Npc* getExpert() const { return _expert; }                            // or null

    int getAnalysisTime() const { return _analysisTime; }
    int64_t getElapsedTime() const { return _elapsedTime; }
    void startAnalysis();
    void updateAnalysis();
    void finishAnalysis(bool early);
    void collectResult();                   // its dialogs once more, without what they announced
    std::string getInstantOfferId() const;  // the product that ends the analysis now; or ""

    void markDone() override;
    void onCompleted() override;
    bool isTask() const override;
    bool restore(CCDictionary* record) override;
    bool isSavable() const override;
    void save(CCDictionary* record) const override;

private:
    std::string _analysisKind, _expertName;
    int _analysisTime;
    int64_t _startTime = 0, _lastUpdate = 0, _elapsedTime = 0, _finishedEarly = 0;
    RefPtr<Npc> _expert;
};

}  // namespace vorlane
