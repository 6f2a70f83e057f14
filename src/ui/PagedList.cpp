#include "ui/PagedList.h"

#include "ui/ScrollRectPaged.h"

EXPOSE(PagedList, mark, Restart)

void PagedList::OnWake() {
  RowList::OnWake();
  if (mark) mark->SetActive(false);
  Get<ScrollRectPaged>()->SetActions(Bind(this, &PagedList::AskNext),
                                     Bind(this, &PagedList::ShowPull));
}

bool PagedList::IsUpwards() const { return Get<ScrollRectPaged>()->refreshThreshold > 0; }

void PagedList::Restart() {
  pages_ = 0;
  isAll_ = false;
  Get<ScrollRectPaged>()->SendMessageGetNextPage();
}

void PagedList::AskNext() {
  auto* list = Get<ScrollRectPaged>();
  if (isAll_ || !ask_) return list->PageLoadComplete();
  asked_ = pages_ + 1;
  askedAt_ = Clock::RealTime();
  reply_ = ask_(asked_);
  list->WaitFor(reply_);
  ShowMark();
}

bool PagedList::Take(int page, bool isEmpty) {
  if (asked_ == 0 || (page > 0 && page != asked_)) return false;
  isAll_ = isEmpty && asked_ > 1;
  pages_ = isEmpty && asked_ == 1 ? 0 : asked_;  // pulled, an empty list asks anew
  asked_ = 0;
  Get<ScrollRectPaged>()->PageLoadComplete();
  ShowMark();
  return true;
}

void PagedList::OnFrame() {
  if (!isLoading_ || IsLoading()) return;
  ShowMark();
  // Nobody pulls at what isn't there. A refusal, which comes sooner, is left as it is.
  if (asked_ == 1 && Clock::RealTime() >= askedAt_ + Pending::kLongest)
    Get<ScrollRectPaged>()->SendMessageGetNextPage();
}

void PagedList::ShowPull(bool isPulled) {
  isPulled_ = isPulled && !isAll_;
  ShowMark();
}

void PagedList::ShowMark() {
  isLoading_ = IsLoading();
  if (!mark) return;
  fading_.Stop();
  mark->SetOpacity(1);
  if (isLoading_ && pages_ == 0)  // most first pages are there before that
    fading_ = Tween::Opacity(*mark, 1, 0.2f).From(0).Delay(0.4f);
  mark->SetActive(isLoading_ || isPulled_);
  // While the finger holds the list, the mark hangs beyond its end; then it takes its room.
  mark->SetIgnoresLayout(!isLoading_);
  if (isLoading_) return;
  const float beyond = -mark->Height();
  mark->Pin(NAN, NAN, IsUpwards() ? beyond : NAN, IsUpwards() ? NAN : beyond);
}
