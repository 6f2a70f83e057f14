#pragma once
#include "game/kit/GameOf.h"
#include "game/kit/Keypad.h"
#include "games/game16/Game16CheckPointDataModel.h"
#include "games/game16/Game16Entity.h"

namespace game16 {

// Work out the sums on the boxes before they touch the sea.
class Game16Node : public GameOf<Game16CheckPointDataModel> {
  COMPONENT(Game16Node, SingleGameBase)
 public:
  Ref<Keypad> InputMgr;
  Ref<SceneObject> field;
  Ref<Text> InputFiled;
  // Where the boxes hang, and what they sink into.
  Ref<SceneObject> Gen;
  // Boxes wait half-way until they are answered: the tutorial has time.
  bool isPatient = false;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  // All boxes tell what they were worth.
  void TimeUp() override;
  void OperationResult() override;
  // The oldest box springs open.
  void HelpResponse() override;
  Gesture Answer(bool right) override;

  void GenSpecial(float way = 0);
  Game16Entity* Find(const Box& box) const;

 private:
  Routine Run();
  void Show();
  void Lose(const Box& box);
  void Solve(const Box& box);
  void Type(char sign);
  void OnConfirm();
  void ShowTyped();

  Crane crane_{0};
  std::string typed_;
  int CurSpecialGenTime = 0, lost_ = 0;
};

}  // namespace game16
