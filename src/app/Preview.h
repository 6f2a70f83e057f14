#pragma once
#include <string>

#include "engine/Engine.h"

// For those who build the app: straight to a page or a panel, signed in, and there again from its
// newly packed template while everything else goes on.
class Preview {
 public:
  // Past the introduction, the login and the first questions: with the stored login, or else as
  // somebody whom the local back end makes for it. `isNew` makes a new user in any case.
  static Routine SignIn(bool isNew);
  static bool IsSignedIn();
  // A page or a panel by the name of its type. What follows goes to the panel's own `OpenNode`, as
  // in "UserRestReminderNode 20", or to another method: "GameReadyNode.OpenGameReadyNode 3 0 2
  // 1001 none 0", where "none" is an absent record. False when nothing has opened.
  static bool Open(const std::string& what);
  // The current panel, or else the page. Returns what is wrong with its template; it then stays.
  static std::string Reload();
};
