#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "foundation/BundleManager.h"
#include "game/kit/GameCheckPointDataModel.h"
#include "game/kit/Gesture.h"

class AudioSource;
class GamePage;
class GamePiece;
class GameResult;

// Who hears of the answers in a game and decides what follows: the root node in a play, the
// tutorial while it teaches.
class GameReferee {
 public:
  virtual void RightAction(int resultCount, int targetItemId) = 0;
  virtual void WrongAction(int resultCount, int targetItemId) = 0;
  virtual void MissAction(int resultCount) = 0;
  virtual void AddScore(int points) {}
  // The player has missed something, though that was no mistake.
  virtual void GiveHint() {}
  // The next question is about to be drawn.
  virtual void WillAsk() {}
  // The line that says what to do is another one now.
  virtual void SetTask(std::string_view text) {}
  // The game can't go on with its data.
  virtual void GiveUp(const std::string& why);

 protected:
  ~GameReferee() = default;
};

// What ends a round, beside too many mistakes and the time.
enum class RoundEnd {
  Clock,    // nothing: questions follow each other
  Right,    // `targetCount` right answers
  Answers,  // as many answers, right or wrong
};

// The base of all games. A game shows its rounds and says what the player's answers are worth; all
// about score, time, rounds, marks and settlement is done for it. Derive from `GameOf`,
// which knows the types of the game's model, and see the README.
//
// A play calls: `InitGameModel`, `InitGameDataAndPnl`, then for each round `LoadRoundScene`,
// `PlaySceneAnimation(true)`, `RoundStart`, the player's answers, `PlaySceneAnimation(false)`,
// `RoundOver`; in the end `GameStop`.
class SingleGameBase : public Component {
  COMPONENT(SingleGameBase, Component)
 public:
  // ---- What the game's template or constructor may set
  RoundEnd roundEnds = RoundEnd::Clock;
  // The clock rests from an answer to the next board: people can only watch meanwhile.
  bool clockRests = false;
  // A new endless level begins with the next question; the board stays.
  bool levelWithQuestion = false;
  // A dark stage: what stands on it is white.
  bool isNight = false;
  // One short line over the board: a text id.
  std::string task;
  // What comes and leaves with a round in games without a `CellBoard`.
  Optional<SceneObject> main;

  // The last board has been seen, and waits for the result.
  bool staysForResult = false;
  // Empty in a tutorial.
  Optional<GamePage> currentGamePage;
  GameReferee* referee = nullptr;
  std::unique_ptr<GameCheckPointDataModel> gameModel;
  GameCheckPointDataModel* GetModel() const { return gameModel.get(); }  // for scripts
  BundleRef spriteAB;
  JsonData audioConfig, languageConfig;

  // ---- What a game writes
  // Shows the round, or the next question of it, as `gameModel` describes it.
  virtual void LoadRoundScene() {}
  // What a finger would do now to answer right or wrong.
  virtual Gesture Answer(bool right);

  // ---- What a game may write
  virtual void Init();
  virtual void Open(GameConfig& gameConfig);
  virtual void Close();
  virtual void InitGameModel();
  virtual void InitGameDataAndPnl() {}
  // The player may act from here on.
  virtual void RoundStart() {}
  // The boards' pieces come or leave, or `main` does, except after the last round. When they leave,
  // the marks have been seen.
  virtual Routine PlaySceneAnimation(bool isEnter, bool isSuccess);
  // Empties the boards.
  virtual void RoundOver();
  virtual bool IsRoundOver(bool isRightAction);
  // The clock has run out over an open round: what was done so far may bring something, by
  // `AddScore`, and `PointOutMissed` shows what was still sought.
  virtual void TimeUp() {}
  // What the menu asks before it takes something away that the player has made: a text id.
  virtual const char* LeaveQuestion() const { return nullptr; }
  // Settled, restarted or left.
  virtual void GameStop() {}
  virtual void SendDepth();
  virtual void SendTestGameDate() {}
  // What a test has shown, in one line: its result has no points.
  virtual std::string Summary() { return {}; }
  virtual float GetDepthEvalEfficency() { return 0; }
  // What most of them go by: right answers less the wrong ones, by the time of the play.
  float RightAnswersBySecond() const;
  // After each reported answer.
  virtual void OperationResult() {}
  // An endless play is about to change its level.
  virtual void SetUpgradeStatus() {}
  virtual void RequestHelp() {}
  virtual void HelpResponse() {}
  // Tall screens: see `TallScreen`.
  virtual void RefreshAdaptUI();
  virtual void SetHelpPos() {}
  virtual void SyncTime(int time) {}

  // ---- Points
  virtual int GetCurrentScoreDiffByRight(int resultCount, int targetItemId,
                                         float comboCountMultiple);
  virtual int GetRightActionScore(int itemId);
  virtual int GetCurrentScoreDiffByWrong(int resultCount, int targetItemId);
  virtual int GetWrongActionScore(int itemId);

  // ---- What a game calls while it is played
  // The answer's mark, its note, and the report; nothing while no input is taken.
  void Right(Component& piece);
  void Right();
  void Wrong(Component& piece);
  void Wrong(Component& piece, Component& right);
  void Wrong();
  // Once the marks are seen, `LoadRoundScene` shows the next question; not when the round has
  // ended, nor in the last moment of the time.
  void NextQuestion();
  // The reports alone, for games with marks of their own. `resultCount` items count for the score.
  // A type of item other than -1 is counted but not scored.
  virtual void RightAction(int resultCount = 1, int targetItemId = -1, int itemType = -1);
  virtual void WrongAction(int resultCount = 1, int targetItemId = -1, int itemType = -1);
  virtual void MissingAction(int resultCount = 1, int targetItemId = -1);
  // The tutorial says its hint, though nothing counts as wrong: the last blank is filled and the
  // results don't fit, or a touch does nothing. Plays go on without a word.
  void GiveHint();
  // Points that come without an answer, such as those for a distance. No run multiplies them, and
  // they end no round. Parts of a point are kept until they make a whole one.
  void AddScore(float points);

  // Whether the player may act: from `RoundStart` to the end of the round, but not between two
  // questions.
  bool IsOpen() const { return isOpen_; }
  // Another line over the board, while something else is to be done; `task` is the first one.
  void SetTask(std::string_view textId);
  // For a solution that stands on the board because nobody has found it: says what it is, until it
  // has been read.
  Routine SolutionSeen();
  // For boards that come again as they were: there only what the player did wrong is marked, in
  // red, and nothing is told of the rest. Says what the marks are, until it has been read.
  Routine MistakesSeen(bool isAny);
  // For boards that leave in a way of their own: until the end of the play has been seen on them.
  // The base's `PlaySceneAnimation` does so by itself. The last board goes no further than this: it
  // stays until the result covers it.
  Routine EndSeen();
  // The play is over with this round: what stays on the board is covered by the result.
  bool IsLast() const;
  // For `TimeUp`: a green ring around what the open question asked for, while all else pales. It
  // stays until it has been read.
  void PointOutMissed(const Component& piece);
  // Whether the player could act in this round yet: else there was no question to be answered.
  bool WasOpen() const { return wasOpen_; }
  // Closes the input for a while inside a round, and opens it again.
  void SetOpen(bool isOpen);
  // Runs only as long as the round does; what it throws ends the play, as in `LoadRoundScene`. This
  // hides the component's own `Start` on purpose.
  Routine Start(Routine routine);
  // An empty object that goes with the round. Listeners that end with it: `Bind(&Round(), …)`.
  SceneObject& Round();
  GameResult& Marks();
  Random& Chance() const { return Random::Main(); }

  // ---- Tables, texts, pictures and sounds of the game, else the common ones
  int GameId() const { return gameId_; }
  JsonData GetJsonData(std::string_view jsonName);
  // One that the game can't do without.
  JsonData NeedTable(std::string_view name);
  std::string GetLanguage(std::string_view id);
  SpriteRef GetSpriteByDefaultAB(std::string_view spriteName);
  // None for a picture that not every piece has.
  SpriteRef FindSprite(std::string_view spriteName);
  void SetSpriteAB(BundleRef bundle) { spriteAB = std::move(bundle); }
  const BundleRef& GetSpriteAB() const { return spriteAB; }
  // A template of the game, by its name.
  SceneObject& Make(std::string_view name, SceneObject* parent);
  JsonData GetAudioConfig(std::string_view tag);
  AudioSource* PlayTempSound(std::string_view tag, float pitch = 1);
  // Whatever there is to celebrate at one moment sounds once.
  void PlayFanfare(std::string_view tag = "GameScesess");
  void PlayGameBgm();
  void StopSound();

  // ---- For the referee, in the order of a round
  void GameInit(std::shared_ptr<GameConfig> gameConfig);
  void LoadRound();
  void BeginRound();
  // From here on no answer counts.
  void CloseRound();
  // Nor does anything run that the round has started.
  void EndRound();

 protected:
  // Made in `InitGameModel`; `GameOf` does that.
  virtual std::unique_ptr<GameCheckPointDataModel> MakeModel();

 private:
  Routine AskNext();
  // Nobody has answered the board, and no solution is shown: the pieces say how it went.
  Routine PlayTimeUp(bool isWon);
  Routine EndRead(std::string textId);
  // What a game throws while it shows something is said to the user, who leaves.
  void Guarded(const std::function<void()>& step);

  int gameId_ = 0;
  Ref<SceneObject> round_;
  Ref<GameResult> marks_;
  std::vector<const SceneObject*> missed_;
  bool isCounted_ = false, isOpen_ = false, wasOpen_ = false, isAsking_ = false;
  bool isEndShown_ = false;
  float partOfPoint_ = 0;
  double fanfareAt_ = -1;
};
