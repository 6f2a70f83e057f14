/*
 * Reads fingers by index and hands the back key to what is in front. GetTouchEscape asks a tip,
 * then a closing panel, then the front window of the panel or page, and at last the panel or page
 * itself; the first to take the key ends the search. Where nothing is left to close, quitTipShow
 * and hintEnds carry a first press over to the second, which quits.
 */
#include "ui/InputUtils.h"

#include "engine/input/Pointer.h"
#include "ui/PageManager.h"
#include "ui/PopUp.h"
#include "ui/TipItem.h"
#include "ui/UIEvents.h"

EXPOSE_RECORD(InputUtils, ProhibitDeviceBack, quitTipShow, GetTouchCount, GetTouchPosition,
              GetTouchDeltaPosition, OnPress, OnHeld, OnLift)

bool InputUtils::ProhibitDeviceBack = false;
bool InputUtils::quitTipShow = false;

namespace {

constexpr float kHintStays = 3;
// Another message may take its place.
double hintEnds = 0;

const Pointers::Finger* FingerAt(int index) {
  const auto& fingers = Pointers::Fingers();
  return index >= 0 && index < static_cast<int>(fingers.size())
             ? &fingers[static_cast<size_t>(index)]
             : nullptr;
}

// The one in front.
PopUp* LastWindow(const SceneObject& below) {
  // Searched from the back, so the last active window is found first.
  const auto all = below.GetAllBelow<PopUp>();
  const auto last =
      std::find_if(all.rbegin(), all.rend(), [](const PopUp* it) { return it->IsActive(); });
  return last == all.rend() ? nullptr : *last;
}

}  // namespace

int InputUtils::GetTouchCount() { return static_cast<int>(Pointers::Fingers().size()); }

Vec2 InputUtils::GetTouchPosition(int index) {
  const auto* finger = FingerAt(index);
  return finger ? finger->position : Vec2{};
}

Vec2 InputUtils::GetTouchDeltaPosition(int index) {
  const auto* finger = FingerAt(index);
  return finger ? finger->delta : Vec2{};
}

bool InputUtils::OnPress(int index) {
  const auto* finger = FingerAt(index);
  return finger && finger->down;
}

bool InputUtils::OnHeld(int index) {
  const auto* finger = FingerAt(index);
  // The frames in which a finger lands or lifts don't count as held.
  return finger && !finger->down && !finger->up;
}

bool InputUtils::OnLift(int index) {
  const auto* finger = FingerAt(index);
  return finger && finger->up;
}

void InputUtils::GetTouchEscape() {
  if (ProhibitDeviceBack || !Keys::Back()) return;
  TipItem* tip = TipManager::GetCurrentShowTip();
  // A simple tip doesn't take the key. The quit hint is one itself, and would otherwise use up the
  // second press.
  if (tip && tip->tipType != TipType::SimpleTip) {
    TipManager::CloseTargetTip(tip);
    return;
  }
  PageManager& pages = PageManager::Instance();
  Node* panel = NodeManager::GetLastNode(false, true);
  // The key is swallowed here, so that an impatient second press doesn't reach what lies beneath
  // the closing panel.
  if (panel && panel->IsClosing()) return;
  auto* window = LastWindow(panel ? panel->Host() : pages.Host());
  if (window && window->AnswersBackKey()) {
    if (window->IsRunning()) window->Close();  // nothing more while it is closing
    return;
  }
  // Without a panel the current page decides; with neither, the key does nothing.
  const bool isAnswered =
      panel ? panel->isRespondDeviceKeyboard : pages.currentPage && pages.currentPage->IsWayOut();
  if (!isAnswered) return;
  if (panel && !panel->IsMainPanel()) {
    // Closing a panel takes back the hint, so that the next press can't quit at once.
    quitTipShow = false;
    panel->Close(true);
  } else if (quitTipShow && Clock::RealTime() < hintEnds) {
    UIEvents::quit();
  } else {
    // A press at second 10 sets hintEnds to 13: another at 12 quits, one at 14 shows the hint
    // anew. The time counts besides the flag, which may still be set.
    quitTipShow = true;
    hintEnds = Clock::RealTime() + kHintStays;
    TipManager::OpenTip(TipType::SimpleTip, "450600035", kHintStays,
                        Bind(&pages, [] { quitTipShow = false; }));
  }
}
