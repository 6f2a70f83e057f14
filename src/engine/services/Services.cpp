/*
 * Does the services' share of each frame, and ends them in a fixed order: sound, web, jobs, then a
 * last save of the preferences.
 */
#include "engine/services/Services.h"

#include "engine/services/Jobs.h"
#include "engine/services/Preferences.h"
#include "engine/services/Sound.h"
#include "engine/services/Web.h"

namespace engine {

void Services::Frame() {
  Jobs::RunPosted();
  Preferences::SaveChanges();
}

void Services::Shutdown() {
  Sound::Shutdown();
  Web::Shutdown();
  Jobs::Shutdown();
  Preferences::SaveNow();
}

}  // namespace engine
