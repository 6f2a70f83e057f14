#pragma once
#include <map>
#include <string>
#include <string_view>

namespace backend {

struct WebRequest {
  std::string method, path, body;
  std::map<std::string, std::string, std::less<>> fields;  // of the address and of a posted form

  // Empty when there is no such field.
  const std::string& operator[](std::string_view field) const;
};

struct WebReply {
  int status = 200;
  std::string body;
  std::string type = "application/json";
};

}  // namespace backend
