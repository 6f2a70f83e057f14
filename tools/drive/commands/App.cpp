// The app as a whole: where it is, who is signed in, and when it runs.
#include "app/App.h"

#include <algorithm>

#include "app/Preview.h"
#include "engine/Clock.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Stage.h"
#include "foundation/EternalGameObject.h"
#include "tools/drive/Commands.h"
#include "tools/drive/Driver.h"
#include "ui/PageManager.h"
#include "ui/UIEvents.h"

namespace {

void Open(Driver& driver, const Arguments& words) {
  if (!Preview::Open(words[0])) throw Driver::Failure("no page or panel of that name has opened");
  driver.Frames(0);
}

void Login(Driver& driver, const Arguments&) {
  constexpr double kLongest = 40;
  const Routine login = EternalGameObject::Instance().Start(Preview::SignIn(true));
  // The limit counts in `RealTime`, while each turn of the loop runs one frame: `Frames(0)` means
  // one, not none.
  const double end = engine::Clock::RealTime() + kLongest;
  while (login.IsRunning() && engine::Clock::RealTime() < end) driver.Frames(0);
  // The routine may have ended without success or run out of time; both come here, so the sign-in
  // itself is asked for.
  if (!Preview::IsSignedIn())
    throw Driver::Failure("nobody got in; now there is " +
                          PageManager::Instance().currentPage->Name());
}

void Reload(Driver& driver, const Arguments&) {
  const std::string fault = Preview::Reload();
  if (!fault.empty()) throw Driver::Failure(fault);
  driver.Frames(0);
}

void Restart(Driver& driver, const Arguments& words) {
  // The app has to run on for its end to come about, and only after that may it be opened again.
  UIEvents::quit();
  while (!App::HasEnded()) driver.Frames(0);
  // The script counts in hours and `restart` in seconds: "restart 1.5" passes 5400.
  driver.outside.restart(words.empty() ? 0 : Driver::Number(words[0]) * 3600);
}

// A phone soon stops an app that nobody sees: then the rest of the time passes at once.
void Leave(Driver& driver, const Arguments& words) {
  constexpr double kRunsOn = 30;
  const double seconds = Driver::Number(words[0]);
  // Fingers that an earlier `touch` left down are cancelled before the app hears that it is out of
  // sight.
  for (const auto& finger : engine::Pointers::Fingers()) engine::Pointers::Cancel(finger.id);
  // The news waits in the queue of the pointers, so a frame follows each time to let it arrive
  // before time goes on.
  const auto tell = [&driver](bool isSeen) {
    engine::Pointers::Queue([isSeen] { engine::Stage::TellFocus(isSeen); });
    driver.Frames(0);
  };
  tell(false);
  driver.Frames(std::min(seconds, kRunsOn));
  // Of 100 seconds 30 pass in ordinary frames and 70 in this single one; 20 seconds pass in
  // ordinary frames alone.
  if (seconds > kRunsOn) App::Frame(seconds - kRunsOn);
  tell(true);
}

const Commands table{
    {"login", "a new user, signed in and past all first questions", Login},
    {"open TYPE",
     "a page or panel by its type name, with its arguments if it has any; none is an absent record",
     Open},
    {"reload", "the current panel or page again, from newly packed bundles", Reload},
    {"restart [HOURS]", "closes the app and opens it again, so much later", Restart},
    {"away SECONDS", "another app is in front for so long", Leave}};

}  // namespace
