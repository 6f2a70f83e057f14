/*
 * Offers levels of education as toggles and reports the chosen id after the window has closed,
 * provided it was confirmed.
 */
#include "account/EducationPanl.h"

#include <cstdlib>
#include <utility>

#include "account/UserInfoModel.h"
#include "engine/controls/Toggle.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"

EXPOSE(EducationPanl, confirmBtn, selectEducationParent, chosen)

void EducationPanl::OnStart() {
  HOTFIX();
  PopUp::OnStart();
  educationId_ = UserInfoModel::Instance().education;
  for (Toggle* toggle : selectEducationParent->GetAllBelow<Toggle>()) {
    const int id = std::atoi(toggle->Name().c_str());
    // Set before the listener is added, so the initial state doesn't run it.
    toggle->SetOn(id == educationId_);
    toggle->onChanged.Add(this, [this, toggle, id](bool isOn) {
      // A toggle going off is ignored, or it could wipe the new choice.
      if (isOn) educationId_ = id;
      RuntimeTool::TogSelectAnim(*toggle);
    });
  }
  PointerListener::Get(confirmBtn)->onClick.Add(this, [this] {
    isConfirmed_ = true;
    Close();
  });
}

void EducationPanl::Closed() {
  HOTFIX();
  // The flag is reset here, so a later closing without confirmation reports nothing.
  if (std::exchange(isConfirmed_, false) && educationId_) chosen(educationId_);
}
