// The daily articles: one each day, then again from the first. Their words are texts of the app.
#include <algorithm>

#include "backend/Days.h"
#include "backend/MessageAnswers.h"
#include "engine/services/Files.h"
#include "net/protocol/training.pb.h"

namespace backend {
namespace {

// Its name, what it belongs to, and the games that its two pictures lead to; 0: none.
struct Source {
  const char *name, *tag;
  int games[2];
};
// An article's place here is its number, under which the tables keep what was read and kept. New
// ones belong at the end, since moving others would turn a user's articles into different ones.
// Any change of the count also shifts the days, as they are taken modulo kCount.
constexpr Source kArticles[] = {
    {"spotlight", "ability.focus", {0, 2}}, {"phone", "ability.focus", {0, 0}},
    {"four", "ability.memory", {0, 5}},     {"chunks", "ability.memory", {0, 0}},
    {"recall", "ability.memory", {0, 7}},   {"breaks", "ability.memory", {0, 0}},
    {"places", "ability.memory", {0, 10}},  {"names", "ability.memory", {0, 0}},
    {"sleep", "ability.memory", {0, 0}},    {"clock", "ability.reaction", {0, 0}},
    {"nap", "ability.reaction", {0, 0}},    {"move", "ability.spatial", {0, 0}},
    {"music", "ability.focus", {0, 0}},     {"practice", "ability.reasoning", {11, 0}}};
constexpr int kCount = std::size(kArticles), kParagraphs = 5;

std::string AddressOf(Call& call, const std::string& file) {
  return call.server.store.address + "/storage/ryka/article/" + file;
}
std::string PictureOf(Call& call, const std::string& name) {
  return AddressOf(call, name + ".png");
}

// The item carries the name of a text, such as article.nap.1, and not its words.
void AddText(wire::Article& article, const std::string& id) {
  wire::ArticleContentItem& item = *article.add_items();
  item.set_type(wire::ARTICLE_TYPE_TEXT);
  item.set_data(id);
}

// Two articles have one, where it was made.
void AddFilm(Call& call, wire::Article& article, const std::string& name) {
  const std::string file = name + ".mp4";
  if (!engine::Files::Exists(call.server.MediaFolder() + "/ryka/article/" + file)) return;
  wire::ArticleContentItem& item = *article.add_items();
  item.set_type(wire::ARTICLE_TYPE_VIDEO);
  item.set_data(AddressOf(call, file));
}

// What each user has read and kept, the newest last.
void Prepare(Store& store) {
  // Adding a pair that exists replaces its row, and the new one gets the highest number. So
  // reading or keeping something again moves it to the front of the list without a duplicate. Each
  // answer that queries these tables calls this first; where they exist it changes nothing.
  for (const std::string table : {"articles_read", "articles_kept"})
    store.Run("CREATE TABLE IF NOT EXISTS " + table +
              " (number INTEGER PRIMARY KEY, user INTEGER, article INTEGER,"
              " UNIQUE (user, article) ON CONFLICT REPLACE)");
}

// Numbers begin at 1.
wire::Article Head(Call& call, int id) {
  // The number must be from 1 to kCount, as it leads straight into the list.
  const Source& source = kArticles[id - 1];
  const std::string text = std::string("article.") + source.name;
  Store& store = call.server.store;
  Prepare(store);
  // The last day on which it was that of the day; the app shows that as a date.
  const int today = World::Today(), day = today - (today - (id - 1) + kCount) % kCount;
  // The tables hold a user and an article only once together, so this counts readers and not
  // readings.
  const auto readers =
      store.Run("SELECT count(*) FROM articles_read WHERE article = ?", {int64_t{id}});
  wire::Article article;
  article.set_id(id);
  article.set_title(text + ".title");
  article.set_sub_title(text + ".sub");
  article.add_tags(source.tag);
  article.set_icon(PictureOf(call, source.name));
  // A fixed start for each article, plus its real readers: number 3 begins at 900 + 1713 % 1700 =
  // 913.
  article.set_review_count(900 + id * 571 % 1700 + std::get<int64_t>(readers[0][0]));
  article.set_create_time(day * kDay - kChina);
  article.set_recommend(day == today);
  article.set_is_collection(!store
                                 .Run("SELECT 1 FROM articles_kept WHERE user = ? AND article = ?",
                                      {call.user, int64_t{id}})
                                 .empty());
  return article;
}

wire::RequestArticleDetail_S2C GetArticle(Call& call,
                                          const wire::RequestArticleDetail_C2S& request) {
  const int id = request.id();
  // Refused before anything is stored, so that no number outside the list gets among the read ones
  // here.
  if (id < 1 || id > kCount) throw Refusal{wire::ERROR_PARAM};
  Prepare(call.server.store);
  // Stored before Head counts the readers, so that this user is already among them.
  call.server.store.Run("INSERT INTO articles_read (user, article) VALUES (?, ?)",
                        {call.user, int64_t{id}});
  wire::RequestArticleDetail_S2C reply;
  wire::Article& article = *reply.mutable_article() = Head(call, id);
  const Source& source = kArticles[id - 1];
  const std::string name = source.name, text = "article." + name + ".";
  // The order is text 1, picture, text 2, film if there is one, text 3, picture, texts 4 and 5,
  // and at last the one to try.
  for (int i = 1; i <= kParagraphs; ++i) {
    AddText(article, text + std::to_string(i));
    if (i == 2) AddFilm(call, article, name);
    // After the first one and the third.
    if (i != 1 && i != 3) continue;
    // Paragraph 1 gives picture 0 and paragraph 3 gives picture 1. For spotlight the first has no
    // game and shows spotlight1.png; the second leads to game 2 and has the cover, spotlight.png.
    const int picture = i / 2, game = source.games[picture];
    wire::ArticleContentItem& item = *article.add_items();
    item.set_type(wire::ARTICLE_TYPE_IMAGE);
    // A game is shown by the app itself, or by the cover where that doesn't know it.
    item.set_data(PictureOf(call, game ? name : name + std::to_string(picture + 1)));
    if (!game) continue;
    item.mutable_schema_item()->set_schema(wire::SCHEMA_GAME);
    item.mutable_schema_item()->set_param(std::to_string(game));
  }
  AddText(article, text + "try");
  return reply;
}

// Today's and those of the two days before.
wire::RequestFindPageInfo_S2C GetDiscoverPage(Call& call, const wire::RequestFindPageInfo_C2S&) {
  constexpr int kShown = 3;
  wire::RequestFindPageInfo_S2C reply;
  reply.set_status(wire::ACTIVE_STATUS_UN_PLAYING);
  // This must stay in step with the day that Head works out: on day 20000 it gives 9, 8 and 7, and
  // only the first is recommended.
  for (int i = 0; i < kShown; ++i)
    *reply.add_article() = Head(call, (World::Today() - i) % kCount + 1);
  call.Complete(reply);
  return reply;
}

// ---- The user's own lists, the newest first

template <class Reply, class Request>
Reply GetPage(Call& call, const Request& request, const std::string& table) {
  Prepare(call.server.store);
  // Asking for none, or for less, still gives one entry; SQLite would take a negative limit as no
  // limit.
  const int size = std::max(1, request.page_count());
  Reply reply;
  reply.set_page(request.page());
  // Pages begin at 1, so page 3 of 10 entries skips 20. The row numbers give the order, as a newer
  // entry has a higher one.
  for (const auto& row : call.server.store.Run(
           "SELECT article FROM " + table + " WHERE user = ? ORDER BY number DESC LIMIT ? OFFSET ?",
           {call.user, int64_t{size}, int64_t{(request.page() - 1) * size}}))
    *reply.add_article() = Head(call, static_cast<int>(std::get<int64_t>(row[0])));
  return reply;
}
wire::RequestArticleDetailHistory_S2C GetRead(
    Call& call, const wire::RequestArticleDetailHistory_C2S& request) {
  return GetPage<wire::RequestArticleDetailHistory_S2C>(call, request, "articles_read");
}
wire::RequestArticleDetailCollection_S2C GetKept(
    Call& call, const wire::RequestArticleDetailCollection_C2S& request) {
  return GetPage<wire::RequestArticleDetailCollection_S2C>(call, request, "articles_kept");
}

void Keep(Call& call, const wire::RequestArticleDetailCollectionOption_C2S& request) {
  // Both statements take the user and then the article, so one list of values serves either.
  // Taking away what wasn't kept changes nothing.
  Prepare(call.server.store);
  call.server.store.Run(request.is_collection()
                            ? "INSERT INTO articles_kept (user, article) VALUES (?, ?)"
                            : "DELETE FROM articles_kept WHERE user = ? AND article = ?",
                        {call.user, int64_t{request.id()}});
}

const MessageAnswers articlesAnswers{GetArticle, GetDiscoverPage, GetRead, GetKept, Keep};
}  // namespace
}  // namespace backend
