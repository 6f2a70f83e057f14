#pragma once
#include "engine/controls/ScrollView.h"
#include "ui/Node.h"

class RowList;
class TrainResultItem;
namespace wire {
class RequestTrainingReport_S2C;
class TrainItemSimpleSettle;
}  // namespace wire

// A game of today, with its score.
class TodayTrainResultItem : public Component {
  COMPONENT(TodayTrainResultItem, Component)
 public:
  Ref<Text> gameName, score;
  Ref<SceneObject> newRecordObj;
  void InitData(const wire::TrainItemSimpleSettle& data);
};

// A day of the last week: ticked when the user trained, joined with its neighbours when they did on
// those, too.
class WeekSingleItem : public Component {
  COMPONENT(WeekSingleItem, Component)
 public:
  struct Day {
    int index = 0, dayOfWeek = 0;
    bool isFinish = false, isNextFinish = false;
  };
  Ref<SceneObject> finishMark, ground, joint;
  Ref<Text> weekNum;
  void InitData(const Day& day);
};

// What the training of today has brought, once the plan is done: the brain value, each ability,
// each game, the days of the week, new badges.
class TrainResultNode : public Node {
  COMPONENT(TrainResultNode, Node)
 public:
  // The user comes from the last game.
  static bool isPlayAudio;

  Ref<TrainResultItem> brainValueItem, vitalityItem;
  // One `TrainResultItem` for each ability, named by its number.
  Ref<SceneObject> dataParent;
  Ref<RowList> todayTrainResultParent, weedSingleItemParent, badgeItemParent;
  Ref<Text> addTrainDay, bottomDesText;
  Ref<SceneObject> games, badges, btnShare, closeBtn;
  Ref<ScrollView> view;
  // Covers the buttons in the picture that is shared.
  Ref<SceneObject> trainResultSharePanl;

  void Init() override;
  void Open() override;
  void Close(bool isActiveClose = true) override;
  void SetBottomDescribe();
  Routine PrintScreenAndShare();

 private:
  void ShowKnownValues();
  void RefreshTrainResult(const wire::RequestTrainingReport_S2C& reply);
  void TottleTrainingResult(const wire::RequestTrainingReport_S2C& reply);
  Routine LandToday();
  static void AskForTrainedDays();
};
