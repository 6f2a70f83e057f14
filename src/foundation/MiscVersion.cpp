/*
 * Tells which version, channel and device the program runs as. Versions are compared as numbers by
 * Parts, and GetBigVersionName builds on the outcome of GetVersionName. The channel is kept under
 * a lock until the resource folder changes, while system, model and network address are asked for
 * anew at each call.
 */
#include <ifaddrs.h>
#include <netdb.h>
#include <sys/utsname.h>

#include <array>
#include <charconv>
#include <mutex>

#include "engine/Words.h"
#include "engine/services/Files.h"
#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"
#include "foundation/DeviceId.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Settings.h"

using engine::Files;
using engine::Preferences;
using engine::Trimmed;

namespace {

constexpr const char* kProgramVersion = "1.0.0";

// Missing or unreadable parts stay 0: "2.1" gives 2, 1, 0 and an empty text three zeros. As
// numbers 1.10.0 is above 1.9.0, which a comparison of texts would turn round.
std::array<int, 3> Parts(std::string_view version) {
  std::array<int, 3> parts{};
  const char *at = version.data(), *const end = at + version.size();
  for (int& part : parts) {
    at = std::from_chars(at, end, part).ptr;
    if (at == end || *at != '.') break;
    ++at;
  }
  return parts;
}

std::mutex channelLock;
std::string channel, channelFolder;

}  // namespace

std::string MiscUtils::GetVersionName() {
  std::string program = Settings::Get("programVersion");
  if (program.empty()) program = kProgramVersion;
  const std::string saved = Preferences::GetText(ConstantUtils::VersionKey);
  return Parts(saved) > Parts(program) ? saved : program;
}

// "1.4.7" becomes "1.4.0". Without a dot rfind gives npos, which plus one is 0, so only "0" is
// left.
std::string MiscUtils::GetBigVersionName() {
  const std::string version = GetVersionName();
  return version.substr(0, version.rfind('.') + 1) + "0";
}

std::string MiscUtils::GetChannel() {
  std::lock_guard hold(channelLock);
  const std::string folder = GlobalVariableUtils::StreamingAssetBundleFolderPath();
  // The kept channel counts only for the folder it was read from; another folder may bring another
  // one.
  if (channel.empty() || channelFolder != folder) {
    channelFolder = folder;
    const auto text = Files::Read(folder + ".channel");
    channel = Trimmed(JsonData::Parse(text.value_or("")).TryGetString("name"));
    if (channel.empty()) channel = Trimmed(Settings::Get("channel"));
    // IsTestChannel compares with this very word, and IsSafeAddress depends on that.
    if (channel.empty()) channel = "Test";
  }
  return channel;
}

std::string MiscUtils::GetDeviceId() { return DeviceId::Get(); }

std::string MiscUtils::GetSystemVersion() {
  utsname about{};
  if (uname(&about) != 0) return "Linux";
  return std::string(about.sysname) + " " + about.release;
}

std::string MiscUtils::GetPhoneModel() {
  const std::string folder = "/sys/class/dmi/id/";
  std::string model;
  for (const char* name : {"sys_vendor", "product_name"})
    if (Files::Exists(folder + name))
      (model += model.empty() ? "" : " ") += Trimmed(Files::Read(folder + name).value_or(""));
  return model.empty() ? "PC" : model;
}

std::string MiscUtils::GetIP(int addressType) {
  const int family = addressType == 2 ? AF_INET6 : AF_INET;
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return {};
  std::string last;
  for (const ifaddrs* one = all; one; one = one->ifa_next) {
    // An interface may have no address, so the null check has to come first.
    if (!one->ifa_addr || one->ifa_addr->sa_family != family) continue;
    char text[NI_MAXHOST];
    const socklen_t size = family == AF_INET ? sizeof(sockaddr_in) : sizeof(sockaddr_in6);
    // Each match replaces the one before, loopback included, so the order of the list decides.
    if (getnameinfo(one->ifa_addr, size, text, sizeof text, nullptr, 0, NI_NUMERICHOST) == 0)
      last = text;
  }
  freeifaddrs(all);
  return last;
}
