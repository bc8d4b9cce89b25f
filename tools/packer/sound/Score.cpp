/*
 * Turns parsed lines of text into a Piece: tracks of notes with times in seconds, ready to be
 * mixed. BeatReader counts a line's words into beats measured in steps, Time turns steps into
 * seconds, and TrackReader joins both with the chords to write the notes. An effect is a set of
 * lines that all begin at step 0. Music strings named parts together in the order of its last
 * line, each part as long as its chords, and carries the step count or the clock from one part to
 * the next. Mistakes in the text are reported through the line they stand in.
 */
#include "sound/Score.h"

#include <algorithm>
#include <set>

#include "Maker.h"
#include "sound/Harmony.h"

namespace packer::sound {

namespace {

double option(const Line& line, const std::string& name, double otherwise) {
    return line.has(name) ? evaluate(line.options.at(name), {}, line) : otherwise;
}

// A misspelt option is reported here; otherwise option would quietly use its default.
void allow(const Line& line, const std::set<std::string>& names) {
    for (const auto& [name, value] : line.options) {
        if (!names.count(name)) line.fault("there is no option " + name + " here");
    }
}

// When the steps of a piece sound.
struct Time {
    double step = 0.1;   // seconds
    double swing = 0.5;  // where the second step of a pair stands between its neighbours
    int bar = 0;         // steps; 0: there are no bars
    double start = 0;    // of the first step

    // Even steps stay on the grid and just the odd ones move. With a step of 0.1 and a swing of
    // 0.6, step 3 sounds at 0.1 * (2 + 1.2) = 0.32 seconds instead of 0.3.
    double at(int index) const { return start + step * (index % 2 == 0 ? index : index - 1 + 2 * swing); }
};

// One beat of a track: what sounds from a step on, and for how many.
struct Beat {
    int step, steps;
    double strength;
    std::vector<std::string> tones;  // as they were written
};

// A plus joins tones that sound together; as commas they can go through the same split as other
// lists.
std::vector<std::string> tonesOf(std::string text) {
    std::replace(text.begin(), text.end(), '+', ',');
    return split(text);
}

// The words of a track as beats. Lines below continue it.
class BeatReader {
public:
    // The first word of the line is the instrument and is skipped, while lines below are read from
    // their first word. They are passed on themselves, so that a fault names the right one. A line
    // of nothing but rests is refused.
    BeatReader(const Line& line, int bar) : _bar(bar) {
        for (size_t i = 1; i < line.words.size(); ++i) _read(line.words[i], line);
        for (const Line& more : line.lines) {
            for (const std::string& word : more.words) _read(word, more);
        }
        if (beats.empty()) line.fault("this line has no notes");
    }

    std::vector<Beat> beats;
    int steps = 0;

private:
    void _read(const std::string& word, const Line& line) {
        if (word == "|") {
            // A bar line takes no time, it just checks the count. Where there are no bars, as in
            // effects, it is a fault.
            if (_bar == 0 || steps % _bar != 0) line.fault("a bar ends here after " + std::to_string(_bar ? steps % _bar : steps) + " steps");
            return;
        }
        // Splits a word into tones and marks: "C4--!" is C4, held for three steps in all, with a
        // strength of 0.95.
        const size_t end = std::min(word.find_first_of("-!~"), word.size());
        // Each dot is a step of rest, so "..." moves on by three without a beat.
        if (word.find_first_not_of('.') == std::string::npos) {
            steps += static_cast<int>(word.size());
            return;
        }
        // A word that begins with a mark has no tones and changes the beat before it, so a note
        // can be held across a bar line.
        if (end > 0) {
            // The beat starts with 0 steps because _hold counts the first one, for the beat and
            // the pattern together.
            beats.push_back({steps, 0, 0.7, tonesOf(word.substr(0, end))});
            _hold(1);
        }
        for (const char mark : word.substr(end)) {
            if (beats.empty()) line.fault("\"" + word + "\" holds no note");
            if (mark == '-') _hold(1);
            else if (mark == '!') beats.back().strength = 0.95;
            else if (mark == '~') beats.back().strength = 0.45;
            else line.fault("\"" + word + "\" is no note");
        }
    }

    void _hold(int more) {
        beats.back().steps += more;
        steps += more;
    }

    int _bar;
};

// The chords of a part: one word a bar, several in a bar with commas, "%" for the same again.
class Chords {
public:
    // Without chords, as effects use it: at then reports a fault before it would divide by a bar
    // of 0.
    Chords() = default;
    Chords(const Line& line, int bar) : _bar(bar) {
        std::vector<std::string> words(line.words.begin() + 1, line.words.end());
        for (const Line& more : line.lines) words.insert(words.end(), more.words.begin(), more.words.end());
        for (const std::string& word : words) {
            if (word == "|") continue;
            // As the first word "%" has nothing to repeat and is read as a chord name.
            _bars.push_back(word == "%" && !_bars.empty() ? _bars.back() : _readBar(word, line));
        }
    }

    int bars() const { return static_cast<int>(_bars.size()); }
    const Chord& at(int step, const Line& line) const {
        if (_bars.empty()) line.fault("there are no chords here");
        // Behind the last bar the chords begin again.
        const std::vector<Chord>& bar = _bars[static_cast<size_t>(step / _bar) % _bars.size()];
        // Shares the bar among its chords by whole division. With 8 steps and three chords, steps
        // 0 to 2 get the first, 3 to 5 the second, 6 and 7 the third.
        return bar[static_cast<size_t>(step % _bar) * bar.size() / static_cast<size_t>(_bar)];
    }

private:
    static std::vector<Chord> _readBar(const std::string& word, const Line& line) {
        std::vector<Chord> chords;
        for (const std::string& name : split(word)) {
            const auto chord = Chord::read(name);
            if (!chord) line.fault("\"" + name + "\" is no chord");
            chords.push_back(*chord);
        }
        return chords;
    }

    int _bar = 0;
    std::vector<std::vector<Chord>> _bars;
};

// Turns the beats of one line into the notes of a track.
class TrackReader {
public:
    // Keeps references to the line and the chords, which must outlive the reader, but its own copy
    // of the time, as the line may set another step.
    TrackReader(const Line& line, const Time& time, const Chords& chords) : _line(line), _time(time), _chords(chords) {
        _player = findPlayer(line.words[0]);
        // The lines below use _player without a check, so they rely on fault not returning.
        if (!_player) line.fault("there is no instrument " + line.words[0]);
        allow(line, {"level", "pan", "room", "attack", "ring", "bright", "to", "up", "at", "roll", "step", "times"});
        track.instrument = _player->instrument.get();
        track.level = option(line, "level", 0);
        track.pan = option(line, "pan", 0);
        track.room = option(line, "room", 0.2);
        track.manner = {option(line, "attack", -1), option(line, "ring", -1), option(line, "bright", 0), option(line, "to", 0)};
        _time.step = option(line, "step", time.step);
    }

    // From a step of the piece on; a shorter pattern is repeated until it has filled the given number of steps (0: as the line says).
    void play(int from, int steps) {
        const BeatReader pattern(_line, _time.bar);
        if (steps == 0) steps = pattern.steps * static_cast<int>(option(_line, "times", 1));
        // The pattern must fit a whole number of times: 16 steps fill a part of 32 twice, 12 are a
        // fault. A pattern has at least one beat of at least one step, so this does not divide by
        // zero.
        if (steps % pattern.steps != 0) _line.fault(std::to_string(pattern.steps) + " steps do not fill " + std::to_string(steps));
        for (int begin = 0; begin < steps; begin += pattern.steps) {
            for (const Beat& beat : pattern.beats) _playBeat(beat, from, begin + beat.step);
        }
        // Rests at the end of the pattern count too, so an effect can close with a pause.
        end = option(_line, "at", 0) + _time.at(from + steps);
    }

    Track track;
    double end = 0;

private:
    // The step counts from the beginning of the part, which is what the chords need; from is added
    // just for the clock.
    void _playBeat(const Beat& beat, int from, int step) {
        Note note;
        note.start = option(_line, "at", 0) + _time.at(from + step);
        // The difference of two clock times lets the length follow the swing: with a step of 0.1
        // and a swing of 0.6, one step lasts 0.12 seconds from an even step and 0.08 from an odd
        // one.
        note.length = option(_line, "at", 0) + _time.at(from + step + beat.steps) - note.start;
        note.strength = beat.strength;
        for (const std::string& tone : beat.tones) {
            for (const double pitch : _pitches(tone, step, note)) {
                note.pitch = pitch + option(_line, "up", 0);
                track.notes.push_back(note);
                // Each further tone of the beat starts later by the roll and keeps its length, so
                // four tones at 0.02 end 0.06 seconds apart from first to last.
                note.start += option(_line, "roll", 0);
            }
        }
    }

    // The pitches of a name: "F#4", "*" for the whole chord, "5" for a tone of it, or the stroke of a drum.
    std::vector<double> _pitches(const std::string& tone, int step, Note& note) {
        // An instrument with strokes takes nothing but its letters. The letter goes into the
        // caller's note, and the one pitch of 0 makes the caller add a single note.
        const std::string strokes = track.instrument->strokes();
        if (!strokes.empty()) {
            if (tone.size() != 1 || strokes.find(tone[0]) == std::string::npos) _line.fault("\"" + tone + "\" is none of the strokes " + strokes);
            note.stroke = tone[0];
            return {0};
        }
        if (tone == "*") {
            const std::vector<int> voicing = _chords.at(step, _line).voicing(_player->lowest);
            // Copies the whole range and turns the whole numbers into doubles; these are not two
            // elements.
            return {voicing.begin(), voicing.end()};
        }
        const auto pitch = readPitch(tone);
        return {pitch ? static_cast<double>(*pitch) : _toneOfChord(tone, step)};
    }

    // "5" is the fifth above the root; "^" and "v" behind it move it by an octave.
    double _toneOfChord(const std::string& tone, int step) {
        const size_t digits = std::min(tone.find_first_not_of("0123456789"), tone.size());
        // At most two digits are read, which keeps stoi in range. Anything else becomes 0 and is
        // refused below, like a written 0.
        const int place = digits == 1 || digits == 2 ? std::stoi(tone.substr(0, digits)) : 0;
        if (place == 0 || tone.find_first_not_of("^v", digits) != std::string::npos) _line.fault("\"" + tone + "\" is no tone");
        const auto up = std::count(tone.begin(), tone.end(), '^'), down = std::count(tone.begin(), tone.end(), 'v');
        // Marks add up: "5^" is the fifth tone 12 half tones higher, "3vv" the third 24 lower.
        return _chords.at(step, _line).tone(place, _player->lowest) + 12 * static_cast<double>(up - down);
    }

    const Line& _line;
    Time _time;
    const Chords& _chords;
    const Player* _player = nullptr;
};

// If two parts share a name, the first one is taken. The asker is the line that gets the blame
// when there is none.
const Line& partNamed(const std::string& name, const std::vector<Line>& lines, const Line& asker) {
    for (const Line& line : lines) {
        if (line.words[0] == "part" && line.words.size() == 2 && line.words[1] == name) return line;
    }
    asker.fault("there is no part " + name);
}

// What a piece or one of its parts says about its time.
Time readTime(const Line& line, Time time) {
    // A step is half a beat: a tempo of 90 beats a minute gives 30 / 90, a third of a second.
    if (line.has("tempo")) time.step = 30 / option(line, "tempo", 0);
    time.swing = option(line, "swing", time.swing);
    time.bar = static_cast<int>(option(line, "bar", time.bar));
    return time;
}

// Adds a part behind what is there, and answers its steps.
int playPart(const Line& part, const Time& time, int from, Piece& piece) {
    allow(part, {"tempo", "swing", "bar"});
    // The chords must come first because their number of bars sets the length that the other lines
    // have to fill.
    if (part.lines.empty() || part.lines[0].words[0] != "chords") part.fault("a part begins with its chords");
    const Chords chords(part.lines[0], time.bar);
    const int steps = chords.bars() * time.bar;
    for (size_t i = 1; i < part.lines.size(); ++i) {
        TrackReader reader(part.lines[i], time, chords);
        reader.play(from, steps);
        piece.tracks.push_back(std::move(reader.track));
    }
    return steps;
}

}  // namespace

Piece readEffect(const Line& line) {
    allow(line, {"step", "loudness"});
    Piece piece;
    piece.loudness = option(line, "loudness", -22);
    piece.loops = line.words.size() == 2 && line.words[1] == "loop";
    if (line.words.size() > 1 && !piece.loops) line.fault("\"" + line.words[1] + "\" says nothing here");
    Time time;
    time.step = option(line, "step", 0.1);
    // Declared outside the loop, as the readers refer to it.
    const Chords none;
    for (const Line& instrument : line.lines) {
        TrackReader reader(instrument, time, none);
        reader.play(0, 0);
        // The longest line decides the length of the effect.
        piece.length = std::max(piece.length, reader.end);
        piece.tracks.push_back(std::move(reader.track));
    }
    if (piece.tracks.empty()) line.fault("nobody plays here");
    return piece;
}

Piece readMusic(const std::vector<Line>& lines) {
    if (lines.size() < 3 || lines.front().words[0] != "music" || lines.back().words[0] != "play") {
        throw std::runtime_error("a piece of music is: a line \"music\", parts, a line \"play\"");
    }
    const Line& music = lines.front();
    allow(music, {"tempo", "swing", "bar", "loudness", "played"});
    Piece piece;
    piece.isMusic = piece.loops = true;
    piece.loudness = option(music, "loudness", -18);
    piece.played = option(music, "played", piece.played);
    // Unless the music says otherwise: 90 beats a minute, no swing, bars of 8 steps.
    const Time usual = readTime(music, {30.0 / 90, 0.5, 8});
    Time time = usual;
    int step = 0;
    bool hasOwnTime = false;
    for (size_t i = 1; i < lines.back().words.size(); ++i) {
        const Line& part = partNamed(lines.back().words[i], lines, lines.back());
        // A new clock starts where the last part ended, both for a part with its own options and
        // for the one after it. It is based on the usual time, so one part's tempo does not leak
        // into the next. Parts without options share one clock and go on counting.
        if (hasOwnTime || !part.options.empty()) {  // its steps are counted anew
            const double start = time.at(step);
            time = readTime(part, usual);
            time.start = start;
            step = 0;
        }
        hasOwnTime = !part.options.empty();
        step += playPart(part, time, step, piece);
    }
    piece.length = time.at(step);
    return piece;
}

}  // namespace packer::sound
