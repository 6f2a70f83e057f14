#include "game/teaching/TalkTeaching.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "ui/PointerListener.h"

EXPOSE(TalkTeaching, maskLayer, talkNode, talkContent, tip, tapTxt, callBack, ShowTalk, IsShow,
       SetTalkPos, SetTalkSize, OnSkip)

namespace {
constexpr float kMargin = 48;     // of the screen
constexpr float kTipMargin = 84;  // from the bubble's sides to its tip
constexpr double kQuiet = 1.5;    // seconds before it says what to do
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
  reminding_.Stop();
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
  IsShow(false);
  if (const Action action = std::exchange(callBack, nullptr)) action();
}

void TalkTeaching::Say(std::string_view text, SceneObject* piece) {
  const bool isNew = !IsActive() || talkContent->GetText() != text;
  talkContent->SetText(text);
  callBack = nullptr;
  IsShow(true);
  Host().SetTakesTouches(false);

  const float half = talkNode->Width() / 2;
  const float screen = Host().Width() / 2;
  const float at = piece ? Host().ToLocal(piece->WorldRect().Center()).x : 0;
  const float room = std::max(screen - kMargin - half, 0.f);
  const float middle = std::clamp(at, -room, room);
  talkNode->SetPosition({middle, talkNode->Position().y});
  if (tip) {
    tip->SetActive(piece != nullptr);
    const float reach = std::max(half - kTipMargin, 0.f);
    tip->SetPosition({std::clamp(at - middle, -reach, reach), tip->Position().y});
  }
  if (isNew) Tween::Scale(*talkNode, 1, 0.2f).From(0.9f).With(Ease::OutBack);
}

void TalkTeaching::AwaitTap(Action callback) {
  callBack = std::move(callback);
  Host().SetTakesTouches(true);
  reminding_ = Start(Remind());
}

Routine TalkTeaching::Remind() {
  co_await Seconds(kQuiet);
  if (!tapTxt) co_return;
  tapTxt->SetActive(true);
  Tween::Opacity(*tapTxt, 1, 0.25f).From(0);
}
