/*
 * Measures at full size, then shrinks by the ratio: 300 wide into 240 turns 40 into 32.
 */
#include "game/kit/FitText.h"

void ShowFitted(engine::Text& text, std::string_view words, float size, float width) {
  text.SetText(words);
  text.SetFontSize(size);
  const float wide = text.PreferredWidth();
  if (wide > width) text.SetFontSize(size * width / wide);
}
