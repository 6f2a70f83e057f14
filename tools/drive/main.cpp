// Runs the app without a window and obeys a script: see `tessel-drive --help`.
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <optional>

#include "backend/Backend.h"
#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/services/Files.h"
#include "engine/services/Web.h"
#include "foundation/EternalGameObject.h"
#include "foundation/Settings.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Options.h"

namespace {

// A new folder that goes with the run, unless one is given. In a kept one the next run begins a
// minute after the last.
class DataFolder {
 public:
  // isOurs_ is set from path_ and not from given, which has been moved from by then. That needs
  // path_ to be declared before isOurs_, as members are initialised in the order of declaration.
  explicit DataFolder(std::string given) : path_(std::move(given)), isOurs_(path_.empty()) {
    if (!isOurs_) return;
    std::string name = std::filesystem::temp_directory_path() / "tessel-drive-XXXXXX";
    // mkdtemp replaces the six X in the string itself, so name holds the real path afterwards.
    if (!mkdtemp(name.data())) throw std::runtime_error("no folder for the data");
    path_ = name;
  }
  // A folder of our own goes with all that is in it; a given one gets the time at which the run
  // ended, which Begin reads next time. The error code keeps remove_all from throwing in a
  // destructor.
  ~DataFolder() {
    std::error_code ignored;
    if (isOurs_)
      std::filesystem::remove_all(path_, ignored);
    else
      engine::Files::Write(TimeFile(), std::to_string(engine::Clock::UnixMillis()));
  }
  const std::string& Path() const { return path_; }

  // When the run begins, in milliseconds since 1970.
  int64_t Begin() const {
    // Three cases, in this order: a folder with a stored time goes on 60,000 ms after it, an empty
    // or unreadable one begins at the fixed noon, and one with other contents but no stored time
    // takes the clock as it is.
    constexpr int64_t kMinute = 60'000, kNoonInBeijing = 1'767'240'000'000;
    if (const auto last = engine::Files::Read(TimeFile()))
      return std::atoll(last->c_str()) + kMinute;
    std::error_code none;
    const bool isNew = std::filesystem::is_empty(path_, none) || none;
    return isNew ? kNoonInBeijing : engine::Clock::UnixMillis();
  }

 private:
  std::string TimeFile() const { return path_ + "/drive.time"; }
  std::string path_;
  bool isOurs_;
};

int Drive(const Options& options, std::istream& script) {
  // Declared first and so destroyed last: the back end and the driver, which work with this
  // folder, are gone before it is removed or gets its time.
  const DataFolder data(options.data);
  // The settings may stand in there.
  engine::Files::SetDataFolder(data.Path());
  // Begin may read the clock, so it is evaluated before the clock changes to steps. The back end
  // and the app start after this and find the new time.
  engine::Clock::UseSteps(data.Begin());
  engine::Random::Main().Seed(options.seed);
  EternalGameObject::isDebugLog = options.log;
  if (!options.bundles.empty()) engine::Files::SetPackagedFolder(options.bundles);

  std::optional<backend::Backend> local;
  // Without a server given, a back end runs in this process and tells the app its settings.
  // Otherwise local stays empty, which the hooks below have to allow for.
  if (options.server.empty()) {
    local.emplace(backend::Backend::Options{.dataFolder = data.Path(),
                                            .bundleFolder = engine::Files::PackagedFolder(),
                                            .seed = options.seed});
    Settings::Add(JsonData::Parse(local->Settings()));
  } else {
    const std::string web = "http://" + options.server;
    Settings::Set("server", web);
    Settings::Set("statusServer", web);
    Settings::Set("storage", web + "/storage");
  }

  App::Options app = options.app;
  app.dataFolder = data.Path();
  // Used for the first start and for each restart, with the same options. A refusal becomes an
  // exception, which main reports with exit code 2.
  const auto open = [&app] {
    std::string why;
    if (!App::Open(app, why)) throw std::runtime_error(why);
    App::Frame(0);
  };
  open();
  // The time passes while the app is closed. The data folder and the local back end stay, so the
  // app comes back to what was there before.
  const auto restart = [&open](double seconds) {
    App::Close();
    engine::Clock::Advance(seconds);
    open();
  };
  Driver driver({.code = [&local] { return local ? local->LastCode() : std::string(); },
                 .restart = restart,
                 .network =
                     [&local](bool isOn) {
                       // Switching on needs no more than this. Switching off also makes a local
                       // back end unreachable for a moment; it is reachable again at the end, and
                       // it is the switch in Web that keeps the network off.
                       engine::Web::SetNetwork(isOn);
                       if (isOn || !local) return;
                       local->SetReachable(false);  // the app opens nothing new by itself
                       local->SetReachable(true);
                     },
                 .isServerElsewhere = !local});
  // Exit code 1 means that Obey returned false. Wrong options, an unreadable script and exceptions
  // give 2.
  const bool isGood = driver.Obey(script);
  App::Close();
  return isGood ? 0 : 1;
}

}  // namespace

int main(int argc, char** argv) {
  ::setenv("TZ", "CST-8", 0);  // the clock begins at noon there
  Options options;
  const std::vector<std::string> words(argv + 1, argv + argc);
  if (!options.Read(words)) {
    // Read returns false for a request for help too. Only "--help" as the single word counts as
    // asked for and goes to standard output with code 0.
    const bool isAsked = words == std::vector<std::string>{"--help"};
    std::fputs(Options::Help().c_str(), isAsked ? stdout : stderr);
    return isAsked ? 0 : 2;
  }
  std::ifstream file;
  // Opened before Drive, so a wrong file name ends the run before a folder is made or the app
  // started.
  if (options.file != "-") {
    file.open(options.file);
    if (!file) {
      std::fprintf(stderr, "tessel-drive: can't read %s\n", options.file.c_str());
      return 2;
    }
  }
  try {
    return Drive(options, options.file == "-" ? std::cin : file);
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "tessel-drive: %s\n", failure.what());
    return 2;
  }
}
