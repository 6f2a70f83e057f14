#include "account/Draft.h"

#include "account/UserInfoModel.h"
#include "engine/services/Preferences.h"

namespace {

std::string KeyOf(const std::string& purpose) {
  return "draft." + UserInfoModel::Instance().userId + "." + purpose;
}

}  // namespace

void Draft::Keep(TextField& field, const std::string& purpose) {
  const std::string key = KeyOf(purpose);
  if (const std::string typed = Preferences::GetText(key); !typed.empty()) field.SetText(typed);
  field.onChanged.Add(&field, [key](const std::string& text) {
    text.empty() ? Preferences::Delete(key) : Preferences::SetText(key, text);
  });
}

void Draft::Forget(const std::string& purpose) { Preferences::Delete(KeyOf(purpose)); }
