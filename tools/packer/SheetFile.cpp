/*
 * Writes a drawing's frames as one texture and a property list that tells where each frame lies in
 * it. The form that takes a Drawing has it draw the pictures, pairs them with their names and
 * hands them to the other form, which lays them out and writes both files. One index links names,
 * frames and the records from layOut, so all three must keep the same order.
 */
#include "SheetFile.h"

#include <sstream>

namespace packer {

namespace {

std::string recordOf(const Placed& placed) {
    const Box& frame = placed.frame;
    std::ostringstream record;
    record << "<key>frame</key><string>{{" << frame.x << "," << frame.y << "},{" << frame.width << "," << frame.height << "}}</string>"
           << "<key>rotated</key>" << (placed.rotated ? "<true/>" : "<false/>") << "<key>offset</key><string>{" << placed.offsetX << ","
           << placed.offsetY << "}</string>"
           << "<key>sourceSize</key><string>{" << placed.sourceWidth << "," << placed.sourceHeight << "}</string>";
    return record.str();
}

}  // namespace

void writeSheet(const std::vector<std::string>& names, const std::vector<AtlasFrame>& frames, const std::string& stem, Pack& pack) {
    const Atlas atlas = layOut(frames);
    // The list names the texture without its folder: "ui/icons" gives "icons.pvr.ccz". Without a
    // slash, npos + 1 wraps to 0 and the whole stem stays.
    const std::string texture = stem.substr(stem.rfind('/') + 1) + ".pvr.ccz";
    std::ostringstream list;
    list << "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\"><dict>\n<key>frames</key><dict>\n";
    for (size_t i = 0; i < frames.size(); ++i) {
        list << "<key>" << names[i] << "</key><dict>" << recordOf(atlas.frames[i]) << "</dict>\n";
    }
    list << "</dict>\n<key>metadata</key><dict><key>textureFileName</key><string>" << texture << "</string></dict>\n</dict></plist>\n";
    pack.write(stem + ".plist", list.str());
    pack.write(stem + ".pvr.ccz", atlas.texture.png());
}

void writeSheet(const Drawing& drawing, const std::string& stem, Pack& pack) {
    std::vector<Canvas> pictures = drawing.draw(pack);
    std::vector<std::string> names;
    std::vector<AtlasFrame> frames;
    for (size_t i = 0; i < pictures.size(); ++i) {
        const Frame& frame = drawing.frames()[i];
        // Frames with nine or trim=no are marked whole; a missing trim option counts as yes.
        const bool whole = frame.line.has("nine") || frame.option("trim", "yes") == "no";
        names.push_back(frame.name);
        frames.push_back({std::move(pictures[i]), whole});
    }
    writeSheet(names, frames, stem, pack);
}

}  // namespace packer
