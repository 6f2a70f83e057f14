#pragma once
#include "ui/Page.h"

class UserInfoModel;

// Stands in for the main page until there is one: who is signed in, the games, and the way out.
class WelcomePage : public Page {
  COMPONENT(WelcomePage, Page)
 public:
  Ref<Image> head;
  Ref<Text> nickTxt, idTxt;
  // For visitors only.
  Ref<SceneObject> btnBindPhone;
  Ref<SceneObject> btnExit;
  // The list of games, and what each of them is copied from.
  Ref<SceneObject> games, game;

  void Init() override;
  void Refresh(UserInfoModel& user);

 private:
  void ListGames();
};
