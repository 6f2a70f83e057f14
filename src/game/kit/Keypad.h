#pragma once
#include <functional>
#include <string>

#include "game/kit/GamePiece.h"

// A key of a `Keypad`: a digit, or "B" to take one back, "C" to clear, "=" to be sure.
class KeypadKey : public GamePiece {
  COMPONENT(KeypadKey, GamePiece)
 public:
  std::string sign = "0";
  Optional<Text> label;
  // In place of words, and what is soon seen while a key is held that can be swiped.
  Optional<SceneObject> icon, tips;
  // The finger that pressed it was lifted further up: by half a key at least.
  std::function<void()> onSwipe;

  void OnWake() override;
  void OnPointer(PointerEvent& event) override;
};

// Keys to type numbers on, wherever the template puts them below this. They answer to the press, so
// two thumbs may type as fast as they like.
//
//   <Keypad name="keypad" layout="grid" …>
//     <Use template="Prefab/Game/Key" sign="1"/> …
//
//   keypad->onType = [this](char sign) { Type(sign); };
class Keypad : public Component {
  COMPONENT(Keypad, Component)
 public:
  std::function<void(char sign)> onType;
  // A swipe upwards over a digit, which has been typed by then.
  std::function<void()> onSwipe;

  // For `Answer`. Throws when there is none.
  KeypadKey& Key(char sign) const;
  void OnStart() override;
};
