#include "ui/TipItem.h"

#include <algorithm>

#include "engine/input/Pointer.h"
#include "foundation/BundleManager.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/Device.h"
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
  PointerListener::SetClick(btnSure, this, [this] { LeaveAndRun(true); });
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
  if (tipType == TipType::SimpleTip && background) {
    if (std::isnan(usualPlace_)) usualPlace_ = background->WorldRect().y;
    background->Pin(NAN, NAN, NAN, usualPlace_);
    Rise();
  }
  delayClose.Stop();
  if (wait <= 0) wait = waitTime;
  // On the manager, so that it does not end while the tip is hidden for a picture.
  if (wait > 0) delayClose = TipManager::Instance().Start(DelayClose(wait));
}

void TipItem::OnFrame() {
  if (tipType == TipType::SimpleTip && background && IsShown()) Rise();
}

// A toast keeps above the keyboard and above a sheet that comes up below it, whose buttons it would
// cover. It doesn't come down again.
void TipItem::Rise() {
  constexpr float kBetween = 40;
  const Rect place = background->WorldRect();
  float covered = Device::Current().KeyboardCovers() * Host().Height();
  const SpriteRef sheet = BundleManager::Instance().GetSprite("Common/Basicsprite/sheet");
  Host().SetTakesTouches(false);
  SceneObject* below = Pointers::Hit({place.Center().x, place.y});
  Host().SetTakesTouches(true);
  for (; below; below = below->Parent())
    if (const Image* image = below->Get<Image>(); image && sheet && image->GetSprite() == sheet)
      covered = std::max(covered, below->WorldRect().Top());
  covered = std::min(covered, Host().Height() - place.height - 2 * kBetween);
  if (covered > 0 && place.y < covered + kBetween)
    background->Pin(NAN, NAN, NAN, covered + kBetween);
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
