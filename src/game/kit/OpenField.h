#pragma once
#include <vector>

#include "game/kit/GamePiece.h"

// A place without cells, for pieces that move by themselves: each comes on its own, goes its way
// (`Travel`) and is touched where it is seen.
//
//   Game53Item& rock = field->Add(model, &Game53Node::Tap);
//
// The items are made from the game's template that is named like their class.
class OpenField : public Component {
  COMPONENT(OpenField, Component)
 public:
  // `Item::Show(model)`, then `tap` for each touch while the game takes input.
  template <class Model, class Game, class Item>
  Item& Add(const Model& model, void (Game::*tap)(Item&)) {
    Item& item = static_cast<Item&>(Make(Item::typeInfo));
    item.Show(model);
    Game* game = &static_cast<Game&>(item.Game());
    item.onTap = [game, tap](GamePiece& piece) { (game->*tap)(static_cast<Item&>(piece)); };
    return item;
  }
  // What is there now, from back to front.
  template <class Item>
  std::vector<Item*> All() const {
    return Host().GetAllBelow<Item>();
  }
  void Clear() { Host().DestroyChildren(); }

 private:
  GamePiece& Make(const TypeInfo& item);
};
