#pragma once
#include <string>

#include "net/protocol/accounts.pb.h"
#include "share/HeadFrame.h"

// Somebody in a list: the head and the shortened name. A tap opens their page, unless the list is
// one of its own kind and has cleared `opensProfile`.
//
//   <Use name="row" template="Prefab/Share/UserRow"/>
//
//   row.Show(person.user_id(), person.nick_name(), person.sex(), person.head_url(), person.rank());
class UserRow : public Component {
  COMPONENT(UserRow, Component)
 public:
  Ref<HeadFrame> head;
  Ref<Text> nameTxt;
  bool opensProfile = true;
  // In the widths of Latin letters; a Chinese one counts twice.
  int nameLength = 20;

  void Show(const std::string& userId, const std::string& nick, wire::SEX sex,
            const std::string& headUrl, int matchRank = 0);
  const std::string& UserId() const { return userId_; }
  void OnWake() override;
  // Over the current panel, where there are such pages.
  static void OpenProfile(const std::string& userId);

 private:
  std::string userId_;
};
