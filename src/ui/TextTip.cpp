/*
 * A tap opens the tip with the position, content and offset that hold at that moment.
 */
#include "ui/TextTip.h"

#include "ui/CommonTextTipNode.h"
#include "ui/PointerListener.h"

EXPOSE(TextTip, offset, tipContent)

void TextTip::OnStart() {
  PointerListener::SetClick(this, this, [this] {
    CommonTextTipNode::CreateTextTip(Host().WorldPosition(), tipContent, offset);
  });
}
