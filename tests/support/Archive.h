/*
 * Builds 7z archives in memory for tests, along with data that hardly compresses. packArchive()
 * writes its items in order through libarchive, whose output a callback collects in a string.
 */
#pragma once

#include <archive.h>
#include <archive_entry.h>
#include <locale.h>

#include <cstdint>
#include <string>
#include <vector>

struct ArchiveItem {
    // For a symbolic link, data is the path it points to.
    std::string name, data;
    int type = AE_IFREG;
};

// Hardly gets smaller.
inline std::string makeNoise(std::size_t size) {
    std::string noise;
    // Each number follows from the last, wrapping at 32 bits, and gives its top byte. The start is
    // fixed, so the noise is the same each time: the first number is 1015568748, whose top byte is
    // 60, or '<'.
    for (uint32_t number = 1; noise.size() < size;) noise += static_cast<char>((number = number * 1664525 + 1013904223) >> 24);
    return noise;
}

// A 7z archive, made by a library.
inline std::string packArchive(const std::vector<ArchiveItem>& items) {
    std::string file;
    const auto append = [](archive*, void* file, const void* data, std::size_t size) {
        static_cast<std::string*>(file)->append(static_cast<const char*>(data), size);
        return static_cast<la_ssize_t>(size);
    };
    const locale_t utf8 = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr), before = uselocale(utf8);  // for the names
    archive* writer = archive_write_new();
    archive_write_set_format_7zip(writer);
    // Keeps the library from padding the end of the file.
    archive_write_set_bytes_in_last_block(writer, 1);
    archive_write_open(writer, &file, nullptr, append, nullptr);
    for (const ArchiveItem& item : items) {
        archive_entry* entry = archive_entry_new();
        archive_entry_set_pathname(entry, item.name.c_str());
        archive_entry_set_filetype(entry, static_cast<unsigned>(item.type));
        archive_entry_set_perm(entry, 0644);
        if (item.type == AE_IFLNK) archive_entry_set_symlink(entry, item.data.c_str());
        archive_entry_set_size(entry, item.type == AE_IFREG ? static_cast<la_int64_t>(item.data.size()) : 0);
        archive_write_header(writer, entry);
        if (item.type == AE_IFREG) archive_write_data(writer, item.data.data(), item.data.size());
        archive_entry_free(entry);
    }
    // The 7z writer finishes the file on closing, so the string is incomplete before this.
    archive_write_close(writer);
    archive_write_free(writer);
    // The old locale must be back in use before the new one is freed.
    uselocale(before);
    freelocale(utf8);
    return file;
}
