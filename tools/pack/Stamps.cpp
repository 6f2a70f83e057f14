/*
 * Keeps a JSON record in which a file maps to size, time and MD5, and a bundle to its recipe and
 * the MD5 of what was written. The constructor loads the former record, and Digest copies from it
 * or reads the file anew. Files not asked for during a run drop out at Save, whereas bundles stay
 * until Drop.
 */
#include "tools/pack/Stamps.h"

#include <algorithm>

#include "tools/pack/Bundle.h"

namespace pack {

Stamps::Stamps(const std::filesystem::path& file)
    : file_(file), files_(nlohmann::json::object()), bundles_(nlohmann::json::object()) {
  // Without exceptions, a broken file parses to a discarded value, which is no object, so the run
  // starts from an empty record.
  if (std::filesystem::exists(file)) old_ = nlohmann::json::parse(ReadFile(file), nullptr, false);
  if (!old_.is_object() || !old_["files"].is_object() || !old_["bundles"].is_object())
    old_ = {{"files", nlohmann::json::object()}, {"bundles", nlohmann::json::object()}};
  bundles_ = old_["bundles"];
}

void Stamps::Save() const {
  const nlohmann::json now = {{"files", files_}, {"bundles", bundles_}};
  if (now != old_) WriteFile(file_, now.dump());
}

std::string Stamps::Digest(const std::filesystem::path& file) {
  const std::string name = file.string();
  if (files_.contains(name)) return files_[name][2];
  const auto size = std::filesystem::file_size(file);
  const int64_t time = std::filesystem::last_write_time(file).time_since_epoch().count();
  const auto& known = old_["files"][name];
  if (known.is_array() && known[0] == size && known[1] == time)
    files_[name] = known;
  else
    files_[name] = {size, time, Md5(ReadFile(file))};
  return files_[name][2];
}

bool Stamps::Fresh(const std::string& bundle, const std::string& recipe,
                   const std::filesystem::path& file) {
  const auto known = bundles_.find(bundle);
  return known != bundles_.end() && (*known)[0] == recipe && std::filesystem::exists(file) &&
         (*known)[1] == Digest(file);
}

void Stamps::Made(const std::string& bundle, const std::string& recipe,
                  const std::filesystem::path& file) {
  // Fresh may have noted the digest of the former file during this run; Digest would return that
  // one.
  files_.erase(file.string());
  bundles_[bundle] = {recipe, Digest(file)};
}

// `wanted` must be sorted, as binary_search relies on it. Names are gathered first because erasing
// would disturb the loop over bundles_.
std::vector<std::string> Stamps::Drop(const std::vector<std::string>& wanted) {
  std::vector<std::string> gone;
  for (const auto& [bundle, made] : bundles_.items())
    if (!std::binary_search(wanted.begin(), wanted.end(), bundle)) gone.push_back(bundle);
  for (const auto& bundle : gone) bundles_.erase(bundle);
  return gone;
}

}  // namespace pack
