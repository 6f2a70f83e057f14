/*
 * Moves an image's corners from where they are to new places.
 */
#include "reports/growth/BrainImgAnim.h"

#include "ui/ShapedImages.h"

EXPOSE(BrainImgAnim, speed, current, Play)

void BrainImgAnim::Play(std::vector<Vec2> targetList) {
  HOTFIX(targetList);
  constexpr float kFrames = 60;
  from_ = Get<CustomImage>()->allPoints;
  // Show reads both lists by the same index, so their lengths must agree.
  from_.resize(targetList.size());
  current = std::move(targetList);
  // A speed of 0.1 gives 1 / (0.1 * 60), about 0.17 seconds.
  growing_ = Tween::Number(0, 1, 1 / (speed * kFrames), Bind(this, &BrainImgAnim::Show))
                 .With(Ease::OutCubic);
  Show(0);
}

void BrainImgAnim::Show(float part) {
  std::vector<Vec2> points = current;
  for (size_t i = 0; i < points.size(); ++i) points[i] = Lerp(from_[i], points[i], part);
  Get<CustomImage>()->SetPoints(std::move(points));
}
