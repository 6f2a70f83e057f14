/*
 * Keeps the results of plays in files until the server has answered, sends them again and finds
 * the play that an answer belongs to. Settle writes the play and has Begin restart the sending
 * routine, which goes through test rounds, settlements and then statistics. Each settlement
 * request is noted in asked_, in the order of sending; OnAnswer and OnRefusal look the play up
 * there and end in Settled, whose flag releases the routine that waits in SendOne. The files
 * outlive all of this: what is in memory can be dropped and is built anew from them.
 */
#include "game/play/UnsentPlays.h"

#include <algorithm>

#include "account/UserInfoModel.h"
#include "engine/services/Files.h"
#include "foundation/DelegateManager.h"
#include "foundation/EternalGameObject.h"
#include "game/GameEvents.h"
#include "game/GameMode.h"
#include "game/kit/SingleGameBase.h"
#include "game/play/SingleGameManager.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/SocketClient.h"
#include "net/protocol/statistics.pb.h"
#include "net/protocol/training.pb.h"
#include "net/protocol/wrappers.pb.h"
#include "share/RuntimeTool.h"
#include "ui/TipManager.h"

EXPOSE(UnsentPlays)

namespace {

// <number>.play, <number>.statistics, <time>.rounds.
constexpr const char* kPlay = ".play";
constexpr const char* kStatistics = ".statistics";
constexpr const char* kRounds = ".rounds";

// Worked out at each call, since the user may change in between. A path must therefore be made
// while its user is still signed in.
std::string PlaysFolder() {
  const std::string& user = UserInfoModel::Instance().userId;
  return Files::DataFolder() + "/plays/" + (user.empty() ? "0" : user) + "/";
}

// Gives nothing both for a file that can't be read and for bytes that don't parse; the callers
// skip such a file and leave it in place.
template <class Record>
std::optional<Record> ReadPlay(const PlayFiles& files, const std::string& file) {
  const auto bytes = files.Read(PlaysFolder() + file);
  Record record;
  if (!bytes || !record.ParseFromString(*bytes)) return {};
  return record;
}

// The number is read from the front of the name, where atoi stops at the dot: "123.play" gives
// 123.
bool IsKept(const PlayFiles& files, int recordId, const char* what) {
  const auto isIt = [&](const std::string& file) {
    return file.ends_with(what) && std::atoi(file.c_str()) == recordId;
  };
  return std::ranges::any_of(files.List(PlaysFolder()), isIt);
}

// Its game will still send its statistics.
bool IsEnding(const wire::ReportGameSettle_C2S& settlement) {
  const SingleGameManager& manager = SingleGameManager::Instance();
  const auto* model = manager.IsPlaying() ? manager.currentGame->GetModel() : nullptr;
  return model && model->gameRecordId == settlement.record_id();
}

}  // namespace

void UnsentPlays::OnWake() {
  for (const wire::ProtoId id :
       {wire::SETTLE_S2C, wire::TRAIN_SETTLE_S2C, wire::COLLEGE_CHALLENGE_SETTLE_S2C,
        wire::REQUEST_SET_CARDS_END_S2C})
    MessageEventPoolManager::AddMessageListener(Host(), id, Bind(this, &UnsentPlays::OnAnswer));
  Listen<wire::CommonResult_S2C>(this, [this](const wire::CommonResult_S2C& result) {
    // Other requests fail with the same message type, so the id of the refused request decides.
    if (result.proto_id() == wire::REPORT_GAME_SETTLE_C2S && !result.result()) OnRefusal(result);
  });
  // Some request has failed, it isn't said which: the settlements are sent once more.
  Listen<wire::SystemError_S2C>(this, [this] { asked_.clear(); });
  RuntimeTool::forgetUser.Add(this, [this](bool) { Rest(); });
  LoginSession::accountDeleted.Add(this, [this] {
    // First the waiting writes are finished and the sending is stopped, so that neither works on
    // the folder while it is emptied. The user id must still be set here, as it names the folder.
    Rest();
    for (const std::string& file : files_.List(PlaysFolder())) files_.Delete(PlaysFolder() + file);
  });
}

// ---- What is kept

std::string UnsentPlays::Play::File() const {
  return PlaysFolder() + std::to_string(settlement.record_id()) + kPlay;
}

bool UnsentPlays::Play::Keep() const {
  wire::KeptPlay play;
  *play.mutable_settlement() = settlement;
  play.set_level(level);
  // Kept with the play so that the user isn't told again after a restart of the app.
  play.set_is_told(isTold);
  return Instance().files_.Write(File(), play.SerializeAsString());
}

void UnsentPlays::Report(const wire::ReportTestGameData_C2S& rounds) {
  // Written before it is sent: if there is no connection, the file stays for the next SendAll.
  const std::string file = PlaysFolder() + std::to_string(Clock::UnixMillis()) + kRounds;
  Instance().files_.Write(file, rounds.SerializeAsString());
  (void)Instance().Start(Instance().SendRounds(file));
}

void UnsentPlays::Keep(const wire::ReportGameDepthData_C2S& statistics) {
  PlayFiles& files = Instance().files_;
  const int record = statistics.game_record_id();
  // A final refusal deletes both files, so statistics that come after it are not written. Once the
  // play itself is confirmed and its file gone, an existing statistics file may still be replaced
  // by the completed one.
  if (IsKept(files, record, kPlay) || IsKept(files, record, kStatistics))
    files.Write(PlaysFolder() + std::to_string(record) + kStatistics,
                statistics.SerializeAsString());
}

void UnsentPlays::Forget(int recordId) {
  Instance().files_.Delete(PlaysFolder() + std::to_string(recordId) + kStatistics);
}

// Sharing the object matters because the flag set by an answer is read by the routine that is
// waiting. A settled object is passed over, so a play that is tried another time starts with a new
// one.
std::shared_ptr<UnsentPlays::Play> UnsentPlays::Known(const wire::ReportGameSettle_C2S& settlement,
                                                      int level) const {
  const auto isIt = [&](const std::shared_ptr<Play>& play) {
    return play && !play->isSettled && play->settlement.record_id() == settlement.record_id();
  };
  if (isIt(awaited_)) return awaited_;
  const auto asked = std::ranges::find_if(asked_, isIt, &Question::play);
  return asked != asked_.end() ? asked->play : std::make_shared<Play>(Play{settlement, level});
}

UnsentPlays::Plays UnsentPlays::Unsettled() const {
  Plays plays;
  for (const std::string& file : files_.List(PlaysFolder())) {
    if (!file.ends_with(kPlay)) continue;
    const auto kept = ReadPlay<wire::KeptPlay>(files_, file);
    if (!kept) continue;
    const auto play = Known(kept->settlement(), kept->level());
    play->isTold = kept->is_told();
    // The awaited play is left out here and put in front below, so it is sent even if its file
    // couldn't be written. With 12 awaited and the files 9, 12 and 15, the order is 12, 15, 9.
    if (play != awaited_) plays.push_back(play);
  }
  std::ranges::sort(plays, std::greater(),
                    [](const auto& play) { return play->settlement.record_id(); });
  if (awaited_) plays.insert(plays.begin(), awaited_);
  return plays;
}

// ---- Sending

void UnsentPlays::Settle(const wire::ReportGameSettle_C2S& settlement, int level, Answer answer) {
  awaited_ = Known(settlement, level);
  answer_ = std::move(answer);
  // On disk before anything goes out, so that the play survives if the app ends while the request
  // is under way.
  awaited_->Keep();
  Begin();
}

bool UnsentPlays::KeepAwaited() const { return awaited_ && awaited_->Keep(); }

void UnsentPlays::Send() {
  // The app was ended while it wrote them.
  for (const std::string& file : Files::List(PlaysFolder()))
    if (file.ends_with(".part")) Files::Delete(PlaysFolder() + file);
  // The first sending starts at once; later ones come with the application's focus, through the
  // same method.
  Instance().OnLine(true);
  DelegateManager::AddDelegate(EternalGameObject::Instance().onApplicationFocusListener,
                               &Instance(), &UnsentPlays::OnLine);
}

void UnsentPlays::OnLine(bool isBack) {
  // Done in both directions: when the app loses the focus it may not get another chance to write.
  files_.WriteWaiting();
  if (!isBack) return;
  // Old requests count as lost, so an answer to them must not be taken for one to the new
  // requests.
  asked_.clear();
  Begin();
}

void UnsentPlays::Rest() {
  files_.WriteWaiting();
  sending_.Stop();
  awaited_ = nullptr;
  // Dropped without being called: whoever waited gets no result after a logout.
  answer_ = nullptr;
  // A late answer now finds no play and changes nothing for the next user.
  asked_.clear();
}

void UnsentPlays::Begin() {
  // The awaited play is held beyond its answer for as long as its game is the current one, which
  // keeps SendStatistics away from its file.
  if (awaited_ && !answer_ && !IsEnding(awaited_->settlement)) awaited_ = nullptr;
  // One routine at a time sends settlements; the new one reads the files again and so begins with
  // the play awaited now.
  sending_.Stop();
  sending_ = Start(SendAll());
}

Routine UnsentPlays::SendAll() {
  // The rounds run beside the settlements and are not waited for.
  for (const std::string& file : files_.List(PlaysFolder()))
    if (file.ends_with(kRounds)) (void)Start(SendRounds(PlaysFolder() + file));
  for (const auto& play : Unsettled()) co_await SendOne(play);
  // Last, because statistics are held back while their play is still unconfirmed, and the loop
  // above may just have changed that.
  co_await SendStatistics();
}

// Nothing tells the server that it has them already, so each goes out once.
Routine UnsentPlays::SendRounds(std::string file) {
  const auto bytes = files_.Read(file);
  wire::ReportTestGameData_C2S rounds;
  if (!bytes || !rounds.ParseFromString(*bytes)) co_return;
  // The connection is checked first, so that a file isn't marked as leaving when nothing can go
  // out. The mark keeps a second SendAll from sending the same file while the first request still
  // waits.
  if (!SocketClient::GetSocketClient() || !leaving_.insert(file).second) co_return;
  const auto request = MessageProcessor::SendMessage(wire::Wrap(rounds), false, 0.5f);
  co_await Until([request] { return request.expired(); });
  // The request also expires when the client has gone, and then the file must stay.
  if (SocketClient::GetSocketClient()) files_.Delete(file);
  leaving_.erase(file);
}

// Without an answer the play waits for the next occasion, and the next one has its turn.
Routine UnsentPlays::SendOne(std::shared_ptr<Play> play) {
  constexpr int kAttempts = 4;
  constexpr double kBetweenAttempts = 2;
  const wire::ReportGameSettle_C2S& settlement = play->settlement;
  // Four attempts, two seconds apart, start at about 0, 2, 4 and 6 seconds, and the play is given
  // up for now at about 8. A play that is already settled passes through without a request.
  for (int i = 0; i < kAttempts && !play->isSettled; ++i) {
    // It has heard of the play, and may only be asked for its answer.
    if (i > 0 && std::ranges::find(asked_, play, &Question::play) != asked_.end()) {
      wire::RequestGameSettleById_C2S again;
      again.set_game_record_id(settlement.record_id());
      // While the previous request hasn't gone out yet, another one would only queue behind it.
      if (request_.expired()) Ask(play, wire::Wrap(again));
    } else {
      Ask(play, wire::Wrap(settlement));
    }
    const double next = Clock::RealTime() + kBetweenAttempts;
    // An answer or a refusal ends the wait early, as both set the flag.
    co_await Until([play, next] { return play->isSettled || Clock::HasCome(next); });
  }
}

void UnsentPlays::Ask(const std::shared_ptr<Play>& play, wire::Msg_C2S request) {
  // Nothing piles up while there is no line.
  const auto waiting = request_.lock();
  // A request that never went out can't be answered. Its question is the last in the list and is
  // removed with it, otherwise the order of questions would no longer fit that of the replies.
  if (waiting && SocketClient::GetSocketClient() && SocketClient::Instance().TakeBack(waiting) &&
      !asked_.empty())
    asked_.pop_back();
  // An error doesn't say which request has failed: the first that is awaited. A play that is only
  // tried again must not take those of an open page for it, nor trouble the user.
  if (request.proto_id() == wire::REPORT_GAME_SETTLE_C2S)
    AwaitedReplies::Instance().Add({.owner = this,
                                    .request = wire::REPORT_GAME_SETTLE_C2S,
                                    .reply = play->settlement.game_mode() == wire::TRAINING
                                                 ? wire::TRAIN_SETTLE_S2C
                                                 : wire::SETTLE_S2C,
                                    .onReply = Bind(this, &UnsentPlays::OnAnswer),
                                    .content = static_cast<size_t>(play->settlement.record_id()),
                                    .isQuiet = play != awaited_ || !answer_});
  request_ = MessageProcessor::SendMessage(std::move(request), false, 0.5f);
  // Added at the end, since answers and refusals are matched from the front.
  asked_.push_back({play, Clock::RealTime()});
}

// Those of the play whose result is being shown are sent, and shown, by its game. Those of a play
// that isn't counted yet wait for that.
Routine UnsentPlays::SendStatistics() {
  const std::string shown =
      awaited_ ? std::to_string(awaited_->settlement.record_id()) + kStatistics : "";
  for (const std::string& file : files_.List(PlaysFolder())) {
    if (!file.ends_with(kStatistics) || file == shown) continue;
    const auto statistics = ReadPlay<wire::ReportGameDepthData_C2S>(files_, file);
    if (!statistics) continue;
    const int record = statistics->game_record_id();
    if (IsKept(files_, record, kPlay)) continue;
    // Without a refusal, or with a server error, the file stays for another run; any other refusal
    // is final and deletes it.
    const auto none = [record](const wire::CommonResult_S2C* refusal) {
      if (refusal && refusal->code() != wire::ERROR_SERVER) Forget(record);
    };
    const Pending answer = MessageProcessor::Ask(
        *statistics, {.owner = this,
                      .reply = wire::REPORT_GAME_DEPTH_DATA_S2C,
                      .onReply = Bind(this, [record](const wire::Msg_S2C&) { Forget(record); }),
                      .onNone = Bind(this, none),
                      .isQuiet = true});
    // Waits for any outcome, so one failure doesn't hold up the next file.
    co_await Until([answer] { return answer.IsOver(); });
  }
}

// ---- Answers

bool UnsentPlays::Play::IsMeantBy(const wire::Msg_S2C& answer, bool isTimed) const {
  const GameModeRow& mode = ModeRow(settlement.game_mode());
  // The kinds of answer name game and level by different fields, so these are passed in, while
  // score and time are read from the answer itself.
  const auto names = [&](const auto& result, int game, int ofLevel) {
    // Only a `Settle_S2C` always says how much time was left: in the others 0 may stand for
    // nothing.
    const bool isTimeKnown = isTimed || answer.has_settle_s2c() || result.remaining_time();
    // That of an endless play may be the one that it has reached.
    const bool isLevelKnown = ofLevel && level && !mode.IsEndless();
    // For a play with 40 points and 12 seconds left, a training answer with 40 points and time 0
    // fails when timed answers are required, and fits when they aren't.
    return game == settlement.game_id() && result.score() == settlement.score() &&
           (!isTimeKnown || result.remaining_time() == settlement.remain_time()) &&
           (!isLevelKnown || ofLevel == level);
  };
  const bool isTraining = settlement.game_mode() == wire::TRAINING;
  // This answer is given the play's own game and no level, so only score and time can tell
  // training plays apart.
  if (answer.has_train_settle_s2c())
    return isTraining && names(answer.train_settle_s2c(), settlement.game_id(), 0);
  if (isTraining) return false;
  if (answer.has_settle_s2c())
    return names(answer.settle_s2c(), answer.settle_s2c().game_id(),
                 answer.settle_s2c().current_lv());
  if (answer.has_college_challenge_settle_s2c())
    return names(answer.college_challenge_settle_s2c(),
                 answer.college_challenge_settle_s2c().game_id(),
                 answer.college_challenge_settle_s2c().current_level());
  return !mode.hasGame;  // one that names nothing
}

void UnsentPlays::OnAnswer(const wire::Msg_S2C& msg) {
  // Who was asked twice may answer twice, but soon.
  const double since = Clock::RealTime() - Pending::kLongest;
  std::erase_if(asked_,
                [&](const Question& each) { return each.play->isSettled && each.at < since; });
  auto meant = asked_.end();
  // All questions are tried strictly before any is tried loosely, so a later play whose time fits
  // exactly is preferred to an earlier one that merely doesn't contradict.
  for (const bool isTimed : {true, false})
    if (meant == asked_.end())
      meant = std::ranges::find_if(
          asked_, [&](const Question& each) { return each.play->IsMeantBy(msg, isTimed); });
  if (meant == asked_.end()) return;
  const auto play = meant->play;
  // Just this one question goes. If the play was asked twice, the other stays to take the second
  // answer, which might otherwise settle a different play with the same values.
  asked_.erase(meant);
  if (play->isSettled) return;
  files_.Delete(play->File());
  Settled(*play, &msg);
}

// Refusals come in the order of the requests.
void UnsentPlays::OnRefusal(const wire::CommonResult_S2C& refusal) {
  const auto refused =
      std::ranges::find_if(asked_, [](const Question& each) { return !each.play->isSettled; });
  if (refused == asked_.end()) return;
  const auto play = refused->play;
  // Here all questions of the play go, so that the next refusal falls to the next play.
  std::erase_if(asked_, [&](const Question& each) { return each.play == play; });
  // After a server error the file stays and the play is sent on a later occasion. Any other
  // refusal is final, and removing both files also stops Keep from writing statistics for it.
  if (refusal.code() == wire::ERROR_SERVER) {
    TellOfTrouble(*play);
  } else {
    files_.Delete(play->File());
    Forget(play->settlement.record_id());
    ServerErrors::Alert(refusal.code(), "100100180");
  }
  Settled(*play, nullptr);
}

// It may count it another time. People read so once for each play, and not while they play.
void UnsentPlays::TellOfTrouble(Play& play) {
  const bool isAwaited = &play == awaited_.get() && answer_;
  const bool isBusy = MessageProcessor::isUserBusy && MessageProcessor::isUserBusy();
  // Returning before the flag is set leaves the message for a time when the user isn't busy.
  if (play.isTold || (isBusy && !isAwaited)) return;
  play.isTold = true;
  // Written after the flag is set, so the file holds it too; whether the writing succeeded chooses
  // the text.
  TipManager::OpenTip(TipType::AlertTip, play.Keep() ? "game.kept" : "game.unkept");
}

void UnsentPlays::Settled(Play& play, const wire::Msg_S2C* answer) {
  play.isSettled = true;
  if (&play == awaited_.get()) {
    // The callback is taken out before it runs, so it may call Settle again without its new
    // callback being lost. The play stays awaited, since its game still handles the statistics.
    if (answer_) return std::exchange(answer_, nullptr)(answer);
    // Both callers hold a pointer of their own, so the play outlives this.
    awaited_ = nullptr;
  }
  GameEvents::settledLate();
  // A running routine gets to the statistics by itself; otherwise those of this play, free to go
  // now, need a start.
  if (!sending_.IsRunning()) sending_ = Start(SendStatistics());
}
