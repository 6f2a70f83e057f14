#pragma once
#include <string>

#include "engine/scene/Type.h"

// What the device remembers of a person under keys that name nobody: what they have seen, closed,
// chosen and been shown. When somebody else signs in, it is put aside, theirs takes its place, and
// the first one finds it again.
class OwnMarks {
  RECORD(OwnMarks)
  // While the answer to a letter is awaited: when the newest one before it was written.
  static constexpr const char* feedbackBefore = "feedbackBefore";
  // With the number of a game to relax with, for which the server keeps no hearts.
  static constexpr const char* likedGame = "likedGame";
  // Whoever is signed in now.
  static void GiveTo(const std::string& userId);
  // The account is deleted.
  static void Delete(const std::string& userId);
};
