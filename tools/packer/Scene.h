#pragma once

#include <string>
#include <vector>

#include "Blocks.h"
#include "Canvas.h"
#include "Maker.h"
#include "Script.h"

// A hidden-object scene, drawn from its source: a background and the things that lie on it. content/README.md tells how it is written.
namespace packer {

class Scene {
public:
    struct Thing {
        enum Kind { Hidden, Film, Front } kind;
        Line line;
        std::string name, label;
        int difficulty = 0, node = -1;
        Canvas picture = Canvas(1, 1);
        int x = 0, y = 0;  // of its upper left corner, in scene units
        Box solid = {};    // what can be seen of it without its shadows, there

        bool isAskedFor() const { return kind != Front; }
    };

    Scene(const Source& source, Pack& pack);

    // The animations that belong to a scene.
    static std::vector<Source> filmsOf(const Source& source);

    // Throws a list of all things that players could not find, or would mix up.
    void check() const;

    const std::vector<Thing>& things() const { return _things; }  // from back to front
    double coveredPart(size_t thing) const;                       // by what lies before it, or the hint button; 1 = all of it
    const Canvas& background() const { return _background; }
    Canvas picture(bool withClues = true) const;  // background and things, as large as the background
    Canvas smallPicture() const;

    // What the game reads beside the pictures: the sheet of the things, where they lie, and what they are called.
    void writeThings(const std::string& stem, Pack& pack) const;

private:
    static Thing _readThing(const Line& line);
    static Line _layersOf(const Thing& thing);
    void _drawBackground(const Line& line, const Pack& pack);
    void _drawThing(Thing& thing, const Pack& pack) const;
    void _drawFilm(Thing& thing, const Source& source, Pack& pack) const;
    std::string _list() const;
    std::string _complaintAbout(size_t index) const;

    std::vector<Line> _lines;
    Blocks _blocks;
    std::vector<Thing> _things;
    Canvas _background = Canvas(1, 1);
    double _smallX;  // the middle of the small picture
};

}  // namespace packer
