#pragma once
#include <vector>

#include "engine/Engine.h"
#include "net/protocol/reports.pb.h"

// Draws the abilities of a brain as a figure with six corners, on one object with a `CustomImage`.
// With a `BrainImgAnim` beside it the figure grows from what it is.
//
//   figure->RefreshBrainImg(reply.brain_value(), 0);
//   outline->RefreshBrainImg(reply.brain_value(), 0.004f);  // behind the figure
class BrainCreater : public Component {
  COMPONENT(BrainCreater, Component)
 public:
  using Comparison = google::protobuf::RepeatedPtrField<wire::BrainCompare>;
  // Half of the way to the corner of a full ability, as a part of the rectangle.
  float imgScale = 0.23f;
  // The progress that an ability is drawn with at least: between two that were never trained, a
  // corner has no area and would not be seen.
  float least = 0;

  // `scale`: how far an outline reaches beyond the figure.
  void RefreshBrainImg(const wire::BrainValue& brainValue, float scale);
  // Abilities that are not in the list stay in the middle.
  void RefreshBrainImg(const Comparison& brainValue);
  std::vector<Vec2> GetNewTargetPoints(const Comparison& brainValue) const;
  static std::vector<float> MultiBorderLenght(const std::vector<Vec2>& vectors, float borderWidth);

 private:
  void Draw(std::vector<Vec2> points);
};
