/*
 * Runs one thread that plays all voices through OpenAL. `Play`, `Wake` and `Stop` only leave word
 * under `lock_` and wake it; `Work` takes in new voices, updates a `SoundSource` for each without
 * the lock, drops those that are over, and sleeps until the next tick or call. The device is
 * opened, used and closed on that thread.
 */
#include "engine/services/SoundOutput.h"

#include <AL/alext.h>

#include <chrono>

#include "engine/services/Log.h"
#include "engine/services/SoundSource.h"

namespace engine {
namespace {
// Well below the quarter second that one piece of a track lasts, so used buffers are refilled in
// time.
constexpr auto kTick = std::chrono::milliseconds(40);
constexpr auto kRestAfter = std::chrono::seconds(5);
}  // namespace

void SoundOutput::Play(std::shared_ptr<Voice> voice) {
  std::lock_guard hold(lock_);
  // True for the first sound and again after `Stop`, which has joined the old thread.
  if (!thread_.joinable()) {
    stopping_ = false;
    thread_ = std::thread([this] { Work(); });
  }
  added_.push_back(std::move(voice));
  wake_.notify_one();
}

void SoundOutput::Wake() {
  std::lock_guard hold(lock_);
  changed_ = true;
  wake_.notify_one();
}

void SoundOutput::Stop() {
  {
    std::lock_guard hold(lock_);
    if (!thread_.joinable()) return;
    stopping_ = true;
    // `join` has to wait for the round that `Work` is in, so loading is broken off first.
    // `playing_` is kept beside the sources so that the inputs can be reached from here.
    for (const auto* voices : {&added_, &playing_}) {
      for (const auto& voice : *voices)
        if (voice->input) voice->input->Abort();
    }
    wake_.notify_one();
  }
  // Outside the block above, because `Work` needs the lock to finish.
  thread_.join();
  added_.clear();
  playing_.clear();
}

void SoundOutput::Work() {
  // Done before the lock is taken, so `Play` does not wait for the device.
  const bool hasDevice = OpenDevice();
  std::vector<std::unique_ptr<SoundSource>> sources;
  std::unique_lock hold(lock_);
  while (!stopping_) {
    std::vector<std::shared_ptr<Voice>> added;
    added.swap(added_);
    // In the same order as `sources`; the removal below relies on one index for both.
    playing_.insert(playing_.end(), added.begin(), added.end());
    // Cleared before the voices are looked at, so that a `Wake` during the update ends the next
    // wait at once.
    changed_ = false;
    hold.unlock();

    if (!added.empty()) Rest(false);
    for (auto& voice : added)
      sources.push_back(std::make_unique<SoundSource>(std::move(voice), hasDevice));
    std::vector<bool> isOver;
    // Without the lock, as decoding may take a while and the main thread must not wait for it.
    for (const auto& source : sources) isOver.push_back(!source->Update());

    hold.lock();
    // Backwards, so that erasing does not shift the entries still to be checked.
    for (size_t i = sources.size(); i-- > 0;) {
      if (!isOver[i]) continue;
      sources.erase(sources.begin() + static_cast<ptrdiff_t>(i));
      playing_.erase(playing_.begin() + static_cast<ptrdiff_t>(i));
    }
    const auto isWoken = [this] { return stopping_ || changed_ || !added_.empty(); };
    if (!sources.empty()) {
      wake_.wait_for(hold, kTick, isWoken);
    } else if (!wake_.wait_for(hold, kRestAfter, isWoken)) {
      // Five seconds without a voice: the device is paused, and the thread sleeps with no time
      // limit until it is called.
      Rest(true);
      wake_.wait(hold, isWoken);
    }
  }
  hold.unlock();
  // The sources still make OpenAL calls when they go, so they must go before the context does.
  sources.clear();
  CloseDevice();
}

bool SoundOutput::OpenDevice() {
  device_ = alcOpenDevice(nullptr);
  context_ = device_ ? alcCreateContext(device_, nullptr) : nullptr;
  if (context_ && alcMakeContextCurrent(context_)) return true;
  CloseDevice();
  Log::Warning("No sound device; the app stays silent");
  return false;
}

void SoundOutput::CloseDevice() {
  alcMakeContextCurrent(nullptr);
  if (context_) alcDestroyContext(context_);
  if (device_) alcCloseDevice(device_);
  context_ = nullptr;
  device_ = nullptr;
}

// An open device costs processor time even in silence.
void SoundOutput::Rest(bool rest) {
  if (!device_ || rest == isResting_) return;
  isResting_ = rest;
  const char* name = rest ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
  const auto act = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(device_, name));
  // Where the device lacks this extension there is no such function, and it simply runs on.
  if (act) act(device_);
}

}  // namespace engine
