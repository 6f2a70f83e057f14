/*
 * Looks up the text for a server's error code in the config table and shows it as a toast or a
 * tip. Tell and Telling also take a null refusal, for when there was no answer.
 */
#include "net/ServerErrors.h"

#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/MultilingualManager.h"
#include "net/protocol/common.pb.h"
#include "ui/TipManager.h"

std::string ServerErrors::Describe(int code, std::string_view fallback) {
  const std::string text = CommonConfigManager::GetValueByKey(
      ConfigConstantUtils::SystemErrorConfig, "ErrorId", code, "ErrorDes");
  return text.empty() ? std::string(fallback) : text;
}

// A code without a text is shown as its number.
void ServerErrors::Show(int code) { TipManager::Toast(Describe(code, std::to_string(code))); }

void ServerErrors::Alert(int code, std::string_view textId) {
  const std::string why = Describe(code, "");
  TipManager::OpenTip(
      TipType::AlertTip,
      MultilingualManager::GetTextDescribeFromId(textId) +
          (why.empty() ? "" : "\n" + MultilingualManager::GetTextDescribeFromId(why)));
}

void ServerErrors::Tell(const wire::CommonResult_S2C* refusal) {
  if (refusal)
    Show(refusal->code());
  else
    TipManager::Toast("100100026");
}

std::function<void()> ServerErrors::Telling(const wire::CommonResult_S2C* refusal) {
  if (!refusal) return [] { Tell(nullptr); };
  // Keeps the code and not the pointer, as the record may be gone when this is called.
  return [code = refusal->code()] { Show(code); };
}
