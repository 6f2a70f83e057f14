/*
 * Brings a scroll view to rest on one of its pages. OnAnimate watches for the end of a drag and
 * hands the position to Settle, as OnPointer does for the wheel. Settle picks a page from Places,
 * tells its number and sets the target, towards which OnAnimate then eases until `stopMove` is set
 * again.
 */
#include "ui/PageView.h"

#include "engine/controls/Toggle.h"
#include "ui/ItemStrip.h"

EXPOSE(PageView, OnPageChanged, content, smooting, sensitivity, toggleList, SetPageIndex, GetIndex,
       Settle)

void PageView::OnStart() {
  HOTFIX();
  rect = Get<ScrollView>();
  if (!content && rect) content = rect->content;
}

void PageView::SetPageIndex(int index) {
  HOTFIX(index);
  // The index starts at -1, so the first page to settle is told even if it is page 0.
  if (index == currentPageIndex) return;
  currentPageIndex = index;
  OnPageChanged(index);
}

void PageView::GetIndex(int index) {
  HOTFIX(index);
  if (!toggleList || index < 0 || index >= toggleList->ChildCount()) return;
  if (auto* toggle = toggleList->Child(index)->Get<Toggle>()) toggle->SetOn(true);
}

// The scroll position at which each page lies in the middle.
std::vector<float> PageView::Places() const {
  const ScrollView& list = *rect;
  const SceneObject& view = list.viewport ? *list.viewport : Host();
  const float room = list.content->Width() - view.Width();
  ItemStrip strip(list.viewport ? *list.viewport : Host(), *list.content, true);
  std::vector<float> places;
  for (int i = 0; i < content->ChildCount(); ++i) {
    // The offset is measured from where the list stands now, so it is added to the present
    // position. With a view of 1080 and content of 3240, `room` is 2160: at position 0 a page 1080
    // further on lies at 0.5.
    const float way = room > 0 ? strip.Offset(*content->Child(i)) / room : 0;
    places.push_back(std::clamp(list.Position().x + way, 0.0f, 1.0f));
  }
  return places;
}

void PageView::OnAnimate() {
  HOTFIX();
  if (!rect || !content) return;
  // True only in the frame in which a drag begins or ends.
  if (rect->IsDragged() != isDrag) {
    isDrag = !isDrag;
    if (isDrag)
      startDragHorizontal = rect->Position().x;
    else
      Settle(rect->Position().x + (rect->Position().x - startDragHorizontal) * sensitivity);
  }
  if (isDrag || stopMove) return;
  startTime += Clock::Delta();
  // Capped at exactly 1, so the last step lands on the target and the comparison below holds.
  const float part = std::min(startTime * smooting, 1.0f);
  rect->SetPosition({Lerp(rect->Position().x, targethorizontal, part), rect->Position().y});
  stopMove = part == 1;
}

void PageView::OnPointer(PointerEvent& event) {
  // Ignored while a page is still gliding, so a quick run of wheel events doesn't skip pages.
  if (!rect || !content || isDrag || !stopMove) return;
  rect->Stop();
  const float way = event.wheel.x != 0 ? event.wheel.x : -event.wheel.y;
  Settle(rect->Position().x, way > 0 ? 1 : -1);
}

// On the page nearest to that scroll position, or the one beside it.
void PageView::Settle(float wanted, int pagesOn) {
  HOTFIX(wanted, pagesOn);
  const std::vector<float> places = Places();
  if (places.empty()) return;
  // A drag's extra way can lead past the ends: from 0.5 to 0.9 with a sensitivity of 1 gives 1.3,
  // taken as 1.
  wanted = std::clamp(wanted, 0.0f, 1.0f);
  const auto nearest = std::min_element(places.begin(), places.end(), [&](float a, float b) {
    return std::abs(a - wanted) < std::abs(b - wanted);
  });
  const int index = std::clamp(static_cast<int>(nearest - places.begin()) + pagesOn, 0,
                               static_cast<int>(places.size()) - 1);
  SetPageIndex(index);
  GetIndex(index);
  targethorizontal = places[static_cast<size_t>(index)];
  startTime = 0;
  stopMove = false;
}
