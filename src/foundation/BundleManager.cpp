/*
 * Turns relative resource names into bytes, JSON, bundles and pictures. A request is lower-cased,
 * then EachCopy() tries the downloaded and the packaged file through OpenArchive(), which keeps
 * recently used archives open. Bundles are remembered only weakly, so they live as long as
 * somebody holds them or one of their pictures. OnWake() connects the templates to these lookups,
 * and LoadFace() empties both caches before it reads fonts and styles anew.
 */
#include "foundation/BundleManager.h"

#include <algorithm>
#include <charconv>
#include <filesystem>

#include "engine/Words.h"
#include "engine/services/Files.h"
#include "engine/services/Preferences.h"
#include "engine/template/Assets.h"
#include "engine/text/FontLibrary.h"
#include "foundation/Bundle.h"
#include "foundation/EternalGameObject.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/MultilingualManager.h"

// GetSprite is overloaded, so its entries name the parameter types.
EXPOSE(BundleManager, Instance, GetCommonJson, GetCommonJsonData, GetGameObject, GetGameObjectByUI,
       GetBundleFile, GetBundle, GetSpriteBundle, (GetSprite, std::string_view),
       (GetSprite, std::string_view, const BundleRef&), GetAnimationSprites)

namespace {

std::string Join(std::string_view first, std::string_view between, std::string_view last) {
  return std::string(first).append(between).append(last);
}

constexpr size_t kMostRecent = 64;
constexpr const char* kDamagedKey = "damagedBundles";

}  // namespace

void BundleManager::OnWake() {
  Assets& assets = Assets::Current();
  // These hooks hold a bare pointer to the manager; OnDestroy() has to take them away again.
  assets.sprite = [this](std::string_view path) { return GetSprite(path); };
  assets.text = [](std::string_view id) { return MultilingualManager::GetTextDescribeFromId(id); };
  assets.templateSource = [this](std::string_view path) { return GetBundleFile(path); };
}

void BundleManager::OnDestroy() {
  // Damaged() includes what was remembered earlier, so names pile up over the runs until
  // RememberDamaged() is called with a smaller set.
  RememberDamaged(Damaged());
  Assets::Current() = {};
}

std::shared_ptr<const Archive> BundleManager::OpenArchive(const std::string& file) {
  const auto known = recent_.find(file);
  if (known != recent_.end() && known->second.archive->IsCurrent()) {
    known->second.lastUse = ++uses_;
    return known->second.archive;
  }
  // The file has an archive here that is no longer current: drop it, so that it neither is served
  // nor takes a place among the recent ones.
  if (known != recent_.end()) recent_.erase(known);
  // A panel's own folder has the name that its bundle would have.
  std::error_code error;
  auto archive = std::filesystem::is_regular_file(file, error) ? Archive::Open(file) : nullptr;
  if (!archive) return nullptr;
  // At the limit the entry with the smallest use count goes. Its archive stays open for those who
  // still share it.
  if (recent_.size() == kMostRecent)
    recent_.erase(std::min_element(
        recent_.begin(), recent_.end(),
        [](const auto& a, const auto& b) { return a.second.lastUse < b.second.lastUse; }));
  recent_[file] = {archive, ++uses_};
  return archive;
}

void BundleManager::EachCopy(
    const std::string& path,
    const std::function<bool(const std::shared_ptr<const Archive>&)>& use) {
  const std::string folders[] = {GlobalVariableUtils::AssetBundleFolderPath(),
                                 GlobalVariableUtils::StreamingAssetBundleFolderPath()};
  // A local version skips the downloaded folder and sees the packaged copies alone.
  for (size_t i = EternalGameObject::isLocalVersion ? 1 : 0; i < 2; ++i) {
    if (!Files::Join(folders[i], path)) return;  // would lie outside
    // If `use` returns false, the next copy gets its turn, so a downloaded archive that lacks an
    // entry does not hide the packaged one.
    if (const auto archive = OpenArchive(folders[i] + path); archive && use(archive)) return;
  }
}

std::set<std::string> BundleManager::Damaged() {
  std::set<std::string> names;
  const std::string folder = GlobalVariableUtils::StreamingAssetBundleFolderPath();
  for (const std::string& path : Archive::Broken())
    if (path.starts_with(folder)) names.insert(path.substr(folder.size()));
  // Fonts are too large to be checked, but nobody can go on without letters.
  if (!FontLibrary::Find("Regular")) names.insert("font/regular");
  for (std::string& name : Words(Preferences::GetText(kDamagedKey), "\n"))
    names.insert(std::move(name));
  return names;
}

void BundleManager::RememberDamaged(const std::set<std::string>& names) {
  std::string list;
  // One name to a line, which is how Damaged() splits the text again.
  for (const std::string& name : names) list += name + "\n";
  if (list.empty())
    Preferences::Delete(kDamagedKey);
  else
    Preferences::SetText(kDamagedKey, list);
}

void BundleManager::LoadFace() {
  // Both caches have to be empty before the first read below, or it could be answered from
  // archives opened before an update.
  open_.clear();  // whoever still shows an older sheet keeps it
  recent_.clear();
  for (const char* name : {"Regular", "Bold", "Foreign", "ForeignBold", "Emoji", "jdzytj",
                           "NumFont", "ariblk", "Akrobat-Black"})
    if (const auto font = GetBundleBytes(Join("Font/", "", name)))
      FontLibrary::Add(name, font->view, font->owner);
  Template::ForgetAll();
  Template::LoadStyles(GetBundleFile("Style"));
}

std::optional<Bytes> BundleManager::GetBundleBytes(std::string_view relativePath) {
  const std::string path = LowerCase(relativePath);
  if (path.empty() || path.ends_with('/')) return {};  // a sound without a name, say
  // For "Game9/Config/Level" the file is "game9/config/level" and the entry must start with
  // "level.", whatever its extension. The dot keeps "level2.json" out. Without a slash, rfind()
  // gives npos, and npos + 1 is 0: the whole path is the name.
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
  // An absent asset and an empty one look alike here; GetBundleBytes() tells them apart.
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
  // Begins with a slash, so both folder names below are joined to it without one. For "Hit",
  // "Game" and "Game9" the first try is "Game9/Audio/Game/Hit", the second the same path under the
  // common resources. A clip of no bytes counts as lacking.
  const std::string path = "/Audio/" + Join(soundType, "/", soundName);
  std::string clip = GetBundleFile(Join(directoryPath, "", path));
  return clip.empty() ? GetBundleFile(GlobalVariableUtils::CommonResourcesFolderName + path) : clip;
}

BundleRef BundleManager::GetBundle(std::string_view bundlePath) {
  const std::string path = LowerCase(bundlePath);
  // Creates an entry if there is none, which is why a failed search erases it below. The reference
  // stays valid meanwhile, as nothing in between changes this map.
  auto& known = open_[path];
  BundleRef bundle = known.lock();
  if (bundle) return bundle;
  EachCopy(path, [&](const std::shared_ptr<const Archive>& archive) {
    bundle = std::make_shared<Bundle>(archive, path);
    // The first copy that opens is taken, whatever it contains.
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

SpriteRef BundleManager::NeedSprite(std::string_view spriteName, const BundleRef& spriteBundle,
                                    const SceneObject& where) {
  SpriteRef found = GetSprite(spriteName, spriteBundle);
  // An empty name means that no picture is wanted, so it is not logged.
  if (!found && !spriteName.empty())
    Log::WarnOnce("there is no picture " + std::string(spriteName), where.Path());
  return found;
}

SpriteRef BundleManager::GetSprite(std::string_view path) {
  const size_t slash = path.rfind('/');
  if (slash == path.npos) return nullptr;
  const std::string_view sheet = path.substr(0, slash), name = path.substr(slash + 1);
  // "Game9/Sprite/Board/tile" is split into the bundle "Game9/Sprite/Board" and the name "tile".
  // "Common/Button/close" has no "/sprite/" in its sheet, so that part is looked up below the
  // common Sprite folder. The bundle is let go on return, but the picture keeps it alive.
  if (LowerCase(sheet).find("/sprite/") != sheet.npos) return GetSprite(name, GetBundle(sheet));
  return GetSprite(name, GetSpriteBundle(sheet, GlobalVariableUtils::CommonResourcesFolderName));
}

std::vector<SpriteRef> BundleManager::GetSprites(const BundleRef& spriteBundle, bool) {
  std::vector<SpriteRef> sprites;
  // The order is that of the names as text, so "run_10" comes before "run_2";
  // GetAnimationSprites() sorts by number.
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
        // All before the last underscore must equal the animation: for "run", "run_2" is a frame
        // and "run_fast_2" is not.
        if (line == spriteName.npos || spriteName.compare(0, line, animation) != 0) continue;
        const char* const end = spriteName.data() + spriteName.size();
        // Digits must reach to the end of the name, which drops "run_2b".
        if (std::from_chars(spriteName.data() + line + 1, end, number).ptr != end) continue;
      }
      frames.emplace_back(number, std::move(sprite));
    }
  // Stable, so that frames of equal number, such as "run_01" and "run_1", keep the order of their
  // names.
  std::stable_sort(frames.begin(), frames.end(),
                   [](const auto& a, const auto& b) { return a.first < b.first; });
  std::vector<SpriteRef> sprites;
  for (auto& [number, sprite] : frames) sprites.push_back(std::move(sprite));
  return sprites;
}

SceneObject* BundleManager::GetGameObject(std::string_view name, std::string_view directoryPath,
                                          SceneObject* parent) {
  // "Tile" in "Game9" becomes the template path "Prefab/Game9/Tile".
  return GetGameObjectByUI("Prefab/" + Join(directoryPath, "/", name), parent);
}

SceneObject* BundleManager::GetGameObjectByUI(std::string_view path, SceneObject* parent) {
  return Template::Create(path, parent);
}
