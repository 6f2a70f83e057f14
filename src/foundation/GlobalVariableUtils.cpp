/*
 * Puts the names of the data folders together anew at each call; nothing here creates a folder or
 * checks that it exists.
 */
#include "foundation/GlobalVariableUtils.h"

#include "engine/services/Files.h"
#include "foundation/Settings.h"

using engine::Files;

std::string GlobalVariableUtils::ConfigFolderPath() { return Files::DataFolder() + "/config/"; }
std::string GlobalVariableUtils::AssetBundleFolderPath() {
  return Files::DataFolder() + "/AssetBundle/Android/";
}
std::string GlobalVariableUtils::SpriteFolderPath() { return Files::DataFolder() + "/sprite/"; }
std::string GlobalVariableUtils::ArchiveFolderPath() { return Files::DataFolder() + "/archive/"; }
std::string GlobalVariableUtils::APKFolderPath() { return Files::DataFolder() + "/apk/"; }
std::string GlobalVariableUtils::AudioFolderPath() { return Files::DataFolder() + "/audio/"; }

std::string GlobalVariableUtils::StreamingAssetBundleFolderPath() {
  // Asked for at each call; it wins over the packaged folder unless it is empty. The slash is
  // added below, so the setting needs none.
  const std::string folder = Settings::Get("packagedFolder");
  return (folder.empty() ? Files::PackagedFolder() : folder) + "/";
}
