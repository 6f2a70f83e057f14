#pragma once
#include <AL/al.h>
#include <AL/alc.h>

#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/services/Voice.h"

namespace engine {

class SoundSource;

// The sound device and the thread that feeds it. It starts with the first sound, so that neither
// the app's start nor a frame waits for the device. Without a device voices just run by the clock.
class SoundOutput {
 public:
  ~SoundOutput() { Stop(); }

  void Play(std::shared_ptr<Voice> voice);
  // Something wanted of a voice has changed.
  void Wake();
  void Stop();

 private:
  void Work();
  bool OpenDevice();
  void CloseDevice();
  void Rest(bool rest);

  std::mutex lock_;
  std::condition_variable wake_;
  std::thread thread_;
  std::vector<std::shared_ptr<Voice>> added_, playing_;
  bool changed_ = false, stopping_ = false;

  ALCdevice* device_ = nullptr;
  ALCcontext* context_ = nullptr;
  bool isResting_ = false;
};

}  // namespace engine
