#pragma once
#include <optional>
#include <string>

#include "engine/services/Archive.h"

namespace backend {

// A file of a bundle, by its name or else the first one; bundles are named as in "Bundle.txt". The
// folder that is served may hold only those of which the app has an older copy; the others came
// with the program.
std::optional<engine::Bytes> ReadBundle(const std::string& served, const std::string& bundle,
                                        const std::string& file = {});

}  // namespace backend
