#include "Screens/Stage/Bars/StarsBox.h"

#include "Case/CurrentCity.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Screens/Stage/Bars/StarGauge.h"
#include "Text/TextManager.h"

namespace vorlane {

StarsBox* StarsBox::create(CCArray* starPoints) {
    auto* box = autoreleased(new StarsBox);
    if (!box->init(TextManager::getText("HOReportStarsScore"))) return nullptr;
    const HappyHourInfo* event = HappyHourManager::getInstance()->getActiveHappyHour(CurrentCity::getInstance()->getCurrentCaseId(), 1);
    box->_gauge = StarGauge::create(starPoints, event && event->kind == "star_points_earned" ? event : nullptr);
    box->_gauge->setPosition(-400 + StarGauge::kWidth / 2, 20);
    box->addChild(box->_gauge);
    return box;
}

CCPoint StarsBox::getStarPosition(int index) const {
    StarItem* star = _gauge->getStar(index);
    return star ? _gauge->convertToWorldSpace(star->getPosition()) : convertToWorldSpace(_gauge->getPosition());
}

}  // namespace vorlane
