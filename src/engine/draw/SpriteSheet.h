#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Sprite.h"

namespace engine {

class Archive;

// The sprites of one bundle: its pages and the list of what lies where on them. A page is read when
// the first of its sprites is asked for, and decoded on another thread until that is drawn.
class SpriteSheet {
 public:
  // `list` is the text of sprites.json, `atlas` gives the bytes of a page and is called on this
  // thread. None and a log line with `name` when the list is broken.
  static std::shared_ptr<SpriteSheet> Open(const std::string& name, std::string_view list,
                                           std::function<std::string(int page)> atlas);
  // The bytes of a page in its bundle, where the only one has no number and several count from 1.
  static std::string ReadPage(const Archive& bundle, int page);

  // Begins to read all pages, which will soon be drawn.
  void Prepare() const;
  // Upper and lower case are the same; null when there is none of that name.
  SpriteRef Find(std::string_view name) const;
  const std::map<std::string, SpriteRef, std::less<>>& All() const { return sprites_; }

 private:
  class Page;
  std::vector<std::shared_ptr<Page>> pages_;
  std::map<std::string, SpriteRef, std::less<>> sprites_;
};

}  // namespace engine
