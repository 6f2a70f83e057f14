#pragma once
#include <string>
#include <string_view>

#include "foundation/MiscUtils.h"

enum class LanguageType { ChineseSimplified = 0, English = 1 };

// The texts of the language table by their ids, in the current language.
class MultilingualManager {
 public:
  // The id itself where there is no such text, so that literal texts pass through.
  static std::string GetTextDescribeFromId(std::string_view id);
  static std::string GetTextDescribeFromId(int id);
  static bool IsContainsLauguageId(std::string_view id);
  static LanguageType GetLanguageType();
  // For later look-ups; texts already shown stay as they are.
  static void SetLanguageType(LanguageType language);
  // Reads the table anew. The first look-up does it by itself.
  static void LoadLanguageConfig();
  // Text `id` with "{0}", "{1:F1}", "{2:D2}" … replaced; see `MiscUtils::Format`.
  template <class... A>
  static std::string Format(std::string_view id, const A&... arguments) {
    return MiscUtils::Format(GetTextDescribeFromId(id), arguments...);
  }
};
