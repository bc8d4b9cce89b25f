/*
 * Variant of the city popup with its own sheet, picture and title; the rest of the download is
 * inherited.
 */
#pragma once

#include "Popups/Downloads/DownloadCityPopup.h"

namespace vorlane {

// Downloads a city for the sake of its sticker album.
class DownloadCityForCollectionPopup : public DownloadCityPopup {
public:
    static DownloadCityForCollectionPopup* create(int cityId);
    std::string getName() const override { return "DownloadCityForCollectionPopup"; }

protected:
    std::string getHintKey() const override { return "VR_DownloadHint"; }
    // Closes for a premium city too, where the base class would stay open as Ready, and does not
    // lead to ChangeCityPopup.
    void onDownloadSucceeded() override { close(); }
    void buildIllustration() override;
    void buildTitle() override;

private:
    explicit DownloadCityForCollectionPopup(int cityId);
    void _addBook(CCNode* band) const;
    static void _addText(CCNode* band, const std::string& textKey, float size, float width, const ccColor3B& color, float anchorY, float y);
};

}  // namespace vorlane
