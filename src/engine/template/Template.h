#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

// UI objects from their XML descriptions; README.md beside this file tells how those are written.
class Template {
 public:
  // A new object below `parent`, named after the path's last element; null, with a log line that
  // says where and why, when the template is missing or wrong. Sources are read once.
  static SceneObject* Create(std::string_view path, SceneObject* parent = nullptr);
  // The same from a source that is at hand; it is read each time.
  static SceneObject* CreateFrom(std::string_view source, std::string_view name,
                                 SceneObject* parent = nullptr);
  static bool Exists(std::string_view path);
  // Everything that is wrong with a template, pictures and texts that don't exist included.
  static std::vector<std::string> Check(std::string_view path);
  static std::vector<std::string> CheckSource(std::string_view source, std::string_view name);

  // Named sets of attributes; the later file wins.
  static void LoadStyles(std::string_view source);
  // Sources are read anew from now on; styles are gone.
  static void ForgetAll();
};

}  // namespace engine
