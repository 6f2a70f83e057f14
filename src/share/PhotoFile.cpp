#include "share/PhotoFile.h"

#include "engine/services/Jobs.h"

using engine::Picture;

void LoadPhoto(const std::string& path, engine::Callback<const Picture&> done, int square) {
  if (path.empty()) return;
  const auto load = [path, square] {
    const Picture photo = Picture::Load(path);
    return square ? photo.Middle(square) : photo;
  };
  engine::Jobs::Run(load, [done](const Picture& picture) { done(picture); });
}
