/*
 * Turns what one user did into a message for another: the sender's name, picture and sex go into
 * its head, and `Messages::Post` decides by kind and topic whether it is kept and pushed.
 */
#include "backend/Notices.h"

#include "backend/Messages.h"

namespace backend {

void Notify(Server& server, int64_t user, const Notice& notice) {
  const wire::UserInfo from = server.accounts.Info(notice.from);
  wire::SystemMessageDetail_S2C detail;
  wire::SystemMessage& message = *detail.mutable_system_message();
  message.set_system_message_type(notice.type);
  // The name stays as it is and only the tagged part is looked up, as in "Green
  // Frog<L>700100830</L>".
  message.set_title(from.nick() + "<L>" + notice.textId + "</L>");
  message.set_nick_name(from.nick());
  message.set_user_id(from.user_id());
  message.set_avatar_url(from.head_img_url());
  message.set_sex(from.sex());
  if (notice.record) message.set_record_id(notice.record);
  Messages(server).Post(user, std::move(detail), notice.topic);
}

}  // namespace backend
