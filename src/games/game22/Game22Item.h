#pragma once
#include "game/kit/GamePiece.h"
#include "games/game22/Game22Rules.h"

namespace game22 {

// A ticket: small while it is to be remembered, large while it is asked for.
class Game22Item : public GamePiece {
  COMPONENT(Game22Item, GamePiece)
 public:
  Ref<Image> head, bird;
  std::vector<Ref<Text>> ticketTitles;  // of all fields
  std::vector<Ref<Image>> blanks;       // below those that can be asked for; small ones have none
  std::vector<Ref<Text>> slips;         // above them, struck out: what was chosen and isn't right

  void Show(const Game22Ticket& ticket, int type, bool isWhole);
  // This field is asked for now; -1: none.
  void Ask(int field);
  // The word flies up into its field.
  void Fill(int field, const std::string& word);
  const std::string& Word(int field) const;
  // It should have been this one: what was chosen is struck out above it.
  void Correct(int field, const std::string& word);

 private:
  void Write(int field, const std::string& word);
  std::vector<float> sizes_;
};

}  // namespace game22
