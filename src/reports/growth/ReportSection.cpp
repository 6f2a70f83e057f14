#include "reports/growth/ReportSection.h"

#include "account/UserInfoModel.h"
#include "foundation/EternalGameObject.h"
#include "ui/Node.h"
#include "ui/UIEvents.h"

EXPOSE(ReportSection, userId)

bool ReportSection::IsOwn() const {
  return userId.empty() || userId == UserInfoModel::Instance().userId;
}

// Whoever has made it can say before its first frame whose report it is.
void ReportSection::OnStart() {
  isStarted_ = true;
  EternalGameObject::Instance().onApplicationFocusListener.Add(this, [this](bool isFocus) {
    if (isFocus && IsActive()) Ask();
  });
  // Something above may have changed the values: a game.
  UIEvents::panelOnTopAgain.Add(this, [this](Node& top) {
    if (IsActive() && Host().IsInside(top.Host())) Ask();
  });
  Ask();
}

void ReportSection::OnEnable() {
  if (isStarted_) Ask();
}

void ReportSection::Changed() {
  if (std::exchange(shown_, userId) == userId || !isStarted_) return;
  isFilled_ = false;
  Ask();
}

void ReportSection::AskAgain(const wire::CommonResult_S2C* refusal) {
  if (refusal)
    Refused();
  else if (IsActive())
    Ask();
}
