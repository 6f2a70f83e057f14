/*
 * Looks for a bundle in the served folder first and then among the packaged ones, and takes the
 * first archive that opens and has something in it.
 */
#include "backend/Bundles.h"

#include "engine/services/Files.h"

namespace backend {

std::shared_ptr<const engine::Archive> OpenBundle(const std::string& served,
                                                  const std::string& bundle) {
  for (const std::string& folder : {served, engine::Files::PackagedFolder()}) {
    const std::string path = folder + "/" + bundle;
    if (!engine::Files::Exists(path)) continue;
    auto archive = engine::Archive::Open(path);
    if (archive && !archive->Names().empty()) return archive;
  }
  return {};
}

std::optional<engine::Bytes> ReadBundle(const std::string& served, const std::string& bundle) {
  const auto archive = OpenBundle(served, bundle);
  // OpenBundle gives only archives with at least one name, so the first one exists.
  return archive ? archive->Read(archive->Names()[0]) : std::nullopt;
}

}  // namespace backend
