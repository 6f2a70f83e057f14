#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/template/Pattern.h"
#include "engine/template/Source.h"

namespace engine {

// Fills the fields that refer to other objects once the whole subtree is there: by the field's own
// name, or by the name that the template gives.
class References {
 public:
  // The references of one component or of one record in a list.
  struct Holder {
    const Source* source;
    pugi::xml_node node;
    Component* component;
    const TypeInfo* type;
    // A component written in `<With>`: its object counts as above it.
    bool isInside = false;
    std::vector<std::pair<const Member*, std::string>> names;
    std::vector<std::pair<const Member*, std::vector<Holder>>> records;
  };

  References(Pattern& pattern, std::vector<std::string>& faults)
      : pattern_(pattern), faults_(faults) {}
  void Fill(const Holder& holder) { Fill(holder, nullptr); }

 private:
  void Fill(const Holder& holder, void* record);
  void Set(const Holder& holder, const TypeInfo& type, const Member& member, void* field,
           bool isRecord);
  Object* FindAbove(const Holder& holder, const TypeInfo& type) const;
  SceneObject* FindBelow(const Holder& holder, const std::string& path);

  Pattern& pattern_;
  std::vector<std::string>& faults_;
};

}  // namespace engine
