#include "tools/pack/Sound.h"

#include <fcntl.h>
#include <spawn.h>
#include <stdlib.h>
#include <sys/wait.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <sstream>

#include "tools/pack/Fault.h"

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
    std::vector<char*> arguments;
    for (auto& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    const std::string log = File("log");
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, 0, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_addopen(&files, 2, log.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    pid_t child;
    const int started = posix_spawnp(&child, "sox", &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    if (started != 0) throw std::runtime_error("sox cannot be started; is it installed?");
    int status = 0;
    waitpid(child, &status, 0);
    if (status != 0) {
      const std::string said = ReadFile(log);
      throw std::runtime_error(said.substr(0, said.find('\n')));
    }
  }

 private:
  std::filesystem::path folder_;
};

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

// Brings the loudest sample to the level, and the ends to silence so that they don't click.
void Finish(Samples& samples, int channels, float level) {
  float peak = 0;
  for (float sample : samples) peak = std::max(peak, std::abs(sample));
  if (peak == 0) throw std::runtime_error("a silent sound");
  const float gain = std::pow(10.f, level / 20) / peak;
  const size_t frames = samples.size() / channels;
  const float in = kRate * 0.001f, out = kRate * 0.010f;
  for (size_t i = 0; i < samples.size(); ++i) {
    const size_t frame = i / channels;
    samples[i] *= gain * std::min({1.f, frame / in, (frames - 1 - frame) / out});
  }
}

}  // namespace

Entry Sound(const std::filesystem::path& recipe, const std::string& name) {
  const Workplace place;
  const std::string raw = place.File("raw"), mixed = place.File("mixed");
  int channels = 1, number = 0;
  float level = -9;
  std::string format = "wav", quality = "4";
  Samples mix;
  std::istringstream lines(ReadFile(recipe));
  for (std::string line; std::getline(lines, line);) try {
      ++number;
      std::istringstream in(line.substr(0, line.find('#')));
      Words words;
      for (std::string word; in >> word;) words.push_back(word);
      if (words.empty()) continue;
      const std::string first = words.front();
      words.erase(words.begin());
      if (first == "stereo") {
        if (!mix.empty()) throw std::runtime_error("stereo comes before the first part");
        channels = 2;
      } else if (first == "ogg") {
        format = first;
        if (!words.empty()) quality = words[0];
      } else if (first == "level" && words.size() == 1) {
        level = std::stof(words[0]);
      } else if (first == "all") {
        // SoX would cut what is louder than full scale.
        Finish(mix, channels, -6);
        Save(mixed, mix);
        place.Sox(Raw(channels, mixed) + Raw(channels, raw) + words);
        mix = Load(raw);
      } else if (first.find_first_not_of("0123456789.") == std::string::npos) {
        place.Sox(Words{"-r", std::to_string(kRate), "-n"} + Raw(channels, raw) + words);
        const Samples part = Load(raw);
        const size_t start = std::lround(std::stod(first) * kRate) * channels;
        mix.resize(std::max(mix.size(), start + part.size()));
        for (size_t i = 0; i < part.size(); ++i) mix[start + i] += part[i];
      } else {
        throw std::runtime_error("a line begins with a time, all, level, ogg or stereo, not " +
                                 first);
      }
    } catch (const std::exception& error) {
      throw Fault(recipe, number, error.what());
    }
  try {
    Finish(mix, channels, level);
    Save(mixed, mix);
    const std::string file = place.File(("out." + format).c_str());
    place.Sox(Raw(channels, mixed) +
              (format == "ogg" ? Words{"-C", quality, file} : Words{"-b", "16", file}));
    return {name + "." + format, ReadFile(file), true};
  } catch (const std::exception& error) {
    throw Fault(recipe, 0, error.what());
  }
}

}  // namespace pack
