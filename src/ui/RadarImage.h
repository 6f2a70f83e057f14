#pragma once
#include "ui/ShapedImages.h"

// The figure of the six abilities: the app's mark, grown by the user's values, in the colours of
// the abilities. Its points are those of any `CustomImage`, one for each ability, counter-clockwise
// from the upper right: calculation, reasoning, spatial, memory, focus, reaction.
//
//   <Use name="ground" template="Prefab/Common/RadarGround" size="440 440"/>
//   <RadarImage name="radar" size="440 440"/>
class RadarImage : public CustomImage {
  COMPONENT(RadarImage, CustomImage)
 public:
  // The white lines between the abilities.
  float gap = 7;
  // With a width, only a line through the corners is drawn, in the image's own colour: those whom
  // the figure below is compared with.
  float line = 0;

  void Build(Shape& shape) override;

 protected:
  void BuildMesh(Mesh& mesh) override;

 private:
  Vec2 PointOf(size_t ability) const;
  // To the next ability.
  Vec2 HalfWay(size_t ability) const;
};
