/*
 * On each change of the scroll view, works out which row meets the covered edge and adjusts the
 * spacing between rows until one is visibly cut.
 */
#include "ui/GoesOn.h"

#include <algorithm>

EXPOSE(GoesOn, rows, covered)

void GoesOn::OnWake() {
  Get<ScrollView>()->onChanged.Add(this, [this](Vec2) { Place(); });
}

void GoesOn::Place() {
  if (!IsEnabled()) return;
  const ScrollView& view = *Get<ScrollView>();
  LayoutGroup& all = rows ? *rows : *view.content->Get<LayoutGroup>();
  // Kept from the first call, so that later results start from the original spacing and don't add
  // up.
  if (std::isnan(usual_)) usual_ = all.spacing.y;
  const float above = view.content->WorldRect().Top() - all.Host().WorldRect().Top();
  const float spacing = Spacing(all, Host().Height() - covered - above);
  if (spacing == all.spacing.y) return;
  all.spacing.y = spacing;
  all.Changed();
}

// `edge`: so far below the first row's top the buttons begin.
float GoesOn::Spacing(const LayoutGroup& all, float edge) const {
  constexpr float kSeen = 72, kMost = 12;
  float top = all.top, end = 0;
  int gaps = 0;
  for (const SceneObject* row : all.Host().Children()) {
    if (!row->ActiveSelf() || row->IgnoresLayout()) continue;
    const float bottom = top + row->Height();
    if (top + kSeen > edge) {
      if (gaps == 0 || end > edge + kSeen) return usual_;
      // Moving this row's top takes all gaps, moving the end of the row before it one gap fewer.
      // With rows 200 high, spacing 20 and edge 708, the fourth row starts at 660: closer is (660
      // + 72 - 708) / 3 = 8, and spacing 12 puts it at 636, with 72 seen.
      const float closer = (top + kSeen - edge) / static_cast<float>(gaps);
      const float apart = (edge + kSeen - end) / static_cast<float>(std::max(1, gaps - 1));
      return closer <= kMost || closer <= apart ? usual_ - std::min(closer, kMost)
                                                : usual_ + std::min(apart, kMost);
    }
    end = bottom;
    top = bottom + usual_;
    ++gaps;
  }
  return usual_;
}
