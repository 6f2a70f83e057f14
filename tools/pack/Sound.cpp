/*
 * Makes a sound file from a recipe, a text whose lines each add a part, change the mix or set a
 * property. Play reads the lines and DoLine carries them out: SoX writes parts as raw samples,
 * which are added up in the Track in memory. Sound then closes the loop, sets the level, fades the
 * ends and has SoX write the final file. The Workplace's files are reused from step to step, also
 * by recipes within recipes, so the steps must run one after another.
 */
#include "tools/pack/Sound.h"

#include <fcntl.h>
#include <spawn.h>
#include <stdlib.h>
#include <sys/wait.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <optional>
#include <sstream>

#include "tools/pack/Fault.h"
#include "tools/pack/Loudness.h"

extern char** environ;

namespace pack {
namespace {

constexpr int kRate = 44100;
using Words = std::vector<std::string>;
using Samples = std::vector<float>;

// A folder for SoX's files that goes when the sound is done.
class Workplace {
 public:
  Workplace() {
    std::string name = std::filesystem::temp_directory_path() / "tessel-pack-XXXXXX";
    // Replaces the X's in place, so the name is complete only after this call.
    if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder");
    folder_ = name;
  }
  ~Workplace() {
    std::error_code ignored;
    std::filesystem::remove_all(folder_, ignored);
  }
  Workplace(const Workplace&) = delete;
  Workplace& operator=(const Workplace&) = delete;

  std::string File(const char* name) const { return folder_ / name; }

  void Sox(Words words) const {
    // The same noise every time, and none added when samples are rounded.
    words.insert(words.begin(), {"sox", "-R", "-D", "-V1"});
    // These point into the words, which must not change until SoX has started. The list has to end
    // with a null.
    std::vector<char*> arguments;
    for (auto& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    const std::string log = File("log");
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, 0, "/dev/null", O_RDONLY, 0);
    // What SoX says goes to a file that is emptied at each start, so it belongs to this run alone.
    posix_spawn_file_actions_addopen(&files, 2, log.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    pid_t child;
    const int started = posix_spawnp(&child, "sox", &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    if (started != 0) throw std::runtime_error("sox cannot be started; is it installed?");
    int status = 0;
    waitpid(child, &status, 0);
    // Also catches an end by a signal. The first line of the log becomes the message.
    if (status != 0) {
      const std::string said = ReadFile(log);
      throw std::runtime_error(said.substr(0, said.find('\n')));
    }
  }

 private:
  std::filesystem::path folder_;
};

// Raw samples have no header, so their type, rate and channels come before the file name, for
// input and output alike.
Words Raw(int channels, const std::string& file) {
  return {"-t", "f32", "-r", std::to_string(kRate), "-c", std::to_string(channels), file};
}

Words operator+(Words a, const Words& b) {
  a.insert(a.end(), b.begin(), b.end());
  return a;
}

Samples Load(const std::string& file) {
  const std::string bytes = ReadFile(file);
  Samples samples(bytes.size() / sizeof(float));
  std::memcpy(samples.data(), bytes.data(), samples.size() * sizeof(float));
  return samples;
}

void Save(const std::string& file, const Samples& samples) {
  WriteFile(file, {reinterpret_cast<const char*>(samples.data()), samples.size() * sizeof(float)});
}

// What a recipe makes, before it is brought to its level.
struct Track {
  int channels = 1;
  // The samples of the channels alternate, frame by frame.
  Samples mix;
  double loop = 0;            // seconds; 0: it ends
  float peak = -9;            // the level that it is to have, by its loudest sample
  std::optional<float> loud;  // or by what people hear
  std::string format = "wav", quality = "4";

  size_t At(double second) const {
    // Rounds to a whole frame before the channels are counted, so that a part begins with the
    // first channel: 0.5 s in stereo is 22050 frames, index 44100.
    return static_cast<size_t>(std::lround(second * kRate)) * static_cast<size_t>(channels);
  }
  void Add(const Samples& part, size_t start, float gain = 1) {
    // Grows the mix with silence when the part ends later; a shorter part leaves the rest as it
    // is.
    mix.resize(std::max(mix.size(), start + part.size()));
    for (size_t i = 0; i < part.size(); ++i) mix[start + i] += gain * part[i];
  }
};

void Amplify(Samples& samples, float decibels) {
  // 20 dB make a sample ten times as large, -6 dB about half.
  const float gain = std::pow(10.f, decibels / 20);
  for (float& sample : samples) sample *= gain;
}

float PeakOf(const Samples& samples) {
  float peak = 0;
  for (const float sample : samples) peak = std::max(peak, std::abs(sample));
  // Without a peak no gain could reach a level: the logarithm of 0 is minus infinity.
  if (peak == 0) throw std::runtime_error("a silent sound");
  return 20 * std::log10(peak);
}

// Brings the ends to silence so that they don't click.
void FadeEnds(Samples& samples, int channels) {
  const size_t frames = samples.size() / static_cast<size_t>(channels);
  // In frames: 44.1 for the rise and 441 for the fall. Frame 22 gets about half its strength, the
  // first and the last frame none, and the channels of a frame share one factor.
  const float in = kRate * 0.001f, out = kRate * 0.010f;
  for (size_t i = 0; i < samples.size(); ++i) {
    const size_t frame = i / static_cast<size_t>(channels);
    samples[i] *= std::min(
        {1.f, static_cast<float>(frame) / in, static_cast<float>(frames - 1 - frame) / out});
  }
}

// What sounds past the end of a loop goes on at its beginning.
void CloseLoop(Track& track) {
  const size_t length = track.At(track.loop);
  track.mix.resize(std::max(track.mix.size(), length));
  // With a length of 100, sample 230 is added to sample 30, so even a tail longer than the loop
  // comes round. A mix that is too short was filled with silence above.
  for (size_t i = length; i < track.mix.size(); ++i) track.mix[i % length] += track.mix[i];
  track.mix.resize(length);
}

// "4", "0,17,41", or "4/20": from second 4 on, every 20 s of the loop.
std::vector<double> Starts(const std::string& word, double loop) {
  std::vector<double> starts;
  if (const size_t slash = word.find('/'); slash != std::string::npos) {
    if (loop == 0) throw std::runtime_error("the loop's length comes before what returns in it");
    const double first = std::stod(word), every = std::stod(word.substr(slash + 1));
    if (every <= 0) throw std::runtime_error("it returns after no time: " + word);
    // "4/20" in a loop of 60 s gives 4, 24 and 44. A start at the loop's end is left out, as it
    // would fall on the beginning again.
    for (double at = first; at < loop; at += every) starts.push_back(at);
    return starts;
  }
  std::istringstream all(word);
  for (std::string each; std::getline(all, each, ',');) starts.push_back(std::stod(each));
  return starts;
}

Track Play(const std::filesystem::path& recipe, const Workplace& place);

// Another recipe as a part of this one, so much quieter than what is there already.
void AddRecipe(Track& track, const std::filesystem::path& recipe, float quieter,
               const Workplace& place) {
  // Takes the other recipe's mix before its final level, so its level, loud and ogg lines have no
  // effect here.
  Track other = Play(recipe, place);
  if (other.channels != track.channels)
    throw std::runtime_error("both recipes are stereo, or neither");
  // Closed before it is measured and repeated, so that its tail counts and the repeats join.
  if (other.loop > 0) CloseLoop(other);
  const float here = LoudnessOf(track.mix, track.channels, kRate);
  // If this mix measures -20, the other one -14, and it is to be 6 quieter, it gets -12 dB. The
  // comparison is with the parts of earlier lines, so the place of the line matters.
  Amplify(other.mix, here - quieter - LoudnessOf(other.mix, other.channels, kRate));
  const size_t end = track.loop > 0 ? track.At(track.loop) : track.mix.size();
  size_t start = 0;
  // A loop of 8 s in a track of 20 s starts at 0, 8 and 16; what does not loop is added once. The
  // last repeat may run past the end, where a looping track folds it back.
  do track.Add(other.mix, start);
  while (other.loop > 0 && (start += other.mix.size()) < end);
}

void DoLine(Track& track, const std::string& first, const Words& words,
            const std::filesystem::path& recipe, const Workplace& place) {
  const std::string raw = place.File("raw"), mixed = place.File("mixed");
  const bool hasOne = words.size() == 1;
  if (first == "stereo") {
    // Samples already mixed in mono would be read as alternating channels.
    if (!track.mix.empty()) throw std::runtime_error("stereo comes before the first part");
    track.channels = 2;
  } else if (first == "ogg") {
    track.format = first;
    if (!words.empty()) track.quality = words[0];
  } else if (first == "level" && hasOne) {
    track.peak = std::stof(words[0]);
  } else if (first == "loud" && hasOne) {
    track.loud = std::stof(words[0]);
  } else if (first == "loop" && hasOne) {
    track.loop = std::stod(words[0]);
  } else if (first == "with" && words.size() == 2) {
    // The recipe gives the difference as a gain, so "-6" arrives as 6 quieter.
    AddRecipe(track, recipe.parent_path() / (words[0] + ".sox"), -std::stof(words[1]), place);
  } else if (first == "all") {
    // SoX would cut what is louder than full scale.
    Amplify(track.mix, -6 - PeakOf(track.mix));
    if (track.loop == 0) FadeEnds(track.mix, track.channels);
    Save(mixed, track.mix);
    place.Sox(Raw(track.channels, mixed) + Raw(track.channels, raw) + words);
    // The mix takes the length and level that the effects gave it. Parts of later lines are added
    // without these effects.
    track.mix = Load(raw);
  } else if (first.find_first_not_of("0123456789.,/") == std::string::npos) {
    // There is no input file: the words of the line must produce the sound themselves.
    place.Sox(Words{"-r", std::to_string(kRate), "-n"} + Raw(track.channels, raw) + words);
    const Samples part = Load(raw);
    // The part is made once and the same samples are added at each start.
    for (const double start : Starts(first, track.loop)) track.Add(part, track.At(start));
  } else {
    throw std::runtime_error(
        "a line begins with a time, all, with, loop, loud, level, ogg or stereo, not " + first);
  }
}

Track Play(const std::filesystem::path& recipe, const Workplace& place) {
  Track track;
  int number = 0;
  std::istringstream lines(ReadFile(recipe));
  for (std::string line; std::getline(lines, line);) try {
      ++number;
      std::istringstream in(line.substr(0, line.find('#')));
      Words words;
      for (std::string word; in >> word;) words.push_back(word);
      if (words.empty()) continue;
      const std::string first = words.front();
      words.erase(words.begin());
      DoLine(track, first, words, recipe, place);
    } catch (const Fault&) {
      // A fault from a recipe below already names its own file and line, so it passes unchanged.
      throw;
    } catch (const std::exception& error) {
      throw Fault(recipe, number, error.what());
    }
  return track;
}

}  // namespace

// Lists the recipe itself and, through its "with" lines, those below it at any depth. One that is
// used twice appears twice.
std::vector<std::filesystem::path> Recipes(const std::filesystem::path& recipe) {
  std::vector<std::filesystem::path> all{recipe};
  std::istringstream lines(ReadFile(recipe));
  for (std::string line; std::getline(lines, line);) {
    std::istringstream in(line);
    std::string first, name;
    if (!(in >> first >> name) || first != "with") continue;
    const auto other = recipe.parent_path() / (name + ".sox");
    if (!std::filesystem::exists(other)) throw Fault(recipe, 0, "there is no recipe " + name);
    const auto below = Recipes(other);
    all.insert(all.end(), below.begin(), below.end());
  }
  return all;
}

Entry Sound(const std::filesystem::path& recipe, const std::string& name) {
  const Workplace place;
  // Stands outside the try, so that its faults keep their line numbers.
  Track track = Play(recipe, place);
  try {
    // Goes before the level is measured, as the folded tail can raise the peak.
    if (track.loop > 0) CloseLoop(track);
    // A mix that measures -22 and should have -16 gets 6 dB more. A "loud" line takes precedence
    // over the peak level.
    Amplify(track.mix, track.loud ? *track.loud - LoudnessOf(track.mix, track.channels, kRate)
                                  : track.peak - PeakOf(track.mix));
    // Above 0 dB a sample is beyond full scale. Raising a sound to its loudness can lead there.
    if (PeakOf(track.mix) > 0) throw std::runtime_error("so loud it would be cut; take less");
    // A loop is not faded, since that would leave a gap at its seam.
    if (track.loop == 0) FadeEnds(track.mix, track.channels);
    const std::string mixed = place.File("mixed");
    Save(mixed, track.mix);
    const std::string file = place.File(("out." + track.format).c_str());
    place.Sox(Raw(track.channels, mixed) +
              (track.format == "ogg" ? Words{"-C", track.quality, file} : Words{"-b", "16", file}));
    // The file is read into the entry before the Workplace removes its folder on return.
    return {name + "." + track.format, ReadFile(file), true};
  } catch (const std::exception& error) {
    throw Fault(recipe, 0, error.what());
  }
}

}  // namespace pack
