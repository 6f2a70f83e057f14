/*
 * Turns a text into glyphs, breaks them into lines and places these in a box. Set() fills glyphs_,
 * each with its byte offset in shown_ and the index of its run (font, size, colour). Break()
 * groups them into lines for one width and remembers it in brokenAt_, so that measuring and
 * arranging at the same width share the work. Arrange() cuts what has no room and moves the lines
 * to their places; it has to come before Build(), CaretAt() and IndexAt(), which read those
 * places. Widths need no drawing scale: only Build() goes over to pixels.
 */
#include "engine/text/TextLayout.h"

#include <charconv>
#include <limits>

#include "engine/text/FontLibrary.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {
// Keeps run indices within uint16_t and below the 0xFFFF that Measure takes for "no run yet". Once
// the list is full, further kinds get the last run in it.
constexpr size_t kMostRuns = 1000;
constexpr float kSlack = 0.05f;  // a box of exactly the preferred width holds the text

// Quotes and "…" have a wide form for Chinese and a narrow one for Latin.
bool IsQuote(char32_t c) { return c >= 0x2018 && c <= 0x201F; }
bool HasTwoForms(char32_t c) { return IsQuote(c) || c == 0x2026; }
// The bit 32 folds capitals onto small letters. The difference is unsigned, so what lies before
// 'a' wraps to a huge number and fails: for '0' it is 48 - 97.
bool IsLetter(char32_t c) { return (c | 32) - 'a' < 26 || c >= 0xC0; }

// A space never begins a line by wrapping, so it stays behind the word before it. Without a space,
// a break needs a wide character on one side, and neither noStart nor noEnd against it.
bool MayBreak(const CharacterClass& before, const CharacterClass& next) {
  if (next.space) return false;
  return before.space || ((before.wide || next.wide) && !next.noStart && !before.noEnd);
}

bool HasChinese(std::string_view text) {
  for (size_t at = 0; at < text.size();) {
    const char32_t c = NextCharacter(text, at);
    if (c >= 0x2E80 && CharacterClass::Of(c).wide && !CharacterClass::Of(c).emoji) return true;
  }
  return false;
}
bool BeginsLatin(std::string_view text) {
  size_t at = 0;
  const char32_t c = text.empty() ? ' ' : NextCharacter(text, at);
  return IsLetter(c) && !CharacterClass::Of(c).wide;
}

// For a word that goes on here with a letter that its font lacks. None when "Regular" has the
// missing ones, or nobody.
std::shared_ptr<Font> ForeignFont(Font& own, std::string_view text) {
  constexpr int kLongestWord = 60;
  const auto regular = FontLibrary::Find("Regular");
  size_t at = 0;
  for (int i = 0; i < kLongestWord && at < text.size(); ++i) {
    const char32_t c = NextCharacter(text, at);
    const Font::Letter letter = own.Find(c);
    const CharacterClass& kind = letter.kind;
    // The word ends here. A wide character counts only as the first one, since it is then the
    // letter that was missing.
    if (kind.space || kind.hidden || kind.emoji || (kind.wide && i > 0)) break;
    if (!kind.accent && (letter.glyph || (regular && regular->Find(c).glyph))) continue;
    const auto foreign = FontLibrary::Foreign(own);
    if (foreign && foreign.get() != &own && foreign->Find(c).glyph) return foreign;
  }
  return nullptr;
}
}  // namespace

void TextLayout::Set(std::string_view text, const TextStyle& style) {
  style_ = style;
  runs_.clear();
  glyphs_.clear();
  lines_.clear();
  brokenAt_ = -1;
  before_ = {};
  shown_.clear();
  if (style.markup && text.find('<') != text.npos) {
    ReadMarkup(text);
    return;
  }
  shown_ = text;
  // Without a font there are no glyphs, and Break makes no lines.
  if (!style.font) return;
  glyphs_.reserve(text.size() / 3 + 8);
  AddRun(0, shown_.size(), {style.font, style.size});
}

// Moves the text without its tags into shown_ and notes from which byte each run holds.
// "a<b>bc</b>d" gives "abcd" with parts from 0, 1 and 3, the last one in the first one's run
// again.
void TextLayout::ReadMarkup(std::string_view text) {
  struct Part {
    size_t from;
    Run run;
  };
  std::vector<Part> parts{{0, {style_.font, style_.size}}};
  std::vector<Run> outer;
  std::vector<char> open;  // the first letter of each open tag
  const auto change = [&](const Run& run) {
    // Tags with no text between them change the same part, so none is left empty.
    if (parts.back().from == shown_.size())
      parts.back().run = run;
    else
      parts.push_back({shown_.size(), run});
  };
  while (!text.empty()) {
    const size_t tag = text.find('<');
    shown_ += text.substr(0, tag);
    if (tag == text.npos) break;
    text.remove_prefix(tag);
    const size_t end = text.find('>');
    const std::string_view inside = end == text.npos ? "" : text.substr(1, end - 1);
    Run run = parts.back().run;
    bool known = false;
    if (inside == "/color" || inside == "/size" || inside == "/b") {
      known = true;
      // A closing tag counts only for the innermost open one, told by its first letter. Any other
      // is left out of the text and changes nothing. `outer` and `open` grow and shrink together.
      if (!open.empty() && open.back() == inside[1]) {
        change(outer.back());
        outer.pop_back();
        open.pop_back();
      }
    } else {
      if (inside == "b") {
        run.font = FontLibrary::Bold(run.font);
        known = true;
      } else if (inside.starts_with("size=")) {
        // Reads into a copy, so a bad number leaves the current run alone. A size of 0 or of 1000
        // is refused, and its tag then shows as text.
        const auto read =
            std::from_chars(inside.data() + 5, inside.data() + inside.size(), run.size);
        known = read.ec == std::errc() && run.size > 0 && run.size < 1000;
      } else if (Color color;
                 inside.starts_with("color=") && Color::Parse(inside.substr(6), color)) {
        run.color = Pack(color);
        run.ownColor = known = true;
      }
      if (known) {
        outer.push_back(parts.back().run);
        open.push_back(inside[0]);
        change(run);
      }
    }
    // What is no tag of ours stands as it is.
    if (!known) shown_ += '<';
    // After an unknown tag only its '<' is passed, so that a real one behind it is still found: in
    // "1 < 2 <b>x" the first '<' stays and <b> works.
    text.remove_prefix(known ? end + 1 : 1);
  }
  // Only now, because AddRun looks at the whole of shown_, beyond its own part too, to tell
  // whether there is Chinese in it.
  if (!style_.font) return;
  for (size_t i = 0; i < parts.size(); ++i)
    AddRun(parts[i].from, i + 1 < parts.size() ? parts[i + 1].from : shown_.size(), parts[i].run);
}

// Texts have few kinds of runs, which come again and again.
uint16_t TextLayout::RunOf(const Run& run) {
  const auto found = std::find(runs_.begin(), runs_.end(), run);
  if (found != runs_.end()) return static_cast<uint16_t>(found - runs_.begin());
  if (runs_.size() < kMostRuns) runs_.push_back(run);
  return static_cast<uint16_t>(runs_.size() - 1);
}

// Each character tries its ways in order: a picture, a word in a foreign font, a single letter
// from "Regular", a word in the run's own font, and at last one glyph by itself. What a helper
// takes on, it adds up to the byte it returns; 0 means that it added nothing.
void TextLayout::AddRun(size_t from, size_t to, const Run& run) {
  if (from >= to) return;
  const uint16_t index = RunOf(run);
  Font& font = *run.font;
  for (size_t at = from; at < to;) {
    const size_t start = at;
    const char32_t c = NextCharacter(shown_, at);
    if (c == '\n') {
      // A glyph without width that keeps the break in its place. The next character starts afresh,
      // with nothing before it to break from.
      glyphs_.push_back({.offset = static_cast<uint32_t>(start), .newLine = true});
      before_ = {};
      continue;
    }
    const Font::Letter& letter = font.Find(c);
    // U+FE0F asks for the picture form of the character before it. A letter that the font lacks is
    // tried as a picture too, before other fonts are asked.
    const bool picture = letter.kind.emoji ||
                         (c < 0x2E80 && std::string_view(shown_).substr(at, 3) == "\uFE0F") ||
                         (letter.glyph == 0 && !letter.kind.hidden);
    if (picture) {
      if (const size_t end = AddEmoji(start, to, run)) {
        at = end;
        continue;
      }
    }
    if (letter.kind.hidden) continue;
    if (letter.glyph == 0 && !letter.kind.space) {
      if (const size_t end = AddForeignWord(start, start, to, run)) {
        at = end;
        continue;
      }
      const auto other = FontLibrary::Find("Regular");
      if (other && other != run.font && other->Find(c).glyph) {
        Run instead = run;
        instead.font = other;
        // Just this one character, in a font that has it, so the call does not come back to this
        // branch.
        AddRun(start, at, instead);
        continue;
      }
    }
    // A quote or "…" is narrow when the whole text has no Chinese; a quote also when a Latin
    // letter follows it directly, as in a Latin title inside Chinese.
    const bool isNarrow = !letter.kind.wide || (HasTwoForms(c) && !HasChinese(shown_)) ||
                          (IsQuote(c) && BeginsLatin(std::string_view(shown_).substr(at)));
    if (isNarrow && !letter.kind.space) {
      at = AddWord(start, to, run, index);
      continue;
    }
    glyphs_.push_back({.offset = static_cast<uint32_t>(start),
                       .glyph = letter.glyph,
                       .run = index,
                       .advance = letter.advance * run.size,
                       .mayBreak = MayBreak(before_, letter.kind),
                       .space = letter.kind.space,
                       .whole = letter.kind.wide});
    before_ = letter.kind;
  }
}

// One picture of any length: with a skin tone, joined ones, flags, keycaps. Returns its end, or 0
// when the emoji font has none.
size_t TextLayout::AddEmoji(size_t from, size_t to, const Run& base) {
  const auto font = FontLibrary::Emoji();
  if (!font || font == base.font) return 0;
  size_t at = from;
  const char32_t first = NextCharacter(shown_, at);
  if (font->Find(first).glyph == 0) return 0;
  for (size_t next = at; next < to; at = next) {
    const char32_t c = NextCharacter(shown_, next);
    // A flag is two flag letters of 4 bytes each, so only the one right behind the first joins.
    // Four in a row make two pictures.
    const bool secondFlag = IsFlagLetter(first) && IsFlagLetter(c) && at == from + 4;
    if (!ContinuesEmoji(c) && !secondFlag) break;
    // Behind the joiner U+200D the next character belongs to the picture as well, whatever it is.
    if (c == 0x200D && next < to) NextCharacter(shown_, next);
  }
  const uint16_t run = RunOf({font, base.size, 0xFFFFFFFF, true});
  CharacterClass kind;
  // Lines may break on both sides of a picture, as with a Chinese character.
  kind.wide = true;
  bool mayBreak = MayBreak(before_, kind);
  // All its glyphs carry the offset of the first byte and only the first may break, so that
  // neither a line nor the caret gets into the middle of a picture.
  for (const Font::Glyph& glyph : font->Shape(std::string_view(shown_).substr(from, at - from))) {
    glyphs_.push_back({.offset = static_cast<uint32_t>(from),
                       .glyph = glyph.glyph,
                       .run = run,
                       .advance = glyph.advance * base.size,
                       .dx = glyph.x * base.size,
                       .dy = glyph.y * base.size,
                       .mayBreak = mayBreak,
                       .whole = true});
    mayBreak = false;
  }
  before_ = kind;
  return at;
}

// A word whose font lacks the letter at `at`: as a whole from the font that has it, so that a name
// looks like one. Returns its end, or 0 when that is none of the foreign ones.
size_t TextLayout::AddForeignWord(size_t from, size_t at, size_t to, const Run& run) {
  const auto font = ForeignFont(*run.font, std::string_view(shown_).substr(at, to - at));
  if (!font) return 0;
  Run instead = run;
  instead.font = font;
  return AddWord(from, to, instead, RunOf(instead));
}

// First finds where the word ends, then adds it in one go: shaped when it has letters, else
// character by character. before_ changes only after the end is known.
size_t TextLayout::AddWord(size_t from, size_t to, const Run& run, uint16_t index) {
  Font& font = *run.font;
  const float size = run.size;
  size_t at = from;
  bool letters = false;
  bool first = true;
  CharacterClass firstKind;
  CharacterClass lastKind;
  for (size_t next = at; next < to; at = next) {
    const char32_t c = NextCharacter(shown_, next);
    const Font::Letter& letter = font.Find(c);
    const bool isMark = HasTwoForms(c) && (first || letters || !HasChinese(shown_));
    const bool ends = c == '\n' || letter.kind.space || (letter.kind.wide && !isMark) ||
                      letter.kind.hidden || letter.glyph == 0 ||
                      std::string_view(shown_).substr(next, 3) == "\uFE0F";
    // No glyph of this word has been added yet, so all of it can start over in another font.
    if (!first && (letter.glyph == 0 || letter.kind.accent))
      if (const size_t end = AddForeignWord(from, at, to, run)) return end;
    // The first character is taken whatever it is, even without a glyph, so that AddRun always
    // moves on.
    if (!first && (ends || next - from > 60000)) break;
    if (first) firstKind = letter.kind;
    // Quotes and "…" are narrow inside a word. Left wide, they would let the line break between
    // the quote and its neighbour.
    firstKind.wide = false;
    lastKind = letter.kind;
    lastKind.wide = false;
    letters = letters || IsLetter(c);
    first = false;
  }
  bool mayBreak = MayBreak(before_, firstKind);
  before_ = lastKind;
  if (letters) {
    for (const Font::Glyph& glyph : font.Shape(std::string_view(shown_).substr(from, at - from))) {
      glyphs_.push_back({.offset = static_cast<uint32_t>(from + glyph.offset),
                         .glyph = glyph.glyph,
                         .run = index,
                         .advance = glyph.advance * size,
                         .dx = glyph.x * size,
                         .dy = glyph.y * size,
                         .mayBreak = mayBreak});
      mayBreak = false;
    }
    return at;
  }
  // Numbers need no shaping, and change often.
  for (size_t next = from; next < at;) {
    const auto offset = static_cast<uint32_t>(next);
    const char32_t c = NextCharacter(shown_, next);
    const Font::Letter& letter = font.Find(c);
    Glyph glyph{.offset = offset,
                .glyph = letter.glyph,
                .run = index,
                .advance = letter.advance * size,
                .mayBreak = mayBreak};
    // Centres the figure in the common width. With a figure width of 0.6, an advance of 0.4 and
    // size 40, it moves 4 to the right and takes up 24. Figures in a word with letters were shaped
    // above and keep their own widths.
    if (style_.evenFigures && c >= '0' && c <= '9') {
      glyph.dx = (font.FigureWidth() - letter.advance) * size / 2;
      glyph.advance = font.FigureWidth() * size;
    }
    glyphs_.push_back(glyph);
    mayBreak = false;
  }
  return at;
}

// Fills each line as far as it goes, then may move words from the last line but one into the last.
// Line breaks of the text belong to no line, so "a\n" gives two lines, the second one empty.
void TextLayout::Break(float width) {
  if (brokenAt_ == width) return;
  brokenAt_ = width;
  lines_.clear();
  height_ = 0;
  if (!style_.font) return;
  const auto end = [this](size_t first, size_t last) {
    Line line;
    line.first = first;
    line.last = last;
    line.start = first < glyphs_.size() ? glyphs_[first].offset : shown_.size();
    line.end = last < glyphs_.size() ? glyphs_[last].offset : shown_.size();
    Measure(line);
    height_ += line.top - line.bottom;
    lines_.push_back(line);
  };
  size_t first = 0;
  size_t lastBreak = 0;
  float x = 0;
  for (size_t i = 0; i < glyphs_.size(); ++i) {
    const Glyph& glyph = glyphs_[i];
    if (glyph.newLine) {
      end(first, i);
      first = lastBreak = i + 1;
      x = 0;
      continue;
    }
    if (glyph.mayBreak) lastBreak = i;
    // Spaces may stand over the edge. A line takes at least one glyph, however narrow the box, or
    // the loop would not get on.
    if (x + glyph.advance > width + kSlack && !glyph.space && i > first) {
      // A word that is longer than the line is broken where it ends.
      const size_t next = lastBreak > first ? lastBreak : i;
      end(first, next);
      first = lastBreak = next;
      i = next - 1;
      x = 0;
      continue;
    }
    x += glyph.advance;
  }
  end(first, glyphs_.size());
  if (lines_.size() < 2) return;

  // A last line of hardly anything gets company, and so does a last word below centred lines, if
  // words stay above.
  const Line last = lines_.back(), above = lines_[lines_.size() - 2];
  // A line break of the text stands between the two, and nothing is moved across it.
  if (above.last != last.first) return;
  const float least = width / 5;
  bool isAlone = style_.align == TextStyle::Align::Center;
  // Starts behind the first glyph, whose own break is the one that began this line.
  for (size_t i = last.first + 1; i < last.last; ++i) isAlone = isAlone && !glyphs_[i].mayBreak;
  if (!isAlone && last.width >= least) return;
  size_t moved = 0, breaks = 0;
  float more = 0;
  // Walks back from the end of the line above until the last line would be wide enough, then needs
  // one more break further on, so that at least two words stay above. With a width of 300, a last
  // word of 20 and words of 100, 90 and 80 above, spaces aside, the 80 moves down: 100 is more
  // than the 60 asked for.
  for (size_t i = above.last; --i > above.first && breaks < 2;) {
    if (!moved) more += glyphs_[i].advance;
    if (!glyphs_[i].mayBreak) continue;
    if (!moved && last.width + more >= least)
      moved = i;
    else if (moved)
      breaks = 2;
  }
  if (breaks < 2 || last.width + more > width + kSlack) return;
  // Both are taken out with their heights, since end() measures and adds them anew.
  for (const Line& line : {last, above}) {
    height_ -= line.top - line.bottom;
    lines_.pop_back();
  }
  end(above.first, moved);
  end(moved, last.last);
}

// Width and height; `top` and `base` count from the line's own bottom.
void TextLayout::Measure(Line& line) const {
  float width = 0;
  line.width = 0;
  float size = 0;
  uint16_t run = 0xFFFF;
  for (size_t i = line.first; i < line.last; ++i) {
    const Glyph& glyph = glyphs_[i];
    width += glyph.advance;
    // Spaces at the end do not count, or centred and right-aligned lines would stand off by them.
    if (!glyph.space) line.width = width;
    if (glyph.run == run) continue;
    run = glyph.run;
    size = std::max(size, runs_[run].size);
  }
  // An empty line has no run and takes the height of the style's size.
  if (size == 0) size = style_.size;
  // Pictures and foreign words stand in the lines of their text: its font sets the measure.
  const Font& font = *style_.font;
  line.bottom = 0;
  line.top = font.LineHeight() * size * style_.lineSpacing;
  // Puts the middle of the letters on the middle of the line. With a line height of 1.2, a middle
  // of 0.35, size 40 and spacing 1, top is 48 and base 24 - 14 = 10.
  line.base = line.top / 2 - font.Middle() * size;
}

// Sums the glyphs directly and leaves lines_ alone, so it can be asked between other calls without
// a new break.
float TextLayout::PreferredWidth() {
  float width = 0;
  float line = 0;
  for (const Glyph& glyph : glyphs_) {
    line = glyph.newLine ? 0 : line + glyph.advance;
    if (!glyph.space) width = std::max(width, line);
  }
  return width;
}

float TextLayout::PreferredHeight(float width) {
  // Without wrapping the width is endless, and only the text's own line breaks count.
  Break(style_.wrap ? width : std::numeric_limits<float>::max());
  return height_;
}

float TextLayout::WidthWithin(float most) {
  Break(style_.wrap ? most : std::numeric_limits<float>::max());
  float width = 0;
  for (const Line& line : lines_) width = std::max(width, line.width);
  return std::min(width, most);
}

float TextLayout::DotsWidth(const Line& line) const {
  if (runs_.empty()) return 0;
  // The dots take the look of the last glyph that is left, so their width can change while Cut
  // shortens the line.
  const Run& run = runs_[line.last > line.first ? glyphs_[line.last - 1].run : 0];
  return run.font->Find('.').advance * run.size * 3;
}

void TextLayout::Cut(Line& line, float width) const {
  line.cut = true;
  float length = 0;
  for (size_t i = line.first; i < line.last; ++i) length += glyphs_[i].advance;
  // Takes glyphs off until the rest fits with its dots and does not end in a space. Six glyphs of
  // 20 with dots of 15 in a width of 100 leave four, 95 wide. In a very narrow box only the dots
  // remain.
  while (line.last > line.first &&
         (length + DotsWidth(line) > width + kSlack || glyphs_[line.last - 1].space)) {
    length -= glyphs_[--line.last].advance;
    line.end = glyphs_[line.last].offset;
  }
  line.width = length + DotsWidth(line);
}

void TextLayout::Arrange(Vec2 box) {
  Break(style_.wrap ? box.x : std::numeric_limits<float>::max());
  if (style_.ellipsis && !lines_.empty()) {
    size_t count = 0;
    float height = 0;
    for (const Line& line : lines_) {
      height += line.top - line.bottom;
      // A box that is a little low for its one line still shows it.
      if (count > 0 && height > box.y + kSlack) break;
      ++count;
    }
    const bool less = count < lines_.size();
    lines_.resize(count);
    for (Line& line : lines_) {
      // The last line shown gets dots when others were dropped after it; any other line only when
      // it is too wide itself.
      if ((less && &line == &lines_.back()) || line.width > box.x + kSlack) {
        Cut(line, box.x);
        // The lines are no longer what Break made, so the next call has to start from the glyphs
        // again.
        brokenAt_ = -1;
      }
    }
  }
  float height = 0;
  for (const Line& line : lines_) height += line.top - line.bottom;
  // The upper edge of all lines, with y growing upwards. At the bottom it equals their height; in
  // the middle, a height of 60 in a box of 100 gives 80, which leaves 20 on both sides.
  float top = height;
  if (style_.verticalAlign == TextStyle::VerticalAlign::Top) top = box.y;
  if (style_.verticalAlign == TextStyle::VerticalAlign::Middle) top = (box.y + height) / 2;
  for (Line& line : lines_) {
    // Lines are shifted from where they stand, so kept lines can be arranged again in another box.
    const float move = top - line.top;
    top -= line.top - line.bottom;
    line.top += move;
    line.bottom += move;
    line.base += move;
    line.x = 0;
    if (style_.align == TextStyle::Align::Center) line.x = (box.x - line.width) / 2;
    if (style_.align == TextStyle::Align::Right) line.x = box.x - line.width;
  }
}

void TextLayout::Build(Shape& shape, float scale, Vec2 origin) const {
  // Put this way round, it turns away NaN as well.
  if (!(scale > 0)) return;
  shape.KeepSharp();
  shape.Reserve(shape.Vertices().size() / 4 + glyphs_.size());
  const float unit = 1 / scale;
  const Run* run = nullptr;
  GlyphAtlas::Strike* strike = nullptr;
  const Texture* page = nullptr;
  uint8_t texture = 0;
  bool fine = false;

  const auto add = [&](uint16_t glyph, uint16_t index, float x, float y, bool whole) {
    // Strike and page are kept from glyph to glyph and looked up anew only when the run changes.
    if (run != &runs_[index]) {
      run = &runs_[index];
      strike = &GlyphAtlas::Find(run->font, run->size * scale);
      page = nullptr;
      fine = run->size * scale < 40;
    }
    // Small letters stand on quarters of a pixel, so that their distances look even.
    const int quarters = fine && !whole ? static_cast<int>(std::floor(x * 4 + 0.5f))
                                        : static_cast<int>(std::floor(x + 0.5f)) * 4;
    const GlyphAtlas::Slot& slot = strike->Find(glyph, quarters & 3);
    if (slot.width == 0) return;
    if (strike->Page().get() != page) {
      page = strike->Page().get();
      texture = shape.Use(strike->Page());
    }
    if (texture == 0) return;
    const float large = slot.scale, grown = unit * large;
    // Placed in pixels first and then divided by the scale, so that rounding happens on the
    // screen's grid and not in canvas units.
    const Rect place{
        (static_cast<float>(quarters >> 2) + static_cast<float>(slot.left) * large) * unit,
        (std::floor(y + 0.5f) + static_cast<float>(slot.top - slot.height) * large) * unit,
        static_cast<float>(slot.width) * grown, static_cast<float>(slot.height) * grown};
    shape.AddGlyph(place, texture,
                   {static_cast<float>(slot.x), static_cast<float>(slot.y),
                    static_cast<float>(slot.width), static_cast<float>(slot.height)},
                   run->color, run->ownColor);
  };

  for (const Line& line : lines_) {
    float x = (line.x + origin.x) * scale;
    const float y = (line.base + origin.y) * scale;
    for (size_t i = line.first; i < line.last; ++i) {
      const Glyph& glyph = glyphs_[i];
      if (!glyph.space)
        add(glyph.glyph, glyph.run, x + glyph.dx * scale, y + glyph.dy * scale, glyph.whole);
      x += glyph.advance * scale;
    }
    // x now stands behind the last glyph that Cut left, which is where the dots begin.
    if (!line.cut || runs_.empty()) continue;
    const uint16_t index = line.last > line.first ? glyphs_[line.last - 1].run : uint16_t{0};
    const Font::Letter dot = runs_[index].font->Find('.');
    for (int i = 0; i < 3; ++i) {
      add(dot.glyph, index, x, y, false);
      x += dot.advance * runs_[index].size * scale;
    }
  }
}

// An index where a line was wrapped belongs to the start of the lower line. One inside a picture
// or a joined glyph stands behind it, and one past the text at the end of the last line.
TextLayout::Caret TextLayout::CaretAt(size_t index) const {
  if (lines_.empty()) return {};
  const Line* line = &lines_.front();
  for (const Line& next : lines_)
    if (next.start <= index) line = &next;
  float x = line->x;
  for (size_t i = line->first; i < line->last && glyphs_[i].offset < index; ++i)
    x += glyphs_[i].advance;
  return {{x, line->bottom}, line->top - line->bottom};
}

size_t TextLayout::IndexAt(Vec2 point) const {
  if (lines_.empty()) return 0;
  const Line* line = &lines_.back();
  for (const Line& next : lines_) {
    // Lines run from top to bottom, so the first whose bottom is not above the point is the one.
    // Points above all lines get the first, points below all the last.
    if (point.y >= next.bottom) {
      line = &next;
      break;
    }
  }
  float x = line->x;
  for (size_t i = line->first; i < line->last; ++i) {
    // The left half of a glyph gives the place before it, the right half the one behind: at 20
    // wide, 9 is before and 11 behind.
    if (point.x < x + glyphs_[i].advance / 2) return glyphs_[i].offset;
    x += glyphs_[i].advance;
  }
  return line->end;
}

}  // namespace engine
