/*
 * Starts and ends single games, and answers questions about them from the config tables. A play
 * asked of the server waits under its serialized request, and reaches `StartLoadGame` only while
 * that request is still awaited; test and evaluation games make up their own reply in `StartGame`.
 * Both ways end in `SingleGameRootNode::LoadGame`. The root node and `currentGame` tell whether a
 * game is open, and calls that need one do nothing without it. What the tables say about a game is
 * read through `GameRow`, where id 0 means the current one.
 */
#include "game/play/SingleGameManager.h"

#include "engine/services/Files.h"
#include "engine/services/Preferences.h"
#include "foundation/Bundle.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/ConstantUtils.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/LogUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/MultilingualText.h"
#include "foundation/device/Device.h"
#include "game/GameEvents.h"
#include "game/GameReadyDataModel.h"
#include "game/play/SingleGameRootNode.h"
#include "net/MessageProcessor.h"
#include "share/Ability.h"
#include "share/BadgeManager.h"
#include "share/RuntimeTool.h"
#include "share/ShareNode.h"
#include "ui/NodeManager.h"
#include "ui/TipManager.h"

EXPOSE(SingleGameManager, singleGameRootNode, currentGame, GameDateId, Init, Clear,
       RequestTestGameStart, RequestEvalGameStart, GameExit, GameReset, TimeUpGameOver, IsPlaying,
       DestroyAllGameSettleNode, GetGameJsonData, GetGameJsonDataByGameId, GetGameIds, GetGameName,
       GetGameIntroduce, GetGameBattleTittle, GetGameAbilityId, GetGameAbilityIDByGameId,
       GetGameAbilityByGameId, GetGameAbilityByGameType, GetGameAbilityIntroduceByGameType,
       GetGameTrainOption, GetGameTrainOptionImg, GetGameTheoryIntroduce, GetGradeByGradeId,
       GetGameIsShowBanner, GetGameIsSpeedReadType, GetGameIsMeditationType, GetGameShowSpecialRead,
       IsFirstPlayEnter, GetNeedCacheHint, RequestStartGame)

namespace {

// Many columns hold the id of a text and may be empty; that gives an empty text without a lookup.
std::string TextOf(const std::string& id) {
  return id.empty() ? std::string() : MultilingualManager::GetTextDescribeFromId(id);
}

}  // namespace

void SingleGameManager::OnWake() {
  GameEvents::faultRead.Add(this, [this] {
    DestroyAllGameSettleNode();  // the next play was asked for there
    GameExit(true);
  });
}

// `gameDisPlay` is where `GetGameIcon` looks for its sprites, so this belongs before the first
// icon is shown.
void SingleGameManager::Init() {
  HOTFIX();
  BundleManager& bundles = BundleManager::Instance();
  gameDisPlay = bundles.GetSpriteBundle(ConstantUtils::GameDisPlayBundleName, "CommonResources");
  gameCommon = bundles.GetSpriteBundle("gamecommon", "CommonResources");
}

// Forgets the game without destroying it. From then on `IsPlaying` is false, and `GameExit` and
// `GameReset` find nothing to act on.
void SingleGameManager::Clear() {
  HOTFIX();
  singleGameRootNode = nullptr;
  currentGame = nullptr;
}

void SingleGameManager::OnDestroy() { gameDisPlay = gameCommon = awaitedPictures_ = nullptr; }

// ---- Plays

Pending SingleGameManager::RequestStartGame(wire::GameMode gameMode, wire::GameType gameType,
                                            int gameId, int gameLevel) {
  HOTFIX_RESULT(gameMode, gameType, gameId, gameLevel);
  if (gameId < 1) LogUtils::LogError("目标游戏ID异常");
  // Only one play is awaited at a time: an earlier one must not open its game over this one.
  WithdrawPlay();
  wire::RequestStartGame_C2S request;
  request.set_game_id(gameId);
  request.set_game_mode(gameMode);
  request.set_game_level(gameLevel);
  request.set_game_type(gameType);
  request.set_is_test(false);
  const auto& ready = GameReadyDataModel::latest;
  // Without data from the page before, the play goes out as DAILY.
  request.set_train_id(ready ? ready->trainId : wire::DAILY);
  // The bytes of the request serve as the name of the play. Two requests for the same game, level,
  // mode, type and training are equal, so an answer to the first can serve the second.
  awaitedPlay_ = request.SerializeAsString();
  // While the server answers, the game's pictures are read.
  awaitedPictures_ =
      BundleManager::Instance().GetSpriteBundle("DefaultLoad", GameConfig::FolderOf(gameId));
  if (awaitedPictures_) awaitedPictures_->Prepare();
  // Both callbacks carry their own copy of the name, as `awaitedPlay_` may belong to another play
  // by the time they run.
  starting_ = Request<wire::RequestStartGame_S2C>(
      this, request,
      [this, play = awaitedPlay_, gameId](const wire::RequestStartGame_S2C& reply) {
        // After an error it may be the answer to an earlier request.
        if (reply.game_id() == gameId && EndWaiting(play)) StartLoadGame(reply);
      },
      [this, play = awaitedPlay_](const wire::CommonResult_S2C* refusal) {
        // An error that belongs to an earlier play must not throw away the pictures of the present
        // one.
        if (!EndWaiting(play)) return;
        awaitedPictures_ = nullptr;
        // Null stands for no answer from the server; a refusal shows no toast here.
        if (!refusal) TipManager::Toast("150500340");
      });
  return starting_;
}

// True at most once for each wait: the name is cleared, so a second answer to the same request no
// longer matches.
bool SingleGameManager::EndWaiting(const std::string& play) {
  if (play != awaitedPlay_) return false;
  awaitedPlay_.clear();
  return true;
}

void SingleGameManager::WithdrawPlay() {
  // With the name gone, callbacks still on their way fail in `EndWaiting` and start nothing.
  awaitedPlay_.clear();
  awaitedPictures_ = nullptr;
  // Once silence has ended it, a late answer still serves whoever asks for the same again.
  if (!starting_.IsOver()) starting_.Drop();
}

void SingleGameManager::StartLoadGame(const wire::RequestStartGame_S2C& reply) {
  const BundleRef pictures = std::exchange(awaitedPictures_, nullptr);  // until the game has them
  // Stays null for a relax game that isn't a meditation and for a mode whose row has no game.
  // `LoadGame` is called all the same, with the reply alone.
  std::unique_ptr<GameConfig> config;
  if (reply.game_type() == wire::GAME_TYPE_RELAX_GAME) {
    if (GetGameIsMeditationType(reply.game_id())) config = GameConfig::ForRest(reply.game_id());
  } else if (ModeRow(reply.game_mode()).hasGame) {
    config = std::make_unique<GameConfig>(reply.game_id(), reply.game_level(), reply.game_mode(),
                                          reply.game_type(), reply.train_id());
  }
  SingleGameRootNode::LoadGame(reply, std::move(config));
}

// Asks no server: `StartGame` goes straight to loading, always at level 1.
void SingleGameManager::RequestTestGameStart(int gameId) {
  HOTFIX(gameId);
  StartGame(std::make_unique<GameConfig>(gameId, 1, wire::TEST_GAME, wire::GAME_TYPE_NONE));
}

void SingleGameManager::RequestEvalGameStart(int gameId, int gameLevel) {
  HOTFIX(gameId, gameLevel);
  StartGame(std::make_unique<GameConfig>(gameId, gameLevel, wire::DEPTH_EVALUATION,
                                         wire::GAME_TYPE_DEPTH_EVALUATION));
}

// Fills in the reply that a server would have sent from the config, so that local games load like
// the others. Their record id is 0.
bool SingleGameManager::StartGame(std::unique_ptr<GameConfig> config) {
  // Refers into `config`, so it must be read before the move in the last line.
  const GameCommonConfig& common = config->commonConfig;
  wire::RequestStartGame_S2C start;
  start.set_record_id(0);
  start.set_game_id(common.gameId);
  start.set_game_level(common.gameLevel);
  start.set_game_mode(common.gameMode);
  start.set_game_type(common.gameType);
  return SingleGameRootNode::LoadGame(start, std::move(config));
}

void SingleGameManager::GameExit(bool isSendGameExit) {
  HOTFIX(isSendGameExit);
  // Comes before the check for an open game: a play may still be awaited while none is there, and
  // leaving must end that, too.
  WithdrawPlay();
  if (!singleGameRootNode || !currentGame) return;
  // Relax games are sorted out before their mode is looked up, and take the ordinary exit.
  if (!singleGameRootNode->IsRelaxGame &&
      ModeRow(singleGameRootNode->Common().gameMode).settler == GameModeRow::Settler::Evaluation)
    singleGameRootNode->GameExitInEvalMode();
  else
    singleGameRootNode->GameExit(isSendGameExit);
}

Pending SingleGameManager::GameReset() {
  HOTFIX_RESULT();
  // Without a game the caller gets an empty `Pending` instead of one to wait for.
  return singleGameRootNode && currentGame ? singleGameRootNode->GameReset() : Pending();
}

void SingleGameManager::TimeUpGameOver() {
  HOTFIX();
  if (singleGameRootNode) singleGameRootNode->GameRoundOver(false, true);
}

bool SingleGameManager::IsPlaying() const {
  // A game that is over doesn't count, even while it is still on the screen behind its result.
  return currentGame && singleGameRootNode &&
         singleGameRootNode->curGameState != SingleGameStatu::GameOver;
}

void SingleGameManager::DestroyAllGameSettleNode() {
  HOTFIX();
  if (Node* node = NodeManager::GetNode("GameSettleNode")) node->Host().Destroy();
}

// Fills the hooks through which other modules ask about the game. The lambdas capture nothing and
// look up the instance on each call, so they stay right from one game to the next.
void SingleGameManager::Connect() {
  RuntimeTool::gameRoot = []() -> SceneObject* {
    const auto& root = Instance().singleGameRootNode;
    return root ? &root->Host() : nullptr;
  };
  MessageProcessor::isUserBusy = [] { return Instance().IsPlaying(); };
  BadgeManager::isPlayAwaited = [] { return Instance().IsPlayAwaited(); };
  MultilingualText::gameSource = [](std::string_view id, std::string& text) {
    // False tells the caller that `text` was left as it was, since no game is there to supply it.
    if (!Instance().currentGame) return false;
    text = Instance().currentGame->GetLanguage(id);
    return true;
  };
  ShareNode::isSaveOffered = [] {
    const auto& root = Instance().singleGameRootNode;
    return Instance().currentGame && root && root->IsRelaxGame;
  };
}

// ---- Tables

JsonData SingleGameManager::GetGameJsonData(const std::string& jsonName) {
  return currentGame ? currentGame->GetJsonData(jsonName) : JsonData();
}

// Reads from the folder of the given game, which needn't be open; `GetGameJsonData` asks the
// running one.
JsonData SingleGameManager::GetGameJsonDataByGameId(const std::string& jsonName, int gameId) {
  return BundleManager::Instance().GetCommonJsonData(jsonName, GameConfig::FolderOf(gameId));
}

// Id 0 becomes the current game's. If none is open it stays 0, and the row may be missing, so
// callers that care test the result.
const JsonData& SingleGameManager::GameRow(int gameId) {
  if (!gameId && Instance().currentGame) gameId = Instance().currentGame->GameId();
  const std::string id = std::to_string(gameId);
  const JsonData& row =
      CommonConfigManager::GetCacheData(ConfigConstantUtils::GameConfig).FindRow(0, id);
  // Silent for 0, which is asked for outside of games as a matter of course, as `AbilityColor`
  // does.
  if (!row && gameId) Log::WarnOnce("GameConfig has no row for game " + id);
  return row;
}

std::vector<int> SingleGameManager::GetGameIds() {
  std::vector<int> ids;
  for (const JsonData& row : CommonConfigManager::GetCacheData(ConfigConstantUtils::GameConfig))
    ids.push_back(row.TryGetInt("GameID"));
  return ids;
}

std::string SingleGameManager::GetGameName(int gameId) {
  return TextOf(GameRow(gameId)["GameName"].Text());
}

std::string SingleGameManager::GetGameIntroduce(int gameId) {
  return TextOf(GameRow(gameId)["GameIntroduce"].Text());
}

// An empty reference if the table names no picture; `ShowPicture` relies on that to hide it.
SpriteRef SingleGameManager::GetGameIcon(int gameId) {
  const std::string& name = GameRow(gameId)["GameDisplaySpriteFileName"].Text();
  return name.empty() ? SpriteRef()
                      : BundleManager::Instance().GetSprite(name, Instance().gameDisPlay);
}

void SingleGameManager::ShowPicture(Image& tile, Image& picture, int gameId) {
  const Ability& ability = GetAbility(gameId);
  tile.SetColor(ability.boardTop);
  tile.SetGradient(ability.boardBottom, 180);
  const SpriteRef icon = GetGameIcon(gameId);
  // Set both ways, so that a tile used again for another game shows its picture again.
  picture.SetActive(static_cast<bool>(icon));
  picture.SetSprite(icon);
}

std::string SingleGameManager::GetGameBattleTittle() {
  std::string name = GetGameName();
  const auto& root = Instance().singleGameRootNode;
  // Only challenges show their level: a game named "Pairs" at level 7 becomes "Pairs Lv.7".
  if (root && !root->IsRelaxGame && root->Common().gameMode == wire::CHALLENGE)
    name += " Lv." + std::to_string(root->Common().gameLevel);
  return name;
}

std::string SingleGameManager::GetGameAbilityId(int gameId) {
  return GameRow(gameId)["GameAbilityMainType"].Text();
}

const Ability& SingleGameManager::GetAbility(int gameId) {
  // `atoi` makes 0 of an empty text, so a game without an ability asks for `Ability::Of(0)`.
  return Ability::Of(std::atoi(GetGameAbilityId(gameId).c_str()));
}

std::string SingleGameManager::GetGameAbilityByGameId(int gameId) {
  // Two steps: the game's row gives the ability's id, and the row of that id in the ability table
  // gives the name.
  return GetGameAbilityByGameType(GetGameAbilityId(gameId));
}

std::string SingleGameManager::GetGameAbilityByGameType(const std::string& brainType) {
  return TextOf(CommonConfigManager::GetCacheData(ConfigConstantUtils::GameAbilityConfig)
                    .FindRow(0, brainType)["GameName"]
                    .Text());
}

std::string SingleGameManager::GetGameAbilityIntroduceByGameType(const std::string& brainType) {
  return TextOf(CommonConfigManager::GetCacheData(ConfigConstantUtils::GameAbilityConfig)
                    .FindRow(0, brainType)["AbilityIntroduce"]
                    .Text());
}

// Gives the column as it stands, without looking up a text as the name and introduction do.
std::string SingleGameManager::GetGameTrainOption(int gameId) {
  return GameRow(gameId)["IncreaseAbility"].Text();
}

std::string SingleGameManager::GetGameTrainOptionImg(const std::string& abilityLanguageId) {
  // Searched by the second column (1), since the key is a language id and not the id of the row.
  const JsonData& row =
      CommonConfigManager::GetCacheData(ConfigConstantUtils::GameAbilityIconsConfig)
          .FindRow(1, abilityLanguageId);
  if (!row) LogUtils::Log("配表错误 表名：GameAbilityIconsConfig id:" + abilityLanguageId);
  return row["AbilityIcons"].Text();
}

std::string SingleGameManager::GetGameTheoryIntroduce(int gameId) {
  return TextOf(GameRow(gameId)["GameDescription"].Text());
}

std::string SingleGameManager::GetGradeByGradeId(int gradeId) {
  return TextOf(CommonConfigManager::GetCacheData(ConfigConstantUtils::GameGradeLanguageConfig)
                    .FindRow("GameGradeId", std::to_string(gradeId))["LanguageId"]
                    .Text());
}

bool SingleGameManager::GetGameIsShowBanner(int gameId) {
  return GameRow(gameId)["BannerNewGame"].Text() == "1";
}

bool SingleGameManager::GetGameIsSpeedReadType(int gameId) {
  return GameRow(gameId).TryGetInt("TrainType") == 1;
}

// Shares its column with `GetGameIsSpeedReadType`: 1 is speed reading and 2 meditation, so a game
// is never both.
bool SingleGameManager::GetGameIsMeditationType(int gameId) {
  return GameRow(gameId).TryGetInt("TrainType") == 2;
}

bool SingleGameManager::IsOnlyTutorial(int gameId) {
  return GameRow(gameId).TryGetInt("OnlyTutorial") == 1;
}

bool SingleGameManager::HasReadingLevels(int gameId) {
  return GameRow(gameId).TryGetInt("ReadingLevels") == 1;
}

bool SingleGameManager::GetGameShowSpecialRead(int gameId, bool isShowBaner) {
  HOTFIX_STATIC_RESULT(gameId, isShowBaner);
  if (GameRow(gameId).TryGetInt("SpecialDescription") != 1) return false;
  // For a banner the answer is yes each time and nothing is noted, so the one showing below isn't
  // used up.
  if (isShowBaner) return true;
  const std::string key = "SpecialDescription" + std::to_string(gameId);
  if (Preferences::Has(key)) return false;
  // That the key exists is what counts, not its value: the first call for a game returns true,
  // later ones false.
  Preferences::SetInt(key, 0);
  return true;
}

bool SingleGameManager::IsFirstPlayEnter(int gameId) {
  const JsonData& row = GameRow(gameId);
  return row && row.TryGetBoolBy_1_0("FirstPlayEnter");
}

// True only on mobile data and while the audio file isn't stored yet. The name is appended as it
// is, so the folder path has to end with its separator.
bool SingleGameManager::GetNeedCacheHint(const std::string& fileName) {
  HOTFIX_STATIC_RESULT(fileName);
  return Device::Current().IsOnMobileData() &&
         !Files::Exists(GlobalVariableUtils::AudioFolderPath() + fileName);
}
