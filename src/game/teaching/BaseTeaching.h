#pragma once
#include <functional>
#include <string>
#include <vector>

#include "game/kit/SingleGameBase.h"
#include "game/teaching/TeachingRoot.h"

class TeachingFrame;

// The tutorial of a game: a script that shows the game itself, without clock and score, and lets
// the player do it. Everything around it (title, skip, the closing words with "again" and "play")
// is made here.
//
//   class Game2Teaching : public TeachingOf<Game2Node> {
//     COMPONENT(Game2Teaching, BaseTeaching)
//     Routine Teach() override;
//   };
//   Routine Game2Teaching::Teach() {
//     Practice(901);  // a row that no mode uses
//     co_await ShowHow({game->board});
//     Practice(902);
//     co_await Try("game2.hint");
//   }
//
// A template with `gameSteps` is clicked through instead: each page is a `BaseTeachingStep`.
class BaseTeaching : public TeachingRoot, public GameReferee {
  COMPONENT(BaseTeaching, TeachingRoot)
 public:
  static constexpr double kReading = 1.2;
  std::vector<Ref<SceneObject>> gameSteps;
  Optional<SingleGameBase> practised;

  virtual Routine Teach();
  // Past the end the last page stays, with its buttons.
  void ShowNextStep(int num);

  // Shows that round of the game's pass table, at once; the player can't act yet. Relax games have
  // no such table. An exercise may have a task line of its own.
  void Practice(int roundId = 0, std::string taskId = {});
  // A bubble in place of the task line until a tap; with pieces, all but these is dark. Text ids
  // are those of the game or of all. Who still taps from the step before has read nothing: taps
  // count after so many seconds of `reading`, or when what is spoken of has been seen.
  Routine Say(std::string textId, std::vector<Ref<Component>> pieces = {},
              double reading = kReading);
  Routine Say(std::string textId, Ref<Component> piece);
  // A sentence on something to be used, such as a tool: only that can be touched, and does what it
  // does. Goes on when the finger has lifted, or after a tap elsewhere.
  Routine Offer(std::string textId, Ref<Component> piece);
  // The finger shows the right answer, again and again, until the player has given one. Only what
  // it touches can be touched. A board with more to do stays as it is, for `Try` or another
  // `ShowHow`. What the answer depends on, if it lies elsewhere, is `seen` beside the dark.
  // Where an answer takes many touches, it may end after so many that the player has followed.
  // Where something is to be remembered first, the finger comes after so many seconds of `looking`.
  Routine ShowHow(std::vector<Ref<Component>> seen = {}, int touches = 0, double looking = 0);
  // The same step by step: the finger shows what comes next until the player has got so far.
  Routine Follow(std::function<bool()> isDone, std::vector<Ref<Component>> seen = {});
  // The player goes on alone until the question is answered: one right answer, or as many as the
  // round asks for. A mistake brings the hint, and the same question again once that has been read.
  // So do the game's `GiveHint` and twenty seconds without a touch.
  Routine Try(std::string hintId);
  // In `Try`, without the finger; and with a hint in place of the task line.
  bool IsAlone() const { return isAlone_; }
  bool IsHinting() const { return isAlone_ && !isTaskShown_; }
  // The exercise has been solved. While a second finger rests on the glass, no step goes on, and
  // the player may do all of them meanwhile.
  bool IsOver() const { return isSolved_; }

  void RightAction(int resultCount, int targetItemId) override;
  void WrongAction(int resultCount, int targetItemId) override;
  void MissAction(int resultCount) override;
  void GiveHint() override { needsHint_ = isAlone_; }
  void WillAsk() override;
  void SetTask(std::string_view text) override;

  void OnStart() override;
  void OnDestroy() override;

 protected:
  // Called when the game has been made.
  virtual void SetGame(SingleGameBase& made) { practised = &made; }
  // What the finger is down on while it shows: for games in which something happens there.
  const SceneObject* Shown() const;
  // What a script's text id says; for hints that depend on how the board stands.
  virtual std::string TextOf(const std::string& id) const;

 private:
  Routine Run();
  void Load();
  Routine Open();
  Routine Leave();

  void ShowTask(SceneObject* piece);
  bool IsGameTouched() const;
  void Hear() { isHeard_ = true; }
  // Until there is something to say to who plays alone, or nothing more.
  Routine NeedsHint();
  // Until the hint has been read, and its question has gone or is being played on.
  Routine HintIsOver();

  Ref<TeachingFrame> frame_;
  std::string taskId_, task_;  // of the exercise; what is to be done now
  Routine coming_, showing_;
  Random chance_{0};  // as it was before the question
  int rights_ = 0;
  int run_ = 0, longestRun_ = 0;  // of the plays, which go on from there
  bool isOpen_ = false, isLeft_ = false, isSolved_ = false, isSpent_ = false, isWrong_ = false,
       isHeard_ = false, isTaskShown_ = false;
  bool isAlone_ = false, needsHint_ = false, isNewQuestion_ = false;
};

// The same with the game's own type.
template <class Game>
class TeachingOf : public BaseTeaching {
 public:
  Ref<Game> game;

 protected:
  void SetGame(SingleGameBase& made) override {
    BaseTeaching::SetGame(made);
    game = &static_cast<Game&>(made);
  }
};
