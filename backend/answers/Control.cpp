// Steers a running back end: `/control?do=late&at=10010&seconds=5`. The driver uses it with a back
// end that runs elsewhere; in one process `Backend` has the same as methods.
#include <google/protobuf/util/json_util.h>

#include <charconv>

#include "backend/GameServer.h"
#include "backend/Loop.h"
#include "backend/Messages.h"
#include "backend/Plans.h"
#include "backend/WebAnswers.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {
// Somebody who has been here before: nothing asks or explains itself to them.
int64_t AddExperiencedUser(Server& server) {
  Accounts& accounts = server.accounts;
  // The first free number from here on: the first user gets the one ending in 01, the next the one
  // ending in 02. Repeated calls thus make new users.
  int64_t phone = 13'900'000'001;
  while (accounts.FindPhone(std::to_string(phone))) ++phone;
  const int64_t user = accounts.AddWithPhone(std::to_string(phone));
  wire::UserInfo info = accounts.Info(user);
  info.set_sex(wire::FEMALE);
  info.set_birthday(631'152'000'000);  // 1990
  info.set_survey(true);
  accounts.SaveInfo(user, info);
  // Stored as if the user had finished every guide. The values of the enum may have gaps, hence
  // the check of each.
  wire::NoviceGuideFinish_C2S guides;
  for (int guide = 0; guide < wire::GuidEnum_ARRAYSIZE; ++guide)
    if (wire::GuidEnum_IsValid(guide)) guides.add_guid(static_cast<wire::GuidEnum>(guide));
  server.store.Save(user, guides);
  return user;
}

// Two plays a day until today, getting better: of one game, or of all in turn, and then in some
// more than in others.
void AddPlays(Server& server, int gameId, int days) {
  World& world = server.world;
  // Game 0 stands for all games.
  std::vector<int> games{gameId};
  if (!gameId) {
    games.clear();
    for (const Game& game : world.games.All()) games.push_back(game.id);
  }
  const auto count = static_cast<int>(games.size());
  for (const int64_t user : server.accounts.All()) {
    // Without any games `count` is 0, and the test keeps the divisions below from being reached.
    for (int i = 0; i < 2 * days && count; ++i) {
      // `turn` is the round through the games and `index` the game within it: with three games,
      // play 7 is the second game in round 2.
      const int turn = i / count, index = i % count;
      const Game& game = world.games.Of(games[static_cast<size_t>(index)]);
      // Two plays share a day, and the last two fall on today: for three days, plays 0 and 1 are
      // two days back and 4 and 5 are today.
      Play play{.user = user, .day = World::Today() - days + 1 + i / 2, .game = game.id};
      play.mode = turn % 2 ? wire::TRAINING : wire::CHALLENGE;
      int target = 500;
      if (!game.challenge.empty()) {
        // Talent depends on the place of the game: 1, 0.7, 0.4, 0.8 and so on, never below 0.4.
        // `learnt` grows to 1 at the last play, so the level can't pass the last index. At index
        // 1, half way through, with 11 levels: 0.7 * 0.5 * 10 = 3.5, so level index 3.
        const double talent = 1 - index * 3 % 7 / 10.0, learnt = (i + 1) / (2.0 * days);
        const double level = talent * learnt * static_cast<double>(game.challenge.size() - 1);
        play.level = game.challenge[static_cast<size_t>(level)].number;
        target = game.challenge[static_cast<size_t>(level)].target;
      }
      // Between 90 and 120 percent of the target in steps of 5, so some plays are lost: of 500, 95
      // percent is 475 and lost, 100 percent is 500 and won.
      play.score = target * (90 + (i * 3 + turn) % 7 * 5) / 100;
      play.seconds = 90;
      play.isWon = play.score >= target;
      play.share = Play::ShareOf(play.score, target);
      world.Add(play);
    }
  }
}

// So many games of everybody's plan of today are done.
void FinishPlans(Server& server, int count) {
  // The count runs on from one user to the next rather than starting afresh for each.
  for (const int64_t user : server.accounts.All())
    for (const auto& entry : Plans(server).Of(user, wire::DAILY)) {
      // Games done already are skipped before the count is touched, so they don't use it up.
      if (entry.isDone || count-- <= 0) continue;
      server.world.Add(
          {.user = user,
           .day = World::Today(),
           .game = entry.game,
           .mode = wire::TRAINING,
           .scheme = wire::DAILY,
           .level = server.world.NextLevel(user, server.world.games.Of(entry.game), wire::TRAINING),
           .score = 600,
           .seconds = 90,
           .isWon = true});
    }
}

WebReply Control(Server& server, const WebRequest& request) {
  const std::string& action = request["do"];
  // `from_chars` leaves its target alone when it can't read a number, so a missing or malformed
  // field gives the fallback. The fallback's type also decides what is read, which is why seconds
  // are given as 3.0 and not 3.
  const auto number = [&](const char* field, auto otherwise) {
    const std::string& text = request[field];
    std::from_chars(text.data(), text.data() + text.size(), otherwise);
    return otherwise;
  };
  constexpr std::pair<std::string_view, Trouble::What> troubles[] = {
      {"late", Trouble::Late},      {"lost", Trouble::Lost},   {"cut", Trouble::Cut},
      {"close", Trouble::Close},    {"error", Trouble::Error}, {"refuse", Trouble::Refuse},
      {"damaged", Trouble::Damaged}};
  for (const auto& [name, what] : troubles) {
    if (action != name) continue;
    // Has a value only if the parse succeeds, so it's read only then. The code may be given by
    // name or as a number.
    wire::ErrorCode named;
    const bool isNamed = wire::ErrorCode_Parse(request["code"], &named);
    server.troubles.Add({.what = what,
                         .at = request["at"],
                         .times = number("times", 1),
                         .seconds = number("seconds", 3.0),
                         .code = isNamed ? named : number("code", 0)});
    return StatusReply(1);
  }
  if (action == "user") {
    const std::string token = server.accounts.NewToken(AddExperiencedUser(server));
    return {.body = R"({"status":1,"data":{"token":")" + token + "\"}}"};
  }
  // Clears the troubles only; maintenance and an offered update stay until they are lifted by
  // their own actions.
  if (action == "behave") {
    server.troubles.Clear();
  } else if (action == "maintenance") {
    // On unless `on` is 0, so leaving the field out switches it on.
    server.maintenance = request["text"];
    if (request["on"] == "0") server.maintenance.reset();
  } else if (action == "update") {
    // Emptied first, so that a call without a version withdraws the offer.
    server.update.reset();
    if (!request["version"].empty()) {
      server.update = {.version = request["version"],
                       .isForced = request["forced"] == "1",
                       .notes = request["notes"]};
    }
  } else if (action == "plan") {
    FinishPlans(server, number("games", 100));
  } else if (action == "message") {
    // Of any type, to everybody.
    wire::SystemMessageDetail_S2C message;
    // Made an int, as `number` takes its type from the fallback and `from_chars` doesn't read
    // enums.
    const int type = number("type", int{wire::SYSTEM_MESSAGE});
    if (!wire::SystemMessageTypeEnum_IsValid(type)) return StatusReply(0, "no such type");
    message.mutable_system_message()->set_system_message_type(
        static_cast<wire::SystemMessageTypeEnum>(type));
    message.mutable_system_message()->set_title(request["title"]);
    wire::ArticleContentItem& block = *message.add_content();
    block.set_type(wire::ARTICLE_TYPE_TEXT);
    block.set_data(request["text"]);
    for (const int64_t user : server.accounts.All()) Messages(server).Post(user, message);
  } else if (action == "play") {
    AddPlays(server, number("game", 0), number("days", 1));
  } else if (action == "release") {
    // Tests in one process change the files themselves.
    server.newerBundles.insert(request["at"]);
  } else if (action == "unreachable") {
    // Nobody could ask it to come back.
    server.loop.After(number("seconds", 10.0), [&server] { server.SetReachable(true); });
    // Left to the loop instead of done on the spot, which would shut the server before this
    // request has returned its status.
    server.loop.Post([&server] { server.SetReachable(false); });
  } else if (action == "push") {
    wire::Msg_S2C message;
    // The JSON must describe the whole envelope, not just the message inside it. A field the
    // schema doesn't know is an error, and its text goes back to the caller.
    const auto read = google::protobuf::util::JsonStringToMessage(request["message"], &message);
    if (!read.ok()) return StatusReply(0, read.ToString());
    server.game->Push(message);
  } else {
    return StatusReply(0, "no such action");
  }
  return StatusReply(1);
}

const WebAnswers controlAnswers{{"/control", Control}};
}  // namespace
}  // namespace backend
