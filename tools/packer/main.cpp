/*
 * Reads the command line, picks one of four jobs and turns the outcome into an exit code: 0 for
 * done, 1 for an exception, whose text goes to the error stream, 2 for arguments that fit no job.
 * main sorts the arguments into plain words and option values, and run chooses by both. Three of
 * the jobs only draw or list; the fourth fills a pack.
 */
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <vector>

#include "CaseFile.h"
#include "ContactSheet.h"
#include "DrawingMakers.h"
#include "Makers.h"
#include "Packer.h"
#include "Scene.h"

using namespace packer;

namespace {

const char kUsage[] =
    "packer CONTENT PACK --icons ICONS                     makes all files that the game reads\n"
    "packer CONTENT --show SOURCE out.png --icons ICONS    draws the frames of one source on a page, or a scene and its things\n"
    "packer CONTENT --suspects CASE.json                   lists whom the evidence fits\n"
    "packer --parts ICON out.png --icons ICONS             draws the numbered parts of an icon\n";

// Icons for drawings that are only looked at.
class ShownPack : public Pack {
public:
    explicit ShownPack(const std::string& icons) : _icons(icons) {}
    // A drawing that is only looked at must leave nothing in a pack, so what is written is
    // dropped.
    void write(const std::string&, const std::string&) override {}
    std::string icon(const std::string& name) const override { return readIcon(_icons, name); }

private:
    std::string _icons;
};

void save(const Canvas& picture, const std::string& path) {
    std::ofstream file(path, std::ios::binary);
    file << picture.png();
    // Closing writes out what is still buffered, so the test below also sees a failure at the very
    // end.
    file.close();
    if (!file) throw std::runtime_error(path + " cannot be written");
}

Source find(const std::string& content, const std::string& name) {
    // Both content/a.scene and a.scene lead to a.scene within content; the + 1 drops the slash
    // between them.
    const bool isWhole = name.compare(0, content.size(), content) == 0;  // as the shell completes it
    return readSource(content, isWhole ? name.substr(content.size() + 1) : name);
}

void show(const Source& source, const std::string& path, const std::string& icons) {
    ShownPack pack(icons);
    if (std::filesystem::path(source.name).extension() == ".scene") {
        const Scene scene(source, pack);
        save(scene.picture(), path);
        // For out.png this is out-things.png beside it.
        save(showThings(scene), std::filesystem::path(path).replace_extension().string() + "-things.png");
        std::cout << listThings(scene);
        // The check comes last: if it throws, the pictures and the list are already there to look
        // at.
        return scene.check();
    }
    save(showFrames(Drawing(source, kFilmWords), pack), path);
}

int run(const std::vector<std::string>& words, std::map<std::string, std::vector<std::string>>& options) {
    const std::string icons = options.count("--icons") ? options["--icons"][0] : "build/icons";
    // The number of words counts too: --show without the content folder fits no job and ends at
    // the usage.
    if (options.count("--show") && words.size() == 1) {
        show(find(words[0], options["--show"][0]), options["--show"][1], icons);
    } else if (options.count("--suspects") && words.size() == 1) {
        const Source source = find(words[0], options["--suspects"][0]);
        std::cout << listSuspects(source);
        checkCase(source);
    } else if (options.count("--parts") && words.empty()) {
        save(showParts(readIcon(icons, options["--parts"][0])), options["--parts"][1]);
    } else if (words.size() == 2) {
        packAll({words[0], words[1], icons}, allMakers(), std::cout);
    } else {
        std::cerr << kUsage;
        return 2;
    }
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    static const std::map<std::string, size_t> valuesOf = {{"--icons", 1}, {"--show", 2}, {"--suspects", 1}, {"--parts", 2}};
    std::vector<std::string> words;
    std::map<std::string, std::vector<std::string>> options;
    for (int i = 1; i < argc; ++i) {
        const auto option = valuesOf.find(argv[i]);
        if (option == valuesOf.end()) {
            words.push_back(argv[i]);
            continue;
        }
        // Missing values become empty strings, so run finds as many as it reads: a closing "--show
        // a.scene" gives {"a.scene", ""}.
        for (size_t value = 0; value < option->second; ++value) options[option->first].push_back(++i < argc ? argv[i] : "");
    }
    try {
        return run(words, options);
    } catch (const std::exception& fault) {
        std::cerr << fault.what() << std::endl;
        return 1;
    }
}
