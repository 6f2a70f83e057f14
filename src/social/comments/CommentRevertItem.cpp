/*
 * Fills the row of an answer and sends its likes, whose replies reach it through a listener that
 * compares ids.
 */
#include "social/comments/CommentRevertItem.h"

#include "foundation/MultilingualManager.h"
#include "net/MessageProcessor.h"

EXPOSE(CommentRevertItem, Init)

void CommentRevertItem::OnWake() {
  CommentRow::OnWake();
  Listen<wire::CommentReplyLike_S2C>(this, [this](const wire::CommentReplyLike_S2C& reply) {
    if (reply.id() == Id()) SetLikeStatusAndNum(reply.is_like(), reply.like_num());
  });
}

void CommentRevertItem::Init(const wire::CommentReply& reply) {
  HOTFIX(reply);
  // With a name in `from_nick`, the "comments.to" pattern joins that name and the content; without
  // one the content stands alone.
  std::string text = reply.reply_content();
  if (!reply.from_nick().empty())
    text = MultilingualManager::Format("comments.to", reply.from_nick(), text);
  Fill(reply.id(), reply.user_id(), reply.nick(), reply.sex(), reply.head_img_url(), text);
  SetLikeStatusAndNum(reply.is_like(), reply.like_num());
}

void CommentRevertItem::SendLike(bool isLike) {
  const auto send = [this](auto request) {
    request.set_id(Id());
    // The success handler is empty because the listener from OnWake sets heart and count.
    Request<wire::CommentReplyLike_S2C>(this, request, [] {}, &CommentRevertItem::NotTaken);
  };
  isLike ? send(wire::CommentReplyLike_C2S()) : send(wire::CancelCommentReplyLike_C2S());
}
