/*
 * Stores unsent texts in Preferences as one JSON object per user. A purpose has its text and, if
 * it would replace something, a second entry with the replaced text. Changes to single drafts go
 * through Put, which Keep calls whenever its field changes.
 */
#include "account/Draft.h"

#include "account/UserInfoModel.h"
#include "engine/Words.h"
#include "engine/services/Preferences.h"
#include "foundation/JsonData.h"

namespace {

// All of a user, by their purposes.
std::string OwnKey() { return "drafts." + UserInfoModel::Instance().userId; }

// Where the text stands that a draft would replace.
std::string OverOf(const std::string& purpose) { return purpose + ".over"; }

// Copies the other purposes and adds this one anew. With "Ann" in the record, typing "Anna" stores
// both texts, while typing "Ann" again stores neither. When nothing is left, the key itself is
// deleted.
void Put(const std::string& key, const std::string& purpose, const std::string& text,
         const std::string& over = {}) {
  const JsonData kept = JsonData::Parse(Preferences::GetText(key));
  JsonData drafts = JsonData::NewObject();
  for (size_t i = 0; i < kept.Size(); ++i)
    if (kept.Name(i) != purpose && kept.Name(i) != OverOf(purpose))
      drafts.Set(kept.Name(i), kept[i]);
  if (!text.empty() && text != over) {
    drafts.Set(purpose, text);
    if (!over.empty()) drafts.Set(OverOf(purpose), over);
  }
  drafts.Size() ? Preferences::SetText(key, drafts.ToJson()) : Preferences::Delete(key);
}

}  // namespace

void Draft::Keep(TextField& field, const std::string& purpose, std::string UserInfoModel::* saved) {
  // Fixed here, so the listener goes on writing to this user's drafts even if the signed-in user
  // changes.
  const std::string key = OwnKey();
  const auto savedNow = [saved] {
    return saved ? UserInfoModel::Instance().*saved : std::string();
  };
  const JsonData drafts = JsonData::Parse(Preferences::GetText(key));
  // A draft "Anna" typed over "Ann" is dropped once the record says "Bea".
  if (drafts.TryGetString(OverOf(purpose)) != savedNow())
    Put(key, purpose, "");
  else if (drafts.Has(purpose))
    field.SetText(drafts.TryGetString(purpose));
  field.onChanged.Add(&field, [key, purpose, savedNow](const std::string& text) {
    Put(key, purpose, text, savedNow());
  });
}

void Draft::Leave(TextField& field) { field.onChanged.Remove(&field); }

void Draft::Forget(const std::string& purpose) { Put(OwnKey(), purpose, ""); }

void Draft::Forget(const std::string& purpose, const std::string& sent) {
  const std::string kept = JsonData::Parse(Preferences::GetText(OwnKey())).TryGetString(purpose);
  // Spaces at the ends don't count: a draft "hello " is forgotten when "hello" was sent.
  if (Trimmed(kept) == Trimmed(sent)) Forget(purpose);
}

void Draft::ForgetAll() { Preferences::Delete(OwnKey()); }
