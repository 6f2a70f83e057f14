#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/template/Template.h"

namespace engine {

class Sprite;

// Where the engine gets what templates name. The app's bundle manager and language table fill these
// in; what is missing is none.
struct Assets {
  std::function<std::shared_ptr<const Sprite>(std::string_view path)> sprite;
  std::function<std::string(std::string_view id)> text;
  // The source of a template by its full path, "UIResources/Node/SettingNode", and of a table.
  std::function<std::string(std::string_view path)> templateSource;

  static Assets& Current();
};

}  // namespace engine
