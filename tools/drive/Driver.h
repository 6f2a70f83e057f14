#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

// Obeys the commands of a script, one a line, against the running app: finds objects by name, uses
// the fingers and keys of the engine, and says in one line what was found where a step fails.
class Driver {
 public:
  class Failure : public std::runtime_error {
   public:
    using std::runtime_error::runtime_error;
  };

  // `code` gives the last verification code that was sent, `restart` closes the app and opens it.
  // A back end elsewhere knows nothing of stepped time: frames then last as long on the wall.
  Driver(std::function<std::string()> code, std::function<void()> restart, bool isServerElsewhere)
      : code_(std::move(code)),
        restart_(std::move(restart)),
        isServerElsewhere_(isServerElsewhere) {}

  // Throws `Failure` when it can't be carried out.
  void Run(const std::string& line);

 private:
  using Words = std::vector<std::string>;
  struct Command;
  static const std::vector<Command>& Commands();

  void Frames(double seconds);
  static std::vector<engine::SceneObject*> All(const std::string& name);
  // The front one that can be seen.
  static engine::SceneObject* Visible(const std::string& name);
  static engine::SceneObject& Need(const std::string& name);
  // A place where a finger reaches it.
  static engine::Vec2 Reach(engine::SceneObject& object, const std::string& name);
  static std::string TextOf(const engine::SceneObject& object);
  static void Print(const engine::SceneObject& object, int depth);

  void Open(const Words& words);
  void Tap(const Words& words);
  void Hold(const Words& words);
  void Drag(const Words& words);
  void Type(const Words& words);
  void Key(const Words& words);
  void Touch(const Words& words);
  void Wait(const Words& words);
  void Until(const Words& words);
  void Expect(const Words& words);
  void ExpectNot(const Words& words);
  void Tree(const Words& words);
  void Shot(const Words& words);
  void Server(const Words& words);
  void Network(const Words& words);
  void Restart(const Words& words);

  std::function<std::string()> code_;
  std::function<void()> restart_;
  bool isServerElsewhere_;
};
