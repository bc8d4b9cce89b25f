#include "Screens/Case/caseLabels.h"

#include "Font/Textfield.h"
#include "Text/TextManager.h"

namespace vorlane {

Textfield* createCaseLabel(const std::string& text, float fontSize, float outline, const CCSize& dimensions) {
    return Textfield::create(text, TextStyle(fontSize), isCJKLanguage() ? TextStroke::none : TextStroke(outline, {11, 28, 46}), dimensions);
}

Textfield* createCaseTitle(const std::string& textKey) { return createCaseLabel(TextManager::toUpperCase(TextManager::getText(textKey))); }

}  // namespace vorlane
