#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <list>
#include <memory>
#include <random>
#include <string>
#include <vector>

#include "eval/battle/Rules.h"

namespace google::protobuf {
class Message;
}
namespace wire {
class Msg_S2C;
}

namespace backend {

struct Server;
class Store;

// Battles between two people: finds opponents, and is the referee of their matches. It believes
// nothing but the lines: turns, crossings and winners it knows by itself. Two who search at the
// same time meet; whoever is alone gets one of the animals.
class Battles {
 public:
  explicit Battles(Server& server) : server_(server) {}

  void Search(int64_t user);
  // Of a search; during a match it is a give-up.
  void Cancel(int64_t user);
  void Draw(int64_t user, const std::string& action);
  void GiveUp(int64_t user);

 private:
  enum class Stage { Paired, Loading, Turn, Pause, Over };
  struct Player {
    int64_t user;
    int net, wins = 0;
    int idleTurns = 0;    // in a row
    uint64_t connection;  // on which all of the match was told
    int secondsAway = 0;
  };
  struct Match {
    std::array<Player, 2> players;
    Stage stage = Stage::Paired;
    battle::Board board;
    int game = 1, round = 1;
    int beginner = 0, turn = 0;        // players
    std::vector<std::string> actions;  // one for each turn of this game, empty where none was made
    double turnEnds = 0;
    int step = 0;  // what was planned at another one is void

    Player& Current() { return players[static_cast<size_t>(turn)]; }
  };
  using MatchRef = std::shared_ptr<Match>;

  MatchRef Find(int64_t user, int& player) const;
  void FindOpponent(int64_t user, int secondsAway);
  void Pair(int64_t first, int64_t second);
  void After(const MatchRef& match, double seconds, std::function<void(Match&)> action);
  void StartTurn(const MatchRef& match, int seconds);
  void EndTurn(const MatchRef& match, const std::string& action);
  void Play(const MatchRef& match, const battle::Line& line);
  void EndGame(const MatchRef& match, const std::string& action);
  void End(const MatchRef& match);
  void Leave(const MatchRef& match, int player);
  // In how many of five turns the animals overlook a threat of this user's.
  int Overlooked(int64_t user);
  void Learn(const Match& match, int winner);
  Store& WithSkills();
  // Once a second: who is there, and who has come back.
  void Watch(const MatchRef& match);
  void Recover(const Match& match, int player);
  void TellWhenBack(int64_t user, const wire::Msg_S2C& message, int seconds = 0);

  void TellOpponent(const Match& match, int player);
  void TellTurn(const Match& match);
  void Tell(const Match& match, const google::protobuf::Message& message);
  void Tell(int64_t user, const google::protobuf::Message& message);
  bool IsThere(int64_t user) const;

  Server& server_;
  std::vector<int64_t> searching_;
  std::list<MatchRef> matches_;
  std::mt19937 random_;
};

}  // namespace backend
