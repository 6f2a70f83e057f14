/*
 * Checks text entry from the single character up to the events of the system: what a field
 * accepts, how it shows text that is stored differently, where the cursor stands, who has the
 * focus, and what becomes of a word still being composed. Many tests call the field directly.
 * Those about the system put SDL events in the queue, which are acted on when Frames runs, and
 * they need NeedWindow and SystemInput::Install beforehand. Fields built by Make report to two
 * strings shared within the test.
 */
#include <SDL2/SDL.h>

#include "engine/controls/Button.h"
#include "engine/controls/Characters.h"
#include "engine/controls/OffLook.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/TextField.h"
#include "engine/draw/Image.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/input/Clipboard.h"
#include "engine/input/SystemInput.h"
#include "tests/engine/Offscreen.h"
#include "tests/engine/StageTest.h"
#include "tests/engine/SystemFonts.h"

namespace engine {
namespace {

using Key = TextField::Key;
using Content = TextField::Content;

class TextFieldTest : public StageTest {
 protected:
  void SetUp() override {
    StageTest::SetUp();
    UseSystemFonts();
    Frames();
  }
  void TearDown() override {
    // Comes before the base class tears down, while the fields still stand. Without
    // TESSEL_PICTURES nothing is saved, even after a failure.
    if (HasFailure() || std::getenv("TESSEL_PICTURES")) Shoot("end");
    StageTest::TearDown();
  }
  // Saved only where somebody wants to look.
  static void Shoot(const std::string& name) {
    const char* folder = std::getenv("TESSEL_PICTURES");
    if (!folder) return;
    // Asked for only once a picture is really wanted, so that other runs need no window for it.
    NeedWindow();
    const std::string test = testing::UnitTest::GetInstance()->current_test_info()->name();
    SceneRenderer::Capture({0, 0, 700, 400}, true, 1)
        .Save(std::string(folder) + "/" + test + "-" + name + ".png");
  }

  // The label is inset by 20 at the sides and 10 above and below. Tests count on that: in a field
  // at x 50 the text begins at 70. They also find the label by its name.
  TextField* Make(Rect box, Text::Vertical vertical = Text::Vertical::Middle) {
    SceneObject* object = Box("field", box);
    object->Add<Image>()->SetRadius(20);
    SceneObject* inner = SceneObject::Create("label", object);
    inner->Pin(20, 20, 10, 10);
    auto* label = inner->Add<Text>();
    label->SetColor({0, 0, 0, 1});
    SetField(*label, "vertical", static_cast<int>(vertical));
    auto* field = object->Add<TextField>();
    SetField(*field, "label", label);
    field->onChanged.Add(field, [this](const std::string& now) { changed += now + "|"; });
    field->onDone.Add(field, [this](const std::string& now) { done += now + "|"; });
    return field;
  }
  // Sets a member by its name through the type's own description. A wrong name fails the test but
  // leaves only this helper, so the lines after the call still run.
  static void SetField(Component& component, const char* name, const Value& value) {
    const Member* member = component.Type().Find(name);
    ASSERT_NE(member, nullptr);
    member->kind->set(member->at(component.Type().cast(&component)), value);
    // The value was written straight into the member, so the component has to be told.
    component.Changed();
  }
  // What the system tells.
  template <class F>
  static void Push(F fill) {
    // Zeroed first, so that what fill leaves out is 0. SDL copies the event into its queue, and
    // the local one may go.
    SDL_Event event{};
    fill(event);
    SDL_PushEvent(&event);
  }
  // Takes window coordinates, which count from the top, while the stage counts from the bottom: y
  // 80 is 1840 on a stage 1920 high.
  static void Click(int x, int y) {
    for (const Uint32 type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP})
      Push([&](SDL_Event& e) {
        e.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = x, .y = y};
      });
  }
  static void Write(const char* text) {
    Push([&](SDL_Event& e) {
      e.type = SDL_TEXTINPUT;
      // Cuts what is longer than the event's fixed buffer, so test texts must be short.
      SDL_strlcpy(e.text.text, text, sizeof e.text.text);
    });
  }
  // Tells what the input method is composing at the moment; an empty text ends it.
  static void Compose(const char* text) {
    Push([&](SDL_Event& e) {
      e.type = SDL_TEXTEDITING;
      SDL_strlcpy(e.edit.text, text, sizeof e.edit.text);
    });
  }
  // The place is a fraction of the window, from 0 to 1 and from the top: {0.5, 0.5} becomes {540,
  // 960}.
  static void Finger(Uint32 type, SDL_FingerID id, Vec2 place) {
    Push([&](SDL_Event& e) {
      e.tfinger = {.type = type, .fingerId = id, .x = place.x, .y = place.y};
    });
  }
  // One entry for each report, closed by "|", so a missing or doubled report shows as well as a
  // wrong one.
  std::string changed, done;
};

TEST_F(TextFieldTest, CharactersAreNeverCut) {
  // A text, its first two characters and how many it has. Signs that are drawn as one count as
  // one: the thumb with its skin tone, a family, a flag, a letter with its accent. Bytes of a
  // broken sequence count singly.
  struct Case {
    const char *text, *two;
    int count;
  };
  const Case cases[] = {
      {"", "", 0},
      {"你好吗", "你好", 3},
      {"a👍🏽b", "a👍🏽", 3},
      {"👨‍👩‍👧‍👦🇨🇳🇫🇷", "👨‍👩‍👧‍👦🇨🇳", 3},
      {"e\u0301te\u0301", "e\u0301t", 3},
      {"1\uFE0F\u20E3\n❤️", "1\uFE0F\u20E3\n", 3},
      {"\xE4\xBD", "\xE4\xBD", 2}};
  for (const Case& c : cases) {
    const std::string_view text = c.text;
    EXPECT_EQ(Characters::Count(text), c.count) << text;
    EXPECT_EQ(Characters::First(text, 2), c.two) << text;
    for (size_t at = 0; at < text.size();) {
      const size_t next = Characters::Next(text, at);
      // Going back from the next boundary must lead to the one just left, or the cursor would skip
      // characters in one direction.
      EXPECT_EQ(Characters::Previous(text, next), at) << text;
      at = next;
    }
  }
}

TEST_F(TextFieldTest, WhatIsBeingComposedLooksAsItWillStandThere) {
  TextField* field = Make({50, 50, 500, 80});
  Text& label = *field->Host().FindBelow("label")->Get<Text>();
  // Its line, or what is selected.
  const auto marked = [&] {
    // The same object serves as the line under a composed piece and as the mark of a selection, so
    // the two can be compared. Without it both numbers are 0.
    const SceneObject* mark = field->Host().FindBelow("textMark");
    return mark ? std::pair(mark->WorldRect().x, mark->WorldRect().width) : std::pair(0.f, 0.f);
  };
  // In the number, "12" goes before the last 0: 13800120, shown as "138 0012 0". The first
  // password ends with six dots for four characters and "a b", since its space is not taken.
  const struct {
    const char* what;
    Content content;
    std::vector<int> groups;
    std::string before, piece, shown;
  } cases[] = {{"letters", Content::Letters, {}, "ab", "cd", "acdb"},
               {"a password", Content::Password, {}, "1你23", "a b", "●●●●●●"},
               {"an empty password", Content::Password, {}, "", "ab", "●●"},
               {"a number", Content::Phone, {3, 4, 4}, "138000", "12", "138 0012 0"}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    field->SetText(c.before);
    field->SetContent(c.content);
    SetField(*field, "groups", c.groups);
    field->Focus();
    field->Press(Key::Left);
    // A place in bytes, just before the last character, which is one byte long in these texts.
    const size_t place = c.before.empty() ? 0 : c.before.size() - 1;
    field->Compose(c.piece, 1);
    // The second argument is the cursor's place within the piece; after one letter it must stand
    // further left than after the whole.
    const float first = field->CursorRect().x;
    field->Compose(c.piece, static_cast<int>(c.piece.size()));
    Shoot(c.what);
    const auto line = marked();
    const Rect cursor = field->CursorRect();
    EXPECT_EQ(field->GetText(), c.before);
    EXPECT_LT(first, cursor.x);
    field->TakeComposed();
    std::string shown(label.GetLayout().Shown());
    // The dots of a password are followed by no-break spaces, two bytes each in UTF-8, which the
    // expected texts leave out.
    for (size_t at; (at = shown.find("\u00A0")) != std::string::npos;) shown.erase(at, 2);
    EXPECT_EQ(shown, c.shown);
    EXPECT_EQ(field->CursorRect(), cursor);
    // Each piece leaves two bytes in the text, so this selects exactly what was composed. Its mark
    // must lie where the line was.
    field->Select(place, place + 2);
    EXPECT_EQ(marked(), line);
    field->LeaveFocus();
  }
}

TEST_F(TextFieldTest, ChineseIsComposedAndCutToTheLimit) {
  TextField* field = Make({50, 50, 500, 80});
  field->SetLimit(4);
  field->Focus();
  field->Type("ab");
  field->Press(Key::Left);
  field->Compose("ni hao", 6);
  Shoot("composing");
  EXPECT_EQ(field->GetText(), "ab");
  // The label shows the piece between the letters while the stored text is still "ab".
  EXPECT_EQ(field->Host().FindBelow("label")->Get<Text>()->GetText(), "ani haob");
  field->Press(Key::Backspace);  // belongs to the input method
  field->Compose("ni ha", 5);
  // Of the limit of 4 two places are free, so the third character is dropped and the b behind the
  // cursor stays.
  field->Type("你好吗");
  EXPECT_EQ(field->GetText(), "a你好b");
  field->Type("!");
  EXPECT_EQ(field->GetText(), "a你好b");
  field->Press(Key::Backspace);
  // The family takes a single place however many bytes it has; that fills the field, and the last
  // character finds no room.
  field->Type("👨‍👩‍👧‍👦们");
  EXPECT_EQ(field->GetText(), "a你👨‍👩‍👧‍👦b");
  // Neither composing nor a "!" that did not fit is reported as a change.
  EXPECT_EQ(changed, "ab|a你好b|a你b|a你👨‍👩‍👧‍👦b|");
  field->Press(Key::Enter);
  EXPECT_EQ(done, "a你👨‍👩‍👧‍👦b|");
  EXPECT_FALSE(field->IsFocused());
}

TEST_F(TextFieldTest, EachContentTakesItsCharacters) {
  TextField* field = Make({50, 50, 500, 80});
  // The same input for each. Line breaks and tabs are dropped everywhere, a wide ２ becomes a plain
  // 2 except under Any, and Phone keeps a plus only at the front.
  const std::pair<Content, const char*> cases[] = {{Content::Any, "+1 a\u00e9中-+２"},
                                                   {Content::Digits, "12"},
                                                   {Content::Letters, "1a2"},
                                                   {Content::Phone, "+12"},
                                                   {Content::Password, "+1 a\u00e9中-+2"}};
  for (const auto& [content, expected] : cases) {
    field->SetText("");
    field->SetContent(content);
    field->Type("+1 a\u00e9中\n-+２\t");
    EXPECT_EQ(field->GetText(), expected);
  }
  field->SetContent(Content::Digits);
  field->SetText("7");
  // With everything selected, a character that is not allowed must not delete the selection it
  // would have replaced.
  field->Press(Key::SelectAll);
  field->Compose("x", 1);
  field->Type("x");
  EXPECT_EQ(field->Selected(), "7") << "nothing takes its place";
  field->SetContent(Content::Password);
  field->SetText("+1a-+2");
  auto* label = field->Host().FindBelow("label")->Get<Text>();
  EXPECT_EQ(label->GetLayout().Shown(), "●\u00A0●\u00A0●\u00A0●\u00A0●\u00A0●\u00A0");
  field->SetContent(Content::Any);
  const float high = field->CursorRect().height;
  EXPECT_EQ(label->GetLayout().Shown(), "+1a-+2");
  field->SetContent(Content::Password);
  // The dots must not give the cursor a noticeably different height from that of ordinary text.
  EXPECT_NEAR(field->CursorRect().height, high, 3);
  field->Focus();
  Clipboard::Set("old");
  field->Press(Key::SelectAll);
  field->Press(Key::Copy);
  EXPECT_EQ(Clipboard::Get(), "old");  // a password stays where it is
  // Left goes from the selection to its beginning and Right steps behind the "+", so Delete takes
  // the 1.
  field->Press(Key::Left);
  field->Press(Key::Right);
  field->Press(Key::Delete);
  EXPECT_EQ(field->GetText(), "+a-+2");
  field->SetContent(Content::Any);
  EXPECT_EQ(field->Host().FindBelow("label")->Get<Text>()->GetText(), "+a-+2");
  // Returns what is to be put in; an empty answer drops the piece.
  field->filter = [](std::string_view piece) { return piece == "x" ? "" : std::string(piece); };
  field->Type("x");
  field->Type("y");
  EXPECT_EQ(field->GetText(), "+ya-+2");
}

TEST_F(TextFieldTest, LongNumbersAreShownInGroups) {
  TextField* field = Make({50, 50, 500, 80});
  SetField(*field, "groups", std::vector<int>{3, 4, 4});
  field->SetText("13800000001");
  EXPECT_EQ(field->Host().FindBelow("label")->Get<Text>()->GetText(), "138 0000 0001");
  field->Focus();
  // A finger puts the cursor where it is shown, between the same two digits.
  for (size_t place = 0; place <= 11; ++place) {
    // Set by its place in the number first, to learn where it is drawn. Tapping there must find
    // the same place again, also at 3 and 7, where the label has a space that the number lacks.
    field->Select(place, place);
    const Vec2 cursor = field->CursorRect().Center();
    Tap(cursor);
    field->Type("9");
    EXPECT_EQ(field->GetText(), std::string("13800000001").insert(place, "9"));
    // Takes the 9 out again, so that each round starts from the same eleven digits.
    field->Press(Key::Backspace);
  }
  field->SetText("1380");
  // "1380" is shown as "138 0"; with the last digit the space before it must go, too.
  field->Press(Key::Backspace);
  EXPECT_EQ(field->Host().FindBelow("label")->Get<Text>()->GetText(), "138");
}

TEST_F(TextFieldTest, TheCursorStaysInSight) {
  TextField* field = Make({50, 50, 300, 80});
  field->Focus();
  const auto isSeen = [&] {
    const Rect cursor = field->CursorRect();
    // The label reaches from 70 to 330; one unit more is allowed on the right.
    return cursor.x >= 70 && cursor.Right() <= 331;
  };
  for (const char* word : {"Every ", "day for ", "ten minutes, ", "never more "}) {
    field->Type(word);
    EXPECT_TRUE(isSeen()) << field->CursorRect().x;
  }
  Shoot("long");
  // The text is longer than the field and has been moved left, but no further than needed: the
  // cursor stays near the right edge.
  EXPECT_GT(field->CursorRect().x, 290);
  field->Press(Key::Home);
  EXPECT_EQ(field->CursorRect().x, 70);
  for (int i = 0; i < 30; ++i) {
    // With true the selection grows along. Thirty steps from the start end behind "nev", which is
    // what Cut takes.
    field->Press(Key::Right, true);
    EXPECT_TRUE(isSeen());
  }
  Shoot("selected");
  field->Press(Key::Cut);
  EXPECT_EQ(Clipboard::Get(), "Every day for ten minutes, nev");
  EXPECT_EQ(field->GetText(), "er more ");

  // It blinks without drawing more than it must.
  int drawn = 0;
  Stage::Outside().draw = [&] {
    SceneRenderer::Update();
    ++drawn;
  };
  // Of 100 frames at most 6 may draw, so a frame in which the cursor does not change costs
  // nothing. At least 4 must, or it would not be blinking.
  Frames(100, 0.02);
  EXPECT_LE(drawn, 6);
  EXPECT_GE(drawn, 4);
}

TEST_F(TextFieldTest, SeveralLines) {
  TextField* field = Make({50, 50, 400, 180}, Text::Vertical::Top);
  SetField(*field, "multiline", true);
  field->Focus();
  field->Type("One two three four five six\n");
  field->Type("seven");
  const float last = field->CursorRect().y;
  field->Press(Key::Home);
  // Goes up by a line as it is shown, not by a paragraph: from "seven" to the last row of the
  // wrapped text above, whose end is behind "six".
  field->Press(Key::Up);
  field->Press(Key::End);
  field->Type("!");
  EXPECT_EQ(field->GetText(), "One two three four five six!\nseven");
  field->Press(Key::Up);
  field->Press(Key::End);
  field->Type("_");
  Shoot("lines");
  EXPECT_GT(field->CursorRect().y, last + 50);
  EXPECT_NE(field->GetText().find("_"), std::string::npos);
  // The end of a row is where it wraps, so the second sign lands before the last word.
  EXPECT_LT(field->GetText().find("_"), field->GetText().find("six"));
  field->Press(Key::SelectAll);
  Shoot("all");
  // The first line replaces what was selected. The rest are more than the field can show, so the
  // text has to move to keep the cursor between 60 and 220, give or take one unit.
  for (int i = 0; i < 5; ++i) field->Type("line\n");
  const Rect cursor = field->CursorRect();
  EXPECT_GE(cursor.y, 59);
  EXPECT_LE(cursor.Top(), 221);
}

TEST_F(TextFieldTest, FingersGiveAndTakeTheFocus) {
  TextField* field = Make({50, 50, 500, 80});
  TextField* other = Make({50, 150, 500, 80});
  Button* edit = Box("edit", {50, 250, 100, 100})->Add<Button>();
  edit->onClick.Add(edit, [&] { field->Focus(); });
  field->SetText("hello world", false);
  Tap({70, 90});
  EXPECT_TRUE(field->IsFocused());
  field->Type(">");
  // Begins behind the last letter and ends left of the first, which must select everything.
  Drag({500, 90}, {60, 90});
  Up({60, 90});
  EXPECT_EQ(field->Selected(), ">hello world");
  Tap({300, 190});
  EXPECT_EQ(TextField::Focused(), other);
  EXPECT_EQ(done, ">hello world|");
  // Down and up arrive in one frame. The tap takes the focus from the other field, and that must
  // not undo the Focus() called by its click.
  Pointers::Down(0, {100, 300});
  Pointers::Up(0, {100, 300});
  Frames(3);
  EXPECT_TRUE(field->IsFocused());
  SceneObject* copy = field->Host().Clone(&Stage::Pages());
  EXPECT_EQ(copy->GetAllBelow<Image>().size(), 1u);  // without the cursor
  Tap({900, 900});
  EXPECT_EQ(TextField::Focused(), nullptr);
  field->Focus();
  // A destroyed field must not remain as the focused one, or later input would go to an object
  // that is gone.
  field->Host().Destroy();
  EXPECT_EQ(TextField::Focused(), nullptr);
  other->SetInteractable(false);
  Tap({300, 190});
  EXPECT_EQ(TextField::Focused(), nullptr);
}

TEST_F(TextFieldTest, TabLeadsThroughAPageAndEnterToItsButton) {
  TextField* first = Make({0, 1800, 500, 80});
  TextField* off = Make({0, 1700, 500, 80});
  off->SetInteractable(false);
  SceneObject* view = Box("view", {0, 1000, 500, 600});
  SceneObject* content = Box("content", {0, -600, 500, 1200}, view);
  auto* list = view->Add<ScrollView>();
  list->content = content;
  // Made on the page and then moved into the scrolled content, outside what the view shows. Tab
  // must bring it into sight as well as focus it.
  TextField* second = Make({0, 100, 500, 80});  // far below
  second->Host().SetParent(content);
  int pressed = 0;
  // The worth tells the buttons apart: 1 is the main one pressed once, while the other would add
  // 100.
  const auto button = [&](Rect box, int worth) {
    auto* made = Box("button", box)->Add<Button>();
    made->Host().Add<Image>();
    made->onClick.Add(made, [&pressed, worth] { pressed += worth; });
    return made;
  };
  button({0, 800, 500, 80}, 100);
  Button* main = button({0, 700, 500, 80}, 1);
  main->Host().Add<OffLook>();
  Frames();

  first->Focus();
  first->Press(Key::Tab);
  EXPECT_TRUE(second->IsFocused());
  EXPECT_TRUE(view->WorldRect().Contains(second->Host().WorldRect().Center()));
  // From the last field it goes on at the first, and with true the other way round. The field that
  // is switched off is passed over.
  second->Press(Key::Tab);
  EXPECT_TRUE(first->IsFocused());
  first->Press(Key::Tab, true);
  EXPECT_TRUE(second->IsFocused());

  // Enter in the last field presses the main button and gives up the focus.
  second->Press(Key::Enter);
  EXPECT_EQ(pressed, 1);
  EXPECT_EQ(TextField::Focused(), nullptr);
  first->Focus();
  first->Press(Key::Enter);
  EXPECT_EQ(pressed, 1) << "there is another field";
  // With the main button switched off nothing is pressed; the other button must not step in for
  // it.
  main->SetInteractable(false);
  second->Focus();
  second->Press(Key::Enter);
  EXPECT_EQ(pressed, 1);

  // What lies under another panel is out of reach.
  main->SetInteractable(true);
  Box("panel", {0, 0, 1080, 1920})->Add<Image>();
  // Made after the panel and so in front of it. It is the only field within reach: Tab comes back
  // to it, and Enter finds no button.
  TextField* over = Make({0, 1500, 500, 80});
  Frames();
  over->Focus();
  over->Press(Key::Tab);
  EXPECT_TRUE(over->IsFocused());
  over->Press(Key::Enter);
  EXPECT_EQ(pressed, 1);
}

TEST_F(TextFieldTest, TheSystemsEventsArriveInOrder) {
  NeedWindow();
  SystemInput::Install();
  TextField* first = Make({0, 1800, 500, 80});
  TextField* second = Make({0, 1700, 500, 80});
  // All in one frame: what is typed goes to the field that was clicked just before.
  Click(100, 80);
  Write("你");
  Click(100, 180);
  Write("好");
  Frames();
  EXPECT_EQ(first->GetText() + "|" + second->GetText(), "你|好");
  EXPECT_TRUE(SDL_IsTextInputActive());
  // Ctrl+A and Delete empty the second field, which has the focus; Escape arrives as the back key
  // and F5 as function key 5.
  Push([](SDL_Event& e) {
    e.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_a, .mod = KMOD_LCTRL}};
  });
  Push([](SDL_Event& e) { e.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_DELETE}}; });
  Push([](SDL_Event& e) { e.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_ESCAPE}}; });
  Push([](SDL_Event& e) { e.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_F5}}; });
  int pressed = 0;
  SystemInput::functionKey = [&pressed](int number) { pressed = number; };
  Frames();
  // The handler refers to a local variable of this test and must not outlive it.
  SystemInput::functionKey = nullptr;
  EXPECT_EQ(pressed, 5);
  EXPECT_EQ(second->GetText(), "");
  EXPECT_TRUE(Keys::Back());

  // Touches get small numbers.
  Finger(SDL_FINGERDOWN, 900, {0.5f, 0.5f});
  Finger(SDL_FINGERDOWN, 901, {0, 0.5f});
  Frames();
  ASSERT_EQ(Pointers::Fingers().size(), 2u);
  EXPECT_EQ(Pointers::Fingers()[0].id, 0);
  EXPECT_EQ(Pointers::Fingers()[0].position, (Vec2{540, 960}));
  EXPECT_EQ(Pointers::Fingers()[1].id, 1);

  // Out of sight, no finger stays down; another window in front changes nothing.
  Push([](SDL_Event& e) {
    e.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST};
  });
  Frames();
  EXPECT_FALSE(SDL_IsTextInputActive());  // they went down beside the field
  EXPECT_EQ(Pointers::Fingers().size(), 2u);
  Push([](SDL_Event& e) {
    e.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_MINIMIZED};
  });
  // The first frame lets the fingers go and the second removes them, as a lifted finger stays
  // listed for one frame.
  Frames(2);
  EXPECT_TRUE(Pointers::Fingers().empty());
  Push([](SDL_Event& e) { e.type = SDL_QUIT; });
  Frames();
  EXPECT_TRUE(SystemInput::WantsToQuit());
}

TEST_F(TextFieldTest, TheMouseWorksWhereAFingerWasForgotten) {
  NeedWindow();
  SystemInput::Install();
  TextField* field = Make({0, 1800, 500, 80});
  int pressed = 0;
  auto* button = Box("button", {0, 900, 500, 120})->Add<Button>();
  button->onClick.Add(button, [&] { ++pressed; });
  // Lands on the button at {108, 960} and is not lifted before the mouse is used.
  Finger(SDL_FINGERDOWN, 900, {0.1f, 0.5f});
  Frames();
  Click(100, 80);
  Frames();
  EXPECT_TRUE(field->IsFocused());
  // Comes late, for a touch that the mouse has already ended, and must not press the button.
  Finger(SDL_FINGERUP, 900, {0.1f, 0.5f});
  Frames();
  EXPECT_EQ(pressed, 0) << "the click has ended its touch";
  Finger(SDL_FINGERDOWN, 901, {0.1f, 0.5f});
  Finger(SDL_FINGERUP, 901, {0.1f, 0.5f});
  Frames();
  EXPECT_EQ(pressed, 1);
}

TEST_F(TextFieldTest, WhatIsBeingComposedStaysInItsField) {
  TextField* field = Make({50, 50, 500, 80});
  // What happens in the middle of composing "ni hao" behind an "a", and the text that must be left
  // once the focus is gone. A composed word is kept without its space, as far as content and limit
  // allow; Clear and hiding the page drop it.
  const struct {
    const char* what;
    Content content;
    std::function<void()> happens;
    const char* text;
  } cases[] = {{"left", Content::Any, [] {}, "anihao"},
               {"not allowed", Content::Digits, [] {}, "a"},
               {"a password", Content::Password, [] {}, "anihao"},
               {"a password that is shown", Content::Password,
                [&] { field->SetContent(Content::OpenPassword); }, "anihao"},
               {"more than fits", Content::Any, [&] { field->SetLimit(3); }, "ani"},
               {"the text before it was sent", Content::Any, [&] { field->SetText(""); }, "nihao"},
               {"emptied", Content::Any, [&] { field->Clear(); }, ""},
               {"with its page", Content::Any, [&] { field->Host().SetActive(false); }, "a"}};
  for (const auto& c : cases) {
    field->SetText("a");
    field->SetContent(c.content);
    field->Focus();
    field->Compose("ni hao", 6);
    c.happens();
    field->LeaveFocus();
    // Takes back the limit of 3, which would otherwise cut the cases after it.
    field->SetLimit(0);
    EXPECT_EQ(field->GetText(), c.text) << c.what;
    EXPECT_FALSE(field->IsFocused());
  }
}

// They leave alone what is typed with Alt.
TEST_F(TextFieldTest, NoInputMethodWorksInPasswordsAndCodes) {
  NeedWindow();
  SystemInput::Install();
  TextField* field = Make({0, 1800, 500, 80});
  Make({0, 1700, 500, 80});
  // Two frames give the focus and then the key state time to settle. What is read is SDL's own
  // record of the modifiers.
  const auto isAltHeld = [] {
    Frames(2);
    return (SDL_GetModState() & KMOD_ALT) != 0;
  };
  Click(100, 80);
  EXPECT_FALSE(isAltHeld());
  for (const Content content : {Content::Password, Content::OpenPassword, Content::Letters}) {
    field->SetContent(content);
    Click(100, 80);
    EXPECT_TRUE(isAltHeld());
    // SDL's record is overwritten from outside here; the field must set it again while it has the
    // focus.
    SDL_SetModState(KMOD_NONE);  // somebody has pressed the key itself
    EXPECT_TRUE(isAltHeld());
    Click(100, 180);
    EXPECT_FALSE(isAltHeld()) << "another field";
  }
}

TEST_F(TextFieldTest, WhatAnInputMethodHandsOverIsTypedOnce) {
  NeedWindow();
  SystemInput::Install();
  TextField* first = Make({0, 1800, 500, 80});
  TextField* second = Make({0, 1700, 500, 80});
  // Runs one frame, so each check also sends on the events pushed before it.
  const auto texts = [&] {
    Frames();
    return first->GetText() + "|" + second->GetText();
  };
  // Once more, in pieces, to whoever has the focus by then.
  Click(100, 80);
  Compose("ni hao");
  EXPECT_EQ(texts(), "|");
  // Beside both fields: leaving the first one puts the composed word into its text, without the
  // space.
  Click(100, 500);
  Frames(3);
  Click(100, 180);
  // The input method now delivers the same word late and in two pieces. The first field has it
  // already, so the second must not get it as well.
  Compose("");
  Write("ni ");
  Write("hao");
  EXPECT_EQ(texts(), "nihao|");
  Compose("hao");
  Write("hao");
  EXPECT_EQ(texts(), "nihao|hao") << "meant as it stands";
  Compose("ma");
  Click(480, 80);
  // The key press shows that the "m" is new, although the word just taken, "ma", begins with it.
  Push([](SDL_Event& e) { e.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_m}}; });
  Write("m");
  EXPECT_EQ(texts(), "nihaom|haoma") << "typed anew";

  // Another window has the keyboard for a while. An input method that goes on is made to begin
  // anew.
  bool goesOn = true;
  first->onChanged.Add(first, [&](const std::string&) {
    // Exchange lets this happen just once, at the first change; the handler would otherwise start
    // composing again with each later one.
    if (std::exchange(goesOn, false)) Compose("ba o");
  });
  Compose("ba");
  Push([](SDL_Event& e) {
    e.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST};
  });
  EXPECT_EQ(texts(), "nihaomba|haoma");
  Frames();
  // The handler has run, and yet the piece it sent did not start a new composition.
  EXPECT_FALSE(goesOn || first->IsComposing());
  // "ba" is in the text since the window lost the keyboard and is dropped; the space was not part
  // of it and is typed.
  Write("ba");
  Write(" ");
  EXPECT_EQ(texts(), "nihaomba |haoma");
  EXPECT_TRUE(first->IsFocused());

  // The app takes out what was sent, and the word begun meanwhile is finished.
  Compose("la");
  Frames();
  // The word is not in the text yet when that is emptied, so its arrival is no repetition and must
  // be accepted.
  first->SetText("");
  Write("la");
  EXPECT_EQ(texts(), "la|haoma");

  // An input method that goes on with the word would keep the key's release to itself.
  Clipboard::Set("!");
  // Pressing Ctrl puts the word into the text at once, and the "fa" sent afterwards is dropped.
  // With V the "!" is pasted behind the word: "lafa", then "lafafa!".
  for (const SDL_Keycode key : {SDLK_LCTRL, SDLK_v}) {
    Compose("fa");
    Push([&](SDL_Event& e) {
      e.key = {.type = SDL_KEYDOWN, .keysym = {.sym = key, .mod = KMOD_LCTRL}};
    });
    Write("fa");
    EXPECT_EQ(texts(), key == SDLK_v ? "lafafa!|haoma" : "lafa|haoma");
  }
  first->SetText("la");

  // A button means it, too, in the field and beside it; what it empties doesn't come back.
  std::string seen;
  // Notes what the click finds in the field, then empties it as a button for sending would.
  const auto look = [&] {
    seen = first->GetText();
    first->Clear();
  };
  auto* inside = Box("inside", {440, 0, 60, 80}, &first->Host())->Add<Button>();
  auto* beside = Box("beside", {0, 900, 500, 120})->Add<Button>();
  for (Button* button : {inside, beside}) {
    button->onClick.Add(button, look);
    Compose("ya");
    const Vec2 place = button->Host().WorldRect().Center();
    // From the stage, which counts upwards, to the window, which counts downwards.
    Click(static_cast<int>(place.x), 1920 - static_cast<int>(place.y));
    Frames();
    // The word must be in the text before the click is handled: "laya" in the first round, and
    // "ya" in the second, as the field was emptied in between.
    EXPECT_EQ(seen, button == inside ? "laya" : "ya");
    Click(100, 80);
    Frames();
    // The late delivery of a word that was taken and then cleared must not fill the field again.
    Write("ya");
    EXPECT_EQ(texts(), "|haoma");
  }
}

}  // namespace
}  // namespace engine
