#pragma once

#include <string>
#include <vector>

#include "Screens/Minigames/MinigameScreen.h"

namespace vorlane {

class ControlButton;
class MGFindTheSameScanner;

// A scanner shows a detail of the clue. One photo of a row shows the same; the player taps it, by the photo or by its letter. Each
// row that is solved lights a lamp.
class MGFindTheSame : public MinigameScreen {
public:
    static MGFindTheSame* create(ClueNode* clue);

    std::vector<std::string> getSoundEffects() override;

protected:
    bool hasFreeCorner() const override { return false; }
    void buildGame() override;
    void onShown() override;
    void playStartSound() override;
    void onGameStarted() override;
    void onGameEnded() override { showEndPopup(false, true); }

private:
    struct PhotoSet {
        std::vector<std::string> names;
        int solution = -1;
    };
    // A photo of the present row, with its letter below.
    struct Photo {
        ControlButton *button, *letter;
        bool isOpen;  // to be chosen
    };

    explicit MGFindTheSame(ClueNode* clue);
    static std::vector<PhotoSet> _readSets(CCArray* sets);

    void _buildMat();
    void _buildLeather();

    // --- the photos
    void _beginSet();
    void _setUpPhotos();
    void _addPhoto(const std::string& name);
    void _layOutPhotos();
    void _showPhotos();
    void _dropPhotos();
    void _openChoice();

    // --- the player's choice
    int _findPhoto(CCObject* button) const;  // also by its letter
    void _onPhotoPressed(CCObject* sender, unsigned event);
    void _onPhotoReleased(CCObject* sender, unsigned event);  // beside it
    void _onPhotoChosen(CCObject* sender, unsigned event);
    static void _block(const Photo& photo);
    void _onRightChoice(ControlButton* photo);
    void _flyCheckToLamp(const CCPoint& from, int index);
    void _onWrongChoice(const Photo& photo);

    const std::vector<PhotoSet> _sets;
    int _set = 0;       // in play
    int _pressed = -1;  // photo below a finger
    std::vector<Photo> _photos;
    // children
    MGFindTheSameScanner* _scanner = nullptr;
    CCNode* _table = nullptr;  // holds the photos
};

}  // namespace vorlane
