#pragma once
#include <string>

#include "engine/controls/Control.h"
#include "engine/text/Text.h"

namespace engine {

// One line or several to type into, with the system's input method.
class TextField : public Control {
  COMPONENT(TextField, Control)
 public:
  enum class Content { Any, Digits, Letters, Phone, Password };

  Event<const std::string&> onChanged;  // every change
  Event<const std::string&> onDone;     // the focus has left, or Enter in a one-line field
  // May refuse or change a piece of text before it is put in.
  std::function<std::string(std::string_view piece)> filter;

  const std::string& GetText() const { return text; }
  void SetText(std::string_view value, bool tell = true);
  void SetLimit(int characters);
  void SetContent(Content content);
  void Focus();
  void LeaveFocus();
  bool IsFocused() const;
  static TextField* Focused();

  // What the system types: text that is put in, text that is still being composed, and keys.
  void Type(std::string_view piece);
  void Compose(std::string_view piece, int cursor);
  enum class Key {
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Backspace,
    Delete,
    Enter,
    SelectAll,
    Copy,
    Cut,
    Paste
  };
  void Press(Key key, bool select = false);

  unsigned Handles() const override {
    return kPress | kRelease | kClick | kBeginDrag | kDrag | kEndDrag;
  }
  void OnPointer(PointerEvent& event) override;
  void OnDisable() override;
  void OnAnimate() override;
  void Changed() override;

 private:
  std::string text;
  int limit = 0;  // characters; 0: none
  Content content = Content::Any;
  bool multiline = false;
  Ref<Text> label;
  Optional<Graphic> placeholder;

  int cursor_ = 0, anchor_ = 0;  // bytes
  std::string composed_;
};

}  // namespace engine
