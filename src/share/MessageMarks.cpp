#include "share/MessageMarks.h"

#include <algorithm>
#include <string>

#include "engine/services/Preferences.h"

EXPOSE_RECORD(MessageMarks, IsAnyNew, IsTabMarked)

Event<> MessageMarks::changed;
int MessageMarks::importantUnread = 0;
int MessageMarks::feedbackAnswers = 0;

namespace {

struct MarkKeys {
  const char *flag, *left;
};
constexpr MarkKeys kKeys[] = {{"isSystemMessage", "tottleSystemMesUnReadNum"},
                              {"isFriendMessage", "tottleFriendMesUnReadNum"},
                              {"isChatMessage", "tottleChatMesUnReadNum"}};

const MarkKeys& KeysOf(MessageMarks::Group group) { return kKeys[static_cast<int>(group)]; }

void SetFlag(MessageMarks::Group group, bool isNew) {
  if (MessageMarks::IsNew(group) == isNew) return;
  Preferences::SetInt(KeysOf(group).flag, isNew);
  MessageMarks::changed();
}

}  // namespace

bool MessageMarks::IsNew(Group group) { return Preferences::GetInt(KeysOf(group).flag) != 0; }

bool MessageMarks::IsAnyNew() {
  return IsNew(Group::System) || IsNew(Group::Friend) || IsNew(Group::Chat);
}

void MessageMarks::Count(Group group, int unread) {
  SetFlag(group, unread > Preferences::GetInt(KeysOf(group).left));
}

void MessageMarks::Arrived(Group group) {
  const char* left = KeysOf(group).left;
  Preferences::SetInt(left, std::max<int64_t>(0, Preferences::GetInt(left) - 1));
  SetFlag(group, true);
}

void MessageMarks::Seen(Group group, int unread) {
  Preferences::SetInt(KeysOf(group).left, unread);
  SetFlag(group, false);
}

void MessageMarks::SetCounts(int important, int answers) {
  if (importantUnread == important && feedbackAnswers == answers) return;
  importantUnread = important;
  feedbackAnswers = answers;
  changed();
}

void MessageMarks::Forget() {
  importantUnread = feedbackAnswers = 0;
  changed();
}

std::vector<std::string> MessageMarks::Keys() {
  std::vector<std::string> keys;
  for (const MarkKeys& each : kKeys) keys.insert(keys.end(), {each.flag, each.left});
  return keys;
}
