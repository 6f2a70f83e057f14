#include "ui/PageManager.h"

namespace {

// The main page without anything on it.
class MainPage : public Page {
  COMPONENT(MainPage, Page)
 public:
  static void OpenMainPage(int tabIndex) { PageManager::Instance().OpenPage<MainPage>(); }
};
EXPOSE(MainPage, OpenMainPage)

}  // namespace
