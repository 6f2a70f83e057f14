#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Image.h"

namespace engine {
class Archive;
class SpriteSheet;
}  // namespace engine

// An open bundle: the pictures of one sheet, or any other asset. Every picture that is in use keeps
// its sheet open, so that no sheet is in memory twice.
class Bundle : public std::enable_shared_from_this<Bundle> {
 public:
  explicit Bundle(std::shared_ptr<const engine::Archive> archive, std::string path);
  ~Bundle();

  // Begins to read its pictures, which will soon be drawn: large ones take their time.
  void Prepare() const;
  engine::SpriteRef Find(std::string_view spriteName);
  // In the order of their names.
  struct Named {
    std::string name;
    engine::SpriteRef sprite;
  };
  std::vector<Named> All();

 private:
  engine::SpriteRef Keep(const engine::SpriteRef& sprite);

  std::string path_;
  std::shared_ptr<const engine::Archive> archive_;
  std::shared_ptr<engine::SpriteSheet> sheet_;
};
