/*
 * Draws a honeycomb with bees and lines on it and tells which of them lies at a given place.
 * GenCheckerGrid has to come first, because it stores the comb and the sizes from which PlaceOf
 * derives the cells' places. Show then matches the bees to a figure by their ids and builds the
 * lines anew, and OnAnimate keeps the lines on their bees in between. The searches take world
 * positions and measure in the board's own space, so their limits grow and shrink with it.
 */
#include "games/game25/Checker.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

namespace game25 {

EXPOSE(CheckerGrid, light, honey)
EXPOSE(GridPoint, body, wings, shadow, Hold)
EXPOSE(GridLine, line, shade, RefushLine)
EXPOSE(Checker, checkerGridNode, shades, checkerLineNode, CheckerPointNode, grid, point, line,
       Clear)

namespace {
// All is drawn for cells of this width.
constexpr float kCell = 152;
// A hexagon that stands on a corner is so much higher than wide.
constexpr float kHigh = 1 / 0.8660254f;
// How near a line has to be to a finger to be hit, in the board's own units.
constexpr float kFinger = 44;

// Drops the place onto the line and clamps the foot to its ends. From 0,0 to 10,0 the place 13,4
// gives 130 / 100 = 1.3, clamped to 1, so the distance is measured to 10,0 and is 5. Here length
// is squared, and a line without length counts as a point, which avoids dividing by zero.
float DistanceTo(Vec2 place, Vec2 from, Vec2 to) {
  const Vec2 way = to - from;
  const float length = way.x * way.x + way.y * way.y;
  const Vec2 off = place - from;
  const float at = length == 0 ? 0 : std::clamp((off.x * way.x + off.y * way.y) / length, 0.f, 1.f);
  return Distance(place, from + way * at);
}
}  // namespace

// ---- A bee and a line

void GridPoint::Hold(bool isHeld) {
  Tween::Scale(*body, isHeld ? 1.25f : 1, 0.1f).With(Ease::OutQuad);
  shadow->SetActive(!isHeld);
  if (isHeld) {
    Host().SetLast();
    Tween::Scale(*wings, Vec2{1, 0.7f}, 0.05f).From(Vec2{1, 1}).PingPong();
  } else {
    Tween::Scale(*wings, 1, 0.05f);
  }
}

// The strip is longer than the way by its own thickness, so it reaches half of that past each bee:
// 300 apart and 20 thick gives 320. The shade gets coordinates of the line's layer though it hangs
// in another, so both layers have to lie alike.
void GridLine::RefushLine() {
  if (!checkerGrid1 || !checkerGrid2) return;
  const SceneObject& layer = *Host().Parent();
  const Vec2 from = layer.ToLocal(checkerGrid1->WorldPosition());
  const Vec2 way = layer.ToLocal(checkerGrid2->WorldPosition()) - from;
  const float thick = Host().Height();
  const float angle = AngleOf(way);
  for (SceneObject* part : {&Host(), shade.Get()}) {
    if (!part) continue;
    part->SetSize({std::hypot(way.x, way.y) + thick, thick});
    part->SetAngle(angle);
    part->SetPosition(from + way / 2 + (part == &Host() ? Vec2{} : Vec2{8, -8}));
  }
}

void GridLine::Mark(bool isMarked) {
  line->SetColor(isMarked ? engine::Color{1, 0.45f, 0.42f, 1} : engine::Color{1, 1, 1, 1});
}

// ---- The comb

SingleGameBase& Checker::Game() const { return *Host().GetAbove<SingleGameBase>(); }

// lit_ is reset too; otherwise Light would take the same cell on a new comb for one that is lit
// already, and return early.
void Checker::Clear() {
  for (SceneObject* layer : {&*checkerGridNode, &*shades, &*checkerLineNode, &*CheckerPointNode})
    layer->DestroyChildren();
  gridList_.clear();
  gridItemList_.clear();
  gridLineList_.clear();
  lit_ = {};
}

// The comb and sizes are stored before the loop because PlaceOf reads them. A cell of 76 gives a
// scale of 76 / 152 = 0.5.
void Checker::GenCheckerGrid(Comb comb, float cell, float space, float y) {
  Clear();
  comb_ = comb;
  cell_ = cell;
  space_ = space;
  Host().SetPosition({0, y});
  for (const Dim dim : comb.Cells()) {
    SceneObject& made = Game().Make(grid, &*checkerGridNode);
    made.SetPosition(PlaceOf(dim));
    made.SetScale(cell / kCell);
    auto* item = made.Get<CheckerGrid>();
    item->dim = dim;
    gridList_.push_back(item);
  }
}

// Rows of hexagons that stand on a corner overlap by a quarter of their height. For a cell of 100
// and a space of 10, a half step is 55 and a row is 0.75 * 115.5 + 10, about 96.6.
Vec2 Checker::PlaceOf(Dim cell) const {
  const auto [x, y] = comb_.PlaceOf(cell);
  return {static_cast<float>(x) * (cell_ + space_) / 2,
          static_cast<float>(y) * (0.75f * cell_ * kHigh + space_)};
}

std::optional<Dim> Checker::Adsorbent(Vec2 world) const {
  const Vec2 place = Host().ToLocal(world);
  std::optional<Dim> nearest;
  // Half the height reaches just to the corners of a cell; a place farther out than that from each
  // middle gives nothing.
  float distance = cell_ * kHigh / 2;
  for (const Dim cell : comb_.Cells()) {
    const float far = Distance(PlaceOf(cell), place);
    // The first cell may lie right on the limit, a later one has to be truly nearer, so of two
    // equally near the earlier stays. Whether the cell is taken isn't asked here; Game25Node does
    // that with IsFree.
    if (nearest ? far >= distance : far > distance) continue;
    distance = far;
    nearest = cell;
  }
  return nearest;
}

// No cell puts out every light, since an empty optional equals no dim.
void Checker::Light(std::optional<Dim> cell) {
  if (cell == lit_) return;
  lit_ = cell;
  for (const auto& one : gridList_)
    if (one->light) one->light->SetActive(cell == one->dim);
}

void Checker::Fill(const std::vector<Dim>& cells, float apart) {
  float delay = 0;
  for (const Dim cell : cells)
    for (const auto& one : gridList_) {
      if (one->dim != cell || !one->honey) continue;
      one->honey->SetActive(true);
      Tween::Scale(*one->honey, 1, 0.25f).From(0.f).With(Ease::OutBack).Delay(delay);
      delay += apart;
    }
}

// ---- The figure

GridPoint* Checker::GetCheckerPoint(Dim cell) const {
  // A bee that is being added is found with kNowhere, as Show gives it that dim too.
  for (const auto& bee : gridItemList_)
    if (bee->dim == cell) return bee.Get();
  return nullptr;
}

GridLine* Checker::GetLine(Dim one, Dim other) const {
  // minmax puts both pairs in order, so a line is found from either end.
  for (const auto& made : gridLineList_)
    if (std::minmax(made->dim1, made->dim2) == std::minmax(one, other)) return made.Get();
  return nullptr;
}

// Bees come before lines, because a line needs the objects of both its bees: each cell in a
// pointList has to be the dim of some bee in the figure. A GridLine that was fetched earlier is
// destroyed here, so callers must be done with it.
void Checker::Show(const Figure& figure, float seconds) {
  // Bees that have gone, then those that are new or elsewhere.
  const auto isGone = [&](const Ref<GridPoint>& bee) {
    const bool isThere = std::any_of(figure.begin(), figure.end(),
                                     [&](const LineSegment& one) { return one.id == bee->id; });
    if (!isThere) bee->Host().Destroy();
    return !isThere;
  };
  gridItemList_.erase(std::remove_if(gridItemList_.begin(), gridItemList_.end(), isGone),
                      gridItemList_.end());
  for (const LineSegment& one : figure) {
    auto found = std::find_if(gridItemList_.begin(), gridItemList_.end(),
                              [&](const auto& bee) { return bee->id == one.id; });
    const bool isNew = found == gridItemList_.end();
    if (isNew) {
      auto* made = Game().Make(point, &*CheckerPointNode).Get<GridPoint>();
      made->id = one.id;
      made->Host().SetScale(BeeScale());
      gridItemList_.push_back(made);
      found = gridItemList_.end() - 1;
    }
    GridPoint& bee = **found;
    bee.dim = one.dim;
    // It has no place on the comb; whoever added it has to position it, as Game25Node::Press does.
    if (one.dim == kNowhere) continue;
    if (isNew || seconds == 0)
      bee.Host().SetPosition(PlaceOf(one.dim));
    else
      Tween::Position(bee.Host(), PlaceOf(one.dim), seconds).With(Ease::OutQuad);
  }

  for (const auto& made : gridLineList_) {
    // The shade was moved to a layer of its own below, so it doesn't go with its line.
    if (made->shade) made->shade->Destroy();
    made->Host().Destroy();
  }
  gridLineList_.clear();
  for (const LineSegment& one : figure)
    for (const Dim other : one.pointList) {
      // A line that both of its bees list is made once.
      if (GetLine(one.dim, other)) continue;
      auto* made = Game().Make(line, &*checkerLineNode).Get<GridLine>();
      made->dim1 = one.dim;
      made->dim2 = other;
      made->checkerGrid1 = &GetCheckerPoint(one.dim)->Host();
      made->checkerGrid2 = &GetCheckerPoint(other)->Host();
      if (made->shade) made->shade->SetParent(&*shades);
      made->RefushLine();
      gridLineList_.push_back(made);
    }
}

// Bees stop shrinking at 0.7, which is reached at a cell of about 106; a cell of 76 would
// otherwise give 0.5.
float Checker::BeeScale() const { return std::max(cell_ / kCell, 0.7f); }

void Checker::OnAnimate() {
  for (const auto& made : gridLineList_) made->RefushLine();
}

void Checker::ShowItem() {
  for (const auto& bee : gridItemList_)
    Tween::Scale(bee->Host(), BeeScale(), 0.25f)
        .From(0.f)
        .With(Ease::OutBack)
        .Delay(Game().Chance().Range(0.f, 0.25f));
}

// ---- Fingers

GridPoint* Checker::PointAt(Vec2 world) const {
  // Measures to where a bee is now, not to its cell, so one that still glides is caught where it
  // is seen. The reach is 91.2 for a cell of 152, and 60 instead of 48 for a cell of 80.
  const Vec2 place = Host().ToLocal(world);
  GridPoint* nearest = nullptr;
  float distance = std::max(cell_ * 0.6f, 60.f);
  for (const auto& bee : gridItemList_) {
    const float far = Distance(bee->Host().Position(), place);
    if (far >= distance) continue;
    distance = far;
    nearest = bee.Get();
  }
  return nearest;
}

GridLine* Checker::LineAt(Vec2 world) const {
  const Vec2 place = Host().ToLocal(world);
  GridLine* nearest = nullptr;
  float distance = kFinger;
  for (const auto& made : gridLineList_) {
    const Vec2 from = PlaceOf(made->dim1), to = PlaceOf(made->dim2);
    // Close to an end of any line the answer is none at all, even if a nearer line was found
    // before: within 38 for a cell of 152.
    if (std::min(Distance(place, from), Distance(place, to)) < cell_ * 0.25f) return nullptr;
    const float far = DistanceTo(place, from, to);
    if (far >= distance) continue;
    distance = far;
    nearest = made.Get();
  }
  return nearest;
}

// Tries places from 0.2 to 0.8 along the line and keeps the one with the most room to both ends
// and to the other lines. The limit of 0.81 lets the last step in despite rounding. LineAt then
// has to confirm the place, since a finger there might still meet another bee or line.
std::optional<Vec2> Checker::GripOf(Dim one, Dim other) const {
  const Vec2 from = PlaceOf(one), to = PlaceOf(other);
  std::optional<Vec2> best;
  float most = 1;  // less is no difference: they lie on each other
  for (float at = 0.2f; at <= 0.81f; at += 0.05f) {
    const Vec2 place = from + (to - from) * at;
    float room = std::min(Distance(place, from), Distance(place, to));
    for (const auto& made : gridLineList_)
      if (std::minmax(made->dim1, made->dim2) != std::minmax(one, other))
        room = std::min(room, DistanceTo(place, PlaceOf(made->dim1), PlaceOf(made->dim2)));
    if (room <= most) continue;
    most = room;
    best = place;
  }
  const GridLine* line = best ? LineAt(Host().ToWorld(*best)) : nullptr;
  return line && std::minmax(line->dim1, line->dim2) == std::minmax(one, other) ? best
                                                                                : std::nullopt;
}

}  // namespace game25
