#include "backend/WebAnswers.h"

#include <map>
#include <nlohmann/json.hpp>

namespace backend {
namespace {
std::map<std::string_view, WebAnswers::Function>& All() {
  static std::map<std::string_view, WebAnswers::Function> all;
  return all;
}
}  // namespace

WebAnswers::WebAnswers(std::initializer_list<std::pair<std::string_view, Function>> answers) {
  for (const auto& [path, function] : answers) All()[path] = function;
}

WebAnswers::Function WebAnswers::Find(std::string_view path) {
  while (!path.empty()) {
    if (const auto found = All().find(path); found != All().end()) return found->second;
    if (path.back() == '/') path.remove_suffix(1);
    path = path.substr(0, path.rfind('/') + 1);
  }
  return nullptr;
}

WebReply StatusReply(int status, std::string_view message) {
  return {.body = nlohmann::ordered_json{{"status", status}, {"message", message}}.dump()};
}

}  // namespace backend
