#pragma once
#include <cstdint>
#include <span>
#include <vector>

namespace engine {

// Joins the end of a track that is repeated to its beginning. Packed sound is least exact at its
// ends, so a small step is left between them, and that would tick: it is spread over a few
// milliseconds.
class LoopSeam {
 public:
  // What comes next is the beginning again.
  void Begin() { isSeam_ = true; }
  // The next samples of the track, channels in turn.
  void Join(std::span<int16_t> next, int channels);

 private:
  bool isSeam_ = false;
  std::vector<int16_t> last_;  // two of each channel
};

}  // namespace engine
