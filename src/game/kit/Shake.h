#pragma once
#include "engine/motion/Tween.h"

// A piece that was the wrong one shakes its head, and comes to rest in its place.
engine::Tween Shake(engine::SceneObject& piece, engine::Vec2 place, float far = 12,
                    float seconds = 0.25f);
