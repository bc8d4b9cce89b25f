#pragma once

#include <string>
#include <vector>

#include "vorlane.h"

namespace vorlane {

// Moves new files over installed ones: all of them or none, even when the game is killed on the way. A small file of its own tells how
// far it was. Folders end with "/".
class FileExchange {
public:
    FileExchange(const std::string& source, const std::string& target, const std::string& journalPath);

    void undoInterrupted();                           // at the start of the game, before anybody reads the target
    bool run(const std::vector<std::string>& names);  // false: everything is as it was

    // Once the new files are in place, their names stay here until the exchange is closed, also over a restart.
    bool isOpen() const;
    std::vector<std::string> getNames() const;
    void removeBackups() const;
    void close() const;

private:
    bool _move(const std::string& name) const;
    void _undo() const;

    const std::string _source, _target;
    const std::string _movingPath, _movedPath;  // the journal before and after the last move
};

}  // namespace vorlane
