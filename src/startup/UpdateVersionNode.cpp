/*
 * Fetches new resources or a new installation package and shows the progress of either on one
 * panel. Both ways first weigh whether to ask about mobile data, then hand the files to the
 * download manager, whose progress callback refreshes the texts and the bar. Finished resources
 * report to the start page, while a finished package is checked and passed to the system's
 * installer. Meanwhile a ring of pictures and a changing tip keep the panel alive.
 */
#include "startup/UpdateVersionNode.h"

#include <charconv>

#include "engine/Words.h"
#include "engine/services/Files.h"
#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"
#include "foundation/EternalGameObject.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/LanguageConstantUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/NetWorkConfigUtils.h"
#include "foundation/device/Device.h"
#include "startup/BrainTips.h"
#include "startup/StartPage.h"
#include "ui/NodeManager.h"
#include "ui/TipManager.h"
#include "ui/UIEvents.h"

EXPOSE(UpdateVersionNode, describeTxt, progressTxt, progressNumTxt, brainTipText,
       downLoadingProgress, spriteCas)

namespace {

constexpr double kKilobyte = 1 << 10, kMegabyte = 1 << 20;

std::string TextOf(const char* id) { return MultilingualManager::GetTextDescribeFromId(id); }

// Downloading over the phone's own network costs money.
void AskFirst(const std::string& question, Action download) {
  // A refusal quits the app. That callback is bound to the lasting stage and not to the panel, so
  // it doesn't depend on the panel's life.
  TipManager::OpenTip(TipType::ChooseTip, question, 0, std::move(download),
                      Bind(&Stage::Lasting(), [] { UIEvents::quit(); }));
}

// For as long as the owner lives.
Action WhenFetched(Component* owner, const std::string& version) {
  // The version is captured by value because the caller's string may be gone when the download
  // ends. The start page is looked up only then, as it may have gone too.
  return Bind(owner, [version] {
    if (StartPage::Instance) StartPage::Instance->ResourcesAreCurrent(version, true);
  });
}

}  // namespace

// ---- Resources ----------------------------------------------------------------------------------

void UpdateVersionNode::UpdateVersion(std::vector<BundleInfo> bmbis, const std::string& version,
                                      int64_t allFilesLength) {
  // The fallback downloads without asking or showing progress, and is owned by the start page
  // since there is no panel to own it.
  if (auto* node = NodeManager::OpenFloatNode<UpdateVersionNode>())
    node->VersionUpdate(std::move(bmbis), version, allFilesLength);
  else if (StartPage::Instance)  // this panel itself may be among what has to be fetched
    DownloadManager::Instance().DownloadFiles(std::move(bmbis), nullptr,
                                              WhenFetched(StartPage::Instance.Get(), version));
}

void UpdateVersionNode::VersionUpdate(std::vector<BundleInfo> bmbis, const std::string& version,
                                      int64_t allFilesLength) {
  const double size = static_cast<double>(allFilesLength) / kMegabyte;
  // Captured by value: when a question is asked first, this runs long after the arguments are
  // gone.
  const auto download = [=, this] { DownloadFiles(bmbis, version, allFilesLength); };
  // Less than one megabyte is not worth a question: 524288 bytes give 0.5 and start at once, while
  // 1572864 bytes on mobile data ask with "1.50".
  if (size < 1 || !Device::Current().IsOnMobileData() || EternalGameObject::isLocalVersion)
    return download();
  AskFirst(TextOf(LanguageConstantUtils::UPDATE_PACKAGE) + MiscUtils::Format("{0:F2}", size) +
               TextOf(LanguageConstantUtils::UPDATE_PACKAGE2),
           Bind(this, download));
}

void UpdateVersionNode::DownloadFiles(std::vector<BundleInfo> bmbis, const std::string& version,
                                      int64_t allFilesLength) {
  const auto progress = [this, allFilesLength](float part) {
    RefreshUpdateProgress(TextOf(LanguageConstantUtils::OthLanguage9), part, allFilesLength);
  };
  // Shows 0% at once, so the panel doesn't keep its template texts until the first report.
  progress(0);
  DownloadManager::Instance().DownloadFiles(std::move(bmbis), Bind(this, progress),
                                            WhenFetched(this, version));
}

// ---- The app itself -----------------------------------------------------------------------------

bool UpdateVersionNode::UpdateApk(const std::string& version, const std::string& apkSize) {
  // Where the app can't install packages, no panel opens and the caller learns from false that it
  // has to carry on by itself.
  if (!Device::Current().InstallsUpdates()) {
    Device::Current().OpenLink(ConstantUtils::WebAdd());
    return false;
  }
  if (auto* node = NodeManager::OpenFloatNode<UpdateVersionNode>())
    node->BigVersionUpdate(version, apkSize);
  return true;
}

void UpdateVersionNode::BigVersionUpdate(const std::string& version, const std::string& size) {
  if (!Device::Current().IsOnMobileData()) return DownloadAPK(version, size);
  AskFirst(TextOf(LanguageConstantUtils::DETECTION_PACKAGE) + size +
               TextOf(LanguageConstantUtils::DETECTION_PACKAGE2),
           Bind(this, [=, this] { DownloadAPK(version, size); }));
}

void UpdateVersionNode::DownloadAPK(const std::string& version, const std::string& size) {
  const std::string file = LowerCase("tessel_" + MiscUtils::GetChannel() + ".apk");
  // The name depends on the channel and not on the version, so a later download goes to the same
  // path.
  const std::string path = GlobalVariableUtils::APKFolderPath() + file;
  double megabytes = 0;
  // Reads the number at the front of the text and ignores what follows: "85.5MB" gives 85.5, thus
  // 89653248 bytes. Text that doesn't begin with a number leaves 0, and then only the percentage
  // is shown.
  std::from_chars(size.data(), size.data() + size.size(), megabytes);
  const auto length = static_cast<int64_t>(megabytes * kMegabyte);
  const auto progress = [this, length](float part) {
    RefreshUpdateProgress(TextOf(LanguageConstantUtils::OthLanguage19), part, length);
  };
  const auto arrived = [=, this] {
    // Only a file that the device recognises as this app's installer goes on. Another one is
    // deleted before the user is told, and confirming the alert starts the whole download again.
    if (Device::Current().IsOwnInstaller(path)) return InstallAPP(path);
    Files::Delete(path);
    TipManager::OpenTip(TipType::AlertTip, LanguageConstantUtils::PACKAGE_DONELOAD_FAILURE, 0,
                        Bind(this, [=, this] { DownloadAPK(version, size); }));
    TipManager::NameSure("900500119");
  };
  progress(0);
  // The announced size is rounded, so it tells nothing of the file's exact length.
  DownloadManager::Instance().DownloadFileUseThread(
      {.Url = NetWorkConfigUtils::APKDownloadUrl() + version + "/" + file, .Path = path},
      Bind(this, progress), Bind(this, arrived));
}

// The new version then tells its own number, and greets who has not been greeted yet. Whoever turns
// back in the system's installer can try again, or go on without.
void UpdateVersionNode::InstallAPP(const std::string& path) {
  Preferences::Delete(ConstantUtils::VersionKey);
  if (EternalGameObject::Instance().firstRun) Preferences::Delete(ConstantUtils::FirstRunKey);
  // Written out before the installer takes over, because replacing the app ends this process and
  // unsaved changes could be lost.
  Preferences::SaveNow();
  Device::Current().Install(path);
  // At the start of the app the start page carries on with its own sequence. Elsewhere closing
  // this panel is enough.
  const auto goOn = [this] {
    if (StartPage::Instance)
      StartPage::Instance->DelayUpdate();
    else
      Close();
  };
  // Opened right after the installer is called, without waiting for its result, so it is there for
  // whoever comes back. Trying again uses the file already downloaded.
  TipManager::OpenTip(TipType::ChooseTip, "900500109", 0,
                      Bind(this, [this, path] { InstallAPP(path); }), Bind(this, goOn));
}

// ---- What the user sees -------------------------------------------------------------------------

void UpdateVersionNode::RefreshUpdateProgress(std::string_view describe, float progress,
                                              int64_t fileAllLength) {
  describeTxt->SetText(describe);
  // The part runs from 0 to 1, so 0.5 is shown as 50% and fills half the bar.
  progressTxt->SetText(MiscUtils::Format("{0:F0}%", progress * 100));
  downLoadingProgress->SetFillAmount(progress);
  // With an unknown length the amounts are left alone, while the percentage above is already up to
  // date.
  if (fileAllLength < 1) return;
  const auto all = static_cast<double>(fileAllLength);
  const double done = std::floor(all * static_cast<double>(progress));
  progressNumTxt->SetActive(true);
  const bool isSmall = all < kMegabyte;
  const double unit = isSmall ? kKilobyte : kMegabyte;
  // Half of 3145728 bytes reads "1.50MB/3.00MB". Under a megabyte whole kilobytes are shown, and
  // the total is raised to at least 1, so that 512 bytes don't end up as a total of 0KB.
  progressNumTxt->SetText(MiscUtils::Format(isSmall ? "{0:F0}KB/{1:F0}KB" : "{0:F2}MB/{1:F2}MB",
                                            done / unit, std::max(all / unit, 1.0)));
}

void UpdateVersionNode::Open() {
  Node::Open();
  (void)Start(ShowTips());
  StartRing();
}

// Each picture that has arrived lets the next one come, and takes the one below it away.
void UpdateVersionNode::StartRing() {
  const size_t count = spriteCas.size();
  const auto play = [this](size_t index) {
    spriteCas[index]->Host().SetLast();
    spriteCas[index]->Init();
    spriteCas[index]->PlayScale();
  };
  // A ring needs a second picture, since a single one would have only itself as its successor.
  if (count < 2) return;
  for (size_t i = 0; i < count; ++i)
    spriteCas[i]->scaleEndAction = Bind(this, [this, play, i, count] {
      play((i + 1) % count);
      // Adding the count before taking 1 away keeps the unsigned index from wrapping: for picture
      // 0 of 3 it gives 0 + 3 - 1 = 2. With three pictures, the arrival of 1 starts 2 on top and
      // resets 0, which 1 now covers.
      spriteCas[(i + count - 1) % count]->Init();
    });
  // Starts with the second picture so that the first lies beneath it. The end actions must be in
  // place before this, as they carry the ring on.
  play(1);
}

Routine UpdateVersionNode::ShowTips() {
  // Has no end of its own and counts real seconds, so the tips change at the same pace whatever
  // the game's time scale.
  while (true) {
    brainTipText->SetText(BrainTips::ForNow());
    co_await RealSeconds(5);
  }
}
