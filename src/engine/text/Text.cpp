/*
 * Keeps a text with its looks and shows it through one TextLayout. A setter that changes something
 * ends in ContentChanged(), which marks the layout stale and asks for a redraw and a new layout of
 * the host. Measuring, drawing and hit tests go through Letters(), which fills the layout again
 * when it is stale or the fonts have changed. GetLayout() also arranges the lines in the host's
 * size, so positions have to be read through it.
 */
#include "engine/text/Text.h"

#include "engine/draw/Canvas.h"
#include "engine/template/Assets.h"
#include "engine/text/FontLibrary.h"

namespace engine {

EXPOSE(Text, text, textId, font, fontSize, bold, align, vertical, lineSpacing, wrap, ellipsis,
       markup, figures, SetText, SetTextId, SetFontSize, SetBold, SetAlign, SetMarkup)

void Text::SetText(std::string_view value) {
  // Emptied before the early return, so that a text set directly lets go of its id even when it
  // reads the same.
  found_ = textId = "";
  if (text == value) return;
  text = value;
  ContentChanged();
}

void Text::SetTextId(std::string_view id) {
  // A copy, since SetText empties textId, which `id` may point into.
  const std::string name(id);
  const auto& find = Assets::Current().text;
  SetText(find && !name.empty() ? find(name) : std::string());
  found_ = textId = name;
}

void Text::SetFontSize(float size) {
  if (fontSize == size) return;
  fontSize = size;
  ContentChanged();
}

void Text::SetBold(bool value) {
  if (bold == value) return;
  bold = value;
  ContentChanged();
}

void Text::SetAlign(Align value) {
  if (align == value) return;
  align = value;
  ContentChanged();
}

void Text::SetMarkup(bool value) {
  if (markup == value) return;
  markup = value;
  ContentChanged();
}

void Text::Changed() {
  // The two differ when textId was written without SetTextId; the text is then looked up again.
  if (textId != found_) SetTextId(std::string(textId));
  ContentChanged();
}

void Text::ContentChanged() {
  fonts_ = -1;
  Redraw();
  Host().RequestLayout();
}

TextStyle Text::Style() const {
  TextStyle style;
  style.font = FontLibrary::Find(font);
  if (bold) style.font = FontLibrary::Bold(style.font);
  style.size = fontSize;
  style.lineSpacing = lineSpacing;
  style.align = align;
  style.verticalAlign = vertical;
  style.wrap = wrap;
  style.ellipsis = ellipsis;
  style.markup = markup;
  style.evenFigures = figures;
  return style;
}

TextLayout& Text::Letters() {
  if (!layout_) layout_ = std::make_unique<TextLayout>();
  if (fonts_ == FontLibrary::Version()) return *layout_;
  fonts_ = FontLibrary::Version();
  layout_->Set(text, Style());
  return *layout_;
}

float Text::WidthOf(std::string_view message) const {
  // A layout of its own, so that the one on show keeps its letters and lines.
  TextLayout layout;
  layout.Set(message, Style());
  return layout.PreferredWidth();
}

float Text::PreferredWidth() { return Letters().PreferredWidth(); }
float Text::PreferredHeight(float width) { return Letters().PreferredHeight(width); }
float Text::WidthWithin(float most) { return Letters().WidthWithin(most); }

const TextLayout& Text::GetLayout() {
  TextLayout& layout = Letters();
  layout.Arrange(Host().Size());
  return layout;
}

void Text::Build(Shape& shape) {
  if (text.empty()) return;
  const Rect rect = Host().LocalRect();
  GetLayout().Build(shape, Canvas::PixelsPerUnit() * shape.Detail(), {rect.x, rect.y});
}

// Wide enough for all cases, without laying out what is never seen.
Rect Text::Bounds() {
  const Rect rect = Host().LocalRect();
  if (ellipsis && !markup) return rect;
  const float length = static_cast<float>(text.size()) * fontSize;
  const float lines = wrap ? 1 + length / std::max(rect.width, fontSize) : 1;
  const float breaks = static_cast<float>(std::count(text.begin(), text.end(), '\n'));
  const float more = std::max(0.f, (lines + breaks) * fontSize * 2 * lineSpacing - rect.height);
  const float wider = wrap ? fontSize : length;
  return {rect.x - wider, rect.y - more, rect.width + 2 * wider, rect.height + 2 * more};
}

bool Text::IsOpaqueAt(Vec2 local) {
  const Rect rect = Host().LocalRect();
  const Vec2 place = local - Vec2{rect.x, rect.y};
  for (const TextLayout::Line& line : GetLayout().Lines())
    if (place.y >= line.bottom && place.y < line.top && place.x >= line.x &&
        place.x < line.x + line.width)
      return true;
  return false;
}

}  // namespace engine
