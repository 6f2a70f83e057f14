#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/text/CharacterClass.h"

struct FT_FaceRec_;
struct hb_buffer_t;
struct hb_font_t;

namespace engine {

// One face of a font file, read in place. Measures are in parts of the text's size, so they serve
// every size.
class Font {
 public:
  struct Letter {
    CharacterClass kind;
    uint16_t glyph = 0;  // 0: the font has none
    float advance = 0;
    bool known = false;
  };
  struct Glyph {
    uint16_t glyph = 0;
    uint16_t offset = 0;  // of its first byte in the word
    float advance = 0, x = 0, y = 0;
  };
  // Pixels of a glyph at most, across and down. Larger ones are drawn smaller.
  static constexpr int kLargest = 1022;
  // One glyph as pixels: rows from the top, a byte of coverage each or four premultiplied of
  // colour.
  struct Bitmap {
    float scale = 1;  // pixels of the screen for one of these
    int width = 0, height = 0;
    int left = 0, top = 0;  // from the pen to the left edge, from the base line up to the top edge
    bool colored = false;
    std::vector<uint8_t> pixels;
  };

  // `bytes` stay where they are for as long as `keep` holds them. None and a log line with `name`
  // when they are no font.
  static std::shared_ptr<Font> Open(const std::string& name, std::string_view bytes,
                                    std::shared_ptr<const void> keep, int face = 0);
  ~Font();
  Font(const Font&) = delete;
  Font& operator=(const Font&) = delete;

  const std::string& Name() const { return name_; }
  // Its glyphs are pictures.
  bool IsColored() const;
  // From the base line to the middle of the letters, and from line to line.
  float Middle() const { return middle_; }
  float LineHeight() const { return lineHeight_; }
  // The widest of the ten figures.
  float FigureWidth();

  const Letter& Find(char32_t c) {
    if (c < 0x30000) {
      const auto& page = pages_[c >> 8];
      if (page && (*page)[c & 255].known) return (*page)[c & 255];
    }
    return Look(c);
  }
  // The glyphs of a word or an emoji, with kerning and joined forms.
  const std::vector<Glyph>& Shape(std::string_view word);

  // `size` in 64ths of a pixel, `shift` to the right likewise. False for what has no pixels.
  bool Draw(uint16_t glyph, int size, int shift, Bitmap& bitmap);

 private:
  struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
  };
  using Page = std::array<Letter, 256>;

  Font() = default;
  const Letter& Look(char32_t c);
  hb_font_t* Shaper();
  bool DrawPicture(uint16_t glyph, int size, Bitmap& bitmap);

  std::string name_;
  std::shared_ptr<const void> keep_;
  std::string_view bytes_;
  int index_ = 0;
  FT_FaceRec_* face_ = nullptr;
  hb_font_t* shaper_ = nullptr;
  hb_buffer_t* buffer_ = nullptr;
  float em_ = 0;  // units of the file
  float middle_ = 0, lineHeight_ = 0, figureWidth_ = 0;
  std::array<std::unique_ptr<Page>, 0x300> pages_;
  Letter other_;
  std::unordered_map<std::string, std::vector<Glyph>, Hash, std::equal_to<>> words_;
};

}  // namespace engine
