// What lies around the app: the back end, the network, the device.
#include <algorithm>
#include <optional>

#include "engine/services/Web.h"
#include "foundation/Settings.h"
#include "foundation/device/ScriptedDevice.h"
#include "tools/drive/Commands.h"
#include "tools/drive/Driver.h"

using engine::Web;

namespace {

void Server(Driver& driver, const Arguments& words) {
  // The words of the script become the query: "do=late at=10010" is sent as "do=late&at=10010".
  std::string query = words[0];
  std::ranges::replace(query, ' ', '&');
  std::optional<Web::Reply> reply;
  // The answer comes through the callback while frames are run, so the loop below has to run them.
  // The callback holds a reference to reply, which is why this function waits for it.
  Web::Get(Settings::Get("server") + "/control?" + query,
           [&reply](const Web::Reply& got) { reply = got; });
  while (!reply) driver.Frames(0);
  if (reply->body.find("\"status\":1") == std::string::npos)
    throw Driver::Failure("the back end says '" + reply->body + "'");
}

void Network(Driver& driver, const Arguments& words) {
  if (words[0] != "on" && words[0] != "off") throw Driver::Failure("the network is on or off");
  // Through the driver's hook and not straight to Web, because a local back end has to take part
  // as well.
  driver.outside.network(words[0] == "on");
}

void TellDevice(Driver&, const Arguments& words) {
  // The cast gives null for any other kind of device, so that case and an order it refuses end in
  // the same failure.
  auto* device = dynamic_cast<ScriptedDevice*>(&Device::Current());
  if (!device || !device->Tell(words[0])) throw Driver::Failure("the device can't do that");
}

const Commands table{
    {"server WHAT", "do=late at=10010 seconds=5, and more: backend/answers/Control.cpp", Server},
    {"network on|off", "", Network},
    {"device WHAT", "photo a.png, refuse CAMERA, and more: ScriptedDevice::Tell", TellDevice}};

}  // namespace
