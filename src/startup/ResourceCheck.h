#pragma once
#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "foundation/DownloadManager.h"
#include "foundation/JsonData.h"

// Compares the server's list of bundles with those that came with the app and those that were
// downloaded before, by their digests. Downloads that are no longer needed are deleted on the way.
// For what came with the app its own list counts, unless the file is in doubt.
class ResourceCheck {
 public:
  struct Result {
    std::string version;
    std::vector<BundleInfo> missing;
    int64_t bytes = 0;       // of all that is missing
    bool isChanged = false;  // other copies count from now on
  };

  // `baseUrl` is where the bundles of the list lie. The `damaged` ones came with the app.
  ResourceCheck(std::string baseUrl, std::set<std::string> damaged);
  // On any thread.
  Result Run(const JsonData& manifest) const;
  // Deletes what isn't in the list, and the folders that are empty then. True when there was any.
  static bool DeleteObsoleteFiles(const std::string& folder, const std::set<std::string>& listed);

 private:
  std::string baseUrl_, downloads_, package_;
  std::set<std::string> damaged_;
};
