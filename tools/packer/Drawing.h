#pragma once

#include <string>
#include <vector>

#include "Blocks.h"
#include "Canvas.h"
#include "Maker.h"
#include "Script.h"

// A source in the drawing language, read as far as its frames: lines "NAME WIDTHxHEIGHT" with their layers below.
namespace packer {

struct Frame {
    std::string name;
    int width = 0, height = 0;
    Line line;

    bool isStandIn() const { return line.lines.empty(); }
    std::string option(const std::string& name, const std::string& otherwise) const;
};

class Drawing {
public:
    // Lines that begin with one of `otherWords` are no frames but belong to the maker: others().
    explicit Drawing(const Source& source, const std::vector<std::string>& otherWords = {});

    const std::vector<Frame>& frames() const { return _frames; }
    const std::vector<Line>& others() const { return _others; }

    // All frames, in their order. Those without layers become stand-ins and are noted.
    std::vector<Canvas> draw(Pack& pack) const;

private:
    void _addFrame(const Line& line);
    Canvas _draw(const Frame& frame, const Pack& pack) const;

    std::string _name;
    std::vector<Line> _lines;
    Blocks _blocks;
    std::vector<Frame> _frames;
    std::vector<Line> _others;
};

}  // namespace packer
