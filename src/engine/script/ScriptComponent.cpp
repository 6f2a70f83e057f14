#include "engine/script/ScriptComponent.h"

namespace engine {

EXPOSE(ScriptComponent)

}  // namespace engine
