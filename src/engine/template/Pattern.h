#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

// A template that has been read: a subtree outside the scene with all fields and inner references
// set, from which each new object is copied.
class Pattern {
 public:
  // Null, with a reason, when an object above that a reference needs isn't there.
  SceneObject* Create(std::string_view name, SceneObject* parent, std::string& fault) const;

  // ---- For the reader
  SceneObject* Add(std::string name, SceneObject* parent);
  // The size is the content's own, asked for when an object is made. Called in tree order.
  void UseContentSize(const SceneObject& object, bool width, bool height);
  // The field refers to the nearest object or component of its type above the new object.
  void ReferToAbove(const Component& component, const TypeInfo& declaredIn, const Member& field);

 private:
  struct Size {
    const SceneObject* object;
    bool width, height;
  };
  struct Above {
    const Component* component;
    const TypeInfo* declaredIn;
    const Member* field;
  };
  static void TakeContentSize(SceneObject& object, const Size& size);

  std::unique_ptr<SceneObject> root_;
  std::vector<Size> sizes_;
  std::vector<Above> above_;
};

}  // namespace engine
