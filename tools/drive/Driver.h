#pragma once
#include <functional>
#include <istream>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

// Obeys a script, one command a line, against the running app, and says in one line what was found
// where a step fails. The commands lie in `commands/`; here is what they share: objects by name,
// frames, and a place for the finger.
class Driver {
 public:
  class Failure : public std::runtime_error {
   public:
    using std::runtime_error::runtime_error;
  };
  // What lies around the app.
  struct Outside {
    // The last verification code that was sent.
    std::function<std::string()> code;
    // Closes the app and opens it again, so many seconds later.
    std::function<void(double seconds)> restart;
    // Also ends what is open.
    std::function<void(bool isOn)> network;
    // A back end elsewhere knows nothing of stepped time: frames then last as long on the wall.
    bool isServerElsewhere = false;
  };
  explicit Driver(Outside outside) : outside(std::move(outside)) {}

  // False at the first step that fails.
  bool Obey(std::istream& script);
  // Throws `Failure` when it can't be carried out.
  void Run(const std::string& line);

  // ---- For the commands
  const Outside outside;

  // Whole frames, at least one.
  void Frames(double seconds);
  // A word about the line that is running, which goes on.
  void Note(const std::string& text) const;
  static double Number(const std::string& text);

  // In the order of the tree. A name can be a path, each part somewhere below the one before.
  static std::vector<engine::SceneObject*> All(const std::string& name);
  // The front one that can be seen.
  static engine::SceneObject* Visible(const std::string& name);
  static engine::SceneObject& Need(const std::string& name);
  // What the object and all below it say, field by field.
  static std::vector<std::string> Texts(const engine::SceneObject& object);
  // A place where a finger reaches it.
  engine::Vec2 Reach(engine::SceneObject& object, const std::string& name) const;

 private:
  std::string At() const;

  int number_ = 0;
  std::string line_;
};
