/*
 * Looks up, stores and deletes single passwords through libsecret, which is loaded at run time, so
 * the program also starts where the library is not installed. Each public call packs its work into
 * a lambda and hands it to `Ask`, which runs it on a thread of its own and waits at most two
 * seconds. A library that can't be loaded, an error and a late answer all come back as `Missing`.
 * The first `Missing` is remembered, and each later call returns it at once.
 */
#include "engine/services/SecretService.h"

#include <dlfcn.h>
#include <libsecret/secret.h>

#include <chrono>
#include <cstdlib>
#include <functional>
#include <future>
#include <memory>
#include <thread>

#include "engine/services/Files.h"
#include "engine/services/Log.h"

namespace engine {
namespace {
// The few functions that are used, found when the library is there.
struct Library {
  decltype(&secret_password_lookup_sync) lookup = nullptr;
  decltype(&secret_password_store_sync) store = nullptr;
  decltype(&secret_password_clear_sync) clear = nullptr;
  decltype(&secret_password_free) free = nullptr;
  decltype(&g_error_free) freeError = nullptr;
  bool isThere = false;

  Library() {
    // The handle is not closed, since the functions found through it are called for the rest of
    // the run.
    void* library = ::dlopen("libsecret-1.so.0", RTLD_NOW | RTLD_LOCAL);
    if (!library) return;
    const auto find = [&](auto& function, const char* name) {
      function = reinterpret_cast<std::decay_t<decltype(function)>>(::dlsym(library, name));
      return function != nullptr;
    };
    // The chain stops at the first name that is not found, so this is true only when all five
    // pointers are set. `g_error_free` belongs to GLib; dlsym reaches it because it also searches
    // the libraries that this one depends on.
    isThere = find(lookup, "secret_password_lookup_sync") &&
              find(store, "secret_password_store_sync") &&
              find(clear, "secret_password_clear_sync") && find(free, "secret_password_free") &&
              find(freeError, "g_error_free");
  }
};

// A secret is told apart by one text attribute, "key"; the entry with a null name ends the list.
const SecretSchema kSchema = {
    "tessel.Secret", SECRET_SCHEMA_NONE, {{"key", SECRET_SCHEMA_ATTRIBUTE_STRING}, {nullptr}}};

using Result = SecretService::Result;
using Work = std::function<Result(const Library&, GError**)>;

// Without a bus of its own the library would try to start one, which takes long.
bool HasSessionBus() {
  if (std::getenv("DBUS_SESSION_BUS_ADDRESS")) return true;
  const char* folder = std::getenv("XDG_RUNTIME_DIR");
  return folder && Files::Exists(std::string(folder) + "/bus");
}

Result Ask(Work work) {
  // The bus is looked for only once, at the first call.
  static bool isMissing = !HasSessionBus();
  if (isMissing) return Result::Missing;
  // The thread is left to itself when the service is silent, so all it uses is its own.
  std::promise<Result> promise;
  std::future<Result> answer = promise.get_future();
  // The promise is moved into the thread, so a late `set_value` still has a valid place to write
  // to after `Ask` has returned. The future does not hold up the return either, as it does not
  // come from std::async.
  std::thread([work = std::move(work), promise = std::move(promise)]() mutable {
    // Loaded by the first thread that gets here, so loading counts towards its two seconds.
    static const Library library;
    if (!library.isThere) return promise.set_value(Result::Missing);
    GError* error = nullptr;
    Result result = work(library, &error);
    // An error outweighs what the work returned: a failed lookup gives null, which alone would
    // read as `None`.
    if (error) {
      library.freeError(error);
      result = Result::Missing;
    }
    promise.set_value(result);
  }).detach();
  const bool answered = answer.wait_for(std::chrono::seconds(2)) == std::future_status::ready;
  const Result result = answered ? answer.get() : Result::Missing;
  isMissing = result == Result::Missing;
  if (isMissing) Log::Info("No secret service; secrets are kept in an encrypted file");
  return result;
}
}  // namespace

Result SecretService::Get(const std::string& key, std::string& value) {
  // Shared with the thread, which may still write to it after `Get` has given up; a reference to
  // `value` could be dangling by then.
  auto found = std::make_shared<std::string>();
  const Result result = Ask([key, found](const Library& library, GError** error) {
    char* text = library.lookup(&kSchema, nullptr, error, "key", key.c_str(), nullptr);
    if (!text) return Result::None;
    *found = text;
    library.free(text);
    return Result::Done;
  });
  if (result == Result::Done) value = *found;
  return result;
}

Result SecretService::Set(const std::string& key, const std::string& value) {
  return Ask([key, value](const Library& library, GError** error) {
    const bool stored = library.store(&kSchema, SECRET_COLLECTION_DEFAULT, "Tessel", value.c_str(),
                                      nullptr, error, "key", key.c_str(), nullptr);
    return stored ? Result::Done : Result::Missing;
  });
}

Result SecretService::Delete(const std::string& key) {
  return Ask([key](const Library& library, GError** error) {
    // False without an error means that nothing matched the key.
    const bool found = library.clear(&kSchema, nullptr, error, "key", key.c_str(), nullptr);
    return found ? Result::Done : Result::None;
  });
}

}  // namespace engine
