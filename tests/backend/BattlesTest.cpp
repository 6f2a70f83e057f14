#include "net/protocol/evaluation.pb.h"
#include "tests/backend/BackendFixture.h"

namespace {

// Two users who have met; the first one began the search, has net 0 and the first turn.
class BattlesTest : public BackendFixture {
 protected:
  struct Player {
    std::string token, id;
    std::unique_ptr<TestSocket> socket;

    void Send(const google::protobuf::Message& request) { socket->Send(token, request); }
    void Draw(const char* action) {
      wire::BattleAction_C2S request;
      request.set_action(action);
      request.set_current_game_round_is_finish(true);
      request.set_current_game_count(0);
      request.set_all_game_count(0);
      request.set_is_game_count_over(true);  // isn't believed
      request.set_is_winner(true);
      Send(request);
    }
    template <class Record>
    Record Hear() {
      return TestSocket::As<Record>(socket->Read());
    }
    // Until the server has read all that was sent: who is read first of two is left to chance.
    void Settle() {
      Send(wire::RequestDepthEvaluationReport_C2S());
      Hear<wire::RequestDepthEvaluationReport_S2C>();
    }
  };

  void SetUp() override {
    BackendFixture::SetUp();
    for (Player* player : {&first, &second}) {
      player->token = Token(LogIn(3, {{"machineCode", player == &first ? "one" : "another"}}));
      player->socket = std::make_unique<TestSocket>(server->SocketPort());
    }
    first.Send(wire::BattleMatching_C2S());
    first.Settle();
    second.Send(wire::BattleMatching_C2S());
    second.id = first.Hear<wire::BattleMatching_S2C>().battle_user_info().user_id();
    first.id = second.Hear<wire::BattleMatching_S2C>().battle_user_info().user_id();
  }
  void Begin() {
    Frame(3);
    Frame(2);
    for (Player* player : {&first, &second}) {
      player->Hear<wire::BattleGameStartLoad_S2C>();
      EXPECT_EQ(player->Hear<wire::BattleGameStart_S2C>().first_start_user_id(), first.id);
    }
  }
  // Both hear the line, and then whatever follows it.
  void ExpectLine(const Player& by, const char* action) {
    for (Player* player : {&first, &second}) {
      const auto heard = player->Hear<wire::BattleAction_S2C>();
      EXPECT_EQ(heard.user_id() + " " + heard.action(), by.id + " " + action);
    }
  }
  void ExpectTurn(int round) {
    for (Player* player : {&first, &second})
      EXPECT_EQ(player->Hear<wire::BattleRoundChange_S2C>().current_game_round(), round);
  }
  // Each draws straight across, up to the line before the last.
  void Race(Player& beginner, Player& other) {
    for (int line = 0; line < 4; ++line) {
      const auto at = [](int number) { return std::to_string(number); };
      const std::string down = at(line) + ",0|" + at(line + 1) + ",0";
      beginner.Draw(down.c_str());
      ExpectLine(beginner, down.c_str());
      ExpectTurn(2 * line + 2);
      const std::string right = "4," + at(line) + "|4," + at(line + 1);
      other.Draw(right.c_str());
      ExpectLine(other, right.c_str());
      ExpectTurn(2 * line + 3);
    }
  }

  Player first, second;
};

TEST_F(BattlesTest, TheRefereeLetsOnlyLinesPassThatTheRulesAllow) {
  Begin();
  ASSERT_NE(first.id, second.id);
  second.Draw("0,0|0,1");  // not their turn
  second.Settle();
  for (const char* wrong : {"", "0,0|0,2", "5,0|6,0"}) first.Draw(wrong);
  first.Draw("0,2|1,2");
  ExpectLine(first, "0,2|1,2");
  ExpectTurn(2);
  first.Draw("1,2|2,2");  // one line a turn
  first.Settle();
  second.Draw("2,4|3,4");  // crosses the first one
  second.Draw("0,0|1,0");
  ExpectLine(second, "0,0|1,0");
  ExpectTurn(3);

  // Turns that pass without a line; the third one in a row is a give-up.
  for (int round = 4; round < 8; ++round) {
    Frame(21);
    ExpectTurn(round);
  }
  Frame(21);
  for (Player* player : {&first, &second})
    EXPECT_EQ(player->Hear<wire::BattleGameGaveUp_S2C>().user_id(), first.id);
}

TEST_F(BattlesTest, TheFirstAcrossWinsAndTheLoserBeginsOnTheOtherSide) {
  Begin();
  Race(first, second);
  const char* const last = "4,0|5,0";
  first.Draw(last);
  ExpectLine(first, last);
  for (Player* player : {&first, &second}) {
    const auto over = player->Hear<wire::BattleGameCountOver_S2C>();
    EXPECT_EQ(over.winner_id(), first.id);
    EXPECT_EQ(over.current_game_count(), 2);
  }
  Frame(3.1);
  ExpectTurn(1);
  Race(second, first);
  second.Draw(last);
  ExpectLine(second, last);
  for (Player* player : {&first, &second}) player->Hear<wire::BattleGameCountOver_S2C>();
  Frame(3.1);
  ExpectTurn(1);
  Race(first, second);

  // Who is away at the end of the match hears of it later.
  second.socket = nullptr;
  first.Settle();
  first.Draw(last);
  first.Hear<wire::BattleAction_S2C>();
  EXPECT_EQ(first.Hear<wire::BattleGameOver_S2C>().winner_id(), first.id);
  second.socket = std::make_unique<TestSocket>(server->SocketPort());
  second.Settle();
  Frame(1.1);
  EXPECT_EQ(second.Hear<wire::BattleGameOver_S2C>().winner_id(), first.id);
}

TEST_F(BattlesTest, WhoeverCancelsInTimeIsReplacedAndLaterHasGivenUp) {
  wire::CancelGameMatch_C2S cancel;
  cancel.set_game_mode(wire::BATTLE_MATCHING);
  second.Send(cancel);
  EXPECT_EQ(first.Hear<wire::CancelGameMatch_S2C>().user_id(), second.id);
  first.Send(wire::BattleMatching_C2S());
  Frame(0.1);
  second.Send(wire::BattleMatching_C2S());
  EXPECT_EQ(first.Hear<wire::BattleMatching_S2C>().battle_user_info().user_id(), second.id);
  Frame(3.1);
  first.Hear<wire::BattleGameStartLoad_S2C>();
  second.Send(cancel);
  EXPECT_EQ(first.Hear<wire::BattleGameGaveUp_S2C>().user_id(), second.id);
}

}  // namespace
