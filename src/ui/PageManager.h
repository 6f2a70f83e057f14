#pragma once
#include <string>
#include <vector>

#include "ui/Page.h"

// Holds the current page and the way back. Pages and panels hang under its object, the current page
// first, so that panels that outlive their page stay above it.
class PageManager : public Component {
  COMPONENT(PageManager, Component)
 public:
  static PageManager& Instance();
  static constexpr const char* DefaultPageDirectoryPath = "UIResources/Page";

  Ref<Page> currentPage;
  static std::vector<std::string> pageHistory;

  template <class T>
  T* OpenPage() {
    return dynamic_cast<T*>(OpenPageAc(T::typeInfo.name));
  }
  Page* OpenPage(std::string_view pageName) { return OpenPageAc(pageName); }
  Page* OpenPageAc(std::string_view pagePath);
  Page* CreatePage(std::string_view pagePath);
  void OpenLastPage();
  // An active one only.
  template <class T>
  T* GetPage() {
    for (T* page : Host().template GetAllBelow<T>())
      if (page->IsActive()) return page;
    return nullptr;
  }
  void DestroyCurrentPage(std::string_view newPageName);
  void DestroyPage(Page* page);
  void RefreshHistory(std::string_view type);

  // "BattleGame/BattleGame1Page" is named "BattleGame1Page".
  static std::string NameOf(std::string_view path);
  // From the template at `path`, or from the folder there, which then brings pictures of its own.
  // The object fills `parent`; null, with a log line, when there is neither.
  static SceneObject* Instantiate(const std::string& path, SceneObject* parent, BundleRef& sprites);
  // The panel or page on a new object. A template that names no such class gets the one, perhaps a
  // script's, that is called like the template.
  template <class T>
  static T* FindOrAdd(SceneObject& object) {
    if (T* found = object.Get<T>()) return found;
    const TypeInfo* type = TypeInfo::ByName(object.Name());
    const bool fits = type && type->create && type->Is(T::typeInfo);
    return fits ? static_cast<T*>(object.Add(*type)) : nullptr;
  }

  void OnWake() override;
  void OnFrame() override;
  void OnDestroy() override;

 private:
  friend class Node;
  Routine ShowBarsOf(Ref<Node> node);
  Routine TellPanelOnTop();
};
