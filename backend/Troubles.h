#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace backend {

// One way to misbehave, and for which requests.
struct Trouble {
  enum What {
    Late,     // the answer comes `seconds` later
    Lost,     // the request is carried out, its answer never comes
    Cut,      // the connection ends in the middle of the answer
    Close,    // the connection ends instead of an answer; nothing is carried out
    Error,    // nothing is carried out; the answer is `code`: an HTTP status, or an error code
    Refuse,   // the same on the socket, as the shared result that names the request
    Damaged,  // one byte of the answer is wrong
  };
  What what = Late;
  std::string at;  // a part of the HTTP path, or a message id by number or name; empty: every one
  int times = 1;   // for how many requests; 0: until told otherwise
  double seconds = 3;
  int code = 0;
};

// The troubles that still wait for their requests.
class Troubles {
 public:
  void Add(Trouble trouble) { waiting_.push_back(std::move(trouble)); }
  void Clear() { waiting_.clear(); }
  std::optional<Trouble> TakeForPath(std::string_view path);
  std::optional<Trouble> TakeForMessage(int id, std::string_view name);

 private:
  template <class Match>
  std::optional<Trouble> Take(Match match);
  std::vector<Trouble> waiting_;
};

}  // namespace backend
