#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/services/Archive.h"

namespace backend {

// A bundle, named as in "Bundle.txt". The folder that is served may hold only those of which the
// app has an older copy; the others came with the program.
std::shared_ptr<const engine::Archive> OpenBundle(const std::string& served,
                                                  const std::string& bundle);
// The first file in it.
std::optional<engine::Bytes> ReadBundle(const std::string& served, const std::string& bundle);

}  // namespace backend
