/*
 * Passes the closing of the pop-up on to curNode, unless that is closing already.
 */
#include "ui/GetTouchEscap.h"

EXPOSE(GetTouchEscap, nodeBase, curNode, panlAnimType, SetBaseNode)

void GetTouchEscap::Closed() {
  if (curNode && !curNode->IsClosing()) curNode->Close(true);
}
