#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/controls/Toggle.h"
#include "engine/text/Text.h"
#include "game/kit/GamePiece.h"

// One of a `ChoiceRow`: it sinks under the finger and stays lit.
class Choice : public GamePiece {
  COMPONENT(Choice, GamePiece)
 public:
  Ref<Toggle> light;
  Optional<Text> label, litLabel;  // the same words, dark and lit

  // As large as fits.
  void Show(std::string_view words);
};

// A row of things to choose from, of which one stays lit: digits, words, tools. It answers to the
// press, and like all pieces only while the game takes input.
//
//   <Use name="digits" template="Prefab/Game/ChoiceRow" top="1634"/>
//
//   digits->Offer({"1", "2", "3"});                         // none is lit yet
//   digits->onChoose = [this](int index) { … };             // also when it was lit before
//   return {digits->At(2), 0.5f};                           // for `Answer`
//
// With looks of their own the choices stand in the template instead, each a `Choice`.
class ChoiceRow : public ToggleGroup {
  COMPONENT(ChoiceRow, ToggleGroup)
 public:
  float spacing = 17;
  // What `Offer` makes them from.
  std::string choice = "Prefab/Game/Choice";
  std::function<void(int index)> onChoose;

  // Replaces them all; together they are as wide as the row.
  void Offer(const std::vector<std::string>& words);
  // Without a touch; -1 puts out the light.
  void Choose(int index);
  int Chosen() const;  // -1: none
  int Count() const { return static_cast<int>(choices_.size()); }
  Choice& At(int index) const { return *choices_.at(static_cast<size_t>(index)); }

  void OnWake() override;

 private:
  void Add(Choice& made);

  std::vector<Ref<Choice>> choices_;
};
