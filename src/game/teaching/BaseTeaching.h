#pragma once
#include <string>

#include "game/SingleGameBase.h"

class GameTeachingNode;
class Hand;

// The tutorial of a game: a script that shows the game itself, without clock and score, and lets
// the player do it. Everything around it (title, skip, the closing words with "again" and "play")
// is made here.
//
//   class Game2Teaching : public TeachingOf<Game2Node> {
//     COMPONENT(Game2Teaching, BaseTeaching)
//     Routine Teach() override;
//   };
//   Routine Game2Teaching::Teach() {
//     Practice(901);                                    // a row that no mode uses
//     co_await Say("game2.alone", game->rightItem);
//     co_await ShowHow();
//     Practice(902);
//     co_await Try("game2.hint");
//   }
class BaseTeaching : public Component, public GameReferee {
  COMPONENT(BaseTeaching, Component)
 public:
  Optional<GameTeachingNode> teachingNode;
  Ref<SingleGameBase> practised;

  virtual Routine Teach();

  // Shows that round of the game's pass table, at once; the player can't act yet.
  void Practice(int roundId);
  // A bubble in place of the task line, and light on the piece, if any, until a tap. Text ids are
  // those of the game or of all.
  Routine Say(std::string textId, Ref<Component> piece = {});
  // The finger shows the right answer, again and again, until the player has given one.
  Routine ShowHow();
  // The player goes on alone until the question is answered: one right answer, or as many as the
  // round asks for. A mistake brings the hint.
  Routine Try(std::string hintId);

  void RightAction(int resultCount, int targetItemId) override;
  void WrongAction(int resultCount, int targetItemId) override;
  void MissAction(int resultCount) override;

 protected:
  // Called when the game has been made.
  virtual void SetGame(SingleGameBase& made) { practised = &made; }

 private:
  int rights_ = 0, wrongs_ = 0;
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
