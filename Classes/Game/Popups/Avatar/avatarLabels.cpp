/*
 * Creates a text in style 0 at the wanted size, then scales it to its room with maxScale as the
 * upper bound.
 */
#include "Popups/Avatar/avatarLabels.h"

#include "Font/Textfield.h"
#include "Util/utils.h"

namespace vorlane {

Textfield* createAvatarLabel(const std::string& text, float maxScale, const CCSize& room, float size) {
    Textfield* label = Textfield::createWithStyle(text, TextStyle(0, size));
    label->setScale(utils::getNodeFitScaleCapped(label, room, maxScale));
    return label;
}

}  // namespace vorlane
