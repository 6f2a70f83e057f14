/*
 * Whenever the view reports a change, fits rows of tiles into the room under its lowest active
 * card, or hides them where fewer than two fit.
 */
#include "ui/PageEnd.h"

#include <algorithm>

EXPOSE(PageEnd, tiles, view)

void PageEnd::OnWake() {
  tiles->SetActive(false);
  view->onChanged.Add(this, [this](Vec2) { Place(); });
}

void PageEnd::Place() {
  constexpr float kRow = 187, kBetween = 28;
  constexpr int kLeast = 2, kRows = 4;
  const Rect content = view->content->WorldRect();
  float end = content.Top();
  for (const SceneObject* card : view->content->Children())
    if (card->ActiveSelf()) end = std::min(end, card->WorldRect().y);
  // A view 1000 high whose cards take up 500 leaves 472, enough for 2 rows of 187; the last
  // argument of Pin is then -374.
  const float room = view->Host().Height() - (content.Top() - end) - kBetween;
  const int rows = std::min(kRows, static_cast<int>(room / kRow));
  tiles->SetActive(rows >= kLeast);
  tiles->Pin(NAN, NAN, NAN, static_cast<float>(rows - kRows) * kRow);
}
