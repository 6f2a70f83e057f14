#pragma once
#include <string>

// The folders of downloaded and packaged data. They end in "/".
class GlobalVariableUtils {
 public:
  static std::string ConfigFolderPath();
  static std::string AssetBundleFolderPath();
  static std::string SpriteFolderPath();
  static std::string ArchiveFolderPath();
  static std::string APKFolderPath();
  static std::string AudioFolderPath();
  // What came with the program; the setting "packagedFolder" may name another place.
  static std::string StreamingAssetBundleFolderPath();

  static constexpr const char* AudioBtnClick = "BtnClick";
  static constexpr const char* CommonResourcesFolderName = "CommonResources";
};
