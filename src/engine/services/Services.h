#pragma once

namespace engine {

// What the frame loop and the end of the process owe to the services of this folder.
class Services {
 public:
  // At the start of each frame, after the clock has moved: hands over what other threads have
  // finished, and saves changed preferences.
  static void Frame();
  // Ends sounds, requests and jobs, in an order in which none calls back any more, and saves the
  // preferences. All of them can be used again afterwards.
  static void Shutdown();
};

}  // namespace engine
