/*
 * Builds the list of makers on the first call and gives the same one to every later caller. The
 * packer picks a maker by the longest fitting ending, so the order here matters only between
 * endings of the same length.
 */
#include "Makers.h"

#include "CaseFile.h"
#include "DrawingMakers.h"
#include "FontMaker.h"
#include "SoundMakers.h"
#include "TextMakers.h"

namespace packer {

const std::vector<std::unique_ptr<Maker>>& allMakers() {
    static const std::vector<std::unique_ptr<Maker>> makers = [] {
        std::vector<std::unique_ptr<Maker>> all;
        const auto add = [&all](Maker* maker) { all.emplace_back(maker); };
        add(new SheetMaker);
        add(new PicturesMaker);
        add(new FilmMaker(".film", ".gaf"));
        add(new FilmMaker(".layout", ".ccbi"));
        add(new SceneMaker);
        add(new FontMaker);
        add(new EffectsMaker);
        add(new MusicMaker);
        const auto checkData = [](const Source& source) {
            checkJson(source);
            if (isCase(source)) checkCase(source);
        };
        // A case also depends on its mood files, so they are named as read and a change in one
        // makes the case anew.
        add(new TextMaker(".json", checkData,
                          [](const Source& source) { return isCase(source) ? listMoodFiles(source) : std::vector<std::string>(); }));
        add(new TextMaker(".strings", checkStrings));
        add(new TextMaker(".native"));
        add(new TextMaker(".vsh"));
        add(new TextMaker(".fsh"));
        // The slash makes the whole file name count: "conversion" does not fit.
        add(new TextMaker("/version"));
        return all;
    }();
    return makers;
}

}  // namespace packer
