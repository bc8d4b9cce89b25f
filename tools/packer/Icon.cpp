/*
 * Goes through the tags of an SVG text by searching for angle brackets, numbers the parts it
 * meets, and copies the text without those that are refused. filterParts() does the walking;
 * chooseParts() gives it a test against a list of numbers, and countParts() accepts every part and
 * remembers the last number.
 */
#include "Icon.h"

#include <cstdlib>
#include <functional>

#include "Script.h"

namespace packer {

namespace {

bool listed(int number, const std::string& numbers) {
    for (const std::string& range : split(numbers)) {
        const size_t dash = range.find('-');
        // atoi stops at the dash, so "7-9" gives 7 here and 9 below, while "3" is a range from 3
        // to 3.
        const int first = std::atoi(range.c_str());
        const int last = dash == std::string::npos ? first : std::atoi(range.c_str() + dash + 1);
        if (number >= first && number <= last) return true;
    }
    return false;
}

// Keeps the elements right below <svg> and its groups without looks of their own, if `keep` says so; definitions always stay.
std::string filterParts(const std::string& svg, const std::function<bool(int)>& keep) {
    std::string kept;
    int depth = 0, number = 0;
    size_t partBegin = 0, copied = 0;
    const size_t open = svg.find("<g");  // the group around everything
    // When a group follows the first tag directly, its children are the parts, at depth 2;
    // otherwise the parts are the children of <svg>, at depth 1.
    const int partDepth = open == svg.find('>') + 1 ? 2 : 1;
    for (size_t at = svg.find('<'); at != std::string::npos; at = svg.find('<', at + 1)) {
        const size_t end = svg.find('>', at);
        const bool closing = svg[at + 1] == '/', empty = svg[end - 1] == '/';
        if (!closing && depth == partDepth) partBegin = at;
        if (closing) --depth;
        else if (!empty) ++depth;
        const bool partEnds = depth == partDepth && (closing || empty);
        // Definitions leave before the number goes up, so they neither count nor vanish.
        if (!partEnds || svg.compare(partBegin, 5, "<defs") == 0) continue;
        if (keep(++number)) continue;
        // Text is copied only when a part is dropped: everything since the last dropped part, up
        // to the start of this one. The rest follows at the end.
        kept += svg.substr(copied, partBegin - copied);
        copied = end + 1;
    }
    return kept + svg.substr(copied);
}

}  // namespace

std::string chooseParts(const std::string& svg, const std::string& numbers) {
    const bool without = !numbers.empty() && numbers[0] == '!';
    const std::string list = numbers.substr(without ? 1 : 0);
    return filterParts(svg, [&](int number) { return listed(number, list) != without; });
}

int countParts(const std::string& svg) {
    int count = 0;
    filterParts(svg, [&count](int number) {
        count = number;
        return true;
    });
    return count;
}

}  // namespace packer
