/*
 * Shows the bubble in two ways. ShowTalk takes all touches and closes at a tap; Say places words
 * by a piece and lets touches through, and AwaitTap can then add a reading time and a closing tap.
 * Both go through IsShow, which stops a running Listen and resets `isRead_`, so AwaitTap has to
 * come after Say. OnSkip is the one way out that runs `callBack`.
 */
#include "game/teaching/TalkTeaching.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "ui/PointerListener.h"

EXPOSE(TalkTeaching, maskLayer, talkNode, talkContent, tip, tapTxt, callBack, ShowTalk, IsShow,
       SetTalkPos, SetTalkSize, OnSkip)

namespace {
constexpr float kMargin = 48;     // of the screen
constexpr float kTipMargin = 84;  // from the bubble's sides to its tip
constexpr double kQuiet = 0.3;    // seconds after the reading, before it says what to do
}  // namespace

void TalkTeaching::OnWake() { PointerListener::SetClick(&Host(), this, &TalkTeaching::OnSkip); }

void TalkTeaching::ShowTalk(const std::string& id, bool isMask, Action callback) {
  HOTFIX(id, isMask, callback);
  if (maskLayer) maskLayer->SetActive(isMask);
  talkContent->SetMultilingualID(id);
  IsShow(true);
  Host().SetTakesTouches(true);
  callBack = std::move(callback);
}

void TalkTeaching::IsShow(bool isShown) {
  HOTFIX(isShown);
  // Otherwise a Listen from the words before could set its callback on the new ones.
  listening_.Stop();
  isRead_ = true;
  if (tapTxt) tapTxt->SetActive(false);
  SetActive(isShown);
}

void TalkTeaching::SetTalkPos(Vec3 position) {
  HOTFIX(position);
  talkNode->SetPosition({position.x, position.y});
}

void TalkTeaching::SetTalkSize(Vec2 size) {
  HOTFIX(size);
  talkNode->SetSize(size);
}

void TalkTeaching::OnSkip() {
  HOTFIX();
  if (!isRead_) return;
  IsShow(false);
  // The bubble is hidden and the action taken out before it runs, so it can show the next words
  // and set a new callback.
  if (const Action action = std::exchange(callBack, nullptr)) action();
}

void TalkTeaching::Say(std::string_view text, SceneObject* piece, bool isNear) {
  // Compared before the text and the activity change below; the same words in a standing bubble
  // don't pop up again.
  const bool isNew = !IsActive() || talkContent->GetText() != text;
  talkContent->SetText(text);
  callBack = nullptr;
  IsShow(true);
  Host().SetTakesTouches(false);

  const float half = talkNode->Width() / 2;
  const float screen = Host().Width() / 2;
  const float at = piece ? Host().ToLocal(piece->WorldRect().Center()).x : 0;
  // With a half screen of 540 and a bubble 700 wide, the room is 540 - 48 - 350 = 142: for a piece
  // at 300 the bubble stops at 142 and its tip moves 158 further. A bubble too wide for the screen
  // stays in the middle.
  const float room = std::max(screen - kMargin - half, 0.f);
  const float middle = std::clamp(at, -room, room);
  constexpr float kApart = 48, kTapHangs = 40, kTipHangs = 16;
  float up = 0;
  bool isBelow = false;
  if (isNear) {
    // `isNear` requires a piece; it is used here without a check.
    const Rect lit = piece->WorldRect();
    const float line = talkNode->Parent()->WorldRect().y;
    const float below = lit.y - kApart - talkNode->Height();
    isBelow = below - kTapHangs >= Host().WorldRect().y;
    // At most 0: the bubble moves down from the task line's place, never above it.
    up = std::min((isBelow ? below : lit.Top() + kApart) - line, 0.f);
  }
  // Takes back the last shift before adding the new one, so they don't pile up: from -148 to -50
  // the bubble rises by 98.
  talkNode->SetPosition({middle, talkNode->Position().y + up - std::exchange(up_, up)});
  if (tip) {
    tip->SetActive(piece != nullptr);
    tip->Pin(NAN, NAN, isBelow ? -kTipHangs : NAN, isBelow ? NAN : -kTipHangs);
    const float reach = std::max(half - kTipMargin, 0.f);
    tip->SetPosition({std::clamp(at - middle, -reach, reach), tip->Position().y});
  }
  if (isNew) Tween::Scale(*talkNode, 1, 0.2f).From(0.9f).With(Ease::OutBack);
}

void TalkTeaching::OnTapBehind() {
  if (callBack) OnSkip();
}

void TalkTeaching::AwaitTap(double reading, bool isOpen, Action callback) {
  Host().SetTakesTouches(true);
  isRead_ = false;
  listening_ = Start(Listen(reading, isOpen, std::move(callback)));
}

Routine TalkTeaching::Listen(double reading, bool isOpen, Action callback) {
  co_await Seconds(reading);
  // A finger still down from the reading time must lift first, or its release could count as the
  // closing tap.
  co_await Until([] { return Pointers::Fingers().empty(); });
  isRead_ = true;
  callBack = std::move(callback);
  // When open, the closing tap no longer lands here but comes through OnTapBehind.
  Host().SetTakesTouches(!isOpen);
  co_await Seconds(kQuiet);
  if (!tapTxt) co_return;
  // On the bubble's lower edge, where the tip isn't.
  constexpr float kCorner = 36;
  const float aside = std::max((talkNode->Width() - tapTxt->Width()) / 2 - kCorner, 0.f);
  tapTxt->SetActive(true);
  tapTxt->SetPosition({tip && tip->Position().x > 0 ? -aside : aside, tapTxt->Position().y});
  Tween::Opacity(*tapTxt, 1, 0.25f).From(0);
}
