#pragma once
#include "ui/Node.h"

// A small bubble beside an element that explains it.
class CommonTextTipNode : public Node {
  COMPONENT(CommonTextTipNode, Node)
 public:
  // Of the text; 0: no limit.
  int maxWidth = 0;
  Ref<Text> content;

  // `position` is a place in the world, `text` a text id or a plain text.
  static void CreateTextTip(Vec2 position, std::string_view text, Vec2 offset = {});
};
