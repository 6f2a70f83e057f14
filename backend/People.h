#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "backend/Play.h"
#include "net/protocol/accounts.pb.h"

namespace backend {

class Games;

// The animals that use the app beside whoever is testing it. Nothing of them is stored: who they
// are follows from their number, and what they have played from that and the date.
class People {
 public:
  // Their users, sixty of them.
  static const std::vector<int64_t>& All();
  static bool Has(int64_t user);
  // Theirs are 137 0000 0001 and the following; 0 when it is nobody's.
  static int64_t FindPhone(const std::string& phone);
  static bool SpeaksEnglish(int64_t user);
  // The text id that stands for a profession; they are numbered from 1, which is the student.
  static int Profession(int number) { return number == 1 ? 350100032 : 900600300 + number; }
  // `pictures`: where the heads are served.
  static wire::UserInfo Info(int64_t user, const std::string& pictures);
  // Which of the games' animals is drawn as the head.
  static int AnimalOf(int64_t user);

  static int FirstDay(int64_t user);
  // In the order in which they were played; none on many days.
  static std::vector<Play> PlaysOf(int64_t user, int day, Games& games);
};

}  // namespace backend
