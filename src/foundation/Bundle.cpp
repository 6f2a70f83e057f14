/*
 * Opens the sprite sheet of an archive, if it lists one, and hands out its pictures. An archive
 * without a readable "sprites.json" makes a bundle whose lookups find nothing.
 */
#include "foundation/Bundle.h"

#include "engine/draw/SpriteSheet.h"
#include "engine/services/Archive.h"

using engine::Archive;
using engine::SpriteRef;
using engine::SpriteSheet;

Bundle::Bundle(std::shared_ptr<const Archive> archive, std::string path)
    : path_(std::move(path)), archive_(std::move(archive)) {
  const auto list = archive_->Has("sprites.json") ? archive_->Read("sprites.json") : std::nullopt;
  if (!list) return;
  // The reader holds the archive itself, not this bundle, so the two do not own each other.
  sheet_ = SpriteSheet::Open(path_, list->view, [archive = archive_](int page) {
    return SpriteSheet::ReadPage(*archive, page);
  });
}
Bundle::~Bundle() = default;

void Bundle::Prepare() const {
  if (sheet_) sheet_->Prepare();
}

SpriteRef Bundle::Keep(const SpriteRef& sprite) {
  // Shares ownership of the bundle while pointing at the picture: whoever holds the picture keeps
  // the sheet. The bundle must itself be owned by a shared_ptr.
  return sprite ? SpriteRef(shared_from_this(), sprite.get()) : nullptr;
}

SpriteRef Bundle::Find(std::string_view spriteName) {
  return sheet_ ? Keep(sheet_->Find(spriteName)) : nullptr;
}

std::vector<Bundle::Named> Bundle::All() {
  std::vector<Named> all;
  if (sheet_)
    for (const auto& [name, sprite] : sheet_->All()) all.push_back({name, Keep(sprite)});
  return all;
}
