#pragma once
#include <string>
#include <vector>

#include "ui/PopUp.h"
#include "ui/WaitingButton.h"

// While it is open, friends are chosen on their list; its button deletes them after a question.
class DeleteFriendsBar : public PopUp {
  COMPONENT(DeleteFriendsBar, PopUp)
 public:
  Ref<WaitingButton> btnDeleteFriends;
  Ref<Text> chosenTxt;
  // It has opened or closed.
  Event<> changed;

  bool IsOpen() const { return isOpen_; }
  bool IsChosen(const std::string& userId) const;
  void Choose(const std::string& userId, bool isChosen);
  void ClickDeleteFriends();

  void OnWake() override;
  void Open() override;
  void Close() override;

 private:
  void Delete();
  void Refresh();
  std::vector<std::string> deleteFriendList;
  bool isOpen_ = false;
};
