// The heads of the invented people: an animal on a coloured ground.
#include <ft2build.h>
#include FT_FREETYPE_H

#include <charconv>
#include <memory>

#include "backend/Bundles.h"
#include "backend/People.h"
#include "backend/Server.h"
#include "backend/WebAnswers.h"
#include "engine/draw/Picture.h"

namespace backend {
namespace {

constexpr std::string_view kHeads = "/heads/";
constexpr int kSize = 192;
constexpr uint8_t kGrounds[][3] = {{0xFF, 0xE1, 0xC4}, {0xD6, 0xF3, 0xEC}, {0xDD, 0xE6, 0xFF},
                                   {0xEB, 0xDF, 0xFF}, {0xFF, 0xD9, 0xE2}, {0xFF, 0xF0, 0xB8}};

// The colour font has one size of pictures; their colours are multiplied by their alpha.
engine::Picture Draw(const engine::Bytes& font, int64_t user) {
  FT_Library library = nullptr;
  FT_Face face = nullptr;
  FT_Init_FreeType(&library);
  const std::unique_ptr<FT_LibraryRec_, decltype(&FT_Done_FreeType)> hold(library,
                                                                          FT_Done_FreeType);
  if (FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(font.view.data()),
                         static_cast<FT_Long>(font.view.size()), 0, &face) != 0 ||
      FT_Select_Size(face, 0) != 0 || FT_Load_Char(face, People::Emoji(user), FT_LOAD_COLOR) != 0 ||
      face->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA)
    return {};
  const FT_Bitmap& animal = face->glyph->bitmap;
  const int width = static_cast<int>(animal.width), height = static_cast<int>(animal.rows);
  const auto& ground = kGrounds[static_cast<size_t>(user) % std::size(kGrounds)];
  engine::Picture picture(kSize, kSize);
  for (int y = 0; y < kSize; ++y) {
    for (int x = 0; x < kSize; ++x) {
      const int column = x - (kSize - width) / 2, row = y - (kSize - height) / 2;
      const bool isInside = column >= 0 && column < width && row >= 0 && row < height;
      const uint8_t nothing[4] = {};
      const uint8_t* from = isInside ? animal.buffer + row * animal.pitch + column * 4 : nothing;
      uint8_t* to = picture.At(x, y);
      for (int i = 0; i < 3; ++i)
        to[i] = static_cast<uint8_t>(from[2 - i] + ground[i] * (255 - from[3]) / 255);
      to[3] = 255;
    }
  }
  return picture;
}

WebReply Head(Server& server, const WebRequest& request) {
  const std::string_view name = std::string_view(request.path).substr(kHeads.size());
  int64_t user = 0;
  std::from_chars(name.data(), name.data() + name.size(), user);
  const auto font = ReadBundle(server.bundleFolder, "font/emoji");
  if (!People::Has(user) || !font) return {.status = 404};
  return {.body = Draw(*font, user).EncodePng(), .type = "image/png"};
}

const WebAnswers headsAnswers{{kHeads, Head}};
}  // namespace
}  // namespace backend
