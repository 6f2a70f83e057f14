/*
 * Turns presses on keys into signs for the keypad's owner, and upward strokes over digits into
 * swipes. `OnStart` puts its handlers on the keys below; a key itself judges whether a release was
 * a swipe.
 */
#include "game/kit/Keypad.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

EXPOSE(KeypadKey, sign, label, icon, tips)
EXPOSE(Keypad)

void KeypadKey::OnWake() {
  const bool isDigit = sign[0] >= '0' && sign[0] <= '9';
  if (icon) icon->SetActive(sign == "B");
  if (tips) tips->SetActive(false);
  if (!label || sign == "=") return;
  label->SetActive(sign != "B");
  if (isDigit) return label->SetText(sign);
  label->SetTextId("game.clear");
  label->SetFontSize(44);
}

void KeypadKey::OnPointer(PointerEvent& event) {
  // Read before the base class handles the event, so that the release can be told from other
  // events.
  const bool wasPressed = IsPressed();
  GamePiece::OnPointer(event);
  if (tips) {
    // Who only types never sees it.
    constexpr float kHeld = 0.25f;
    tips->SetActive(IsPressed() && onSwipe);
    if (tips->IsActive()) Tween::Opacity(*tips, 1, 0.1f).From(0.f).Delay(kHeld);
  }
  // With a key 120 high, (50, 70) is a swipe; (80, 70) goes more sideways than up and isn't.
  const Vec2 way = event.position - event.pressPosition;
  if (wasPressed && !IsPressed() && !event.cancelled && onSwipe && Game().IsOpen() &&
      way.y >= Host().Height() / 2 && way.y > std::abs(way.x))
    onSwipe();
}

void Keypad::OnStart() {
  for (KeypadKey* key : Host().GetAllBelow<KeypadKey>()) {
    const char sign = key->sign[0];
    key->onTap = [this, sign](GamePiece&) {
      if (onType) onType(sign);
    };
    // Looked at once, here: `onSwipe` must be set before the start, while `onType` is looked up at
    // each tap.
    if (onSwipe && sign >= '0' && sign <= '9') key->onSwipe = [this] { onSwipe(); };
  }
}

KeypadKey& Keypad::Key(char sign) const {
  for (KeypadKey* key : Host().GetAllBelow<KeypadKey>())
    if (key->sign[0] == sign) return *key;
  throw std::runtime_error(std::string("no key for ") + sign);
}
