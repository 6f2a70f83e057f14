#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/kit/Game37Model.h"
#include "game/kit/Gesture.h"
#include "game/kit/Palette.h"
#include "game/kit/Steps.h"
#include "game/kit/ZoomView.h"

// A piece of the drawing; only what can be seen of it takes a touch.
class PaintPiece : public Image {
  COMPONENT(PaintPiece, Image)
 public:
  unsigned Handles() const override { return kClick; }
  void OnPointer(PointerEvent& event) override;
};

// A drawing that is painted piece by piece with the colour that is lit on the palette. Two fingers
// zoom it and never paint. A piece counts as painted in the colour that it is aimed at, however far
// it has faded; steps can be undone and done again.
//
//   board->Show("Game39DataConfig", 3);
//   board->onPaint = [this] { finishBtn->SetActive(board->IsFinished()); };
class PaintBoard : public Component {
  COMPONENT(PaintBoard, Component)
 public:
  Ref<ZoomView> view;
  Ref<SceneObject> pieces;
  Optional<Palette> palette;
  engine::Color initColor;  // of a piece that isn't painted
  // Behind all drawings, if the template has any: they are painted only while that is switched on,
  // and a drawing is finished without them.
  std::vector<Ref<PaintPiece>> grounds;
  bool isGroundOpen = false;
  std::function<void()> onPaint;

  // Makes all pieces anew, unpainted. The game's table and its sheets have the same name. Throws
  // when there is no such drawing.
  const Game37Model& Show(const std::string& table, int mapId);
  const Game37Model& Picture() const { return *picture_; }
  // The colours that the pieces have or are turning into.
  const std::vector<engine::Color>& Colors() const { return steps_.Now(); }
  int Count() const { return static_cast<int>(picture_ ? picture_->SpritId.size() : 0); }
  PaintPiece& Piece(int index) const { return *made_.at(static_cast<size_t>(index)); }
  // Near the middle of that piece, with nothing else so far around, or as far as there is room: for
  // a finger in `Answer`, or for what is to lie on the piece. As a place of the whole board, so
  // that a tutorial lights all of it.
  Gesture::Place PlaceOf(int piece, float room = 18) const;
  // A part that isn't painted; null when the drawing has none of that name.
  SceneObject* Part(std::string_view name) const;

  // What is seen for a while, but was never painted.
  void Tint(const std::vector<engine::Color>& colors, float seconds);

  void Paint(int index, const engine::Color& color);
  bool CanUndo() const { return steps_.Count() > 0; }
  bool CanRedo() const { return steps_.Undone() > 0; }
  void Undo();
  void Redo();
  bool IsBlank() const { return Blank() == steps_.Now(); }
  // All white again, as one step.
  void Clear();
  bool IsFinished() const;
  // What isn't painted yet blinks, and all of the drawing is seen.
  void ShowBlank();

  // For the pieces.
  void Tap(const PaintPiece& piece, Vec2 world);

 private:
  bool IsAt(int piece, Vec2 world) const;
  std::vector<engine::Color> Blank() const;
  void Stepped(const std::vector<engine::Color>& colors);

  std::unique_ptr<Game37Model> picture_;
  std::vector<Ref<PaintPiece>> made_;  // and the grounds
  std::vector<engine::Color> ground_;  // as the template has them
  Steps<std::vector<engine::Color>> steps_;
};
