/*
 * Turns a drawing source into one sheet, or into separate pictures that are encoded by their
 * names' endings and land in the folder of the source.
 */
#include "Drawing.h"
#include "DrawingMakers.h"
#include "SheetFile.h"

namespace packer {

void SheetMaker::make(const Source& source, Pack& pack) const { writeSheet(Drawing(source), source.stem(ending()), pack); }

void PicturesMaker::make(const Source& source, Pack& pack) const {
    const Drawing drawing(source);
    const std::vector<Canvas> pictures = drawing.draw(pack);
    const std::string folder = source.name.substr(0, source.name.rfind('/') + 1);
    for (size_t i = 0; i < pictures.size(); ++i) {
        const Frame& frame = drawing.frames()[i];
        // The form starts at the first dot, so that "sky.pvr.ccz" gives "pvr.ccz" and not "ccz";
        // "sky.old.png" gives "old.png" and ends in the fault below.
        const std::string form = frame.name.substr(frame.name.find('.') + 1);
        const int quality = std::atoi(frame.option("quality", "90").c_str());
        if (form == "png" || form == "pvr.ccz") pack.write(folder + frame.name, pictures[i].png());
        else if (form == "jpg") pack.write(folder + frame.name, pictures[i].jpeg(quality));
        else if (form == "webp") pack.write(folder + frame.name, pictures[i].webp(quality));
        else frame.line.fault("a picture's name ends in .png, .jpg, .webp or .pvr.ccz");
    }
}

}  // namespace packer
