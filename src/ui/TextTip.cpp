#include "ui/TextTip.h"

#include "ui/CommonTextTipNode.h"
#include "ui/PointerListener.h"

EXPOSE(TextTip, offset, tipContent)

void TextTip::OnStart() {
  PointerListener* listener = PointerListener::Get(this);
  listener->onClick.Clear();
  listener->onClick.Add(this, [this] {
    CommonTextTipNode::CreateTextTip(Host().WorldPosition(), tipContent, offset);
  });
}
