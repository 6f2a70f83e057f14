#include "foundation/BundleManager.h"

#include <algorithm>
#include <charconv>

#include "engine/Words.h"
#include "engine/services/Files.h"
#include "engine/template/Assets.h"
#include "engine/text/FontLibrary.h"
#include "foundation/Bundle.h"
#include "foundation/EternalGameObject.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/MultilingualManager.h"

EXPOSE(BundleManager, Instance, GetCommonJson, GetCommonJsonData, GetGameObject, GetGameObjectByUI)

namespace {

std::string Join(std::string_view first, std::string_view between, std::string_view last) {
  return std::string(first).append(between).append(last);
}

// Opens the downloaded copy, then the packaged one, until `use` has got what it wants.
template <class Use>
void EachCopy(const std::string& path, Use use) {
  const std::string folders[] = {GlobalVariableUtils::AssetBundleFolderPath(),
                                 GlobalVariableUtils::StreamingAssetBundleFolderPath()};
  for (size_t i = EternalGameObject::isLocalVersion ? 1 : 0; i < 2; ++i) {
    if (!Files::Join(folders[i], path)) return;  // would lie outside
    const std::string file = folders[i] + path;
    if (!Files::Exists(file)) continue;
    if (const auto archive = Archive::Open(file); archive && use(archive)) return;
  }
}

}  // namespace

void BundleManager::OnWake() {
  Assets& assets = Assets::Current();
  assets.sprite = [this](std::string_view path) { return GetSprite(path); };
  assets.text = [](std::string_view id) { return MultilingualManager::GetTextDescribeFromId(id); };
  assets.templateSource = [this](std::string_view path) { return GetBundleFile(path); };
}

void BundleManager::OnDestroy() { Assets::Current() = {}; }

void BundleManager::LoadFace() {
  open_.clear();  // whoever still shows an older sheet keeps it
  for (const char* name :
       {"Regular", "Bold", "Emoji", "jdzytj", "NumFont", "ariblk", "Akrobat-Black"})
    if (const auto font = GetBundleBytes(Join("Font/", "", name)))
      FontLibrary::Add(name, font->view, font->owner);
  Template::ForgetAll();
  Template::LoadStyles(GetBundleFile("Style"));
}

std::optional<Bytes> BundleManager::GetBundleBytes(std::string_view relativePath) {
  const std::string path = LowerCase(relativePath);
  if (path.empty() || path.ends_with('/')) return {};  // a sound without a name, say
  const std::string name = path.substr(path.rfind('/') + 1) + ".";
  std::optional<Bytes> bytes;
  EachCopy(path, [&](const std::shared_ptr<const Archive>& archive) {
    for (const std::string& entry : archive->Names())
      if (entry.starts_with(name)) bytes = archive->Read(entry);
    return bytes.has_value();
  });
  return bytes;
}

std::string BundleManager::GetBundleFile(std::string_view relativePath) {
  const auto bytes = GetBundleBytes(relativePath);
  return bytes ? std::string(bytes->view) : std::string();
}

std::string BundleManager::GetCommonJson(std::string_view jsonName, std::string_view diretoryPath) {
  return GetBundleFile(Join(diretoryPath, "/Config/", jsonName));
}

JsonData BundleManager::GetCommonJsonData(std::string_view jsonName,
                                          std::string_view diretoryPath) {
  const auto bytes = GetBundleBytes(Join(diretoryPath, "/Config/", jsonName));
  return bytes ? JsonData::Parse(bytes->view) : JsonData();
}

std::string BundleManager::GetAudioClip(std::string_view soundName, std::string_view soundType,
                                        std::string_view directoryPath) {
  const std::string path = "/Audio/" + Join(soundType, "/", soundName);
  std::string clip = GetBundleFile(Join(directoryPath, "", path));
  return clip.empty() ? GetBundleFile(GlobalVariableUtils::CommonResourcesFolderName + path) : clip;
}

BundleRef BundleManager::GetBundle(std::string_view bundlePath) {
  const std::string path = LowerCase(bundlePath);
  auto& known = open_[path];
  BundleRef bundle = known.lock();
  if (bundle) return bundle;
  EachCopy(path, [&](const std::shared_ptr<const Archive>& archive) {
    bundle = std::make_shared<Bundle>(archive, path);
    return true;
  });
  if (bundle)
    known = bundle;
  else
    open_.erase(path);
  return bundle;
}

BundleRef BundleManager::GetSpriteBundle(std::string_view filePath,
                                         std::string_view directoryPath) {
  return GetBundle(Join(directoryPath, "/Sprite/", filePath));
}

SpriteRef BundleManager::GetSprite(std::string_view spriteName, const BundleRef& spriteBundle) {
  return spriteBundle ? spriteBundle->Find(spriteName) : nullptr;
}

SpriteRef BundleManager::GetSprite(std::string_view path) {
  const size_t slash = path.rfind('/');
  if (slash == path.npos) return nullptr;
  const std::string_view sheet = path.substr(0, slash), name = path.substr(slash + 1);
  if (LowerCase(sheet).find("/sprite/") != sheet.npos) return GetSprite(name, GetBundle(sheet));
  return GetSprite(name, GetSpriteBundle(sheet, GlobalVariableUtils::CommonResourcesFolderName));
}

std::vector<SpriteRef> BundleManager::GetSprites(const BundleRef& spriteBundle, bool) {
  std::vector<SpriteRef> sprites;
  if (spriteBundle)
    for (auto& [name, sprite] : spriteBundle->All()) sprites.push_back(std::move(sprite));
  return sprites;
}

std::vector<SpriteRef> BundleManager::GetAnimationSprites(std::string_view name,
                                                          const BundleRef& spriteBundle) {
  const std::string animation = LowerCase(name);
  std::vector<std::pair<int, SpriteRef>> frames;
  if (spriteBundle)
    for (auto& [spriteName, sprite] : spriteBundle->All()) {
      // A picture named like the animation itself comes first.
      int number = -1;
      if (spriteName != animation) {
        const size_t line = spriteName.rfind('_');
        if (line == spriteName.npos || spriteName.compare(0, line, animation) != 0) continue;
        const char* const end = spriteName.data() + spriteName.size();
        if (std::from_chars(spriteName.data() + line + 1, end, number).ptr != end) continue;
      }
      frames.emplace_back(number, std::move(sprite));
    }
  std::stable_sort(frames.begin(), frames.end(),
                   [](const auto& a, const auto& b) { return a.first < b.first; });
  std::vector<SpriteRef> sprites;
  for (auto& [number, sprite] : frames) sprites.push_back(std::move(sprite));
  return sprites;
}

SceneObject* BundleManager::GetGameObject(std::string_view name, std::string_view directoryPath,
                                          SceneObject* parent) {
  return GetGameObjectByUI("Prefab/" + Join(directoryPath, "/", name), parent);
}

SceneObject* BundleManager::GetGameObjectByUI(std::string_view path, SceneObject* parent) {
  return Template::Create(path, parent);
}
