#pragma once
#include <functional>

// What the first screens need to know, asked as soon as the user is known, in a fixed order. Each
// room fills in its own question; without one there is none.
struct FirstRequests {
  static std::function<void()> noviceGuides, followedUsers, messageLists, deepEvaluation,
      unsentPlays;
  static void Send();
};
