/*
 * Shows a warm-up game as a tile that starts it at level 1 when tapped. The result below comes
 * from the scores of EvalGameManager, read once at the start and again whenever the manager
 * reports a change.
 */
#include "eval/games/EvalGameItem.h"

#include "engine/template/Styles.h"
#include "eval/games/EvalGameManager.h"
#include "foundation/MiscUtils.h"
#include "game/play/SingleGameManager.h"
#include "ui/PointerListener.h"

EXPOSE(EvalGameItem, gameId, tile, icon, nameTxt, scoreTxt)

void EvalGameItem::OnStart() {
  EvalGameManager& games = EvalGameManager::Instance();
  SingleGameManager::ShowPicture(*tile, *icon, gameId);
  nameTxt->SetText(SingleGameManager::GetGameName(gameId));
  PointerListener::Get(this)->onClick.Add(this, [this, &games] { games.OpenGame(gameId, 1); });
  games.changed.Add(this, &EvalGameItem::Refresh);
  // The event tells only of plays to come, so a result from before has to be read here.
  Refresh();
}

void EvalGameItem::Refresh() {
  const auto& scores = EvalGameManager::Instance().scores;
  const auto last = scores.find(gameId);
  // Without a finished play there is no entry, and the line stays hidden.
  scoreTxt->SetActive(last != scores.end());
  if (last == scores.end()) return;
  const auto [score, target] = last->second;
  scoreTxt->SetText(MiscUtils::Format("{0:N0} / {1:N0}", score, target));
  // Reaching the target exactly is enough: 200 of 200 gets the colour of a right answer.
  scoreTxt->SetColor(Styles::ColorOf(score >= target ? "rightText" : "soft"));
}
