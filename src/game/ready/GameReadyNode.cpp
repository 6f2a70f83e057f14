/*
 * Opens the page before a play, fills it in two steps and leads into the play. OpenGameReadyNode
 * puts a fresh model into the static gameReadyDataModel, which the page and its panels share.
 * ShowGame shows what is known locally and asks the server at once; the answer updates the model
 * and ends in Filled, which refreshes the panel and carries out a tap on play that came too early.
 * The pending requests are held in asking_ and starting_, and IsStartGame reads both to keep a
 * second tap out.
 */
#include "game/ready/GameReadyNode.h"

#include <algorithm>

#include "foundation/AchromatopsiaManger.h"
#include "foundation/MultilingualManager.h"
#include "game/GameEvents.h"
#include "game/GameTutorial.h"
#include "game/SingleGamePlayer.h"
#include "game/play/SingleGameManager.h"
#include "game/ready/AchromatopsiaTip.h"
#include "game/ready/GameReadyInfoPnl.h"
#include "game/ready/LevelSelectPanl.h"
#include "game/ready/SpecialRead.h"
#include "game/teaching/GameTeachingNode.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/Ability.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/UIEvents.h"
#include "ui/UIUtils.h"
#include "ui/WaitingButton.h"

EXPOSE(GameReadyNode, list, hero, sky, backgroundImg, gameDisplay, gameNameTxt, simpleIntroduceText,
       describe, trainingAbilityTxt, throyIntroduce, trainOptionGroup, trainOptionPfb, achievement,
       achievementText, PanelParent, btnPlayGame, playBtnText, btnGameGuide, btnJion,
       readyNodeComment, specialRead, achromatopsiaTips, levelSelectPanl, OpenGameReadyNode,
       SendGetGameDetail, OnPlayGame, OnPlayGameTeaching, IsStartGame, RefreshPlayText, ShowGame,
       SetTrainingAbility, SetUnLockCondition, LoadPanelTemplate, ReafreshGameDetail,
       RequestTestGameDetail, SetAchievementText, StartGame)

namespace {

// ShowPanel takes the name by the value of GameReadyType, so the order has to match the enum:
// MatchActive is 2 and gives "MatchActivePnl".
constexpr const char* kPanelNames[] = {"SingleInfoPnl", "TrainInfoPnl", "MatchActivePnl",
                                       "Meditation", "EndlessInfoPnl"};

GameReadyDataModel& Model() {
  if (!GameReadyNode::gameReadyDataModel)
    throw std::runtime_error("which game? GameReadyNode.OpenGameReadyNode MODE TYPE NUMBER …");
  return *GameReadyNode::gameReadyDataModel;
}

bool IsRelaxGame() { return Model().gameType == wire::GAME_TYPE_RELAX_GAME; }
bool IsTestGame() { return Model().gameMode == wire::TEST_GAME; }

// Empty means that the page shows no panel. Test mode is checked first and so wins over the type;
// a normal game in a mode not listed here falls through to empty.
std::optional<GameReadyType> PanelOf(const GameReadyDataModel& model) {
  if (model.gameMode == wire::TEST_GAME) return {};
  switch (model.gameType) {
    case wire::GAME_TYPE_SPEED_READING_TRAINING:
      return GameReadyType::Single;
    case wire::GAME_TYPE_RELAX_GAME:
      if (SingleGameManager::IsOnlyTutorial(model.gameId)) return {};
      return GameReadyType::Meditation;
    case wire::GAME_TYPE_NORMAL:
      if (model.gameMode == wire::CHALLENGE) return GameReadyType::Single;
      if (model.gameMode == wire::TRAINING) return GameReadyType::Train;
      if (model.gameMode == wire::BRAIN_ACTIVE) return GameReadyType::MatchActive;
      [[fallthrough]];
    default:
      return {};
  }
}

// What kind of game it is: most often its ability.
std::string Kind(bool isTitle) {
  const GameReadyDataModel& model = Model();
  const auto text = [](const char* id) { return MultilingualManager::GetTextDescribeFromId(id); };
  if (model.gameType == wire::GAME_TYPE_SPEED_READING_TRAINING) return text("351000749");
  if (model.gameType == wire::GAME_TYPE_RELAX_GAME) return text("351000776");
  if (model.gameMode == wire::TEST_GAME) return text("800157090");
  // Only the first tag names this mode; the sentence in ShowKnown passes false and keeps the
  // game's ability.
  if (isTitle && model.gameMode == wire::BRAIN_ACTIVE) return text("200300005");
  return SingleGameManager::GetGameAbilityByGameId(model.gameId);
}

}  // namespace

// ---- Opening

void GameReadyNode::OpenGameReadyNode(wire::GameMode gameMode, wire::GameType gameType, int gameId,
                                      wire::TrainSchemeEnum trainId, const wire::GameInfo* gameInfo,
                                      bool) {
  // A new model each time, so nothing told about the last game remains. It must be in place before
  // the node opens, because Init throws without one. The old model is destroyed here, so no
  // reference to it may be kept.
  gameReadyDataModel = std::make_unique<GameReadyDataModel>();
  gameReadyDataModel->gameId = gameId;
  gameReadyDataModel->gameMode = gameMode;
  gameReadyDataModel->gameType = gameType;
  gameReadyDataModel->trainId = trainId;
  auto* node = NodeManager::OpenFloatNode<GameReadyNode>();
  if (!node) return;
  // Has to come before the unlock condition is set, since ShowKnown hides describe again.
  node->ShowGame();
  if (gameInfo) node->SetUnLockCondition(gameInfo->unlock_condition_without_extra());
  if (!IsRelaxGame() && SingleGameManager::GetGameShowSpecialRead(gameId, false))
    node->specialRead->OpenAnim();
}

const Ability& GameReadyNode::GameAbility() {
  const int gameId = gameReadyDataModel ? gameReadyDataModel->gameId : 0;
  return Ability::Of(std::atoi(SingleGameManager::GetGameAbilityId(gameId).c_str()));
}

void GameReadyNode::Init() {
  HOTFIX();
  Model();  // without a game there is nothing to show
  Node::Init();
  PointerListener::SetClick(btnPlayGame, this, &GameReadyNode::OnPlayGame);
  PointerListener::SetClick(btnGameGuide, this, &GameReadyNode::OnPlayGameTeaching);
  PointerListener::SetClick(btnJion, this, [this] { specialRead->OpenAnim(); });
  // Half of what a tall screen has to give belongs to the picture.
  const float more = std::max(0.0f, (Host().Height() - 1920) / 2);
  // On a screen 2320 high, more is 200: hero grows by 200 and the picture by 120 in both
  // directions. At 1920 or below nothing grows.
  hero->SetHeight(hero->Height() + more);
  gameDisplay->Host().SetSize(gameDisplay->Host().Size() + Vec2{more, more} * 0.6f);
  // The tutorial may have been played.
  UIEvents::panelOnTopAgain.Add(this, [this](Node& top) {
    if (&top == this && !Model().hasGuide) RequestData();
  });
  // A play that was kept has raised level and score; what was asked before doesn't know it.
  GameEvents::settledLate.Add(this, [this] {
    // Both are reset first, because RequestData returns without asking while a request is pending
    // or the flag is up.
    asking_ = {};
    isAskedEarly_ = false;
    RequestData();
  });
}

void GameReadyNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  // An answer that still arrives then finds no wish to play in Filled and starts nothing.
  isPlayWanted_ = false;
  if (isActiveClose) SingleGameManager::Instance().GameExit(false);
  Node::Close(isActiveClose);
}

// ---- What is known without the server

// Also while the page slides in for another game.
void GameReadyNode::ShowGame() {
  HOTFIX();
  isFilled_ = isPlayWanted_ = false;
  // What was asked and shown for another game.
  SingleGameManager::Instance().WithdrawPlay();
  asking_ = {};
  for (auto& panel : panels_)
    if (panel) panel->Host().Destroy();
  ShowKnown();
  list->SetPosition({0, 1});
  RuntimeTool::RecordTrack(Name(), {{"gameId", std::to_string(Model().gameId)}});
  (void)UIUtils::DelayExecuteAction(0.2f, Bind(this, &GameReadyNode::ShowTip));
  // The answer may come before the page has arrived.
  isAskedEarly_ = false;
  // RequestData returns at once when the flag is up, so it is down for this call. Raised
  // afterwards, it uses up the next one.
  RequestData();
  isAskedEarly_ = true;
}

void GameReadyNode::ShowTip() {
  SingleGameManager::Instance().DestroyAllGameSettleNode();
  // One thing to read at a time; it is still due next time.
  if (specialRead->Host().ActiveSelf()) return;
  if (AchromatopsiaManger::GetShowTips(Model().gameId)) achromatopsiaTips->Open();
}

void GameReadyNode::ShowKnown() {
  const int gameId = Model().gameId;
  sky->SetColor(GameAbility().boardTop);
  SingleGameManager::ShowPicture(*backgroundImg, *gameDisplay, gameId);
  gameNameTxt->SetText(SingleGameManager::GetGameName(gameId));
  if (PanelOf(Model()) == GameReadyType::Meditation)
    simpleIntroduceText->SetTextId("700100980");
  else
    simpleIntroduceText->SetText(SingleGameManager::GetGameIntroduce(gameId));
  describe->SetActive(false);
  SetTrainingAbility();
  trainingAbilityTxt->SetText(MultilingualManager::Format("700100023", Kind(false)));
  throyIntroduce->SetText(SingleGameManager::GetGameTheoryIntroduce(gameId));
  btnJion->SetActive(!IsRelaxGame() && SingleGameManager::GetGameShowSpecialRead(gameId, true));
  // Where there is nothing else, playing opens it.
  btnGameGuide->SetActive(GameTutorial::Exists(gameId) &&
                          !SingleGameManager::IsOnlyTutorial(gameId));
  achievement->SetActive(IsTestGame());
  // The dash stays unless SetAchievementText is told of more than 0 rounds.
  achievementText->SetText("–");
  // The panel has no fresh data yet; Filled calls RefreshData on it later.
  ShowPanel();
  RefreshPlayText();
}

void GameReadyNode::SetTrainingAbility() {
  HOTFIX();
  // ShowGame can run again on the same page, and AddOption only appends.
  trainOptionGroup->DestroyChildren();
  const std::string picture =
      IsRelaxGame() ? "leaf" : std::string("ability_") + GameAbility().style;
  AddOption(BundleManager::Instance().GetSprite("Common/Icon/" + picture), Kind(true));
  // The options come as ids in one text, separated by commas; each id finds both its picture and
  // its name.
  if (!IsRelaxGame() && !IsTestGame())
    for (const std::string& option :
         Words(SingleGameManager::GetGameTrainOption(Model().gameId), ","))
      AddOption(GetSpriteByDefaultAB(SingleGameManager::GetGameTrainOptionImg(option)),
                MultilingualManager::GetTextDescribeFromId(option));
  // In lines, like words.
  constexpr float kBetween = 12;
  Vec2 place;
  float height = 0;
  // In a group 600 wide with options of 250 by 50, the first lies at 0 and the second at 262. The
  // third would end at 774, so it starts a line at 62, and the group becomes 112 high. An option
  // wider than the group stays where it is if it already begins a line.
  for (SceneObject* option : trainOptionGroup->Children()) {
    height = option->Height();
    if (place.x > 0 && place.x + option->Width() > trainOptionGroup->Width())
      place = {0, place.y + height + kBetween};
    option->Pin(place.x, NAN, place.y, NAN);
    place.x += option->Width() + kBetween;
  }
  trainOptionGroup->SetHeight(place.y + height);
}

void GameReadyNode::AddOption(const SpriteRef& picture, const std::string& name) {
  const Ability& ability = GameAbility();
  SceneObject* option = trainOptionPfb->Clone(trainOptionGroup.Get());
  option->Get<Image>()->SetColor(ability.tint);
  auto* icon = option->Child(0)->Get<Image>();
  icon->SetSprite(picture);
  icon->SetColor(ability.text);
  icon->SetActive(picture != nullptr);
  auto* text = option->Child(1)->Get<Text>();
  text->SetText(name);
  text->SetColor(ability.text);
  option->SetActive(true);
}

void GameReadyNode::SetUnLockCondition(const std::string& extraCondition) {
  HOTFIX(extraCondition);
  // Expects a game id and a second value: "12,5" puts the name of game 12 and "5" into the text.
  // With fewer parts describe stays hidden.
  const std::vector<std::string> parts = Words(extraCondition, ",");
  if (parts.size() < 2) return;
  describe->SetText(MultilingualManager::Format(
      "350200012", SingleGameManager::GetGameName(std::atoi(parts[0].c_str())), parts[1]));
  describe->SetActive(true);
}

// Hides all panels, then shows the one for the model, making it on first use. Gives null when the
// game has none or its template can't be made.
GameReadyInfoPnl* GameReadyNode::ShowPanel() {
  for (const auto& panel : panels_)
    if (panel) panel->SetActive(false);
  PanelParent->SetActive(false);
  const auto shown = PanelOf(Model());
  if (!shown) return nullptr;
  const auto at = static_cast<size_t>(*shown);
  if (!panels_[at]) {
    SceneObject* made = LoadPanelTemplate(kPanelNames[at]);
    panels_[at] = made ? made->Get<GameReadyInfoPnl>() : nullptr;
    if (!panels_[at]) return nullptr;
    panels_[at]->readyNode = this;
  }
  PanelParent->SetActive(true);
  panels_[at]->SetActive(true);
  return panels_[at].Get();
}

SceneObject* GameReadyNode::LoadPanelTemplate(const std::string& panelName) {
  HOTFIX_RESULT(panelName);
  return GetPrefab(panelName, PanelParent.Get());
}

void GameReadyNode::RefreshPlayText() {
  const auto panel = PanelOf(Model());
  // The level is named only once the server has answered, as gameLevel isn't settled before.
  const bool hasLevel = panel == GameReadyType::Single && !ModeRow(Model().gameMode).IsEndless();
  if (hasLevel && isFilled_)
    playBtnText->SetText(MultilingualManager::Format("700100216", Model().gameLevel));
  else if (panel == GameReadyType::Train)
    playBtnText->SetTextId("351000679");
  else
    playBtnText->SetTextId("700100118");
}

// ---- What the server knows

void GameReadyNode::RequestData() {
  HOTFIX();
  Node::RequestData();
  if (std::exchange(isAskedEarly_, false)) return;
  if (!asking_.IsOver() || SingleGameManager::Instance().IsPlaying()) return;
  const GameReadyDataModel& model = Model();
  isFilled_ = false;  // who plays on at once plays the new level
  // Test mode goes first, whatever the type. Other relax games need no answer and count as filled
  // at once.
  if (IsTestGame())
    RequestTestGameDetail();
  else if (IsRelaxGame())
    Filled();
  else
    SendGetGameDetail(model.gameMode, model.gameType, model.gameId, model.trainId);
}

void GameReadyNode::SendGetGameDetail(wire::GameMode gameMode, wire::GameType gameType, int gameId,
                                      wire::TrainSchemeEnum trainId) {
  HOTFIX(gameMode, gameType, gameId, trainId);
  if (SingleGameManager::Instance().IsPlaying()) return;
  // Written before asking, because ReafreshGameDetail compares the answer with it. After a switch
  // of modes, a late answer for the former mode is dropped there.
  Model().gameMode = gameMode;
  wire::RequestGameDetail_C2S request;
  request.set_game_id(gameId);
  request.set_game_mode(gameMode);
  request.set_game_type(gameType);
  request.set_train_id(trainId);
  asking_ = Request<wire::RequestGameDetail_S2C>(this, request, &GameReadyNode::ReafreshGameDetail,
                                                 &GameReadyNode::NotFilled);
  // If a new request replaces the one a tap waits for, the button has to follow the new one.
  if (isPlayWanted_) btnPlayGame->WaitFor(asking_);
}

void GameReadyNode::ReafreshGameDetail(const wire::RequestGameDetail_S2C& reply) {
  HOTFIX(reply);
  GameReadyDataModel& model = Model();
  // A late one of another page, or one that comes into a play.
  if (reply.game_id() != model.gameId || reply.game_mode() != model.gameMode) return;
  if (SingleGameManager::Instance().IsPlaying()) return;
  // Comes before Filled, which reads the model for the panel, the button text and a waiting start.
  model.Refresh(reply);
  SingleGamePlayerManager::ClearAllGamePlayer();
  Filled();
}

void GameReadyNode::RequestTestGameDetail() {
  HOTFIX();
  wire::RequestTestGameDetail_C2S request;
  request.set_game_id(Model().gameId);
  asking_ = Request<wire::RequestTestGameDetail_S2C>(
      this, request, &GameReadyNode::SetAchievementText, &GameReadyNode::NotFilled);
  if (isPlayWanted_) btnPlayGame->WaitFor(asking_);
}

void GameReadyNode::SetAchievementText(const wire::RequestTestGameDetail_S2C& reply) {
  HOTFIX(reply);
  if (!IsTestGame()) return;
  if (const int rounds = reply.history_max_round(); rounds > 0)
    achievementText->SetText(std::to_string(rounds));
  // Set before Filled, which may go straight on to OnPlayGame, where this decides between tutorial
  // and game.
  Model().hasGuide = reply.finish_guide();
  Filled();
}

void GameReadyNode::Filled() {
  // Must be true before OnPlayGame below, which would otherwise only ask for the data again.
  isFilled_ = true;
  if (GameReadyInfoPnl* panel = ShowPanel()) {
    panel->RefreshData(Model());
    PanelParent->SetActive(panel->Host().ActiveSelf());  // or there would be a gap twice as high
  }
  RefreshPlayText();
  if (!IsTestGame()) GameEvents::readyPageFilled(Model());
  // Counted after the event, so that what its listeners add is seen; an empty place is switched
  // off.
  readyNodeComment->SetActive(readyNodeComment->ChildCount() > 0);
  // The wish is cleared before the call. Otherwise IsStartGame could still see it beside a request
  // not yet over, and OnPlayGame would return without starting.
  if (std::exchange(isPlayWanted_, false)) OnPlayGame();
}

void GameReadyNode::NotFilled(const wire::CommonResult_S2C* refusal) {
  // Only who has tapped is told.
  if (std::exchange(isPlayWanted_, false))
    refusal ? ServerErrors::Tell(refusal) : TipManager::Toast("150500340");
  askingAgain_.Stop();
  // Only one repeat is kept, and only for a request that failed without a refusal.
  if (asking_.Refusal().empty()) askingAgain_ = Start(AskAgain());
}

// The next tap does it at once.
Routine GameReadyNode::AskAgain() {
  constexpr double kPause = 5;
  co_await RealSeconds(kPause);
  if (!isFilled_) RequestData();
}

// ---- The way in

void GameReadyNode::OnPlayGame() {
  HOTFIX();
  if (IsStartGame()) return;
  specialRead->CloseClick();
  if (!isFilled_) {
    // Set before RequestData, because a relax game is filled inside that call, and Filled then
    // comes back into this method to play.
    isPlayWanted_ = true;
    RequestData();
    // If a request was already pending before the tap, RequestData made no new one, so the button
    // is tied to that one here.
    if (!asking_.IsOver()) btnPlayGame->WaitFor(asking_);
    return;
  }
  const GameReadyDataModel& model = Model();
  // These games skip the check of the guide: their panel plays them, and without a panel the
  // tutorial opens. The first else belongs to the inner if, the next one to the outer.
  if (IsRelaxGame() && !IsTestGame())
    if (GameReadyInfoPnl* panel = ShowPanel())
      panel->PlayGame();
    else
      OpenTeaching(false);
  else if (!model.hasGuide)
    OpenTeaching(true);
  else if (IsTestGame())
    SingleGameManager::Instance().RequestTestGameStart(model.gameId);
  else
    StartGame(model.gameLevel, *btnPlayGame);
}

void GameReadyNode::StartGame(int gameLevel, WaitingButton& button) {
  HOTFIX(gameLevel, button);
  const GameReadyDataModel& model = Model();
  starting_ = SingleGameManager::Instance().RequestStartGame(model.gameMode, model.gameType,
                                                             model.gameId, gameLevel);
  // The wish is fulfilled, so an answer that comes later can't start a second play.
  isPlayWanted_ = false;
  button.WaitFor(starting_);
  btnPlayGame->WaitFor(starting_);
}

void GameReadyNode::OnPlayGameTeaching() {
  HOTFIX();
  if (!IsStartGame()) OpenTeaching(false);
}

// isOverPlayGame is true only when a tap on play led here because the guide wasn't finished.
void GameReadyNode::OpenTeaching(bool isOverPlayGame) {
  const GameReadyDataModel& model = Model();
  GameTeachingNode::OpenGameTeaching(model.gameId, model.gameMode, model.gameType, isOverPlayGame,
                                     GameTeachingTypeEnum::Normal, model.trainId);
}
