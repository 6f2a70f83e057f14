#pragma once
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "game/play/PlayFiles.h"
#include "net/protocol/games.pb.h"

namespace wire {
class CommonResult_S2C;
class Msg_C2S;
class Msg_S2C;
class ReportGameDepthData_C2S;
class ReportTestGameData_C2S;
}  // namespace wire

// All plays whose result the server has not confirmed: the one that has just ended, and those of
// the signed-in user that are kept on the device, so that nobody loses a play to a bad connection.
// They go out one after the other: at once, when the line is back, and after a login. The server
// counts each play once, however often it hears of it.
//
// Its answers don't carry a play's number. An answer belongs to the play that was asked for first
// among those with the game, level, score and time that it names; another one changes nothing.
class UnsentPlays : public Component {
  COMPONENT(UnsentPlays, Component)
 public:
  MANAGER(UnsentPlays)

  // Null when the server refuses the play.
  using Answer = Callback<const wire::Msg_S2C*>;
  // Somebody waits for the result of this play, which therefore goes out first; each call sends it
  // anew.
  void Settle(const wire::ReportGameSettle_C2S& settlement, int level, Answer answer);
  // Whether that play will still be there after the app has ended: the disk may be full.
  bool KeepAwaited() const;

  // Once its play is kept, and again when its game has completed them. Nothing is kept when the
  // server has refused the play meanwhile.
  static void Keep(const wire::ReportGameDepthData_C2S& statistics);
  // The server has the statistics of this play.
  static void Forget(int recordId);
  // The rounds of a test, which the server takes without a word. They go out at once, and are kept
  // until they have.
  static void Report(const wire::ReportTestGameData_C2S& rounds);
  // Once the user is known, and from then on whenever the line is back.
  static void Send();

  void OnWake() override;
  void OnDestroy() override { files_.WriteWaiting(); }

 private:
  struct Play {
    wire::ReportGameSettle_C2S settlement;
    int level = 0;        // 0: not known
    bool isTold = false;  // the user knows that the server is in trouble with it
    bool isSettled = false;
    // Some answers say nothing of the time that was left: `isTimed` takes only those that do.
    bool IsMeantBy(const wire::Msg_S2C& answer, bool isTimed) const;
    std::string File() const;
    bool Keep() const;
  };
  using Plays = std::vector<std::shared_ptr<Play>>;
  struct Question {
    std::shared_ptr<Play> play;
    double at = 0;  // in real time
  };

  // Whatever was asked before isn't answered any more.
  void OnLine(bool isBack);
  void Begin();
  // At the logout: the files stay, and whoever signs in next sends only their own.
  void Rest();
  // The same play is one object for as long as it may still be answered.
  std::shared_ptr<Play> Known(const wire::ReportGameSettle_C2S& settlement, int level) const;
  // The awaited one, then the newest first.
  Plays Unsettled() const;
  Routine SendAll();
  Routine SendRounds(std::string file);
  Routine SendOne(std::shared_ptr<Play> play);
  void Ask(const std::shared_ptr<Play>& play, wire::Msg_C2S request);
  Routine SendStatistics();
  void OnAnswer(const wire::Msg_S2C& msg);
  void OnRefusal(const wire::CommonResult_S2C& refusal);
  void TellOfTrouble(Play& play);
  void Settled(Play& play, const wire::Msg_S2C* answer);

  PlayFiles files_;
  std::shared_ptr<Play> awaited_;
  Answer answer_;
  // All that may still be answered, in that order.
  std::vector<Question> asked_;
  std::weak_ptr<const wire::Msg_C2S> request_;  // the last one, until it has gone out
  std::set<std::string> leaving_;               // rounds of tests that wait for the line
  Routine sending_;
};
