/*
 * Turns a scene's source into a wide background, a sheet of cut-out things, a small picture and
 * lists of places and names. The constructor reads all lines, then draws the background and the
 * things in parallel, and last measures the solid part of each thing, on which the checks rely.
 * The order of _things is their depth: a later one covers an earlier one. Places count in a scene
 * of 1140 by 720 and are scaled up only where things are laid on the background. SceneMaker checks
 * the scene before it writes its files.
 */
#include "Scene.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "DrawingMakers.h"
#include "Packer.h"
#include "Painter.h"
#include "SheetFile.h"
#include "Workers.h"

namespace packer {

namespace {

// Scene units, and the pixels of the background.
constexpr int kWidth = 1140, kHeight = 720, kFullWidth = 2048, kFullHeight = 1294;
constexpr int kSmallWidth = 392, kSmallHeight = 282;
constexpr int kLeastSize = 23;  // a finger's 40 points

// The new line keeps the file and number of the one it comes from, so that a fault in it points to
// the source.
Line layer(const Line& from, const std::vector<std::string>& words, const std::vector<Line>& lines) {
    Line made;
    made.file = from.file;
    made.number = from.number;
    made.words = words;
    made.lines = lines;
    return made;
}

// Points outside the picture count as empty, so callers may ask for any. Alpha must exceed 140 of
// 255, which leaves out fainter pixels.
bool isSolid(const Canvas& picture, int x, int y) {
    return x >= 0 && y >= 0 && x < picture.width() && y < picture.height() && picture.row(y)[x] >> 24 > 140;
}

// The hint button lies on the picture's corner where the window is as narrow as 4:3.
bool isBelowHintButton(int x, int y) {
    // The button's middle lies below the scene, whose last row is 719, so that only its upper part
    // counts, from row 678 on.
    constexpr int middleX = 1069, middleY = 747, radius = 70;
    return (x - middleX) * (x - middleX) + (y - middleY) * (y - middleY) < radius * radius;
}

// What can be seen of a picture without its shadows.
Box solidPartOf(const Canvas& picture, int pictureX, int pictureY) {
    // The limits start crossed: without a solid pixel they stay so, and the box gets the size 0 by
    // 0.
    int left = picture.width(), top = picture.height(), right = -1, bottom = -1;
    for (int y = 0; y < picture.height(); ++y) {
        for (int x = 0; x < picture.width(); ++x) {
            if (!isSolid(picture, x, y)) continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = std::max(bottom, y);
        }
    }
    return {pictureX + left, pictureY + top, std::max(0, right - left + 1), std::max(0, bottom - top + 1)};
}

std::string quoted(const std::string& text) {
    std::string result = "\"";
    for (const char letter : text) {
        if (letter == '"' || letter == '\\') result += '\\';
        result += letter;
    }
    return result + "\"";
}

Source filmOf(const Source& scene, const std::string& name) {
    const std::string stem = scene.stem(".scene");
    // Without a slash, rfind gives npos, and + 1 makes it 0. The stem "levels/park" and the name
    // "walk" lead to "levels/animations/park/walk.film".
    const size_t slash = stem.rfind('/') + 1;
    const std::string film = stem.substr(0, slash) + "animations/" + stem.substr(slash) + "/" + name + ".film";
    // The path has to end in a slash and the name; cutting both off leaves the folder that names
    // start from.
    return readSource(scene.path.substr(0, scene.path.size() - scene.name.size() - 1), film);
}

}  // namespace

std::vector<Source> Scene::filmsOf(const Source& source) {
    std::vector<Source> films;
    for (const Line& line : readLines(source.path, source.text)) {
        if (line.words.size() > 1 && line.words[0] == "film") films.push_back(filmOf(source, line.words[1]));
    }
    return films;
}

Scene::Scene(const Source& source, Pack& pack) : _lines(readLines(source.path, source.text)), _blocks(source, _lines), _smallX(kWidth / 2.) {
    const Line* background = nullptr;
    for (const Line& line : _lines) {
        const std::string kind = line.words.empty() ? "" : line.words[0];
        if (kind == "background") background = &line;
        else if (kind == "small" && line.words.size() == 2) _smallX = evaluate(line.words[1], {}, line);
        else if (kind == "thing" || kind == "film" || kind == "front") _things.push_back(_readThing(line));
        else line.fault("a scene consists of background, things, films, what is in front of them, and the middle of its small picture");
    }
    if (!background) throw Fault(source.path, 0, "a scene needs a background");
    // Task number _things.size() is the background. _things must not grow from here on, since the
    // tasks hold references into it, and each task changes no thing but its own.
    inParallel(_things.size() + 1, [&](size_t i) {
        if (i == _things.size()) _drawBackground(*background, pack);
        else if (_things[i].kind == Thing::Film) _drawFilm(_things[i], source, pack);
        else _drawThing(_things[i], pack);
    });
    for (Thing& thing : _things) thing.solid = solidPartOf(thing.picture, thing.x, thing.y);
}

Scene::Thing Scene::_readThing(const Line& line) {
    Thing thing;
    thing.kind = line.words[0] == "thing" ? Thing::Hidden : line.words[0] == "film" ? Thing::Film : Thing::Front;
    const size_t words = thing.kind == Thing::Hidden ? 6 : 5;
    if (line.words.size() != words) {
        line.fault("these are written: thing NAME \"Its name\" x y size, film NAME \"Its name\" x y, front NAME x y size");
    }
    thing.line = line;
    thing.name = line.words[1];
    if (thing.isAskedFor()) thing.label = line.words[2];
    if (line.has("class")) thing.difficulty = static_cast<int>(evaluate(line.options.at("class"), {}, line));
    if (line.has("node")) thing.node = static_cast<int>(evaluate(line.options.at("node"), {}, line));
    // A missing class leaves 0 and is refused here as well.
    if (thing.isAskedFor() && (thing.difficulty < 1 || thing.difficulty > 3)) line.fault(thing.name + " needs its class: 1, 2 or 3");
    return thing;
}

// A thing is drawn by the block that says what it stands on, around its own layers or the icon of its name.
Line Scene::_layersOf(const Thing& thing) {
    const Line& line = thing.line;
    const std::vector<Line> own = line.lines.empty() ? std::vector<Line>{layer(line, {"icon", thing.name}, {})} : line.lines;
    // x, y and size are the last three words, with or without a label before them.
    const size_t at = line.words.size() - 3;
    const std::string x = line.words[at], y = line.words[at + 1], size = line.words[at + 2];
    // x and y are the middle, while a group wants its corner. The sums stay text, in brackets so
    // that they hold together: x = 300 and size = 100+20 make (300)-(100+20)/2 = 240, where it
    // would be 210 without brackets.
    Line placed = layer(line, {"group", "(" + x + ")-(" + size + ")/2", "(" + y + ")-(" + size + ")/2", size, size}, own);
    placed.options = line.options;
    for (const char* option : {"class", "node", "on"}) placed.options.erase(option);
    const auto on = line.options.find("on");
    // The painter draws what lies below a line, hence the empty outermost one around the block and
    // its group.
    return layer(line, {}, {layer(line, {on == line.options.end() ? "standing" : on->second}, {placed})});
}

void Scene::_drawBackground(const Line& line, const Pack& pack) {
    Line scaled = layer(line, {"group"}, line.lines);
    // Lets the background be written in scene units: 2048/1140 enlarges it about 1.8 times.
    scaled.options["zoom"] = "w/" + std::to_string(kWidth);
    _background = Painter(_blocks, pack).draw(layer(line, {}, {scaled}), kFullWidth, kFullHeight);
}

void Scene::_drawThing(Thing& thing, const Pack& pack) const {
    const Canvas whole = Painter(_blocks, pack).draw(_layersOf(thing), kWidth, kHeight);
    const Box box = whole.bounds();
    if (box.empty()) thing.line.fault(thing.name + " lies outside the picture");
    thing.picture = whole.cut(box);
    thing.x = box.x;
    thing.y = box.y;
}

void Scene::_drawFilm(Thing& thing, const Source& source, Pack& pack) const {
    thing.picture = FilmMaker::firstPicture(filmOf(source, thing.name), pack);
    thing.x = static_cast<int>(evaluate(thing.line.words[3], {}, thing.line)) - thing.picture.width() / 2;
    thing.y = static_cast<int>(evaluate(thing.line.words[4], {}, thing.line)) - thing.picture.height() / 2;
}

Canvas Scene::picture(bool withClues) const {
    Canvas whole = _background;
    const double scale = double(kFullWidth) / kWidth;
    for (const Thing& thing : _things) {
        if (withClues || thing.node < 0) drawScaled(whole, thing.picture, thing.x * scale, thing.y * scale, scale);
    }
    return whole;
}

// As high as the scene, without what is gone after the first search.
Canvas Scene::smallPicture() const {
    const double scale = double(kSmallHeight) / kFullHeight;
    Canvas half(kSmallWidth * 2, kSmallHeight * 2), small(kSmallWidth, kSmallHeight);
    // The part shown is 392 wide out of 2048 * 282/1294 = 446, so left may run from 0 to about 54;
    // a middle of 570 gives 27.
    const double left = std::clamp(_smallX / kWidth * kFullWidth * scale - kSmallWidth / 2., 0., kFullWidth * scale - kSmallWidth);
    drawScaled(half, picture(false), -2 * left, 0, 2 * scale);
    drawScaled(small, half, 0, 0, .5);
    return small;
}

void Scene::check() const {
    std::string complaints;
    for (size_t i = 0; i < _things.size(); ++i) {
        const std::string complaint = _complaintAbout(i);
        const Line& line = _things[i].line;
        // The Fault is made only for its text with file and line; one error at the end carries all
        // complaints.
        if (!complaint.empty()) complaints += Fault(*line.file, line.number, _things[i].name + " " + complaint).what() + std::string("\n");
    }
    if (!complaints.empty()) throw std::runtime_error(complaints);
}

std::string Scene::_complaintAbout(size_t index) const {
    const Thing& thing = _things[index];
    // Compares with earlier things only, so that of two equal ones the later gets the complaint.
    // What stands in front is tested for its name alone.
    for (size_t other = 0; other < index; ++other) {
        if (_things[other].name == thing.name) return "stands there twice";
        if (thing.isAskedFor() && _things[other].label == thing.label) return "is called \"" + thing.label + "\", as is " + _things[other].name;
    }
    if (!thing.isAskedFor()) return "";
    const Box& solid = thing.solid;
    if (std::max(solid.width, solid.height) < kLeastSize) return "is too small to be touched";
    // Touching the edge counts too: the canvas of a drawn thing ends there, so whatever lay beyond
    // has been cut off and cannot be seen here.
    if (solid.x <= 0 || solid.y <= 0 || solid.x + solid.width >= kWidth || solid.y + solid.height >= kHeight) return "reaches out of the picture";
    // Exactly half is still allowed. Beyond that, the middle of the solid part decides which of
    // the two complaints fits.
    if (coveredPart(index) <= .5) return "";
    const bool isInCorner = isBelowHintButton(solid.x + solid.width / 2, solid.y + solid.height / 2);
    return isInCorner ? "lies below the hint button" : "is hidden by more than half";
}

double Scene::coveredPart(size_t index) const {
    const Thing& thing = _things[index];
    int all = 0, covered = 0;
    for (int y = thing.solid.y; y < thing.solid.y + thing.solid.height; ++y) {
        for (int x = thing.solid.x; x < thing.solid.x + thing.solid.width; ++x) {
            const auto isThere = [x, y](const Thing& other) { return isSolid(other.picture, x - other.x, y - other.y); };
            if (!isThere(thing)) continue;
            ++all;
            // Things further on in the list lie in front; a point counts once, however many of
            // them cover it.
            covered += isBelowHintButton(x, y) || std::any_of(_things.begin() + index + 1, _things.end(), isThere);
        }
    }
    return all ? double(covered) / all : 0;
}

void Scene::writeThings(const std::string& stem, Pack& pack) const {
    const std::string scene = stem.substr(stem.rfind('/') + 1);
    std::vector<std::string> frames;
    std::vector<AtlasFrame> pictures;
    std::string texts;
    for (const Thing& thing : _things) {
        if (thing.isAskedFor()) texts += (texts.empty() ? "" : ",\n") + quoted(thing.name) + ": " + quoted(thing.label);
        // Films stay out of the sheet but need their label in the texts, which is why that comes
        // first.
        if (thing.kind == Thing::Film) continue;
        frames.push_back(thing.name + "_" + scene + ".png");
        pictures.push_back({thing.picture});
    }
    writeSheet(frames, pictures, stem, pack);
    pack.write(stem + ".json", _list());
    pack.write(stem + "_en_US.json", "{" + texts + "}\n");
}

// Name, place, animation, class and node of each thing; the first entry is for people.
std::string Scene::_list() const {
    std::ostringstream list;
    list << "[[\"name\", \"x,y\", \"animation\", \"class\", \"node\"]";
    for (const Thing& thing : _things) {
        // A thing gives ["owl", "310,200", "", 2, -1]; an entry for what stands in front ends
        // after the place.
        list << ",\n[" << quoted(thing.name) << ", \"" << thing.x << "," << thing.y << "\"";
        if (thing.isAskedFor()) {
            list << ", " << (thing.kind == Thing::Film ? quoted(thing.name) : "\"\"") << ", " << thing.difficulty << ", " << thing.node;
        }
        list << "]";
    }
    list << "]\n";
    return list.str();
}

std::vector<std::string> SceneMaker::reads(const Source& source) const {
    std::vector<std::string> files = Blocks::filesOf(source);
    // The first picture of a film is drawn into the scene, so the scene also depends on the film
    // and on its files.
    for (const Source& film : Scene::filmsOf(source)) {
        files.push_back(film.path);
        for (const std::string& file : Blocks::filesOf(film)) files.push_back(file);
    }
    return files;
}

void SceneMaker::make(const Source& source, Pack& pack) const {
    const Scene scene(source, pack);
    // Throws before the first write below, so that a scene with complaints leaves none of these
    // files.
    scene.check();
    const std::string stem = source.stem(ending());
    pack.write(stem + ".webp", scene.background().webp(90));
    pack.write(stem + "_small.webp", scene.smallPicture().webp(90));
    scene.writeThings(stem, pack);
}

}  // namespace packer
