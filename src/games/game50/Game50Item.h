#pragma once
#include "game/kit/GamePiece.h"
#include "games/game50/Game50Rules.h"

namespace game50 {

struct TileColors {
  engine::Color face, foot;
};

// A tile of the floor or a wall. It answers to the click, so that fingers may move the view.
class Game50Item : public GamePiece {
  COMPONENT(Game50Item, GamePiece)
 public:
  Board ItemType = kDown;
  Placed itemId;
  bool isMarked = false;
  std::function<void(Game50Item&)> onClick;

  void Init(float edge, Vec3 angles, const TileColors& normal, const TileColors& selected);
  void SetMarked(bool marked);
  // The shadow was right.
  void Glow();
  // It was no part of the shadow.
  void ShowWrong();

  unsigned Handles() const override { return GamePiece::Handles() | kClick; }
  void OnPointer(PointerEvent& event) override;

 private:
  void Dye(const TileColors& colors, float seconds);
  TileColors normal_, selected_;
};

}  // namespace game50
