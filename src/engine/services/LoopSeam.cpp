/*
 * Removes the jump where a repeated track starts over, by shifting the new beginning towards the
 * old end and letting the shift fade out. It works in place, and remembers the last two samples of
 * each channel between calls.
 */
#include "engine/services/LoopSeam.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

void LoopSeam::Join(std::span<int16_t> next, int channels) {
  const auto width = static_cast<size_t>(channels);
  // Too short a piece changes nothing, so a pending seam waits for the next one.
  if (next.size() < 2 * width) return;
  if (std::exchange(isSeam_, false) && last_.size() == 2 * width) {
    constexpr size_t kFrames = 512;
    const size_t frames = std::min(kFrames, next.size() / width);
    // If the end was 0, 0 and the beginning is 100, 100, `step` is (100 - 300 + 0 - 0) / 2 = -100,
    // which brings the beginning to 0.
    for (size_t channel = 0; channel < width; ++channel) {
      // What lifts the beginning to where the two samples on each side bend least.
      const double step = (next[width + channel] - 3 * next[channel] + 3 * last_[width + channel] -
                           last_[channel]) /
                          2.;
      for (size_t i = 0; i < frames; ++i) {
        // Falls smoothly from 1 at the first frame through 0.5 at frame 256 towards 0.
        const double part = (1 + std::cos(M_PI * static_cast<double>(i) / kFrames)) / 2;
        int16_t& sample = next[i * width + channel];
        sample = static_cast<int16_t>(
            std::clamp<double>(sample + std::round(step * part), INT16_MIN, INT16_MAX));
      }
    }
  }
  last_.assign(next.end() - static_cast<std::ptrdiff_t>(2 * width), next.end());
}

}  // namespace engine
