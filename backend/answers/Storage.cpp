// Files with a public address: the bundles that the app fetches, and the pictures and logs that it
// stores.
#include <openssl/evp.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "backend/WebAnswers.h"
#include "engine/services/Archive.h"
#include "engine/services/Files.h"

namespace backend {
namespace {
// Turns the part of a request path after "/storage/" into a file on disk, and writes or reads it
// there. Storage asks FindFile for the place first, and a name without one ends in 403 before any
// access. A read that finds no plain file falls back to ReadMedia, which looks into an archive.
// Bundles named in server.newerBundles are changed in memory on their way out, and ListNewer
// changes the list in the same manner, so that sizes and digests agree with what is sent.
constexpr std::string_view kStorage = "/storage/", kBundles = "ryka/client_source/",
                           kMovie = "ryka/movie/movie.mp4";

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

// The same content as another file: a comment of one blank at the end of the archive.
std::string Newer(std::string bundle) {
  if (bundle.size() < 2) return bundle;
  // A zip archive without a comment ends in the comment's length, two bytes with the low one
  // first. Setting that to 1 makes the appended blank count as the comment, so this needs an
  // archive that has none yet.
  bundle[bundle.size() - 2] = 1;
  return bundle + ' ';
}

std::string Md5(const std::string& bytes) {
  uint8_t digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  EVP_Digest(bytes.data(), bytes.size(), digest, &length, EVP_md5(), nullptr);
  std::string text;
  // The high half comes first: the byte 0x3f becomes "3f".
  for (unsigned i = 0; i < length; ++i)
    for (const int half : {digest[i] >> 4, digest[i] & 15}) text += "0123456789abcdef"[half];
  return text;
}

// The list of the bundles, with the newer ones in it.
std::string ListNewer(const Server& server, const std::string& list) {
  // Ordered, so that the keys keep their places when the list is written again.
  auto json = nlohmann::ordered_json::parse(list);
  for (auto& entry : json["files"]) {
    const std::string name = entry["file"];
    if (!server.newerBundles.contains(name)) continue;
    const std::string bundle =
        Newer(engine::Files::Read(server.bundleFolder + "/" + name).value_or(""));
    entry["md5"] = Md5(bundle);
    entry["fileLength"] = bundle.size();
  }
  return json.dump();
}

// Every platform, version and channel gets the same bundles.
std::optional<std::string> FindFile(const Server& server, std::string_view name) {
  if (name == kMovie) return server.MoviePath();
  if (name.ends_with(".mp4")) return engine::Files::Join(server.MediaFolder(), name);
  if (!name.starts_with(kBundles)) return engine::Files::Join(server.folder + "/storage", name);
  name.remove_prefix(kBundles.size());
  // Drops three parts, so "a/b/c/Bundle.txt" leaves "Bundle.txt". With no slash left, size() - 1
  // is the smaller and the whole rest goes; for an empty name both values are the maximum, and
  // adding 1 wraps to 0.
  for (int i = 0; i < 3; ++i) name.remove_prefix(std::min(name.find('/'), name.size() - 1) + 1);
  return engine::Files::Join(server.bundleFolder, name);
}

// "ryka/article/clock.png" lies in the bundle of that name, which has no capitals.
std::optional<std::string> ReadMedia(const Server& server, std::string_view name) {
  std::string path(name.substr(0, name.rfind('.')));
  std::ranges::transform(path, path.begin(),
                         [](char c) { return c >= 'A' && c <= 'Z' ? c + ('a' - 'A') : c; });
  const auto bundle = engine::Files::Join(server.MediaFolder(), path);
  std::shared_ptr<const engine::Archive> archive;
  if (bundle && engine::Files::Exists(*bundle)) archive = engine::Archive::Open(*bundle);
  if (!archive || archive->Names().empty()) return {};
  const auto bytes = archive->Read(archive->Names()[0]);
  if (!bytes) return {};
  return std::string(bytes->view);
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
  if (!bytes) bytes = ReadMedia(server, name);
  if (!bytes) return {.status = 404};
  if (!server.newerBundles.empty() && name.starts_with(kBundles)) {
    // Folder and slash, which Join has put in front, come off again, because newerBundles holds
    // names within the folder.
    const std::string bundle = file->substr(server.bundleFolder.size() + 1);
    if (bundle == "Bundle.txt")
      bytes = ListNewer(server, *bytes);
    else if (server.newerBundles.contains(bundle))
      bytes = Newer(*bytes);
  }
  return {.body = std::move(*bytes), .type = TypeOf(name)};
}

const WebAnswers storageAnswers{{kStorage, Storage}};
}  // namespace
}  // namespace backend
