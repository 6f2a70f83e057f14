#pragma once
#include "net/protocol/content.pb.h"
#include "ui/Node.h"
#include "ui/RowList.h"
#include "ui/WaitingButton.h"
#include "ui/WaitingPage.h"

class PlaceTeaser;

// The weekly match: its games, the user's places, and the way in.
class MatchActiviteNode : public Node {
  COMPONENT(MatchActiviteNode, Node)
 public:
  Ref<RowList> itemPar;
  Ref<PlaceTeaser> todayRankBtn, weekRankBtn;
  Ref<WaitingButton> joinInBtn;
  Ref<SceneObject> ruleBtn, forBidJoinBtn, page;
  Ref<WaitingPage> silence;
  Ref<Button> getMoreChanceBtn;
  Ref<Text> canUseNum, closedTxt;

  void Init() override;
  void RequestData() override;
  bool KeepsRestReminder() const override { return true; }
  void OnFrame() override;

 private:
  void Refresh();
  Pending Ask();
  void ShowMatch(const wire::RequestActiveDetail_S2C& reply);
  void ShowTickets(int count);
  wire::RequestActiveDetail_S2C match_;
  double asked_ = -1;  // when the page last came up
  int64_t next_ = 0;   // when today's game begins or ends; 0: not today any more
};
