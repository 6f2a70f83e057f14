#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "net/protocol/common.pb.h"

namespace wire {
class NoviceGuideIsPlay_S2C;
}

// A row of the table "newguide".
struct GuideInfo {
  RECORD(GuideInfo)
  int GuideID = 0, NextGuideID = 0, GuideType = 0;
  Vec3 FingerPos, FingerContentPos;
  std::string GuideContent;
};

// Which hints for newcomers this device has shown. Pages ask whether to show theirs, and tell when
// the user has done what it says:
//
//   NewGuideManager& guides = NewGuideManager::Instance();
//   if (!guides.IsPlayed(wire::GUID_PLAY_GAME)) …
//   guides.GuideOver(wire::GUID_PLAY_GAME);
class NewGuideManager : public Component {
  COMPONENT(NewGuideManager, Component)
 public:
  MANAGER(NewGuideManager)

  bool IsNewGuide = true;  // no walk through the table while it is true, and nothing clears it
  int CurNewGuideID = 0;
  std::vector<GuideInfo> GuideInfoList;
  // Those of the first run, in their order.
  std::vector<wire::GuidEnum> forceGuideList;
  std::vector<wire::GuidEnum> allList, sendGetList;  // all; those that the server is asked about
  std::map<wire::GuidEnum, bool> allGuidStatusDic;   // true: played

  // Reads what the device knows; with the other managers, at the start of the app.
  void Init();
  // After the login: what the user has seen on another device.
  void NoviceGuideIsPlay();
  bool IsPlayed(wire::GuidEnum guide) const;
  // The next one of the first run, or `GUID_FINISH_GUID`.
  wire::GuidEnum SearchIsFinishGuide() const;
  // `GameEvents::noviceStepDone` follows.
  void GuideOver(wire::GuidEnum guide);
  const GuideInfo* GetGuideConfig(int id) const;
  void NextGuide(int id) {}

 private:
  void Load();
  void Save() const;
  void ReadTable();
  void Hear(const wire::NoviceGuideIsPlay_S2C& reply);
};
