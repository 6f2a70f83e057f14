#pragma once
#include <string>
#include <vector>

#include "foundation/DownloadManager.h"
#include "ui/CommonAnimation.h"
#include "ui/Node.h"

// Shows how far a download is: new resources at the start, or a new version of the app itself.
class UpdateVersionNode : public Node {
  COMPONENT(UpdateVersionNode, Node)
 public:
  Ref<Text> describeTxt, progressTxt, progressNumTxt, brainTipText;
  Ref<Image> downLoadingProgress;
  // Pictures that come in turn, one on top of the other.
  std::vector<Ref<CommonAnimation>> spriteCas;

  static void UpdateVersion(std::vector<BundleInfo> bmbis, const std::string& version,
                            int64_t allFilesLength);
  // False when the app can't replace itself here: the page with the new version opens instead, and
  // the app goes on.
  static bool UpdateApk(const std::string& version, const std::string& apkSize);

  void VersionUpdate(std::vector<BundleInfo> bmbis, const std::string& version,
                     int64_t allFilesLength);
  void DownloadFiles(std::vector<BundleInfo> bmbis, const std::string& version,
                     int64_t allFilesLength);
  void BigVersionUpdate(const std::string& version, const std::string& size);
  void DownloadAPK(const std::string& version, const std::string& size);
  // `progress` is the part that is done.
  void RefreshUpdateProgress(std::string_view describe, float progress, int64_t fileAllLength);

  void Open() override;

 private:
  void InstallAPP(const std::string& path);
  void StartRing();
  Routine ShowTips();
};
