/*
 * Requests a layout from the host when this component is enabled.
 */
#include "engine/scene/Layout.h"

namespace engine {

EXPOSE(Layout)

void Layout::OnEnable() { Host().RequestLayout(); }

}  // namespace engine
