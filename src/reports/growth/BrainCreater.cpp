/*
 * Turns the progress in six abilities into the corners of a figure and hands them to the animation
 * beside it or, without one, straight to the image. Each corner lies on its own axis from the
 * middle, further out the greater the progress. For an outline the corners are then pushed out
 * once more, by a length that depends on the neighbouring corner.
 */
#include "reports/growth/BrainCreater.h"

#include <algorithm>

#include "reports/growth/BrainImgAnim.h"
#include "ui/ShapedImages.h"

EXPOSE(BrainCreater, imgScale, least, (RefreshBrainImg, const Comparison&),
       (RefreshBrainImg, const wire::BrainValue&, float))

namespace {

struct Axis {
  wire::BRAIN_TYPE ability;
  float (wire::BrainValue::*progress)() const;
  Vec2 direction;
};
constexpr float kRoot3 = 1.7320508f;
// In the order of the image's points; each is 2 long.
constexpr Axis kAxes[] = {
    {wire::CALCULATE, &wire::BrainValue::computing_progress, {kRoot3, 1}},
    {wire::REASONING, &wire::BrainValue::reasoning_progress, {0, 2}},
    {wire::SPATIAL, &wire::BrainValue::space_imagine_progress, {-kRoot3, 1}},
    {wire::MEMORY, &wire::BrainValue::memory_progress, {-kRoot3, -1}},
    {wire::FOCUS, &wire::BrainValue::attention_progress, {0, -2}},
    {wire::REACTION, &wire::BrainValue::reaction_progress, {kRoot3, -1}},
};

}  // namespace

void BrainCreater::RefreshBrainImg(const wire::BrainValue& brainValue, float scale) {
  HOTFIX(brainValue, scale);
  std::vector<Vec2> points;
  // With a progress of 0.5, no outline and an imgScale of 0.23, the factor is 0.115; as a
  // direction is 2 long, the corner lies 0.23 from the middle.
  for (const Axis& axis : kAxes)
    points.push_back(axis.direction *
                     ((std::max(least, (brainValue.*axis.progress)()) + scale) * imgScale));
  if (scale > 0) {
    const std::vector<float> border = MultiBorderLenght(points, scale);
    for (size_t i = 0; i < points.size(); ++i) points[i] += kAxes[i].direction * border[i];
  }
  Draw(std::move(points));
}

void BrainCreater::RefreshBrainImg(const Comparison& brainValue) {
  HOTFIX(brainValue);
  Draw(GetNewTargetPoints(brainValue));
}

// Entries are matched by type, so their order is free, and a type without an axis is passed over.
// Of two entries with the same type the later one counts.
std::vector<Vec2> BrainCreater::GetNewTargetPoints(const Comparison& brainValue) const {
  std::vector<Vec2> points(std::size(kAxes));
  for (const wire::BrainCompare& entry : brainValue)
    for (size_t i = 0; i < points.size(); ++i)
      if (kAxes[i].ability == entry.type())
        points[i] = kAxes[i].direction * (std::max(least, entry.process()) * imgScale);
  return points;
}

// Corners between a short and a long side stand out; no further than this, though, or a single
// trained ability would throw a spike across the page.
std::vector<float> BrainCreater::MultiBorderLenght(const std::vector<Vec2>& vectors,
                                                   float borderWidth) {
  constexpr float kLongest = 3;
  std::vector<float> lengths;
  for (size_t i = 0; i < vectors.size(); ++i) {
    const float from = vectors[i].Length(), to = vectors[(i + 1) % vectors.size()].Length();
    // Two equal sides give 0.433 of the border, hence a length of about 1.09 borders; a second
    // side ten times the first would give about 8.3 and is cut to 3. A corner in the middle has no
    // length to divide by and counts as 0.
    const float along = from > 0 ? (to - 0.49999997f * from) * borderWidth / from * 0.86602545f : 0;
    const float length = std::sqrt(borderWidth * borderWidth + along * along);
    lengths.push_back(std::min(length, kLongest * borderWidth));
  }
  // Each length was worked out at the start of a side but belongs to the corner at its end, so all
  // move on by one and the last comes first. An empty list stays as it is.
  std::rotate(lengths.begin(), lengths.end() - !lengths.empty(), lengths.end());
  return lengths;
}

void BrainCreater::Draw(std::vector<Vec2> points) {
  if (auto* animation = Get<BrainImgAnim>())
    animation->Play(std::move(points));
  else
    Get<CustomImage>()->SetPoints(std::move(points));
}
