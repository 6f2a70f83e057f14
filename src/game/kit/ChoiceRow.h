#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/controls/Toggle.h"
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/kit/GamePiece.h"

// One of a `ChoiceRow`: it sinks under the finger and stays lit.
class Choice : public GamePiece {
  COMPONENT(Choice, GamePiece)
 public:
  Ref<Toggle> light;
  // The same twice, dark and lit.
  Optional<Text> label, litLabel;
  Optional<Image> icon, litIcon;
  // What a template says: a picture and a text id.
  std::string sign, words;

  // As large as fits.
  void Show(std::string_view text);
  void SetFontSize(float size);
  void OnWake() override;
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
// Tools and what has a look of its own stand in the template instead, each a `Choice`:
//
//   <ChoiceRow name="tools" …>
//     <Use template="Prefab/Game/Tool" left="0" sign="Common/Icon/edit" words="game20.fill"/> …
class ChoiceRow : public ToggleGroup {
  COMPONENT(ChoiceRow, ToggleGroup)
 public:
  float spacing = 17;
  // In several rows of so many, each so high; 0: one row, as high as this.
  int columns = 0;
  float rowHeight = 0;
  // What `Offer` makes them from.
  std::string choice = "Prefab/Game/Choice";
  std::function<void(int index)> onChoose;

  // Replaces them all; together they are as wide as the row, and their words are of one size.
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
