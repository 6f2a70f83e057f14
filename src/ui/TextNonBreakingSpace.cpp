/*
 * Swaps the plain spaces of a Text for no-break ones, and writes only when it finds some.
 */
#include "ui/TextNonBreakingSpace.h"

EXPOSE(TextNonBreakingSpace)

void TextNonBreakingSpace::OnAnimate() {
  auto* text = Get<Text>();
  if (!text || text->GetText().find(' ') == std::string::npos) return;
  std::string unbroken;
  for (const char c : text->GetText())
    if (c == ' ')
      unbroken += no_breaking_space;
    else
      unbroken += c;
  text->SetText(unbroken);
}
