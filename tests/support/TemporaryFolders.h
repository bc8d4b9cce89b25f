#pragma once

#include <string>

// A library folder and a folder of shipped files for one test. The program uses them until this object ends, then the former ones.
class TemporaryFolders {
public:
    TemporaryFolders();
    ~TemporaryFolders();
    TemporaryFolders(const TemporaryFolders&) = delete;
    TemporaryFolders& operator=(const TemporaryFolders&) = delete;

    // Both end with "/".
    const std::string library, shipped;

    // Puts a file among the shipped ones; answers its full path.
    std::string ship(const std::string& name, const std::string& data) const;

private:
    explicit TemporaryFolders(const std::string& root);

    const std::string _formerLibrary, _formerResources;
};
