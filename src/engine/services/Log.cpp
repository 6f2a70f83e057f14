/*
 * Writes each message to stderr as one line and then hands the text, without its prefix, to the
 * listener if one is set. One lock guards both the listener and the set of warnings already given.
 * A flag for each thread keeps a listener that logs from being called again.
 */
#include "engine/services/Log.h"

#include <cstdio>
#include <memory>
#include <mutex>
#include <set>
#include <string>

namespace engine {
namespace {
std::mutex listenerLock;
std::shared_ptr<const Log::Listener> listener;
thread_local bool listening = false;

void Write(Log::Level level, const char* name, std::string_view text) {
  std::string line(name);
  line.append(text).push_back('\n');
  std::fwrite(line.data(), 1, line.size(), stderr);

  if (listening) return;
  std::shared_ptr<const Log::Listener> current;
  {
    std::lock_guard hold(listenerLock);
    // The copy keeps the listener alive through the call, even if another thread replaces it. The
    // call runs unlocked, so a listener may use `WarnOnce` or `SetListener`, which take this lock.
    current = listener;
  }
  if (!current) return;
  listening = true;
  try {
    (*current)(level, text);
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "error: log listener: %s\n", failure.what());
  }
  listening = false;
}
}  // namespace

void Log::Info(std::string_view text) { Write(Level::Info, "", text); }
void Log::Warning(std::string_view text) { Write(Level::Warning, "warning: ", text); }
void Log::Error(std::string_view text) { Write(Level::Error, "error: ", text); }

void Log::WarnOnce(std::string_view what, std::string_view where) {
  static std::set<std::string, std::less<>> known;
  {
    std::lock_guard hold(listenerLock);
    // Only `what` decides: the same `what` with another `where` stays silent.
    if (!known.emplace(what).second) return;
  }
  std::string text(what);
  if (!where.empty()) text.append(" (").append(where).append(")");
  Warning(text);
}

void Log::SetListener(Listener value) {
  auto next = value ? std::make_shared<const Listener>(std::move(value)) : nullptr;
  std::lock_guard hold(listenerLock);
  // The former listener is destroyed with `next`, after the lock is released.
  listener.swap(next);
}

}  // namespace engine
