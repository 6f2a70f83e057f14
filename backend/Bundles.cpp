#include "backend/Bundles.h"

#include "engine/services/Files.h"

namespace backend {

std::optional<engine::Bytes> ReadBundle(const std::string& served, const std::string& bundle) {
  for (const std::string& folder : {served, engine::Files::PackagedFolder()}) {
    const std::string path = folder + "/" + bundle;
    if (!engine::Files::Exists(path)) continue;
    const auto archive = engine::Archive::Open(path);
    if (archive && !archive->Names().empty()) return archive->Read(archive->Names()[0]);
  }
  return {};
}

}  // namespace backend
