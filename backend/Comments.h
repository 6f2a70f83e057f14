#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/Server.h"
#include "net/protocol/social.pb.h"

namespace backend {

// What people say about the games, and what others answer. The animals have said something about
// each game, and one of them answers everybody who writes.
class Comments {
 public:
  explicit Comments(Server& server);

  struct Comment {
    int id = 0, game = 0;
    int parent = 0;    // the comment that it answers; 0 for one about the game
    int answered = 0;  // the other answer that it means, if any
    int64_t user = 0;
    std::string text;
    int likes = 0, replies = 0;
  };
  int CountOf(int game);
  // The newest first, `size` on each page, the first one being 1.
  std::vector<Comment> OfGame(int game, int page, int size);
  std::vector<Comment> RepliesTo(int comment, int page, int size);
  // Also an answer.
  std::optional<Comment> Find(int id);
  int Post(int64_t user, int game, const std::string& text);
  // To a comment or to another answer. Whoever wrote that is told.
  int Reply(int64_t user, const Comment& to, const std::string& text);

  bool IsLiked(int64_t user, int id);
  void Like(int64_t user, int id, bool isLiked);

 private:
  std::vector<Comment> Select(const std::string& rest, const Store::Row& values);
  int Add(const Comment& comment);
  void Begin(int game);
  void AnswerLater(int id);

  Server& server_;
};

}  // namespace backend
