/*
 * Finds or makes the device's id and keeps it in two files, each line holding the id and its MD5
 * sum. Get looks again on every call until a file is known to hold the id, and starts over when
 * the data folder changes. The other methods go through Get, so no order of calls is needed.
 */
#include "foundation/DeviceId.h"

#include <vector>

#include "engine/services/Files.h"
#include "engine/services/Preferences.h"
#include "foundation/MiscUtils.h"

using engine::Files;
using engine::Preferences;

namespace {

std::string folder, id;
bool isKept = false;

std::string Line(const std::string& id) { return id + " " + MiscUtils::GetMd5Hash(id) + "\n"; }

// Empty when the text is damaged.
std::string IdIn(const std::string& text) {
  const std::string id = text.substr(0, text.find(' '));
  // Rebuilding the whole line checks the id, the sum and the line's end at once.
  return !id.empty() && text == Line(id) ? id : "";
}

void Find() {
  std::string found;
  std::vector<std::string> lost;
  bool isHidden = false;
  for (const char* name : {"/device", "/device.copy"}) {
    const std::string path = folder + name;
    const auto text = Files::Read(path);
    const std::string own = IdIn(text.value_or(""));
    if (!own.empty())
      found = own;
    else if (text || !Files::Exists(path))
      lost.push_back(path);
    else
      isHidden = true;
  }
  isKept = !found.empty();
  // Where earlier versions had it.
  if (found.empty()) found = Preferences::GetText("deviceId");
  isHidden |= !Preferences::IsReadable();
  if (!found.empty())
    id = found;
  else if (id.empty())
    id = MiscUtils::NewGuid();
  // It may be another one that can't be read now.
  if (found.empty() && isHidden) return;
  // One successful write is enough to count as kept.
  for (const std::string& path : lost) isKept |= Files::Write(path, Line(id));
}

}  // namespace

const std::string& DeviceId::Get() {
  if (folder != Files::DataFolder()) {
    folder = Files::DataFolder();
    id.clear();
    isKept = false;
  }
  if (!isKept) Find();
  return id;
}

std::string DeviceId::Mark() { return MiscUtils::GetSha1Hash("Tessel " + Get()); }

bool DeviceId::IsKept() {
  Get();
  return isKept;
}
