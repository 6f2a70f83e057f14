/*
 * Keeps comments on games, with their answers and likes, in the store. Listing, counting or
 * posting for a game goes through Begin first, which fills an empty game with invented comments by
 * the animals. Reads share Select and writes share Add. A posted comment also starts a timer on
 * the loop, after which an animal answers it through a Comments object of its own.
 */
#include "backend/Comments.h"

#include <algorithm>

#include "backend/Loop.h"
#include "backend/MessageAnswers.h"
#include "backend/Notices.h"

namespace backend {
namespace {

// What the animals say, whichever game it is.
constexpr const char* kChinese[] = {
    "第一局手忙脚乱，第五局就顺了",
    "地铁上玩一局，刚好三站",
    "别急着点，先看一眼整个画面",
    "昨天卡住的那关，今天一次就过了",
    "和我妈比赛，又输了",
    "音效好舒服，戴着耳机玩更好",
    "难度升得刚刚好，总想再来一局",
    "有人和我一样，越到最后越紧张吗？",
    "慢慢来反而分数更高",
    "玩了一个星期，确实快了一点",
    "新纪录！请大家随便夸",
    "后面几关真的要动脑子",
    "困的时候玩一局就醒了",
    "我的办法是念出声来，很管用",
    "差一点点就满分，好可惜",
    "教程很清楚，一看就会",
    "适合睡前玩，不吵",
    "眼睛比手快，手跟不上",
    "第一次进前十，截图留念",
    "颜色真好看",
    "连对十个的感觉太好了",
    "建议早上玩，脑子最清楚",
    "本来只想玩一局的",
    "越玩越觉得自己还能再快一点",
};
constexpr const char* kEnglish[] = {
    "Five rounds in, and it finally clicked",
    "One round fits my coffee break exactly",
    "Look at everything first, then tap. Trust me",
    "Yesterday's wall was today's first try",
    "My daughter beats me every single time",
    "Better with headphones",
    "The levels get harder at just the right speed",
    "Anyone else hold their breath for the last ten seconds?",
    "I score more when I slow down",
    "A week of this and I really am quicker",
    "New record! Compliments welcome",
    "The later levels make you think",
    "Wakes me up better than tea",
    "Saying it out loud helps a lot",
    "One mistake away from perfect. Argh",
    "The tutorial takes ten seconds and tells you everything",
    "Quiet enough to play in bed",
    "My eyes are faster than my thumbs",
    "Top ten for the first time",
    "Lovely colours",
    "Ten in a row feels great",
    "Mornings are best for this one",
    "I only wanted to play one round",
    "I'm sure I can still be a little faster",
};
constexpr const char* kChineseAnswers[] = {"哈哈，我也是",   "学到了，今晚试试", "同感",
                                           "加油，你可以的", "这一点我也发现了", "厉害！",
                                           "一起练吧",       "谢谢，真的有用"};
constexpr const char* kEnglishAnswers[] = {"Same here",
                                           "Trying that tonight",
                                           "So true",
                                           "You've got this",
                                           "I noticed that, too",
                                           "Impressive!",
                                           "Let's train together",
                                           "Thanks, that works"};

// Both lists must have the same length N, or the template doesn't match. The remainder lets
// callers pass numbers past the end: of 24 lines, number 26 gives index 2.
template <size_t N>
std::string Line(int64_t user, const char* const (&chinese)[N], const char* const (&english)[N],
                 int number) {
  const size_t index = static_cast<size_t>(number) % N;
  return People::SpeaksEnglish(user) ? english[index] : chinese[index];
}

}  // namespace

Comments::Comments(Server& server) : server_(server) {
  // The likes column holds only the invented starting number. Likes by users are rows of
  // comment_likes, whose primary key allows one for each user and comment.
  server_.store.Run(
      "CREATE TABLE IF NOT EXISTS comments (id INTEGER PRIMARY KEY, game INTEGER, parent INTEGER,"
      " answered INTEGER, user INTEGER, text TEXT, likes INTEGER)");
  server_.store.Run("CREATE INDEX IF NOT EXISTS comments_of ON comments (game, parent)");
  server_.store.Run(
      "CREATE TABLE IF NOT EXISTS comment_likes (user INTEGER, comment INTEGER,"
      " PRIMARY KEY (user, comment)) WITHOUT ROWID");
}

// The condition in rest becomes part of the SQL as it stands, so it must be fixed text with a ?
// for each value. Likes are the starting number plus the rows in comment_likes: 15 and 2 make 17.
// Fields are read by column position, so the SELECT list and the code below must change together.
std::vector<Comments::Comment> Comments::Select(const std::string& rest, const Store::Row& values) {
  std::vector<Comment> found;
  const auto rows = server_.store.Run(
      "SELECT id, game, parent, answered, user, text,"
      " likes + (SELECT count(*) FROM comment_likes WHERE comment = id),"
      " (SELECT count(*) FROM comments AS each WHERE each.parent = comments.id)"
      " FROM comments WHERE " +
          rest,
      values);
  for (const auto& row : rows) {
    const auto number = [&](size_t column) {
      return static_cast<int>(std::get<int64_t>(row[column]));
    };
    found.push_back({.id = number(0),
                     .game = number(1),
                     .parent = number(2),
                     .answered = number(3),
                     .user = std::get<int64_t>(row[4]),
                     .text = std::get<std::string>(row[5]),
                     .likes = number(6),
                     .replies = number(7)});
  }
  return found;
}

// Two pages and a bit, with a few answers.
void Comments::Begin(int game) {
  if (game < 1 || game > 10000) throw Refusal{wire::ERROR_PARAM};
  // A single comment counts as filled. So this must run before a user's first comment is added, or
  // the game would never get its invented ones.
  if (!server_.store.Run("SELECT 1 FROM comments WHERE game = ? LIMIT 1", {game}).empty()) return;
  constexpr int kComments = 45, kStep = 7;
  const auto& people = People::All();
  const int count = static_cast<int>(people.size());
  const auto who = [&](int number) {
    return people[static_cast<size_t>((game * 17 + number * kStep) % count)];
  };
  for (int i = 0; i < kComments; ++i) {
    // Add, unlike Post, sets no animal to answer. Where i % 3 is 0 a comment starts without likes;
    // for game 1, i = 2 gives (31 + 52) % 29 * 2 = 50.
    const int id = Add({.game = game,
                        .user = who(i),
                        .text = Line(who(i), kChinese, kEnglish, game * 5 + i / 2),
                        .likes = (game * 31 + i * i * 13) % 29 * (i % 3)});
    int last = 0;
    // The limit runs from -1 to 2, so of four comments in a row two get no answer, one gets one
    // and one gets two. The second answer refers to the first through last.
    for (int j = 0; j < (game + i) % 4 - 1; ++j) {
      const int64_t user = who(i + 11 + j);
      last = Add({.game = game,
                  .parent = id,
                  .answered = last,
                  .user = user,
                  .text = Line(user, kChineseAnswers, kEnglishAnswers, game + i + j),
                  .likes = (i + j) % 3});
    }
  }
}

int Comments::Add(const Comment& comment) {
  const auto rows = server_.store.Run(
      "INSERT INTO comments (game, parent, answered, user, text, likes) VALUES (?, ?, ?, ?, ?, ?)"
      " RETURNING id",
      {int64_t{comment.game}, int64_t{comment.parent}, int64_t{comment.answered}, comment.user,
       comment.text, int64_t{comment.likes}});
  return static_cast<int>(std::get<int64_t>(rows[0][0]));
}

// Leaves out the answers, as OfGame does, so that the number fits its pages.
int Comments::CountOf(int game) {
  Begin(game);
  const auto rows =
      server_.store.Run("SELECT count(*) FROM comments WHERE game = ? AND parent = 0", {game});
  return static_cast<int>(std::get<int64_t>(rows[0][0]));
}

std::vector<Comments::Comment> Comments::OfGame(int game, int page, int size) {
  Begin(game);
  // With a size of 20, page 3 skips 40 comments and begins with the 41st newest.
  return Select("game = ? AND parent = 0 ORDER BY id DESC LIMIT ? OFFSET ?",
                {game, size, (page - 1) * size});
}

std::vector<Comments::Comment> Comments::RepliesTo(int comment, int page, int size) {
  return Select("parent = ? ORDER BY id DESC LIMIT ? OFFSET ?", {comment, size, (page - 1) * size});
}

std::optional<Comments::Comment> Comments::Find(int id) {
  const auto found = Select("id = ?", {id});
  if (found.empty()) return std::nullopt;
  return found[0];
}

int Comments::Post(int64_t user, int game, const std::string& text) {
  Begin(game);
  const int id = Add({.game = game, .user = user, .text = text});
  AnswerLater(id);
  return id;
}

// Answers stay one level deep. If comment 50 has the answer 60, an answer to 60 gets parent 50 and
// answered 60, while one to 50 itself gets answered 0. Nobody is told of their own answers, nor
// are animals told; the notice carries the id of the comment at the top.
int Comments::Reply(int64_t user, const Comment& to, const std::string& text) {
  const int comment = to.parent ? to.parent : to.id;
  const int id = Add({.game = to.game,
                      .parent = comment,
                      .answered = to.parent ? to.id : 0,
                      .user = user,
                      .text = text});
  // "… has answered you".
  if (to.user != user && !People::Has(to.user))
    Notify(server_, to.user,
           {.type = wire::SYSTEM_MESSAGE_COMMENT_REPLY,
            .from = user,
            .textId = "comments.answered",
            .record = comment});
  return id;
}

// The timer keeps the server and the id, not this object, which may be gone by then. The comment
// is looked up again when the time comes. Reply starts no timer, so an animal's answer doesn't
// call forth another.
void Comments::AnswerLater(int id) {
  constexpr double kThinking = 6;
  server_.loop.After(kThinking, [&server = server_, id] {
    Comments comments(server);
    const auto comment = comments.Find(id);
    if (!comment) return;
    const auto& people = People::All();
    const int64_t user = people[static_cast<size_t>(id) % people.size()];
    comments.Reply(user, *comment, Line(user, kChineseAnswers, kEnglishAnswers, id));
  });
}

bool Comments::IsLiked(int64_t user, int id) {
  return !server_.store
              .Run("SELECT 1 FROM comment_likes WHERE user = ? AND comment = ?", {user, id})
              .empty();
}

// Either call can be repeated: the primary key makes a second like do nothing, and taking back one
// that isn't there deletes nothing.
void Comments::Like(int64_t user, int id, bool isLiked) {
  if (isLiked)
    server_.store.Run("INSERT OR IGNORE INTO comment_likes VALUES (?, ?)", {user, id});
  else
    server_.store.Run("DELETE FROM comment_likes WHERE user = ? AND comment = ?", {user, id});
}

}  // namespace backend
