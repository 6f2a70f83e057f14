#pragma once
#include "ui/Page.h"

// Where the user can be brought, by numbers that other rooms, scripts and the server know.
enum class HomePlace {
  Train = 1,
  GameList = 2,
  Growth = 3,
  Plan = 4,        // today's games, asked anew
  PlanResult = 5,  // the last of them is done
  My = 6,
  Match = 7,
  Discover = 8,
  Programmes = 9
};

// The page that a signed-in user lands on, and returns to from everywhere:
//
//   MainPage::OpenMainPage(HomePlace::My);             // within this room
//   NodeManager::Open("MainPage.OpenMainPage", 6);     // from any other
class MainPage : public Page {
  COMPONENT(MainPage, Page)
 public:
  static void OpenMainPage(int tabIndex);
  static void OpenMainPage(HomePlace place) { OpenMainPage(static_cast<int>(place)); }
  // A new object from a template of the page's own folder.
  static SceneObject* GetPanl(std::string_view name);
  void Close() override;
};
