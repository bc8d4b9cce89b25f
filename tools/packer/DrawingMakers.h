#pragma once

#include "Maker.h"
#include "Painter.h"

// The makers of everything that is drawn. content/README.md tells how their sources are written.
namespace packer {

class DrawingMaker : public Maker {
public:
    int version() const override { return kPainterVersion; }
    std::vector<std::string> reads(const Source& source) const override { return Blocks::filesOf(source); }
};

// NAME.sheet: frames on one texture, NAME.plist and NAME.pvr.ccz.
class SheetMaker : public DrawingMaker {
public:
    std::string ending() const override { return ".sheet"; }
    void make(const Source& source, Pack& pack) const override;
};

// NAME.pictures: each frame is a file of its own beside the source, in the form that its ending says.
class PicturesMaker : public DrawingMaker {
public:
    std::string ending() const override { return ".pictures"; }
    void make(const Source& source, Pack& pack) const override;
};

// What begins the lines of a film that are no pictures.
inline const std::vector<std::string> kFilmWords = {"film", "sequence", "label", "move", "pose"};

// NAME.film: an animation, NAME.gaf with its pictures; NAME.layout: the same as NAME.ccbi.
class FilmMaker : public DrawingMaker {
public:
    FilmMaker(const std::string& ending, const std::string& made) : _ending(ending), _made(made) {}

    std::string ending() const override { return _ending; }
    void make(const Source& source, Pack& pack) const override;

    static Canvas firstPicture(const Source& source, Pack& pack);

private:
    std::string _ending, _made;
};

// NAME.scene: everything of a hidden-object scene: background, sheet, list and names of its things, and its small picture.
class SceneMaker : public DrawingMaker {
public:
    std::string ending() const override { return ".scene"; }
    std::vector<std::string> reads(const Source& source) const override;
    void make(const Source& source, Pack& pack) const override;
};

}  // namespace packer
