/*
 * Joins the archive popup to FeatureDownloadManager, with a name as the key where cities and cases
 * have a number. The manager is asked afresh at each call, so the popup holds no state of the
 * download that could grow stale. What is special to the sticker albums hangs on a single test of
 * the name.
 */
#pragma once

#include "Content/FeatureDownloadManager.h"
#include "Popups/Downloads/DownloadArchivePopup.h"

namespace vorlane {

// Downloads a feature, such as the sticker albums.
class DownloadFeaturePopup : public DownloadArchivePopup, public FeatureDownloadManagerDelegate {
public:
    static DownloadFeaturePopup* create(const std::string& name);
    ~DownloadFeaturePopup() override;
    std::string getName() const override { return "DownloadFeaturePopup"; }

    void onFeatureDownloadProgress(const std::string& name, bool isEstimate, float percent) override;
    void onFeatureDownloadFinished(const std::string& name, DownloadState state) override;

protected:
    std::string getDownloadButtonKey() const override;
    // Asked per feature, in place of the base class's figure.
    uint64_t getRequiredSpace() const override { return FeatureDownloadManager::getRequiredSpace(_feature); }
    FileDownload* getDownload() const override { return _getManager()->getDownload(_feature); }
    bool hasDownloadFailed() const override { return _getManager()->hasDownloadFailed(_feature); }
    bool isInstalled() const override { return _getManager()->isFeatureInstalled(_feature); }
    bool startDownload() override { return _getManager()->startDownload(_feature); }
    void buildIllustration() override;
    void buildTitle() override;
    void onDownloadSucceeded() override;

private:
    explicit DownloadFeaturePopup(const std::string& name);
    static FeatureDownloadManager* _getManager() { return FeatureDownloadManager::getInstance(); }
    // Decides picture, title, button text and what follows a success; another feature with its own
    // look needs a branch in each of these.
    bool _isStickers() const { return _feature == "stickers"; }
    void _addText(const std::string& textKey, float size, const ccColor3B& color, const CCPoint& position);

    // A copy, so the caller's string need not outlive the popup.
    const std::string _feature;
};

}  // namespace vorlane
