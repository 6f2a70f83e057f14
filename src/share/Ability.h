#pragma once
#include <array>
#include <string>

#include "engine/Geometry.h"
#include "net/protocol/common.pb.h"

// What the house knows of an ability of the brain: its name, its colours on everything that belongs
// to it, and where its value stands. Templates use the styles "memory", "memoryTint" and so on.
//
//   const Ability& ability = Ability::Of(reply.brain_type());
//   bar->SetColor(ability.color);
struct Ability {
  wire::BRAIN_TYPE type;
  const char* style;   // "memory": also the beginning of its pictures and styles
  const char* nameId;  // a text id
  // On a game's page: the board from top to bottom, the foot below it, the ground from top to
  // bottom, and the scene from far to near.
  engine::Color boardTop, boardBottom, foot, stageTop, stageBottom;
  std::array<engine::Color, 3> scene;
  float (wire::BrainValue::*value)() const;
  float (wire::BrainValue::*progress)() const;
  // As the styles have them: "memory", "memoryTint", "memorySign", "memoryTag".
  engine::Color color, tint, sign, text;

  std::string Name() const;
  // What white words stand on.
  engine::Color Ground() const { return (sign + text) * 0.5f; }

  // The six in their order. An unknown type reads like the first.
  static const std::array<Ability, 6>& All();
  static const Ability& Of(int type);
};
