#pragma once

#include <stdexcept>
#include <string>
#include <vector>

// How sources of the content become files that the game reads. Each kind of source has a maker; Makers.cpp lists them all.
namespace packer {

// A mistake in a source, told with its file and line (0: the whole file). It stops the build.
class Fault : public std::runtime_error {
public:
    Fault(const std::string& file, int line, const std::string& what)
        : std::runtime_error(file + (line > 0 ? ":" + std::to_string(line) : "") + ": " + what) {}
};

// A file below content/.
struct Source {
    std::string path;  // where it lies
    std::string name;  // relative to content/, for example "data/app/ui/common/generic_buttons.sheet"
    std::string text;  // all of it

    std::string stem(const std::string& ending) const { return name.substr(0, name.size() - ending.size()); }
    std::string folder() const { return path.substr(0, path.size() - name.size()); }  // content/
};

// Where the made files go. Callable from several threads.
class Pack {
public:
    virtual ~Pack() = default;
    virtual void write(const std::string& name, const std::string& bytes) = 0;  // name: as the game asks for it
    virtual std::string icon(const std::string& name) const = 0;                // an icon of the set as SVG text; throws when missing
    virtual void note(const std::string& remark) {}                             // told at the end of each packing, until the source changes
};

// Turns one kind of source into files. Sources are made side by side, each only when it or what it reads has changed.
class Maker {
public:
    virtual ~Maker() = default;
    virtual std::string ending() const = 0;                                            // of its sources: ".sheet"
    virtual int version() const { return 1; }                                          // a higher one makes everything anew
    virtual std::vector<std::string> reads(const Source& source) const { return {}; }  // other files that the result depends on
    virtual void make(const Source& source, Pack& pack) const = 0;                     // throws Fault
};

}  // namespace packer
