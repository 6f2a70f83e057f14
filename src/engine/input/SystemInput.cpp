#include "engine/input/SystemInput.h"

#include <SDL2/SDL.h>

#include <atomic>
#include <optional>

#include "engine/Words.h"
#include "engine/controls/TextField.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Window.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Stage.h"
#include "engine/services/Jobs.h"

namespace engine {
namespace {

constexpr double kShortRest = 0.02;

std::atomic<bool> isResting{false}, isPosted{false};
bool quits = false, inBackground = false, mouseIsDown = false, nothingCame = false;
// The system's touches by the numbers that the app knows them by; the mouse is always 0.
std::vector<std::optional<SDL_FingerID>> touches;
Ref<TextField> typedInto;
// What an input method is composing, or was when its field took or dropped that; without blanks.
// Some hand it over then, though the field has it already, and in pieces where it is long.
std::string composed;
bool isAtWork = false;  // the input method still composes it
bool isAltHeld = false;
SDL_Rect cursor{};

// From the measure in which SDL counts windows to canvas units.
Vec2 FromWindow(float x, float y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(Window::Handle(), &width, &height);
  return Canvas::FromWindow(
      {x * static_cast<float>(Window::Width()) / static_cast<float>(width),
       y * static_cast<float>(Window::Height()) / static_cast<float>(height)});
}

int FingerOf(SDL_FingerID id, bool isNew) {
  for (size_t i = 0; i < touches.size(); ++i)
    if (touches[i] == id) return static_cast<int>(i);
  if (!isNew) return -1;
  for (size_t i = mouseIsDown ? 1 : 0;; ++i) {
    if (i >= touches.size()) touches.resize(i + 1);
    if (touches[i]) continue;
    touches[i] = id;
    return static_cast<int>(i);
  }
}

// Runs for the field that has the focus when its turn comes.
template <class F>
void ForField(F run) {
  Pointers::Queue([run = std::move(run)] {
    if (TextField* field = TextField::Focused()) RunGuarded(*field, "typing", [&] { run(*field); });
  });
}

// Whoever presses a button means what is being composed, too. The field may lie around that and
// keep the focus, or leave only after the tap, which can be over within this frame.
void TakePress(int finger, Vec2 place) {
  Pointers::Down(finger, place);
  ForField([](TextField& field) {
    for (const Pointers::Finger& each : Pointers::Fingers())
      if (each.down && each.pressed != &field.Host()) field.TakeComposed();
  });
}

void TakeTouch(const SDL_TouchFingerEvent& event) {
  const int finger = FingerOf(event.fingerId, event.type == SDL_FINGERDOWN);
  if (finger < 0) return;
  const Vec2 place = Canvas::FromWindow({event.x * static_cast<float>(Window::Width()),
                                         event.y * static_cast<float>(Window::Height())});
  if (event.type == SDL_FINGERDOWN) return TakePress(finger, place);
  if (event.type == SDL_FINGERMOTION) return Pointers::Move(finger, place);
  touches[static_cast<size_t>(finger)].reset();
  Pointers::Up(finger, place);
}

void TakeMouse(const SDL_MouseButtonEvent& event) {
  const bool down = event.type == SDL_MOUSEBUTTONDOWN;
  if (event.button != SDL_BUTTON_LEFT || down == mouseIsDown) return;
  if (down) {
    // Nothing more may be heard of a finger that rests on the screen while somebody clicks.
    for (size_t i = 0; i < touches.size(); ++i)
      if (touches[i]) Pointers::Cancel(static_cast<int>(i));
    touches.clear();
  }
  mouseIsDown = down;
  const Vec2 place = FromWindow(static_cast<float>(event.x), static_cast<float>(event.y));
  down ? TakePress(0, place) : Pointers::Up(0, place);
}

bool IsComposing() { return TextField::Focused() && TextField::Focused()->IsComposing(); }

void TakeText(std::string text) {
  Pointers::Queue([text = std::move(text)] {
    TextField* const field = TextField::Focused();
    isAtWork = false;
    if (IsComposing()) composed.clear();
    const std::string known = WithoutBlanks(text);
    if (!known.empty() && composed.starts_with(known))
      composed.erase(0, known.size());
    else if (field)
      RunGuarded(*field, "typing", [&] { field->Type(text); });
  });
}

void TakeComposed(std::string text, int cursor) {
  ForField([text = std::move(text), cursor](TextField& field) {
    isAtWork = !text.empty();
    if (isAtWork || field.IsComposing()) composed = WithoutBlanks(text);
    field.Compose(text, cursor);
  });
}

void TakeKey(const SDL_KeyboardEvent& event) {
  const SDL_Keycode key = event.keysym.sym;
  // What is typed from now on is new.
  Pointers::Queue([] {
    if (!IsComposing()) composed.clear();
  });
  // Some input methods keep the release of a key to themselves while they compose, and SDL would go
  // on taking it for held.
  if (event.keysym.mod & KMOD_CTRL) ForField([](TextField& field) { field.TakeComposed(); });
  if ((key == SDLK_ESCAPE || key == SDLK_AC_BACK) && !event.repeat && !IsComposing())
    return Keys::PressBack();
  if (key >= SDLK_F1 && key <= SDLK_F12 && !event.repeat && SystemInput::functionKey)
    return Pointers::Queue([number = key - SDLK_F1 + 1] { SystemInput::functionKey(number); });
  if (!TextField::Focused()) return;
  using Key = TextField::Key;
  static constexpr std::pair<SDL_Keycode, Key> kKeys[] = {
      {SDLK_LEFT, Key::Left},           {SDLK_RIGHT, Key::Right},   {SDLK_UP, Key::Up},
      {SDLK_DOWN, Key::Down},           {SDLK_HOME, Key::Home},     {SDLK_END, Key::End},
      {SDLK_BACKSPACE, Key::Backspace}, {SDLK_DELETE, Key::Delete}, {SDLK_RETURN, Key::Enter},
      {SDLK_KP_ENTER, Key::Enter},      {SDLK_TAB, Key::Tab}};
  static constexpr std::pair<SDL_Keycode, Key> kWithControl[] = {
      {SDLK_a, Key::SelectAll}, {SDLK_c, Key::Copy}, {SDLK_x, Key::Cut}, {SDLK_v, Key::Paste}};
  const bool select = event.keysym.mod & KMOD_SHIFT;
  const auto press = [&](const auto& keys) {
    for (const auto& [code, meaning] : keys)
      if (code == key)
        ForField([meaning = meaning, select](TextField& field) { field.Press(meaning, select); });
  };
  press(kKeys);
  if (event.keysym.mod & (KMOD_CTRL | KMOD_GUI)) press(kWithControl);
}

void GoToBackground(bool away) {
  if (away == inBackground) return;
  inBackground = away;
  if (away)
    for (const Pointers::Finger& finger : Pointers::Fingers()) Pointers::Cancel(finger.id);
  Pointers::Queue([away] { Stage::TellFocus(!away); });
}

void TakeWindow(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      Window::Resized();
      Stage::RequestDrawing();
      break;
    case SDL_WINDOWEVENT_EXPOSED:
      Stage::RequestDrawing();
      break;
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
      GoToBackground(true);
      break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
    case SDL_WINDOWEVENT_SHOWN:
      GoToBackground(false);
      break;
    case SDL_WINDOWEVENT_FOCUS_LOST:  // another window has the keyboard; the app is still seen
      ForField([](TextField& field) { field.TakeComposed(); });
      break;
    default:
      break;
  }
}

void Take(const SDL_Event& event) {
  switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return TakeMouse(event.button);
    case SDL_MOUSEMOTION:
      if (mouseIsDown)
        Pointers::Move(
            0, FromWindow(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
      return;
    case SDL_MOUSEWHEEL: {
      const float sign = event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1.f : 1.f;
      return Pointers::Wheel(FromWindow(static_cast<float>(event.wheel.mouseX),
                                        static_cast<float>(event.wheel.mouseY)),
                             Vec2{event.wheel.preciseX, event.wheel.preciseY} * sign);
    }
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return TakeTouch(event.tfinger);
    case SDL_KEYDOWN:
      return TakeKey(event.key);
    case SDL_TEXTINPUT:
      return TakeText(event.text.text);
    case SDL_TEXTEDITING:
      return TakeComposed(event.edit.text, event.edit.start);
    case SDL_TEXTEDITING_EXT:
      TakeComposed(event.editExt.text, event.editExt.start);
      SDL_free(event.editExt.text);
      return;
    case SDL_WINDOWEVENT:
      return TakeWindow(event.window);
    case SDL_APP_WILLENTERBACKGROUND:
      return GoToBackground(true);
    case SDL_APP_DIDENTERFOREGROUND:
      return GoToBackground(false);
    case SDL_QUIT:
      quits = true;
      return;
    default:
      return;
  }
}

// In a password or a code no input method composes: a digit in it could choose a word. SDL can't
// switch them off for one field, but they leave alone what is typed with Alt, and it still hands
// over the letters. Only the layer over SDL 3, known by its patches from 50 on, doesn't.
void HoldAlt(bool isHeld) {
  static const bool isLayer = [] {
    SDL_version version;
    SDL_GetVersion(&version);
    return version.patch >= 50;
  }();
  if (isLayer || (!isHeld && !isAltHeld)) return;
  isAltHeld = isHeld;
  const int others = SDL_GetModState() & ~KMOD_LALT;
  SDL_SetModState(static_cast<SDL_Keymod>(isHeld ? others | KMOD_LALT : others));
}

// The input method works for the field that has the focus, and shows its words at the cursor.
void FollowFocus() {
  TextField* field = TextField::Focused();
  HoldAlt(field && !field->TakesWords());
  const bool isLeftAlone = isAtWork && !IsComposing();
  if (typedInto != field || isLeftAlone ||
      (field != nullptr) != (SDL_IsTextInputActive() == SDL_TRUE)) {
    SDL_StopTextInput();  // also drops what was being composed, which no field has any more
    if (field) SDL_StartTextInput();
    isAtWork = false;
    typedInto = field;
    cursor = {};
  }
  if (!field) return;
  int width = 1;
  SDL_GetWindowSize(Window::Handle(), &width, nullptr);
  const float points = static_cast<float>(width) / static_cast<float>(std::max(Window::Width(), 1));
  const Rect view = Canvas::Viewport(), box = field->CursorRect();
  const float unit = Canvas::PixelsPerUnit();
  const float top = static_cast<float>(Window::Height()) - view.y - box.Top() * unit;
  const auto round = [&](float pixels) { return static_cast<int>(std::lround(pixels * points)); };
  const SDL_Rect now{round(view.x + box.x * unit), round(top), round(box.width * unit),
                     round(box.height * unit)};
  if (SDL_RectEquals(&now, &cursor)) return;
  cursor = now;
  SDL_SetTextInputRect(&now);
}

// From any thread.
void Wake() {
  isPosted = true;
  if (!isResting.exchange(false)) return;
  SDL_Event event{};
  event.type = SDL_USEREVENT;
  SDL_PushEvent(&event);
}

void Poll() {
  isPosted = false;
  SDL_Event event;
  // A rest that ran its whole time has just looked: what came since then ends the next one.
  if (!std::exchange(nothingCame, false))
    while (SDL_PollEvent(&event)) Take(event);
  Pointers::Dispatch();
  FollowFocus();
}

}  // namespace

std::function<void(int)> SystemInput::functionKey;

void SystemInput::Install() {
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  // The click that comes from another window counts, too: that is where a code was read.
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  quits = inBackground = mouseIsDown = nothingCame = false;
  touches.clear();
  composed.clear();
  isAtWork = false;
  Stage::Outside().input = Poll;
  Jobs::WakeWith(Wake);
}

bool SystemInput::WantsToQuit() { return quits; }

void SystemInput::Wait(double seconds) {
  // Between two frames of a movement a finished job can wait; a longer rest ends for it.
  isResting = seconds > kShortRest;
  if (!isResting || !isPosted)
    nothingCame =
        SDL_WaitEventTimeout(nullptr, static_cast<int>(std::max(seconds, 0.0) * 1000)) == 0;
  isResting = false;
}

}  // namespace engine
