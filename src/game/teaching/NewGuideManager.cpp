/*
 * Keeps a flag for each novice guide that says whether it was played, stored on the device as JSON
 * under one key. Load fills the map and derives from it the list of guides still open; after the
 * login the server is asked about those, and Hear writes its answers into the map. GuideOver sets
 * a flag, tells the server, stores all flags and announces the step. Queries read the map alone,
 * so they answer without waiting for the server.
 */
#include "game/teaching/NewGuideManager.h"

#include <algorithm>

#include "account/FirstRequests.h"
#include "engine/services/Preferences.h"
#include "foundation/BundleManager.h"
#include "foundation/MiscUtils.h"
#include "game/GameEvents.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"

EXPOSE_RECORD(GuideInfo, GuideID, NextGuideID, GuideType, FingerPos, FingerContentPos, GuideContent)
EXPOSE(NewGuideManager, IsNewGuide, CurNewGuideID, GuideInfoList, forceGuideList, allList,
       sendGetList, Init, NoviceGuideIsPlay, IsPlayed, SearchIsFinishGuide, GuideOver,
       GetGuideConfig, NextGuide)

namespace {

constexpr const char* kPlayed = "GuidIsPlayed";

bool Contains(const google::protobuf::RepeatedField<int>& list, wire::GuidEnum guide) {
  return std::find(list.begin(), list.end(), guide) != list.end();
}

}  // namespace

void NewGuideManager::Init() {
  // SearchIsFinishGuide walks this from the front, so the order here is the order of the first
  // run.
  forceGuideList = {wire::GUID_TRAIN_FIRST_GUID, wire::GUID_PLAY_GAME,   wire::GUID_GAME_FIRST_GUID,
                    wire::GUID_GROW_UP,          wire::GUID_GROWTH_GUID, wire::GUID_END_GUID};
  Listen<wire::NoviceGuideIsPlay_S2C>(this, &NewGuideManager::Hear);
  FirstRequests::noviceGuides = Bind(this, &NewGuideManager::NoviceGuideIsPlay);
  Load();
  ReadTable();
}

void NewGuideManager::Load() {
  const JsonData stored = JsonData::Parse(Preferences::GetText(kPlayed));
  allList.clear();
  sendGetList.clear();
  for (int i = wire::GuidEnum_MIN; i <= wire::GuidEnum_MAX; ++i) {
    const auto guide = static_cast<wire::GuidEnum>(i);
    allList.push_back(guide);
    // Flags are stored by the guide's name, not its number: renumbering keeps them, renaming loses
    // them.
    const bool isPlayed = stored.TryGetBool(wire::GuidEnum_Name(guide));
    allGuidStatusDic[guide] = isPlayed;
    if (!isPlayed) sendGetList.push_back(guide);
  }
  // Only when the key doesn't exist yet; later loads leave the stored text alone.
  if (!Preferences::Has(kPlayed)) Save();
}

void NewGuideManager::Save() const {
  JsonData flags = JsonData::NewObject();
  for (const auto& [guide, isPlayed] : allGuidStatusDic)
    flags.Set(wire::GuidEnum_Name(guide), isPlayed);
  Preferences::SetText(kPlayed, flags.ToJson());
}

void NewGuideManager::ReadTable() {
  GuideInfoList.clear();
  for (const JsonData& row :
       BundleManager::Instance().GetCommonJsonData("newguide", "CommonResources")) {
    // The braces fill the fields in the order of their declaration, so reordering GuideInfo would
    // mix up the columns.
    GuideInfo info{row.TryGetInt("ID"), row.TryGetInt("NextGuideID"), row.TryGetInt("GuideType")};
    if (row.Has("GuideFingerPos"))
      info.FingerPos = MiscUtils::StrToV3(row["GuideFingerPos"].Text(), ',');
    if (row.Has("GuideFingerContentPos"))
      info.FingerContentPos = MiscUtils::StrToV3(row["GuideFingerContentPos"].Text(), ',');
    info.GuideContent = row["GuideContent"].Text();
    GuideInfoList.push_back(std::move(info));
  }
}

void NewGuideManager::NoviceGuideIsPlay() {
  Load();  // another user's, maybe
  wire::NoviceGuideIsPlay_C2S request;
  // Load has just rebuilt this list, so guides known as played aren't asked about. With none left
  // the request still goes out, empty.
  for (const wire::GuidEnum guide : sendGetList) request.add_guid(guide);
  Request<wire::NoviceGuideIsPlay_S2C>(this, request, &NewGuideManager::Hear, UntilAnswered());
}

void NewGuideManager::Hear(const wire::NoviceGuideIsPlay_S2C& reply) {
  // A guide in both lists counts as played, one in neither keeps its flag. Only the map changes;
  // the stored text takes the answers in at the next Save.
  for (const wire::GuidEnum guide : allList)
    if (Contains(reply.finish_play_guides(), guide))
      allGuidStatusDic[guide] = true;
    else if (Contains(reply.un_play_guides(), guide))
      allGuidStatusDic[guide] = false;
}

bool NewGuideManager::IsPlayed(wire::GuidEnum guide) const {
  const auto found = allGuidStatusDic.find(guide);
  return found != allGuidStatusDic.end() && found->second;
}

wire::GuidEnum NewGuideManager::SearchIsFinishGuide() const {
  // With the first two played and the third not, this gives the third, whatever the later ones
  // say.
  for (const wire::GuidEnum guide : forceGuideList)
    if (!IsPlayed(guide)) return guide;
  return wire::GUID_FINISH_GUID;
}

void NewGuideManager::GuideOver(wire::GuidEnum guide) {
  wire::NoviceGuideFinish_C2S report;
  report.add_guid(guide);
  MessageProcessor::Send(report);
  allGuidStatusDic[guide] = true;
  Save();
  // Comes last, so that a listener which asks IsPlayed or SearchIsFinishGuide already gets the new
  // state.
  GameEvents::noviceStepDone(guide);
}

const GuideInfo* NewGuideManager::GetGuideConfig(int id) const {
  // The first row with this id, or null. The pointer leads into `GuideInfoList` and is invalid
  // once ReadTable fills that again.
  for (const GuideInfo& info : GuideInfoList)
    if (info.GuideID == id) return &info;
  return nullptr;
}
