#pragma once
#include <string>
#include <vector>

#include "engine/Engine.h"

// The red dots that tell of new messages. The message centre and the chat say how many there are;
// pages show their dots by this and redraw them at `changed`:
//
//   mark->SetActive(MessageMarks::IsAnyNew());
//   MessageMarks::changed.Add(this, &MyPage::RefreshMarks);
class MessageMarks {
  RECORD(MessageMarks)
  enum class Group { System, Friend, Chat };

  static Event<> changed;
  // Of what is stored: important ones, and answers to the user's feedback.
  static int importantUnread, feedbackAnswers;

  // Something came since the user last looked.
  static bool IsNew(Group group);
  static bool IsAnyNew();
  // So many are unread now: new are those that are more than when the user left.
  static void Count(Group group, int unread);
  // One more has come just now, perhaps where something was unread already.
  static void Arrived(Group group);
  // The user sees the group, or leaves it.
  static void Seen(Group group, int unread);
  // Also on the main page's own tab.
  static bool IsTabMarked() { return importantUnread > 0 && IsAnyNew(); }
  static void SetCounts(int important, int answers);
  // At the logout. What the user has seen stays seen, and is theirs alone: see `OwnMarks`.
  static void Forget();
  // Under which it is kept.
  static std::vector<std::string> Keys();
};
