/*
 * Looks for a game's tutorial under names built from its id.
 */
#include "game/GameTutorial.h"

#include "engine/template/Template.h"

// The later initializers read `name`, so it must stay declared before `component` and
// `isTemplate`.
GameTutorial::GameTutorial(const std::string& gameId)
    : name("Game" + gameId + "Teaching"),
      component(TypeInfo::ByName(name, "game" + gameId)),
      isTemplate(Template::Exists("Prefab/GameTeaching/" + name)) {
  const TypeInfo* base = TypeInfo::ByName("BaseTeaching");
  if (component && !(base && component->Is(*base))) component = nullptr;
}

bool GameTutorial::Exists(int gameId) {
  const GameTutorial tutorial(std::to_string(gameId));
  return tutorial.component || tutorial.isTemplate;
}
