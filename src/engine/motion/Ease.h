#pragma once
#include <cstdint>

namespace engine {

// How a movement runs: `Out…` begins fast and ends softly, `In…` the other way round, `InOut…`
// both. `Back` swings a little beyond its end, `Elastic` a few times around it.
enum class Ease : uint8_t {
  Linear,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InBack,
  OutBack,
  InOutBack,
  InElastic,
  OutElastic,
  InOutElastic,
  InBounce,
  OutBounce,
  InOutBounce
};

// The part of the way at a part of the time; both run from 0 to 1.
float Eased(Ease ease, float t);

}  // namespace engine
