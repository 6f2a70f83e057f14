/*
 * Runs downloads through Fetch and decides what happens when they fail. A list moves through
 * Download, which fills the free places and is called again by each finished fetch, and NextRound,
 * which ends the list, repeats the failed files or offers a retry. The installer takes a path of
 * its own without rounds but ends in the same OfferRetry. Both kinds are noted in running_, so
 * CloseAllThread can cancel them.
 */
#include "foundation/DownloadManager.h"

#include "engine/Words.h"
#include "foundation/LanguageConstantUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Notice.h"

EXPOSE(DownloadManager, Instance, CloseAllThread)

namespace {
// The first pass counts as one of the three.
constexpr int kRounds = 3;
}

std::function<bool()> DownloadManager::restartChain;

// A list on its way, round by round.
struct DownloadManager::List {
  // The callbacks of the fetches share this list, which keeps it alive while downloads run.
  std::vector<BundleInfo> infos, failed;
  Callback<float> loopCallback;
  Action callback;
  size_t atOnce = 1;
  // next is the first file not yet started, done counts only the good ones, and running those in
  // flight.
  size_t next = 0, done = 0, running = 0;
  int round = 1;
  bool isNotWritten = false;
};

void DownloadManager::DownloadFiles(std::vector<BundleInfo> infos, Callback<float> loopCallback,
                                    Action callback) {
  Download(std::make_shared<List>(List{.infos = std::move(infos),
                                       .loopCallback = std::move(loopCallback),
                                       .callback = std::move(callback)}));
}

void DownloadManager::DownloadFilesUseThread(std::vector<BundleInfo> infos,
                                             Callback<float> loopCallback, Action callback) {
  Download(std::make_shared<List>(List{.infos = std::move(infos),
                                       .loopCallback = std::move(loopCallback),
                                       .callback = std::move(callback),
                                       .atOnce = 10}));
}

void DownloadManager::Download(const std::shared_ptr<List>& list) {
  const size_t count = list->infos.size();
  // After a failed write no further file is started, but those in flight still finish.
  while (list->next < count && list->running < list->atOnce && !list->isNotWritten) {
    const BundleInfo info = list->infos[list->next++];
    ++list->running;
    const auto arrived = [this, list, info](bool good) {
      --list->running;
      if (good)
        list->loopCallback(static_cast<float>(++list->done) /
                           static_cast<float>(list->infos.size()));
      else
        list->failed.push_back(info);
      Download(list);
    };
    Keep(Fetch::Start({.url = info.Url,
                       .path = info.Path,
                       .md5 = info.Md5,
                       .length = info.Length,
                       .attempts = 1,
                       .notWritten = Bind(this, [list] { list->isNotWritten = true; })},
                      Bind(this, arrived)));
  }
  // The round is over when all files were started or the disk stopped it, and it ends only once
  // nothing is running. An empty list gets here at once and goes straight to its callback.
  const bool isOver = list->next == count || (list->next < count && list->isNotWritten);
  if (isOver && list->running == 0) NextRound(list);
}

void DownloadManager::NextRound(const std::shared_ptr<List>& list) {
  // A full disk keeps the rest from being tried.
  const auto rest = list->infos.begin() + static_cast<std::ptrdiff_t>(list->next);
  // Files that were never started join the failed ones, or a retry would leave them out.
  list->failed.insert(list->failed.end(), rest, list->infos.end());
  // One past the size makes both halves of isOver false, so another Download call on a finished
  // list can't run its callback twice.
  list->next = list->infos.size() + 1;  // this round ends once
  if (list->failed.empty()) return list->callback();
  list->infos = std::exchange(list->failed, {});
  // Progress starts over with the files that are left: if 2 of 10 failed, the first round ends at
  // 0.8 and the next one reports 0.5 and then 1.
  list->next = list->done = 0;
  const auto again = [this, list] { Download(list); };
  const bool isNotWritten = std::exchange(list->isNotWritten, false);
  // Rounds 1 and 2 lead straight into another; after round 3, or at once after a failed write, the
  // user is asked.
  if (list->round++ < kRounds && !isNotWritten) {
    Notice::Tip(LanguageConstantUtils::TipLanguage24);
    return again();
  }
  // A retry from the alert gets three full rounds again.
  list->round = 1;
  OfferRetry(isNotWritten, Bind(this, again));
}

void DownloadManager::DownloadFileUseThread(const BundleInfo& info,
                                            const Callback<float>& processCallback,
                                            const Action& callback) {
  // The installer of a channel that has none of its own.
  const auto own = [](const std::string& url) {
    // With a channel abc, app_abc.apk becomes app_own.apk. The step of 3 passes over the "own"
    // just put in, so it isn't searched again.
    std::string other = url;
    const std::string channel = LowerCase(MiscUtils::GetChannel());
    for (size_t at = 0; (at = other.find(channel, at)) != other.npos; at += 3)
      other.replace(at, channel.size(), "own");
    return other;
  };
  // Shared, because two callbacks use it after this method has returned.
  const auto isNotWritten = std::make_shared<bool>(false);
  const auto arrived = [this, info, processCallback, callback, isNotWritten](bool good) {
    if (good) return callback();
    OfferRetry(*isNotWritten,
               Bind(this, [=, this] { DownloadFileUseThread(info, processCallback, callback); }));
  };
  Keep(Fetch::Start({.url = info.Url,
                     .path = info.Path,
                     .md5 = info.Md5,
                     .length = info.Length,
                     .resume = true,
                     .otherUrl = own,
                     .progress = processCallback,
                     .notWritten = Bind(this, [isNotWritten] { *isNotWritten = true; })},
                    Bind(this, arrived)));
}

void DownloadManager::DownloadFileAc(const BundleInfo& info, Callback<bool> callback) {
  Keep(Fetch::Start(
      {.url = info.Url, .path = info.Path, .md5 = info.Md5, .length = info.Length, .attempts = 1},
      std::move(callback)));
}

// The start-up chain goes first; the download itself is repeated only when there is no chain or it
// declines.
void DownloadManager::OfferRetry(bool isNotWritten, const Action& again) {
  Notice::Alert(isNotWritten ? "900100104" : LanguageConstantUtils::UPDATE_FAILURE,
                Bind(&Instance(), [again] {
                  if (!restartChain || !restartChain()) again();
                }));
}

void DownloadManager::Keep(const std::shared_ptr<Fetch>& fetch) {
  // Finished fetches are dropped here, or the list would grow with each download.
  std::erase_if(running_, [](const auto& other) { return other.expired(); });
  running_.emplace_back(fetch);
}

void DownloadManager::CloseAllThread() {
  // running_ is emptied before the loop, so a change to it during a Cancel can't upset the walk.
  for (const auto& fetch : std::exchange(running_, {}))
    if (const auto running = fetch.lock()) running->Cancel();
}
