#pragma once
#include "game/kit/GameOf.h"
#include "game/kit/Keypad.h"
#include "games/game31/Game31CheckPointDataModel.h"
#include "games/game31/Game31Window.h"

namespace game31 {

// The lock of a suitcase shows its number and shuts; who types it back sees it spring open.
class Game31Node : public GameOf<Game31CheckPointDataModel> {
  COMPONENT(Game31Node, SingleGameBase)
 public:
  Ref<SceneObject> pos, lid, light, leftLatch, rightLatch;
  Ref<Keypad> keypad;
  Ref<Image> targetText, inputText;  // rows of windows

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RoundStart() override;
  Gesture Answer(bool right) override;
  void Type(char sign);
  // A new number can be seen, until the round shuts it. The tutorial does so before, to explain it.
  void Reveal();

 private:
  Routine ShowNumber();
  void ShowSolution();
  Routine ShowResult();
  void ShowTyped();
  void Shut(bool isShut, float seconds);
  void Lift(bool isOpen);
  void LightKeys(bool areLit);

  Game31Lock lock_;
  std::vector<Ref<Game31Window>> numbers_, typed_;
  bool isShut_ = true;
};

}  // namespace game31
