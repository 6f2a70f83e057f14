/*
 * Shows the games of a plan and remembers the first unfinished one for Play. ShowLast bridges the
 * time until the server answers, with today's stored plan or with placeholders; Show stores each
 * plan it draws and hides the placeholders.
 */
#include "home/train/PlanList.h"

#include <algorithm>

#include "game/play/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"
#include "home/LastReply.h"
#include "ui/RowList.h"

EXPOSE(PlanList, games, unknown, Play, CurrentGame, Show)

bool PlanList::ShowLast() {
  wire::RequestTrainInfo_S2C plan;
  const bool isKnown = LastReply::Read(plan, LastReply::Age::Today);
  if (isKnown) Show(plan);
  if (isKnown || !unknown) return isKnown;
  // Most days have as many games as the one before: then nothing moves when they come.
  constexpr int kFirstDay = 3;
  // Here a plan of any age will do, since only its length counts: four games yesterday leave the
  // first four placeholders visible.
  int left = LastReply::Read(plan) ? plan.train_item_list_size() : kFirstDay;
  for (SceneObject* card : unknown->Children()) card->SetActive(left-- > 0);
  return false;
}

void PlanList::Show(const wire::RequestTrainInfo_S2C& plan) {
  HOTFIX(plan);
  LastReply::Keep(plan);
  // A single entry in the enhanced list is enough to replace the plan's own id.
  scheme_ = plan.enhanced_training_list().empty() ? plan.id() : wire::ENHANCED_TRAINING;
  const auto& list = plan.train_item_list();
  const auto next = std::ranges::find(list, false, &wire::TrainItem::is_finish);
  // Must be set before the cards are drawn, because ShowGame compares each game with it to mark
  // the next one.
  currentGame_ = next == list.end() ? 0 : next->game_id();
  games->Show(list, &wire::TrainItem::game_id,
              [this](GameCard& card, const wire::TrainItem& game) { ShowGame(card, game); });
  if (unknown) unknown->SetActive(false);
}

void PlanList::ShowGame(GameCard& card, const wire::TrainItem& game) {
  card.mode = wire::TRAINING;
  card.scheme = wire::DAILY;
  card.Show(game.game_id(), SingleGameManager::GetGradeByGradeId(game.grade_id()),
            game.is_finish()                 ? GameCard::Mark::Done
            : game.game_id() == currentGame_ ? GameCard::Mark::Next
                                             : GameCard::Mark::Later);
}

void PlanList::Play() {
  HOTFIX();
  if (currentGame_)
    GameReadyNode::OpenGameReadyNode(wire::TRAINING, wire::GAME_TYPE_NORMAL, currentGame_, scheme_,
                                     nullptr, false);
}
