/*
 * Turns one record into a dialog line with one or two characters. The constructor reads the plain
 * fields, then adds the speakers through _addCharacter(), which pushes to three vectors at once,
 * so that an index means the same character in each of them.
 */
#include "Case/DialogLine.h"

#include "Case/nodeRecord.h"
#include "Util/utils.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

DialogLine* DialogLine::create(CCDictionary* record) { return autoreleased(new DialogLine(record)); }

DialogLine::DialogLine(CCDictionary* record)
    : _textKey(readPicture(record, "app_resource")),
      _nameKey(utils::getStringForKey(record, "name")),
      _clearSide(utils::getStringForKey(record, "clear_side")),
      _animationResource(utils::getStringForKey(record, "animation_resource")),
      _splitScreen(utils::getBoolForKey(record, "splitscreen")),
      _animationLooping(utils::getBoolForKey(record, "is_animation_looping")),
      _bgColor(readInt(record, "bg_color", -1)) {
    // Added even with id -1, so the vectors have at least one entry.
    _addCharacter(readInt(record, "view_resource", -1), utils::getStringForKey(record, "mode"));
    const int second = readInt(record, "view_resource_bis", -1);
    if (second == -1) return;
    _addCharacter(second, utils::getStringForKey(record, "mode_bis"));
    // Only a pair has a spacing; otherwise it stays 0. The default of 140 becomes 140 * 2.56 *
    // 0.939759, about 336.8.
    _npcSpacing = readFloat(record, "npc_spacing", 140) * 2.56f * 0.939759f;
}

// The mode is an animation, with or without an effect: "angry_smoke".
void DialogLine::_addCharacter(int id, const std::string& mode) {
    const std::vector<std::string> parts = utils::split(mode, "_");
    _characterIds.push_back(id);
    _animations.push_back(parts.empty() ? "" : parts[0]);
    _effects.push_back(parts.size() > 1 ? parts[1] : "");
}

}  // namespace vorlane
