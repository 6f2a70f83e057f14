// Runs the app without a window and obeys a script; see Driver.h and --help.
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <optional>

#include "app/App.h"
#include "backend/Backend.h"
#include "engine/Clock.h"
#include "engine/Random.h"
#include "foundation/Settings.h"
#include "tools/drive/Driver.h"

namespace {

int Usage() {
  std::fputs(
      "tessel-drive FILE|- [--size WxH] [--lang zh|en] [--seed N] [--data DIR] [--server "
      "HOST:PORT]\n"
      "One command a line; # begins a comment:\n"
      "  open TYPE                        a page or panel by its type name\n"
      "  tap NAME / hold NAME SECONDS / drag NAME DX DY / type NAME TEXT / key back\n"
      "  touch FINGER down|move|up X Y\n"
      "  wait SECONDS / until NAME [SECONDS]\n"
      "  expect NAME [TEXT] / expect-not NAME   * in TEXT stands for anything\n"
      "  server do=late at=10010 seconds=5   makes the back end misbehave; see its Control.cpp\n"
      "  network on|off\n"
      "  tree [NAME] / shot FILE.png\n"
      "NAME is an object's name or a path; $code is the last verification code.\n",
      stderr);
  return 2;
}

// A new folder that goes with the run, unless one is given.
class DataFolder {
 public:
  explicit DataFolder(std::string given) : path_(std::move(given)), isOurs_(path_.empty()) {
    if (!isOurs_) return;
    std::string name = std::filesystem::temp_directory_path() / "tessel-drive-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("no folder for the data");
    path_ = name;
  }
  ~DataFolder() {
    std::error_code ignored;
    if (isOurs_) std::filesystem::remove_all(path_, ignored);
  }
  const std::string& Path() const { return path_; }

 private:
  std::string path_;
  bool isOurs_;
};

int Obey(std::istream& script, Driver& driver) {
  std::string line;
  for (int number = 1; std::getline(script, line); ++number) {
    try {
      driver.Run(line);
    } catch (const std::exception& failure) {
      std::fprintf(stderr, "line %d: %s: %s\n", number, line.c_str(), failure.what());
      return 1;
    }
  }
  return 0;
}

}  // namespace

int main(int argc, char** argv) {
  App::Options options{.language = "zh", .width = 1080, .height = 1920, .offscreen = true};
  std::string file, given, server;
  uint64_t seed = 1;
  for (int i = 1; i < argc; ++i) {
    if (std::strncmp(argv[i], "--", 2)) {
      file = argv[i];
      continue;
    }
    if (i + 1 == argc) return Usage();
    const std::string name = argv[i], value = argv[++i];
    if (name == "--lang") {
      options.language = value;
    } else if (name == "--seed") {
      seed = std::strtoull(value.c_str(), nullptr, 10);
    } else if (name == "--data") {
      given = value;
    } else if (name == "--server") {
      server = value;
    } else if (name != "--size" ||
               std::sscanf(value.c_str(), "%dx%d", &options.width, &options.height) != 2) {
      return Usage();
    }
  }
  if (file.empty()) return Usage();
  std::ifstream opened;
  if (file != "-") {
    opened.open(file);
    if (!opened) {
      std::fprintf(stderr, "tessel-drive: can't read %s\n", file.c_str());
      return 2;
    }
  }

  try {
    const DataFolder data(given);
    options.dataFolder = data.Path();
    // Noon in Beijing; with a kept data folder, time has gone on.
    const int64_t start = given.empty() ? 1767240000000 : engine::Clock::UnixMillis();
    engine::Clock::UseSteps(start);
    engine::Random::Main().Seed(seed);

    std::optional<backend::Backend> local;
    if (server.empty()) {
      const auto bundles =
          std::filesystem::read_symlink("/proc/self/exe").parent_path() / "bundles";
      local.emplace(backend::Backend::Options{
          .dataFolder = data.Path(), .bundleFolder = bundles, .seed = seed});
      const JsonData settings = JsonData::Parse(local->Settings());
      for (size_t i = 0; i < settings.Size(); ++i) Settings::Set(settings.Name(i), settings[i]);
    } else {
      const std::string web = "http://" + server;
      Settings::Set("server", web);
      Settings::Set("statusServer", web);
      Settings::Set("storage", web + "/storage");
    }

    std::string why;
    if (!App::Open(options, why)) throw std::runtime_error(why);
    Driver driver([&local] { return local ? local->LastCode() : std::string(); });
    App::Frame(0);
    const int result = Obey(file == "-" ? std::cin : opened, driver);
    App::Close();
    return result;
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "tessel-drive: %s\n", failure.what());
    return 2;
  }
}
