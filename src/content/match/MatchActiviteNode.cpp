#include "content/match/MatchActiviteNode.h"

#include <algorithm>

#include "account/AgreementNode.h"
#include "content/match/ActiveGameItem.h"
#include "content/match/MatchActiveRankNode.h"
#include "content/match/MatchGetMoreChanceTipNode.h"
#include "content/match/MatchJoin.h"
#include "content/match/PlaceTeaser.h"
#include "foundation/DateTime.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "net/MessageProcessor.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/UIEvents.h"

EXPOSE(MatchActiviteNode, itemPar, todayRankBtn, weekRankBtn, joinInBtn, ruleBtn, forBidJoinBtn,
       page, silence, getMoreChanceBtn, canUseNum, closedTxt, ShowMatch)

void MatchActiviteNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(ruleBtn)->onClick.Add(
      this, [] { AgreementNode::ShowAgreement("200200060", "200200070"); });
  PointerListener::Get(joinInBtn)->onClick.Add(this, [this] {
    const auto spent = [](bool) { TipManager::OpenTip(TipType::AlertTip, "200200300"); };
    joinInBtn->WaitFor(MatchJoin::Ask(this, {.spent = spent,
                                             .lowValue = "200200290",
                                             .closed = Bind(this, &MatchActiviteNode::Refresh)}));
  });
  PointerListener::Get(todayRankBtn)->onClick.Add(this, [] {
    MatchActiveRankNode::OpenMatchActiveRank(wire::BRAIN_ACTIVE_TODAY);
  });
  PointerListener::Get(weekRankBtn)->onClick.Add(this, [] {
    MatchActiveRankNode::OpenMatchActiveRank(wire::BRAIN_ACTIVE_WEEK);
  });
  PointerListener::Get(getMoreChanceBtn)->onClick.Add(this, [this] {
    MatchGetMoreChanceTipNode::OpenGetMorChanceNode(match_.finish_share(), next_ == 0);
  });
  // A game that was opened has taken a ticket, played or not.
  UIEvents::panelOnTopAgain.Add(this, [this](Node& top) {
    if (&top == this) RequestData();
  });
  EternalGameObject::Instance().onApplicationFocusListener.Add(this, [this](bool isFocus) {
    if (isFocus && IsActive()) RequestData();
  });
  Listen<wire::RequestActiveTicketNum_S2C>(this,
                                           [this](const wire::RequestActiveTicketNum_S2C& news) {
                                             ShowTickets(news.ticket_num());
                                             // The match's details say whether it is for a share.
                                             // Whoever is elsewhere asks on the way back.
                                             if (NodeManager::GetLastNode() == this) Refresh();
                                           });
}

void MatchActiviteNode::RequestData() {
  HOTFIX();
  Node::RequestData();
  // The end of a game and the page that is on top again are one event: a second answer would show
  // the new place as one that was seen before.
  constexpr double kOnce = 1;
  const double now = Clock::RealTime();
  if (asked_ >= 0 && now < asked_ + kOnce) return;
  asked_ = now;
  Refresh();
}

void MatchActiviteNode::Refresh() {
  silence->Start(this, &MatchActiviteNode::Ask, page->ActiveSelf());
}

Pending MatchActiviteNode::Ask() {
  return Request<wire::RequestActiveDetail_S2C>(this, wire::RequestActiveDetail_C2S(),
                                                &MatchActiviteNode::ShowMatch);
}

// The doors open and close while somebody looks at them.
void MatchActiviteNode::OnFrame() {
  if (next_ && Clock::UnixMillis() >= next_) {
    next_ = 0;
    Refresh();
  }
}

void MatchActiviteNode::ShowTickets(int count) {
  canUseNum->SetText(MultilingualManager::Format("200200140", count));
}

void MatchActiviteNode::ShowMatch(const wire::RequestActiveDetail_S2C& reply) {
  HOTFIX(reply);
  match_ = reply;
  page->SetActive(true);
  silence->End();
  const auto dayOf = [](const wire::ActiveGame& game) {
    return MiscUtils::GetDateTimeByMillisecondsTimeStamp(game.start_time()).Date();
  };
  const auto on = std::ranges::find(reply.game_list(), wire::ACTIVE_GAME_STATUS_START,
                                    &wire::ActiveGame::status);
  const bool isOn = on != reply.game_list().end();
  // The one that is on is today's, whatever this clock says.
  const DateTime today = isOn ? dayOf(*on) : DateTime::Now().Date();
  // Today's game, those to come, and then the past ones.
  std::vector<wire::ActiveGame> games(reply.game_list().begin(), reply.game_list().end());
  std::ranges::stable_sort(games, {}, [&](const wire::ActiveGame& game) {
    return dayOf(game) == today ? 0 : dayOf(game) > today ? 1 : 2;
  });
  itemPar->Show(games, &wire::ActiveGame::start_time,
                [&](ActiveGameItem& item, const wire::ActiveGame& game) {
                  item.Init(game, reply.enable(), dayOf(game) == today);
                });
  itemPar->Host().Parent()->SetActive(!games.empty());
  todayRankBtn->Show(reply.top_today());
  weekRankBtn->Show(reply.top_week());
  ShowTickets(reply.ticket_num());

  const bool isToday = !games.empty() && dayOf(games.front()) == today;
  const bool isToCome = isToday && games.front().status() == wire::ACTIVE_GAME_STATUS_NOT_START;
  next_ = isOn ? games.front().end_time() : isToCome ? games.front().start_time() : 0;
  // The server's clock hasn't come so far.
  constexpr int64_t kSoon = 3000, kLater = 30'000;
  const int64_t now = Clock::UnixMillis();
  if (next_ && now >= next_) next_ = now + std::clamp(now - next_, kSoon, kLater);
  const bool isOpen = reply.enable() && isOn;
  joinInBtn->Host().SetActive(isOpen);
  forBidJoinBtn->SetActive(!isOpen);
  // The last game of the week is over, or there is none today.
  const bool isOver = !isToday || (!next_ && (games.size() == 1 || dayOf(games[1]) < today));
  closedTxt->SetTextId(!reply.enable() ? "700100860" : isOver ? "351000742" : "match.closed");
  constexpr int kMonday = 1, kTuesday = 2;
  const int weekday = today.DayOfWeek();
  getMoreChanceBtn->SetInteractable(weekday != kMonday && weekday != kTuesday);
}
