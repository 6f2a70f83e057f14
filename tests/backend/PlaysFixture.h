/*
 * Gives the tests a signed-in visitor, an open connection and small game tables, and wraps the
 * common requests. A play takes two steps: Start returns the id of a record, and Settle reports
 * the score for that id. All requests go through Ask, which sends them with the current token over
 * the current socket, so a test switches user or connection by replacing one of these two.
 */
#pragma once
#include <zip.h>

#include <optional>
#include <string>

#include "engine/services/Files.h"
#include "net/protocol/accounts.pb.h"
#include "net/protocol/games.pb.h"
#include "net/protocol/reports.pb.h"
#include "tests/backend/BackendFixture.h"

// A user with a connection, and the tables of four games: 2, 3 and 5 have levels from 1 to 7 that
// are passed with 100 points each, 9 is one to rest. 2 and 3 train the same ability.
class PlaysFixture : public BackendFixture {
 protected:
  // The base class must come first, as it provides the server and the folder that the tables go
  // to. The tables are in place before the first user signs in.
  void SetUp() override {
    BackendFixture::SetUp();
    WriteTable("commonresources/config/gameconfig",
               R"([{"GameID":"2","GameAbilityMainType":"30","TrainType":"0"},
                   {"GameID":"3","GameAbilityMainType":"30","TrainType":"0"},
                   {"GameID":"5","GameAbilityMainType":"10","TrainType":"0"},
                   {"GameID":"9","GameAbilityMainType":"0","TrainType":"2"}])");
    WriteTable("commonresources/config/gamegradelanguageconfig",
               R"([{"GameGradeId":"1","LanguageId":"easy"},{"GameGradeId":"2","LanguageId":"fair"},
                   {"GameGradeId":"3","LanguageId":"hard"}])");
    WriteTable("commonresources/config/traininggamelevelconfig",
               R"([{"TrainingId":"1001","MinLevel":"1","DowngradeCount":"1","DowngradeLevel":"1",
                    "UpgradeCount":"1","UpgradeLevel":"1","MaxUpgradeCount":"2",
                    "DefaultMaxLevel":"5","MaxIntervalLevel":"3"}])");
    WriteTable("commonresources/config/matchconfig",
               R"([{"GameId":"2","Slow":"100","Steady":"400","Quick":"900"},
                   {"GameId":"3","Slow":"100","Steady":"400","Quick":"900"},
                   {"GameId":"5","Slow":"100","Steady":"400","Quick":"900"}])");
    for (const int game : {2, 3, 5}) WriteLevels(game);
    token = Visitor();
    socket.emplace(server->SocketPort());
  }

  void WriteLevels(int game) const {
    std::string levels;
    // Joins seven rows with a comma before each but the first, since JSON allows none at the end.
    for (int i = 1; i <= 7; ++i)
      levels += (i > 1 ? "," : "") + std::string(R"({"SceneType":"1,2","Level":")") +
                std::to_string(i) + R"(","LevelUpScore":"100"})";
    const std::string id = std::to_string(game);
    WriteTable("game/singlegame/singlegame" + id + "/config/game" + id + "config",
               "[" + levels + "]");
  }
  // Packs the rows as table.json into a zip archive of the given name and replaces one that is
  // there, so a test can put its own table over that of SetUp.
  void WriteTable(const std::string& name, const std::string& rows) const {
    const std::string path = bundles + "/" + name;
    engine::Files::MakeFolder(path.substr(0, path.rfind('/')));
    zip_t* file = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    // The last 0 leaves the buffer with the caller: libzip reads it only in zip_close, so rows
    // must live until then.
    zip_file_add(file, "table.json", zip_source_buffer(file, rows.data(), rows.size(), 0), 0);
    ASSERT_EQ(zip_close(file), 0);
  }

  // Reply has to be the type that the server answers with. Where a request is refused with a
  // general error, tests ask for CommonResult_S2C.
  template <class Reply>
  Reply Ask(const google::protobuf::Message& request) {
    return socket->Ask<Reply>(token, request);
  }
  int Start(int game, int level, wire::GameMode mode = wire::CHALLENGE,
            wire::TrainSchemeEnum scheme = wire::TRAIN_SCHEME_ENUM_UNKNOWN) {
    wire::RequestStartGame_C2S request;
    request.set_game_id(game);
    request.set_game_level(level);
    request.set_game_mode(mode);
    request.set_game_type(wire::GAME_TYPE_NORMAL);
    request.set_is_test(false);
    request.set_train_id(scheme);
    return Ask<wire::RequestStartGame_S2C>(request).record_id();
  }
  // Plays in the mode TRAINING are answered with TrainSettle_S2C and need that as Reply. The
  // default target is the LevelUpScore of the tables.
  template <class Reply = wire::Settle_S2C>
  Reply Settle(int record, int score, int target = 100, int step = 0) {
    wire::ReportGameSettle_C2S request;
    request.set_pass_id(step);
    request.set_record_id(record);
    request.set_score(score);
    request.set_level_up_score(target);
    return Ask<Reply>(request);
  }
  wire::RequestGameDetail_S2C Detail(int game, wire::GameMode mode = wire::CHALLENGE) {
    wire::RequestGameDetail_C2S request;
    request.set_game_id(game);
    request.set_game_mode(mode);
    return Ask<wire::RequestGameDetail_S2C>(request);
  }
  // Without a user it asks for the one who is signed in.
  wire::BrainValue Value(const std::string& user = {}) {
    wire::GetBrainValue_C2S request;
    request.set_user_id(user);
    return Ask<wire::GetBrainValue_S2C>(request).brain_value();
  }

  std::string token;
  // Optional, because it can be opened only once the server runs, and so that emplace can replace
  // it.
  std::optional<TestSocket> socket;
};
