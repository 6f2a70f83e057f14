#pragma once
#include "game/kit/GamePiece.h"
#include "games/game8/Game8Rules.h"

namespace game8 {

// A slide with its bar, which is up as long as a finger lies on the slide. Heights are seen from
// the lower edge of the screen.
class Game8Path : public GamePiece {
  COMPONENT(Game8Path, GamePiece)
 public:
  Ref<Image> background, attackerImage, resultTips, resultSign;
  Ref<SceneObject> flow, bullets, attacker, attackerBackground, correctPrompter, incorrectPrompter,
      plate;
  Ref<Text> resultTipsText, number;
  int ConfigID = 0;
  float AttackerTopY = 0, AttackerBottomY = 0;
  bool isShown = false;  // the tutorial's finger lies on it

  void Show(const Game8Color& color, const Game8RoundConfig& round);
  bool IsRaised() const;
  void ShowResultWhenCollide(bool isRight);
  void ShowResultWhenLand(bool isRight);
  // Where rings come out.
  float SpawnY() const;
  void OnFrame() override;
};

}  // namespace game8
