/*
 * Checks that opening a sprite list parses it at once but leaves its pages unread until a sprite
 * is used, and that faulty lists give no sheet. The lambda given to Open takes the place of a file
 * reader and notes the page numbers asked for.
 */
#include <gtest/gtest.h>

#include "engine/draw/SpriteSheet.h"

namespace engine {
namespace {

TEST(SpriteSheet, ReadsItsPagesWhenTheyAreNeeded) {
  std::vector<int> read;
  const auto sheet = SpriteSheet::Open(
      "sheet",
      R"({"card": {"page": 1, "x": 4, "y": 8, "w": 40, "h": 60, "border": [10, 11, 12, 13],
                   "margin": [2, 0, 2, 4], "scale": 2},
          "dot": {"x": 0, "y": 0, "w": 8, "h": 8}})",
      [&](int page) { return read.push_back(page), Picture(64, 128).EncodePng(); });
  ASSERT_TRUE(sheet);
  EXPECT_EQ(sheet->All().size(), 2u);
  EXPECT_TRUE(read.empty());
  const SpriteRef card = sheet->Find("Card");
  ASSERT_TRUE(card);
  // The margin takes 2 + 2 from the width and 0 + 4 from the height, and the scale halves the
  // rest: (40 - 4) / 2 = 18 and (60 - 4) / 2 = 28.
  EXPECT_EQ(card->Size(), (Vec2{18, 28}));
  EXPECT_EQ(card->border, (Sprite::Border{10, 11, 12, 13}));
  EXPECT_EQ(sheet->Find("none"), nullptr);
  EXPECT_EQ(card->texture->Height(), 128);
  // Page 1 was read once for both uses of the card, and dot caused no read.
  EXPECT_EQ(read, std::vector<int>{1});
}

TEST(SpriteSheet, GivesNoneForBrokenLists) {
  for (const char* list : {"", "[", "{\"a\": {}}", "{\"a\": 3}", "[1]",
                           R"({"a": {"x": 0, "y": 0, "w": 8, "h": 8, "scale": 0}})",
                           R"({"a": {"x": 0, "y": 0, "w": 8, "h": 8, "border": [1]}})"}) {
    EXPECT_EQ(SpriteSheet::Open("broken", list, {}), nullptr) << list;
  }
  // A missing atlas draws nothing, but harms nothing.
  const auto sheet = SpriteSheet::Open("bare", R"({"a": {"x": 0, "y": 0, "w": 8, "h": 8}})",
                                       [](int) { return std::string(); });
  EXPECT_EQ(sheet->Find("a")->texture->Width(), 1);
}

}  // namespace
}  // namespace engine
