#include "account/Draft.h"

#include "account/UserInfoModel.h"
#include "engine/Words.h"
#include "engine/services/Preferences.h"
#include "foundation/JsonData.h"

namespace {

// All of a user, by their purposes.
std::string OwnKey() { return "drafts." + UserInfoModel::Instance().userId; }

void Put(const std::string& key, const std::string& purpose, const std::string& text) {
  const JsonData kept = JsonData::Parse(Preferences::GetText(key));
  JsonData drafts = JsonData::NewObject();
  for (size_t i = 0; i < kept.Size(); ++i)
    if (kept.Name(i) != purpose) drafts.Set(kept.Name(i), kept[i]);
  if (!text.empty()) drafts.Set(purpose, text);
  drafts.Size() ? Preferences::SetText(key, drafts.ToJson()) : Preferences::Delete(key);
}

}  // namespace

void Draft::Keep(TextField& field, const std::string& purpose) {
  const std::string key = OwnKey();
  const std::string typed = JsonData::Parse(Preferences::GetText(key)).TryGetString(purpose);
  if (!typed.empty()) field.SetText(typed);
  field.onChanged.Add(&field, [key, purpose](const std::string& text) { Put(key, purpose, text); });
}

void Draft::Leave(TextField& field) { field.onChanged.Remove(&field); }

void Draft::Forget(const std::string& purpose) { Put(OwnKey(), purpose, ""); }

void Draft::Forget(const std::string& purpose, const std::string& sent) {
  const std::string kept = JsonData::Parse(Preferences::GetText(OwnKey())).TryGetString(purpose);
  if (Trimmed(kept) == Trimmed(sent)) Forget(purpose);
}

void Draft::ForgetAll() { Preferences::Delete(OwnKey()); }
