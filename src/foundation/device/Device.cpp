/*
 * Holds the one device that the app talks to and guards the way to the browser. The device is made
 * on first use, scripted when the clock is stepped, unless Use() has put one in place before.
 */
#include "foundation/device/Device.h"

#include <algorithm>

#include "engine/Clock.h"
#include "foundation/LogUtils.h"
#include "foundation/device/DesktopDevice.h"
#include "foundation/device/ScriptedDevice.h"

EXPOSE_RECORD(Contact, name, phone)

namespace {

std::unique_ptr<Device> current;

// Goes to other programs, so it holds nothing that one of them could take for more than an address.
bool IsWebAddress(std::string_view url) {
  // The position of the host, 8 or 7, or 0 for another scheme. Schemes in capitals are refused,
  // and so are letters beyond ASCII, which have to come percent-encoded.
  const size_t host = url.starts_with("https://") ? 8 : url.starts_with("http://") ? 7 : 0;
  return host > 0 && url.size() > host && url.size() < 4096 && url[host] != '/' &&
         std::all_of(
             url.begin(), url.end(),
             [](char c) {
               return c > ' ' && c < 127 &&
                      std::string_view("\"'`<>\\^{|}").find(c) == std::string_view::npos;
             });
}

}  // namespace

Device& Device::Current() {
  if (!current) {
    if (engine::Clock::IsStepped())
      current = std::make_unique<ScriptedDevice>();
    else
      current = std::make_unique<DesktopDevice>();
  }
  return *current;
}

// Destroys the former device, so references from Current() must not be kept across this call.
// After a null pointer the next Current() makes a new one.
void Device::Use(std::unique_ptr<Device> device) { current = std::move(device); }

bool Device::OpenLink(const std::string& url) {
  if (!IsWebAddress(url)) {
    LogUtils::LogError("No web address: " + url);
    return false;
  }
  Browse(url);
  return true;
}
