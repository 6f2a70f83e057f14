/*
 * Keeps answers in Preferences, one entry for each user and question, and their keys in one more
 * entry, through which they are found again for clearing. Saving removes expired entries as it
 * goes; reading only passes over them.
 */
#include "content/question/OwnAnswer.h"

#include <cstdlib>

#include "account/UserInfoModel.h"
#include "engine/Words.h"
#include "engine/services/Preferences.h"
#include "foundation/DateTime.h"

EXPOSE_RECORD(OwnAnswer, Save)

namespace {

// Between user and question, and between answer and date.
constexpr std::string_view kMark = "####";

std::string KeyOf(int questionId) {
  return UserInfoModel::Instance().userId + std::string(kMark) + std::to_string(questionId);
}

// The keys of all that are kept, each in a line.
constexpr const char* kAll = "ownAnswers";

std::optional<std::string> ReadAt(const std::string& key) {
  constexpr int64_t kDay = 86'400'000;
  const std::string stored = Preferences::GetText(key);
  const size_t mark = stored.rfind(kMark);  // the answer may hold one, too
  DateTime day;
  if (mark == stored.npos || !DateTime::Parse(stored.substr(mark + kMark.size()), day)) return {};
  // Whole days are compared: written on the 10th, an answer is read on the 11th and no longer on
  // the 12th.
  if (std::abs(day.Ticks() - DateTime::Now().Date().Ticks()) > kDay) return {};
  return stored.substr(0, mark);
}

template <class IsOver>
void Drop(IsOver isOver) {
  std::string left;
  for (const std::string& key : Words(Preferences::GetText(kAll), "\n"))
    if (isOver(key))
      Preferences::Delete(key);
    else
      left += key + "\n";
  Preferences::SetText(kAll, left);
}

}  // namespace

std::optional<std::string> OwnAnswer::Read(int questionId) { return ReadAt(KeyOf(questionId)); }

void OwnAnswer::Save(int questionId, const std::string& text) {
  const std::string saved = KeyOf(questionId);
  // The key itself is taken out as well, or adding it below would list it twice.
  Drop([&](const std::string& key) { return key == saved || !ReadAt(key); });
  Preferences::SetText(saved, text + std::string(kMark) + DateTime::Now().ToString("yyyy-MM-dd"));
  Preferences::SetText(kAll, Preferences::GetText(kAll) + saved + "\n");
}

void OwnAnswer::Forget() {
  // The mark closes the prefix; without it user 12 would also match the keys of user 123.
  const std::string own = UserInfoModel::Instance().userId + std::string(kMark);
  Drop([&](const std::string& key) { return key.starts_with(own); });
}
