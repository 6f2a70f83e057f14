/*
 * Runs a memory test: a pattern glows, and then the player taps eight wells. LoadRoundScene draws
 * the pattern and marks its targets, and RoundStart keeps the board closed until ShowTargets has
 * shown them. Tap counts and notes each well, and the eighth one starts Finish, which stores the
 * round in requestDates and ends it. SendTestGameDate sends the stored rounds together.
 */
#include "games/game57/Game57Node.h"

#include "account/UserInfoModel.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "game/kit/GamePage.h"
#include "game/kit/Stirs.h"
#include "game/play/UnsentPlays.h"
#include "net/protocol/statistics.pb.h"

namespace game57 {

EXPOSE(Game57CheckPointDataModel)
EXPOSE(Game57Node, board, round, Tap, ShowTargets, Finish)

void Game57Node::InitGameDataAndPnl() {
  // dates_ is not cleared, so patterns not shown yet carry over.
  requestDates.clear();
  found_ = asked_ = 0;
}

// ---- A round

// All patterns are seen once before one comes again.
Game57Date Game57Node::Draw() {
  if (dates_.empty()) {
    for (const JsonData& row : GetJsonData("Game57DataConfig")) {
      Game57Date& date = dates_.emplace_back();
      Columns(row)("DataId", date.dateId)("Data", date.targetId);
    }
  }
  if (dates_.empty()) throw std::runtime_error("there are no patterns");
  const auto at = dates_.begin() + Chance().Range(0, static_cast<int>(dates_.size()));
  Game57Date date = *at;
  dates_.erase(at);
  return date;
}

void Game57Node::LoadRoundScene() {
  HOTFIX();
  const Game57Date date = Draw();
  const int mapType = Chance().Range(0, 8);
  // A fresh record, so that no taps of the round before stay in it. Pattern 12 shown in way 5 is
  // written as "12,5".
  now_ = {std::to_string(date.dateId) + "," + std::to_string(mapType), "", ""};
  rightNum_ = wrongNum_ = 0;
  std::vector<Game57ItemModel> wells(kSide * kSide);
  for (size_t id = 0; id < wells.size(); ++id) wells[id].posId = static_cast<int>(id);
  for (const int id : date.targetId)
    wells.at(static_cast<size_t>(GetChangeId(id, mapType))).IsTarget = true;
  board->SetColumns(kSide);
  board->Fill(wells, &Game57Node::Tap);
  // In a tutorial there is nothing to count.
  round->Host().SetActive(static_cast<bool>(currentGamePage));
  if (currentGamePage)
    round->SetText(MiscUtils::Format("{0}/{1}", Model().currentRoundIndex + 1,
                                     Model().gameConfig->commonConfig.allRoundNum));
  SetTask("game57.watch");
}

void Game57Node::RoundStart() {
  HOTFIX();
  PlayTempSound("BtnPageChange");
  SetOpen(false);
  (void)Start(ShowTargets());
}

Routine Game57Node::ShowTargets() {
  HOTFIX_ROUTINE();
  co_await Seconds(1);
  PlayTempSound("BtnClick");
  for (Game57Item& item : board->All<Game57Item>())
    if (item.IsTarget) item.SetStute(Well::Lit);
  co_await Seconds(1);
  SetAll(Well::Plain);
  co_await Seconds(1);
  SetAll(Well::Open);
  SetTask(task);
  // Taps are timed from this moment and not from each other, as Tap leaves lastTime_ alone: taps
  // after 1.5 and 2.25 seconds are noted as 1500 and 2250.
  lastTime_ = Clock::RealTime();
  SetOpen(true);
}

void Game57Node::SetAll(Well state) {
  for (Game57Item& item : board->All<Game57Item>()) item.SetStute(state);
}

void Game57Node::Tap(Game57Item& item) {
  HOTFIX(item);
  // A well counts once, and nothing counts after the eighth tap, so Finish starts once a round.
  if (item.IsSelet || rightNum_ + wrongNum_ == kTaps) return;
  PlayTempSound("JionBox");
  item.Select();
  now_.Add(item.posId, Clock::RealTime() - lastTime_);
  ++(item.IsTarget ? rightNum_ : wrongNum_);
  if (rightNum_ + wrongNum_ < kTaps) return;
  SetOpen(false);
  (void)Start(Finish());
}

Routine Game57Node::Finish() {
  HOTFIX_ROUTINE();
  PlayTempSound(rightNum_ == kTaps ? "GameRight" : "ClickWrong");
  requestDates.push_back(now_);
  for (Game57Item& item : board->All<Game57Item>()) item.ShowResult();
  if (referee) referee->SetTask(MultilingualManager::Format("game57.found", rightNum_, kTaps));
  found_ += rightNum_;
  asked_ += kTaps;
  // Six of eight found gives 0.75.
  for (Stirs* part : Host().GetAllBelow<Stirs>()) part->Stir(static_cast<float>(rightNum_) / kTaps);
  co_await Seconds(2);
  // It ends the round, whatever was tapped, and a tutorial, too.
  if (currentGamePage)
    WrongAction(wrongNum_);
  else
    RightAction();
}

std::string Game57Node::Summary() {
  return MultilingualManager::Format("game57.found", found_, asked_);
}

// ---- The report

void Game57Node::SendTestGameDate() {
  HOTFIX();
  if (requestDates.empty()) return;
  const UserInfoModel& user = UserInfoModel::Instance();
  wire::ReportTestGameData_C2S report;
  report.set_game_id(GameId());
  report.set_sex(user.sex);
  report.set_birthday(user.birthday);
  report.set_city(user.city);
  // The three lists run side by side: entries at the same index belong to the same round.
  for (const Game57RequestDate& date : requestDates) {
    report.add_round_data1(date.roundData1);
    report.add_round_data2(date.roundData2);
    report.add_round_data3(date.roundData3);
  }
  UnsentPlays::Report(report);
  // Emptied after the report, so that a second call doesn't send the same rounds again.
  requestDates.clear();
}

// ---- How it is done

Gesture Game57Node::Answer(bool right) {
  if (!IsOpen()) return Gesture::Wait(*this, [this] { return IsOpen(); });
  // Looks for an untapped well of the wanted sort, a target when right is true. If none is left,
  // the next loop takes any untapped one, since the round needs all eight taps to end.
  for (Game57Item& item : board->All<Game57Item>())
    if (!item.IsSelet && item.IsTarget == right) return {item, 1};
  for (Game57Item& item : board->All<Game57Item>())
    if (!item.IsSelet) return {item, 1};
  return {};
}

}  // namespace game57
