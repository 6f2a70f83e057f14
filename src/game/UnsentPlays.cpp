/*
 * Stores unconfirmed results as files in a folder for each user, and sends them again on request.
 * Send starts a routine for each file of rounds and gathers the other record ids for SendNext.
 * That works from the back of the list: first the settlement, then through SendStatistics the
 * statistics, then the next record. Files go as answers arrive, so a chain that breaks off leaves
 * the rest in place.
 */
#include "game/UnsentPlays.h"

#include "account/UserInfoModel.h"
#include "engine/services/Files.h"
#include "net/MessageProcessor.h"
#include "net/SocketClient.h"
#include "net/protocol/games.pb.h"
#include "net/protocol/statistics.pb.h"
#include "net/protocol/training.pb.h"
#include "net/protocol/wrappers.pb.h"

namespace {

constexpr const char* kSettlement = ".settlement";
constexpr const char* kStatistics = ".statistics";
constexpr const char* kRounds = ".rounds";

// The user is looked up at each call, so paths follow whoever is signed in at that moment; without
// an id the folder is "0".
std::string Folder() {
  const std::string& user = UserInfoModel::Instance().userId;
  return Files::DataFolder() + "/plays/" + (user.empty() ? "0" : user) + "/";
}

template <class Record>
void Write(int recordId, const char* kind, const Record& record) {
  Files::Write(Folder() + std::to_string(recordId) + kind, record.SerializeAsString());
}

template <class Record>
std::optional<Record> Read(const std::string& recordId, const char* kind) {
  const auto bytes = Files::Read(Folder() + recordId + kind);
  Record record;
  if (!bytes || !record.ParseFromString(*bytes)) return {};
  return record;
}

// The path is taken by value because the routine outlives the call that started it.
Routine SendRounds(std::string file) {
  const auto bytes = Files::Read(file);
  wire::ReportTestGameData_C2S rounds;
  if (!bytes || !rounds.ParseFromString(*bytes)) co_return;
  const auto request = MessageProcessor::SendMessage(wire::Wrap(rounds), false, 0.5f);
  if (request.expired()) co_return;  // nobody is signed in
  co_await Until([request] { return request.expired(); });
  // The request also expires when the connection is lost, so the file goes only if there is still
  // a client.
  if (SocketClient::GetSocketClient()) Files::Delete(file);
}

// The list must not be empty; its last record is the one being dealt with.
std::vector<std::string> Others(std::vector<std::string> records) {
  records.pop_back();
  return records;
}

// What follows where the reply is missing. When the server fails, perhaps at another request, that
// says nothing about this one: it is kept for the next login, and those after it go out now.
auto WithoutReply(std::function<void()> refused, std::function<void()> failed) {
  return [refused = std::move(refused),
          failed = std::move(failed)](const wire::CommonResult_S2C* refusal) {
    // With no refusal at hand neither function runs: the chain stops and the files stay.
    if (!refusal) return;
    if (refusal->code() == wire::ERROR_SERVER)
      failed();
    else
      refused();
  };
}

}  // namespace

void UnsentPlays::Report(const wire::ReportTestGameData_C2S& rounds) {
  const std::string file = Folder() + std::to_string(Clock::UnixMillis()) + kRounds;
  Files::Write(file, rounds.SerializeAsString());
  (void)Routines::Start(SendRounds(file), Stage::Lasting());
}

void UnsentPlays::Keep(const wire::ReportGameSettle_C2S& settlement) {
  Write(settlement.record_id(), kSettlement, settlement);
}

void UnsentPlays::Keep(const wire::ReportGameDepthData_C2S& statistics) {
  Write(statistics.game_record_id(), kStatistics, statistics);
}

void UnsentPlays::Settled(int recordId) {
  Files::Delete(Folder() + std::to_string(recordId) + kSettlement);
}

void UnsentPlays::Forget(int recordId) {
  for (const char* kind : {kSettlement, kStatistics})
    Files::Delete(Folder() + std::to_string(recordId) + kind);
}

void UnsentPlays::Send() {
  std::vector<std::string> records;
  for (const std::string& file : Files::List(Folder())) {
    if (file.ends_with(kRounds)) {
      (void)Routines::Start(SendRounds(Folder() + file), Stage::Lasting());
      continue;
    }
    const std::string record = file.substr(0, file.find('.'));
    // "17.settlement" and "17.statistics" both give "17". Only neighbours are compared, so they
    // become one entry when they are listed side by side.
    if (records.empty() || records.back() != record) records.push_back(record);
  }
  SendNext(std::move(records));
}

// One after the other: replies don't say which play they mean. What the server settles or refuses,
// it knows now or never will; without an answer the rest waits for the next login.
void UnsentPlays::SendNext(std::vector<std::string> records) {
  if (records.empty()) return;
  const auto settlement = Read<wire::ReportGameSettle_C2S>(records.back(), kSettlement);
  // A settlement that is absent or can't be parsed is passed over, as the statistics may still
  // have to go out.
  if (!settlement) return SendStatistics(std::move(records));
  // Serves for a reply and for a refusal alike. Only the settlement is deleted here, since the
  // statistics are read from their file next.
  const auto known = [records] {
    Settled(std::stoi(records.back()));
    SendStatistics(records);
  };
  const auto none = WithoutReply(known, [rest = Others(records)] { SendNext(rest); });
  if (settlement->game_mode() == wire::TRAINING)
    Request<wire::TrainSettle_S2C>(&Stage::Lasting(), *settlement, known, none);
  else
    Request<wire::Settle_S2C>(&Stage::Lasting(), *settlement, known, none);
}

void UnsentPlays::SendStatistics(std::vector<std::string> records) {
  const auto statistics = Read<wire::ReportGameDepthData_C2S>(records.back(), kStatistics);
  // Goes on without deleting anything, for when the server fails; the statistics are then found
  // again by a later Send.
  const auto goOn = [rest = Others(records)] { SendNext(rest); };
  const auto known = [record = std::stoi(records.back()), goOn] {
    Forget(record);
    goOn();
  };
  // Nothing is left to send for this record, so whatever files it still has are removed,
  // unreadable ones too.
  if (!statistics) return known();
  Request<wire::ReportGameDepthData_S2C>(&Stage::Lasting(), *statistics, known,
                                         WithoutReply(known, goOn));
}
