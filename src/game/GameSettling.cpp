/*
 * Begin stores the result on the device, listens for four kinds of reply and sends it. Ask then
 * repeats the question by record id until OnReply stops it. The outcome is left in `reply` or
 * `isGivenUp` for the owner to read.
 */
#include "game/GameSettling.h"

#include "foundation/MultilingualManager.h"
#include "game/UnsentPlays.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "ui/LoadingPnl.h"
#include "ui/TipManager.h"

EXPOSE(GameSettling)

void GameSettling::Begin(const wire::ReportGameSettle_C2S& request) {
  HOTFIX();
  recordId_ = request.record_id();
  UnsentPlays::Keep(request);
  for (const wire::ProtoId id :
       {wire::SETTLE_S2C, wire::TRAIN_SETTLE_S2C, wire::COLLEGE_CHALLENGE_SETTLE_S2C,
        wire::REQUEST_SET_CARDS_END_S2C})
    MessageEventPoolManager::AddMessageListener(Host(), id, Bind(this, &GameSettling::OnReply));
  MessageProcessor::Send(request);
  asking_ = Start(Ask());
}

// The repeats go out after 2, 4 and 6 seconds and the dialog opens after 9; its sure button starts
// the whole round again.
Routine GameSettling::Ask() {
  LoadingPnl::OpenLoadingPnl(MultilingualManager::GetTextDescribeFromId("game.settling"));
  wire::RequestGameSettleById_C2S again;
  again.set_game_record_id(recordId_);
  for (int i = 0; i < 3; ++i) {
    co_await RealSeconds(2);
    MessageProcessor::Send(again);
  }
  co_await RealSeconds(3);
  TipManager::OpenTip(TipType::ChooseTip, "game.unsettled", 0, Bind(this, &GameSettling::Ask),
                      Bind(this, &GameSettling::GiveUp));
  TipManager::NameSure("game.again");
  TipManager::NameCancel("game.menu.leave");
}

void GameSettling::OnReply(const wire::Msg_S2C& msg) {
  // Several requests may bring several replies; the first one stands.
  if (reply) return;
  asking_.Stop();
  UnsentPlays::Settled(recordId_);
  TipManager::CloseTipByType(TipType::ChooseTip);
  reply = std::make_shared<const wire::Msg_S2C>(msg);
}
