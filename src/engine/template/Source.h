#pragma once
#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace engine {

// One XML file, and what is wrong with it.
class Source {
 public:
  Source(std::string path, std::string text);

  // The namespace in which its type names are looked up first: that of the mini-game whose number
  // is in the path, if any.
  const std::string& Room() const { return room_; }
  pugi::xml_node Top() const { return document_.document_element(); }
  // "UIResources/Node/SettingNode:12: …"
  std::string Fault(pugi::xml_node node, std::string_view text) const;
  // Why it can't be read; empty when it can.
  const std::string& Error() const { return error_; }

 private:
  std::string At(ptrdiff_t offset, std::string_view text) const;
  std::string path_, room_, text_, error_;
  pugi::xml_document document_;
};

}  // namespace engine
