#pragma once
#include "engine/Engine.h"

// Gives its picture or text the colour that belongs to it in a game of this ability, so that boards
// and grounds come from one template for all games.
class AbilityColor : public Component {
  COMPONENT(AbilityColor, Component)
 public:
  // `Head`: what white texts stand on, at the top of a page.
  enum class Part { Sign, Text, Head, Board, Foot, Shadow, Stage, Far, Middle, Near };
  Part part = Part::Sign;

  void OnStart() override;
};
