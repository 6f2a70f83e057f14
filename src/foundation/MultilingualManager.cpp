#include "foundation/MultilingualManager.h"

#include <unordered_map>

#include "engine/scene/Stage.h"
#include "foundation/BundleManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/LogUtils.h"

namespace {

constexpr const char* kColumns[] = {"ChineseSimplified", "English"};

LanguageType currentLanguageType = LanguageType::ChineseSimplified;
JsonData table;
// The rows of the table by their ids.
std::unordered_map<std::string_view, const JsonData*> languageDic;
bool loaded = false;

const JsonData* Find(std::string_view id) {
  if (!loaded && engine::Stage::IsOpen()) MultilingualManager::LoadLanguageConfig();
  const auto found = languageDic.find(id);
  return found == languageDic.end() ? nullptr : found->second;
}

}  // namespace

void MultilingualManager::LoadLanguageConfig() {
  loaded = true;
  languageDic.clear();
  table = BundleManager::Instance().GetCommonJsonData(
      ConfigConstantUtils::LanguageConfig, GlobalVariableUtils::CommonResourcesFolderName);
  languageDic.reserve(table.Size());
  for (const JsonData& row : table) {
    const JsonData& id = row["Index"];
    if (!id) continue;
    if (!languageDic.emplace(id.Text(), &row).second)
      LogUtils::LogError("key已存在：" + id.Text(), true);
  }
}

std::string MultilingualManager::GetTextDescribeFromId(std::string_view id) {
  const JsonData* row = id.empty() ? nullptr : Find(id);
  const char* column = kColumns[static_cast<int>(currentLanguageType)];
  return row && row->Has(column) ? (*row)[column].Text() : std::string(id);
}

std::string MultilingualManager::GetTextDescribeFromId(int id) {
  return GetTextDescribeFromId(std::to_string(id));
}

bool MultilingualManager::IsContainsLauguageId(std::string_view id) { return Find(id) != nullptr; }

LanguageType MultilingualManager::GetLanguageType() { return currentLanguageType; }
void MultilingualManager::SetLanguageType(LanguageType language) { currentLanguageType = language; }
