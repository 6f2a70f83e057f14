#pragma once
#include <string>

// The whole app in one process: the window, the stage, and the rooms in their order. `main` runs it
// in real time, the driver and tests in steps.
class App {
 public:
  struct Options {
    std::string dataFolder;  // empty: the user's own
    std::string language;    // "zh", "en"; empty: that of the system
    int width = 0, height = 0;
    // An invisible picture in place of a window; frames are drawn only when one is asked for.
    bool offscreen = false;
    // What is neither a warning nor an error goes to a file of the data folder, not to the
    // terminal.
    bool isQuiet = false;
    // "--lang" and "--size" of a command line; false for others and for what can't be meant.
    bool Take(const std::string& name, const std::string& value);
  };
  // False, with the reason, when there is no display or the app is already open.
  static bool Open(const Options& options, std::string& why);
  static void Frame(double seconds = 0);
  // Whoever quits has a moment in which what they have changed goes out.
  static bool HasEnded();
  static void Close();
};
