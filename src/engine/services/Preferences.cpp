/*
 * Keeps the settings as one JSON object in memory, loaded at the first use, and saves it whole.
 * Every change raises `version`; comparing it with the version last asked for and the one last
 * written tells whether a save is due and whether a late one is outdated. The values belong to the
 * main thread, and workers get copies of the text.
 */
#include "engine/services/Preferences.h"

#include <mutex>
#include <nlohmann/json.hpp>

#include "engine/services/Files.h"
#include "engine/services/Jobs.h"
#include "engine/services/Log.h"

namespace engine {
namespace {
using Json = nlohmann::ordered_json;

std::string path;  // empty until the first use
Json values;
uint64_t version = 0, askedVersion = 0;
bool isReadable = true;

// Writes may overlap; an older one that comes late is dropped.
std::mutex writing;
uint64_t writtenVersion = 0;

std::string BrokenName(const std::string& path) { return path + ".broken"; }

// Every access goes through here, as an empty `path` is the sign that the file has yet to be
// loaded.
Json& Values() {
  if (!path.empty()) return values;
  path = Files::DataFolder() + "/preferences.json";
  values = Json::object();
  const auto text = Files::Read(path);
  // No file at all is fine; one that exists but gave no text blocks saving, which would overwrite
  // it.
  isReadable = text || !Files::Exists(path);
  if (!text) return values;
  // Parsing without exceptions gives a discarded value for bad text, which is no object either.
  Json read = Json::parse(*text, nullptr, false);
  if (read.is_object()) {
    values = std::move(read);
  } else {
    Log::Error("Broken preferences are set aside: " + BrokenName(path));
    Files::Move(path, BrokenName(path));
  }
  return values;
}

template <class Value>
void Set(const std::string& key, const Value& value) {
  Json next = value;
  Json& slot = Values()[key];
  // JSON numbers compare by value, so 1 equals 1.0. The kind is compared too, because `GetInt`
  // accepts only integers and the change would otherwise be lost. A new key starts as null and so
  // differs.
  if (slot == next && slot.is_number_float() == next.is_number_float()) return;
  slot = std::move(next);
  ++version;
}

// Invalid UTF-8 is replaced; by default `dump` would throw.
std::string Text() { return Values().dump(1, ' ', false, Json::error_handler_t::replace); }

// False when it could not be written.
bool WriteVersion(uint64_t number, const std::string& path, const std::string& text) {
  std::lock_guard hold(writing);
  // If `SaveNow` has written version 7, a worker arriving with 6 leaves the file alone and reports
  // success, as its changes are in 7.
  if (number <= writtenVersion) return true;
  if (!Files::Write(path, text)) return false;
  writtenVersion = number;
  return true;
}

void TellNotSaved() {
  if (Preferences::notSaved) Preferences::notSaved();
}
}  // namespace

std::function<void()> Preferences::notSaved;

std::string Preferences::GetText(const std::string& key, const std::string& fallback) {
  const auto found = Values().find(key);
  return found != values.end() && found->is_string() ? found->get<std::string>() : fallback;
}

int64_t Preferences::GetInt(const std::string& key, int64_t fallback) {
  const auto found = Values().find(key);
  // A stored float gives the fallback here, whereas `GetFloat` also takes integers.
  return found != values.end() && found->is_number_integer() ? found->get<int64_t>() : fallback;
}

double Preferences::GetFloat(const std::string& key, double fallback) {
  const auto found = Values().find(key);
  return found != values.end() && found->is_number() ? found->get<double>() : fallback;
}

void Preferences::SetText(const std::string& key, const std::string& value) { Set(key, value); }
void Preferences::SetInt(const std::string& key, int64_t value) { Set(key, value); }
void Preferences::SetFloat(const std::string& key, double value) { Set(key, value); }
bool Preferences::Has(const std::string& key) { return Values().contains(key); }

void Preferences::Delete(const std::string& key) {
  if (Values().erase(key)) ++version;
}

void Preferences::DeleteAll() {
  Values().clear();
  ++version;
}

bool Preferences::IsReadable() {
  Values();
  return isReadable;
}

void Preferences::SaveChanges() {
  if (version == askedVersion) return;
  // Marked when asked, not when written: after a failure `SaveChanges` tries again only with the
  // next change.
  askedVersion = version;
  Jobs::Run([number = version, path = path, text = Text(),
             isReadable = isReadable] { return isReadable && WriteVersion(number, path, text); },
            [](bool isSaved) {
              if (!isSaved) TellNotSaved();
            });
}

void Preferences::SaveNow() {
  if (version == 0) return;
  askedVersion = version;
  // Waits for a write in progress. If the worker has already written this version, nothing is
  // written twice.
  if (!IsReadable() || !WriteVersion(version, path, Text())) TellNotSaved();
}

void Preferences::Reload() {
  // Must come first, while `path` still names the old file and the values are there.
  SaveNow();
  path.clear();
  // The version counters go on: starting again from 0 would put new changes below
  // `writtenVersion`, and they would be dropped as outdated.
  values = nullptr;
}

}  // namespace engine
