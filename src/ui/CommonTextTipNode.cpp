/*
 * Opens a float node with a text bubble, sizes the bubble to the measured text and sets it beside
 * the given point, within the canvas.
 */
#include "ui/CommonTextTipNode.h"

#include "foundation/MultilingualManager.h"
#include "ui/NodeManager.h"

EXPOSE(CommonTextTipNode, maxWidth, content, CreateTextTip)

void CommonTextTipNode::CreateTextTip(Vec2 position, std::string_view text, Vec2 offset) {
  HOTFIX_STATIC(position, text, offset);
  auto* tip = NodeManager::OpenFloatNode<CommonTextTipNode>();
  if (!tip) return;
  Text& content = *tip->content;
  content.SetText(MultilingualManager::GetTextDescribeFromId(text));
  float width = content.PreferredWidth();
  if (tip->maxWidth > 0) width = std::min(width, static_cast<float>(tip->maxWidth));
  // The height is measured at the limited width, since a narrower text breaks into more lines.
  const float height = content.PreferredHeight(width);
  content.Host().SetSize({width, height});
  SceneObject& bubble = *tip->main;
  bubble.SetSize({width + 50, height + 30});

  // Towards the middle of the screen.
  const Vec2 canvas = Stage::CanvasSize(), away = bubble.Size() / 2 + Vec2{50, 50};
  // With a bubble 300 wide on a canvas 1080 wide, a point at x 900 gives 700 and one at 300 gives
  // 500.
  position.x += position.x > canvas.x / 2 ? -away.x : away.x;
  position.y += position.y > canvas.y / 2 ? -away.y : away.y;
  position += offset;
  const Vec2 inside = bubble.Size() / 2 + Vec2{24, 24};
  // std::clamp needs a lower bound no greater than the upper one; the max keeps that true for a
  // bubble too large for the canvas.
  position.x = std::clamp(position.x, inside.x, std::max(inside.x, canvas.x - inside.x));
  position.y = std::clamp(position.y, inside.y, std::max(inside.y, canvas.y - inside.y));
  bubble.SetWorldPosition(position);
}
