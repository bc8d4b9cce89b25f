#pragma once

#include "Case/Node.h"

namespace vorlane {

// An object from a scene that the player examines in a minigame. Holds the settings of its game.
class ClueNode : public Node {
public:
    using Runes = std::vector<std::string>;
    struct MicroscopeStep {
        int goal = 0, type = 0, total = 0;
    };

    ClueNode(int caseId, int id, CCDictionary* record);

    const std::string& getMode() const { return _mode; }     // kind, variant and level, joined by "_"
    std::string getKind() const;                             // "restore", "scratch", "findTheSame" ...
    int getExamineResult() const { return _examineResult; }  // the node that the examination reveals; -1: the first child
    const Node* getResult() const;                           // what the examination has revealed; null before it, or when there is nothing
    std::string getExamineViewResource() const;              // the picture of what it is now
    const std::vector<std::string>& getAdditionalResources() const { return _additionalResources; }

    float getFindScale() const { return _findScale; }
    CCArray* getFindTheSameParams() const { return _findTheSameParams; }  // arrays of "name" and "is_solution"
    const std::vector<Runes>& getDecodeProblem() const { return _decodeProblem; }
    const std::vector<Runes>& getDecodeSolution() const { return _decodeSolution; }
    const std::vector<std::vector<Runes>>& getDecodeTraps() const { return _decodeTraps; }
    int getCleanerDensity() const { return _cleanerDensity; }
    float getCleanerWeight() const { return _cleanerWeight; }
    float getCleanerScale() const { return _cleanerScale; }
    const std::vector<MicroscopeStep>& getMicroscopeSteps() const { return _microscopeSteps; }
    const std::vector<std::vector<int>>& getDecryptCodes() const { return _decryptCodes; }  // digits from 0 on
    const std::vector<std::string>& getDecryptSymbols() const { return _decryptSymbols; }
    const std::vector<int>& getDecryptOrder() const { return _decryptOrder; }

    void assignOrder() override;
    void launch() override;
    void onCompleted() override;

private:
    void _readDecode(CCDictionary* params);
    void _readCleaner(CCDictionary* params);
    void _readMicroscope(CCDictionary* params);
    void _readDecrypt(CCDictionary* params);

    std::string _mode;
    int _examineResult;
    std::vector<std::string> _additionalResources;
    float _findScale = 1;
    RefPtr<CCArray> _findTheSameParams;
    std::vector<Runes> _decodeProblem, _decodeSolution;
    std::vector<std::vector<Runes>> _decodeTraps;
    int _cleanerDensity = 500;
    float _cleanerWeight = 1, _cleanerScale = 1;
    std::vector<MicroscopeStep> _microscopeSteps;
    std::vector<std::vector<int>> _decryptCodes;
    std::vector<std::string> _decryptSymbols;
    std::vector<int> _decryptOrder;
};

}  // namespace vorlane
