#pragma once

#include <map>
#include <string>
#include <vector>

#include "Canvas.h"
#include "FontFile.h"
#include "Maker.h"
#include "Script.h"

// What drawings share: colours, fonts, blocks and whole frames, read from content/drawing/*.blocks. "style" is always there, others
// come with a line "use NAME".
namespace packer {

// Options that every layer understands; parameters of blocks have other names.
bool isEffect(const std::string& option);
bool isPlacing(const std::string& option);

struct Block {
    std::vector<std::pair<std::string, std::string>> parameters;  // name and default ("" = must be given)
    std::vector<Line> lines;
};

class Blocks {
public:
    // Reads what the source names, takes those statements out of its lines, and adds the frames of shared files to them.
    Blocks(const Source& source, std::vector<Line>& lines);

    // The files that a source's drawing depends on.
    static std::vector<std::string> filesOf(const Source& source);

    const Block* find(const std::string& name) const;
    const FontChoice& font(const std::string& name, const Line& line) const;
    // "#0b1c2e", "#fff@40" (40 %), a name from a "colour" line, or a list of them.
    std::vector<Colour> colours(const std::string& list, const Line& line) const;
    Colour colour(const std::string& text, const Line& line) const;

private:
    void _take(std::vector<Line>& lines);
    void _addBlock(const Line& line);

    std::map<std::string, Block> _blocks;
    std::map<std::string, std::string> _colours;
    std::map<std::string, FontChoice> _fonts;
};

}  // namespace packer
