/*
 * Holds the settings in one JSON object, read from the file on first use. The public methods take
 * the lock; Load and Merge rely on it being held, as the mutex cannot be locked twice by one
 * thread. Set and Add call Load first, because an object already filled would keep the file from
 * being read.
 */
#include "foundation/Settings.h"

#include <filesystem>
#include <mutex>

#include "engine/services/Files.h"
#include "engine/services/Log.h"

namespace {

std::mutex settingsLock;
std::string settingsFile;
JsonData all;

std::string DefaultFile() {
  std::error_code error;
  // If the link cannot be read, the path is just "settings.json", looked up in the working
  // directory.
  return std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / "settings.json";
}

void Merge(const JsonData& more) {
  for (size_t i = 0; i < more.Size(); ++i) all.Set(more.Name(i), more[i]);
}

JsonData& Load() {
  if (all) return all;
  const std::string path = settingsFile.empty() ? DefaultFile() : settingsFile;
  const auto text = engine::Files::Read(path);
  all = JsonData::Parse(text.value_or(""));
  if (!all.IsObject()) {
    engine::Log::Warning("No settings in " + path);
    // Set and Merge need an object to put members into.
    all = JsonData::NewObject();
  }
  if (const std::string local = all.TryGetString("localBackend"); !local.empty())
    Merge(JsonData::Parse(
        engine::Files::Read(engine::Files::DataFolder() + "/" + local).value_or("")));
  return all;
}

}  // namespace

std::string Settings::Get(std::string_view name) {
  std::lock_guard hold(settingsLock);
  return Load().TryGetString(name);
}

bool Settings::IsOn(std::string_view name) {
  std::lock_guard hold(settingsLock);
  return Load().TryGetBool(name);
}

void Settings::Set(std::string_view name, JsonData value) {
  std::lock_guard hold(settingsLock);
  Load().Set(name, std::move(value));
}

void Settings::Add(const JsonData& more) {
  std::lock_guard hold(settingsLock);
  Load();
  Merge(more);
}

void Settings::SetFile(const std::string& path) {
  std::lock_guard hold(settingsLock);
  settingsFile = path;
  all = {};
}
