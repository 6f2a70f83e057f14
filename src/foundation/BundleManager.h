#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/Engine.h"
#include "engine/services/Archive.h"
#include "foundation/JsonData.h"

// An open bundle: the pictures of one sheet, or a font. Pictures stay alive without it.
class Bundle;
using BundleRef = std::shared_ptr<Bundle>;

// Finds the right copy of a resource bundle (the downloaded one, then the packaged one) and hands
// out what is inside. Everything missing is none. Templates get their pictures, texts and parts
// here, too.
class BundleManager : public Component {
  COMPONENT(BundleManager, Component)
 public:
  MANAGER(BundleManager)

  // The asset's bytes: a text, a sound, a font, a script.
  std::string GetBundleFile(std::string_view relativePath);
  // The same without a copy, for what is large and stored unpacked.
  std::optional<Bytes> GetBundleBytes(std::string_view relativePath);
  std::string GetCommonJson(std::string_view jsonName, std::string_view diretoryPath);
  JsonData GetCommonJsonData(std::string_view jsonName, std::string_view diretoryPath);
  // The bytes of a clip; "CommonResources" serves what the directory lacks.
  std::string GetAudioClip(std::string_view soundName, std::string_view soundType,
                           std::string_view directoryPath);
  BundleRef GetBundle(std::string_view bundlePath);
  BundleRef GetSpriteBundle(std::string_view filePath, std::string_view directoryPath);
  SpriteRef GetSprite(std::string_view spriteName, const BundleRef& spriteBundle);
  // The same for a picture that has to be there: the log tells that nobody has it.
  SpriteRef NeedSprite(std::string_view spriteName, const BundleRef& spriteBundle,
                       const SceneObject& where);
  // "Common/Button/close": a sheet of the common resources and the picture's name. Any other sheet
  // by its whole path: "Game9/Sprite/Board/tile".
  SpriteRef GetSprite(std::string_view path);
  std::vector<SpriteRef> GetSprites(const BundleRef& spriteBundle, bool isUnload = false);
  // The frames "name_1", "name_2" … in order.
  std::vector<SpriteRef> GetAnimationSprites(std::string_view name, const BundleRef& spriteBundle);
  SceneObject* GetGameObject(std::string_view name, std::string_view directoryPath,
                             SceneObject* parent = nullptr);
  SceneObject* GetGameObjectByUI(std::string_view path, SceneObject* parent = nullptr);

  // Packaged bundles that could not be read, now or in an earlier run, by their names in the list:
  // the check for updates fetches them anew.
  std::set<std::string> Damaged();
  // For the next start; none once they have been fetched.
  static void RememberDamaged(const std::set<std::string>& names);

  // Fonts and the style sheet: before the first page, and again when an update has brought others.
  void LoadFace();

  void OnWake() override;
  void OnDestroy() override;

 private:
  // Opens the downloaded copy, then the packaged one, until `use` has got what it wants.
  void EachCopy(const std::string& path,
                const std::function<bool(const std::shared_ptr<const Archive>&)>& use);
  std::shared_ptr<const Archive> OpenArchive(const std::string& file);

  std::unordered_map<std::string, std::weak_ptr<Bundle>> open_;
  // Archives by their files. The ones that were read last stay open: a panel asks for the same few
  // again and again.
  struct Recent {
    std::shared_ptr<const Archive> archive;
    uint64_t lastUse = 0;
  };
  std::unordered_map<std::string, Recent> recent_;
  uint64_t uses_ = 0;
};
