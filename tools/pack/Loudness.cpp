#include "tools/pack/Loudness.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace pack {
namespace {

// A filter of second order; what it keeps of the past is in `a` and `b`.
struct Filter {
  double in[3], out[2];
  double a = 0, b = 0;

  double operator()(double sample) {
    const double now = in[0] * sample + a;
    a = in[1] * sample - out[0] * now + b;
    b = in[2] * sample - out[1] * now;
    return now;
  }
};

// The head between the ears makes high tones louder; the numbers are the standard's, for any rate.
Filter Head(int rate) {
  const double k = std::tan(M_PI * 1681.974450955533 / rate), q = 0.7071752369554196;
  const double high = std::pow(10, 3.999843853973347 / 20),
               mid = std::pow(high, 0.4996667741545416);
  const double all = 1 + k / q + k * k;
  return {{(high + mid * k / q + k * k) / all, 2 * (k * k - high) / all,
           (high - mid * k / q + k * k) / all},
          {2 * (k * k - 1) / all, (1 - k / q + k * k) / all}};
}

// The deepest tones are hardly heard.
Filter Deep(int rate) {
  const double k = std::tan(M_PI * 38.13547087602444 / rate), q = 0.5003270373238773;
  const double all = 1 + k / q + k * k;
  return {{1, -2, 1}, {2 * (k * k - 1) / all, (1 - k / q + k * k) / all}};
}

double Decibels(double power) { return -0.691 + 10 * std::log10(power); }

// Of the blocks above a level; 0 when there are none.
double MeanAbove(const std::vector<double>& blocks, double level) {
  double sum = 0;
  int count = 0;
  for (const double power : blocks)
    if (power > 0 && Decibels(power) > level) sum += power, ++count;
  return count ? sum / count : 0;
}

}  // namespace

float LoudnessOf(const std::vector<float>& samples, int channels, int rate) {
  const auto width = static_cast<size_t>(channels);
  const size_t frames = samples.size() / width;
  // Blocks of 0.4 s, each a quarter further than the last; a shorter sound is one block.
  const size_t step = std::max<size_t>(1, std::min<size_t>(frames, size_t(rate) * 4 / 10) / 4);
  std::vector<double> steps(frames / step);
  for (size_t channel = 0; channel < width; ++channel) {
    Filter head = Head(rate), deep = Deep(rate);
    for (size_t i = 0; i < steps.size() * step; ++i) {
      const double heard = deep(head(samples[i * width + channel]));
      steps[i / step] += heard * heard / static_cast<double>(step);
    }
  }
  std::vector<double> blocks;
  for (size_t i = 0; i + 4 <= steps.size(); ++i)
    blocks.push_back((steps[i] + steps[i + 1] + steps[i + 2] + steps[i + 3]) / 4);
  constexpr double kSilence = -70, kMuchQuieter = 10;
  const double all = MeanAbove(blocks, kSilence);
  if (all == 0) throw std::runtime_error("nothing to be heard");
  return static_cast<float>(Decibels(MeanAbove(blocks, Decibels(all) - kMuchQuieter)));
}

}  // namespace pack
