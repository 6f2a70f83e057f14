/*
 * Reads a JSON list into sprites that share one texture for each page, and fetches the pages late.
 * `Open` gives each texture a loader that ends in `Page::Take`. `Find` and `Prepare` call
 * `Page::Begin` earlier, so that decoding may be done by the time the texture asks for its
 * picture.
 */
#include "engine/draw/SpriteSheet.h"

#include <future>
#include <nlohmann/json.hpp>

#include "engine/Words.h"
#include "engine/scene/Event.h"
#include "engine/scene/Stage.h"
#include "engine/services/Archive.h"
#include "engine/services/Log.h"

namespace engine {

class SpriteSheet::Page {
 public:
  Page(std::string name, std::function<std::string()> read)
      : name_(std::move(name)), read_(std::move(read)) {}

  void Begin() {
    if (!read_) return;
    // Emptied before the call, so a second `Begin` does nothing, even if reading throws. After a
    // failed read the empty bytes still go to the decoder, and `coming_` is valid for `Take`.
    const auto read = std::exchange(read_, nullptr);
    std::string found;
    try {
      found = read();
    } catch (...) {
      ReportException(nullptr, ("sprites " + name_).c_str());
    }
    // Where nothing is drawn, hardly any picture is ever looked at.
    const auto when = Stage::Outside().draw ? std::launch::async : std::launch::deferred;
    // The task owns its name and bytes and touches nothing of the page. When deferred, it runs
    // inside `get` on the thread that calls `Take`.
    coming_ = std::async(when, [name = name_, bytes = std::move(found)] {
      Picture picture = Picture::Decode(bytes, name);
      picture.Premultiply();
      return picture;
    });
  }
  // Works once, as `get` empties the future; the texture drops its loader before calling it.
  // `Begin` comes first for sprites reached without `Find`, such as through `All`. What decoding
  // throws comes out here and is caught in `Texture::Load`.
  Picture Take() {
    Begin();
    return coming_.get();
  }

  const Texture* texture = nullptr;  // only to know it by

 private:
  std::string name_;
  std::function<std::string()> read_;
  std::future<Picture> coming_;
};

std::shared_ptr<SpriteSheet> SpriteSheet::Open(const std::string& name, std::string_view list,
                                               std::function<std::string(int page)> atlas) {
  auto sheet = std::make_shared<SpriteSheet>();
  std::map<int, std::shared_ptr<Texture>> pages;
  try {
    const auto sprites = nlohmann::json::parse(list);
    for (const auto& [key, entry] : sprites.items()) {
      Sprite sprite;
      const int number = entry.value("page", 0);
      auto& texture = pages[number];
      if (!texture) {
        const auto page = std::make_shared<Page>(name, [atlas, number] { return atlas(number); });
        texture = std::make_shared<Texture>([page] { return page->Take(); });
        // A plain pointer, because the texture's loader already owns the page: a shared one back
        // would make a ring.
        page->texture = texture.get();
        sheet->pages_.push_back(page);
      }
      sprite.texture = texture;
      sprite.x = entry.at("x");
      sprite.y = entry.at("y");
      sprite.width = entry.at("w");
      sprite.height = entry.at("h");
      sprite.scale = entry.value("scale", 1.f);
      // A missing field means no edges. A list with fewer than four numbers throws, and the whole
      // sheet is given up.
      const auto edges = [&entry](const char* field) -> Sprite::Border {
        const auto found = entry.find(field);
        if (found == entry.end()) return {};
        return {found->at(0), found->at(1), found->at(2), found->at(3)};
      };
      sprite.border = edges("border");
      sprite.margin = edges("margin");
      // The scale is tested first, as `Size` divides by it. Margins may not use up the picture: 20
      // wide with 12 and 8 outside leaves 0 and is refused.
      if (!(sprite.scale > 0) || !(sprite.Size().x > 0) || !(sprite.Size().y > 0))
        throw std::runtime_error("size of " + key);
      sheet->sprites_.emplace(key, std::make_shared<const Sprite>(std::move(sprite)));
    }
  } catch (const std::exception& failure) {
    Log::Warning("sprites " + name + ": " + failure.what());
    return nullptr;
  }
  return sheet;
}

std::string SpriteSheet::ReadPage(const Archive& bundle, int page) {
  // The dot keeps page 0, "atlas1.", from also matching "atlas10.".
  const std::string numbered = "atlas" + std::to_string(page + 1) + ".";
  for (const std::string& name : bundle.Names())
    if (name.starts_with("atlas.") || name.starts_with(numbered))
      if (const auto atlas = bundle.Read(name)) return std::string(atlas->view);
  return {};
}

void SpriteSheet::Prepare() const {
  for (const auto& page : pages_) page->Begin();
}

SpriteRef SpriteSheet::Find(std::string_view name) const {
  const auto found = sprites_.find(LowerCase(name));
  if (found == sprites_.end()) return nullptr;
  for (const auto& page : pages_)
    if (page->texture == found->second->texture.get()) page->Begin();
  return found->second;
}

}  // namespace engine
