/*
 * Gives scripts a way to the texts, the configuration, the preferences and the pools. The wrappers
 * keep no state and pass their arguments on; the one for pools also turns a type's name into the
 * type, since a script cannot give a template argument.
 */
#include "engine/services/Preferences.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/MultilingualManager.h"
#include "foundation/PoolManager.h"

namespace {

// Static classes as scripts see them: by name, and without overloads.
struct Scripts {
  // Within these structs the bare name means the wrapper itself, so the forwarded calls need the
  // leading "::"; without it a function would call itself.
  struct MultilingualManager {
    RECORD(MultilingualManager)
    static std::string GetTextDescribeFromId(std::string_view id) {
      return ::MultilingualManager::GetTextDescribeFromId(id);
    }
    // "{0}" in the text stands for the first argument.
    static std::string Format(std::string_view id, const std::vector<std::string>& arguments) {
      // The text "{0} of {1}" with the arguments "3" and "5" becomes "3 of 5".
      return MiscUtils::Fill(GetTextDescribeFromId(id), arguments.data(), arguments.size());
    }
    static bool IsContainsLauguageId(std::string_view id) {
      return ::MultilingualManager::IsContainsLauguageId(id);
    }
    static LanguageType GetLanguageType() { return ::MultilingualManager::GetLanguageType(); }
  };

  struct CommonConfigManager {
    RECORD(CommonConfigManager)
    static const JsonData& GetCacheData(std::string_view dataName) {
      return ::CommonConfigManager::GetCacheData(dataName);
    }
    static std::string GetValueByKey(std::string_view configName, std::string_view key,
                                     std::string_view value, std::string_view targetKey) {
      return ::CommonConfigManager::GetValueByKey(configName, key, value, targetKey);
    }
  };

  struct Preferences {
    RECORD(Preferences)
    static std::string GetText(const std::string& key) { return engine::Preferences::GetText(key); }
    static int64_t GetInt(const std::string& key) { return engine::Preferences::GetInt(key); }
    static bool Has(const std::string& key) { return engine::Preferences::Has(key); }
    static void Delete(const std::string& key) { engine::Preferences::Delete(key); }
    static void SetText(const std::string& key, const std::string& value) {
      engine::Preferences::SetText(key, value);
    }
    static void SetInt(const std::string& key, int64_t value) {
      engine::Preferences::SetInt(key, value);
    }
  };

  struct PoolManager {
    RECORD(PoolManager)
    static PoolEntity* CreatePoolEntity(const std::string& name, SceneObject* parent) {
      // Uses the template's default type, so a new pool is a plain PoolEntity; parent has no
      // effect if the name is taken.
      return ::PoolManager::CreatePoolEntity(name, parent);
    }
    // Without a key the type's name is the key.
    static PoolUnit* GetIdleUnit(PoolEntity& pool, const std::string& type,
                                 const std::string& key) {
      const TypeInfo* info = TypeInfo::ByName(type);
      // An unknown name, or a type that is no PoolUnit, gives null. The list casts what it creates
      // to PoolUnit unchecked, so the test has to happen here.
      if (!info || !info->Is(PoolUnit::typeInfo)) return nullptr;
      // The type matters only when the list has no idle unit and makes one. Under a key of its
      // own, a list returns whatever was put back last, so one key should stay with one type.
      return pool.GetTargetList(key.empty() ? type : key).GetIdleUnit(*info);
    }
    static void DestroyPool(const std::string& name) { ::PoolManager::DestroyPool(name); }
    static void Clear() { ::PoolManager::Clear(); }
  };
};

}  // namespace

EXPOSE_RECORD(Scripts::MultilingualManager, GetTextDescribeFromId, Format, IsContainsLauguageId,
              GetLanguageType)
EXPOSE_RECORD(Scripts::CommonConfigManager, GetCacheData, GetValueByKey)
EXPOSE_RECORD(Scripts::Preferences, GetText, GetInt, SetText, SetInt, Has, Delete)
EXPOSE_RECORD(Scripts::PoolManager, CreatePoolEntity, GetIdleUnit, DestroyPool, Clear)
