#pragma once
#include <string>
#include <vector>

namespace wire {
class ReportGameDepthData_C2S;
class ReportGameSettle_C2S;
class ReportTestGameData_C2S;
}  // namespace wire

// Plays of the signed-in user whose result the server has not confirmed. They stay on the device
// and go out after the next login, so that nobody loses a play to a bad connection. The server
// counts each play once, however often it hears of it.
class UnsentPlays {
 public:
  static void Keep(const wire::ReportGameSettle_C2S& settlement);
  static void Keep(const wire::ReportGameDepthData_C2S& statistics);
  // The rounds of a test, which the server takes without a word. They go out at once, and are kept
  // until they have.
  static void Report(const wire::ReportTestGameData_C2S& rounds);
  // The server has settled it; its statistics may still be missing.
  static void Settled(int recordId);
  static void Forget(int recordId);
  // Once the user is known.
  static void Send();

 private:
  static void SendNext(std::vector<std::string> records);
  static void SendStatistics(std::vector<std::string> records);
};
