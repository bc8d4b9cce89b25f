#pragma once

#include <map>
#include <string>
#include <vector>

#include "Script.h"

namespace packer {

// A font as its tables, by their names of four letters.
class FontFile {
public:
    explicit FontFile(const std::string& bytes);

    std::string bytes() const;

    // Takes 0 to 9 from another font: as high as the capitals here, a little bolder, and leaning to the right by this share of the height.
    void takeDigits(const std::string& otherFont, double lean);

private:
    void _replaceShapes(const std::map<unsigned, std::string>& shapes);
    void _dropKerningOf(const std::map<unsigned, std::string>& shapes);

    std::string _kind;
    std::map<std::string, std::string> _tables;
};

// Which font letters are written with. "digits=" lends its digits from another font, "lean=" slants them.
struct FontChoice {
    FontChoice() = default;
    FontChoice(const std::string& path, const Line& line);

    std::string load() const;                // the bytes of the font file
    std::vector<std::string> files() const;  // that it is made from

    std::string path, digits;
    double lean = 0;
};

}  // namespace packer
