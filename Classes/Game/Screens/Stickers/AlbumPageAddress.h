#pragma once

namespace vorlane {

// A page of a city's album: in the part of a case, from 1 on. Page 0, before the first case, explains the album.
struct AlbumPageAddress {
    int district = -1;
    int caseId = -1;
    int page = -1;

    bool operator==(const AlbumPageAddress& other) const { return district == other.district && caseId == other.caseId && page == other.page; }
    bool operator!=(const AlbumPageAddress& other) const { return !(*this == other); }
};

}  // namespace vorlane
