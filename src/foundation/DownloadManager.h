#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "foundation/Fetch.h"

// One file to fetch. Two are the same when their addresses are.
struct BundleInfo {
  std::string Url, Path;
  int64_t Length = -1;
  // As the manifest has it.
  std::string Md5;
  friend bool operator==(const BundleInfo& a, const BundleInfo& b) { return a.Url == b.Url; }
};

// Fetches what the app updates itself with: a list of bundles, one after the other, or one large
// installer that can be resumed. Failed files are tried again in up to three rounds; then an alert
// offers to begin anew. A full disk is told at once.
class DownloadManager : public Component {
  COMPONENT(DownloadManager, Component)
 public:
  MANAGER(DownloadManager)

  // `loopCallback` gets the part that is done; `callback` runs once every file is in place.
  void DownloadFiles(std::vector<BundleInfo> infos, Callback<float> loopCallback, Action callback);
  // The installer.
  void DownloadFileUseThread(const BundleInfo& info, const Callback<float>& processCallback,
                             const Action& callback);
  // Up to ten at a time.
  void DownloadFilesUseThread(std::vector<BundleInfo> infos, Callback<float> loopCallback,
                              Action callback);
  void DownloadFileAc(const BundleInfo& info, Callback<bool> callback);
  // Ends all that runs. What an installer has so far stays for the next time.
  void CloseAllThread();
  void OnDestroy() override { CloseAllThread(); }

  // Begins the start-up chain anew; false when the app is past it. Filled in by the start-up room.
  static std::function<bool()> restartChain;

 private:
  struct List;
  void Download(const std::shared_ptr<List>& list);
  void NextRound(const std::shared_ptr<List>& list);
  void Keep(const std::shared_ptr<Fetch>& fetch);
  static void OfferRetry(bool isNotWritten, const Action& again);

  std::vector<std::weak_ptr<Fetch>> running_;
};
