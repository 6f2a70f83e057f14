#pragma once
#include <optional>
#include <string>

#include "engine/services/Archive.h"

namespace backend {

// The first file in a bundle, named as in "Bundle.txt". The folder that is served may hold only
// those of which the app has an older copy; the others came with the program.
std::optional<engine::Bytes> ReadBundle(const std::string& served, const std::string& bundle);

}  // namespace backend
