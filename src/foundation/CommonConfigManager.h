#pragma once
#include <string>
#include <string_view>

#include "foundation/JsonData.h"

// The common tables, read once a run. A table that could not be read is tried again at the next
// request. Names are the same in upper and lower case.
class CommonConfigManager {
 public:
  // None where there is no such table.
  static const JsonData& GetCacheData(std::string_view dataName);
  static const JsonData& AddCacheData(std::string_view dataName);
  // The cell `targetKey` of the first row whose cell `key` has that text or number.
  static std::string GetValueByKey(std::string_view configName, std::string_view key,
                                   const JsonData& value, std::string_view targetKey);
  // After an update of the resources.
  static void Clear();
};
