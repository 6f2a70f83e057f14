// Small stand-ins for what the rooms above do not offer yet. They are weak: the real thing wins.
#include "engine/controls/Control.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Assets.h"

#define WEAK __attribute__((weak))

namespace engine {

WEAK const Member Control::exposed_[] = {Member{}};
WEAK const TypeInfo Control::typeInfo = {"Control", &Component::typeInfo, exposed_,
                                         nullptr,   CastOf<Control>(),    ToObjectOf<Control>(),
                                         0};
WEAK Hotfix::Result Hotfix::Run(const TypeInfo&, void*, Object*, const char*,
                                std::span<const Value>) {
  return {};
}
WEAK SceneObject* Template::Create(std::string_view, SceneObject*) { return nullptr; }

}  // namespace engine
