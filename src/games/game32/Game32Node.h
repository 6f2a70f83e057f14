#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/CellStrokes.h"
#include "game/kit/GameOf.h"
#include "games/game32/Game32CheckPointDataModel.h"
#include "games/game32/Game32Item.h"
#include "games/game32/Game32Stave.h"

namespace game32 {

// Find the tune in the score; three times, then the page turns.
class Game32Node : public GameOf<Game32CheckPointDataModel> {
  COMPONENT(Game32Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<CellStrokes> strokes;
  Ref<SceneObject> staves, marks;
  // The tune, and how often it is still to be found.
  std::vector<Ref<Image>> tune;
  Ref<Text> targetNumText;
  // Of the piano.
  Ref<Image> key;

  void OnStart() override;
  void LoadRoundScene() override;
  void TimeUp() override;
  Gesture Answer(bool right) override;
  // The yellow window as the tutorial's finger slides it: beside a tune, then onto it.
  enum class Slide { Gone, Beside, There };
  void ShowWindow(Slide slide);

 private:
  void Select(int window);
  int Beside(int window) const;
  void Choose();
  void ShowLeft();
  Game32Stave& StaveOf(int window) const;
  // Marks go around it, above all notes.
  SceneObject& SpotOf(int window);
  void Play(int note, float pitch = 1);
  Routine PlayTune(std::vector<int> notes, bool isRight);

  Game32Page page_;
  std::vector<Ref<Game32Stave>> staves_;
  int window_ = -1;
};

}  // namespace game32
