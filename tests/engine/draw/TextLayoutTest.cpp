/*
 * Checks how text is broken into lines, measured, placed and turned into vertices. A test
 * typically fills the shared style, hands it over with Set, then asks for a preferred size or
 * calls Arrange with a box before it reads lines, carets or the built shape. After a change of
 * style the tests call Set again, as the layout is given the style there. Many expected numbers
 * follow from the font size of 10, at which a Chinese character is 10 wide.
 */
#include <gtest/gtest.h>

#include <array>

#include "engine/text/FontLibrary.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"
#include "tests/engine/SystemFonts.h"

namespace engine {
namespace {

class TextLayoutTest : public testing::Test {
 protected:
  void SetUp() override {
    UseSystemFonts();
    style.font = FontLibrary::Find("Regular");
    ASSERT_TRUE(style.font);
    style.size = 10;
  }
  // The lines, joined by "|".
  std::string Wrapped(std::string_view text, Vec2 box) {
    layout.Set(text, style);
    layout.Arrange(box);
    std::string joined;
    for (const auto& line : layout.Lines()) {
      if (&line != &layout.Lines().front()) joined += '|';
      // The offsets count bytes of the shown text, which is shorter than the text that was set
      // when markup has been taken out.
      joined += layout.Shown().substr(line.start, line.end - line.start);
      if (line.cut) joined += "...";
    }
    return joined;
  }
  // Leaves the chosen font in style and the text in layout, so a caller can go on to ask for the
  // height of what was just measured.
  float Width(const char* font, std::string_view text) {
    style.font = FontLibrary::Find(font);
    layout.Set(text, style);
    return layout.PreferredWidth();
  }

  TextStyle style;
  TextLayout layout;
};

TEST_F(TextLayoutTest, WrapsChineseAnywhereAndLatinAtWords) {
  struct Case {
    const char* text;
    float width;  // a Chinese character is 10 wide
    const char* lines;
  };
  // Width 30 would hold 一二三, but a comma may not begin a line, so 三 moves down with it. In the
  // same way an opening bracket may not end one. Spaces stay at the end of the line they follow,
  // and a word longer than the box is cut between letters.
  for (const Case& c : {
           Case{"一二三四五六七", 30, "一二三|四五六|七"},
           Case{"一二三，四五六", 30, "一二|三，四|五六"},
           Case{"一二（三）四五", 30, "一二|（三）|四五"},
           Case{"一\n\n二三四", 20, "一||二三|四"},
           Case{"one two three", 45, "one two |three"},
           Case{"中文word中文", 35, "中文|word中|文"},
           Case{"extraordinarily", 30, "extrao|rdinar|ily"},
           Case{"共 3.14% 的人", 45, "共 3.14% |的人"},
           Case{"😀👨‍👩‍👧🇨🇳👍🏽", 26,
                "😀👨‍👩‍👧|🇨🇳👍🏽"},
           Case{"", 30, ""},
           Case{"It isn’t “5”… yet", 38, "It isn’t |“5”… |yet"},
           Case{"点“5”…吧", 45, "点|“5”…|吧"},
       })
    EXPECT_EQ(Wrapped(c.text, {c.width, 100}), c.lines) << c.text;
}

// In the middle, where the lines' lengths are seen: no last word alone, unless another one would
// be.
TEST_F(TextLayoutTest, LeavesNoWordAlone) {
  // Each row holds the text, then its lines when centred and when aligned left. At width 80 "one
  // two three" fits, but centring brings "three" down to join "four". With "one lengthiest word"
  // that would leave "one" alone instead, so the break stays. A line that the text itself ends
  // with a newline is not refilled.
  for (const auto& [text, centred, left] :
       {std::array{"one two three four", "one two |three four", "one two three |four"},
        {"one lengthiest word", "one lengthiest |word", "one lengthiest |word"},
        {"one two three\nfour", "one two three|four", "one two three|four"},
        {"一二三四五六七", "一二三四五|六七", "一二三四五|六七"}}) {
    const float width = text[0] == 'o' ? 80 : 60;
    style.align = TextStyle::Align::Center;
    EXPECT_EQ(Wrapped(text, {width, 100}), centred);
    style.align = TextStyle::Align::Left;
    EXPECT_EQ(Wrapped(text, {width, 100}), left);
  }
}

TEST_F(TextLayoutTest, MeasuresWhatItNeeds) {
  layout.Set("一二三四\n五六", style);
  EXPECT_NEAR(layout.PreferredWidth(), 40, 0.01);
  // The text has two lines of its own at width 40, so half the height is one line.
  const float line = layout.PreferredHeight(40) / 2;
  EXPECT_NEAR(line, 14.5, 0.2);
  // At width 20 it breaks into 一二, 三四 and 五六, hence three lines.
  EXPECT_NEAR(layout.PreferredHeight(20), 3 * line, 0.01);
  style.wrap = false;
  layout.Set("一二三四", style);
  EXPECT_NEAR(layout.PreferredHeight(10), line, 0.01);
}

TEST_F(TextLayoutTest, EndsInDotsWhereTheBoxEnds) {
  style.ellipsis = true;
  // A height of 30 has room for two lines of about 14.5. The second would hold four characters,
  // but one gives way to the dots.
  EXPECT_EQ(Wrapped("一二三四五六七八九", {40, 30}), "一二三四|五六七...");
  EXPECT_EQ(Wrapped("一二三四", {40, 5}), "一二三四") << "a low box still shows its line";
  style.wrap = false;
  EXPECT_EQ(Wrapped("一二三四五六七八", {40, 15}), "一二三...");
}

TEST_F(TextLayoutTest, DrawsDotsOnTheLineOfLatinTextsAndAtHalfHeightInChinese) {
  style.size = 100;
  // Gives the height of the last vertex built, which belongs to the dots because they end each
  // text. The size of 100 makes the differences large enough to tell the two heights apart.
  const auto top = [&](std::string_view text) {
    layout.Set(text, style);
    layout.Arrange({1000, 200});
    Shape shape;
    layout.Build(shape, 1);
    return shape.Vertices().back().y;
  };
  EXPECT_NEAR(top("Wait…"), top("Wait..."), 2);
  EXPECT_NEAR(top("3…"), top("Wait..."), 2);
  EXPECT_GT(std::abs(top("等…") - top("Wait...")), 20);
}

TEST_F(TextLayoutTest, AlignsInItsBox) {
  style.align = TextStyle::Align::Right;
  style.verticalAlign = TextStyle::VerticalAlign::Middle;
  layout.Set("一二", style);
  layout.Arrange({100, 100});
  const auto& line = layout.Lines()[0];
  // Two characters are 20 wide, so against the right side of a box of 100 they begin at 80.
  EXPECT_NEAR(line.x, 80, 0.01);
  EXPECT_NEAR((line.top + line.bottom) / 2, 50, 0.01);
}

TEST_F(TextLayoutTest, ReadsMarkupOnlyWhenAskedTo) {
  const std::string text = "a<color=#FF0000>b</color><size=20>c</size><b>d</b> <i> 1<2";
  layout.Set(text, style);
  EXPECT_EQ(layout.Shown(), text);
  style.markup = true;
  layout.Set(text, style);
  EXPECT_EQ(layout.Shown(), "abcd <i> 1<2");
  // Closing tags with nothing open vanish, while a size that is no number and a tag without its
  // end are shown as they were written.
  layout.Set("</color></b><size=x><b", style);
  EXPECT_EQ(layout.Shown(), "<size=x><b");
}

TEST_F(TextLayoutTest, FindsCaretsAndPlaces) {
  const std::string text = "一二abc\n三";
  layout.Set(text, style);
  layout.Arrange({100, 100});
  // Indices are byte offsets at the starts of characters: 一 and 二 take three bytes each, and 9 and
  // 10 lie on either side of the newline, so they are on different lines. Half the caret's height
  // is added to land inside the line.
  for (const size_t index : {0, 3, 6, 7, 8, 9, 10, 13}) {
    const auto caret = layout.CaretAt(index);
    EXPECT_EQ(layout.IndexAt({caret.bottom.x, caret.bottom.y + caret.height / 2}), index);
  }
  EXPECT_NEAR(layout.CaretAt(6).bottom.x, 20, 0.01);
  // Heights grow upward: a place far above the text gives its start, one far below gives its end.
  EXPECT_EQ(layout.IndexAt({-50, 1000}), 0u);
  EXPECT_EQ(layout.IndexAt({1000, -1000}), text.size());
}

TEST_F(TextLayoutTest, UsesTheFontOfThatName) {
  const float regular = Width("Regular", "llll");
  // A name without a font is measured with the regular one. That is not kept: once the font has
  // been added, the next lookup finds it, whatever the case of its name.
  EXPECT_FLOAT_EQ(Width("Serif", "llll"), regular) << "not there yet";
  ASSERT_TRUE(AddSystemFont("Serif", "Noto Serif"));
  EXPECT_GT(Width("serif", "llll"), regular * 1.03f);
  EXPECT_FLOAT_EQ(Width("serif", "一二"), 20) << "what it lacks comes from the regular font";
}

TEST_F(TextLayoutTest, WritesForeignNamesInOneFontAndTheirLinesStay) {
  layout.Set("Anna", style);
  const float height = layout.PreferredHeight(100);
  for (const char* name :
       {"Łukasz", "Paweł", "Київ", "Ağaoğlu", "Αθήνα", "Dvor\u030Ca\u0301k", "₹500", "500₹"})
    for (const auto& [own, foreign] : {std::pair{"Regular", "Foreign"}, {"Bold", "ForeignBold"}}) {
      // Measured first, so that the layout holds the text in its own font when the height is read
      // below.
      const float whole = Width(foreign, name);
      EXPECT_FLOAT_EQ(Width(own, name), whole) << name;
      EXPECT_FLOAT_EQ(layout.PreferredHeight(100), height) << name;
      // Only the foreign name changes font. The words and characters right beside it keep theirs,
      // so the widths simply add up.
      EXPECT_FLOAT_EQ(Width(own, std::string("Anna一") + name + "二"),
                      Width(own, "Anna一二") + whole)
          << name;
    }
}

TEST_F(TextLayoutTest, KeepsFiguresOfOneWidth) {
  style.evenFigures = true;
  layout.Set("11:11", style);
  const float ones = layout.PreferredWidth();
  layout.Set("08:46", style);
  EXPECT_FLOAT_EQ(layout.PreferredWidth(), ones);
}

TEST_F(TextLayoutTest, DrawsEveryLetterOfALongText) {
  std::string text;
  // The sum i + 0xe00 is the distance from U+4000, whose first byte is 0xe4. At i = 0 this gives
  // e4 b8 80, and at i = 512 the sum reaches 0x1000 and gives e5 80 80.
  for (int i = 0; i < 1500; ++i)  // 1,500 different characters from 一 on
    text += {static_cast<char>(0xe4 + (i + 0xe00) / 0x1000),
             static_cast<char>(0x80 + (i + 0xe00) / 64 % 64), static_cast<char>(0x80 + i % 64)};
  style.size = 56;
  layout.Set(text, style);
  layout.Arrange({1000, 1000});
  Shape shape;
  layout.Build(shape, 1, {});
  // Four vertices for each character: none is dropped, although the lines run far below the box.
  EXPECT_EQ(shape.Vertices().size(), 1500u * 4);
}

TEST_F(TextLayoutTest, DrawsAnyBytes) {
  // Broken, cut off and overlong sequences, a lone surrogate, and joiners with nothing to join.
  // The test passes if the layout gets through them all.
  for (const char* text : {"\xFF\xFE\xE4", "\xE4\xB8", "a\xC0\x80z", "\xF0\x9F", "\xEF\xB8\x8F",
                           "\u200D\u200D", "\xED\xA0\x80", "\t \r\n"}) {
    layout.Set(text, style);
    layout.Arrange({5, 5});
    Shape shape;
    layout.Build(shape, 1);
  }
}

TEST_F(TextLayoutTest, StandsWithoutAFont) {
  EXPECT_EQ(Font::Open("broken", "no font at all", nullptr), nullptr);
  style.font = nullptr;
  layout.Set("text", style);
  layout.Arrange({10, 10});
  Shape shape;
  layout.Build(shape, 1);
  EXPECT_TRUE(shape.IsEmpty());
  EXPECT_EQ(layout.IndexAt({5, 5}), 0u);
}

TEST_F(TextLayoutTest, ASizeThatIsInUseKeepsItsLetters) {
  constexpr uint16_t kAnyLetter = 40;
  GlyphAtlas::Find(style.font, 20).Find(kAnyLetter, 0);
  for (int size = 21; size < 150; ++size) {
    GlyphAtlas::Find(style.font, static_cast<float>(size));
    // Size 20 is looked up again after each new size, which marks it as in use. Its page must
    // therefore outlast the 129 other sizes asked for in between.
    ASSERT_TRUE(GlyphAtlas::Find(style.font, 20).Page()) << size;
  }
}

}  // namespace
}  // namespace engine
