// Feeds damaged files to everything that reads files: fuzz_decoders [FILES] [FIRST_SEED]
//
// Each seed makes one damaged file. On a crash, a hang or a sanitizer's complaint the program names the seed;
// "fuzz_decoders 1 SEED" repeats it alone.
#include <sndfile.h>
#include <unistd.h>

#include <cmath>
#include <csignal>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <functional>
#include <random>
#include <vector>

#include "Json/CCJSONConverter.h"
#include "audio/SoundFile.h"
#include "cocos2d/files/CCFileUtils.h"
#include "cocos2d/textures/CCImage.h"
#include "cocos2d/textures/CCSpriteFrameCache.h"
#include "gaf/GAFFilm.h"
#include "support/Samples.h"
#include "support/TemporaryFolders.h"

using namespace cocos2d;

namespace {

constexpr unsigned kLongestSeconds = 60;  // for one file, also on a busy machine

// The string is raw, so the escapes reach the parser as written. The long integer is 2^53 + 1, the
// first whole number that a double can't hold.
const std::string kJson = R"({"name": "caf\u00e9 \n", "list": [1, -2.5, 1e30, 9007199254740993, true, null, {"deep": [[[]]]}],
    /* note */ "a": 0.1})";
const std::string kFilm = R"({"rate": 24, "frames": 48, "size": [400, 400], "origin": [200, 200], "sheet": "lens.plist",
    "sequences": {"normal": [1, 24], "smiling": [25, 48]}, "labels": {"path0": 1},
    "parts": [{"picture": "lens", "keys": [[1, 120, 200, 1, 1, 0, 255], [24, 280, 200, 1, 1, 90, 255]]}]})";
// Includes an integer beyond 32 bits, an escaped ampersand, a negative offset and a rotated frame,
// so that damage starts from the less common paths too.
const std::string kSheet = R"(<?xml version="1.0"?><plist><dict>
    <key>metadata</key><dict><key>textureFileName</key><string>lens.png</string></dict>
    <key>frames</key><dict><key>lens</key><dict><key>frame</key><string>{{2,4},{30,20}}</string><key>rotated</key><true/>
    <key>offset</key><string>{-1.5,2}</string><key>sourceSize</key><string>{40,30}</string></dict></dict>
    <key>other</key><array><integer>5000000000</integer><real>1.5</real><string>a &amp; b</string></array></dict></plist>)";

// There must be at least one sample, because damage() indexes the list without asking. The reader
// may refuse the data in its own way: only a crash, a hang or a sanitizer's report counts as
// failure.
struct Target {
    const char* name;
    std::vector<std::string> samples;  // valid ones
    std::function<void(const std::string& data)> read;
};

void readPicture(const std::string& data) {
    CCImage image;
    image.initWithImageData(data.data(), static_cast<int>(data.size()));
}

void readJson(const std::string& data) {
    const vorlane::CCJSONConverter* converter = vorlane::CCJSONConverter::sharedConverter();
    // Whatever the parser makes of the text goes straight to the writer, so each seed tries both
    // directions.
    converter->stringFromDictionary(converter->dictionaryFromString(data));
}

void readFilm(const std::string& data) {
    GAFAsset::Film film;
    if (!film.read(data)) return;
    // A film that was accepted must also be playable, so each part is asked for a position at a
    // fractional time.
    for (const GAFAsset::Film::Part& part : film.parts) part.at(1.5f);
}

// A short tone in one of the formats that the library writes.
std::string makeSound(const TemporaryFolders& folders, int format) {
    // Each format overwrites the same file, which works because its bytes are read back before the
    // next one is written.
    const std::string path = folders.shipped + "tone";
    SF_INFO info{};
    info.samplerate = 8000;
    info.channels = 1;
    info.format = format;
    float tone[200];
    for (int i = 0; i < 200; ++i) tone[i] = std::sin(static_cast<float>(i) / 5) / 2;
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    // A library built without this format leaves an empty sample instead of none. The list keeps
    // its length, and the damage functions have to cope with empty data.
    if (!file) return "";
    sf_write_float(file, tone, 200);
    sf_close(file);
    return CCFileUtils::sharedFileUtils()->getFileData(path);
}

std::vector<std::string> makeSounds(const TemporaryFolders& folders) {
    std::vector<std::string> sounds;
    constexpr int kFormats[] = {SF_FORMAT_WAV | SF_FORMAT_PCM_16,  SF_FORMAT_WAV | SF_FORMAT_MS_ADPCM, SF_FORMAT_CAF | SF_FORMAT_ALAC_16,
                                SF_FORMAT_FLAC | SF_FORMAT_PCM_16, SF_FORMAT_OGG | SF_FORMAT_VORBIS,   SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III};
    for (const int format : kFormats) sounds.push_back(makeSound(folders, format));
    return sounds;
}

std::vector<Target> makeTargets(const TemporaryFolders& folders) {
    // Both lambdas hold the folders by reference, so the folders must outlive the targets. The
    // frame cache is a new one for each file: frames left by one seed would change what the next
    // one does, and a failure couldn't be repeated alone.
    const auto readSheet = [&folders](const std::string& data) {
        const auto texture = RefPtr<CCTexture2D>::adopt(new CCTexture2D);
        const auto frames = RefPtr<CCSpriteFrameCache>::adopt(new CCSpriteFrameCache);
        frames->addSpriteFramesWithFile(folders.ship("sheet.plist", data), texture);
        frames->spriteFrameByName("lens");
    };
    const auto readSound = [&folders](const std::string& data) { CocosDenshion::loadSound(folders.ship("sound", data)); };
    return {
        {"PNG", {samples::kPng, samples::kPngGray}, readPicture},
        {"JPEG", {samples::kJpeg, samples::kJpegProgressive, samples::kJpegGray, samples::kJpegRgb, samples::kJpegCmyk}, readPicture},
        {"TIFF", {samples::kTiff}, readPicture},
        {"WebP", {samples::kWebp}, readPicture},
        {"JSON text", {kJson}, readJson},
        {"film", {kFilm}, readFilm},
        {"sheet", {kSheet}, readSheet},
        {"sound", makeSounds(folders), readSound},
    };
}

// --- damage

using Random = std::mt19937;

// The standard fixes the output of mt19937 but not that of its distributions, so a plain remainder
// keeps a seed's meaning the same with every library. A limit of 0 gives 0, which lets callers
// pass the size of empty data.
std::size_t below(Random& random, std::size_t limit) { return limit ? random() % limit : 0; }

void flip(Random& random, std::string& data) {
    if (!data.empty()) data[below(random, data.size())] ^= static_cast<char>(1 << below(random, 8));
}
void overwrite(Random& random, std::string& data) {
    constexpr char kSpecial[] = {'\0', '\x01', '\x7F', '\x80', '\xFF', '9', '-', '"', '<', '{', '['};
    const std::size_t place = below(random, data.size()), length = 1 + below(random, 4);
    // The end is capped at the size, so a run that starts at the last byte changes just that one,
    // and empty data stays as it is.
    for (std::size_t i = place; i < std::min(place + length, data.size()); ++i) data[i] = kSpecial[below(random, sizeof kSpecial)];
}
// The new size is below the old one, so at least one byte goes unless the data is empty already.
void cut(Random& random, std::string& data) { data.resize(below(random, data.size())); }
void repeat(Random& random, std::string& data) {
    const std::size_t place = below(random, data.size());
    // Up to 39 bytes are inserted up to 199 times, so one call adds at most 7761 bytes and files
    // stay small enough to read quickly.
    const std::string part = data.substr(place, below(random, 40));
    for (std::size_t i = below(random, 200); i > 0; --i) data.insert(place, part);
}

// Joins the head of one sample to the tail of another, or of the same one, so sound parts of two
// files meet at a wrong place.
void splice(Random& random, std::string& data, const std::string& other) {
    cut(random, data);
    data += other.substr(below(random, other.size()));
}

std::string damage(Random& random, const Target& target) {
    const auto pick = [&] { return target.samples[below(random, target.samples.size())]; };
    std::string data = pick();
    // One to six changes. Of the twelve equal chances, six flip a single bit, three overwrite up
    // to four bytes, and cutting, repeating and splicing get one each. Small damage prevails, so
    // many files still get past the first header check.
    for (std::size_t i = 1 + below(random, 6); i > 0; --i) {
        switch (below(random, 12)) {
            case 0: cut(random, data); break;
            case 1: repeat(random, data); break;
            case 2: splice(random, data, pick()); break;
            case 3:
            case 4:
            case 5: overwrite(random, data); break;
            default: flip(random, data);
        }
    }
    return data;
}

// --- reporting

char report[100];
int console = STDERR_FILENO;

// Runs inside signal handlers, where printf isn't allowed. That is why the text is made ready
// beforehand and only written here.
void nameSeed() { [[maybe_unused]] const ssize_t written = write(console, report, std::strlen(report)); }

void nameSeedAndEnd(int signal) {
    nameSeed();
    // With the default action restored, raising the signal again ends the process by that same
    // signal, so the caller sees the true cause.
    std::signal(signal, SIG_DFL);
    std::raise(signal);
}

}  // namespace

// There in checked builds.
extern "C" {
// Weak, so that a build without a sanitizer still links. The address is then null and has to be
// tested before the call.
void __sanitizer_set_death_callback(void (*callback)()) __attribute__((weak));
void __sanitizer_set_report_fd(void* file) __attribute__((weak));
}

namespace {

// The libraries have a word to say about each damaged file: only reports reach the console.
void prepareReports() {
    // Copied before stderr is redirected, as the way to the console would be lost afterwards.
    console = dup(STDERR_FILENO);
    if (!std::freopen("/dev/null", "w", stdout) || !std::freopen("/dev/null", "w", stderr)) std::exit(1);
    // SIGALRM comes from the time limit for each file, and SIGTERM lets a run stopped from outside
    // name its seed as well.
    for (const int signal : {SIGABRT, SIGALRM, SIGTERM}) std::signal(signal, nameSeedAndEnd);
    if (__sanitizer_set_death_callback) {
        // The interface takes the descriptor's number disguised as a pointer. Without this call
        // the reports would go to descriptor 2, which now leads to /dev/null.
        __sanitizer_set_report_fd(reinterpret_cast<void*>(static_cast<std::intptr_t>(console)));
        __sanitizer_set_death_callback(nameSeed);
    } else {
        // Only without a sanitizer, which has its own handler for this signal and would lose its
        // report to ours.
        std::signal(SIGSEGV, nameSeedAndEnd);
    }
}

}  // namespace

int main(int argc, char** argv) {
    const auto count = static_cast<unsigned>(argc > 1 ? std::strtoul(argv[1], nullptr, 10) : 50000);
    const auto first = static_cast<unsigned>(argc > 2 ? std::strtoul(argv[2], nullptr, 10) : 1);
    prepareReports();
    setenv("XDG_DATA_HOME", "/dev/null", 1);  // or the player's own folder would be made
    const TemporaryFolders folders;
    const std::vector<Target> targets = makeTargets(folders);
    for (unsigned seed = first; seed < first + count; ++seed) {
        // A new generator for each seed: the choice of target and all damage depend on the seed
        // alone, not on the files read before.
        Random random(seed);
        const Target& target = targets[below(random, targets.size())];
        // Has to be ready before the file is read, since the handlers can only write out what
        // already stands here.
        std::snprintf(report, sizeof report, "\nFailed with seed %u: a damaged %s\n", seed, target.name);
        // Each call replaces the alarm before it, so the limit holds for one file and not for the
        // whole run.
        alarm(kLongestSeconds);
        // Empties at the end of each round, so objects released later don't pile up over thousands
        // of files.
        const CCAutoreleasePool pool;
        target.read(damage(random, target));
    }
    alarm(0);
    // Leaks are looked for when the program ends and can't be tied to one file, so the text names
    // the whole range instead of the last seed.
    std::snprintf(report, sizeof report, "\nLeaked by one of the seeds %u to %u\n", first, first + count - 1);
    dprintf(console, "Read %u damaged files, seeds %u to %u\n", count, first, first + count - 1);
}
