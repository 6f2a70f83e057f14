#include "backend/Notices.h"

#include "backend/GameServer.h"
#include "engine/Clock.h"
#include "net/protocol/Messages.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {

void Notify(Server& server, int64_t user, const Notice& notice) {
  const wire::UserInfo from = server.accounts.Info(notice.from);
  wire::NewSystemMessage_S2C news;
  wire::SystemMessage& message = *news.mutable_system_message();
  const int64_t now = engine::Clock::UnixMillis();
  message.set_id(static_cast<int>(now / 1000));
  message.set_time(now);
  message.set_is_read(false);
  message.set_system_message_type(notice.type);
  message.set_show_type(wire::MESSAGE_SHOW_NORMAL);
  message.set_title(from.nick() + "<L>" + notice.textId + "</L>");
  message.set_nick_name(from.nick());
  message.set_user_id(from.user_id());
  message.set_avatar_url(from.head_img_url());
  message.set_sex(from.sex());
  if (notice.record) message.set_record_id(notice.record);
  server.game->Push(wire::WrapReply(news), user);
}

}  // namespace backend
