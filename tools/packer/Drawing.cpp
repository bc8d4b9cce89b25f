#include "Drawing.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <set>

#include "Painter.h"
#include "Workers.h"

namespace packer {

namespace {

constexpr int kLargestSide = 8192;

// The middle of a nine-slice frame is stretched, so nothing may change along its rows and columns.
void checkMiddle(const Frame& frame, const Canvas& picture) {
    const std::vector<std::string> numbers = split(frame.option("nine", ""));
    if (numbers.size() != 4) frame.line.fault("nine takes x,y,w,h of the stretched middle");
    int middle[4];
    for (int i = 0; i < 4; ++i) middle[i] = std::atoi(numbers[i].c_str());
    const auto [x, y, w, h] = middle;
    if (x < 0 || y < 0 || w < 1 || h < 1 || x + w > picture.width() || y + h > picture.height()) {
        frame.line.fault("the stretched middle of " + frame.name + " lies outside the frame");
    }
    // Compares the four bytes of two pixels one by one, so a change of 24 in each still passes.
    const auto differ = [](uint32_t a, uint32_t b) {
        for (int shift = 0; shift < 32; shift += 8) {
            if (std::abs(static_cast<int>(a >> shift & 0xff) - static_cast<int>(b >> shift & 0xff)) > 24) return true;
        }
        return false;
    };
    // Pixels are compared with the first column of the middle, not with their neighbour, so slow
    // changes add up: steps of 10 fail at the third. Rows above and below the middle count too.
    for (int row = 0; row < picture.height(); ++row) {
        for (int column = x + 1; column < x + w; ++column) {
            if (!differ(picture.row(row)[x], picture.row(row)[column])) continue;
            frame.line.fault(frame.name + " changes from left to right within its stretched middle, in row " + std::to_string(row));
        }
    }
}

// Lays what reaches out of a repeated texture over its opposite side. `roomy` is three times as large as the frame.
Canvas fold(const Canvas& roomy, const Frame& frame) {
    const auto isPower = [](int number) { return (number & (number - 1)) == 0; };
    if (!isPower(frame.width) || !isPower(frame.height)) frame.line.fault("the sides of a repeated texture are powers of two");
    Canvas picture = roomy.cut({frame.width, frame.height, frame.width, frame.height});
    // Each of the nine fields is moved onto the frame. With a width of 64, column 2 is drawn at
    // -128, so what stood at 130 lands at 2. The middle field is there already, and a second time
    // would thicken its soft pixels.
    for (int column = 0; column < 3; ++column) {
        for (int row = 0; row < 3; ++row) {
            if (column != 1 || row != 1) picture.draw(roomy, -column * frame.width, -row * frame.height);
        }
    }
    return picture;
}

}  // namespace

std::string Frame::option(const std::string& name, const std::string& otherwise) const {
    const auto found = line.options.find(name);
    return found == line.options.end() ? otherwise : found->second;
}

Drawing::Drawing(const Source& source, const std::vector<std::string>& otherWords)
    : _name(source.name), _lines(readLines(source.path, source.text)), _blocks(source, _lines) {
    for (const Line& line : _lines) {
        const bool isOther = !line.words.empty() && std::count(otherWords.begin(), otherWords.end(), line.words[0]);
        if (isOther) _others.push_back(line);
        else _addFrame(line);
    }
}

void Drawing::_addFrame(const Line& line) {
    int width = 0, height = 0, read = 0;
    const std::string size = line.words.size() == 2 ? line.words[1] : "";
    // %n tells how far the reading came, which refuses a rest: in "400x150a" it is 7 of 8
    // characters.
    const bool valid = std::sscanf(size.c_str(), "%dx%d%n", &width, &height, &read) == 2 && read == static_cast<int>(size.size());
    if (!valid) line.fault("a frame is a name and its size, such as \"cloud 400x150\"");
    if (width < 1 || height < 1 || width > kLargestSide || height > kLargestSide) line.fault("no frame can be " + size);
    for (const Line& each : expandBraces(line)) {
        const bool known = std::any_of(_frames.begin(), _frames.end(), [&](const Frame& frame) { return frame.name == each.words[0]; });
        if (known) line.fault("there are two frames called " + each.words[0]);
        _frames.push_back({each.words[0], width, height, each});
    }
}

std::vector<Canvas> Drawing::draw(Pack& pack) const {
    std::vector<Canvas> pictures(_frames.size(), Canvas(1, 1));
    // Each call writes only its own element and sees the pack as const. The note waits until after
    // the loop, so its names keep the order of the frames.
    inParallel(_frames.size(), [&](size_t i) { pictures[i] = _draw(_frames[i], pack); });
    std::string undrawn;
    for (const Frame& frame : _frames) {
        if (frame.isStandIn()) undrawn += " " + frame.name;
    }
    if (!undrawn.empty()) pack.note(_name + " has no drawing yet for" + undrawn);
    return pictures;
}

Canvas Drawing::_draw(const Frame& frame, const Pack& pack) const {
    const Painter painter(_blocks, pack);
    if (frame.isStandIn()) return painter.drawStandIn(frame.line, frame.name, frame.width, frame.height);
    // "tile" is asked first, so a frame that has "nine" as well is not checked for its middle.
    if (frame.line.has("tile")) return fold(painter.draw(frame.line, frame.width, frame.height, true), frame);
    Canvas picture = painter.draw(frame.line, frame.width, frame.height);
    if (frame.line.has("nine")) checkMiddle(frame, picture);
    return picture;
}

}  // namespace packer
