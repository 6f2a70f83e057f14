#include "share/HeadPictures.h"

#include "foundation/MiscUtils.h"
#include "ui/UIUtils.h"

EXPOSE(HeadPictures)

void HeadPictures::Load(const std::string& url, Callback<const SpriteRef&> callback) {
  Head& head = heads_[url];
  if (const SpriteRef shown = head.shown.lock()) return callback(shown);
  head.waiting.push_back(std::move(callback));
  if (head.waiting.size() > 1) return;
  const auto arrived = [this, url](const SpriteRef& picture) {
    const SpriteRef square = picture ? UIUtils::Cropped(picture, {1, 1}) : nullptr;
    Head& head = heads_[url];
    head.shown = square;
    for (const auto& each : std::exchange(head.waiting, {})) each(square);
  };
  (void)Start(MiscUtils::DownloadImage(url, Bind(this, arrived)));
}
