#include "backend/Bundles.h"

#include "engine/services/Files.h"

namespace backend {

std::optional<engine::Bytes> ReadBundle(const std::string& served, const std::string& bundle,
                                        const std::string& file) {
  for (const std::string& folder : {served, engine::Files::PackagedFolder()}) {
    const std::string path = folder + "/" + bundle;
    if (!engine::Files::Exists(path)) continue;
    const auto archive = engine::Archive::Open(path);
    if (archive && !archive->Names().empty())
      return archive->Read(file.empty() ? archive->Names()[0] : file);
  }
  return {};
}

}  // namespace backend
