#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Engine.h"

// The head pictures that can be seen just now. A list that shows somebody twenty times asks for the
// picture once, and whoever is on the screen already has it at once.
class HeadPictures : public Component {
  COMPONENT(HeadPictures, Component)
 public:
  MANAGER(HeadPictures)

  // Square; null when there is none at that address.
  void Load(const std::string& url, Callback<const SpriteRef&> callback);

 private:
  struct Head {
    std::weak_ptr<const Sprite> shown;
    std::vector<Callback<const SpriteRef&>> waiting;
  };
  std::unordered_map<std::string, Head> heads_;
};
