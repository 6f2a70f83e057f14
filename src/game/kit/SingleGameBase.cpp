/*
 * Drives a game through its rounds and passes the player's answers on. isCounted_ says whether the
 * round still takes reports, isOpen_ whether the player may act, and isAsking_ whether the next
 * question is on its way. Answers go through Right or Wrong to the report methods, which count
 * them in the player's data before they tell the referee, if there is one. Routines started by
 * Start hang on the round object, so EndRound stops them by destroying it. GameInit has to come
 * first: it makes the model that rounds and scores read.
 */
#include "game/kit/SingleGameBase.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/template/Template.h"
#include "foundation/AudioManager.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/MultilingualManager.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/CellBoard.h"
#include "game/kit/DragTray.h"
#include "game/kit/GamePage.h"
#include "game/kit/GameResult.h"
#include "game/kit/TallScreen.h"
#include "net/protocol/statistics.pb.h"
#include "share/RuntimeTool.h"
#include "ui/UIUtils.h"

EXPOSE(SingleGameBase, roundEnds, clockRests, levelWithQuestion, isNight, task, main,
       currentGamePage, GetModel, LoadRoundScene, Init, InitGameModel, InitGameDataAndPnl,
       RoundStart, RoundOver, IsRoundOver, GameStop, SendDepth, SendTestGameDate,
       GetDepthEvalEfficency, OperationResult, SetUpgradeStatus, RequestHelp, HelpResponse,
       GetCurrentScoreDiffByRight, GetRightActionScore, GetCurrentScoreDiffByWrong,
       GetWrongActionScore, NextQuestion, RightAction, WrongAction, MissingAction, GiveHint,
       AddScore, SetTask, IsOpen, SetOpen, GameId, GetJsonData, GetLanguage, GetAudioConfig,
       PlayTempSound, PlayGameBgm, StopSound, RefreshAdaptUI, Open, Close, GameInit,
       PlaySceneAnimation, TimeUp, SyncTime)

void GameReferee::GiveUp(const std::string& why) { GameConfig::TellFault(why); }

// ---- A play

void SingleGameBase::Init() {
  HOTFIX();
  RefreshAdaptUI();
  RuntimeTool::SetStatusBarActivity(false, true, false, false);
}

void SingleGameBase::RefreshAdaptUI() {
  HOTFIX();
  TallScreen::Share(Host());
}

void SingleGameBase::Open(GameConfig& gameConfig) {
  HOTFIX(gameConfig);
  RuntimeTool::RecordTrack(Name(),
                           {{"gameLevel", std::to_string(gameConfig.commonConfig.gameLevel)}});
}

void SingleGameBase::Close() {
  HOTFIX();
  StopSound();
  Host().Destroy();
}

void SingleGameBase::GameInit(std::shared_ptr<GameConfig> gameConfig) {
  HOTFIX(gameConfig);
  SingleGamePlayerManager::ResetAllPlayerData();
  // Read before the config is moved into the model; the table names and GetJsonData need the id.
  gameId_ = gameConfig->commonConfig.gameId;
  InitGameModel();
  gameModel->Begin(*this, std::move(gameConfig));
  const std::string name = "Game" + std::to_string(gameId_);
  languageConfig = GetJsonData(name + ConfigConstantUtils::LanguageConfig);
  audioConfig = GetJsonData(name + ConfigConstantUtils::AudioConfig);
  // The model has begun and the tables are loaded by now, so the game's own setup may use both.
  Guarded([this] { InitGameDataAndPnl(); });
  if (!gameModel->gameConfig->Mode().isBare) PlayGameBgm();
}

void SingleGameBase::InitGameModel() {
  HOTFIX();
  gameModel = MakeModel();
}

std::unique_ptr<GameCheckPointDataModel> SingleGameBase::MakeModel() {
  return std::make_unique<GameCheckPointDataModel>();
}

// ---- A round

SceneObject& SingleGameBase::Round() {
  // Made on first use, and again after EndRound has destroyed the last one.
  if (!round_) round_ = SceneObject::Create("round", &Host());
  return *round_;
}

Routine SingleGameBase::Start(Routine routine) {
  // The handler has to be set before the routine is moved away. It holds a Ref and tests it,
  // because the game may be gone when the fault comes.
  if (routine.State())
    routine.State()->onFault = [game = Ref<SingleGameBase>(this)](const std::string& why) {
      if (game && game->referee) game->referee->GiveUp(why);
    };
  return Routines::Start(std::move(routine), Round());
}

void SingleGameBase::LoadRound() {
  // The old round object has to go before Round makes a new one, or routines of the last round
  // would run on into this one.
  EndRound();
  Round();
  Marks().LoadRound();
  staysForResult = false;
  // If the last round ended with another line over the board, such as that of the solution, the
  // task comes back.
  if (std::exchange(isEndShown_, false)) SetTask(task);
  // These are bare pointers to pieces of the last round, which the new scene may replace.
  missed_.clear();
  Guarded([this] { LoadRoundScene(); });
  if (currentGamePage)
    for (CellBoard* board : Host().GetAllBelow<CellBoard>()) board->AwaitPlay();
}

// Tells the referee and throws on, so the caller's remaining steps don't run: after a fault in
// RoundStart, BeginRound doesn't reach SetOpen.
void SingleGameBase::Guarded(const std::function<void()>& step) {
  try {
    step();
  } catch (const std::exception& fault) {
    if (referee) referee->GiveUp(fault.what());
    throw;
  }
}

void SingleGameBase::BeginRound() {
  // Opened before RoundStart, so that the game may close the input there. The SetOpen at the end
  // keeps that choice and notes in wasOpen_ whether the player could act.
  isCounted_ = isOpen_ = true;
  wasOpen_ = false;
  Guarded([this] { RoundStart(); });
  SetOpen(isOpen_);
}

void SingleGameBase::SetOpen(bool isOpen) {
  // A round that no longer counts can't be opened again. wasOpen_, once set, stays so until the
  // next BeginRound.
  isOpen_ = isOpen && isCounted_;
  wasOpen_ = wasOpen_ || isOpen_;
}

void SingleGameBase::CloseRound() { isCounted_ = isOpen_ = false; }

void SingleGameBase::EndRound() {
  CloseRound();
  // AskNext would clear this at its end, but it is stopped with the round. Left set, it would make
  // NextQuestion return at once in all later rounds.
  isAsking_ = false;
  if (round_) round_->Destroy();
}

Routine SingleGameBase::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  // In the last round EndSeen doesn't return, so nothing below runs and the pieces stay.
  if (!isEnter) co_await EndSeen();
  const auto boards = Host().GetAllBelow<CellBoard>();
  // All boards move at once and the slowest sets the wait: 0.2 and 0.35 seconds give 0.35. The
  // trays move along, but their time isn't waited for.
  float seconds = 0;
  for (CellBoard* board : boards)
    seconds = std::max(seconds, isEnter ? board->Come() : board->Leave());
  for (DragTray* tray : Host().GetAllBelow<DragTray>()) isEnter ? tray->Come() : tray->Leave();
  if (!boards.empty())
    co_await Seconds(seconds);
  else if (main)
    co_await Tween::Opacity(*main, isEnter ? 1 : 0, isEnter ? 0.2f : 0.12f);
}

// Outcome is an optional, and this asks only whether it holds a value: a lost play, with false in
// it, is over too.
bool SingleGameBase::IsLast() const { return currentGamePage && currentGamePage->Outcome(); }

Routine SingleGameBase::EndSeen() {
  if (!currentGamePage) co_return;
  // The flag is exchanged only when the time is up, so PlayTimeUp runs once at most in a round.
  // EndRead sets the same flag, so it doesn't run after a solution or mistakes were shown either.
  if (currentGamePage->IsTimeUp() && !std::exchange(isEndShown_, true))
    co_await PlayTimeUp(currentGamePage->Outcome().value_or(false));
  if (const auto seconds = currentGamePage->BoardStays()) co_await Seconds(*seconds);
  if (!IsLast()) co_return;
  staysForResult = true;
  // The condition never comes true, so whoever awaits this goes no further.
  co_await Until([] { return false; });
}

void SingleGameBase::PointOutMissed(const Component& piece) {
  // Kept for PlayTimeUp, which leaves these pieces at full strength and then waits until the
  // solution has been read.
  missed_.push_back(&piece.Host());
  Marks().PointOutSolution(piece.Host());
}

Routine SingleGameBase::PlayTimeUp(bool isWon) {
  constexpr float kStep = 0.035f, kLongest = 0.3f, kHop = 36, kUp = 0.12f, kDown = 0.18f;
  constexpr float kPales = 0.25f, kPale = 0.45f, kWhole = 0.6f;
  PlayTempSound(isWon ? "GameRoundStart" : "GameExitScene");
  std::vector<std::pair<float, SceneObject*>> pieces;
  for (GamePiece* piece : Host().GetAllBelow<GamePiece>()) {
    if (!piece->IsActive()) continue;
    const Vec2 place = piece->Host().WorldRect().Center();
    // Pieces on one diagonal have the same x - y. Sorted by it, the wave begins where x is small
    // and y is large.
    pieces.emplace_back(place.x - place.y, &piece->Host());
  }
  std::ranges::sort(pieces, {}, &std::pair<float, SceneObject*>::first);
  // Pieces may be missed together, by one mark around them.
  const auto isMissed = [this](const SceneObject& piece) {
    const Vec2 middle = piece.WorldRect().Center();
    return std::ranges::any_of(
        missed_, [middle](const SceneObject* each) { return each->WorldRect().Contains(middle); });
  };
  constexpr float kSameDiagonal = 20;
  float delay = 0;
  for (size_t i = 0; i < pieces.size(); ++i) {
    SceneObject& piece = *pieces[i].second;
    if (!isWon) {
      // The piece's own opacity is scaled, so one at 0.8 goes to 0.36 and differences between
      // pieces remain.
      if (!isMissed(piece)) Tween::Opacity(piece, piece.Opacity() * kPale, kPales);
      continue;
    }
    // Each piece is compared with the one before it: the keys 0, 15, 60 give the delays 0, 0,
    // 0.035. The cap of 0.3 is reached at the ninth step, and all later pieces hop together.
    if (i && pieces[i].first - pieces[i - 1].first > kSameDiagonal)
      delay = std::min(delay + kStep, kLongest);
    const Vec2 place = piece.Position();
    Tween::Position(piece, place + Vec2{0, kHop}, kUp)
        .With(Ease::OutQuad)
        .Delay(delay)
        .Then(Tween::Position(piece, place, kDown).With(Ease::InQuad));
  }
  if (isWon)
    pieces.empty() ? Marks().Celebrate() : Marks().StirScene(3);
  else if (pieces.empty() && main)
    Tween::Opacity(*main, kPale, kPales);
  // The latest hop ends after 0.3 + 0.12 + 0.18 = 0.6 seconds, which is kWhole. Longer hops need a
  // longer wait here.
  if (missed_.empty())
    co_await Seconds(kWhole);
  else
    co_await SolutionSeen();
}

void SingleGameBase::RoundOver() {
  HOTFIX();
  // The boards of the last round stay filled, since the result is to cover them.
  if (IsLast()) return;
  for (CellBoard* board : Host().GetAllBelow<CellBoard>()) board->Clear();
  for (DragTray* tray : Host().GetAllBelow<DragTray>()) tray->Clear();
}

// Besides giving the verdict this may change the player's count of wrong answers, so ask once for
// each answer.
bool SingleGameBase::IsRoundOver(bool isRightAction) {
  HOTFIX_RESULT(isRightAction);
  SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  const GameConfig& config = *gameModel->gameConfig;
  const int target = config.roundConfig.targetCount;
  if (roundEnds == RoundEnd::Answers && player.CurrentRoundActionCount() >= target) return true;
  // A right answer ends a round only by reaching the target or, in an endless clock game, the
  // score for the next level. The limits on mistakes below are for the other answers.
  if (isRightAction) {
    if (roundEnds == RoundEnd::Right) return player.currentRoundRightCount >= target;
    return roundEnds == RoundEnd::Clock && gameModel->IsUnlimitMode() &&
           player.currentScore >= config.commonConfig.levelUpScore;
  }
  if (config.Mode().advance == GameModeRow::Advance::UpAndDown) {
    const int limit = config.roundConfig.currentRoundMaxWrongCount;
    // With a limit of 2 the third wrong answer of the round ends it; a negative limit never does.
    if (limit < 0 || player.currentRoundWrongCount <= limit) return false;
    --player.currentWrongCount;  // the one too many counts for this round alone
    return true;
  }
  // This counts mistakes in a row and ends at the number itself: with 3, the third one. The limit
  // below is for the total and ends one beyond it, so 0 allows no mistake. Negative values switch
  // either off.
  if (config.unlimitConfig && config.unlimitConfig->ComboErrorBack >= 0 &&
      player.currentContinueWrongCount >= config.unlimitConfig->ComboErrorBack)
    return true;
  const int limit = config.commonConfig.maxWrongCount;
  return limit >= 0 && player.currentWrongCount > limit;
}

// ---- The next question

void SingleGameBase::NextQuestion() {
  HOTFIX();
  // A second call while a question is on its way does nothing. Only isOpen_ is dropped here, so
  // reports made by the game itself still count meanwhile.
  if (!isCounted_ || isAsking_) return;
  isAsking_ = true;
  isOpen_ = false;
  (void)Start(AskNext());
}

void SingleGameBase::SetTask(std::string_view textId) {
  if (referee) referee->SetTask(textId.empty() ? std::string() : GetLanguage(textId));
}

Routine SingleGameBase::SolutionSeen() { return EndRead("game.answer"); }

Routine SingleGameBase::MistakesSeen(bool isAny) {
  return EndRead(isAny ? "game.mistakes" : "game.noMistakes");
}

Routine SingleGameBase::EndRead(std::string textId) {
  isEndShown_ = true;
  SetTask(textId);
  co_await Seconds(2);
}

Routine SingleGameBase::AskNext() {
  constexpr float kShortest = 0.3f;  // nobody would see more of the next question than its coming
  if (clockRests && currentGamePage) currentGamePage->SetClock(false);
  // With too little time left this keeps waiting, and the routine goes when EndRound destroys the
  // round.
  co_await Until([this] {
    return Marks().IsSeen() && (!currentGamePage || currentGamePage->HasTimeFor(kShortest));
  });
  co_await PlaySceneAnimation(false, true);
  Marks().LoadRound();
  if (referee) referee->WillAsk();
  // Needs no Guarded: Start has given this routine a handler that tells the referee of a fault.
  LoadRoundScene();
  (void)Start(PlaySceneAnimation(true, true));
  // What is still growing can be seen and may be answered.
  co_await Seconds(0.1);
  if (clockRests && currentGamePage) currentGamePage->SetClock(true);
  isAsking_ = false;
  // CloseRound may have come during the waits, and it doesn't stop this routine. Setting true here
  // would open a finished round.
  isOpen_ = isCounted_;
}

// ---- Answers

Gesture SingleGameBase::Answer(bool) {
  Log::WarnOnce("there is no Answer", Type().name);
  return {};
}

void SingleGameBase::Right(Component& piece) {
  if (!IsOpen()) return;
  // The report comes first, so that the run handed to the mark is read after this answer was
  // counted. IsOpen has to be asked before it, since the referee may close the round in answer to
  // the report.
  RightAction();
  Marks().ShowRight(piece.Host(), SingleGamePlayerManager::GetSelfPlayer().Run());
}

void SingleGameBase::Right() {
  if (!IsOpen()) return;
  RightAction();
  Marks().ShowResult(true, nullptr, SingleGamePlayerManager::GetSelfPlayer().Run());
}

void SingleGameBase::Wrong(Component& piece) {
  if (!IsOpen()) return;
  WrongAction();
  Marks().ShowWrong(piece.Host());
}

void SingleGameBase::Wrong(Component& piece, Component& right) {
  if (!IsOpen()) return;
  WrongAction();
  Marks().ShowWrong(piece.Host(), &right.Host());
}

void SingleGameBase::Wrong() {
  if (!IsOpen()) return;
  WrongAction();
  Marks().ShowResult(false);
}

void SingleGameBase::RightAction(int resultCount, int targetItemId, int itemType) {
  HOTFIX(resultCount, targetItemId, itemType);
  // Asks isCounted_ and not isOpen_, so games with marks of their own may report while the input
  // is closed.
  if (!isCounted_) return;
  // Counts one answer, however many items resultCount names; that number goes to the referee
  // alone.
  SingleGamePlayerManager::GetSelfPlayer().CountRight();
  if (itemType == -1 && referee) referee->RightAction(resultCount, targetItemId);
  OperationResult();
}

void SingleGameBase::WrongAction(int resultCount, int targetItemId, int itemType) {
  HOTFIX(resultCount, targetItemId, itemType);
  if (!isCounted_) return;
  SingleGamePlayerManager::GetSelfPlayer().CountWrong(resultCount);
  if (referee) referee->WrongAction(resultCount, targetItemId);
  OperationResult();
}

void SingleGameBase::MissingAction(int resultCount, int targetItemId) {
  HOTFIX(resultCount, targetItemId);
  if (!isCounted_) return;
  // A miss breaks the run of right answers but adds no wrong one.
  SingleGamePlayerManager::GetSelfPlayer().currentContinueRightCount = 0;
  if (referee) referee->MissAction(resultCount);
  OperationResult();
}

void SingleGameBase::GiveHint() {
  if (isCounted_ && referee) referee->GiveHint();
}

void SingleGameBase::AddScore(float points) {
  if (!isCounted_) return;
  // Three calls with 0.4 make 1.2: one point is reported and 0.2 is kept. The rest is carried on
  // into later rounds. Negative points lower what is kept and report nothing.
  partOfPoint_ += points;
  const float whole = std::floor(partOfPoint_);
  if (whole < 1) return;
  partOfPoint_ -= whole;
  if (referee) referee->AddScore(static_cast<int>(whole));
}

GameResult& SingleGameBase::Marks() {
  if (!marks_) {
    // A GameResult that the game's template brings along is preferred; one is added only if there
    // is none.
    marks_ = Host().GetBelow<GameResult>();
    if (!marks_) marks_ = Host().Add<GameResult>();
    marks_->Init(this);
  }
  return *marks_;
}

// ---- Points

int SingleGameBase::GetRightActionScore(int itemId) {
  HOTFIX_RESULT(itemId);
  const GameConfig& config = *gameModel->gameConfig;
  // A fixed score for the round goes before the one that depends on the time left, whose fraction
  // is cut off.
  if (config.roundConfig.ClickRightScore > 0) return config.roundConfig.ClickRightScore;
  return config.commonConfig.maxScore < 1 ? 0 : static_cast<int>(gameModel->GetLeftTimeScore());
}

float SingleGameBase::RightAnswersBySecond() const {
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  // Avoids dividing by zero before any time has passed. 12 right and 3 wrong answers in 30 seconds
  // give 0.3; more wrong than right ones give a negative value.
  if (gameModel->playTime <= 0) return 0;
  return static_cast<float>(player.currentRightCount - player.currentWrongCount) /
         gameModel->playTime;
}

int SingleGameBase::GetCurrentScoreDiffByRight(int resultCount, int targetItemId,
                                               float comboCountMultiple) {
  HOTFIX_RESULT(resultCount, targetItemId, comboCountMultiple);
  // The multiple is applied to the whole product and the fraction cut off last: 2 items of 5
  // points at 1.25 give 12.
  const int points = resultCount * GetRightActionScore(targetItemId);
  return static_cast<int>(static_cast<float>(points) * comboCountMultiple);
}

int SingleGameBase::GetWrongActionScore(int itemId) {
  HOTFIX_RESULT(itemId);
  return gameModel->gameConfig->roundConfig.ClickWrongScore;
}

int SingleGameBase::GetCurrentScoreDiffByWrong(int resultCount, int targetItemId) {
  HOTFIX_RESULT(resultCount, targetItemId);
  return resultCount * GetWrongActionScore(targetItemId);
}

void SingleGameBase::SendDepth() {
  HOTFIX();
  wire::GameDepthData data;
  float charted = 0;
  // Without a page, as in a tutorial, the model isn't even asked for its record.
  if (currentGamePage && gameModel->FillDepthData(data, charted))
    currentGamePage->SendDepthMsg(data, charted);
}

// ---- Tables, texts, pictures and sounds

JsonData SingleGameBase::GetJsonData(std::string_view jsonName) {
  return GameConfig::tables(std::string(jsonName), gameId_);
}

JsonData SingleGameBase::NeedTable(std::string_view name) {
  JsonData table = GetJsonData(name);
  // Thrown from the game's setup, LoadRoundScene or RoundStart, this reaches the referee by
  // Guarded or the routine's handler.
  if (!table.Size()) throw std::runtime_error("there is no table " + std::string(name));
  return table;
}

std::string SingleGameBase::GetLanguage(std::string_view id) {
  const JsonData& row = languageConfig.FindRow(0, id);
  // Column 0 holds the id, 2 the English text, and 1 serves every other language. An empty cell
  // falls back to the common texts.
  const int column = MultilingualManager::GetLanguageType() == LanguageType::English ? 2 : 1;
  const std::string& text = row[column].Text();
  return text.empty() ? MultilingualManager::GetTextDescribeFromId(id) : text;
}

SpriteRef SingleGameBase::GetSpriteByDefaultAB(std::string_view spriteName) {
  return BundleManager::Instance().NeedSprite(spriteName, spriteAB, Host());
}

SpriteRef SingleGameBase::FindSprite(std::string_view spriteName) {
  return BundleManager::Instance().GetSprite(spriteName, spriteAB);
}

SceneObject& SingleGameBase::Make(std::string_view name, SceneObject* parent) {
  std::string path = GameConfig::FolderOf(gameId_) + "/Prefab/" + std::string(name);
  // The game's own template goes before a common one of the same name.
  if (!Template::Exists(path)) path = "Prefab/Game/" + std::string(name);
  SceneObject* made = BundleManager::Instance().GetGameObjectByUI(path, parent);
  if (!made) throw std::runtime_error("no template " + std::string(name));
  return *made;
}

JsonData SingleGameBase::GetAudioConfig(std::string_view tag) {
  const JsonData& own = audioConfig.FindRow("AudioTag", tag);
  // A row in the game's own table hides the common one as a whole; single columns aren't merged.
  return own ? own
             : CommonConfigManager::GetCacheData(ConfigConstantUtils::AudioConfig)
                   .FindRow("AudioTag", tag);
}

void SingleGameBase::PlayFanfare(std::string_view tag) {
  constexpr double kAtOnce = 1;
  // The time is noted even when nothing sounds, so calls at 0, 0.8 and 1.6 seconds play only the
  // first. The negative start value lets the very first call through.
  const double before = std::exchange(fanfareAt_, Clock::Time());
  if (before < 0 || Clock::Time() - before >= kAtOnce) PlayTempSound(tag);
}

AudioSource* SingleGameBase::PlayTempSound(std::string_view tag, float pitch) {
  const JsonData row = GetAudioConfig(tag);
  if (!row) Log::WarnOnce("there is no sound " + std::string(tag), Type().name);
  // All five columns have to be filled, even those read with a fallback below. Otherwise nothing
  // plays and the caller gets null.
  for (const char* column : {"AssetName", "AudioName", "isLoop", "pitch", "playTime"})
    if (row[column].Text().empty()) return nullptr;
  return AudioManager::Instance().PlayTempSound(
      row["AudioName"].Text(), row["AssetName"].Text(), row["isLoop"].Text() != "0",
      row.TryGetFloat("pitch", 1) * pitch, row.TryGetFloat("playTime"));
}

void SingleGameBase::PlayGameBgm() {
  HOTFIX();
  const JsonData row = GetAudioConfig("bgm");
  // A game without music is normal, so unlike PlayTempSound this gives no warning.
  if (row["AssetName"].Text().empty() || row["AudioName"].Text().empty()) return;
  AudioManager::Instance().PlayMusic(row["AudioName"].Text(), row["AssetName"].Text());
}

void SingleGameBase::StopSound() {
  HOTFIX();
  AudioManager::Instance().StopMusic();
  AudioManager::Instance().ClearAllTempAudio();
}
