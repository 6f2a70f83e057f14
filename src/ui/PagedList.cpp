/*
 * Counts the pages of a list and accepts only the one it has asked for. Restart lets the
 * WaitingPage call AskNext for page 1, and a pull calls it for later ones; AddPage passes each
 * reply through Take, which moves `asked_` into `pages_`. ShowMark derives the mark from this
 * state and is called after each change.
 */
#include "ui/PagedList.h"

#include "engine/template/Template.h"
#include "ui/ScrollRectPaged.h"
#include "ui/WaitingPage.h"

EXPOSE(PagedList, mark, Restart)

void PagedList::OnWake() {
  RowList::OnWake();
  if (mark) mark->SetActive(false);
  const auto pulled = [this] {
    // With nothing loaded yet the pull starts over, so that the WaitingPage takes part again.
    if (pages_ == 0) return Restart();
    AskNext();
  };
  Get<ScrollRectPaged>()->SetActions(Bind(this, pulled), Bind(this, &PagedList::ShowPull));
}

bool PagedList::IsUpwards() const { return Get<ScrollRectPaged>()->refreshThreshold > 0; }

void PagedList::Restart() {
  pages_ = 0;
  isAll_ = false;
  if (!ask_) return;
  // An earlier request is marked as dropped, so those who hold a copy can tell it from one that
  // ended.
  reply_.Drop();
  if (!silence_) silence_ = Template::Create("Prefab/Common/Silence", &Host())->Get<WaitingPage>();
  const bool isKnown = !Rows().empty() || (empty && empty->ActiveSelf());
  silence_->Start(this, &PagedList::AskNext, isKnown);
  ShowMark();
}

bool PagedList::IsWaitedFor() const { return silence_ && silence_->Host().ActiveSelf(); }

Pending PagedList::AskNext() {
  if (isAll_) {
    Get<ScrollRectPaged>()->PageLoadComplete();
    return {};
  }
  // `pages_` grows only when a page arrives: after two pages this is 3, and it is 3 again if that
  // one never came. It is set before the call, so that Take would accept a reply that comes at
  // once.
  asked_ = pages_ + 1;
  reply_ = ask_(asked_);
  Get<ScrollRectPaged>()->WaitFor(reply_);
  ShowMark();
  return reply_;
}

// Rows may also come from elsewhere, as a message does in a chat.
void PagedList::Tell() {
  RowList::Tell();
  if (!IsWaitedFor()) return;
  if (Rows().empty() && empty)
    empty->SetActive(false);
  else
    silence_->SetActive(false);
}

bool PagedList::Take(int page, bool isEmpty) {
  if (asked_ == 0 || (page > 0 && page != asked_)) return false;
  // An empty page 3 ends the list. An empty page 1 leaves `pages_` at 0 instead, and the next pull
  // goes to Restart.
  isAll_ = isEmpty && asked_ > 1;
  pages_ = isEmpty && asked_ == 1 ? 0 : asked_;  // pulled, an empty list asks anew
  asked_ = 0;
  if (pages_ <= 1) silence_->End();
  Get<ScrollRectPaged>()->PageLoadComplete();
  ShowMark();
  return true;
}

void PagedList::OnFrame() {
  // A request can also run out of time or lose its owner, which nobody reports here, so it is
  // looked at each frame.
  if (isLoading_ && !IsLoading()) ShowMark();
}

void PagedList::ShowPull(bool isPulled) {
  isPulled_ = isPulled && !isAll_;
  ShowMark();
}

void PagedList::ShowMark() {
  isLoading_ = IsLoading();
  if (!mark) return;
  // An earlier fade may have stopped halfway; without the reset the mark would stay half
  // transparent.
  fading_.Stop();
  mark->SetOpacity(1);
  if (isLoading_ && pages_ == 0)  // most first pages are there before that
    fading_ = Tween::Opacity(*mark, 1, 0.2f).From(0).Delay(0.4f);
  mark->SetActive((isLoading_ && !IsWaitedFor()) || isPulled_);
  // While the finger holds the list, the mark hangs beyond its end; then it takes its room.
  mark->SetIgnoresLayout(!isLoading_);
  if (isLoading_) return;
  const float beyond = -mark->Height();
  mark->Pin(NAN, NAN, IsUpwards() ? beyond : NAN, IsUpwards() ? NAN : beyond);
}
