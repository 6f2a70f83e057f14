/*
 * Swaps the personal preferences on the device when somebody else signs in. The values in use lie
 * under shared keys, and marksOwner says whose they are; those of other users wait as one JSON
 * object each, under a key with their number. GiveTo goes through the listed keys, collects the
 * old values and puts the new ones in place. Delete uses the same swap to get rid of one user's
 * marks.
 */
#include "account/OwnMarks.h"

#include <vector>

#include "engine/Engine.h"
#include "engine/services/Preferences.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/ConstantUtils.h"
#include "foundation/JsonData.h"
#include "share/MessageMarks.h"

EXPOSE_RECORD(OwnMarks)

namespace {

constexpr const char* kOwner = "marksOwner";
std::string AsideKey(const std::string& userId) { return "marks." + userId; }

// Texts and numbers are listed apart because they are read and written by different calls. A
// personal key missing from both lists would stay in place for the next user.
constexpr const char* kTexts[] = {"GuidIsPlayed", ConstantUtils::todayInvitePhoneNumbers,
                                  ConstantUtils::deepEvalGuideDay};

std::vector<std::string> Numbers() {
  std::vector<std::string> keys = MessageMarks::Keys();
  keys.insert(keys.end(),
              {ConstantUtils::isClickSetting, ConstantUtils::isClickWeeklyReport,
               ConstantUtils::isClickTrainTarget, ConstantUtils::isClickSelfData,
               ConstantUtils::isClickFriendInvite, ConstantUtils::isGiveUpDeepEvalGuide,
               ConstantUtils::isShowApplyGuide, ConstantUtils::isFirstShowSpeenTrainView,
               ConstantUtils::isShowHelpActivity, ConstantUtils::isFirstShowLogicTrainView,
               ConstantUtils::voiceType, ConstantUtils::isSkipBegin, "IsAchromatopsia",
               OwnMarks::feedbackBefore});
  for (const JsonData& row : CommonConfigManager::GetCacheData(ConfigConstantUtils::GameConfig)) {
    // A game with the GameID 12 adds, among others, "SpecialDescription12" and "12Achromatopsia".
    const std::string& game = row["GameID"].Text();
    keys.push_back(ConstantUtils::seriesFailedShareTip + game);
    keys.push_back(ConstantUtils::challengeCompleteTipPrefix + game);
    keys.push_back("SpecialDescription" + game);
    keys.push_back(game + "Achromatopsia");
    keys.push_back(OwnMarks::likedGame + game);
  }
  return keys;
}

}  // namespace

void OwnMarks::GiveTo(const std::string& userId) {
  const std::string owner = Preferences::GetText(kOwner);
  if (userId.empty() || userId == owner) return;
  Preferences::SetText(kOwner, userId);
  // What was there before the first user is theirs.
  if (owner.empty() && !Preferences::Has(AsideKey(userId))) return;
  // Marks put aside are fetched even when there is no owner. If A's wait while B's account is
  // deleted, marksOwner is gone afterwards, but A still gets them back.
  const JsonData theirs = JsonData::Parse(Preferences::GetText(AsideKey(userId)));
  JsonData aside = JsonData::NewObject();
  const auto change = [&](const std::string& key, auto get, auto set) {
    // The old value must be read before it is overwritten. If A has a mark that B lacks, it goes
    // into A's object and its key is deleted, so B doesn't inherit it.
    if (Preferences::Has(key)) aside.Set(key, get(key));
    theirs.Has(key) ? set(key) : Preferences::Delete(key);
  };
  for (const std::string key : kTexts)
    change(
        key, [](const std::string& each) { return Preferences::GetText(each); },
        [&](const std::string& each) { Preferences::SetText(each, theirs.TryGetString(each)); });
  for (const std::string& key : Numbers())
    change(
        key, [](const std::string& each) { return Preferences::GetInt(each); },
        [&](const std::string& each) { Preferences::SetInt(each, theirs.TryGetLong(each)); });
  if (!owner.empty()) Preferences::SetText(AsideKey(owner), aside.ToJson());
  // These values are in use now, and the copy would soon be out of date.
  Preferences::Delete(AsideKey(userId));
}

// Who is new finds a device on which nobody has been, the others find their own.
void OwnMarks::Delete(const std::string& userId) {
  // The user first becomes the owner, so that the next swap puts exactly their marks aside and
  // empties the shared keys. Deleting the stored object alone would leave marks in use behind.
  GiveTo(userId);
  GiveTo("nobody");
  Preferences::Delete(AsideKey(userId));
  Preferences::Delete(kOwner);
}
