#pragma once
#include "home/GameCard.h"
#include "net/protocol/training.pb.h"

class RowList;

// The games of today's plan, in the server's order. A tap on one opens its ready page; `Play` opens
// that of the first one that isn't done.
class PlanList : public Component {
  COMPONENT(PlanList, Component)
 public:
  Ref<RowList> games;
  // Holds their place until they are known.
  Optional<SceneObject> unknown;

  // What the device knows of today, until there is an answer. False when that is nothing.
  bool ShowLast();
  void Show(const wire::RequestTrainInfo_S2C& plan);
  void Play();
  // 0 when all are done, or none are known.
  int CurrentGame() const { return currentGame_; }

 private:
  void ShowGame(GameCard& card, const wire::TrainItem& game);
  int currentGame_ = 0;
  // The game that is due is done in this programme, any other one always in the daily one.
  wire::TrainSchemeEnum scheme_ = wire::DAILY;
};
