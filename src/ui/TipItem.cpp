#include "ui/TipItem.h"

#include <algorithm>

#include "engine/input/Pointer.h"
#include "foundation/BundleManager.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/Device.h"
#include "ui/PointerListener.h"
#include "ui/TouchBlocker.h"
#include "ui/UIEvents.h"
#include "ui/UIUtils.h"

EXPOSE(TipItem, describeTxt, background, btnSure, btnCancel, btnClose, tipType, waitTime,
       sureAction, cancelAction, Init, NameSure, NameCancel, Close, Hide)

namespace {
constexpr float kFadeTime = 0.12f;
}

void TipItem::OnStart() {
  const auto close = [this] { Close(true); };
  if (tipType == TipType::SimpleTip) {
    PointerListener::SetClick(background, this, close);
    // Another panel has other things to tap below it.
    const auto lookAnew = [this](Node&) { isPlaced_ = false; };
    UIEvents::panelEntered.Add(this, lookAnew);
    UIEvents::panelOnTopAgain.Add(this, lookAnew);
  }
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
    isRaised_ = false;
    Rise();
    isPlaced_ = false;
  }
  delayClose.Stop();
  if (wait <= 0) wait = waitTime;
  // On the manager, so that it does not end while the tip is hidden for a picture.
  if (wait > 0) delayClose = TipManager::Instance().Start(DelayClose(wait));
}

void TipItem::OnFrame() {
  if (tipType != TipType::SimpleTip || !background || !IsShown()) return;
  Rise();
  // By now whoever has opened the toast has closed what they close with it.
  if (!std::exchange(isPlaced_, true)) StepAside();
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
  if (covered <= 0 || place.y >= covered + kBetween) return;
  background->Pin(NAN, NAN, NAN, covered + kBetween);
  isRaised_ = true;
}

// Nothing that can be tapped lies under a toast, as long as there is a place for it nearby. Further
// away it would lie on what is being read.
void TipItem::StepAside() {
  constexpr float kBetween = 24, kFurthest = 400, kTallest = 400;
  // What is closing is gone in a moment.
  std::vector<SceneObject*> passing{&Host()};
  for (const TouchBlocker* sheet : Stage::Pages().GetAllBelow<TouchBlocker>())
    if (sheet->IsActive()) passing.push_back(sheet->Host().Parent());
  for (SceneObject* each : passing) each->SetTakesTouches(false);
  const Rect place = background->WorldRect();
  std::vector<Rect> taken;
  for (const Component* each : Stage::Pages().GetAllBelow<Component>()) {
    if (!each->IsRunning() || !(each->Handles() & (kClick | kPress))) continue;
    const Rect area = each->Host().WorldRect();
    if (area.height > kTallest || !area.Overlaps(Host().WorldRect())) continue;
    const SceneObject* front = Pointers::Hit(area.Center());
    if (front && front->IsInside(each->Host())) taken.push_back(area);
  }
  for (SceneObject* each : passing) each->SetTakesTouches(true);

  // What it keeps above already stays below it.
  const float lowest = isRaised_ ? place.y : usualPlace_ / 3;
  std::vector<float> places{place.y};
  for (const Rect& area : taken)
    places.insert(places.end(), {area.Top() + kBetween, area.y - kBetween - place.height});
  std::ranges::sort(places, {}, [&](float y) { return std::abs(y - place.y); });
  const auto free = std::ranges::find_if(places, [&](float y) {
    const Rect there{place.x, y, place.width, place.height};
    return y >= lowest && std::abs(y - place.y) <= kFurthest &&
           std::ranges::none_of(taken, [&](const Rect& area) { return area.Overlaps(there); });
  });
  if (free != places.end()) background->Pin(NAN, NAN, NAN, *free);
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
