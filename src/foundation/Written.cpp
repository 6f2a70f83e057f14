/*
 * Picks between an English and a Chinese way of writing by the current language, asked anew at
 * each call. Large counts are divided by the first unit they reach, and the unit's word comes from
 * the translated texts.
 */
#include "foundation/Written.h"

#include "foundation/MultilingualManager.h"

namespace {
bool IsEnglish() { return MultilingualManager::GetLanguageType() == LanguageType::English; }
}  // namespace

std::string Written::Date(const DateTime& day, std::string_view chinese) {
  if (!IsEnglish()) return day.ToString(chinese);
  constexpr const char* kMonths[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                     "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
  // Only a pattern that begins with 'y' brings the year along; the rest of `chinese` has no effect
  // in English.
  return std::to_string(day.Day()) + " " + kMonths[day.Month() - 1] +
         (chinese.starts_with('y') ? day.ToString(" yyyy") : "");
}

std::string Written::Date(int64_t unixMillis) { return Date(DateTime::FromUnixMillis(unixMillis)); }

std::string Written::Count(int64_t count, int64_t firstWan, int decimals) {
  struct Step {
    int64_t from;
    double unit;
    const char* word;
  };
  const Step chinese[] = {{100'000'000, 1e8, "700100750"}, {firstWan, 1e4, "700100720"}};
  const Step english[] = {{1'000'000, 1e6, "700100730"}, {1'000, 1e3, "700100710"}};
  // Larger units come first, since the first one reached wins. With one decimal, 20000 in English
  // gives "20.0", then "20." and finally "20" before the word.
  for (const Step& step : IsEnglish() ? english : chinese) {
    if (count < step.from) continue;
    std::string text = MiscUtils::Format("{0:F" + std::to_string(decimals) + "}",
                                         static_cast<double>(count) / step.unit);
    // Without decimals this would eat real zeros and turn "20" into "2".
    if (decimals > 0) text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.')) text.pop_back();
    return text + MultilingualManager::GetTextDescribeFromId(step.word);
  }
  return std::to_string(count);
}

int Written::CharacterWidth() { return IsEnglish() ? 1 : 2; }
