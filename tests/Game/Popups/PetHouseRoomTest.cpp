/*
 * Checks that a pet dragged in its room ends exactly where it first stood.
 */
#include "Popups/Pets/PetHouseRoom.h"

#include "Managers/Pets/PetData.h"
#include "Managers/Pets/PetManager.h"
#include "Popups/Pets/PetFigure.h"
#include "World/WidgetTest.h"

using namespace vorlane;

using PetHouseRoomTest = WidgetTest;

TEST_F(PetHouseRoomTest, TheAnimalComesBackAlsoWhenItIsDraggedAgainOnItsWay) {
    setRules(R"({"pets": {"6": {}}})");
    PetManager::getInstance()->loadPets();
    player().adoptPet(6);
    PetHouseRoom* room = add(PetHouseRoom::create(nullptr, player().getPet(6)));
    const CCNode* animal = room->getChildren()->only<PetFigure>().front();
    const CCPoint place = animal->getPosition();
    // The second drag comes 0.1 seconds after the first release. A way home measured from where
    // the animal is then would end beside its place.
    for (int i = 0; i < 2; ++i) {
        room->drag(300);
        room->letGo();
        run(0.1f);
    }
    run(1);
    EXPECT_EQ(animal->getPosition(), place);
}
