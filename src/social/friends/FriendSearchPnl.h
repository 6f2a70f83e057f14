#pragma once
#include <string>

#include "net/protocol/social.pb.h"
#include "ui/PagedList.h"
#include "ui/PopUp.h"

// Whom the server has found for a text, page by page.
class FriendSearchPnl : public PopUp {
  COMPONENT(FriendSearchPnl, PopUp)
 public:
  Ref<PagedList> results;
  Ref<SceneObject> card;
  // Also by the back key.
  Event<> cancelled;

  // Nothing for the text that it has searched for already.
  void Find(const std::string& text);
  void Close() override;

 protected:
  void Closed() override;

 private:
  Pending Ask(int page);
  void RefreshListOrNot(const wire::FindFriend_S2C& reply);
  void Empty();
  std::string tempTxt;
};
