#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/SceneObject.h"

namespace engine {

class Sprite;

// Where the engine gets what templates name. The app's bundle manager and language table fill these
// in; what is missing is none.
struct Assets {
  std::function<std::shared_ptr<const Sprite>(std::string_view path)> sprite;
  std::function<std::string(std::string_view id)> text;
  // The source of a template by its full path, "UIResources/Node/SettingNode".
  std::function<std::string(std::string_view path)> templateSource;

  static Assets& Current();
};

// UI objects from their XML descriptions.
class Template {
 public:
  // A new object below `parent`, named after the path's last element; null, with a log line that
  // says where and why, when the template is missing or wrong. Sources are read once.
  static SceneObject* Create(std::string_view path, SceneObject* parent = nullptr);
  // The same from a source that is at hand.
  static SceneObject* CreateFrom(std::string_view source, std::string_view name,
                                 SceneObject* parent = nullptr);
  // Named sets of attributes; the later file wins.
  static void LoadStyles(std::string_view source);
  static void ForgetAll();
};

}  // namespace engine
