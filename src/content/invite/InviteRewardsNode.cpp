/*
 * Runs the page of invitation points and its pop-ups. InviteRewardsNode asks for the details, and
 * SetIntegralTxt passes the points on to ExchangeDetailPanl, which compares them with the price.
 * From there ShowAddressConfirmTip looks up the address and places the order, whose reply brings
 * the new points back to the page. The two list panels load their pages on their own. The pop-ups
 * find the page through GetAbove, so they must lie below it.
 */
#include "content/invite/InviteRewardsNode.h"

#include "account/MailAdressNode.h"
#include "account/UserInfoModel.h"
#include "content/invite/InviteItems.h"
#include "content/invite/UserLink.h"
#include "engine/input/Clipboard.h"
#include "foundation/MultilingualManager.h"
#include "foundation/NetWorkConfigUtils.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/ShareNode.h"
#include "ui/NodeManager.h"
#include "ui/PagedList.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(InviteListDetailPanl, people, AddPage)
EXPOSE(ExchangeRecordListPanl, records, AddPage)
EXPOSE(ShowAddressConfirmTip, confirmBtn, addressBtn, addressTxt, addressBtnTxt, OpenDetialPanl,
       InitMailAdress, Confirm, Redeemed)
EXPOSE(ExchangeDetailPanl, pointsTxt, exchangeTxt, prizeTxt, exchangeBtn, recordBtn,
       exchangeRecordPanl, showAddressConfirmTip, Exchange)
EXPOSE(InviteRewardsNode, integralTxt, codeTxt, page, silence, exchangeBtn, rulesBtn, inviteBtn,
       viewAllBtn, copyBtn, invited, exchangeDetailPanl, inviteListPanl, InviteRulsTip, intergral,
       SetIntegralTxt, ShowDetails, Invite, CopyCode)

namespace {
// Serves both lists, whose requests have the same two fields.
template <class Request>
Request PageOf(int page) {
  Request request;
  request.set_current_page(page);
  request.set_limit(PagedList::PageSize);
  return request;
}
}  // namespace

// ---- The lists

void InviteListDetailPanl::Open() {
  HOTFIX();
  PopUp::Open();
  people->Start(this, &InviteListDetailPanl::Ask);
}

Pending InviteListDetailPanl::Ask(int page) {
  return Request<wire::RequestInvitePointsPeoples_S2C>(
      this, PageOf<wire::RequestInvitePointsPeoples_C2S>(page), &InviteListDetailPanl::AddPage);
}

void InviteListDetailPanl::AddPage(const wire::RequestInvitePointsPeoples_S2C& reply) {
  HOTFIX(reply);
  // Copied into a vector because placeOf needs the people side by side in memory.
  const std::vector shown(reply.invite_data().begin(), reply.invite_data().end());
  // They have no numbers, and two may have one name.
  const auto placeOf = [&](const wire::InvitePointsPeoplesData& person) {
    // The place is the distance from the first element, so the third person of page 2 gets "2 2".
    // This holds only while the list passes references into this vector, not copies.
    return std::to_string(reply.current_page()) + " " + std::to_string(&person - shown.data());
  };
  people->AddPage(reply.current_page(), shown, placeOf, &InviteListItem::Init);
}

void ExchangeRecordListPanl::Open() {
  HOTFIX();
  PopUp::Open();
  records->Start(this, &ExchangeRecordListPanl::Ask);
}

Pending ExchangeRecordListPanl::Ask(int page) {
  return Request<wire::RequestPointsRedemptionList_S2C>(
      this, PageOf<wire::RequestPointsRedemptionList_C2S>(page), &ExchangeRecordListPanl::AddPage);
}

void ExchangeRecordListPanl::AddPage(const wire::RequestPointsRedemptionList_S2C& reply) {
  HOTFIX(reply);
  records->AddPage(reply.current_page(), reply.points_redemption(), &ExchangeRecordItem::IdOf,
                   &ExchangeRecordItem::Init);
}

// ---- The address

void ShowAddressConfirmTip::OnStart() {
  PopUp::OnStart();
  PointerListener::Get(confirmBtn)->onClick.Add(this, &ShowAddressConfirmTip::Confirm);
  // The address is asked for again at the next OpenDetialPanl, so this tip needn't stay open
  // behind the address page.
  PointerListener::Get(addressBtn)->onClick.Add(this, [this] {
    NodeManager::OpenNode<MailAdressNode>();
    Close();
  });
}

void ShowAddressConfirmTip::OpenDetialPanl(int cashID) {
  HOTFIX(cashID);
  // Kept for Confirm, which orders this prize.
  cashID_ = cashID;
  Open();
  // Stays off until InitMailAdress has got an address, and the old address is cleared meanwhile.
  confirmBtn->SetInteractable(false);
  addressTxt->SetText("");
  const auto known = [this](const wire::RequestAddressDetail_S2C& reply) {
    InitMailAdress(&reply.address());
  };
  // A refusal counts as having no address and offers to enter one. Without any answer the button
  // stays off and the user is told.
  const auto none = [this](const wire::CommonResult_S2C* refusal) {
    refusal ? InitMailAdress(nullptr) : ServerErrors::Tell(nullptr);
  };
  confirmBtn->WaitFor(
      Request<wire::RequestAddressDetail_S2C>(this, wire::RequestAddressDetail_C2S(), known, none));
}

void ShowAddressConfirmTip::InitMailAdress(const wire::Address* address) {
  HOTFIX(address);
  constexpr int kNameLength = 13;
  // The pointer serves as the condition: null turns the button off, and the early return below
  // keeps it from being read.
  confirmBtn->SetInteractable(address);
  addressBtnTxt->SetTextId(address ? "463800290" : "463800320");
  if (!address) return addressTxt->SetTextId("463800310");
  // Only the receiver is cut, to 13; number and address stay whole.
  const std::string line = MiscUtils::ReduceStringToLength(address->receiver(), kNameLength) + ":" +
                           address->mobile() + "\n" + address->address();
  addressTxt->SetText(MultilingualManager::Format("463800280", line));
}

void ShowAddressConfirmTip::Confirm() {
  HOTFIX();
  wire::RequestPointsRedemption_C2S request;
  request.set_sku_id(cashID_);
  // Why it was refused is told wherever the user is.
  const auto none = [this](const wire::CommonResult_S2C* refusal) {
    // Refused: nothing is left to wait for, and the tip stays open.
    if (refusal) return Pending();
    // It may have been ordered all the same: the points tell.
    ServerErrors::Tell(nullptr);
    // Closed, so that a repeated order has to start from the prize again, with the points that Ask
    // brings.
    Close();
    return Host().GetAbove<InviteRewardsNode>()->Ask();
  };
  // One order, on which two buttons wait: the one here and the one that leads here.
  const Pending order = Request<wire::RequestPointsRedemption_S2C>(
      this, request, &ShowAddressConfirmTip::Redeemed, none);
  confirmBtn->WaitFor(order);
  // Who steps back can't order a second one meanwhile.
  Host().GetAbove<ExchangeDetailPanl>()->exchangeBtn->WaitFor(order);
}

void ShowAddressConfirmTip::Redeemed(const wire::RequestPointsRedemption_S2C& reply) {
  HOTFIX(reply);
  // The new points are the server's own figure; nothing is subtracted here.
  Host().GetAbove<InviteRewardsNode>()->SetIntegralTxt(reply.points_value());
  TipManager::Toast("463800360");
  Close();
}

// ---- The prize

void ExchangeDetailPanl::OnStart() {
  PopUp::OnStart();
  PointerListener::Get(exchangeBtn)->onClick.Add(this, &ExchangeDetailPanl::Exchange);
  PointerListener::Get(recordBtn)->onClick.Add(this, [this] { exchangeRecordPanl->Open(); });
  const JsonData& prizes = Host().GetAbove<InviteRewardsNode>()->integralCashJson;
  // With an empty table cashID_ stays 0, and Exchange then does nothing.
  if (prizes.begin() == prizes.end()) return;
  // Only the first row of the table is offered.
  const JsonData& prize = *prizes.begin();
  cashID_ = std::atoi(prize["CashId"].Text().c_str());
  // Text that is no number becomes 0 here.
  price_ = std::atoi(prize["IntegralDown"].Text().c_str());
  prizeTxt->SetTextId(prize["CashValue"].Text());
  exchangeTxt->SetText(MultilingualManager::Format("invite.points", price_));
}

void ExchangeDetailPanl::SetPoints(int points) {
  // A copy of the page's points, which Exchange measures against the price.
  points_ = points;
  pointsTxt->SetText(std::to_string(points));
}

void ExchangeDetailPanl::Exchange() {
  HOTFIX();
  constexpr int kPrize = 1;  // the only one so far
  if (cashID_ != kPrize) return;
  // Just enough is enough: at a price of 500, 500 points go on and 499 get the toast.
  if (points_ < price_) return TipManager::Toast("463800470");
  showAddressConfirmTip->OpenDetialPanl(cashID_);
}

// ---- The page

void InviteRewardsNode::Init() {
  HOTFIX();
  Node::Init();
  // Read before anything is shown, because ExchangeDetailPanl takes its prize from this table and
  // the records take their wording from it.
  integralCashJson = GetJsonData("integralcashconfig");
  const auto bind = [this](const Ref<SceneObject>& button, auto click) {
    PointerListener::Get(button)->onClick.Add(this, click);
  };
  bind(exchangeBtn, [this] { exchangeDetailPanl->Open(); });
  bind(rulesBtn, [this] { InviteRulsTip->Open(); });
  bind(viewAllBtn, [this] { inviteListPanl->Open(); });
  bind(inviteBtn, [this] { Invite(); });
  bind(copyBtn, [this] { CopyCode(); });
}

void InviteRewardsNode::Open() {
  HOTFIX();
  Node::Open();
  // Open doesn't hide the page, so after the first answer this is true at later openings, with the
  // earlier details still in place.
  silence->Start(this, &InviteRewardsNode::Ask, page->ActiveSelf());
}

Pending InviteRewardsNode::Ask() {
  return Request<wire::RequestInvitePointsDetails_S2C>(this, wire::RequestInvitePointsDetails_C2S(),
                                                       &InviteRewardsNode::ShowDetails);
}

void InviteRewardsNode::ShowDetails(const wire::RequestInvitePointsDetails_S2C& reply) {
  HOTFIX(reply);
  constexpr int kFew = 9;
  page->SetActive(true);
  silence->End();
  SetIntegralTxt(reply.points_value());
  codeTxt->SetText(reply.invitation_key());
  const auto& people = reply.invite_data();
  int place = 0;
  // The people have no number of their own, so the key is their position: 0, 1, 2. It counts
  // calls, and so relies on being asked once for each person, in order.
  invited->Show(
      people, [&](const wire::InvitePointsPeoplesData&) { return place++; }, &InviteListItem::Init);
  // Nine people or fewer need no longer list; the tenth brings the button up.
  viewAllBtn->SetActive(people.size() > kFew);
}

void InviteRewardsNode::SetIntegralTxt(int num) {
  HOTFIX(num);
  intergral = num;
  integralTxt->SetText(std::to_string(num));
  // The panel has to hear of every change, or Exchange would judge by old points.
  exchangeDetailPanl->SetPoints(num);
}

void InviteRewardsNode::Invite() {
  HOTFIX();
  ShareNode::OpenSharePanelForUrl("ShareInviteRewardsNode", "463800410",
                                  UserLink(NetWorkConfigUtils::InviteRewardsUrl()), "463800420");
}

void InviteRewardsNode::CopyCode() {
  HOTFIX();
  // Before a reply has brought a code, a tap leaves the clipboard as it was.
  if (codeTxt->GetText().empty()) return;
  Clipboard::Set(codeTxt->GetText());
  TipManager::Toast("463800480");
}
