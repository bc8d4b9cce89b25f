/*
 * Brings a pack folder up to date with the content folder, making only what has changed. Each
 * source gets a hash over everything its result depends on, and the journal in the pack remembers
 * the hash together with the files made. A run looks at all sources, removes what came from
 * sources that are gone, and then makes the rest in parallel, taking results from the shared cache
 * where it has them. Owners is shared by all these steps: it keeps two sources from making the
 * same file, and cleaning up from removing a file still in use.
 */
#include "Packer.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <regex>
#include <set>
#include <sstream>

#include "ContentKey.h"
#include "Workers.h"

namespace packer {

namespace fs = std::filesystem;

namespace {

const char kJournal[] = ".packed";  // in the pack's folder: what was made from what

std::string readFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw Fault(path, 0, "this file is missing");
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

// Whole or not at all, also when the machine stops in between.
void writeFile(const std::string& path, const std::string& bytes) {
    fs::create_directories(fs::path(path).parent_path());
    const std::string unfinished = path + ".unfinished";
    std::ofstream file(unfinished, std::ios::binary);
    file << bytes;
    // Closing comes before the test, because bytes still waiting in the buffer may fail only now.
    file.close();
    if (!file) throw Fault(path, 0, "this file cannot be written");
    fs::rename(unfinished, path);
}

class Hash {
public:
    Hash() : _state(EVP_MD_CTX_new()) { EVP_DigestInit_ex(_state, EVP_sha256(), nullptr); }
    ~Hash() { EVP_MD_CTX_free(_state); }
    Hash(const Hash&) = delete;
    Hash& operator=(const Hash&) = delete;

    void add(const std::string& text) {
        // The length in front keeps neighbours apart: "ab" and "c" go in as 2:ab1:c, "a" and "bc"
        // as 1:a2:bc.
        const std::string size = std::to_string(text.size()) + ":";
        EVP_DigestUpdate(_state, size.data(), size.size());
        EVP_DigestUpdate(_state, text.data(), text.size());
    }
    // Ends the calculation, so it is called once, after the last add(). The first 16 bytes of the
    // SHA-256 become 32 digits, and the 33rd place is for the closing zero.
    std::string digits() {
        unsigned char bytes[EVP_MAX_MD_SIZE];
        EVP_DigestFinal_ex(_state, bytes, nullptr);
        char text[33];
        for (int i = 0; i < 16; ++i) std::snprintf(text + 2 * i, 3, "%02x", bytes[i]);
        return text;
    }

private:
    EVP_MD_CTX* _state;
};

// What a source was made into.
struct Record {
    // Empty when the source must be made again, since no calculated hash equals that.
    std::string hash;
    // Places relative to the pack. Their order counts: the shared pack names its copies by their
    // index here.
    std::vector<std::string> files;
    std::vector<std::string> notes;
};
using Journal = std::map<std::string, Record>;

// A missing file gives an empty journal, and then every source counts as new.
Journal readJournal(const std::string& path) {
    Journal journal;
    std::ifstream file(path);
    Record* record = nullptr;
    for (std::string line; std::getline(file, line);) {
        // Each line is a letter, a space and the value. The lines "h", "f" and "n" belong to the
        // last "s" above them, so a file that starts otherwise is given up at once.
        const std::string rest = line.size() > 2 ? line.substr(2) : "";
        if (line[0] == 's') record = &journal[rest];
        else if (!record) break;
        else if (line[0] == 'h') record->hash = rest;
        else if (line[0] == 'f') record->files.push_back(rest);
        else if (line[0] == 'n') record->notes.push_back(rest);
    }
    return journal;
}

void writeJournal(const std::string& path, const Journal& journal) {
    std::ostringstream text;
    for (const auto& [source, record] : journal) {
        text << "s " << source << "\nh " << record.hash << "\n";
        for (const std::string& file : record.files) text << "f " << file << "\n";
        for (const std::string& note : record.notes) text << "n " << note << "\n";
    }
    writeFile(path, text.str());
}

// Checkouts on one machine share here what they have made, so that each source is drawn only once. It is used when somebody has made its
// folder, ~/.cache/thistlegrove-packer.
class SharedPack {
public:
    explicit SharedPack(const std::string& pack) : _pack(pack) {
        const char* home = std::getenv("HOME");
        const fs::path folder = fs::path(home ? home : "") / ".cache/thistlegrove-packer";
        // An empty _folder means that nothing is shared. find() and keep() test for it; take() may
        // be called only after find() has said yes.
        if (home && fs::is_directory(folder)) _folder = folder;
    }

    // The record comes in with its hash alone, and leaves with files and notes when the result is
    // there.
    bool find(const std::string& source, Record& record) const {
        const fs::path kept = _folder / source / record.hash;
        if (_folder.empty() || !fs::exists(kept)) return false;
        // A journal without this source gives an empty record here, whose hash then doesn't match.
        const Record found = readJournal(kept / kJournal)[source];
        if (found.hash != record.hash || !_isWhole(kept, found)) {
            std::error_code problem;
            fs::remove_all(kept, problem);  // or it could never be kept again
            return false;
        }
        record = found;
        return true;
    }

    void take(const std::string& source, const Record& record) const {
        const fs::path kept = _folder / source / record.hash;
        for (size_t i = 0; i < record.files.size(); ++i) _link(kept / std::to_string(i), _pack / record.files[i]);
    }

    // It appears there whole: another packer may be looking for it, or keeping the same.
    void keep(const std::string& source, const Record& record) const {
        // The process number keeps two packers from filling the same folder. It lies beside the
        // final one, so a single rename can put it in place.
        const fs::path kept = _folder / source / record.hash, unfinished = kept.string() + "." + std::to_string(getpid());
        if (_folder.empty() || fs::exists(kept)) return;
        for (size_t i = 0; i < record.files.size(); ++i) _link(_pack / record.files[i], unfinished / std::to_string(i));
        writeJournal(unfinished / kJournal, {{source, record}});
        std::error_code isKept;
        // Fails when another packer was faster and its folder is already filled; then this copy is
        // dropped.
        fs::rename(unfinished, kept, isKept);
        if (isKept) fs::remove_all(unfinished, isKept);
    }

private:
    // A power cut or a cleaner of caches may have left less.
    static bool _isWhole(const fs::path& kept, const Record& record) {
        for (size_t i = 0; i < record.files.size(); ++i) {
            std::error_code isMissing;
            // An empty file counts as lost too. On an error the size is not 0 but the largest
            // number, hence the second test.
            if (fs::file_size(kept / std::to_string(i), isMissing) == 0 || isMissing) return false;
        }
        return true;
    }

    // Files are never changed, only replaced.
    static void _link(const fs::path& from, const fs::path& to) {
        fs::create_directories(to.parent_path());
        std::error_code problem;
        // A hard link cannot be made over an existing file.
        fs::remove(to, problem);
        fs::create_hard_link(from, to, problem);
        // Links don't reach across file systems, so there the file is copied.
        if (problem) fs::copy_file(from, to, fs::copy_options::overwrite_existing);
    }

    const fs::path _pack;
    fs::path _folder;
};

// Only one packer at a time works on a folder; others wait here.
class FolderLock {
public:
    explicit FolderLock(const std::string& folder) {
        fs::create_directories(folder);
        // With O_CLOEXEC, a program started from here doesn't inherit the file, which would hold
        // the lock beyond the end of this packer.
        _file = open((folder + "/.lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
        if (_file < 0) throw Fault(folder, 0, "this folder cannot be written");
        flock(_file, LOCK_EX);  // some network drives know no locks
    }
    // Closing the file gives up the lock.
    ~FolderLock() { close(_file); }
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int _file = -1;
};

// Which source each file comes from.
class Owners {
public:
    void claim(const std::string& file, const Source& source) {
        const std::lock_guard<std::mutex> lock(_guard);
        const auto [owner, isNew] = _owners.insert({file, source.name});
        // The same source may claim a file again; only a second source is a mistake.
        if (!isNew && owner->second != source.name) throw Fault(source.path, 0, file + " is also made from " + owner->second);
    }
    bool has(const std::string& file) const {
        const std::lock_guard<std::mutex> lock(_guard);
        return _owners.count(file) > 0;
    }

private:
    std::map<std::string, std::string> _owners;
    mutable std::mutex _guard;
};

// Where a file lies in the pack. What players download is kept apart: it doesn't ship with the game.
std::string placeOf(const std::string& name) {
    // Under city_1, case_1 and case_2 ship with the game, while case_3 and also case_12 are
    // downloads, because the slash must follow the digit directly. In the same way city_10 is a
    // download, as are all cities but the first.
    static const std::regex downloads("data/content/(features|city_1/case_(?![12]/)|city_(?!1/)\\d+/).*");
    return std::regex_match(name, downloads) ? "downloads/" + name : name;
}

// What one source writes.
class SourcePack : public Pack {
public:
    SourcePack(const Folders& folders, const ContentKey& key, const Source& source, Owners& owners, Record& record)
        : _folders(folders), _key(key), _source(source), _owners(owners), _record(record) {}

    void write(const std::string& name, const std::string& bytes) override {
        const std::string place = placeOf(name);
        // Claimed before writing, so that a second source fails before it can replace the file of
        // the first.
        _owners.claim(place, _source);
        // Encryption goes by the name the game asks for, not by the place, which may start with
        // "downloads/". Writing needs no lock; only the record below is guarded, as a maker may
        // write from several threads.
        writeFile(_folders.pack + "/" + place, isEncrypted(name) ? _key.encrypt(bytes) : bytes);
        const std::lock_guard<std::mutex> lock(_guard);
        _record.files.push_back(place);
    }
    std::string icon(const std::string& name) const override { return readIcon(_folders.icons, name); }
    void note(const std::string& remark) override {
        const std::lock_guard<std::mutex> lock(_guard);
        _record.notes.push_back(remark);
    }

private:
    const Folders& _folders;
    const ContentKey& _key;
    const Source& _source;
    Owners& _owners;
    Record& _record;
    std::mutex _guard;
};

// Which version of the icons lies there; another one makes everything anew.
std::string iconSetIn(const std::string& icons) {
    const std::string version = icons + "/.version";
    return fs::exists(version) ? readFile(version) : "";
}

struct Job {
    Source source;
    const Maker* maker = nullptr;
    // _look() sets the hash; files and notes come later, from the maker or from the shared pack.
    Record record;
};

class Packing {
public:
    Packing(const Folders& folders, const std::vector<std::unique_ptr<Maker>>& makers, std::ostream& log)
        : _folders(folders),
          _makers(makers),
          _log(log),
          _lock(folders.pack),
          _shared(folders.pack),
          _iconSet(iconSetIn(folders.icons)),
          _journal(readJournal(_journalPath())) {}

    void run() {
        // This file comes from no source, so no journal entry stands for it and each run writes
        // it.
        writeFile(_folders.pack + "/data/content/fuzd.hul", _key.file());
        // All sources are looked at before anything is removed: a file that moved from a deleted
        // source to one that is still fresh has its new owner by then.
        for (const std::string& name : _sourceNames()) _look(name);
        _removeLeftOvers();
        _makeAll();
        // Goes through the whole journal, so remarks on sources that were not made this time are
        // told as well.
        for (const auto& [source, record] : _journal) {
            for (const std::string& note : record.notes) _log << note << "\n";
        }
    }

private:
    std::string _journalPath() const { return _folders.pack + "/" + kJournal; }

    std::vector<std::string> _sourceNames() const {
        if (!fs::is_directory(_folders.content)) throw Fault(_folders.content, 0, "this folder is missing");
        std::vector<std::string> names;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(_folders.content)) {
            const std::string name = entry.path().lexically_relative(_folders.content).string();
            const std::string ending = entry.path().extension().string();
            // Only the file's own name is tested for the dot; ordinary files inside a hidden
            // folder still count.
            const bool forPeople = ending == ".md" || ending == ".blocks" || entry.path().filename().string()[0] == '.';
            if (entry.is_regular_file() && !forPeople) names.push_back(name);
        }
        // The file system gives names in no fixed order; sorted, the jobs are the same from run to
        // run.
        std::sort(names.begin(), names.end());
        return names;
    }

    // The maker with the longest fitting ending.
    const Maker& _makerOf(const Source& source) const {
        const Maker* best = nullptr;
        for (const auto& maker : _makers) {
            const std::string ending = maker->ending();
            const bool fits =
                source.name.size() >= ending.size() && source.name.compare(source.name.size() - ending.size(), ending.size(), ending) == 0;
            if (fits && (!best || ending.size() > best->ending().size())) best = maker.get();
        }
        if (!best) throw Fault(source.path, 0, "the packer does not know this kind of file");
        return *best;
    }

    // Finds out whether a source must be made.
    void _look(const std::string& name) {
        _seen.insert(name);
        Job job;
        job.source = readSource(_folders.content, name);
        job.maker = &_makerOf(job.source);
        Hash hash;
        // Everything that can change the result goes in, always in the same order: the maker and
        // its version, the icons, the text, the key, and the other files read. The icon version
        // counts for every source, whether or not it draws icons.
        hash.add(job.maker->ending() + std::to_string(job.maker->version()));
        hash.add(_iconSet);
        hash.add(job.source.text);
        hash.add(_key.file());
        for (const std::string& path : job.maker->reads(job.source)) hash.add(readFile(path));
        job.record.hash = hash.digits();
        const auto made = _journal.find(name);
        // The same hash is not enough: when one of the files has gone from the pack, the source is
        // made again.
        const bool isFresh = made != _journal.end() && made->second.hash == job.record.hash &&
                             std::all_of(made->second.files.begin(), made->second.files.end(),
                                         [this](const std::string& file) { return fs::exists(_folders.pack + "/" + file); });
        if (isFresh) {
            // Fresh files are claimed as well, or a job could write over one of them, and cleaning
            // up could delete it.
            for (const std::string& file : made->second.files) _owners.claim(file, job.source);
        } else {
            // The list of files stays, as _finish() needs it to remove those that are no longer
            // made. _removeLeftOvers() writes the cleared hash to the disk before the first job
            // starts.
            if (made != _journal.end()) made->second.hash.clear();  // made again, even if this run is cut short
            _jobs.push_back(std::move(job));
        }
    }

    void _removeLeftOvers() {
        for (auto made = _journal.begin(); made != _journal.end();) {
            if (_seen.count(made->first)) {
                ++made;
                continue;
            }
            _removeFiles(made->second.files);
            made = _journal.erase(made);
        }
        writeJournal(_journalPath(), _journal);
    }

    // With the folders that are empty then: the game takes a case's folder for the case.
    void _removeFiles(const std::vector<std::string>& files) {
        for (const std::string& file : files) {
            // An old record may list a file that another source, or a newer result of the same
            // one, has claimed since.
            if (_owners.has(file)) continue;
            fs::path path = fs::path(_folders.pack) / file;
            // Climbs from the file through its folders. A folder that still holds something cannot
            // be removed, which ends the climb, and the pack itself is never touched. A file that
            // is already gone doesn't stop it, so its empty folders go too.
            std::error_code isInUse;
            while (path != _folders.pack && (fs::remove(path, isInUse) || !fs::exists(path))) path = path.parent_path();
        }
    }

    void _makeAll() {
        try {
            inParallel(_jobs.size(), [this](size_t i) {
                Job& job = _jobs[i];
                // On success this also fills in the job's files and notes, which the next lines
                // need.
                if (_shared.find(job.source.name, job.record)) {
                    // Claims come before the files appear, as in SourcePack::write().
                    for (const std::string& file : job.record.files) _owners.claim(file, job.source);
                    _shared.take(job.source.name, job.record);
                } else {
                    SourcePack pack(_folders, _key, job.source, _owners, job.record);
                    job.maker->make(job.source, pack);
                    // Kept only after the maker has finished, so a source with a fault leaves
                    // nothing in the shared pack.
                    _shared.keep(job.source.name, job.record);
                }
                _finish(job);
            });
        } catch (...) {
            // Saves the jobs that did finish. The others still have an empty hash or no record, so
            // the next run makes them.
            writeJournal(_journalPath(), _journal);
            throw;
        }
        writeJournal(_journalPath(), _journal);
    }

    void _finish(const Job& job) {
        // Runs on the worker threads, which share the journal, the count and the log.
        const std::lock_guard<std::mutex> lock(_guard);
        Record& record = _journal[job.source.name];
        // Must come after the new files are claimed: those that the old and the new result have in
        // common are spared, and only the rest is deleted.
        _removeFiles(record.files);
        record = job.record;
        ++_done;
        const size_t total = _jobs.size();
        // Speaks up at each twentieth of the work. With 200 jobs, the tenth gives 1 after 0 and is
        // told, the eleventh gives 1 after 1 and is not; with fewer than 20 jobs each one is told.
        if (_done * 20 / total != (_done - 1) * 20 / total) _log << "Packing " << _done << " of " << total << " …" << std::endl;
    }

    const Folders& _folders;
    const std::vector<std::unique_ptr<Maker>>& _makers;
    std::ostream& _log;
    // Members are set up in this order, so the lock is held before the journal is read; otherwise
    // another packer could still be changing it.
    FolderLock _lock;
    const SharedPack _shared;
    const std::string _iconSet;
    const ContentKey _key;
    Journal _journal;
    std::set<std::string> _seen;
    std::vector<Job> _jobs;
    Owners _owners;
    std::mutex _guard;
    size_t _done = 0;
};

}  // namespace

// The Packing lives until run() returns, and the lock on the folder with it.
void packAll(const Folders& folders, const std::vector<std::unique_ptr<Maker>>& makers, std::ostream& log) { Packing(folders, makers, log).run(); }

std::string readIcon(const std::string& icons, const std::string& name) {
    const std::string path = icons + "/" + name + ".svg";
    // A plain error without file and line, since it is not known here which source asked for the
    // icon.
    if (!fs::exists(path)) throw std::runtime_error("the set has no icon " + name);
    return readFile(path);
}

Source readSource(const std::string& content, const std::string& name) {
    const std::string path = content + "/" + name;
    return {path, name, readFile(path)};
}

}  // namespace packer
