#pragma once

#include "Maker.h"

// The makers of everything that is drawn. content/README.md tells how their sources are written.
namespace packer {

// NAME.sheet: frames on one texture, NAME.plist and NAME.pvr.ccz.
class SheetMaker : public Maker {
public:
    std::string ending() const override { return ".sheet"; }
    std::vector<std::string> reads(const Source& source) const override;
    void make(const Source& source, Pack& pack) const override;
};

// NAME.pictures: each frame is a file of its own beside the source, in the form that its ending says.
class PicturesMaker : public Maker {
public:
    std::string ending() const override { return ".pictures"; }
    std::vector<std::string> reads(const Source& source) const override;
    void make(const Source& source, Pack& pack) const override;
};

// NAME.film: an animation, NAME.gaf with its pictures; NAME.layout: the same as NAME.ccbi.
class FilmMaker : public Maker {
public:
    FilmMaker(const std::string& ending, const std::string& made) : _ending(ending), _made(made) {}

    std::string ending() const override { return _ending; }
    std::vector<std::string> reads(const Source& source) const override;
    void make(const Source& source, Pack& pack) const override;

private:
    std::string _ending, _made;
};

}  // namespace packer
