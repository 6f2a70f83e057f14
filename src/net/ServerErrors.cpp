#include "net/ServerErrors.h"

#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "ui/TipManager.h"

std::string ServerErrors::Describe(int code, std::string_view fallback) {
  const std::string text = CommonConfigManager::GetValueByKey(
      ConfigConstantUtils::SystemErrorConfig, "ErrorId", code, "ErrorDes");
  return text.empty() ? std::string(fallback) : text;
}

void ServerErrors::Show(int code) { TipManager::Toast(Describe(code, std::to_string(code))); }
