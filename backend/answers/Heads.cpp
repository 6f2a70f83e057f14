// The heads of the invented people: an animal on a coloured ground.
#include <charconv>
#include <nlohmann/json.hpp>

#include "backend/Bundles.h"
#include "backend/People.h"
#include "backend/Server.h"
#include "backend/WebAnswers.h"
#include "engine/draw/Picture.h"

namespace backend {
namespace {

constexpr std::string_view kHeads = "/heads/";
constexpr int kSize = 192, kTop = 16;
constexpr float kScale = 0.42f;
constexpr uint8_t kGrounds[][3] = {{0xFF, 0xE1, 0xC4}, {0xD6, 0xF3, 0xEC}, {0xDD, 0xE6, 0xFF},
                                   {0xEB, 0xDF, 0xFF}, {0xFF, 0xD9, 0xE2}, {0xFF, 0xF0, 0xB8}};

// Those that board the buses in a game; none when its pictures are missing.
std::vector<engine::Picture> ReadAnimals(const std::string& served) {
  const std::string sheet = "game/singlegame/singlegame19/sprite/defaultload";
  const auto list = ReadBundle(served, sheet, "sprites.json");
  const auto atlas = ReadBundle(served, sheet, "atlas.webp");
  if (!list || !atlas) return {};
  const auto places = nlohmann::json::parse(list->view);
  const engine::Picture all = engine::Picture::Decode(atlas->view, sheet);
  std::vector<engine::Picture> animals;
  for (std::string name = "animal0"; places.contains(name);
       name = "animal" + std::to_string(animals.size())) {
    const auto& place = places[name];
    const engine::Picture animal = all.Cropped(place["x"], place["y"], place["w"], place["h"]);
    animals.push_back(
        animal.Scaled(static_cast<int>(kScale * static_cast<float>(animal.Width())),
                      static_cast<int>(kScale * static_cast<float>(animal.Height()))));
  }
  return animals;
}

engine::Picture Draw(const engine::Picture& animal, int64_t user) {
  const auto& ground = kGrounds[static_cast<size_t>(user / 2) % std::size(kGrounds)];
  engine::Picture picture(kSize, kSize);
  for (int y = 0; y < kSize; ++y) {
    for (int x = 0; x < kSize; ++x) {
      const int column = x - (kSize - animal.Width()) / 2, row = y - kTop;
      const bool isInside =
          column >= 0 && column < animal.Width() && row >= 0 && row < animal.Height();
      const uint8_t nothing[4] = {};
      const uint8_t* from = isInside ? animal.At(column, row) : nothing;
      uint8_t* to = picture.At(x, y);
      for (int i = 0; i < 3; ++i)
        to[i] = static_cast<uint8_t>((from[i] * from[3] + ground[i] * (255 - from[3])) / 255);
      to[3] = 255;
    }
  }
  return picture;
}

WebReply Head(Server& server, const WebRequest& request) {
  const std::string_view name = std::string_view(request.path).substr(kHeads.size());
  int64_t user = 0;
  std::from_chars(name.data(), name.data() + name.size(), user);
  if (!People::Has(user)) return {.status = 404};
  static const std::vector<engine::Picture> animals = ReadAnimals(server.bundleFolder);
  const auto which = static_cast<size_t>(People::Picture(user));
  if (which >= animals.size()) return {.status = 404};
  return {.body = Draw(animals[which], user).EncodePng(), .type = "image/png"};
}

const WebAnswers headsAnswers{{kHeads, Head}};
}  // namespace
}  // namespace backend
