#pragma once
#include <string>

#include "ui/NodeManager.h"

// The base of full-screen pages; exactly one is current. Panels opened on it live and die with it.
class Page : public Component {
  COMPONENT(Page, Component)
 public:
  Optional<SceneObject> main;
  std::string resourceDirectory;

  virtual void RefreshAdaptUI() {}
  virtual void Init();
  virtual void Open();
  virtual void Close();
  // Whether the back key leaves the app, after a hint, where no panel is open.
  virtual bool IsWayOut() const { return false; }

  void InitData(BundleRef ab, std::string_view resourceDirectory);
  const BundleRef& GetSpriteAB() const { return spriteAB; }
  SpriteRef GetSpriteByDefaultAB(std::string_view spriteName);
  JsonData GetJsonData(std::string_view jsonName);
  SceneObject* OpenPrefab(std::string_view name, SceneObject* parent = nullptr);

  // From the page's own folder, else from the common one.
  template <class T>
  T* OpenNode(bool isAutoPlayEnter = true, bool isCloseLastNode = true, bool isAddToRecord = true) {
    T* node = NodeManager::OpenNode<T>(isAutoPlayEnter, isCloseLastNode, isAddToRecord,
                                       resourceDirectory + "/Prefab");
    return node ? node : NodeManager::OpenNode<T>();
  }
  template <class T>
  T* OpenFloatNode() {
    T* node = NodeManager::OpenFloatNode<T>(resourceDirectory + "/Prefab");
    return node ? node : NodeManager::OpenFloatNode<T>();
  }

 private:
  friend class PageManager;
  BundleRef spriteAB;
};
