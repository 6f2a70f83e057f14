/*
 * Fills a list row for one game and opens the game from it. Show sets texts, picture, colours and
 * marks and remembers the number; Open combines that number with the mode, type and scheme that
 * the list has put on the card.
 */
#include "home/GameCard.h"

#include "engine/template/Styles.h"
#include "game/play/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"
#include "share/Ability.h"
#include "ui/PointerListener.h"

EXPOSE(GameCard, tile, picture, nameTxt, abilityTag, noteTxt, abilityTile, markImg, newMark, mode,
       type, scheme, Show, GameId, Open)

void GameCard::OnWake() { PointerListener::Get(&Host())->onClick.Add(this, &GameCard::Open); }

void GameCard::Show(int gameId, const std::string& note, Mark mark, bool isNew) {
  HOTFIX(gameId, note, mark, isNew);
  gameId_ = gameId;
  const bool isKnown = !SingleGameManager::GameRow(gameId).IsNone();
  nameTxt->SetText(isKnown ? SingleGameManager::GetGameName(gameId) : std::to_string(gameId));
  const Ability& ability = SingleGameManager::GetAbility(gameId);
  SingleGameManager::ShowPicture(*tile, *picture, gameId);
  abilityTile->SetColor(ability.tint);
  abilityTile->SetActive(isKnown);
  abilityTag->SetText(ability.Name());
  abilityTag->SetColor(ability.text);
  noteTxt->SetText(note);
  newMark->SetActive(isNew);
  // Indexed by Mark, so the order must follow the enum: Next is 1 and gives "play". None has no
  // picture and is hidden instead.
  constexpr const char* kMarks[] = {"", "play", "later", "done"};
  markImg->SetActive(mark != Mark::None);
  if (mark != Mark::None)
    markImg->SetSprite(std::string("Common/Button/") + kMarks[static_cast<int>(mark)]);
}

void GameCard::Open() {
  HOTFIX();
  // The number is looked up again at the tap, as an unknown game has no page to open.
  if (SingleGameManager::GameRow(gameId_).IsNone()) return;
  GameReadyNode::OpenGameReadyNode(mode, type, gameId_, scheme, nullptr, false);
}
