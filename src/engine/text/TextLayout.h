#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/draw/Shape.h"
#include "engine/text/Font.h"

namespace engine {

// How a text is set.
struct TextStyle {
  enum class Align : uint8_t { Left, Center, Right };
  enum class VerticalAlign : uint8_t { Top, Middle, Bottom };

  std::shared_ptr<Font> font;
  float size = 40;
  float lineSpacing = 1;  // times the font's own distance of lines
  Align align = Align::Left;
  VerticalAlign verticalAlign = VerticalAlign::Top;
  bool wrap = true;
  bool ellipsis = false;  // what has no room ends in "..." instead of standing over
  bool markup = false;    // <color=#RRGGBB>, <size=40>, <b> and their ends; never for users' texts
  bool evenFigures = false;  // figures of one width, for numbers that change
  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// A text in its glyphs and lines: how large it gets, where each character stands, and its shape for
// drawing. Positions are canvas units from the lower left corner of the box it was arranged in;
// indices count the bytes of the shown text.
class TextLayout {
 public:
  struct Line {
    size_t first = 0, last = 0;  // glyphs; `last` is behind the line
    size_t start = 0, end = 0;   // bytes
    float x = 0, width = 0;
    float top = 0, bottom = 0, base = 0;
    bool cut = false;  // "..." follows
  };
  struct Caret {
    Vec2 bottom;
    float height = 0;
  };

  void Set(std::string_view text, const TextStyle& style);
  // Without the markup.
  const std::string& Shown() const { return shown_; }

  // The width of the longest line when only line breaks of the text itself count.
  float PreferredWidth();
  float PreferredHeight(float width);
  // Of the longest line when the text is wrapped at this width: no less breaks it in the same way.
  float WidthWithin(float most);

  void Arrange(Vec2 box);
  const std::vector<Line>& Lines() const { return lines_; }
  // Adds the letters, sharp at that many pixels a unit. `origin` is the box's corner in the shape.
  void Build(Shape& shape, float pixelsPerUnit, Vec2 origin = {}) const;

  Caret CaretAt(size_t index) const;
  size_t IndexAt(Vec2 point) const;

 private:
  struct Run {
    std::shared_ptr<Font> font;
    float size = 0;
    uint32_t color = 0xFFFFFFFF;
    bool ownColor = false;
    friend bool operator==(const Run&, const Run&) = default;
  };
  struct Glyph {
    uint32_t offset = 0;  // of its first byte
    uint16_t glyph = 0;
    uint16_t run = 0;
    float advance = 0;
    float dx = 0, dy = 0;
    bool mayBreak = false;  // before it
    bool space = false;
    bool newLine = false;
    bool whole = false;  // stands on whole pixels: Chinese characters, pictures
  };

  uint16_t RunOf(const Run& run);
  void AddRun(size_t from, size_t to, const Run& run);
  void ReadMarkup(std::string_view text);
  size_t AddEmoji(size_t from, size_t to, const Run& base);
  size_t AddForeignWord(size_t from, size_t at, size_t to, const Run& run);
  size_t AddWord(size_t from, size_t to, const Run& run, uint16_t index);
  void Break(float width);
  void Measure(Line& line) const;
  void Cut(Line& line, float width) const;
  float DotsWidth(const Line& line) const;

  std::string shown_;
  TextStyle style_;
  CharacterClass before_;  // of the last character that was added
  std::vector<Run> runs_;
  std::vector<Glyph> glyphs_;
  std::vector<Line> lines_;
  float brokenAt_ = -1;  // the width for which `lines_` hold
  float height_ = 0;
};

}  // namespace engine
