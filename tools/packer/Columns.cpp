/*
 * Pads each word to the widest of its column plus two blanks, and cuts the blanks at the end of
 * each line; rows may differ in length.
 */
#include "Columns.h"

#include <algorithm>

namespace packer {

std::string inColumns(const std::vector<std::vector<std::string>>& rows) {
    // Counts UTF-8 characters, not bytes: bytes of the form 10xxxxxx only continue a character.
    const auto letters = [](const std::string& word) { return std::count_if(word.begin(), word.end(), [](char c) { return (c & 0xc0) != 0x80; }); };
    std::string table;
    for (const auto& row : rows) {
        std::string line;
        for (size_t column = 0; column < row.size(); ++column) {
            long widest = 0;
            for (const auto& other : rows) widest = std::max(widest, column < other.size() ? letters(other[column]) : 0);
            line += row[column] + std::string(widest - letters(row[column]) + 2, ' ');
        }
        table += line.substr(0, line.find_last_not_of(' ') + 1) + "\n";
    }
    return table;
}

}  // namespace packer
