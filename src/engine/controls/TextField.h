#pragma once
#include <string>

#include "engine/controls/Control.h"
#include "engine/text/Text.h"

namespace engine {

// One line or several to type into, with the system's input method. `label` is a child that shows
// the text, and scrolls under the finger's way as far as it takes to see the cursor; `placeholder`
// is seen while there is no text, `frame` while the field has the focus.
class TextField : public Control {
  COMPONENT(TextField, Control)
 public:
  // Letters: Latin ones and digits. Phone: digits, and a "+" in front. Password: anything, shown as
  // dots; what nobody sees must not be changed. OpenPassword: the same, but it can be read.
  enum class Content { Any, Digits, Letters, Phone, Password, OpenPassword };

  Event<const std::string&> onChanged;  // every change
  Event<const std::string&> onDone;     // the focus has left, or Enter in a one-line field
  // May refuse or change a piece of text before it is put in.
  std::function<std::string(std::string_view piece)> filter;

  const std::string& GetText() const { return text; }
  // Cut to the limit; the content is not checked. What is being composed stays.
  void SetText(std::string_view value, bool tell = true);
  // Takes out what is being composed, too.
  void Clear(bool tell = true);
  int Limit() const { return limit; }
  // How many characters still fit.
  int Room() const;
  void SetLimit(int characters);
  // What is there stays, so a password can be shown for a moment.
  void SetContent(Content content);
  // Elsewhere no input method may make something else of what is typed.
  bool TakesWords() const { return content == Content::Any; }
  void Focus();
  // What is still being composed is typed.
  void LeaveFocus();
  bool IsFocused() const;
  static TextField* Focused();

  // What the system types: text that is put in, text that is still being composed (`cursor` counts
  // its characters), and keys.
  void Type(std::string_view piece);
  void Compose(std::string_view piece, int cursor);
  bool IsComposing() const { return !composed_.empty(); }
  // Types what is being composed, without the blanks that part its syllables.
  void TakeComposed();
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
    Tab,
    SelectAll,
    Copy,
    Cut,
    Paste
  };
  void Press(Key key, bool select = false);
  std::string Selected() const;
  void Select(size_t from, size_t to);  // bytes; the cursor stands at the second
  // The cursor in the world: where the input method shows its words.
  Rect CursorRect();

  unsigned Handles() const override {
    return kPress | kRelease | kClick | kBeginDrag | kDrag | kEndDrag;
  }
  void OnPointer(PointerEvent& event) override;
  void OnEnable() override;
  void OnDisable() override;
  void Changed() override;

 private:
  std::string Allowed(std::string_view piece) const;
  // Puts a piece in place of what is selected.
  void Replace(std::string_view piece);
  void MoveCursor(size_t to, bool select);
  size_t OtherLine(bool up);
  size_t LineEnd(bool end);
  void TextChanged(bool tell);

  // Between the text and what the label shows: dots, and what is being composed.
  bool ShowsDots() const { return content == Content::Password; }
  std::string ShownComposed(size_t bytes = std::string::npos) const;
  size_t Blanks(size_t place) const;
  size_t ToShown(size_t place) const;
  size_t FromShown(size_t place) const;
  size_t PlaceAt(Vec2 world);
  TextLayout::Caret Caret();
  // Of a line of dots.
  void AsHighAsLetters(float& bottom, float& height) const;
  Vec2 ToLabel(Vec2 world) const;

  void Show();
  void ShowSelection(Vec2 corner);
  SceneObject& View();
  SceneObject* Mark(Rect box, const Color& color);
  Routine HoldFocus();

  std::string text;
  int limit = 0;  // characters; 0: none
  Content content = Content::Any;
  bool multiline = false;
  // How long numbers are shown: "3 4 4" is 138 0000 0001. The blanks are no part of the text.
  std::vector<int> groups;
  Ref<Text> label;
  Optional<Graphic> placeholder, frame;
  Color cursorColor{0.31f, 0.365f, 1, 1};

  size_t cursor_ = 0, anchor_ = 0;  // bytes; what lies between them is selected
  std::string composed_;            // what the input method shows, also in a password
  size_t composedCursor_ = 0;       // bytes
  Vec2 scroll_;
  double blinkStart_ = 0;
  Ref<SceneObject> caret_;
  std::vector<Ref<SceneObject>> selection_;
  Routine holding_;
};

}  // namespace engine
