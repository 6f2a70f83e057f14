#pragma once
#include "engine/controls/Toggle.h"
#include "net/protocol/common.pb.h"
#include "ui/PopUp.h"

// A window of the profile editor: man or woman. `Prefab/Account/SexSelectPanl` is its template.
class SexSelectPanl : public PopUp {
  COMPONENT(SexSelectPanl, PopUp)
 public:
  Ref<SceneObject> confirmBtn;
  Ref<Toggle> toggleMan, toggleWomen;
  // Once the window has closed with a choice.
  Callback<wire::SEX> chosen;

  void OnStart() override;

 protected:
  void Closed() override;

 private:
  void Choose(Toggle& toggle, wire::SEX value);

  wire::SEX sex_ = wire::DEFAULT;
  bool isConfirmed_ = false;
};
