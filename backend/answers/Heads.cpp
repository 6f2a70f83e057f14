// The heads of the invented people: an animal of the games on a coloured ground.
#include <charconv>
#include <map>
#include <nlohmann/json.hpp>

#include "backend/Bundles.h"
#include "backend/People.h"
#include "backend/Server.h"
#include "backend/WebAnswers.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteSheet.h"

namespace backend {
namespace {

// Draws a head when its address is asked for and sends it as a PNG. The user number in the path
// decides both the animal and the ground, so the same number gives the same head and no picture
// has to be stored. The animals come from a sprite sheet in one of the game's bundles.
constexpr std::string_view kHeads = "/heads/";
constexpr int kSize = 192, kAnimal = 168;
constexpr uint8_t kGrounds[][3] = {{0xFF, 0xD9, 0xB0}, {0xBF, 0xEE, 0xE4}, {0xC9, 0xDA, 0xFF},
                                   {0xE0, 0xCF, 0xFF}, {0xFF, 0xCC, 0xDA}, {0xFF, 0xEB, 0x9E}};

engine::Picture Draw(const engine::Archive& bundle, int64_t user) {
  const auto list = bundle.Read("sprites.json");
  if (!list) return {};
  const auto sprites = nlohmann::json::parse(list->view);
  // A missing list gives an empty picture, but an animal missing from the list throws.
  const auto& place = sprites.at("animal" + std::to_string(People::AnimalOf(user)));
  // Decoded pages stay for as long as the server runs. The key is the page number alone, so this
  // suits only a single bundle. A page that couldn't be decoded is tried again next time.
  static std::map<int, engine::Picture> pages;
  const int number = place.at("page");
  engine::Picture& page = pages[number];
  if (!page)
    page = engine::Picture::Decode(engine::SpriteSheet::ReadPage(bundle, number), "the animals");
  // From the ears to the shoulders.
  const int x = place.at("x"), y = place.at("y"), width = place.at("w");
  const engine::Picture animal = page.Cropped(x, y, width, width).Scaled(kAnimal, kAnimal);
  if (!animal) return {};
  // Two neighbouring numbers share a ground: 14 and 15 both give 7 % 6 = 1, the second one.
  const auto& ground = kGrounds[static_cast<size_t>(user / 2) % std::size(kGrounds)];
  engine::Picture picture(kSize, kSize);
  for (int row = 0; row < kSize; ++row)
    for (int column = 0; column < kSize; ++column) {
      // It stands on the lower edge.
      const int across = column - (kSize - kAnimal) / 2, down = row - (kSize - kAnimal);
      // Leaves 12 columns on either side and 24 rows above. The last row gives 191 - 24 = 167,
      // still in the animal, so there is no lower limit to check.
      const bool isInside = across >= 0 && across < kAnimal && down >= 0;
      const uint8_t nothing[4] = {}, *from = isInside ? animal.At(across, down) : nothing;
      uint8_t* to = picture.At(column, row);
      // Mixes by the animal's opacity: 200 over a ground of 100 at opacity 128 gives 150. Outside
      // the animal the opacity is 0, which leaves the plain ground.
      for (int i = 0; i < 3; ++i)
        to[i] = static_cast<uint8_t>((from[i] * from[3] + ground[i] * (255 - from[3])) / 255);
      to[3] = 255;
    }
  return picture;
}

WebReply Head(Server& server, const WebRequest& request) {
  const std::string_view name = std::string_view(request.path).substr(kHeads.size());
  int64_t user = 0;
  // Reads the leading digits and ignores what follows, so an ending such as ".png" does no harm.
  // Without digits the number stays 0.
  std::from_chars(name.data(), name.data() + name.size(), user);
  const auto bundle =
      OpenBundle(server.bundleFolder, "game/singlegame/singlegame19/sprite/defaultload");
  if (!People::Has(user) || !bundle) return {.status = 404};
  return {.body = Draw(*bundle, user).EncodePng(), .type = "image/png"};
}

const WebAnswers headsAnswers{{kHeads, Head}};
}  // namespace
}  // namespace backend
