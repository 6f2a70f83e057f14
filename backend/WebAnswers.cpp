/*
 * Gathers the tables of answers in one map as they are constructed, and finds the function for a
 * path by shortening it folder by folder.
 */
#include "backend/WebAnswers.h"

#include <map>
#include <nlohmann/json.hpp>

namespace backend {
namespace {
std::multimap<std::string_view, WebAnswers::Function>& ByPath() {
  // Made on first use, because tables in other files may be constructed before this file's own
  // statics.
  static std::multimap<std::string_view, WebAnswers::Function> all;
  return all;
}
}  // namespace

WebAnswers::WebAnswers(std::initializer_list<std::pair<std::string_view, Function>> answers) {
  ByPath().insert(answers.begin(), answers.end());
}

void WebAnswers::Check() {
  for (const auto& [path, function] : ByPath())
    if (ByPath().count(path) > 1) throw std::logic_error("two answers to " + std::string(path));
}

WebAnswers::Function WebAnswers::Find(std::string_view path) {
  while (!path.empty()) {
    if (const auto found = ByPath().find(path); found != ByPath().end()) return found->second;
    if (path.back() == '/') path.remove_suffix(1);
    // "/a/b" becomes "/a/", then "/", and at last empty, which ends the search.
    path = path.substr(0, path.rfind('/') + 1);
  }
  return nullptr;
}

WebReply StatusReply(int status, std::string_view message) {
  return {.body = nlohmann::ordered_json{{"status", status}, {"message", message}}.dump()};
}

}  // namespace backend
