#pragma once

#include <functional>
#include <vector>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class EvidenceBar;
class EvidenceBox;
class EvidenceNode;
class SuspectInfoPanel;
class SuspectNode;
class SuspectPortrait;

// The arrest of the suspect who is shown large: one piece of evidence after another flies to what it says something about, and matches or
// doesn't. Then the verdict falls.
class ArrestScene : public CCNode {
public:
    static ArrestScene* create(SuspectNode* suspect, bool isKiller, SuspectPortrait* portrait, EvidenceBar* evidence, SuspectInfoPanel* profile,
                               std::function<void()> finished);
    void start();

    static CCNodeRGBA* createVerdict(bool isKiller);  // the stamp, in its place

private:
    ArrestScene(SuspectNode* suspect, bool isKiller, SuspectPortrait* portrait, EvidenceBar* evidence, SuspectInfoPanel* profile,
                std::function<void()> finished);
    void _presentNext();
    void _present(EvidenceBox* box);
    CCPoint _getPlaceOf(const EvidenceNode* evidence) const;
    void _compare(EvidenceBox* box, CCNode* card);
    void _showMatch(bool match, const CCPoint& place);
    void _showVerdict();

    SuspectNode* _suspect;
    bool _isKiller;
    SuspectPortrait* _portrait;
    EvidenceBar* _bar;
    SuspectInfoPanel* _profile;
    std::function<void()> _finished;
    std::vector<EvidenceBox*> _boxes;
    std::size_t _next = 0;
};

}  // namespace vorlane
