#pragma once
#include "engine/controls/Button.h"
#include "game/kit/DragPlaces.h"
#include "game/kit/GameOf.h"
#include "games/game29/Game29CheckPointDataModel.h"
#include "games/game29/Game29Item.h"

namespace game29 {

// Look at the cabinet, then put each exhibit back, and what was never there into the store.
class Game29Node : public GameOf<Game29CheckPointDataModel> {
  COMPONENT(Game29Node, SingleGameBase)
 public:
  std::vector<Ref<DragPlace>> inventoryPos;
  std::vector<Ref<SceneObject>> dark;  // over wrong niches
  Ref<DragTray> tray;
  Ref<SceneObject> look, discardPos, discardText;
  Ref<Button> btnPlay, btnOk;
  Ref<Text> timeText;
  int timeTextNum = 0;  // seconds that are left to look

  void OnStart() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  // Exhibit by exhibit, and then the button.
  Gesture Answer(bool right) override;
  // A longer or shorter look, by how the time of the play compares with that of the level.
  void SyncTime(int time) override;
  // Nothing can be moved yet.
  bool IsLooking() const { return isLooking_; }

 private:
  Routine TimePlay();
  void OnPlayClick();
  Routine ChangeSence();
  std::optional<Vec2> Aim(Game29Item& item);
  void Drop(Game29Item& item, bool isPlaced);
  void Refresh();
  void OnOkClick();
  bool IsOverStore(const Game29Item& item) const;
  Vec2 StoreAt(size_t index, size_t count) const;
  float StoreStep(size_t count) const;  // from one to the next
  void ArrangeStore();
  bool ShowHomes();  // whether anything stood elsewhere
  std::vector<Game29Item*> Items() const { return tray->All<Game29Item>(); }

  std::vector<Game29ItemModel> models_;
  DragPlaces places_;
  std::vector<Ref<Game29Item>> store_;
  std::vector<Ref<SceneObject>> shown_;  // while people look
  bool isLooking_ = false, isChecked_ = false;
  double startTime_ = 0;
};

}  // namespace game29
