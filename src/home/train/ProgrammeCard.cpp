/*
 * Shows a programme's picture and titles and opens its page on a tap. The click handler reads
 * scheme_ at the moment of the tap, so a card that is shown anew opens its current programme.
 */
#include "home/train/ProgrammeCard.h"

#include "home/result/MoreTrainInfoNode.h"
#include "ui/PointerListener.h"

EXPOSE(ProgrammeCard, picture, titleTxt, subTitleTxt, Show)

void ProgrammeCard::OnWake() {
  PointerListener::Get(&Host())->onClick.Add(
      this, [this] { MoreTrainInfoNode::OpenTrainInfoNode(scheme_); });
}

void ProgrammeCard::Show(int scheme) {
  scheme_ = scheme;
  const JsonData& row = MoreTrainInfoNode::RowOf(scheme);
  picture->SetSprite("Home/Sprite/Programmes/" + row["LittleIcon"].Text());
  titleTxt->SetTextId(row["Title"].Text());
  subTitleTxt->SetTextId(row["SubTitle"].Text());
}
