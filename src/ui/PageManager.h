#pragma once
#include <string>
#include <vector>

#include "ui/Page.h"

// Holds the current page and the way back. All that the framework shows hangs under its object.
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
};
