#pragma once
#include "ui/Node.h"
#include "ui/PopUp.h"

enum class PanlAnimType { Point = 0, Scale = 1 };

// Closes the window that it sits on by the back key; for windows whose own class is no `PopUp`.
class GetTouchEscap : public PopUp {
  COMPONENT(GetTouchEscap, PopUp)
 public:
  // The panel underneath.
  Optional<Node> nodeBase;
  // Closed together with the window.
  Optional<Node> curNode;
  // What moves; the window closes once all of its animation is over.
  PanlAnimType panlAnimType = PanlAnimType::Scale;

  void SetBaseNode(Node* node) { nodeBase = node; }

 protected:
  void Closed() override;
};
