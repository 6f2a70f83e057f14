#pragma once

namespace engine {
class SceneObject;
}

// Twelve sparks fly from the middle of something to all sides, and are gone after 0.4 s. `near` is
// where they can first be seen, `far` where the longest way ends.
void FlySparks(engine::SceneObject& from, float near, float far);
