#pragma once

#include "Content/ArchiveDownloadManager.h"

namespace vorlane {

class FeatureDownloadManagerDelegate {
public:
    virtual ~FeatureDownloadManagerDelegate() = default;
    virtual void onFeatureDownloadProgress(const std::string& name, bool isEstimate, float percent) {}
    virtual void onFeatureDownloadFinished(const std::string& name, DownloadState state) {}
};

// Downloads of features whose art isn't shipped, such as "stickers", and which ones are installed.
class FeatureDownloadManager : public ArchiveDownloadManager<const std::string&, FeatureDownloadManagerDelegate> {
public:
    static FeatureDownloadManager* getInstance();

    bool isFeatureInstalled(const std::string& name) const { return isInstalled(name); }
    void setFeatureInstalled(const std::string& name, bool installed);  // false when its files turn out to be missing
    static std::string getFeaturePath(const std::string& name);         // without a "/" at its end
    static uint64_t getRequiredSpace(const std::string& name);          // free bytes that a download asks for

private:
    FeatureDownloadManager() : ArchiveDownloadManager("feature_", "installed_features") {}
    std::string getUrl(const std::string& name) const override;
    std::string getFolder(const std::string& name) const override { return getFeaturePath(name) + "/"; }
    void tellProgress(FeatureDownloadManagerDelegate* delegate, const std::string& name, bool isEstimate, float percent) const override;
    void tellEnd(FeatureDownloadManagerDelegate* delegate, const std::string& name, DownloadState state) const override;
};

}  // namespace vorlane
