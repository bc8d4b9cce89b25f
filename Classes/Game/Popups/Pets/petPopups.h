#pragma once

#include <functional>

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

// What happens to the player's pets, each told in a popup of its own.
namespace vorlane {

class Pet;
class PetFigure;

// Shows an animal in the light, or the house where none lives yet, and has a button or two below it.
class PetPopup : public ComposedPopup {
protected:
    PetPopup(const Pet* pet, int level, int style = kBlue, int features = kCloseButton)
        : ComposedPopup(style, 1118, features), _pet(pet), _level(level) {}

    static constexpr int kPictureHeight = 460;
    void addPicture(const char* titleKey, int height = kPictureHeight, const std::string& houseFrame = "petaction_house");
    void addShopPicture(const char* titleKey, int cityId);
    virtual int getLookLevel() const { return _level; }  // of the animal in the picture
    PetFigure* addAnimal(int level);                     // on the lower edge of the picture
    void addText(const std::string& text);
    void changeText(const std::string& text);
    ControlButton* createButton(const char* textKey, int color, CCControlSelector action);
    const Pet* getPet() const { return _pet; }
    int getLevel() const { return _level; }
    PetFigure* getAnimal() const { return _animal; }
    CCSprite* getShine() const { return _shine; }

private:
    const LoadedSheet _sheet{"data/app/ui/popup/petaction/petaction_popup.plist"};
    const Pet* const _pet;
    const int _level;
    int _pictureHeight = 0;
    PetFigure* _animal = nullptr;
    CCSprite* _shine = nullptr;
};

// Asks before coins are spent on a pet.
class ConfirmPetAdoptionPopup : public PetPopup {
public:
    static ConfirmPetAdoptionPopup* create(const Pet* pet);
    std::string getName() const override { return "ConfirmPetAdoptionPopup"; }
    void buildContent() override;

private:
    explicit ConfirmPetAdoptionPopup(const Pet* pet) : PetPopup(pet, 1) {}
    void _onConfirm();
    void _onCancel(CCObject* sender, unsigned event) { close(); }
};

// Welcomes a pet, which may come along at once.
class PetAdoptedPopup : public PetPopup {
public:
    static PetAdoptedPopup* create(const Pet* pet);
    std::string getName() const override { return "PetAdoptedPopup"; }
    void buildContent() override;

protected:
    void onOpenAnimationDone() override;

private:
    explicit PetAdoptedPopup(const Pet* pet) : PetPopup(pet, 1) {}
    void _onEquip();
};

// A pet comes along from now on.
class PetEquippedPopup : public PetPopup {
public:
    static PetEquippedPopup* create();  // the one that does
    std::string getName() const override { return "PetEquippedPopup"; }
    void buildContent() override;

private:
    PetEquippedPopup(const Pet* pet, int level) : PetPopup(pet, level) {}
};

// A pet has gained a level, and brings more. Where it also grows, it still looks as before: the next popup shows that.
class PetLevelUpPopup : public PetPopup {
public:
    static PetLevelUpPopup* create(const Pet* pet, int level);
    std::string getName() const override { return "PetLevelUpPopup"; }
    void buildContent() override;

protected:
    int getLookLevel() const override;
    void onOpenAnimationDone() override;

private:
    PetLevelUpPopup(const Pet* pet, int level) : PetPopup(pet, level, kReward) {}

    const LoadedSheet _shopSheet{"data/app/ui/popup/petshop/petshop_popup.plist"};  // of the gauges
};

// A pet has grown: it becomes a white shape, and then what it is from now on.
class PetEvolutionPopup : public PetPopup {
public:
    static PetEvolutionPopup* create(const Pet* pet, int level);
    std::string getName() const override { return "PetEvolutionPopup"; }
    void buildContent() override;

protected:
    int getLookLevel() const override { return getLevel() - 1; }
    void playOpenAnimation() override;
    void onOpenAnimationDone() override;

private:
    PetEvolutionPopup(const Pet* pet, int level) : PetPopup(pet, level, kReward) {}
    void _showNewLook();

    PetFigure* _grown = nullptr;
};

// There is no pet to look after yet.
class NoPetAdoptedPopup : public PetPopup {
public:
    static NoPetAdoptedPopup* create();
    std::string getName() const override { return "NoPetAdoptedPopup"; }
    void buildContent() override;

private:
    NoPetAdoptedPopup() : PetPopup(nullptr, 1, kBlue, kCloseButton | kTapOutside) {}
};

// A pet shop opens for gold medals.
class PetShopLockedPopup : public PetPopup {
public:
    static PetShopLockedPopup* create(int medalsMissing);
    std::string getName() const override { return "PetShopLockedPopup"; }
    void buildContent() override;

private:
    explicit PetShopLockedPopup(int medalsMissing) : PetPopup(nullptr, 1, kBlue, kCloseButton | kTapOutside), _medalsMissing(medalsMissing) {}
    void _onLearnMore();

    const int _medalsMissing;
};

// The latest gold medal has opened a pet shop. A button leaves the screen below for the map, which shows the shop.
class PetShopUnlockedPopup : public PetPopup {
public:
    static PetShopUnlockedPopup* create(int shop, int cityId, std::function<void()> leaveScreen);
    std::string getName() const override { return "PetShopUnlockedPopup"; }
    void buildContent() override;

private:
    PetShopUnlockedPopup(int shop, int cityId, std::function<void()> leaveScreen)
        : PetPopup(nullptr, 1, kBlue, kCloseButton | kTapOutside), _shop(shop), _cityId(cityId), _leaveScreen(std::move(leaveScreen)) {}
    void _onGoThere();

    const int _shop, _cityId;
    const std::function<void()> _leaveScreen;
};

}  // namespace vorlane
