/*
 * Offers the kinds of a relax game as toggles and starts a piece of one of them. RefreshData reads
 * both tables once and shows a row for each kind; PlayGame draws a piece at random from the kind
 * that is on, while Choose lets the user pick one on the wheels. Both end in Play, which stores
 * the piece and starts the game, after a question if its music calls for one.
 */
#include "rest/relax/GameReadyMeditationPnl.h"

#include <sstream>

#include "engine/controls/Toggle.h"
#include "foundation/MultilingualManager.h"
#include "game/GameConfig.h"
#include "game/play/SingleGameManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(GameReadyMeditationItem, offTxt, onTxt)
EXPOSE(GameReadyMeditationPnl, ItemParent, chooseDateBtn, Choose)

void GameReadyMeditationItem::Init(const LevelSelectPanl::Group& kind) {
  offTxt->SetText(kind.name);
  onTxt->SetText(kind.name);
}

void GameReadyMeditationPnl::GetConfig(int gameId) {
  const std::string game = "Game" + std::to_string(gameId);
  const auto textOf = [](const JsonData& row, const char* column) {
    return MultilingualManager::GetTextDescribeFromId(row.TryGetString(column));
  };
  // The pieces' own table is read first, because the kinds below list only ids and take the names
  // from here. The names are then copied into kinds_, while music_ stays for Play.
  std::map<int, std::string> names;
  for (const JsonData& row : GameConfig::tables(game + "DataConfig", gameId)) {
    const int piece = row.TryGetInt("MapId");
    names[piece] = textOf(row, "MapName");
    music_[piece] = row.TryGetString("Music");
  }
  for (const JsonData& row : GameConfig::tables(game + "TypeConfig", gameId)) {
    auto& kind = kinds_.emplace_back();
    kind.id = row.TryGetInt("GameTypeId");
    kind.name = textOf(row, "GameTypeName");
    std::istringstream pieces(row.TryGetString("DateIds"));
    // "3,7,12" gives three pieces in that order, and an empty text gives none. An id that the
    // first table lacks gets an empty name.
    for (std::string piece; std::getline(pieces, piece, ',');) {
      const int id = std::atoi(piece.c_str());
      kind.pieces.emplace_back(id, names[id]);
    }
  }
}

void GameReadyMeditationPnl::RefreshData(GameReadyDataModel& model) {
  HOTFIX(model);
  // Also keeps GetConfig from running twice, which would append every kind again.
  if (!kinds_.empty()) return;  // what was chosen stays
  GetConfig(model.gameId);
  ItemParent->Show(kinds_, &LevelSelectPanl::Group::id, &GameReadyMeditationItem::Init);
  if (kinds_.empty()) return;
  ItemParent->Rows().front()->Get<Toggle>()->SetOn(true);
  chooseDateBtn->SetActive(kinds_.front().pieces.size() > 1);
  PointerListener::SetClick(chooseDateBtn, this, &GameReadyMeditationPnl::Choose);
}

void GameReadyMeditationPnl::PlayGame() {
  HOTFIX();
  const auto rows = ItemParent->Rows();
  // Rows and kinds_ are matched by index, so the rows must stay in the order in which RefreshData
  // showed them.
  for (size_t i = 0; i < rows.size(); ++i) {
    const auto& pieces = kinds_[i].pieces;
    // A kind without pieces is passed over, as there would be nothing to draw from. If no row
    // qualifies, no game starts.
    if (!rows[i]->Get<Toggle>()->IsOn() || pieces.empty()) continue;
    // The draw is an index: with three pieces it must be 0, 1 or 2.
    const int drawn = Random::Main().Range(0, static_cast<int>(pieces.size()));
    return Play(pieces[static_cast<size_t>(drawn)].first, *readyNode->btnPlayGame);
  }
}

void GameReadyMeditationPnl::Choose() {
  HOTFIX();
  // Once the game is starting, the choice can't be changed any more.
  if (readyNode->IsStartGame()) return;
  LevelSelectPanl& wheels = *readyNode->levelSelectPanl;
  wheels.OpenFor(kinds_, "relax.choose",
                 Bind(this, [this, &wheels](int piece) { Play(piece, *wheels.confirmBtn); }));
}

void GameReadyMeditationPnl::Play(int piece, WaitingButton& button) {
  // StartGame isn't told the piece, so it has to stand here before the start.
  SingleGameManager::Instance().GameDateId = piece;
  // The button is held by reference and so must outlive the question.
  const Action start = Bind(this, [this, &button] { readyNode->StartGame(1, button); });
  // A piece without music has an empty text here and starts without a question.
  const std::string& music = music_[piece];
  if (!music.empty() && SingleGameManager::GetNeedCacheHint(music))
    TipManager::OpenTip(TipType::ChooseTip, "463300010", 0, start);
  else
    start();
}
