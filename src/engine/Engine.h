#pragma once
// What nearly every room above the engine uses.
#include "engine/Clock.h"
#include "engine/Geometry.h"
#include "engine/Random.h"
#include "engine/draw/Image.h"
#include "engine/scene/Component.h"
#include "engine/scene/Stage.h"
#include "engine/script/Hotfix.h"
#include "engine/services/Log.h"
#include "engine/text/Text.h"

using namespace engine;
