#pragma once
#include "ui/PopUp.h"

// A window of the profile editor: how far the user went to school. A level is the id of its name,
// and its toggle is called by that. `Prefab/Account/EducationPanl` is its template.
class EducationPanl : public PopUp {
  COMPONENT(EducationPanl, PopUp)
 public:
  Ref<SceneObject> confirmBtn;
  // Holds the toggles.
  Ref<SceneObject> selectEducationParent;
  // Once the window has closed with a choice.
  Callback<int> chosen;

  void OnStart() override;

 protected:
  void Closed() override;

 private:
  int educationId_ = 0;
  bool isConfirmed_ = false;
};
