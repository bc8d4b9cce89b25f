#pragma once

#include "Screens/Stickers/AlbumPage.h"

namespace vorlane {

// The left-hand page of the open album, as far as a wide window shows it. Nothing on it is new: that is first seen when its own page is open.
class AlbumPageBefore : public AlbumPage {
public:
    static AlbumPageBefore* create(float seenWidth);  // from the fold on

private:
    explicit AlbumPageBefore(float seenWidth);
    void _build(CCDictionary* page) override;
    bool _isShown(const StickerId& sticker) const override;
    void _moveToFold(CCDictionary* stickers);

    const float _seenWidth;
};

}  // namespace vorlane
