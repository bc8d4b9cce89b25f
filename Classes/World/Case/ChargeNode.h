#pragma once

#include "Case/Node.h"

namespace vorlane {

// The accusation: it stays open while the player arrests innocents, and is done with the killer.
class ChargeNode : public Node {
public:
    ChargeNode(int caseId, int id, CCDictionary* record);

    int getKiller() const { return _killer; }
    int getVictim() const { return _victim; }
    int getWeapon() const { return _weapon; }
    const std::vector<int>& getEvidence() const { return _evidence; }
    void linkTriggers(CCDictionary* nodes);  // it waits for its evidence, victim and weapon

    void addAccused(int suspectId);  // once
    bool isAccused(int suspectId) const;

    void unlock() override;
    void markDone() override;
    void onCompleted() override;
    bool restore(CCDictionary* record) override;
    bool isSavable() const override;
    void save(CCDictionary* record) const override;

private:
    int _killer, _victim, _weapon;
    std::vector<int> _evidence;
    std::vector<int> _accused;
};

}  // namespace vorlane
