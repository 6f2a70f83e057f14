// What can be seen, now and a little later, in words and in pictures.
#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/Clock.h"
#include "engine/controls/TextField.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/scene/Stage.h"
#include "engine/text/Text.h"
#include "tools/drive/Commands.h"
#include "tools/drive/Driver.h"

using engine::Picture;
using engine::SceneObject;
using engine::Stage;

namespace {

void Wait(Driver& driver, const Arguments& words) { driver.Frames(Driver::Number(words[0])); }

// The check comes before the first frame, so something already in sight costs no time. The limit
// is read from the real clock, and the frames in between are what lets the app go on.
void Until(Driver& driver, const Arguments& words) {
  const double seconds = words.size() > 1 ? Driver::Number(words[1]) : 10;
  const double end = engine::Clock::RealTime() + seconds;
  // The loop has no exit of its own at the limit: Need is called when Visible has just found
  // nothing, and it is Need's failure that ends the wait.
  for (; !Driver::Visible(words[0]); driver.Frames(0))
    if (engine::Clock::RealTime() >= end) Driver::Need(words[0]);
}

// "*" in the pattern stands for any text.
bool Matches(std::string_view text, std::string_view pattern) {
  // The text before the first star must stand at the front, then each possible end of the starred
  // part is tried with the rest of the pattern. For "abc" and "a*c" the front "a" fits, "bc" is
  // tried against "c" and fails, then "c" fits. Without a star the whole text must be equal;
  // containing the words is not enough.
  const size_t star = pattern.find('*');
  if (star == pattern.npos) return text == pattern;
  if (!text.starts_with(pattern.substr(0, star))) return false;
  const std::string_view rest = pattern.substr(star + 1);
  // It starts at star because the front has that length, and starts_with has shown that the text
  // is at least as long. Going up to text.size() itself lets a star stand for nothing and lets a
  // pattern end with one.
  for (size_t at = star; at <= text.size(); ++at)
    if (Matches(text.substr(at), rest)) return true;
  return false;
}

// Whether it says what the line asks for, if it asks for any words.
bool Says(const SceneObject& object, const Arguments& words) {
  // With a name alone there is nothing to compare, so it holds even for an object without texts.
  // With words given, one fitting text is enough, and an object without texts fails.
  return words.size() == 1 ||
         std::ranges::any_of(Driver::Texts(object), [&words](const std::string& text) {
           return Matches(text, words[1]);
         });
}

void Expect(Driver&, const Arguments& words) {
  const SceneObject& object = Driver::Need(words[0]);
  if (Says(object, words)) return;
  // The failure lists what was found, so that a wrong expectation can be put right from the
  // message alone.
  std::string all;
  for (const std::string& text : Driver::Texts(object)) all += (all.empty() ? "" : " | ") + text;
  throw Driver::Failure("'" + words[0] + "' says '" + all + "'");
}

// Passes in two cases: nothing of that name is visible, or it is visible but none of its texts
// fits. Without a text, Says is true at once and being visible is already the failure.
void ExpectNot(Driver&, const Arguments& words) {
  const SceneObject* object = Driver::Visible(words[0]);
  if (object && Says(*object, words))
    throw Driver::Failure("'" + words[0] + "' can be seen: " + object->Path());
}

// One line for each object, two blanks deeper for each level, with its children after it by
// recursion.
void Print(const SceneObject& object, int depth) {
  const engine::Rect box = object.WorldRect();
  std::string line(static_cast<size_t>(depth) * 2, ' ');
  line += object.Name();
  for (const auto& component : object.Components())
    line += std::string(" ") + component->Type().name;
  char place[80];
  std::snprintf(place, sizeof place, "  %.0f %.0f  %.0fx%.0f", static_cast<double>(box.x),
                static_cast<double>(box.y), static_cast<double>(box.width),
                static_cast<double>(box.height));
  line += place;
  const auto* text = object.Get<engine::Text>();
  const auto* field = object.Get<engine::TextField>();
  // An object with both kinds of text shows that of Text; the field is read only when there is no
  // Text.
  if (text || field) line += "  \"" + (text ? text->GetText() : field->GetText()) + "\"";
  if (const auto* toggle = object.Get<engine::Toggle>(); toggle && toggle->IsOn()) line += "  (on)";
  if (!object.ActiveSelf()) line += "  (hidden)";
  std::puts(line.c_str());
  // A hidden object still gets its own line, but what is below it is left out.
  if (!object.ActiveSelf()) return;
  for (int i = 0; i < object.ChildCount(); ++i) Print(*object.Child(i), depth + 1);
}

void Tree(Driver&, const Arguments& words) {
  const auto all = words.empty() ? std::vector{&Stage::Root()} : Driver::All(words[0]);
  // This can only happen when a name was given, as the other list holds the root; so words[0]
  // exists here.
  if (all.empty()) throw Driver::Failure("there is no '" + words[0] + "'");
  for (const SceneObject* object : all) Print(*object, 0);
  // Standard output may be buffered when it goes to a file or a pipe; flushing puts the tree there
  // before the script goes on.
  std::fflush(stdout);
}

// ---- Pictures

Picture Capture() {
  const engine::Vec2 canvas = Stage::CanvasSize();
  return engine::SceneRenderer::Capture({0, 0, canvas.x, canvas.y});
}

void Save(const Picture& picture, const std::string& file) {
  if (!picture.Save(file)) throw Driver::Failure("the picture can't be written");
}

// Photos of people are asked for when they come into sight, and are there some frames later.
void Shot(Driver&, const Arguments& words) {
  // The order matters: the update comes first, then the frames in which the photos can arrive,
  // then the picture. The frames are given 0 as their time, so this wait is counted in frames and
  // not in seconds.
  engine::SceneRenderer::Update();
  for (int frame = 0; frame < 8; ++frame) Stage::Frame(0);
  Save(Capture(), words[0]);
}

// Rows from the left, as many as make the whole nearly square, so that it is seen at one glance.
void Strip(Driver& driver, const Arguments& words) {
  constexpr int kWidth = 2000, kGap = 8;
  const double seconds = Driver::Number(words[1]);
  const int count = static_cast<int>(Driver::Number(words[2]));
  // At least two, because the moments are spread over count - 1 steps and one picture would divide
  // by zero.
  if (count < 2 || count > 60 || seconds <= 0)
    throw Driver::Failure("a strip has 2 to 60 pictures and takes its time");
  const engine::Vec2 canvas = Stage::CanvasSize();
  // The whole is square when columns * columns = count * canvas.y / canvas.x. For 8 pictures of a
  // 1080x1920 canvas the root is 3.77, so 4 columns and 2 rows. The clamp matters for a very wide
  // canvas, where the root can round to 0 and the next line would divide by it.
  const int columns = std::clamp(
      static_cast<int>(std::lround(std::sqrt(static_cast<float>(count) * canvas.y / canvas.x))), 1,
      count);
  const int rows = (count + columns - 1) / columns;
  // Each picture has a gap on its left and one more closes the row. With 4 columns, 1992 / 4 - 8 =
  // 490 wide, and the strip is 4 * 498 + 8 = 2000 again. Division may leave it a little narrower
  // than kWidth.
  const int width = (kWidth - kGap) / columns - kGap;
  const int height = static_cast<int>(static_cast<float>(width) * canvas.y / canvas.x);
  Picture strip(columns * (width + kGap) + kGap, rows * (height + kGap) + kGap);
  constexpr uint8_t kBetween[] = {0x1C, 0x22, 0x45, 0xFF};
  // The whole strip is filled first, so the gaps and the empty places at the end of the last row
  // have this colour.
  for (int y = 0; y < strip.Height(); ++y)
    for (int x = 0; x < strip.Width(); ++x) std::copy_n(kBetween, 4, strip.At(x, y));
  const double begun = engine::Clock::RealTime();
  for (int i = 0; i < count; ++i) {
    // Each moment is reckoned from the beginning and not from the one before, so the time spent on
    // taking pictures doesn't add up. With 2 seconds and 5 pictures they are due at 0, 0.5, 1, 1.5
    // and 2.
    const double left = begun + seconds * i / (count - 1) - engine::Clock::RealTime();
    if (i > 0) driver.Frames(left);
    const Picture moment = Capture().Scaled(width, height);
    const int x = kGap + i % columns * (width + kGap), y = kGap + i / columns * (height + kGap);
    // Copied row by row, since a row of the strip is longer than one of the picture; a pixel has
    // four bytes.
    for (int row = 0; row < height; ++row)
      std::copy_n(moment.At(0, row), width * 4, strip.At(x, y + row));
  }
  Save(strip, words[0]);
}

// Words in square brackets may be missing, and their functions ask for the size of words first.
// The others are indexed outright.
const Commands table{
    {"wait SECONDS", "", Wait},
    {"until NAME [SECONDS]", "until it can be seen, at most 10 seconds", Until},
    {"expect NAME [TEXT]", "it can be seen, and says that; * stands for anything", Expect},
    {"expect-not NAME [TEXT]", "it can't be seen, or doesn't say that", ExpectNot},
    {"tree [NAME]", "what is there, with places (from the lower left) and texts", Tree},
    {"shot FILE.png", "", Shot},
    {"strip FILE.png SECONDS COUNT", "so many moments of that time, beginning now, in one picture",
     Strip}};

}  // namespace
