/*
 * Draws one line of the map: two stations, a track with a rail, and a train. `Show` places the
 * stations, `Come` lets them appear, and `Lay` rebuilds the track for a list of cells. `Lay` also
 * keeps the way in `way_`, which `Run` needs, so it has to come first. Everything is measured for
 * one cell distance, and the host is scaled to fit the board.
 */
#include "games/game21/Game21Line.h"

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "game/kit/CellBoard.h"
#include "game/kit/ColorOf.h"
#include "game/kit/Travel.h"

namespace game21 {

EXPOSE(Game21Line, track, rail, train, first, second, firstNum, secondNum)

namespace {

// Amber, red, teal, violet, pink, blue, lime, white and brown.
constexpr const char* kHues[] = {"#FFB938", "#FF6B57", "#37D3BF", "#B384FF", "#FF7FAF",
                                 "#5E9BFF", "#A6DE4E", "#EEF2F8", "#C98A58"};
// All is drawn for cells that are this far apart.
constexpr float kStep = 152, kTrack = 64, kRail = 12, kCar = 44;

// Lengthened by `width`, so that neighbouring parts overlap in a round corner: over a step of 152,
// a track of 64 is 216 long. The way must be level or upright.
void AddPart(SceneObject& parent, Vec2 from, Vec2 to, float width, const engine::Color& color) {
  SceneObject* part = SceneObject::Create("part", &parent);
  const Vec2 way = to - from;
  part->SetSize({std::abs(way.x) + width, std::abs(way.y) + width});
  part->SetPosition((from + to) / 2);
  auto* image = part->Add<Image>();
  image->SetColor(color);
  image->SetRadius(width / 2);
}

}  // namespace

// `line` must be 0 to 8, as there are nine hues.
engine::Color Game21Line::ColorOf(int line) { return ::ColorOf(kHues[line]); }

void Game21Line::Show(const CellBoard& board, int line, int from, int to) {
  scale_ = board.Step() / kStep;
  color_ = ColorOf(line);
  Host().SetScale(scale_);
  const bool isNumbered = AchromatopsiaManger::IsAchromatopsia();
  for (const auto& [station, num, cell] :
       {std::tuple{first, firstNum, from}, std::tuple{second, secondNum, to}}) {
    // Divided because the host scales it again: at a scale of 0.5, place 100 is stored as 200.
    station->SetPosition(board.PlaceOf(cell) / scale_);
    station->SetScale(0);
    for (const char* part : {"disc", "dot"}) station->Need<Image>(part).SetColor(color_);
    num->SetText(std::to_string(line + 1));
    num->SetActive(isNumbered);
    station->Need("dot").SetActive(!isNumbered);
  }
}

void Game21Line::Come(float delay) {
  for (SceneObject* station : {&*first, &*second})
    Tween::Scale(*station, 1, 0.2f).With(Ease::OutBack).Delay(delay);
}

void Game21Line::Leave(float seconds) {
  // Taking off the width undoes what `AddPart` added: a part of 216 by 64 shrinks to 152 by 0, so
  // it thins out to nothing.
  for (const auto& [parts, width] : {std::pair{&*track, kTrack}, {&*rail, kRail}})
    for (SceneObject* part : parts->Children())
      Tween::Size(*part, part->Size() - Vec2{width, width}, seconds);
  for (SceneObject* station : {&*first, &*second}) Tween::Scale(*station, 0, seconds);
}

void Game21Line::Lay(const CellBoard& board, const std::vector<int>& cells) {
  way_.clear();
  for (const int cell : cells) way_.push_back(board.PlaceOf(cell) / scale_);
  track->DestroyChildren();
  rail->DestroyChildren();
  train->SetActive(false);
  const engine::Color light = Lerp(color_, engine::Color{}, 0.7f);
  for (size_t i = 1; i < way_.size(); ++i) {
    AddPart(*track, way_[i - 1], way_[i], kTrack, color_);
    AddPart(*rail, way_[i - 1], way_[i], kRail, light);
  }
}

void Game21Line::Ring(int cell, const CellBoard& board) {
  const Vec2 place = board.PlaceOf(cell) / scale_;
  // Compared with a tolerance, since the places are floats. A cell that is no station rings
  // nothing.
  for (SceneObject* station : {&*first, &*second})
    if (Distance(station->Position(), place) < 1)
      Tween::Scale(*station, 1.18f, 0.08f).Then(Tween::Scale(*station, 1, 0.14f));
}

Routine Game21Line::Run(float seconds) {
  train->SetActive(true);
  for (SceneObject* car : train->Children()) {
    car->SetActive(false);
    (void)Start(RunCar(car, seconds));
    // The time it takes to move one car's length: with five cells and 2 seconds, 44 * 2 / 608,
    // about 0.145. `Lay` must have stored at least two cells, or the divisor is 0.
    co_await Seconds(kCar * seconds / (kStep * static_cast<float>(way_.size() - 1)));
  }
}

Routine Game21Line::RunCar(Ref<SceneObject> car, float seconds) {
  car->SetActive(true);
  co_await Travel(*car, way_, seconds, true);
  car->SetActive(false);
}

}  // namespace game21
