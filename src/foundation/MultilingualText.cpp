/*
 * Shows a text in which a tagged id is replaced by the text that belongs to it. SetMultilingualID
 * wraps an id in tags and goes through SetText, which stores it and has RefreshContent resolve it.
 */
#include "foundation/MultilingualText.h"

#include "foundation/ConstantUtils.h"
#include "foundation/MultilingualManager.h"

EXPOSE(MultilingualText, isAutoConversion, isAutoAdaptedWidth, isUseGameSource, SetText,
       SetMultilingualID, RefreshContent)

std::function<bool(std::string_view, std::string&)> MultilingualText::gameSource;

void MultilingualText::OnStart() {
  if (isAutoConversion) RefreshContent();
}

void MultilingualText::SetText(std::string_view value) {
  Text::SetText(value);
  RefreshContent();
}

void MultilingualText::SetMultilingualID(std::string_view id) {
  SetText(ConstantUtils::MultilingualTagStart + std::string(id) +
          ConstantUtils::MultilingualTagEnd);
}

void MultilingualText::RefreshContent() {
  const std::string_view start = ConstantUtils::MultilingualTagStart,
                         end = ConstantUtils::MultilingualTagEnd;
  std::string content = GetText();
  const size_t from = content.find(start), to = content.find(end);
  // An empty id or a closing tag ahead of the opening one leaves the text alone.
  if (from == content.npos || to == content.npos || to <= from + start.size()) return;
  const std::string id = content.substr(from + start.size(), to - from - start.size());
  std::string text;
  if (!isUseGameSource || !gameSource || !gameSource(id, text))
    text = MultilingualManager::GetTextDescribeFromId(id);
  if (text.empty()) return;
  // The base setter, as the one of this class would call RefreshContent again. The id is gone
  // afterwards, so a new language needs it set anew.
  Text::SetText(content.replace(from, to + end.size() - from, text));
  if (isAutoAdaptedWidth) Host().SetWidth(PreferredWidth());
}
