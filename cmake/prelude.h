// See Prelude.cmake.
#include <google/protobuf/message.h>

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

// The parts of "engine/Engine.h", which itself also opens the namespace: that is up to each file.
#include "engine/Clock.h"
#include "engine/Geometry.h"
#include "engine/Random.h"
#include "engine/draw/Image.h"
#include "engine/scene/Component.h"
#include "engine/scene/Stage.h"
#include "engine/script/Hotfix.h"
#include "engine/services/Log.h"
#include "engine/text/Text.h"
