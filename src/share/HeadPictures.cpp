/*
 * Downloads head pictures, keeps them as packed files and makes sprites from these in the size
 * that is asked for. Load answers at once from a living sprite that is large enough. Otherwise the
 * first caller starts the work, through Keep after a download or straight in Show when the file is
 * there, and Tell answers everybody waiting.
 */
#include "share/HeadPictures.h"

#include "engine/services/Jobs.h"
#include "foundation/MiscUtils.h"

EXPOSE(HeadPictures)

namespace {
constexpr int kMost = 320;  // the widest place: while a battle begins
constexpr int kQuality = 80;
}  // namespace

void HeadPictures::Load(const std::string& url, int side, Callback<const SpriteRef&> callback) {
  // Both 0 and 500 become 320.
  side = side > 0 ? std::min(side, kMost) : kMost;
  Head& head = heads_[url];
  const SpriteRef shown = head.shown.lock();
  if (shown && head.side >= side) return callback(shown);
  // A size left from an earlier round counts only while somebody is waiting.
  head.wanted = std::max(side, head.waiting.empty() ? 0 : head.wanted);
  head.waiting.push_back(std::move(callback));
  // Work is already under way for the first caller; this one has only raised `wanted`, if its
  // place is wider.
  if (head.waiting.size() > 1) return;
  if (!head.file.empty()) return Show(url);
  const auto arrived = [this, url](const Picture& photo) { Keep(url, photo); };
  (void)Start(MiscUtils::DownloadSquare(url, kMost, Bind(this, arrived)));
}

bool HeadPictures::IsShown(const std::string& url) const {
  const auto found = heads_.find(url);
  return found != heads_.end() && !found->second.shown.expired();
}

void HeadPictures::Keep(const std::string& url, const Picture& photo) {
  // `file` stays empty, so a later Load tries the download again.
  if (!photo) return Tell(heads_[url], nullptr);
  const Callback<const std::string&> packed = Bind(this, [this, url](const std::string& file) {
    heads_[url].file = file;
    Show(url);
  });
  // JPEG has no transparency, so pictures that need it are packed as PNG.
  Jobs::Run([photo] { return photo.IsOpaque() ? photo.EncodeJpeg(kQuality) : photo.EncodePng(); },
            [packed](const std::string& file) { packed(file); });
}

void HeadPictures::Show(const std::string& url) {
  const int side = heads_[url].wanted;
  const Callback<const Picture&> made = Bind(this, [this, url, side](const Picture& picture) {
    Head& head = heads_[url];
    // If 200 is asked for while 100 is being made, it is made again at 200 before anybody is told.
    if (head.wanted > side) return Show(url);  // a wider place has asked meanwhile
    const SpriteRef sprite = MiscUtils::TextureToSprite(picture);
    // Only a weak reference: the pixels go when the last user lets go of the sprite, and the next
    // Load decodes the file again.
    head.shown = sprite;
    head.side = side;
    Tell(head, sprite);
  });
  Jobs::Run(
      [file = heads_[url].file, side, url] { return Picture::Decode(file, url).Middle(side); },
      [made](const Picture& picture) { made(picture); });
}

void HeadPictures::Tell(Head& head, const SpriteRef& picture) {
  // The list is emptied before the calls, so a callback may call Load for the same address without
  // changing the list being walked.
  for (const auto& each : std::exchange(head.waiting, {})) each(picture);
}
