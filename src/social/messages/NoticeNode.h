#pragma once
#include <deque>
#include <string>

#include "ui/Node.h"

namespace wire {
class Notice_S2C;
}

// Announcements of the server: a strip above whatever is open, through which one after the other
// runs from right to left. It goes after the last one.
class NoticeNode : public Node {
  COMPONENT(NoticeNode, Node)
 public:
  // In canvas units a second.
  float noticeMoveSpeed = 100;
  Ref<SceneObject> noticeGroup;
  Ref<Text> noticeItemPf;

  // With the other managers, at the start of the app.
  static void Connect();
  static void ShowNotice(const wire::Notice_S2C& notice);
  void PlayNewNotice(const std::string& content);

 private:
  Routine PlayNotice();
  std::deque<std::string> allNotice;
  Routine playing_;
};
