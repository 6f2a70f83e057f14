#include "content/question/OwnAnswer.h"

#include <cstdlib>

#include "account/UserInfoModel.h"
#include "engine/services/Preferences.h"
#include "foundation/DateTime.h"

EXPOSE_RECORD(OwnAnswer, Save)

namespace {

// Between user and question, and between answer and date.
constexpr std::string_view kMark = "####";

std::string KeyOf(int questionId) {
  return UserInfoModel::Instance().userId + std::string(kMark) + std::to_string(questionId);
}

}  // namespace

std::optional<std::string> OwnAnswer::Read(int questionId) {
  constexpr int64_t kDay = 86'400'000;
  const std::string stored = Preferences::GetText(KeyOf(questionId));
  const size_t mark = stored.rfind(kMark);  // the answer may hold one, too
  DateTime day;
  if (mark == stored.npos || !DateTime::Parse(stored.substr(mark + kMark.size()), day)) return {};
  if (std::abs(day.Ticks() - DateTime::Now().Date().Ticks()) > kDay) return {};
  return stored.substr(0, mark);
}

void OwnAnswer::Save(int questionId, const std::string& text) {
  Preferences::SetText(KeyOf(questionId),
                       text + std::string(kMark) + DateTime::Now().ToString("yyyy-MM-dd"));
}
