#pragma once
#include <string>

#include "engine/Engine.h"
#include "net/protocol/common.pb.h"

// A game in a list: its picture, its name, its ability, how the user stands in it, and a mark. A
// tap opens its ready page, in the mode and programme that the list sets:
//
//   <Use name="row" template="Prefab/Home/GameCard"/>
//
//   card.mode = wire::TRAINING; card.scheme = wire::DAILY;
//   card.Show(game.game_id(), "Level 4", GameCard::Mark::Done);
class GameCard : public Component {
  COMPONENT(GameCard, Component)
 public:
  // What stands at the end of the row.
  enum class Mark { None, Next, Later, Done };

  Ref<Image> tile, picture;
  Ref<Text> nameTxt, abilityTag, noteTxt;
  Ref<Image> abilityTile, markImg;
  Ref<SceneObject> newMark;

  wire::GameMode mode = wire::CHALLENGE;
  wire::GameType type = wire::GAME_TYPE_NORMAL;
  wire::TrainSchemeEnum scheme = wire::TRAIN_SCHEME_ENUM_UNKNOWN;

  // A game that this app doesn't know shows its number, and takes no tap.
  void Show(int gameId, const std::string& note = "", Mark mark = Mark::None, bool isNew = false);
  int GameId() const { return gameId_; }
  void Open();
  void OnWake() override;

 private:
  int gameId_ = 0;
};
