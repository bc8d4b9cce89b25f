#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

// The drawing language as text: words on lines, nested by indentation. What the words mean is said by the Painter and the makers.
namespace packer {

// One line, with the lines that are indented below it.
//     icon cat w/2 40 64 turn=10 "a text"      words: icon, cat, w/2, 40, 64, a text; option: turn
struct Line {
    std::shared_ptr<const std::string> file;
    int number = 0;
    std::string text;  // as it stands, without its indentation
    std::vector<std::string> words;
    std::map<std::string, std::string> options;
    std::vector<Line> lines;

    [[noreturn]] void fault(const std::string& what) const;
    bool has(const std::string& option) const { return options.count(option) > 0; }
};

// The lines of a text that stand at its left edge. "# " starts a comment.
std::vector<Line> readLines(const std::string& file, const std::string& text);

// A line for each combination of the {a,b,c} in its first word, with $1, $2 ... in the lines below set to what was chosen.
std::vector<Line> expandBraces(const Line& line);

// The names that words hold as $name, replaced by their values. A name without a value is a fault.
using Names = std::map<std::string, std::string>;
std::string fillIn(const std::string& text, const Names& names, const Line& line);

// The value of a sum such as "w/2-10" or "min(w,h)*.4"; w and h come from the names.
double evaluate(const std::string& sum, const Names& names, const Line& line);

// The parts of a list with commas; those between brackets belong to a sum.
std::vector<std::string> split(const std::string& list);

std::vector<std::string> linesOf(const std::string& text);

}  // namespace packer
