/*
 * Keeps the language table and looks up texts in it by id, for the language chosen at the moment.
 * The first look-up with an open stage loads the table; later ones use an index that points into
 * it. What isn't found comes back as the id itself.
 */
#include "foundation/MultilingualManager.h"

#include <algorithm>
#include <cctype>
#include <unordered_map>

#include "engine/scene/Stage.h"
#include "engine/services/Log.h"
#include "foundation/BundleManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/LogUtils.h"

namespace {

// In the order of LanguageType, whose values pick the column: 1 is "English".
constexpr const char* kColumns[] = {"ChineseSimplified", "English"};

LanguageType currentLanguageType = LanguageType::ChineseSimplified;
JsonData table;
// The rows of the table by their ids.
std::unordered_map<std::string_view, const JsonData*> languageDic;
bool loaded = false;

const JsonData* Find(std::string_view id) {
  // Without an open stage this loads nothing, but a later look-up tries again.
  if (!loaded && engine::Stage::IsOpen()) MultilingualManager::LoadLanguageConfig();
  const auto found = languageDic.find(id);
  return found == languageDic.end() ? nullptr : found->second;
}

// "450600010" or "game9.task"; anything else may be a text of its own.
bool IsId(std::string_view text) {
  const auto isDigit = [](unsigned char c) { return std::isdigit(c); };
  if (text.size() == 9 && std::ranges::all_of(text, isDigit)) return true;
  const size_t dot = text.find('.');
  return dot != text.npos && dot + 1 < text.size() && std::islower(text[0]) &&
         std::ranges::all_of(text, [](unsigned char c) { return std::isalnum(c) || c == '.'; });
}

}  // namespace

void MultilingualManager::LoadLanguageConfig() {
  // Set before loading, so that a look-up made meanwhile doesn't start the loading again.
  loaded = true;
  // The keys and pointers lead into the old table, so they have to go before it is replaced.
  languageDic.clear();
  table = BundleManager::Instance().GetCommonJsonData(
      ConfigConstantUtils::LanguageConfig, GlobalVariableUtils::CommonResourcesFolderName);
  languageDic.reserve(table.Size());
  for (const JsonData& row : table) {
    const JsonData& id = row["Index"];
    if (!id) continue;
    // The first row with an id stays; a duplicate is only logged.
    if (!languageDic.emplace(id.Text(), &row).second)
      LogUtils::LogError("key已存在：" + id.Text(), true);
  }
}

std::string MultilingualManager::GetTextDescribeFromId(std::string_view id) {
  const JsonData* row = id.empty() ? nullptr : Find(id);
  const char* column = kColumns[static_cast<int>(currentLanguageType)];
  if (row && row->Has(column)) return (*row)[column].Text();
  if (IsId(id)) engine::Log::WarnOnce("there is no text " + std::string(id));
  return std::string(id);
}

std::string MultilingualManager::GetTextDescribeFromId(int id) {
  return GetTextDescribeFromId(std::to_string(id));
}

// True even if the row has no text in the current language.
bool MultilingualManager::IsContainsLauguageId(std::string_view id) { return Find(id) != nullptr; }

LanguageType MultilingualManager::GetLanguageType() { return currentLanguageType; }
void MultilingualManager::SetLanguageType(LanguageType language) { currentLanguageType = language; }
