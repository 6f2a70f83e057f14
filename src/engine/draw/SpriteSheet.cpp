#include "engine/draw/SpriteSheet.h"

#include <nlohmann/json.hpp>

#include "engine/services/Log.h"

namespace engine {

std::shared_ptr<SpriteSheet> SpriteSheet::Open(const std::string& name, std::string_view list,
                                               std::function<std::string(int page)> atlas) {
  auto sheet = std::make_shared<SpriteSheet>();
  std::map<int, std::shared_ptr<Texture>> pages;
  try {
    const auto sprites = nlohmann::json::parse(list);
    for (const auto& [key, entry] : sprites.items()) {
      Sprite sprite;
      const int page = entry.value("page", 0);
      auto& texture = pages[page];
      if (!texture)
        texture = std::make_shared<Texture>(
            [name, atlas, page] { return Picture::Decode(atlas(page), name); });
      sprite.texture = texture;
      sprite.x = entry.at("x");
      sprite.y = entry.at("y");
      sprite.width = entry.at("w");
      sprite.height = entry.at("h");
      sprite.scale = entry.value("scale", 1.f);
      if (const auto border = entry.find("border"); border != entry.end()) {
        sprite.border = {border->at(0), border->at(1), border->at(2), border->at(3)};
      }
      if (!(sprite.scale > 0)) throw std::runtime_error("scale of " + key);
      sheet->sprites_.emplace(key, std::make_shared<const Sprite>(std::move(sprite)));
    }
  } catch (const std::exception& failure) {
    Log::Warning("sprites " + name + ": " + failure.what());
    return nullptr;
  }
  return sheet;
}

SpriteRef SpriteSheet::Find(std::string_view name) const {
  std::string key(name);
  for (char& c : key) {
    if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
  }
  const auto found = sprites_.find(key);
  return found == sprites_.end() ? nullptr : found->second;
}

}  // namespace engine
