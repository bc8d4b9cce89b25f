/*
 * Turns a film source into a JSON description of its movement and a sheet with its pictures. The
 * Drawing separates pictures from the film's own lines; Film reads size, rate and sequences from
 * these at once, but moves, poses and labels only when they are written or shown. Keys pass
 * through three steps: _readKeys reads them with their in-between keys, _addKeys shifts them into
 * the sequences, and _writeKeys leaves out those that add nothing. The first picture uses the same
 * keys but draws them directly with cairo.
 */
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <sstream>
#include <tuple>

#include "Drawing.h"
#include "DrawingMakers.h"
#include "SheetFile.h"

namespace packer {

namespace {

// Frames count from 1, `turn` is in degrees and `opacity` in percent. The place is that of the
// picture's middle.
struct Key {
    double frame = 1, x = 0, y = 0, scaleX = 1, scaleY = 1, turn = 0, opacity = 100;
};

// Both ends belong to it: 1-24 is 24 frames long.
struct Sequence {
    std::string name;
    int first = 1, last = 1;
};

// The lines of a film that tell how its pictures move.
class Film {
public:
    Film(const Drawing& drawing, const std::string& sheet) : _drawing(drawing), _sheet(sheet) {
        // The "film" line has to stand before the sequences. Until it is read _frames is 0, and
        // any sequence would seem to end after the film.
        for (const Line& line : drawing.others()) {
            if (line.words[0] == "film") _readHead(line);
            if (line.words[0] == "sequence") _sequences.push_back(_readSequence(line));
        }
        // A fault needs a line to point at. If the film has no lines of its own, a plain exception
        // has to do.
        if (_frames == 0)
            drawing.others().empty() ? throw std::runtime_error("a film needs a line \"film WIDTHxHEIGHT frames=N\"")
                                     : drawing.others()[0].fault("a film needs a line \"film WIDTHxHEIGHT frames=N\"");
    }

    std::string json() const {
        std::ostringstream json;
        json << "{\"rate\":" << _rate << ",\"frames\":" << _frames << ",\"size\":[" << _width << "," << _height << "],\"origin\":[" << _originX << ","
             << _originY << "],\"sheet\":\"" << _sheet << "\"";
        _writeNames(json);
        _writePose(json);
        json << ",\"parts\":[";
        const char* comma = "";
        for (const Line& line : _drawing.others()) {
            if (line.words[0] != "move") continue;
            json << comma << "\n";
            _writePart(line, json);
            comma = ",";
        }
        json << "]}\n";
        return json.str();
    }

    // How it looks before anything moves.
    Canvas firstPicture(Pack& pack) const {
        Canvas whole(static_cast<int>(_width), static_cast<int>(_height));
        const std::vector<Canvas> pictures = _drawing.draw(pack);
        for (const Line& line : _drawing.others()) {
            if (line.words[0] != "move") continue;
            // With "during" this is a key of the first sequence, so a part that is hidden there is
            // not seen in the picture either. Later "move" lines are painted over earlier ones.
            const Key key = _keysOf(line).front();
            const Canvas& picture = pictures[_pictureOf(line)];
            Pen pen(whole);
            // Cairo applies these in reverse: the picture is centred on the origin, scaled, turned
            // and only then moved to its place. In another order it would turn around a corner, or
            // its place would be scaled too.
            cairo_translate(pen, key.x, key.y);
            cairo_rotate(pen, key.turn * 3.14159265 / 180);
            cairo_scale(pen, key.scaleX, key.scaleY);
            cairo_set_source_surface(pen, picture.surface(), -picture.width() / 2., -picture.height() / 2.);
            cairo_paint_with_alpha(pen, key.opacity / 100);
        }
        return whole;
    }

private:
    static double _number(const Line& line, const std::string& text) { return evaluate(text, {}, line); }
    static double _option(const Line& line, const std::string& name, double otherwise) {
        return line.has(name) ? _number(line, line.options.at(name)) : otherwise;
    }

    void _readHead(const Line& line) {
        if (line.words.size() != 2 || std::sscanf(line.words[1].c_str(), "%lfx%lf", &_width, &_height) != 2) {
            line.fault("film takes its size, such as \"film 400x400 frames=24\"");
        }
        _frames = static_cast<int>(_option(line, "frames", 1));
        _rate = _option(line, "rate", 24);
        // Without an option the origin is the middle, 200,200 for a film of 400x400. It is only
        // passed on to the player; the keys are not shifted by it.
        _originX = _width / 2;
        _originY = _height / 2;
        if (!line.has("origin")) return;
        const std::vector<std::string> origin = split(line.options.at("origin"));
        if (origin.size() != 2) line.fault("origin takes x,y");
        _originX = _number(line, origin[0]);
        _originY = _number(line, origin[1]);
    }

    Sequence _readSequence(const Line& line) const {
        Sequence sequence;
        const bool read = line.words.size() == 3 && std::sscanf(line.words[2].c_str(), "%d-%d", &sequence.first, &sequence.last) == 2;
        if (!read || sequence.first < 1 || sequence.last < sequence.first || sequence.last > _frames) {
            line.fault("a sequence is a name and its frames, such as \"sequence normal 1-24\"");
        }
        sequence.name = line.words[1];
        return sequence;
    }

    void _writeNames(std::ostream& json) const {
        const char* comma = "";
        if (!_sequences.empty()) json << ",\"sequences\":{";
        for (const Sequence& sequence : _sequences) {
            json << comma << "\"" << sequence.name << "\":[" << sequence.first << "," << sequence.last << "]";
            comma = ",";
        }
        if (!_sequences.empty()) json << "}";
        // Collected first, so that a film without labels gets no empty object.
        std::string labels;
        for (const Line& line : _drawing.others()) {
            if (line.words[0] != "label") continue;
            if (line.words.size() != 3) line.fault("a label is a name and a frame");
            labels += (labels.empty() ? "\"" : ",\"") + line.words[1] + "\":" + std::to_string(static_cast<int>(_number(line, line.words[2])));
        }
        if (!labels.empty()) json << ",\"labels\":{" << labels << "}";
    }

    // Which of the film's pictures a "move" line means.
    size_t _pictureOf(const Line& line) const {
        const std::string picture = line.words.size() == 2 ? line.words[1] : "";
        const auto& frames = _drawing.frames();
        const auto found = std::find_if(frames.begin(), frames.end(), [&](const Frame& frame) { return frame.name == picture; });
        if (found == frames.end()) line.fault("move takes the name of a picture of this film");
        // The number also finds the picture in what Drawing::draw returns, since that keeps the
        // order of the frames.
        return found - frames.begin();
    }

    void _writePart(const Line& line, std::ostream& json) const {
        json << "{\"picture\":\"" << _drawing.frames()[_pictureOf(line)].name << "\",\"keys\":";
        _writeKeys(_keysOf(line), json);
        json << "}";
    }

    // Without those in the middle of a time in which nothing changes or nothing is seen: in a film of many sequences that is most of them.
    static void _writeKeys(const std::vector<Key>& keys, std::ostream& json) {
        const char* comma = "[";
        for (size_t i = 0; i < keys.size(); ++i) {
            const Key& key = keys[i];
            // A key goes only if both its neighbours in the full list look the same. Of keys at 1,
            // 5, 9 and 12, where only the last differs, 5 is left out but 9 stays; without it the
            // movement would start at 1 instead of 9. The first and last keys are kept in any
            // case.
            if (i > 0 && i + 1 < keys.size() && _looksAs(key, keys[i - 1]) && _looksAs(key, keys[i + 1])) continue;
            // Percent become 0 to 255, so 40 is written as 102. The first "comma" is the opening
            // bracket.
            json << comma << "[" << key.frame << "," << key.x << "," << key.y << "," << key.scaleX << "," << key.scaleY << "," << key.turn << ","
                 << std::lround(key.opacity * 2.55) << "]";
            comma = ",";
        }
        json << "]";
    }

    static bool _looksAs(const Key& a, const Key& b) {
        // std::tie holds references, so the key has to come in by reference; a copy would be gone
        // before the comparison.
        const auto look = [](const Key& key) { return std::tie(key.x, key.y, key.scaleX, key.scaleY, key.turn, key.opacity); };
        // The frame is left out on purpose of the comparison, as keys at different times are
        // compared. Two unseen keys are alike wherever they are.
        return (a.opacity == 0 && b.opacity == 0) || look(a) == look(b);
    }

    // Each sequence takes the keys of the last "pose" that names it; in the others everything stands still.
    void _writePose(std::ostream& json) const {
        const std::vector<Line>& lines = _drawing.others();
        const auto first = std::find_if(lines.begin(), lines.end(), [](const Line& line) { return line.words[0] == "pose"; });
        if (first == lines.end()) return;
        if (_sequences.empty()) first->fault("only a film with sequences has a pose");
        std::vector<Key> keys;
        for (const Sequence& sequence : _sequences) {
            const Line* pose = nullptr;
            for (const Line& line : lines) {
                // There is no break, so a later pose replaces an earlier one. A pose without
                // "during" fits every sequence, which makes it a default when it stands first.
                if (line.words[0] == "pose" && _isDuring(line, sequence)) pose = &line;
            }
            _addKeys(pose ? _readKeys(*pose) : std::vector<Key>{{1, _width / 2, _height / 2}}, sequence, keys);
        }
        json << ",\"pose\":";
        _writeKeys(keys, json);
    }

    // With during=a,b the keys are counted from the beginning of those sequences, and the part is hidden in the others.
    std::vector<Key> _keysOf(const Line& line) const {
        const std::vector<Key> own = _readKeys(line);
        if (!line.has("during")) return own;
        std::vector<Key> keys;
        for (const Sequence& sequence : _sequences) {
            // Keeps the place and size of the part's first key, so only its opacity differs from
            // that key.
            Key hidden = own.front();
            hidden.opacity = 0;
            _addKeys(_isDuring(line, sequence) ? own : std::vector<Key>{hidden}, sequence, keys);
        }
        return keys;
    }

    static bool _isDuring(const Line& line, const Sequence& sequence) {
        if (!line.has("during")) return true;
        const std::vector<std::string> during = split(line.options.at("during"));
        return during[0] == "all" || std::count(during.begin(), during.end(), sequence.name);
    }

    // The first key counts from the beginning of the sequence, the last one holds until its end.
    static void _addKeys(const std::vector<Key>& own, const Sequence& sequence, std::vector<Key>& keys) {
        const size_t begin = keys.size();
        for (Key key : own) {
            // In a sequence 25-48, key 1 falls on frame 25 and key 12 on 36. Key 30 would be 54
            // and is held at 48, so nothing runs into the next sequence.
            key.frame = std::min<double>(sequence.last, sequence.first + key.frame - 1);
            // Keys that were cut to the same last frame would stand twice, so only the first of
            // them is taken. The first key of a sequence is taken without this test, as the key
            // before it belongs to another one.
            if (keys.size() == begin || key.frame > keys.back().frame) keys.push_back(key);
        }
        if (keys.back().frame == sequence.last) return;
        // Repeats the last look at the end of the sequence. Otherwise the player would already
        // move towards the first key of the next one.
        keys.push_back(keys.back());
        keys.back().frame = sequence.last;
    }

    std::vector<Key> _readKeys(const Line& line) const {
        std::vector<Key> keys;
        for (const Line& each : line.lines) {
            // What a key does not name it takes from the key before: "20 turn=90" turns the part
            // where it stands. The first key starts in the middle of the film.
            Key key = keys.empty() ? Key{1, _width / 2, _height / 2} : keys.back();
            if (each.words.size() != 1 && each.words.size() != 3) each.fault("a key is a frame and a place, such as \"12 200 180 turn=45\"");
            key.frame = _number(each, each.words[0]);
            // _addKeys and _ease count on frames that rise.
            if (!keys.empty() && key.frame <= keys.back().frame) each.fault("the keys of a part go forward");
            if (each.words.size() == 3) {
                key.x = _number(each, each.words[1]);
                key.y = _number(each, each.words[2]);
            }
            if (each.has("scale")) {
                const std::vector<std::string> scale = split(each.options.at("scale"));
                // One number serves for both directions, as it is front and back at once; "1,2"
                // stretches only the height.
                key.scaleX = _number(each, scale.front());
                key.scaleY = _number(each, scale.back());
            }
            key.turn = _option(each, "turn", key.turn);
            key.opacity = _option(each, "opacity", key.opacity);
            // Has to run before the key itself is added, as the in-between keys come before it and
            // start from the last one in the list. The first key has nothing to start from, so its
            // ease has no effect.
            if (each.has("ease") && !keys.empty()) _ease(keys, key, each);
            keys.push_back(key);
        }
        // A part without keys stands still in the middle. So the list is never empty, which the
        // callers that take its first key rely on.
        if (keys.empty()) keys.push_back({1, _width / 2, _height / 2});
        return keys;
    }

    // The player moves evenly between keys; in-between keys make a soft start or end.
    static void _ease(std::vector<Key>& keys, const Key& to, const Line& line) {
        const std::string way = line.options.at("ease");
        if (way != "in" && way != "out" && way != "both") line.fault("ease is in, out or both");
        const Key from = keys.back();
        // About one step for two frames, and at most 12: a way of 20 frames has 10 steps and gets
        // 9 keys between its ends. Below 4 frames there is none, and the movement stays even.
        const int steps = std::min(12, static_cast<int>((to.frame - from.frame) / 2));
        for (int i = 1; i < steps; ++i) {
            const double t = double(i) / steps;
            // Halfway in time, "in" has gone 0.25 of the way, "out" 0.75 and "both" 0.5. All three
            // start at 0 and end at 1, so they meet the keys on either side.
            const double share = way == "in" ? t * t : way == "out" ? t * (2 - t) : t * t * (3 - 2 * t);
            const auto mix = [share](double a, double b) { return a + (b - a) * share; };
            keys.push_back({from.frame + (to.frame - from.frame) * t, mix(from.x, to.x), mix(from.y, to.y), mix(from.scaleX, to.scaleX),
                            mix(from.scaleY, to.scaleY), mix(from.turn, to.turn), mix(from.opacity, to.opacity)});
        }
    }

    // Only a reference, so the drawing has to outlive the film.
    const Drawing& _drawing;
    std::string _sheet;
    std::vector<Sequence> _sequences;
    double _width = 0, _height = 0, _originX = 0, _originY = 0, _rate = 24;
    int _frames = 0;
};

}  // namespace

Canvas FilmMaker::firstPicture(const Source& source, Pack& pack) {
    const Drawing drawing(source, kFilmWords);
    // The sheet's name appears only in the JSON, which is not written here.
    return Film(drawing, "").firstPicture(pack);
}

void FilmMaker::make(const Source& source, Pack& pack) const {
    const Drawing drawing(source, kFilmWords);
    const std::string stem = source.stem(_ending), sheet = stem + "_film";
    // The JSON names the sheet without its folder: for the stem "a/smoke" it is
    // "smoke_film.plist". Without a slash, rfind gives npos, and npos + 1 is 0, so the whole name
    // is taken.
    pack.write(stem + _made, Film(drawing, sheet.substr(sheet.rfind('/') + 1) + ".plist").json());
    writeSheet(drawing, sheet, pack);
}

}  // namespace packer
