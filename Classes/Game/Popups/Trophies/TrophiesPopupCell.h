#pragma once

#include <string>

#include "Widget/SimpleTableView.h"

namespace vorlane {

class Textfield;
class Trophy;

// A trophy in the list of all, on its shelf: its badge, what it is for, and how far the player is.
class TrophiesPopupCell : public SimpleTableViewCell {
public:
    static constexpr float kWidth = 1935, kHeight = 288;

    static TrophiesPopupCell* create();
    void setTrophy(const Trophy& trophy, bool isNew);

private:
    void _addBadge(const Trophy& trophy);
    void _addCloth(const Trophy& trophy);
    void _addTexts(const Trophy& trophy);
    void _addCount(const Trophy& trophy);
    void _addGauge(const Trophy& trophy);
    void _addNewMark();
    Textfield* _addText(const std::string& text, float fontSize, const CCSize& room, const CCPoint& place);
};

}  // namespace vorlane
