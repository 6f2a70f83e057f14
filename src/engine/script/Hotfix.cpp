#include "engine/script/Hotfix.h"

namespace engine {

bool Hotfix::loaded_ = false;

}  // namespace engine
