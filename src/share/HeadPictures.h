#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Engine.h"
#include "engine/draw/Picture.h"

// The head pictures. Each is fetched once while the app runs and kept in a few kilobytes; only
// those on the screen are in memory with their pixels, as many as their places have. Whoever can be
// seen somewhere is there at once.
class HeadPictures : public Component {
  COMPONENT(HeadPictures, Component)
 public:
  MANAGER(HeadPictures)

  // Square, for a place of so many pixels (0: the widest); null when there is none at that address.
  void Load(const std::string& url, int side, Callback<const SpriteRef&> callback);
  bool IsShown(const std::string& url) const;

 private:
  struct Head {
    std::string file;
    std::weak_ptr<const Sprite> shown;
    int side = 0;  // of the place that it was made for
    std::vector<Callback<const SpriteRef&>> waiting;
    int wanted = 0;  // the widest place among them
  };
  void Keep(const std::string& url, const Picture& photo);
  void Show(const std::string& url);
  static void Tell(Head& head, const SpriteRef& picture);
  std::unordered_map<std::string, Head> heads_;
};
