// See cmake/Prelude.cmake.
#include <google/protobuf/message.h>

#include <algorithm>
#include <functional>
#include <future>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <set>
#include <string>
#include <thread>
#include <vector>

#include "engine/Clock.h"
#include "net/protocol/wrappers.pb.h"
