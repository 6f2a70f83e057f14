/*
 * Reads camera pictures in background jobs, one at a time: Take() starts the next read and hands
 * out what an earlier one brought.
 */
#include "engine/video/Camera.h"

#include <utility>

#include "engine/services/Jobs.h"
#include "engine/video/VideoDecoder.h"

namespace engine {

// Belongs to the thread that reads while `isBusy`.
struct Camera::State {
  std::string kind, name;
  std::unique_ptr<VideoDecoder> decoder;
  bool isBusy = false, isBroken = false;
  Picture newest;

  Picture Read() {
    // Opened by the first read, inside the job, so that Take() does not wait for the device.
    if (!decoder) decoder = VideoDecoder::OpenCamera(kind.c_str(), name.c_str());
    return decoder ? decoder->Next().picture : Picture();
  }
};

Camera::Camera(std::string kind, std::string name)
    : state_(std::make_shared<State>(State{std::move(kind), std::move(name)})) {}

Picture Camera::Take() {
  if (!state_->isBusy && !state_->isBroken) {
    state_->isBusy = true;
    Jobs::Run([state = state_] { return state->Read(); },
              [state = state_](Picture picture) {
                state->isBusy = false;
                // One empty picture ends the reading for good.
                state->isBroken = !picture;
                state->newest = std::move(picture);
              });
  }
  // Moved out, so each picture is handed out once.
  return std::exchange(state_->newest, {});
}

}  // namespace engine
