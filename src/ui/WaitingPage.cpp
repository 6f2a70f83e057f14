/*
 * Repeats a page's request until the page calls End or the server refuses. Begin replaces the
 * routine that runs by a new AskOn, which sends, waits until the answer is over, explains a
 * failure and pauses before it asks again. Start, the button and OnEnable all come in through
 * Begin, so two routines never ask side by side.
 */
#include "ui/WaitingPage.h"

#include <algorithm>

#include "foundation/EternalGameObject.h"
#include "foundation/MultilingualManager.h"
#include "ui/PointerListener.h"

EXPOSE(WaitingPage, ring, words, btnAgain, sign, reason, End)

namespace {
constexpr double kFirstPause = 1;
}  // namespace

void WaitingPage::OnWake() {
  PointerListener::Get(btnAgain)->onClick.Add(this, [this] { Begin(false); });
}

// Whoever was elsewhere finds it as it was left.
void WaitingPage::OnEnable() {
  if (ask_ && !asking_.IsRunning()) Begin(false);
}

void WaitingPage::Begin(bool isKnown) {
  asking_.Stop();
  if (!owner_) return;
  words->SetActive(false);
  ring->SetActive(true);
  // What nobody sees has no `OnEnable` that would go on where a hidden page has stopped.
  asking_ =
      isKnown ? EternalGameObject::Instance().Start(AskOn(true)) : owner_->Start(AskOn(false));
  Host().SetActive(!isKnown);
}

void WaitingPage::End() {
  asking_.Stop();
  answer_.Drop();
  ask_ = nullptr;
  Host().SetActive(false);
}

Routine WaitingPage::AskOn(bool isKnown) {
  // The pauses double, 1, 2, 4 seconds and so on, up to Pending::kLongest. The button goes through
  // Begin and so starts from 1 again.
  for (double pause = kFirstPause;; pause = std::min(2 * pause, Pending::kLongest)) {
    if (isKnown && owner_ && !owner_->IsActive())
      co_await Until([this] { return !owner_ || owner_->IsActive(); });
    if (!owner_) co_return;
    const Pending answer = ask_();
    answer_.GoOnWith(answer);
    answer_ = answer;
    co_await Until([answer] { return answer.IsOver(); });
    co_await NextFrame();  // it is over just before it is heard
    // A page that has called End on hearing its answer has stopped this routine by now, so the
    // words don't appear over what it shows.
    if (!isKnown) {
      Explain(answer.Refusal());
      ring->SetActive(false);
      words->SetActive(true);
    }
    if (!answer.Refusal().empty()) co_return;
    co_await RealSeconds(pause);
  }
}

void WaitingPage::Explain(const std::string& refusal) {
  const bool isSilent = refusal.empty();
  sign->SetSprite(isSilent ? "Common/OtherSprite/no_network" : "Common/OtherSprite/warning");
  reason->SetText(MultilingualManager::GetTextDescribeFromId(isSilent ? "150500340" : refusal));
}
