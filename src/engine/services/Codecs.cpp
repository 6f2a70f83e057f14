/*
 * Loads the media libraries on first demand and fills a table with the addresses of their
 * functions. `Codecs::Get` does this once and keeps the outcome, a failure too; `LoadDevices`
 * builds on it to register the camera inputs.
 */
#include "engine/services/Codecs.h"

#include <dlfcn.h>

#include <string>

#include "engine/services/Log.h"

namespace engine {
namespace {
void* Load(const char* name, int version) {
  // The major version is that of the headers compiled against, because structures and signatures
  // may differ in another one.
  const std::string file = "lib" + std::string(name) + ".so." + std::to_string(version);
  void* library = ::dlopen(file.c_str(), RTLD_NOW | RTLD_LOCAL);
  if (!library) Log::Error("Cannot load " + file + "; what it decodes is missing");
  return library;
}

const Codecs* LoadAll() {
  // Later libraries depend on earlier ones. The chain stops at the first that fails, so only one
  // line is logged, and testing the last pointer covers all five.
  void* const avutil = Load("avutil", LIBAVUTIL_VERSION_MAJOR);
  void* const swresample = avutil ? Load("swresample", LIBSWRESAMPLE_VERSION_MAJOR) : nullptr;
  void* const swscale = swresample ? Load("swscale", LIBSWSCALE_VERSION_MAJOR) : nullptr;
  void* const avcodec = swscale ? Load("avcodec", LIBAVCODEC_VERSION_MAJOR) : nullptr;
  void* const avformat = avcodec ? Load("avformat", LIBAVFORMAT_VERSION_MAJOR) : nullptr;
  if (!avformat) return nullptr;

  static Codecs codecs;
#define ENGINE_FIND_CODEC(library, function)                                                \
  codecs.function = reinterpret_cast<decltype(codecs.function)>(dlsym(library, #function)); \
  if (!codecs.function) {                                                                   \
    Log::Error("Missing in " #library ": " #function);                                      \
    return nullptr;                                                                         \
  }
  ENGINE_CODEC_FUNCTIONS(ENGINE_FIND_CODEC)
#undef ENGINE_FIND_CODEC
  codecs.av_log_set_level(AV_LOG_QUIET);
  return &codecs;
}
}  // namespace

bool Codecs::LoadDevices() {
  static const bool isLoaded = [] {
    // Its version moves along with that of this other library.
    void* const avdevice = Get() ? Load("avdevice", LIBAVFORMAT_VERSION_MAJOR) : nullptr;
    using Register = void (*)();
    const auto add =
        avdevice ? reinterpret_cast<Register>(dlsym(avdevice, "avdevice_register_all")) : nullptr;
    if (add) add();
    return add != nullptr;
  }();
  return isLoaded;
}

const Codecs* Codecs::Get() {
  // The first caller loads, and other threads that arrive meanwhile wait here for the result.
  static const Codecs* const codecs = LoadAll();
  return codecs;
}

}  // namespace engine
