#pragma once
#include <string>

#include "foundation/JsonData.h"
#include "net/protocol/accounts.pb.h"
#include "net/protocol/content.pb.h"
#include "ui/Node.h"
#include "ui/PopUp.h"
#include "ui/WaitingButton.h"
#include "ui/WaitingPage.h"

class InviteRewardsNode;
class PagedList;
class RowList;

// All who have come by the user's invitation.
class InviteListDetailPanl : public PopUp {
  COMPONENT(InviteListDetailPanl, PopUp)
 public:
  Ref<PagedList> people;
  void Open() override;

 private:
  Pending Ask(int page);
  void AddPage(const wire::RequestInvitePointsPeoples_S2C& reply);
};

// What the points have bought so far.
class ExchangeRecordListPanl : public PopUp {
  COMPONENT(ExchangeRecordListPanl, PopUp)
 public:
  Ref<PagedList> records;
  void Open() override;

 private:
  Pending Ask(int page);
  void AddPage(const wire::RequestPointsRedemptionList_S2C& reply);
};

// Where the prize goes; without an address nothing can be ordered.
class ShowAddressConfirmTip : public PopUp {
  COMPONENT(ShowAddressConfirmTip, PopUp)
 public:
  Ref<WaitingButton> confirmBtn;
  Ref<SceneObject> addressBtn;
  Ref<Text> addressTxt, addressBtnTxt;

  void OpenDetialPanl(int cashID);
  // None: there is no address yet.
  void InitMailAdress(const wire::Address* address);
  void OnStart() override;

 private:
  void Confirm();
  void Redeemed(const wire::RequestPointsRedemption_S2C& reply);
  int cashID_ = 0;
};

// The prize and its price.
class ExchangeDetailPanl : public PopUp {
  COMPONENT(ExchangeDetailPanl, PopUp)
 public:
  Ref<Text> pointsTxt, exchangeTxt, prizeTxt;
  Ref<WaitingButton> exchangeBtn;
  Ref<SceneObject> recordBtn;
  Ref<ExchangeRecordListPanl> exchangeRecordPanl;
  Ref<ShowAddressConfirmTip> showAddressConfirmTip;

  void SetPoints(int points);
  void OnStart() override;

 private:
  void Exchange();
  int points_ = 0, price_ = 0, cashID_ = 0;
};

// The user's points and code, who has come by it, and what the points buy.
class InviteRewardsNode : public Node {
  COMPONENT(InviteRewardsNode, Node)
 public:
  Ref<Text> integralTxt, codeTxt;
  // Hidden until the server has told what is in it.
  Ref<SceneObject> page;
  Ref<WaitingPage> silence;
  Ref<SceneObject> exchangeBtn, rulesBtn, inviteBtn, viewAllBtn, copyBtn;
  Ref<RowList> invited;
  Ref<ExchangeDetailPanl> exchangeDetailPanl;
  Ref<InviteListDetailPanl> inviteListPanl;
  Ref<PopUp> InviteRulsTip;
  JsonData integralCashJson;
  int intergral = 0;

  void Init() override;
  void Open() override;
  void SetIntegralTxt(int num);
  Pending Ask();

 private:
  void ShowDetails(const wire::RequestInvitePointsDetails_S2C& reply);
  void Invite();
  void CopyCode();
};
