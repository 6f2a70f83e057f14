/*
 * Decides for each file in the server's list whether the app's own copy will do, a downloaded one,
 * or neither, and collects those of the last kind to be fetched. The packaged copy is tried first,
 * then the download. After the list has been gone through, downloads it doesn't name are deleted.
 * Run reports deletions in isChanged, so that the caller can renew what was loaded before.
 */
#include "startup/ResourceCheck.h"

#include <filesystem>
#include <unordered_map>

#include "engine/services/Files.h"
#include "foundation/ConstantUtils.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"

namespace fs = std::filesystem;

namespace {

// The list comes from outside: its names must be plain ones below the folder.
bool IsPlainName(const std::string& name) {
  // "a/../b" normalizes to "b" and so fails; "a/" and "." are normal already and need tests of
  // their own.
  return Files::Join("", name) && name.find('\\') == name.npos && !name.ends_with('/') &&
         fs::path(name).lexically_normal() == name && name != ".";
}

}  // namespace

ResourceCheck::ResourceCheck(std::string baseUrl, std::set<std::string> damaged)
    : baseUrl_(std::move(baseUrl)),
      downloads_(GlobalVariableUtils::AssetBundleFolderPath()),
      package_(GlobalVariableUtils::StreamingAssetBundleFolderPath()),
      damaged_(std::move(damaged)) {}

ResourceCheck::Result ResourceCheck::Run(const JsonData& manifest) const {
  std::unordered_map<std::string, std::string> packaged;
  const JsonData own =
      JsonData::Parse(Files::Read(package_ + ConstantUtils::BundleInfoConfigName).value_or(""));
  for (const JsonData& entry : own["files"])
    packaged[entry.TryGetString("file")] = entry.TryGetString("md5");

  Result result{.version = manifest.TryGetString("version")};
  std::set<std::string> listed;
  for (const JsonData& entry : manifest["files"]) {
    const std::string name = entry.TryGetString("file"), md5 = entry.TryGetString("md5");
    if (!IsPlainName(name)) {
      LogUtils::LogError("No file of ours: " + name);
      continue;
    }
    // Listed whatever the checks below find, so that an outdated download isn't deleted as
    // obsolete.
    listed.insert(name);
    const std::string path = downloads_ + name;
    const bool isDownloaded = Files::Exists(path);
    const auto found = packaged.find(name);
    // The digest in the app's own list is taken without hashing the file, which saves time; the
    // file itself is read only if a download lies beside it or it was reported as damaged.
    bool isPackaged = found != packaged.end() && !md5.empty() && found->second == md5;
    // A download may have taken the place of a damaged file.
    if (isPackaged && (isDownloaded || damaged_.contains(name)))
      isPackaged = MiscUtils::GetMD5HashFromFile(package_ + name) == md5;
    if (isPackaged) {
      if (isDownloaded) result.isChanged |= Files::Delete(path);
      continue;
    }
    // Without a digest in the list no download can be confirmed, so the file is fetched again.
    if (isDownloaded && !md5.empty() && MiscUtils::GetMD5HashFromFile(path) == md5) continue;
    // An unknown length stays -1 in the entry but adds 0 to the total.
    const int64_t length = entry.TryGetLong("fileLength", -1);
    result.missing.push_back({.Url = baseUrl_ + name, .Path = path, .Length = length, .Md5 = md5});
    result.bytes += std::max<int64_t>(length, 0);
  }
  result.isChanged |= DeleteObsoleteFiles(downloads_, listed);
  return result;
}

bool ResourceCheck::DeleteObsoleteFiles(const std::string& folder,
                                        const std::set<std::string>& listed) {
  // Only deleted files count, not folders. An error ends the clearing, yet what was deleted before
  // it is still reported.
  bool isChanged = false;
  try {
    if (!fs::exists(folder)) return false;
    std::vector<fs::path> files, folders;
    // Everything is collected before anything is removed, so the tree doesn't change during the
    // walk. A link to a folder is treated as a file: the link goes, its target stays.
    for (const auto& entry : fs::recursive_directory_iterator(folder))
      (entry.is_directory() && !entry.is_symlink() ? folders : files).push_back(entry.path());
    for (const fs::path& file : files)
      if (!listed.contains(file.lexically_relative(folder).generic_string()))
        isChanged |= fs::remove(file);
    // What lies deeper was found later.
    for (auto each = folders.rbegin(); each != folders.rend(); ++each)
      if (fs::is_empty(*each)) fs::remove(*each);
  } catch (const fs::filesystem_error& failure) {
    LogUtils::LogError(std::string("删除失效文件失败 ") + failure.what());
  }
  return isChanged;
}
