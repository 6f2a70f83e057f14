#pragma once
#include <vector>

namespace pack {

// How loud people find a sound, in LUFS as ITU-R BS.1770 has it: deep tones count less, bright ones
// more, and what is much quieter than the rest not at all. Channels take turns in `samples`.
float LoudnessOf(const std::vector<float>& samples, int channels, int rate);

}  // namespace pack
