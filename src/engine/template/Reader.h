#pragma once
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/template/References.h"
#include "engine/template/Styles.h"

namespace engine {

class Placement;

// Turns XML into a pattern. It goes on after a fault, so that one reading finds them all.
class Reader {
 public:
  // `thorough` also looks whether pictures and texts exist.
  explicit Reader(bool thorough) : thorough_(thorough) {}
  // Null when anything is wrong.
  std::unique_ptr<Pattern> Read(std::string_view path, std::string_view text);
  const std::vector<std::string>& Faults() const { return faults_; }

 private:
  using Holder = References::Holder;
  // Where the attributes stand that a `<Use>` gives to the top element of its template.
  using Origins = std::map<std::string, std::pair<const Source*, pugi::xml_node>>;

  SceneObject* ReadElement(const Source& source, pugi::xml_node node, SceneObject* parent,
                           const Attributes& overriding, const Origins& origins);
  SceneObject* ReadUse(const Source& source, pugi::xml_node node, SceneObject* parent,
                       Attributes attributes, Origins origins);
  // One of the used template for each row of a table.
  void ReadRows(const Source& source, pugi::xml_node node, SceneObject* parent,
                const Attributes& attributes, const Origins& origins, const std::string& table);
  void ReadInside(const Source& source, pugi::xml_node node, SceneObject& object);
  void ReadChildren(const Source& source, pugi::xml_node node, SceneObject& object,
                    const TypeInfo* type);
  void AddComponent(const Source& source, pugi::xml_node node, SceneObject& object,
                    const TypeInfo& type, const Attributes& fields, bool isInside,
                    const Origins& origins = {});
  // Of a component, or of the record if there is one.
  void ReadRecords(Holder& holder, void* record, bool isOnlyContent);
  void SetField(Holder& holder, void* record, const std::string& name, const std::string& value);
  static const Member* FindRecords(const TypeInfo& type, std::string_view name,
                                   const TypeInfo** owner = nullptr);
  Attributes AttributesOf(const Source& source, pugi::xml_node node);
  void SizeToContent(SceneObject& object, Placement& place, Attributes& layout);
  void Fault(const Source& source, pugi::xml_node node, std::string_view text) {
    faults_.push_back(source.Fault(node, text));
  }

  const bool thorough_;
  std::unique_ptr<Pattern> pattern_;
  std::deque<Source> sources_;
  std::vector<std::string> open_;  // templates that are being read, each used by the one before
  int depth_ = 0;
  Attributes row_;  // of the table that is being read: "picture/sprite" and its cell
  std::deque<Holder> holders_;
  std::vector<std::string> faults_;
};

}  // namespace engine
