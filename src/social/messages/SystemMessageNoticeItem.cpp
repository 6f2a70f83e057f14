/*
 * Shows one message as a row, with a head for messages of people and an icon for the others, and
 * reacts to taps. SetProperty keeps a copy of the message, from which the texts, the colours and
 * the taps work. Reading and deleting are left to SystemMessageNoticeManager; the row doesn't
 * change its own state for them.
 */
#include "social/messages/SystemMessageNoticeItem.h"

#include <algorithm>

#include "engine/template/Styles.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "share/HeadFrame.h"
#include "share/RuntimeTool.h"
#include "share/UserRow.h"
#include "social/messages/GiftMessageManager.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(SystemMessageNoticeItem, Tips, Icon, tile, head, txt_Tittle, txt_Content, txt_Time,
       SetProperty, OnClick)

namespace {

const char* IconOf(wire::SystemMessageTypeEnum type) {
  switch (type) {
    case wire::SYSTEM_MESSAGE_UPDATE_VERSION_LOG:
      return "version";
    case wire::SYSTEM_MESSAGE_PROMOTION:
    case wire::SYSTEM_MESSAGE_BRAIN_ACTIVE:
      return "promotion";
    case wire::SYSTEM_MESSAGE_WITH_GIFT:
      return "gift";
    case wire::SYSTEM_MESSAGE_WEEKLY_GENERATE:
      return "week";
    case wire::SYSTEM_MESSAGE_YEAR_GENERATE:
      return "year";
    default:
      return "news";
  }
}

void OpenPanel(const char* name) {
  // A panel whose type isn't registered is passed over without a word.
  if (TypeInfo::ByName(name)) NodeManager::OpenNode(name);
}

// Whom a title tells of: what stands before the words that they have added or passed the user.
std::string NameIn(const std::string& title) {
  // The words may stand in the title as a tag or already translated, so both forms are tried. The
  // match furthest right wins: "Anna <L>700100820</L>" gives "Anna", and a name that contains the
  // same words isn't cut short. Without a match end stays 0 and the name is empty.
  size_t end = 0;
  for (const std::string id : {"700100820", "700100830"})
    for (const std::string& deed :
         {"<L>" + id + "</L>", MultilingualManager::GetTextDescribeFromId(id)})
      if (const size_t at = title.rfind(deed); at != title.npos) end = std::max(end, at);
  const std::string name = title.substr(0, end);
  return name.substr(0, name.find_last_not_of(" \n") + 1);
}

}  // namespace

void SystemMessageNoticeItem::OnWake() {
  PointerListener* listener = PointerListener::Get(this);
  // Each press starts with the flag down. Otherwise a long press that no click follows would
  // swallow the next tap.
  listener->onDown.Add(this, [this] { isLongPress = false; });
  listener->onClick.Add(this, &SystemMessageNoticeItem::OnClick);
  listener->onLongPress.Add(this, &SystemMessageNoticeItem::ClickMessageItemOnLongPress);
}

void SystemMessageNoticeItem::SetProperty(const SystemMessageNoticeData& data) {
  HOTFIX(data);
  // The name that may be filled in below goes into this copy; the manager's message stays as it
  // came.
  systemMessage = data.systemMessage;
  const bool isOfFriend =
      SystemMessageNoticeManager::IsOneOf(SystemMessageNoticeManager::allSystemMessageTypes_Friends,
                                          systemMessage.system_message_type());
  head->Host().SetActive(isOfFriend);
  tile->SetActive(!isOfFriend);
  if (isOfFriend)
    head->SetHeadFrame(0, systemMessage.sex(), systemMessage.avatar_url());
  else
    Icon->SetSprite(GiftMessageManager::GetIcon(IconOf(systemMessage.system_message_type())));
  if (isOfFriend && systemMessage.nick_name().empty())
    systemMessage.set_nick_name(NameIn(systemMessage.title()));
  const bool hasName = isOfFriend && !systemMessage.nick_name().empty();
  txt_Content->Host().SetActive(hasName);
  // Without a name the whole title goes into the first text and the second one is hidden.
  hasName ? ShowFriend() : txt_Tittle->SetText(systemMessage.title());
  txt_Time->SetText(Written::Date(systemMessage.time()));
  SetTips(systemMessage.is_read());
}

// The title is somebody's name, which stands as they typed it, and behind it what they have done.
void SystemMessageNoticeItem::ShowFriend() {
  constexpr int kNameLength = 20;
  const std::string& name = systemMessage.nick_name();
  std::string_view deed = systemMessage.title();
  // The full name is cut off before it is shortened for display, as a shortened one would no
  // longer match: "Anna has added you" leaves "has added you". A title that doesn't start with the
  // name is kept whole.
  if (deed.starts_with(name)) deed.remove_prefix(name.size());
  // Naming the base class calls its SetText and not that of MultilingualText, which the other
  // texts go through.
  txt_Tittle->Text::SetText(RuntimeTool::ReduceNickNameToLength(name, kNameLength));
  txt_Content->SetText(Trimmed(deed));
}

void SystemMessageNoticeItem::SetTips(bool isRead) {
  constexpr float kPale = 0.55f;
  const bool isGift = systemMessage.system_message_type() == wire::SYSTEM_MESSAGE_WITH_GIFT &&
                      !systemMessage.is_received() && !systemMessage.is_expired();
  Tips->SetActive(!isRead);
  Icon->Host().SetOpacity(isRead ? kPale : 1);
  txt_Tittle->SetBold(!isRead);
  // A gift that can still be taken keeps the main colour even after reading; only then does it
  // matter whether the message was read.
  txt_Tittle->SetColor(Styles::ColorOf(isGift ? "main" : isRead ? "soft" : "ink"));
}

void SystemMessageNoticeItem::OnClick() {
  HOTFIX();
  // The click that ends a long press is used up here, so the message isn't opened behind the
  // question whether to delete it.
  if (std::exchange(isLongPress, false)) return;
  // Reading moves the row, and may give it another message.
  const wire::SystemMessage message = systemMessage;
  const auto type = message.system_message_type();
  SystemMessageNoticeManager& messages = SystemMessageNoticeManager::Instance();
  // Marking comes before the switch, so the message counts as read even if the panel for its type
  // can't be opened.
  messages.SetReadedMessage(type, message.id());
  switch (type) {
    case wire::SYSTEM_MESSAGE_FRIEND:
    case wire::SYSTEM_MESSAGE_FRIEND_ADD:
    case wire::SYSTEM_MESSAGE_FRIEND_BRAIN_BEYOND:
      return UserRow::OpenProfile(message.user_id());
    case wire::SYSTEM_MESSAGE_COMMENT_REPLY:
      if (TypeInfo::ByName("GameCommonRevertNode"))
        NodeManager::Open("GameCommonRevertNode", message.record_id());
      return;
    case wire::SYSTEM_MESSAGE_WEEKLY_GENERATE:
      return OpenPanel("WeeklyReportNode");
    case wire::SYSTEM_MESSAGE_YEAR_GENERATE:
      return OpenPanel("AnnalsMessageTipNode");
    default:
      // Other types, gifts and promotions among them, open the page with the full message.
      return messages.Open(type, message.id());
  }
}

void SystemMessageNoticeItem::ClickMessageItemOnLongPress() {
  isLongPress = true;
  SystemMessageNoticeManager::Instance().AskToRemove(systemMessage.system_message_type(),
                                                     systemMessage.id());
}
