// The local back end as a program: serves the app on this machine until it is told to stop.
#include <fcntl.h>
#include <sys/file.h>

#include <atomic>
#include <cerrno>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <system_error>
#include <thread>
#include <vector>

#include "backend/Backend.h"
#include "engine/Clock.h"
#include "engine/services/Files.h"
#include "engine/services/Jobs.h"

namespace {
constexpr double kLongestEnd = 2;
std::atomic<bool> isStopped{false};

int Usage() {
  std::fputs(
      "tessel-backend [--data DIR] [--bundles DIR] [--port N] [--status-port N]\n"
      "  --data         where accounts and progress are kept (the app's data folder)\n"
      "  --bundles      what the app can fetch (the folder \"bundles\" beside this program)\n"
      "  --port         for HTTP, the socket takes the next one (those that this folder had last,\n"
      "                 or the first two from 8610 on that are free)\n"
      "  --status-port  HTTP there, too. An app of the channel \"Test\" with this machine as its\n"
      "                 testServer wants --port 17653 --status-port 14545\n",
      stderr);
  return 2;
}

// Two of them on one folder would write over each other's accounts. The system ends the lock with
// the process.
void Lock(const std::string& folder) {
  engine::Files::MakeFolder(folder);
  const int file = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (file >= 0 && ::flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
    throw std::runtime_error("Tessel may be open already: another back end serves " + folder);
}

int PortIn(const std::string& settings) {
  const auto known =
      nlohmann::json::parse(engine::Files::Read(settings).value_or(""), nullptr, false);
  const auto address = known.is_object() ? known.find("server") : known.end();
  if (address == known.end() || !address->is_string()) return 0;
  const std::string text = *address;
  return std::atoi(text.substr(text.rfind(':') + 1).c_str());
}

// At the first of these ports that is free together with the next one.
std::unique_ptr<backend::Backend> Serve(backend::Backend::Options options,
                                        const std::vector<int>& ports) {
  for (const int port : ports) {
    options.webPort = port;
    options.socketPort = port + 1;
    try {
      return std::make_unique<backend::Backend>(options);
    } catch (const std::system_error& failure) {
      if (failure.code() != std::errc::address_in_use || port == ports.back()) throw;
    }
  }
  return nullptr;
}
}  // namespace

int main(int argc, char** argv) {
  const std::string program = argv[0];
  const size_t name = program.rfind('/');
  backend::Backend::Options options{
      .dataFolder = engine::Files::DataFolder(),
      .bundleFolder = (name == program.npos ? "." : program.substr(0, name)) + "/bundles"};
  std::optional<int> port;
  for (int i = 1; i < argc; i += 2) {
    if (i + 1 == argc) return Usage();
    if (!std::strcmp(argv[i], "--data"))
      options.dataFolder = argv[i + 1];
    else if (!std::strcmp(argv[i], "--bundles"))
      options.bundleFolder = argv[i + 1];
    else if (!std::strcmp(argv[i], "--port"))
      port = std::atoi(argv[i + 1]);
    else if (!std::strcmp(argv[i], "--status-port"))
      options.statusPort = std::atoi(argv[i + 1]);
    else
      return Usage();
  }
  const auto isPort = [](int number) { return number > 0 && number < 65535; };
  if (port && !isPort(*port)) return Usage();
  if (options.statusPort < 0 || options.statusPort > 65535) return Usage();
  options.onCode = [](const std::string& phone, const std::string& code) {
    std::printf("Text message to %s: your code is %s\n", phone.c_str(), code.c_str());
    std::fflush(stdout);
  };
  // A script that runs it beside the app keeps Ctrl-C from it: the app may still have to send.
  for (const int signal : {SIGINT, SIGTERM})
    if (std::signal(signal, SIG_IGN) != SIG_IGN) std::signal(signal, [](int) { isStopped = true; });

  try {
    // Where the app of that folder looks for this back end.
    const std::string folder = options.dataFolder + "/backend",
                      settings = folder + "/settings.json";
    Lock(folder);
    std::vector<int> ports;
    if (port) {
      ports = {*port};
    } else {
      if (const int last = PortIn(settings); isPort(last)) ports.push_back(last);
      for (int next = 8610; next < 8710; ++next) ports.push_back(next);
    }
    const auto server = Serve(options, ports);
    if (!engine::Files::Write(settings, server->Settings()))
      throw std::runtime_error("cannot write " + settings);
    std::printf("Serving at http://127.0.0.1:%d\n", server->WebPort());
    std::fflush(stdout);
    const auto serve = [] {
      engine::Clock::Advance(0);
      engine::Jobs::RunPosted();
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    };
    while (!isStopped) serve();
    // An app that is told to end at the same time may still have to send.
    const double latest = engine::Clock::RealTime() + kLongestEnd;
    while (server->IsInUse() && engine::Clock::RealTime() < latest) serve();
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "tessel-backend: %s\n", failure.what());
    return 1;
  }
  engine::Jobs::Shutdown();
}
