#pragma once
#include <string>
#include <string_view>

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
  static void LoadLanguageConfig();
  // Text `id` with "{0}", "{1}" … replaced.
  template <class... A>
  static std::string Format(std::string_view id, const A&... arguments);

 private:
  static std::string Fill(std::string text, const std::string* arguments, size_t count);
  static const std::string& AsText(const std::string& text) { return text; }
  static std::string AsText(const char* text) { return text; }
  static std::string AsText(std::string_view text) { return std::string(text); }
  template <class N>
  static std::string AsText(N number) {
    return std::to_string(number);
  }
};

template <class... A>
std::string MultilingualManager::Format(std::string_view id, const A&... arguments) {
  const std::string texts[] = {AsText(arguments)...};
  return Fill(GetTextDescribeFromId(id), texts, sizeof...(A));
}
