#pragma once
#include <memory>
#include <string>

#include "engine/draw/Graphic.h"

namespace engine {

class TextLayout;

// A text in one of the app's fonts. What users typed is drawn as it stands; the app's own texts may
// carry markup (`<color=#RRGGBB>`, `<size=40>`, `<b>`) where `markup` is on.
class Text : public Graphic {
  COMPONENT(Text, Graphic)
 public:
  enum class Align { Left, Center, Right };
  enum class Vertical { Top, Middle, Bottom };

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
  const TextLayout& GetLayout();

  void Build(Shape& shape) override;
  void Changed() override;

 private:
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

  std::shared_ptr<TextLayout> layout_;
};

}  // namespace engine
