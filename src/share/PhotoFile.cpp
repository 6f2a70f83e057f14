#include "share/PhotoFile.h"

#include "engine/services/Jobs.h"

using engine::Picture;

void LoadPhoto(const std::string& path, engine::Callback<const Picture&> done) {
  if (path.empty()) return;
  engine::Jobs::Run([path] { return Picture::Load(path); },
                    [done](const Picture& picture) { done(picture); });
}
