// What the app asks before anybody has logged in: may it run, and is it new enough.
#include <nlohmann/json.hpp>

#include "backend/WebAnswers.h"

namespace backend {
namespace {
using Json = nlohmann::ordered_json;

// "2.3.1" is a small step after "2.3.0", of which nobody is told.
std::string BigVersion(const std::string& version) {
  // Only the last part is set to 0, so "2.3.0" stays as it is. Without a dot, as when the text is
  // empty, there is nothing to cut and "1.0.0" stands in.
  const size_t last = version.rfind('.');
  return last == version.npos ? "1.0.0" : version.substr(0, last) + ".0";
}

// The body is the bare word as plain text, not JSON as in the replies below.
WebReply Status(Server& server, const WebRequest&) {
  return {.body = server.maintenance ? "true" : "false", .type = "text/plain"};
}

WebReply GetNotice(Server& server, const WebRequest& request) {
  // With no update set, the app gets its own version back, rounded down, and so sees nothing
  // newer. The parameter is "appVersion" here but "version" in CheckVersion.
  const auto update = server.update.value_or(
      Backend::Update{.version = BigVersion(request["appVersion"]), .megabytes = "0"});
  // Made an array at once, so that it goes out as [] and not as null when there is no maintenance.
  Json content = Json::array();
  if (server.maintenance) content.push_back({{"type", "1"}, {"value", *server.maintenance}});
  return {.body = Json{{"isDisplay", server.maintenance.has_value()},
                       {"content", content},
                       {"lastVersion", update.version},
                       {"size", update.megabytes},
                       {"updateContent", update.notes}}
                      .dump()};
}

// Takes its version from the same update as GetNotice, so that both tell the app the same.
WebReply CheckVersion(Server& server, const WebRequest& request) {
  const auto update = server.update.value_or(
      Backend::Update{.version = BigVersion(request["version"]), .megabytes = "0"});
  return {.body = Json{{"status", 1},
                       {"message", ""},
                       {"data",
                        {{"version", update.version},
                         {"size", update.megabytes},
                         {"forcedUpdate", update.isForced ? "1" : "0"}}}}
                      .dump()};
}

// Reports are acknowledged but neither read nor kept.
WebReply TakeNote(Server&, const WebRequest&) { return StatusReply(1); }

const WebAnswers startUpAnswers{
    {"/serverStatus/server/status", Status},         {"/serverStatus/server/getNotice", GetNotice},
    {"/quellan/version/checkVersion", CheckVersion}, {"/quellan/appInfo/reportDownload", TakeNote},
    {"/quellan/appInfo/reportTrack", TakeNote},      {"/quellan/appLog/errorLog", TakeNote},
    {"/quellan/user/checkDelay", TakeNote},
};
}  // namespace
}  // namespace backend
