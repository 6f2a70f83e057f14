#include "game/kit/BoardFlip.h"

#include <cmath>

#include "engine/motion/Tween.h"

namespace {

constexpr float kRest = 1, kTurning = 0.6f;

Vec3 Turn(BoardFlip flip) {
  switch (flip) {
    case BoardFlip::HorizontalFlip:
      return {0, 180, 0};
    case BoardFlip::VerticalFlip:
      return {180, 0, 0};
    case BoardFlip::ClockwiseRotate:
      return {0, 0, -90};
    case BoardFlip::AnticlockwiseRotate:
      return {0, 0, 90};
    case BoardFlip::None:
      break;
  }
  return {};
}

float Within360(float degrees) { return degrees - 360 * std::floor(degrees / 360); }

}  // namespace

std::vector<BoardFlip> PlanFlips(const std::vector<BoardFlip>& kinds, int count, bool isRandom,
                                 Random& chance) {
  std::vector<BoardFlip> flips;
  const int size = static_cast<int>(kinds.size());
  for (int i = 1; i <= count && size; ++i)
    flips.push_back(kinds[static_cast<size_t>(isRandom ? chance.Range(0, size) : i % size)]);
  return flips;
}

Routine FlipBoard(Ref<SceneObject> board, std::vector<BoardFlip> flips) {
  for (const BoardFlip flip : flips) {
    co_await Seconds(kRest);
    const Vec3 at = board->Angles(), turn = Turn(flip);
    const Vec3 from{Within360(at.x), Within360(at.y), Within360(at.z)};
    co_await Tween::Angles(*board, {from.x + turn.x, from.y + turn.y, from.z + turn.z}, kTurning)
        .From(from)
        .With(Ease::InOutQuad);
  }
}
