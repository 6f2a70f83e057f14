/*
 * Lets the user pick man or woman and hands the pick to `chosen` once the window has closed. The
 * toggles change sex_ and the button sets isConfirmed_; Closed reads both, so leaving without the
 * button reports nothing.
 */
#include "account/SexSelectPanl.h"

#include <utility>

#include "account/UserInfoModel.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"

EXPOSE(SexSelectPanl, confirmBtn, toggleMan, toggleWomen, chosen, Choose)

void SexSelectPanl::OnStart() {
  HOTFIX();
  PopUp::OnStart();
  sex_ = UserInfoModel::Instance().sex;
  toggleMan->SetOn(sex_ == wire::MALE);
  toggleWomen->SetOn(sex_ == wire::FEMALE);
  // The listeners are added after the toggles were set, so showing the present sex doesn't set off
  // the animation.
  Choose(*toggleMan, wire::MALE);
  Choose(*toggleWomen, wire::FEMALE);
  PointerListener::Get(confirmBtn)->onClick.Add(this, [this] {
    isConfirmed_ = true;
    Close();
  });
}

void SexSelectPanl::Choose(Toggle& toggle, wire::SEX value) {
  HOTFIX(toggle, value);
  toggle.onChanged.Add(this, [this, &toggle, value](bool isOn) {
    if (isOn) sex_ = value;
    RuntimeTool::TogSelectAnim(toggle);
  });
}

void SexSelectPanl::Closed() {
  HOTFIX();
  if (std::exchange(isConfirmed_, false)) chosen(sex_);
}
