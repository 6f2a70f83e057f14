#include "share/PhotoFile.h"

#include <algorithm>

#include "engine/services/Jobs.h"

using engine::Picture;

namespace {
Picture Middle(const Picture& photo, int most) {
  const int width = photo.Width(), height = photo.Height(), side = std::min(width, height);
  const Picture middle = photo.Cropped((width - side) / 2, (height - side) / 2, side, side);
  return side > most ? middle.Scaled(most, most) : middle;
}
}  // namespace

void LoadPhoto(const std::string& path, engine::Callback<const Picture&> done, int square) {
  if (path.empty()) return;
  const auto load = [path, square] {
    const Picture photo = Picture::Load(path);
    return photo && square ? Middle(photo, square) : photo;
  };
  engine::Jobs::Run(load, [done](const Picture& picture) { done(picture); });
}
