/*
 * Picks one of two texts by what the game needs, then opens the popup with it.
 */
#include "game/ready/AchromatopsiaTip.h"

#include "foundation/AchromatopsiaManger.h"
#include "game/ready/GameReadyNode.h"

EXPOSE(AchromatopsiaTip, textCont)

void AchromatopsiaTip::Open() {
  HOTFIX();
  const int need = AchromatopsiaManger::GetNeed(GameReadyNode::gameReadyDataModel->gameId);
  textCont->SetTextId(need > 1 ? "351000739" : "351000738");
  PopUp::Open();
}
