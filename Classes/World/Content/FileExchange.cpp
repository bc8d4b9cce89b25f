/*
 * Swaps a set of files in with a journal that makes the swap undoable. The journal notes for each
 * name whether the target had such a file, and is written before the first move. Old files are
 * renamed to backups, new ones take their place, and renaming the journal to ".done" settles the
 * exchange. A journal still under its first name therefore means an exchange that was cut off,
 * which undoInterrupted takes back.
 */
#include "Content/FileExchange.h"

#include <algorithm>

#include "Json/CCJSONConverter.h"
#include "Player/storedValues.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

constexpr char kBackup[] = ".old";

CCDictionary* readJournal(const std::string& path) {
    CCDictionary* journal = CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::fileExists(path) ? FileUtils::readFile(path) : "");
    for (auto* name : journal->allKeys()->as<CCString>()) {
        // The names are joined to folders in which files are then moved or removed, so those that
        // lead out of the folder are dropped.
        if (!FileUtils::staysInFolder(name->getString())) journal->removeObjectForKey(name->getString());
    }
    return journal;
}

}  // namespace

FileExchange::FileExchange(const std::string& source, const std::string& target, const std::string& journalPath)
    : _source(source), _target(target), _movingPath(journalPath), _movedPath(journalPath + ".done") {}

void FileExchange::undoInterrupted() {
    if (!FileUtils::fileExists(_movingPath)) return;
    _undo();
    // The journal goes last. If the game ends during the undoing, the next start repeats it, and
    // files already put back are left alone because their backup is gone.
    FileUtils::removeFile(_movingPath);
}

bool FileExchange::run(const std::vector<std::string>& names) {
    CCDictionary* journal = CCDictionary::create();
    for (const std::string& name : names) {
        // A backup left by an earlier exchange must go before the journal exists, because undoing
        // takes a backup as proof that this exchange has touched the file.
        FileUtils::removeFile(_target + name + kBackup);
        putBool(journal, name, FileUtils::fileExists(_target + name));
    }
    const std::string text = CCJSONConverter::sharedConverter()->stringFromDictionary(journal);
    if (!FileUtils::writeFileAtomically(text.data(), text.size(), _movingPath, false)) return false;
    const bool isMoved = std::all_of(names.begin(), names.end(), [this](const std::string& name) { return _move(name); });
    // This rename is the turning point: before it a restart undoes everything, after it the new
    // files stay.
    if (isMoved && FileUtils::renameFile(_movingPath, _movedPath)) return true;
    undoInterrupted();
    return false;
}

bool FileExchange::_move(const std::string& name) const {
    const std::string target = _target + name;
    // The old file steps aside before the new one comes. If the game ends between the two, the
    // target is missing but its backup exists, and undoing restores it.
    if (FileUtils::fileExists(target) && !FileUtils::renameFile(target, target + kBackup)) return false;
    return FileUtils::moveToDirectory(_source + name, FileUtils::getDirectory(target), FileUtils::getFileName(target));
}

// A file that was there before has been touched only when its backup exists.
void FileExchange::_undo() const {
    CCDictionary* journal = readJournal(_movingPath);
    for (auto* key : journal->allKeys()->as<CCString>()) {
        const std::string &name = key->getString(), target = _target + name, backup = target + kBackup;
        const bool hadBackup = FileUtils::fileExists(backup), wasThere = utils::getBoolForKey(journal, name);
        // With a backup, the target is the new file and goes back to the source before the old one
        // returns. Without a backup it is new only if none was there before; otherwise it is the
        // untouched old file and stays.
        if (FileUtils::fileExists(target) && (hadBackup || !wasThere)) {
            FileUtils::moveToDirectory(target, FileUtils::getDirectory(_source + name), FileUtils::getFileName(target));
        }
        if (hadBackup) FileUtils::renameFile(backup, target);
    }
}

bool FileExchange::isOpen() const { return FileUtils::fileExists(_movedPath); }

std::vector<std::string> FileExchange::getNames() const {
    std::vector<std::string> names;
    for (auto* key : readJournal(_movedPath)->allKeys()->as<CCString>()) names.push_back(key->getString());
    return names;
}

void FileExchange::removeBackups() const {
    // The names come from the journal, so this has to run before close, which removes it.
    for (const std::string& name : getNames()) FileUtils::removeFile(_target + name + kBackup);
}

void FileExchange::close() const { FileUtils::removeFile(_movedPath); }

}  // namespace vorlane
