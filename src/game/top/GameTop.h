#pragma once
#include <optional>

#include "engine/Engine.h"
#include "foundation/JsonData.h"

class AudioSource;
class SingleGameDataPnl;
class SingleGameRootNode;
class TopBaseOption;

// What the top bar shows for one game in one mode; a row of "TopSetting", or of its own
// "Game{N}TopSetting".
struct GameTopTemplate {
  RECORD(GameTopTemplate)
  bool openScore = false, openScoring = false, openTargetScore = false, openGameTime = false,
       openCombo = false, openHelp = false, openGameTimeSlider = false, openScoreCompare = false;

  GameTopTemplate() = default;
  explicit GameTopTemplate(const JsonData& row);
};

// The bar over a running game: menu, title or score, time, and the game's one-line task. It shows
// what the root node knows and decides nothing: the clock, time-up and the limit of an endless play
// are the root node's.
class GameTop : public Component {
  COMPONENT(GameTop, Component)
 public:
  Ref<SingleGameRootNode> gamePage;
  Ref<TopBaseOption> baseOption;
  Ref<SingleGameDataPnl> gameSingleTop;
  Ref<Text> task;
  // A red frame that breathes with the last five seconds.
  Ref<SceneObject> alarm;
  // None without a row for the mode: then there is no clock.
  std::optional<GameTopTemplate> gameTopTemplate;

  // ---- Called by the root node
  // A game has been created.
  void RefreshGameTop();
  std::optional<GameTopTemplate> ChangeTopSetting();
  // A countdown begins: its full time is shown, the last five seconds are felt and heard.
  void StartCountDown();
  // It rests or has ended: no warning goes on.
  void PauseCountDown();
  // The clock has run out: it stays red, and its last note sounds to the end.
  void ShowTimeUp();
  // The time that is left runs down into the score; what is reported of it stays.
  void TurnTimeIntoPoints(int points);
  // What the server has noted; time that became points doesn't come back.
  void ShowReportedTime(float seconds);
  // Score, target, mistakes and combo have changed.
  void Refresh();
  // Flashes the last change of the score beside it.
  void ChangeScore();
  // The game's one line, as it is to be read.
  void SetTask(const std::string& text);
  // From the upper edge: what may stand between the task and the board begins here.
  float BelowTask() const;

  void SetHelpPos(Vec2 position) {}
  // The time moves.
  void OnFrame() override;

 private:
  void FitTask();
  void HangTask(float shift);
  void Warn(bool isOn);

  float taskTop_ = 0;  // as its template has it
  Ref<AudioSource> countDownAudio_;
  int secondsLeft_ = 0;  // of the warning; 0: there is none
  bool isTimeUp_ = false;
  bool isTimeSpent_ = false;  // it became points
};
