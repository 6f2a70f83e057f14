/*
 * Runs the warm-up games, one at a time, and keeps their latest results. OpenGame starts the
 * routine Play, which asks the server about the tutorial, shows it if needed, starts the game
 * through GameStart and waits for its end. GameOver, called by an event, stores the score and sets
 * isOver_, on which that wait depends. Connect has to run before the first play, since it
 * subscribes to the event and registers the type names.
 */
#include "eval/games/EvalGameManager.h"

#include <array>

#include "eval/deep/DeepEvaluationManager.h"
#include "foundation/BundleManager.h"
#include "game/GameConfig.h"
#include "game/play/SingleGameManager.h"
#include "game/teaching/GameTeachingNode.h"
#include "net/MessageProcessor.h"
#include "net/protocol/games.pb.h"
#include "share/RuntimeTool.h"
#include "ui/LoadingPnl.h"
#include "ui/NodeManager.h"
#include "ui/TipManager.h"

EXPOSE(EvalGameManager, Instance, OpenGame, GameStart, Play)
EXPOSE_RECORD(EvalGame3Node, OpenGame)
EXPOSE_RECORD(EvalGame5Node, OpenGame)
EXPOSE_RECORD(EvalGame6Node, OpenGame)
EXPOSE_RECORD(EvalGame9Node, OpenGame)

namespace {

// What these tables call the points, and what all others do.
constexpr std::pair<const char*, const char*> kPoints[] = {{"RightScore", "ClickRightScore"},
                                                           {"ClickCorrectScore", "ClickRightScore"},
                                                           {"ClickCorrentScore", "ClickRightScore"},
                                                           {"WrongScore", "ClickWrongScore"},
                                                           {"ClickErrorScore", "ClickWrongScore"}};

// The parts of these plays are those of all others, and can be found by the names that they have
// here.
constexpr struct {
  // A type is looked up by its common name and room, then registered once more under the name used
  // here.
  const char *here, *everywhere, *room;
} kNames[] = {{"EvalGameBaseNode", "SingleGameRootNode", ""},
              {"EvalGameCPDataModel", "GameCheckPointDataModel", ""},
              {"EvalGamePlayerInfo", "SingleGamePlayer", ""},
              {"EvalGameTop", "GameTop", ""},
              {"EvalGameTopBaseOption", "TopBaseOption", ""},
              {"EvalGameSingleTop", "SingleGameDataPnl", ""},
              {"EvalGameResult", "GameResult", ""},
              {"EvalGameMap", "CellBoard", ""},
              {"EvalGame3Item", "Game3Item", "game3"},
              {"EvalGame3Timer", "Game3Timer", "game3"},
              {"EvalGame3CPDataModel", "Game3CheckPointDataModel", "game3"},
              {"EvalGame5Item", "Game5Item", "game5"},
              {"EvalGame5CPModel", "Game5CheckPointDataModel", "game5"},
              {"DSCtrl", "DSContrl", "game6"}};

constexpr double kSeen = 1;  // the end of a game

}  // namespace

void EvalGameManager::Connect() {
  // Being static, the copies are made once and live on after this call.
  static std::array<TypeInfo, std::size(kNames)> types = [] {
    std::array<TypeInfo, std::size(kNames)> made{};
    for (size_t i = 0; i < made.size(); ++i) {
      // The result is used at once, so the common types have to be registered before Connect runs.
      const TypeInfo* type = TypeInfo::ByName(kNames[i].everywhere, kNames[i].room);
      made[i] = *type;
      made[i].name = kNames[i].here;
    }
    return made;
  }();
  for (const TypeInfo& type : types) TypeInfo::Register(type);
  // The scores belong to whoever is signed in and mustn't be shown to the next user.
  RuntimeTool::forgetUser.Add(&Instance(), [](bool) { Instance().scores.clear(); });
  GameEvents::evaluationGameOver.Add(&Instance(), &EvalGameManager::GameOver);
}

std::unique_ptr<GameConfig> EvalGameManager::SetGameConfig(int gameId, int level,
                                                           const JsonData& levels,
                                                           const JsonData& rounds) {
  // What a warm-up never needs.
  const auto complete = [](JsonData row, std::initializer_list<const char*> columns) {
    // A missing column becomes an empty text, while one that is there keeps its value. The row is
    // a copy, so the table passed in stays unchanged.
    for (const char* column : columns)
      if (!row.Has(column)) row.Set(column, "");
    return row;
  };
  JsonData steps = JsonData::NewArray(), played = JsonData::NewArray();
  for (const JsonData& row : levels)
    steps.Add(complete(row, {"ErrorTimes", "SurplusErrorToScore", "TimerStartScore"}));
  for (const JsonData& row : rounds) {
    JsonData round = complete(row, {"PassCorrectScore", "EndTime", "UpScore"});
    // The points are added under the common name and the old column stays: a RightScore of 5 also
    // becomes a ClickRightScore of 5. Should a row have two names for the same points, the later
    // one in kPoints wins.
    for (const auto& [here, everywhere] : kPoints)
      if (row.Has(here)) round.Set(everywhere, row[here]);
    played.Add(std::move(round));
  }
  return GameConfig::FromTables(gameId, level, WarmUpRow(), steps, played);
}

bool EvalGameManager::GameStart(int gameId, int level) {
  HOTFIX_STATIC_RESULT(gameId, level);
  const std::string game = std::to_string(gameId);
  const std::string folder = "UIResources/Page/DeepEvaluationPage/EvalGame" + game + "Node";
  const auto table = [&](const char* kind) {
    // For game 9 this reads "Game9Config" and "Game9PassConfig" from the folder of EvalGame9Node.
    return BundleManager::Instance().GetCommonJsonData("Game" + game + kind, folder);
  };
  return SingleGameManager::Instance().StartGame(
      SetGameConfig(gameId, level, table("Config"), table("PassConfig")));
}

void EvalGameManager::OpenGame(int gameId, int level) {
  HOTFIX(gameId, level);
  // The routine runs from the first request until the game is closed, so further taps in that time
  // do nothing.
  if (!playing_.IsRunning()) playing_ = Start(Play(gameId, level));
}

// Who leaves its page before the game has begun has left the game, too.
Routine EvalGameManager::Play(int gameId, int level) {
  HOTFIX_ROUTINE(gameId, level);
  const Ref<Node> page = NodeManager::GetLastNode(false);
  if (!page) co_return;
  // After the tutorial the server knows it as seen, unless the user has left.
  for (bool hasAsked = false;; hasAsked = true) {
    // Emptied for each round, so that after the wait an empty value means that no usable answer
    // came, not that an old one is still there.
    hasGuide_.reset();
    wire::RequestGameDetail_C2S request;
    request.set_game_id(gameId);
    // It may come when this routine is long over.
    const Pending answer = Request<wire::RequestGameDetail_S2C>(
        page.Get(), request,
        [this](const wire::RequestGameDetail_S2C& detail) { hasGuide_ = detail.has_guide(); });
    LoadingPnl::WaitFor(answer);
    // This waits for the end of the request, whether it succeeded or not; hasGuide_ tells which.
    co_await Until([answer] { return answer.IsOver(); });
    // The page may have gone or begun to close during the wait, and then no game must open over
    // whatever is shown now.
    if (!page || page->IsClosing()) co_return;
    if (!hasGuide_) {
      TipManager::Toast("150500340");
      co_return;
    }
    if (*hasGuide_) break;
    // At most two requests are made: if the tutorial still counts as unseen after it was shown,
    // the play is given up.
    if (hasAsked) co_return;
    GameTeachingNode::OpenGameTeaching(gameId, wire::CHALLENGE, wire::GAME_TYPE_NORMAL, false);
    co_await Until([] { return !GameTeachingNode::gameTeachingNode; });
  }

  // The play before has left this true. It is reset before the start, or the wait below would end
  // at once.
  isOver_ = false;
  if (!GameStart(gameId, level)) co_return;
  SingleGameManager& manager = SingleGameManager::Instance();
  // There are two ways out: the game was evaluated, or it is gone because somebody left it. In the
  // second case there is nothing to announce and no game to close.
  co_await Until([this, &manager] { return isOver_ || !manager.currentGame; });
  if (!isOver_) co_return;
  TipManager::CloseTipByType(TipType::ChooseTip);  // the clock may end all while it is asked
  TipManager::Toast("460400075");
  // The finished game stays in view for this second, together with the message, before both are
  // closed.
  co_await RealSeconds(kSeen);
  TipManager::CloseTipByType(TipType::SimpleTip);
  manager.GameExit(false);
}

void EvalGameManager::GameOver(const GameEvents::Evaluated& result) {
  // The event also comes for games within the evaluation itself; those must not change the warm-up
  // scores.
  if (DeepEvaluationManager::IsInEvaluation) return;
  isOver_ = true;
  // Fractions are dropped, so 149.9 is kept as 149. A later play replaces the one before, even if
  // it went worse.
  scores[result.gameId] = {static_cast<int>(result.score), static_cast<int>(result.levelUpScore)};
  // Told only after the score is stored, since the listeners read it from the map.
  changed();
}
