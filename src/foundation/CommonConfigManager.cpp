/*
 * Keeps the common tables in memory, filled on demand: every lookup goes through AddCacheData(),
 * so nothing has to be loaded beforehand. Clear() empties the cache, after which tables are read
 * again.
 */
#include "foundation/CommonConfigManager.h"

#include <memory>
#include <unordered_map>

#include "engine/Words.h"
#include "foundation/BundleManager.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"

namespace {

std::unordered_map<std::string, std::unique_ptr<const JsonData>> BaseData;

}  // namespace

const JsonData& CommonConfigManager::AddCacheData(std::string_view dataName) {
  // Cache key and file name at once, so that two spellings share one table.
  const std::string name = LowerCase(dataName);
  if (const auto found = BaseData.find(name); found != BaseData.end()) return *found->second;
  JsonData table = BundleManager::Instance().GetCommonJsonData(
      name, GlobalVariableUtils::CommonResourcesFolderName);
  if (!table) {
    LogUtils::Log("无法加载本地配置表=" + name, true);
    // Not put into the cache, which leaves the next request free to try again.
    return JsonData::kNone;
  }
  return *BaseData.emplace(name, std::make_unique<const JsonData>(std::move(table))).first->second;
}

const JsonData& CommonConfigManager::GetCacheData(std::string_view dataName) {
  const JsonData& table = AddCacheData(dataName);
  if (!table) LogUtils::Log("无法获取 或者 未加载 本地配置数据 =" + std::string(dataName), true);
  return table;
}

std::string CommonConfigManager::GetValueByKey(std::string_view configName, std::string_view key,
                                               const JsonData& value, std::string_view targetKey) {
  // The value is compared as text, so a number serves as a key, too.
  return GetCacheData(configName).FindRow(key, value.Text())[targetKey].Text();
}

// Ends the life of each cached table: references handed out earlier must not be used afterwards.
void CommonConfigManager::Clear() { BaseData.clear(); }
