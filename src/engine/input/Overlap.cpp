/*
 * Finds out which enabled boxes have begun or ceased to overlap and tells both objects. `Step`
 * takes down where all boxes stand, compares each pair with what `touched_` remembers, and calls
 * the hooks only after that, as they may hide, move or destroy boxes. `touched_` is kept on both
 * sides: if a has b, b has a.
 */
#include "engine/input/Overlap.h"

#include <array>

#include "engine/scene/Stage.h"

namespace engine {

// Where a box stands in the world.
struct Overlap::Shape {
  // Good only within one `Step`, which collects the shapes anew.
  Overlap* box;
  std::array<Vec2, 4> corners;
  Vec2 low, high;

  explicit Shape(Overlap& b) : box(&b) {
    const Vec2 own = b.Host().Size(), middle = b.Host().LocalRect().Center() + b.shift;
    // Each axis falls back on its own: a size of 50 by 0 on an object of 200 by 80 makes a box of
    // 50 by 80.
    const Vec2 half = Vec2{b.size.x > 0 ? b.size.x : own.x, b.size.y > 0 ? b.size.y : own.y} / 2;
    const Affine& world = b.Host().World();
    // The corners go round the box, so that neighbours in the array share a side; `IsApart` relies
    // on it.
    corners = {world * (middle - half), world * (middle + Vec2{half.x, -half.y}),
               world * (middle + half), world * (middle + Vec2{-half.x, half.y})};
    low = high = corners[0];
    for (const Vec2 p : corners) {
      low = {std::min(low.x, p.x), std::min(low.y, p.y)};
      high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
  }

  // Whether a line along one of this shape's sides can be drawn between the two.
  bool IsApart(const Shape& other) const {
    // Two sides do, as the other two are parallel to them.
    for (const size_t side : {size_t{0}, size_t{1}}) {
      const Vec2 edge = corners[side + 1] - corners[side];
      const auto reach = [&](const Shape& shape) {
        float from = INFINITY, to = -INFINITY;
        for (const Vec2 p : shape.corners) {
          // Distance across the side, multiplied by the side's length, as `edge` is not brought to
          // length 1. That is why `hair` has the length in it too: it stays a hundredth of a unit
          // for long and short sides.
          const float at = p.x * -edge.y + p.y * edge.x;
          from = std::min(from, at);
          to = std::max(to, at);
        }
        return std::pair(from, to);
      };
      const auto [from, to] = reach(*this);
      const auto [otherFrom, otherTo] = reach(other);
      const float hair = 0.01f * edge.Length();  // neighbours on a grid only touch
      // A box without width or height has a side of length 0, where all values are 0, so it counts
      // as apart from everything.
      if (from + hair >= otherTo || otherFrom + hair >= to) return true;
    }
    return false;
  }
  bool Overlaps(const Shape& other) const {
    // The upright bounds are cheap and sort out most pairs that are far apart. `IsApart` is asked
    // both ways, as each call tries only the sides of one box.
    return low.x < other.high.x && other.low.x < high.x && low.y < other.high.y &&
           other.low.y < high.y && !IsApart(other) && !other.IsApart(*this);
  }
};

namespace {
std::vector<Overlap*> boxes;

void Tell(const Ref<Overlap>& to, const Ref<Overlap>& other,
          void (Component::*hook)(SceneObject&)) {
  if (!to || !other) return;
  const auto& components = to->Host().Components();
  // Goes by index, since a hook may change the list, and stops when the other box is gone.
  for (size_t i = 0; i < components.size() && other;) {
    Component* component = components[i].get();
    if (component->IsRunning()) {
      try {
        (component->*hook)(other->Host());
      } catch (...) {
        ReportException(component, "overlap");
      }
    }
    // It may have removed itself or another one.
    if (i < components.size() && components[i].get() == component) ++i;
  }
}
}  // namespace

EXPOSE(Overlap, size, shift)

void Overlap::OnEnable() {
  boxes.push_back(this);
  if (!Stage::Outside().overlaps) Stage::Outside().overlaps = Step;
}

// Forgetting on both sides means that a box shown again in the same place is a new meeting and
// brings a new `OnOverlapEnter`.
void Overlap::OnDisable() {
  std::erase(boxes, this);
  for (const Ref<Overlap>& other : touched_)
    if (other) std::erase(other->touched_, this);
  touched_.clear();
}

void Overlap::Step() {
  struct Change {
    Ref<Overlap> a, b;
    bool enter;
  };
  static std::vector<Shape> shapes;
  static std::vector<Change> changes;
  shapes.clear();
  Stage::SettleLayouts();  // may show or hide a box
  for (Overlap* box : boxes) shapes.emplace_back(*box);
  // Each pair once, so the work grows with the square: 100 boxes make 4950 pairs.
  for (size_t i = 0; i < shapes.size(); ++i)
    for (size_t j = i + 1; j < shapes.size(); ++j) {
      Overlap &a = *shapes[i].box, &b = *shapes[j].box;
      const bool now = shapes[i].Overlaps(shapes[j]);
      // Looking in a's list is enough, as both lists agree. The iterator is used only for erasing,
      // before anything is added to the list.
      const auto known = std::find(a.touched_.begin(), a.touched_.end(), &b);
      if (now == (known != a.touched_.end())) continue;
      changes.push_back({&a, &b, now});
      if (now) {
        a.touched_.emplace_back(&b);
        b.touched_.emplace_back(&a);
      } else {
        a.touched_.erase(known);
        std::erase(b.touched_, &a);
      }
    }
  for (const Change& change : changes) {
    // What was hidden by who heard before is out of the game, even if it is shown again elsewhere.
    const auto& [a, b, enter] = change;
    if (!a || !b || !a->IsRunning() || !b->IsRunning()) continue;
    // `OnDisable` has wiped the pair if one of them was hidden meanwhile. An exit cannot be tested
    // this way, as its pair was erased above.
    if (enter && std::find(a->touched_.begin(), a->touched_.end(), b) == a->touched_.end())
      continue;
    const auto hook = change.enter ? &Component::OnOverlapEnter : &Component::OnOverlapExit;
    Tell(change.a, change.b, hook);
    Tell(change.b, change.a, hook);
  }
  changes.clear();
}

}  // namespace engine
