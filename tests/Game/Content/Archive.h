/*
 * Packs files into a 7z archive in memory with libarchive, whose output goes through a callback
 * into a string.
 */
#pragma once

#include <archive.h>
#include <archive_entry.h>

#include <map>
#include <string>

// A 7z archive of files by their names, made by a library.
inline std::string packArchive(const std::map<std::string, std::string>& files) {
    std::string packed;
    const auto append = [](archive*, void* packed, const void* data, std::size_t size) {
        static_cast<std::string*>(packed)->append(static_cast<const char*>(data), size);
        // The callback has to return how many bytes it took; here it takes them all.
        return static_cast<la_ssize_t>(size);
    };
    archive* writer = archive_write_new();
    archive_write_set_format_7zip(writer);
    archive_write_open(writer, &packed, nullptr, append, nullptr);
    for (const auto& [name, data] : files) {
        archive_entry* entry = archive_entry_new();
        archive_entry_set_pathname(entry, name.c_str());
        archive_entry_set_filetype(entry, AE_IFREG);
        archive_entry_set_perm(entry, 0644);
        // The size belongs to the header, so it is set before the header is written.
        archive_entry_set_size(entry, static_cast<la_int64_t>(data.size()));
        archive_write_header(writer, entry);
        archive_write_data(writer, data.data(), data.size());
        archive_entry_free(entry);
    }
    // Closing writes what is still outstanding, so the string is complete only after this.
    archive_write_close(writer);
    archive_write_free(writer);
    return packed;
}
