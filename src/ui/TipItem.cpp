#include "ui/TipItem.h"

#include "foundation/MultilingualManager.h"
#include "ui/PointerListener.h"
#include "ui/UIUtils.h"

EXPOSE(TipItem, describeTxt, background, btnSure, btnCancel, btnClose, tipType, waitTime,
       sureAction, cancelAction, Init, NameSure, NameCancel, Close, Hide)

namespace {
constexpr float kFadeTime = 0.12f;
}

void TipItem::OnStart() {
  const auto close = [this] { Close(true); };
  if (tipType == TipType::SimpleTip) PointerListener::SetClick(background, this, close);
  PointerListener::SetClick(btnClose, this, close);
  PointerListener::SetClick(
      btnSure, this, [this] { LeaveAndRun(true); });
  PointerListener::SetClick(btnCancel, this, [this] { LeaveAndRun(false); });
}

void TipItem::Init(std::string_view describe, float wait, Action sure, Action cancel) {
  describeTxt->SetText(MultilingualManager::GetTextDescribeFromId(describe));
  sureAction = std::move(sure);
  cancelAction = std::move(cancel);
  if (!usualSure_.empty()) btnSure->GetBelow<Text>()->SetText(usualSure_);
  if (!usualCancel_.empty()) btnCancel->GetBelow<Text>()->SetText(usualCancel_);
  Host().Fill();
  SetActive(true);
  delayClose.Stop();
  if (wait <= 0) wait = waitTime;
  // On the manager, so that it does not end while the tip is hidden for a picture.
  if (wait > 0) delayClose = TipManager::Instance().Start(DelayClose(wait));
}

void TipItem::Name(const Optional<SceneObject>& button, std::string& usual,
                   std::string_view textId) {
  Text* label = button ? button->GetBelow<Text>() : nullptr;
  if (!label) return;
  if (usual.empty()) usual = label->GetText();
  label->SetText(MultilingualManager::GetTextDescribeFromId(textId));
}

Routine TipItem::DelayClose(float seconds) {
  co_await RealSeconds(seconds);
  Close(true);
}

void TipItem::Close(bool isImplementCallBack) {
  if (!IsShown()) return;
  if (isImplementCallBack)
    LeaveAndRun(tipType != TipType::ChooseTip);
  else
    Leave();
}

void TipItem::Leave() {
  isLeaving_ = true;
  Host().SetTakesTouches(false);
  fading_ = Tween::Opacity(Host(), 0, kFadeTime).RealTime().Then(Bind(this, &TipItem::Hide));
}

void TipItem::Hide() {
  SetActive(false);
  fading_.Stop();
  isLeaving_ = false;
  Host().SetOpacity(1);
  Host().SetTakesTouches(true);
}

void TipItem::LeaveAndRun(bool isSure) {
  Leave();
  const Action action = isSure ? sureAction : cancelAction;
  action();
}
