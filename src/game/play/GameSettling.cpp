#include "game/play/GameSettling.h"

#include "foundation/MultilingualManager.h"
#include "game/play/UnsentPlays.h"
#include "net/LoginSession.h"
#include "net/protocol/wrappers.pb.h"
#include "ui/LoadingPnl.h"
#include "ui/TipManager.h"

EXPOSE(GameSettling, Begin)

void GameSettling::Begin(const wire::ReportGameSettle_C2S& settlement, int level) {
  HOTFIX(settlement, level);
  settlement_ = settlement;
  level_ = level;
  begunAt_ = Clock::Time();
  asking_ = Start(Ask());
}

Routine GameSettling::Ask() {
  // The patience rests while the user is away, and `Pending` doesn't.
  constexpr double kPatience = 9, kDay = 24 * 60 * 60;
  while (!isGivenUp) {
    UnsentPlays::Instance().Settle(settlement_, level_, Bind(this, &GameSettling::OnAnswer));
    answer_ = Pending(this, kDay);
    if (isCovered_) Cover();
    co_await Seconds(kPatience);
    answer_.End();
    // It would take away an alert that says more, such as why nobody is signed in any more.
    co_await Until([] { return LoginSession::logining && !TipManager::IsUserAsked(); });
    const bool isKept = UnsentPlays::Instance().KeepAwaited();
    TipManager::OpenTip(TipType::ChooseTip, isKept ? "game.unsettled" : "game.unkept", 0, nullptr,
                        Bind(this, &GameSettling::GiveUp));
    TipManager::NameSure("game.again");
    TipManager::NameCancel("game.menu.leave");
    // Unless the user gives up: another question may have taken the place of this one.
    co_await Until([] { return !TipManager::GetCurrentShowTip(); });
  }
}

float GameSettling::BoardStays() const {
  constexpr double kStays = 0.7;
  return static_cast<float>(std::max(begunAt_ + kStays - Clock::Time(), 0.0));
}

void GameSettling::Cover() {
  isCovered_ = true;
  if (!answer_.IsOver())
    LoadingPnl::WaitFor(answer_, 0.3f, MultilingualManager::GetTextDescribeFromId("game.settling"));
}

void GameSettling::OnAnswer(const wire::Msg_S2C* answer) {
  asking_.Stop();
  answer_.End();
  TipManager::CloseTipByType(TipType::ChooseTip);
  repliedAt = Clock::RealTime();
  if (answer)
    reply = std::make_shared<const wire::Msg_S2C>(*answer);
  else
    GiveUp();
}

void GameSettling::OnDestroy() { answer_.End(); }
