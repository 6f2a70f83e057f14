#include "reports/growth/ProgressItemAnim.h"

#include "ui/BrokenLineDiagram.h"
#include "ui/BrokenLineImage.h"

EXPOSE(ProgressItemAnim, speed, Play)

void ProgressItemAnim::Play() {
  HOTFIX();
  constexpr float kFrames = 60;
  rising_ = Tween::Number(0, 1, 1 / (speed * kFrames), Bind(this, &ProgressItemAnim::Show))
                .With(Ease::OutCubic);
  Show(0);
}

// It stands when it is seen again.
void ProgressItemAnim::OnDisable() {
  if (!rising_.IsRunning()) return;
  rising_.Stop();
  Show(1);
}

void ProgressItemAnim::Show(float part) {
  const BrokenLineDiagram& chart = *Get<BrokenLineDiagram>();
  // New values may come while the line for the last ones still rises.
  if (chart.lineImg->allPoints != shown_) points_ = chart.lineImg->allPoints;
  shown_ = points_;
  for (Vec2& point : shown_) point.y *= part;
  for (BrokenLineImage* image : {chart.lineImg.Get(), chart.line.Get()}) {
    if (!image) continue;
    image->allPoints = shown_;
    image->Changed();
  }
  chart.SelectLineParent->SetActive(part >= 1);
  if (chart.lastPoint) chart.lastPoint->SetActive(part >= 1);
}
