#include "ui/TipItem.h"

#include "foundation/MultilingualManager.h"
#include "ui/PointerListener.h"
#include "ui/UIUtils.h"

EXPOSE(TipItem, describeTxt, background, btnSure, btnCancel, btnClose, tipType, waitTime,
       sureAction, cancelAction, Init, Close)

void TipItem::OnStart() {
  const auto onClick = [this](SceneObject* element, auto run) {
    PointerListener* listener = PointerListener::Get(element);
    if (!listener) return;
    listener->onClick.Clear();
    listener->onClick.Add(this, run);
  };
  const auto close = [this] { Close(true); };
  if (tipType == TipType::SimpleTip) onClick(background.Get(), close);
  onClick(btnClose.Get(), close);
  onClick(btnSure.Get(), [this] { HideAndRun(true); });
  onClick(btnCancel.Get(), [this] { HideAndRun(false); });
}

void TipItem::Init(std::string_view describe, float wait, Action sure, Action cancel) {
  describeTxt->SetText(MultilingualManager::GetTextDescribeFromId(describe));
  sureAction = std::move(sure);
  cancelAction = std::move(cancel);
  Host().Fill();
  SetActive(true);
  delayClose.Stop();
  if (wait <= 0) wait = waitTime;
  // On the manager, so that it does not end while the tip is hidden for a picture.
  if (wait > 0) delayClose = TipManager::Instance().Start(DelayClose(wait));
}

Routine TipItem::DelayClose(float seconds) {
  co_await RealSeconds(seconds);
  Close(true);
}

void TipItem::Close(bool isImplementCallBack) {
  if (!Host().ActiveSelf()) return;
  if (isImplementCallBack)
    HideAndRun(tipType != TipType::ChooseTip);
  else
    SetActive(false);
}

void TipItem::HideAndRun(bool isSure) {
  SetActive(false);
  const Action action = isSure ? sureAction : cancelAction;
  action();
}
