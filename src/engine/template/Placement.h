#pragma once
#include <optional>
#include <string_view>

#include "engine/scene/SceneObject.h"

namespace engine {

// Where an object is, how large, and what else a template says of the object itself.
class Placement {
 public:
  // False when this isn't one of its attributes. Throws `BadValue`.
  bool Take(std::string_view name, const std::string& value);
  void Apply(SceneObject& object) const;

  // No size is given, and no two edges stretch it.
  bool IsWidthOpen() const { return !width_ && !(left_ && right_); }
  bool IsHeightOpen() const { return !height_ && !(top_ && bottom_); }
  // The object fills its parent on these axes, unless it is pinned to an edge there.
  void Fill(bool width, bool height);

 private:
  using Number = std::optional<float>;
  Number left_, right_, top_, bottom_, x_, y_, width_, height_;
  std::optional<Vec2> pivot_, scale_;
  std::optional<Vec3> angles_;
  Number opacity_, touchMargin_, grow_, column_;
  std::optional<bool> active_, clip_, ignoresLayout_;
  std::optional<Touch> touch_;
};

}  // namespace engine
