/*
 * Fills the card with a picture and texts, then hands its host object to `ShareNode` for sharing.
 */
#include "game/settle/ShareCard.h"

#include "share/ShareNode.h"

EXPOSE(ShareCard, picture, titleTxt, valueTxt, describeTxt, Share)

void ShareCard::Share(const std::string& component, const std::string& pictureName,
                      const std::string& title, const std::string& value,
                      const std::string& describe) {
  HOTFIX(component, pictureName, title, value, describe);
  picture->SetSprite("Common/OtherSprite/" + pictureName);
  titleTxt->SetText(title);
  valueTxt->SetText(value);
  // An empty value hides the number; setting it each time brings it back for the next share.
  valueTxt->SetActive(!value.empty());
  describeTxt->SetText(describe);
  ShareNode::ShareScreen(component, &Host());
}
