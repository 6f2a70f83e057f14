#pragma once
#include "engine/controls/Toggle.h"
#include "net/protocol/reports.pb.h"
#include "ui/Node.h"
#include "ui/Pending.h"

class BrainData;
class HeadFrame;
class RowList;
class UserInfoModel;

// Somebody to compare with: an age, a profession, or a friend.
class ChooseItem : public Component {
  COMPONENT(ChooseItem, Component)
 public:
  Ref<Text> NameText, NameTextOn;
  // Of a friend.
  Ref<HeadFrame> head;
  struct Choice {
    wire::BrainCompareType type = wire::AGE;
    int id = 0;
    std::string name;
  };
  void Init(const Choice& choice);
};

// The user's brain beside that of others.
class BrainsContrastNode : public Node {
  COMPONENT(BrainsContrastNode, Node)
 public:
  Ref<BrainData> brainData;
  // In the legend: whose the other figure is.
  Ref<Text> othersTxt;
  Ref<SceneObject> othersLegend, waiting;
  Ref<Toggle> AgeToggle, ProfessionToggle, friendToggle;
  Ref<RowList> choices;
  Ref<SceneObject> noFriendTip, addFriendBtn;

  // With the friend to begin with; empty: with the first age group.
  static void OpenNode(const std::string& userId);
  void Init() override;
  void RequestData() override;

 private:
  void ReflushBrainValue(const wire::GetBrainValue_S2C& reply);
  void ShowTab(wire::BrainCompareType type);
  std::vector<ChooseItem::Choice> ChoicesOf(wire::BrainCompareType type);
  void SendMessageRequestBrainCompare(const ChooseItem::Choice& choice);
  void HideOthers();
  Routine WaitForOthers();

  // Whom the user looks at, or wants to.
  std::string friendId_;
  wire::BrainCompareType tab_ = wire::BrainCompareType_UNKNOWN;
  Pending asked_;
  Routine waiting_;
};
