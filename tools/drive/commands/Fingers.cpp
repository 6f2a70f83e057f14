// What a user does: taps, drags, types, and turns back.
#include "engine/controls/TextField.h"
#include "engine/input/Pointer.h"
#include "tools/drive/Commands.h"
#include "tools/drive/Driver.h"

using engine::Pointers;
using engine::SceneObject;
using engine::TextField;
using engine::Vec2;

namespace {

// `tap`, `hold`, `drag` and `type` share this finger; `touch` names its own.
constexpr int kFinger = 0;
constexpr double kTap = 0.05;

// The place is worked out once, before the finger goes down, and the finger goes up there even if
// the object has moved meanwhile. Each change is followed by at least one frame.
void Press(Driver& driver, const std::string& name, double seconds) {
  const Vec2 place = driver.Reach(Driver::Need(name), name);
  Pointers::Down(kFinger, place);
  driver.Frames(seconds);
  Pointers::Up(kFinger, place);
  driver.Frames(0);
}

void Tap(Driver& driver, const Arguments& words) { Press(driver, words[0], kTap); }

void Hold(Driver& driver, const Arguments& words) {
  Press(driver, words[0], Driver::Number(words[1]));
}

// The finger travels in equal steps, one a frame: for 120 to the right it moves 10 each time, and
// the twelfth step ends exactly at `from + way`, where it is lifted after a rest.
void Drag(Driver& driver, const Arguments& words) {
  const Vec2 from = driver.Reach(Driver::Need(words[0]), words[0]);
  const Vec2 way{static_cast<float>(Driver::Number(words[1])),
                 static_cast<float>(Driver::Number(words[2]))};
  constexpr int kSteps = 12;
  constexpr double kRest = 0.1;  // so that a list stays where it was dragged to
  Pointers::Down(kFinger, from);
  driver.Frames(0);
  for (int i = 1; i <= kSteps; ++i) {
    Pointers::Move(kFinger, from + way * (static_cast<float>(i) / kSteps));
    driver.Frames(0);
  }
  driver.Frames(kRest);
  Pointers::Up(kFinger, from + way);
  driver.Frames(0);
}

void Type(Driver& driver, const Arguments& words) {
  auto* field = Driver::Need(words[0]).GetBelow<TextField>();
  if (!field) throw Driver::Failure("'" + words[0] + "' is no text field");
  // `Tap` reads only the first word, so the text to type does no harm here. The focus is asked for
  // again afterwards, because the tap may have reached something that doesn't give it.
  if (!field->IsFocused()) Tap(driver, words);
  if (!field->IsFocused()) throw Driver::Failure("'" + words[0] + "' does not take the focus");
  // With everything selected, the typed text replaces the old one instead of joining it.
  field->Press(TextField::Key::SelectAll);
  field->Type(words[1]);
  driver.Frames(0);
}

void Key(Driver& driver, const Arguments& words) {
  if (words[0] != "back") throw Driver::Failure("the only key is 'back'");
  engine::Keys::PressBack();
  driver.Frames(0);
}

// The finger stays as it is when the command ends. Several commands with different numbers thus
// make a gesture of several fingers, and each needs its own "up". The place is taken as given,
// without looking for an object.
void Touch(Driver& driver, const Arguments& words) {
  const int finger = static_cast<int>(Driver::Number(words[0]));
  const Vec2 place{static_cast<float>(Driver::Number(words[2])),
                   static_cast<float>(Driver::Number(words[3]))};
  if (words[1] == "down")
    Pointers::Down(finger, place);
  else if (words[1] == "move")
    Pointers::Move(finger, place);
  else if (words[1] == "up")
    Pointers::Up(finger, place);
  else
    throw Driver::Failure("a finger goes down, moves or goes up");
  driver.Frames(0);
}

const Commands table{
    {"tap NAME", "", Tap},         {"hold NAME SECONDS", "", Hold},
    {"drag NAME DX DY", "", Drag}, {"type NAME TEXT", "in place of what stands there", Type},
    {"key back", "", Key},         {"touch FINGER down|move|up X Y", "", Touch}};

}  // namespace
