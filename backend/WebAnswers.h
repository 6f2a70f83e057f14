#pragma once
#include <initializer_list>
#include <string_view>
#include <utility>

#include "backend/Server.h"
#include "backend/WebRequest.h"

namespace backend {

// Which function answers which HTTP path; a path that ends in "/" stands for all below it. Each
// file in `answers/` has a table of its own, and they are found by being there:
//
//   const WebAnswers table{{"/quellan/user/sendCode", SendCode}};
class WebAnswers {
 public:
  using Function = WebReply (*)(Server&, const WebRequest&);
  WebAnswers(std::initializer_list<std::pair<std::string_view, Function>> answers);
  // Null when nobody answers.
  static Function Find(std::string_view path);
  // Throws when two functions answer the same path.
  static void Check();
};

// The form of most replies: a status, which is 1 when all went well, and a text or a text id.
WebReply StatusReply(int status, std::string_view message = {});

}  // namespace backend
