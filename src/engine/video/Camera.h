#pragma once
#include <memory>
#include <string>

#include "engine/draw/Picture.h"

namespace engine {

// A camera, picture by picture. It is opened and read on another thread, and closed with the last
// copy of this.
class Camera {
 public:
  // By the media library's names for its kind and for itself.
  Camera(std::string kind, std::string name);

  // The newest picture since the last call. None when there isn't another one yet, which a broken
  // camera never changes.
  Picture Take();

 private:
  struct State;
  std::shared_ptr<State> state_;
};

}  // namespace engine
