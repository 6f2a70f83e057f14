#pragma once
#include <vector>

#include "engine/Engine.h"

// The fingers that lie on a piece right now, or on something on top of it: whether they went down
// there, slid onto it, or were there before the piece came. Ask in every frame; there is nothing to
// keep, so a second finger that leaves changes nothing for the first one.
//
//   attacker->SetActive(Game().IsOpen() && !FingersOn(Host()).empty());
std::vector<int> FingersOn(const SceneObject& piece);
