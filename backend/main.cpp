// The local back end as a program: serves the app on this machine until it is told to stop.
#include <atomic>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <string>
#include <thread>

#include "backend/Backend.h"
#include "engine/Clock.h"
#include "engine/services/Files.h"
#include "engine/services/Jobs.h"

namespace {
std::atomic<bool> isStopped{false};

int Usage() {
  std::fputs(
      "tessel-backend [--data DIR] [--bundles DIR] [--port N] [--status-port N]\n"
      "  --data         where accounts and progress are kept (the app's data folder)\n"
      "  --bundles      what the app can fetch (the folder \"bundles\" beside this program)\n"
      "  --port         for HTTP (8610); the socket takes the next one\n"
      "  --status-port  HTTP there, too. An app of the channel \"Test\" with this machine as its\n"
      "                 testServer wants --port 17653 --status-port 14545\n",
      stderr);
  return 2;
}
}  // namespace

int main(int argc, char** argv) {
  const std::string program = argv[0];
  const size_t name = program.rfind('/');
  backend::Backend::Options options{
      .dataFolder = engine::Files::DataFolder(),
      .bundleFolder = (name == program.npos ? "." : program.substr(0, name)) + "/bundles",
      .webPort = 8610};
  for (int i = 1; i < argc; i += 2) {
    if (i + 1 == argc) return Usage();
    if (!std::strcmp(argv[i], "--data"))
      options.dataFolder = argv[i + 1];
    else if (!std::strcmp(argv[i], "--bundles"))
      options.bundleFolder = argv[i + 1];
    else if (!std::strcmp(argv[i], "--port"))
      options.webPort = std::atoi(argv[i + 1]);
    else if (!std::strcmp(argv[i], "--status-port"))
      options.statusPort = std::atoi(argv[i + 1]);
    else
      return Usage();
  }
  if (options.webPort < 1 || options.webPort > 65534) return Usage();
  if (options.statusPort < 0 || options.statusPort > 65535) return Usage();
  options.socketPort = options.webPort + 1;
  options.onCode = [](const std::string& phone, const std::string& code) {
    std::printf("Text message to %s: your code is %s\n", phone.c_str(), code.c_str());
    std::fflush(stdout);
  };
  for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { isStopped = true; });

  try {
    // Where the app of that folder looks for this back end.
    const std::string settings = options.dataFolder + "/backend/settings.json";
    backend::Backend server(std::move(options));
    engine::Files::Write(settings, server.Settings());
    std::printf("Serving at http://127.0.0.1:%d\n", server.WebPort());
    std::fflush(stdout);
    while (!isStopped) {
      engine::Clock::Advance(0);
      engine::Jobs::RunPosted();
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "tessel-backend: %s\n", failure.what());
    return 1;
  }
  engine::Jobs::Shutdown();
}
