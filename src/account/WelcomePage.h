#pragma once
#include "ui/Page.h"

class UserInfoModel;

// Stands in for the main page until there is one: who is signed in, and the way out.
class WelcomePage : public Page {
  COMPONENT(WelcomePage, Page)
 public:
  Ref<Image> head;
  Ref<Text> nickTxt, idTxt;
  // For visitors only.
  Ref<SceneObject> btnBindPhone;
  Ref<SceneObject> btnExit;

  void Init() override;
  void Refresh(UserInfoModel& user);
};
