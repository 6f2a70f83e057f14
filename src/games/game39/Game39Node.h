#pragma once
#include "game/kit/PaintBoard.h"
#include "game/play/RelaxGame.h"

namespace game39 {

// Colour a drawing as you like: nothing is wrong, and it is finished once no piece is white.
class Game39Node : public RelaxGame {
  COMPONENT(Game39Node, RelaxGame)
 public:
  Ref<PaintBoard> board;
  Ref<Palette> colors, shades;  // a colour offers its shades, and those paint
  Ref<GamePiece> backBtn, bgBtn, finishBtn;
  Ref<SceneObject> shareBtn, btnClose;
  Ref<SceneObject> desk;           // the drawing and the bar
  Ref<SceneObject> buttom, tools;  // the bar below the drawing, and all on it that paints
  Ref<SceneObject> hint, bgOn, starParent, shareTip;
  Ref<Image> sharImage;  // the way to the app, as a code

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Gesture Answer(bool right) override;
  const char* LeaveQuestion() const override { return board->CanUndo() ? "game39.lose" : nullptr; }

  void ChooseColorList(int color);
  void SetBgBtnStute();
  void OnFinishClick();
  void OnShareClick();

 private:
  void ReadColors();
  void RaiseChosen();
  void Painted();
  // In a tutorial one piece is enough, once its colour has been seen.
  Routine Taught();
  void ShowControls(bool isShown);
  // By that part of the way; the drawing takes the room.
  void LowerBar(float part);
  void OpenShard(const Picture& plain);

  struct Offer {
    engine::Color circle;
    std::vector<engine::Color> squares;
  };
  std::vector<Offer> offers_;
  float below_ = 0;  // the drawing
};

}  // namespace game39
