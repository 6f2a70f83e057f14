#pragma once
#include <algorithm>
#include <vector>

#include "engine/Engine.h"
#include "engine/motion/Tween.h"

class SingleGameBase;

// Shows at once what an answer was worth: a ring and a badge on the piece, a shake, the right piece
// after a wrong answer, the pill of a run of right ones on the board's lower edge, and the sounds.
// It draws all of that itself, around whatever it is given; a game's template needs nothing for it.
// Marks lie on their pieces and go with them, or after a moment.
//
// Games call `Right`, `Wrong` and `NextQuestion` of their base, which uses this.
class GameResult : public Component {
  COMPONENT(GameResult, Component)
 public:
  // Whose sounds "GameRight" and "GameWrong" are played; without one it is silent.
  Optional<SingleGameBase> Main;
  // What the pieces lie on, where that is neither the game's cells nor its `main`; runs are told on
  // its lower edge.
  Optional<SceneObject> board;

  void Init(SingleGameBase* game);
  // A new question: no marks are left.
  void LoadRound();
  // On a piece of any form. `run` counts the right answers in a row; the note rises with it.
  void ShowRight(SceneObject& piece, int run);
  void ShowWrong(SceneObject& piece, SceneObject* right = nullptr);
  // On something that moves: only a badge, which travels along with it.
  void ShowBadge(SceneObject& place, bool isRight, int run = 0);
  // Without a piece: in the middle of the board. The action runs when it has been seen.
  void ShowResult(bool isRight, Action callback = nullptr, int run = 0);
  // Another piece that would have been right, without a badge and without a sound.
  void PointOut(SceneObject& piece);
  // At the end of a round, until it has been read: what nobody has found, and what was wrong.
  void PointOutSolution(SceneObject& piece);
  void PointOutMistake(SceneObject& piece);
  // Light runs from the last answer over board and scene, and all pieces swell as it passes.
  void Celebrate();
  // All things of the scene that answer right answers move, more strongly if need be.
  void StirScene(float strength);
  // Words on the board's lower edge, for a moment: what went right, or what else has happened, with
  // its sign.
  void ShowPill(const std::string& text);
  void ShowNews(const std::string& text, const std::string& sign);

  // Whether all marks have been seen for long enough to go on: 0.45 s after a right answer, less
  // and less in a run, and 0.8 s after a wrong one; and whether what is said about them has been
  // read.
  bool IsSeen() const { return Clock::Time() >= std::max(seenAt_, readAt_); }
  // Something is said about the last answer: the marks' board stays for so long.
  void Explain(float seconds) { readAt_ = std::max(readAt_, Clock::Time() + seconds); }

 private:
  // What is drawn on its own, and goes by itself.
  SceneObject& Add(SceneObject& parent, float seconds);
  SceneObject& AddRing(SceneObject& piece, bool isRight, float seconds);
  void SendRing(SceneObject& ring);
  void AddPill(const std::string& text, const std::string& sign, const engine::Color& color);
  void AddBadge(SceneObject& ring, bool isRight);
  // The middle of the board's lower edge, and the middle of the board, as the game sees them.
  Rect Board() const;
  Routine PointOutSoon(Ref<SceneObject> piece);
  Routine SendLight();
  void Play(const char* sound, float pitch = 1);

  double seenAt_ = 0, readAt_ = 0;
  std::vector<Ref<SceneObject>> marks_;
  Ref<SceneObject> pill_;  // of the run, which a mistake ends
  Ref<SceneObject> shaken_;
  Tween shaking_;
  Vec2 place_;  // where that one rests
};
