#include "foundation/Settings.h"

#include <filesystem>
#include <mutex>

#include "engine/services/Files.h"
#include "engine/services/Log.h"

namespace {

std::mutex lock;
std::string file;
JsonData all;

std::string DefaultFile() {
  std::error_code error;
  return std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / "settings.json";
}

JsonData& Load() {
  if (all) return all;
  const std::string path = file.empty() ? DefaultFile() : file;
  const auto text = engine::Files::Read(path);
  all = JsonData::Parse(text.value_or(""));
  if (!all.IsObject()) {
    engine::Log::Warning("No settings in " + path);
    all = JsonData::NewObject();
  }
  return all;
}

}  // namespace

std::string Settings::Get(std::string_view name) {
  std::lock_guard hold(lock);
  return Load().TryGetString(name);
}

bool Settings::IsOn(std::string_view name) {
  std::lock_guard hold(lock);
  return Load().TryGetBool(name);
}

void Settings::Set(std::string_view name, JsonData value) {
  std::lock_guard hold(lock);
  Load().Set(name, std::move(value));
}

void Settings::SetFile(const std::string& path) {
  std::lock_guard hold(lock);
  file = path;
  all = {};
}
