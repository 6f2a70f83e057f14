#pragma once
#include "engine/controls/ScrollView.h"
#include "game/kit/DragPlaces.h"
#include "game/kit/GameOf.h"
#include "game/kit/GamePiece.h"
#include "games/game26/Game26CheckPointDataModel.h"
#include "games/game26/Game26ChooseItem.h"
#include "games/game26/Game26OperatingAreaItem.h"

namespace game26 {

// Dye a cloth like the sample, and find out by trying which plant gives which colour, and where.
class Game26Node : public GameOf<Game26CheckPointDataModel> {
  COMPONENT(Game26Node, SingleGameBase)
 public:
  Ref<DragTray> tray;
  // Earlier tries, and below them the newest one.
  Ref<ScrollView> view;
  Ref<SceneObject> now, vats;
  // The sample, and the same in large over the rows.
  Ref<GamePiece> TargetBtn, TargetImageGo;
  Ref<SceneObject> TargetImageParent, TargetImageParent_1, TargetBtn_1, TargetBtn_2;

  void OnStart() override;
  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  // Plants that are there already are used again and exchanged, as people do.
  Gesture Answer(bool right) override;

  // For the tutorial: the finger dyes with two plants exchanged, so that there is something to see.
  bool isTrying = false;
  // From 0.
  Game26OperatingAreaItem& Try(size_t number) const {
    return *game26OperatingAreaItems_.at(number);
  }

 private:
  std::optional<Vec2> Aim(Game26ChooseItem& item);
  void Drop(Game26ChooseItem& item, bool isPlaced);
  void Put(int plant, int slot);
  void ConfirmOkBtn();
  void OnOkBtnClick();
  void OnReuseBtnClick(const std::vector<int>& plants);
  void ShowTarget(bool isShown);

  // What a try says about the plants in its slots.
  static std::string Told(const std::vector<int>& colors, const std::vector<int>& sample);
  std::string Cloth() const;
  void ShowSample(SceneObject& parent, float size);
  void CreatGame26OperatingAreaItem();
  // How far the earlier rows are pushed up.
  float Above(size_t rows) const;
  // So much of `now`, from its top.
  void ShowEarlier(float height);
  Routine Dye();
  Routine MoveUp();

  Puzzle puzzle_;
  DragPlaces places_;
  std::vector<Ref<Game26OperatingAreaItem>> game26OperatingAreaItems_;
};

}  // namespace game26
