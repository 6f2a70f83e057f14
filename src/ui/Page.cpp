/*
 * Shows and hides a page and loads what belongs to it from paths under resourceDirectory, which
 * InitData sets together with the sprite bundle and the object's name. Init leaves the page hidden
 * until Open; Close only hides it again and destroys nothing.
 */
#include "ui/Page.h"

#include "foundation/LogUtils.h"
#include "ui/PageManager.h"
#include "ui/TipManager.h"
#include "ui/UIEvents.h"

EXPOSE(Page, main, resourceDirectory, RefreshAdaptUI, Init, Open, Close, GetSpriteByDefaultAB,
       GetJsonData, (OpenPrefab, std::string_view), (OpenPrefab, std::string_view, SceneObject*))

void Page::Init() {
  RefreshAdaptUI();
  SetActive(false);
  LogUtils::Log(Name() + "：Init");
}

void Page::Open() {
  TipManager::CloseAllTip();
  SetActive(true);
  UIEvents::opened(Name());
  LogUtils::Log(Name() + "：Open");
}

void Page::Close() {
  SetActive(false);
  // Comes after the hiding, so that listeners find the page inactive already.
  UIEvents::pageClosed(*this);
  LogUtils::Log(Name() + "：Close");
}

void Page::InitData(BundleRef ab, std::string_view directory) {
  resourceDirectory = directory;
  spriteAB = std::move(ab);
  Host().SetName(PageManager::NameOf(directory));
}

SpriteRef Page::GetSpriteByDefaultAB(std::string_view spriteName) {
  return BundleManager::Instance().NeedSprite(spriteName, spriteAB, Host());
}

JsonData Page::GetJsonData(std::string_view jsonName) {
  return BundleManager::Instance().GetCommonJsonData(jsonName, resourceDirectory);
}

// With a resourceDirectory of "Pages/Home" the name "Row" leads to Pages/Home/Prefab/Row.
SceneObject* Page::OpenPrefab(std::string_view name, SceneObject* parent) {
  return BundleManager::Instance().GetGameObjectByUI(
      resourceDirectory + "/Prefab/" + std::string(name), parent);
}
