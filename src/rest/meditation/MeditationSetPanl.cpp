/*
 * Lets the user choose the voice and whether the first bells are skipped, and stores both on
 * confirmation. Only another voice has further effects: the open player is initialised again with
 * the matching track, and the catalogue is told to rebuild.
 */
#include "rest/meditation/MeditationSetPanl.h"

#include <algorithm>
#include <sstream>

#include "engine/services/Preferences.h"
#include "foundation/BundleManager.h"
#include "rest/catalogue/RestList.h"
#include "rest/player/RestRootNode.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(MeditationSetPanl, normalVoiceTog, corvelVoiceTog, skipBeginTog, confirmBtn, ConfirmBtnClick)

void MeditationSetPanl::OnStart() {
  PopUp::OnStart();
  PointerListener::Get(confirmBtn)->onClick.Add(this, &MeditationSetPanl::ConfirmBtnClick);
}

void MeditationSetPanl::Open() {
  PopUp::Open();
  // The switches are set from what is stored at each opening, so changes that were not confirmed
  // are gone.
  skipBeginTog->SetOn(RestBase::IsSkipBegin());
  (Preferences::GetInt("voiceType") == 1 ? corvelVoiceTog : normalVoiceTog)->SetOn(true);
}

void MeditationSetPanl::ConfirmBtnClick() {
  HOTFIX();
  Preferences::SetInt("isSkipBegin", skipBeginTog->IsOn());
  const int voice = corvelVoiceTog->IsOn() ? 1 : 0;
  // Compare before storing, and store before Init and voiceChanged below, since both read the
  // voice from the preferences.
  const bool isOther = Preferences::GetInt("voiceType") != voice;
  Preferences::SetInt("voiceType", voice);
  Close();
  if (!isOther) return;
  const auto* host = NodeManager::GetNode<RestRootNode>();
  if (host && host->currentRest) {
    RestBase& rest = *host->currentRest;
    rest.Init(rest.restType, rest.id, ChildOf(rest.id, rest.restChildId, voice));
  }
  RestList::voiceChanged();
}

// With "11,12", child 11 and voice 1 give 12; with "11" or "11,0" the result is 11, as 0 counts as
// no track. Several rows may share the parent, so the search goes on until one holds the child.
// Without such a row the child comes back unchanged.
int MeditationSetPanl::ChildOf(int parentId, int childId, int voice) {
  for (const JsonData& row :
       BundleManager::Instance().GetCommonJsonData("MeditationConfig", "Rest")) {
    if (row.TryGetInt("Id", -1) != parentId) continue;
    std::vector<int> children;
    std::istringstream all(row.TryGetString("ChildId"));
    for (std::string each; std::getline(all, each, ',');)
      children.push_back(std::atoi(each.c_str()));
    if (std::ranges::find(children, childId) == children.end()) continue;
    const auto at = static_cast<size_t>(voice);
    return at < children.size() && children[at] ? children[at] : children[0];
  }
  return childId;
}
