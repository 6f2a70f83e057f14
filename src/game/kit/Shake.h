#pragma once
#include "engine/scene/SceneObject.h"

// A piece that was the wrong one shakes its head, and comes to rest in its place.
void Shake(engine::SceneObject& piece, engine::Vec2 place, float far = 12, float seconds = 0.25f);
