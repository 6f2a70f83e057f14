#pragma once
#include <memory>
#include <string>

#include "engine/draw/Graphic.h"
#include "engine/text/TextLayout.h"

namespace engine {

// A text in one of the app's fonts. What users typed is drawn as it stands; the app's own texts may
// carry markup (`<color=#RRGGBB>`, `<size=40>`, `<b>`) where `markup` is on.
class Text : public Graphic {
  COMPONENT(Text, Graphic)
 public:
  using Align = TextStyle::Align;
  using Vertical = TextStyle::VerticalAlign;

  const std::string& GetText() const { return text; }
  void SetText(std::string_view value);
  // The text of an id in the language that is set.
  void SetTextId(std::string_view id);
  float FontSize() const { return fontSize; }
  void SetFontSize(float size);
  void SetBold(bool value);
  void SetAlign(Align value);
  void SetMarkup(bool value);

  // Of the whole text on one line, and of the text wrapped at a width.
  float PreferredWidth() override;
  float PreferredHeight(float width) override;
  float WidthWithin(float most) override;
  // Of another text on one line, as this one would show it.
  float WidthOf(std::string_view message) const;
  // Arranged in the object's rectangle; positions count from its lower left corner.
  const TextLayout& GetLayout();

  void Build(Shape& shape) override;
  Rect Bounds() override;
  // Where the words are, not the room around them.
  bool IsOpaqueAt(Vec2 local) override;
  void Changed() override;

 private:
  // The letters and their widths, made when first asked for.
  TextLayout& Letters();
  TextStyle Style() const;
  void ContentChanged();

  std::string text;
  std::string textId;
  std::string font = "Regular";
  float fontSize = 38;
  bool bold = false;
  Align align = Align::Left;
  Vertical vertical = Vertical::Middle;
  float lineSpacing = 1;
  bool wrap = true;
  // Ends with "…" where the box ends; otherwise the text runs on.
  bool ellipsis = false;
  bool markup = false;
  // Figures of equal width, for numbers that change.
  bool figures = false;

  std::unique_ptr<TextLayout> layout_;
  int fonts_ = -1;     // the fonts it was laid out with; -1: not at all
  std::string found_;  // the id that `text` was found by
};

}  // namespace engine
