/*
 * Turns the exception being handled into one log line, and starts bound routines on their owner's
 * host.
 */
#include "engine/scene/Event.h"

#include "engine/scene/Component.h"
#include "engine/services/Log.h"

namespace engine {

void ReportException(const Object* owner, const char* where) {
  std::string text = where;
  if (const auto* component = dynamic_cast<const Component*>(owner))
    text = component->Host().Path() + " " + component->Type().name + ": " + where;
  else if (const auto* object = dynamic_cast<const SceneObject*>(owner))
    text = object->Path() + ": " + where;
  try {
    // Rethrown to learn its type; with no exception in flight this would end the program. A null
    // owner leaves just `where` in front.
    throw;
  } catch (const std::exception& error) {
    text += ": ";
    text += error.what();
  } catch (...) {
    text += ": unknown exception";
  }
  Log::Error(text);
}

void StartOn(Object& host, Routine routine) {
  (void)Routines::Start(std::move(routine), HostOf(host));
}

}  // namespace engine
