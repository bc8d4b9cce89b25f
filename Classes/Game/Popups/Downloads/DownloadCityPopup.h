/*
 * Joins the archive popup to CityDownloadManager for one city id. Questions about the download go
 * to the manager each time, and the manager's callbacks come back through the delegate interface.
 * The protected part lets a subclass change the sheet, the texts and the behaviour after a success
 * while it keeps the download as it is.
 */
#pragma once

#include "Content/CityDownloadManager.h"
#include "Popups/Downloads/DownloadArchivePopup.h"

namespace vorlane {

// Downloads a city.
class DownloadCityPopup : public DownloadArchivePopup, public CityDownloadManagerDelegate {
public:
    static DownloadCityPopup* create(int cityId);
    ~DownloadCityPopup() override;
    std::string getName() const override { return "DownloadCityPopup"; }
    void setStarter(CityDownloadManagerDelegate* starter) { _starter = starter; }  // starts it in place of the popup; not held

    void onCityDownloadProgress(int cityId, bool isEstimate, float percent) override;
    void onCityDownloadFinished(int cityId, DownloadState state) override;

protected:
    // Registers with the manager but builds nothing; a subclass needs its own create() that calls
    // build() afterwards.
    explicit DownloadCityPopup(int cityId, const std::string& sheet = kUsualSheet);
    int getCityId() const { return _cityId; }

    std::string getHintKey() const override;
    FileDownload* getDownload() const override { return _getManager()->getDownload(_cityId); }
    bool hasDownloadFailed() const override { return _getManager()->hasDownloadFailed(_cityId); }
    bool isInstalled() const override { return _getManager()->isCityInstalled(_cityId); }
    bool startDownload() override;
    void onDownloadSucceeded() override;
    void onPlayNow() override;
    void buildIllustration() override;
    void buildTitle() override;

private:
    static CityDownloadManager* _getManager() { return CityDownloadManager::getInstance(); }
    void _addNews();  // "available"
    void _addCharacter(const std::string& name, float x, float scale);
    void _addDescription(const std::string& textKey, const ccColor3B& color, float size, float width, float scale, const CCPoint& position);

    const int _cityId;
    // May be unset: startDownload() then goes to the manager itself, and no ChangeCityPopup
    // follows a success.
    WeakDelegate<CityDownloadManagerDelegate> _starter;
};

}  // namespace vorlane
