/*
 * Shows how a play in the match ended, and offers to leave, to play again or to share. OpenSettle
 * fills the panel from the server's message, binds the buttons to this result, and then sends two
 * requests: one for the day's first ranks, which ShowRanks draws when they arrive, and one for the
 * user's own data. The ranks belong to the day on which the play began, even if it ended after
 * midnight.
 */
#include "content/match/MatchActiveSettlePnl.h"

#include "content/match/MatchGetMoreChanceTipNode.h"
#include "content/match/MatchJoin.h"
#include "foundation/DateTime.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/ready/GameReadyNode.h"
#include "game/settle/GameSettleNode.h"
#include "game/settle/ShareCard.h"
#include "net/MessageProcessor.h"
#include "net/protocol/accounts.pb.h"
#include "net/protocol/wrappers.pb.h"
#include "social/ranks/RankInfoItem.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TextUtils.h"

EXPOSE(MatchActiveSettlePnl, title, curScore, hightScore, curGrade, hightLever, desText, upIcon,
       downIcon, upIconG, topCard, rankParent, closeBtn, overBtn, shareBtn, resetBtn)

void MatchActiveSettlePnl::OpenSettle(const wire::Msg_S2C* msg) {
  HOTFIX(msg);
  // Without a message nothing is filled in, no button is bound and nothing is requested.
  if (!msg) return;
  const wire::Settle_S2C& s = msg->settle_s2c();
  const int best = s.history_max_score_in_brain_active();
  title->SetText(SingleGameManager::GetGameName());
  TextUtils::NumRollAnimation(curScore, static_cast<float>(s.score()), "{0:N0}");
  hightScore->SetText(MiscUtils::Format("{0:N0}", best));
  curGrade->SetText(std::to_string(s.current_level_in_brain_active()));
  hightLever->SetText(std::to_string(s.max_level_in_brain_active()));
  // With a best of 1000, a score of 1200 shows the upper arrow and 900 the lower one. Exactly 1000
  // shows neither, and isn't called a record below.
  upIcon->SetActive(s.score() > best);
  downIcon->SetActive(s.score() < best);
  upIconG->SetActive(s.current_level_in_brain_active() > s.max_level_in_brain_active());
  constexpr const char* kWords[] = {"match.words1", "match.words2", "match.words3"};
  desText->SetTextId(s.score() > best
                         ? "match.record"
                         : kWords[Random::Main().Range(0, static_cast<int>(std::size(kWords)))]);

  // Whoever leaves is back at the match, not at the game's page.
  NodeManager::CloseNode<GameReadyNode>(false);
  // Both buttons leave in the same way.
  for (const auto& button : {closeBtn, overBtn}) BindLeave(button.Get());
  // Another ticket, and the game that is on by then.
  PointerListener::SetClick(resetBtn, this, [this] {
    const auto spent = [](bool hasShared) {
      MatchGetMoreChanceTipNode::OpenGetMorChanceNode(hasShared);
    };
    // Leave is passed twice: for a match that has closed, and as what runs once the user is let
    // in. MatchJoin calls the latter before it opens the ready page, so this panel is left first.
    // If no ticket remains or the value is too low, the panel stays.
    resetBtn->WaitFor(MatchJoin::Ask(this,
                                     {.spent = spent,
                                      .lowValue = "150500030",
                                      .closed = Bind(this, &MatchActiveSettlePnl::Leave)},
                                     Bind(this, &MatchActiveSettlePnl::Leave)));
  });
  const std::string name =
      title->GetText() + " - Lv." + std::to_string(s.current_level_in_brain_active());
  // A best of 0 counts as no earlier result, so the text then does without numbers.
  const std::string describe =
      best > 0 ? MultilingualManager::Format("match.before", MiscUtils::Format("{0:N0}", best),
                                             s.max_level_in_brain_active())
               : MultilingualManager::GetTextDescribeFromId("match.share");
  // Name, score and description are copied into the handler, since the click comes long after `s`
  // has gone out of scope.
  PointerListener::SetClick(shareBtn, this, [this, name, score = s.score(), describe] {
    gameSettleNode->shareCard->Share("ShareMatchActiveSettlePnl", "trophy", name,
                                     MiscUtils::Format("{0:N0}", score), describe);
  });
  AskForRanks();
  // Whoever is among the first ten now wears the ring.
  Request<wire::GetUserInfo_S2C>(
      &Stage::Lasting(), wire::GetUserInfo_C2S(), [] {}, UntilAnswered());
}

// The day on which the play began. They are counted from this week's Monday, which is 1: for who
// comes back on a Monday, the day before is 0.
void MatchActiveSettlePnl::AskForRanks() {
  constexpr int kShown = 10, kSunday = 7;
  constexpr int64_t kDay = 86'400'000;
  const DateTime now = DateTime::Now(), begun = gameSettleNode->gamePage->begun;
  // DayOfWeek gives 0 for Sunday, which is the seventh day here.
  const int today = now.DayOfWeek() ? now.DayOfWeek() : kSunday;
  wire::RankList_C2S request;
  request.set_rank_type(wire::BRAIN_ACTIVE_TODAY);
  // Each time is cut to whole days before the subtraction, so that midnight counts and not the
  // hours between. Begun on Sunday at 23:58 and ended on Monday at 00:03: 1 - 1 = 0. Begun and
  // ended on a Wednesday: 3 - 0 = 3.
  request.set_rank_id(today - static_cast<int>(now.Ticks() / kDay - begun.Ticks() / kDay));
  request.set_page(1);
  request.set_page_count(kShown);
  Request<wire::RankList_S2C>(this, request, &MatchActiveSettlePnl::ShowRanks, UntilAnswered());
}

void MatchActiveSettlePnl::ShowRanks(const wire::RankList_S2C& reply) {
  // An empty list hides the whole card, and a later one with ranks would bring it back.
  topCard->SetActive(!reply.ranks().empty());
  // The rows are keyed by user, and each is told the type that the reply names.
  rankParent->Show(
      reply.ranks(), &wire::RankInfo::user_id,
      [&](RankInfoItem& row, const wire::RankInfo& info) { row.Init(info, reply.rank_type()); });
}
