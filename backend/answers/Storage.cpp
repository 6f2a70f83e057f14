// Files with a public address: the bundles that the app fetches, and the pictures and logs that it
// stores.
#include <algorithm>

#include "backend/WebAnswers.h"
#include "engine/services/Files.h"

namespace backend {
namespace {
constexpr std::string_view kStorage = "/storage/", kBundles = "ryka/client_source/";

std::string TypeOf(std::string_view name) {
  constexpr std::pair<std::string_view, const char*> types[] = {
      {".jpg", "image/jpeg"},
      {".png", "image/png"},
      {".txt", "text/plain; charset=utf-8"},
      {".log", "text/plain"},
      {".mp4", "video/mp4"}};
  for (const auto& [end, type] : types)
    if (name.ends_with(end)) return type;
  return "application/octet-stream";
}

// Every platform, version and channel gets the same bundles.
std::optional<std::string> FindFile(const Server& server, std::string_view name) {
  if (!name.starts_with(kBundles)) return engine::Files::Join(server.folder + "/storage", name);
  name.remove_prefix(kBundles.size());
  for (int i = 0; i < 3; ++i) name.remove_prefix(std::min(name.find('/'), name.size() - 1) + 1);
  return engine::Files::Join(server.bundleFolder, name);
}

WebReply Storage(Server& server, const WebRequest& request) {
  const std::string_view name = std::string_view(request.path).substr(kStorage.size());
  const auto file = FindFile(server, name);
  if (!file) return {.status = 403};
  if (request.method == "PUT") {
    if (!name.starts_with("ryka/upload_file/") && !name.starts_with("ryka/error_log/"))
      return {.status = 403};
    return {.status = engine::Files::Write(*file, request.body) ? 200 : 500};
  }
  if (request.method != "GET" && request.method != "HEAD") return {.status = 405};
  auto bytes = engine::Files::Read(*file);
  if (!bytes) return {.status = 404};
  return {.body = std::move(*bytes), .type = TypeOf(name)};
}

const WebAnswers table{{kStorage, Storage}};
}  // namespace
}  // namespace backend
