/*
 * Fills the row of a comment and adds to the base the number of answers and the tap that opens
 * them. A like goes out as a request, and its reply comes back through the listener set in OnWake,
 * which picks its own by id.
 */
#include "social/comments/CommentItem.h"

#include "engine/controls/Button.h"
#include "foundation/MultilingualManager.h"
#include "net/MessageProcessor.h"
#include "social/comments/GameCommonRevertNode.h"
#include "ui/PointerListener.h"

EXPOSE(CommentItem, revertNum, opensAnswers, Init)

void CommentItem::OnWake() {
  CommentRow::OnWake();
  PointerListener::Get(this)->onClick.Add(this, &CommentItem::OpenRevertNodeBtnClick);
  Listen<wire::GameCommentLike_S2C>(this, [this](const wire::GameCommentLike_S2C& reply) {
    if (reply.comment_id() == Id()) SetLikeStatusAndNum(reply.is_like(), reply.like_num());
  });
}

void CommentItem::Init(const wire::GameComment& comment) {
  HOTFIX(comment);
  Fill(comment.id(), comment.user_id(), comment.nick(), comment.sex(), comment.head_img_url(),
       comment.comment_content());
  SetLikeStatusAndNum(comment.is_like(), comment.like_num());
  revertCount = comment.replay_num();
  revertNum->SetText(MultilingualManager::Format("601000052", revertCount));
  const bool hasAnswers = opensAnswers && revertCount > 0;
  revertNum->SetActive(hasAnswers);
  Get<Button>()->SetEnabled(hasAnswers);  // without any, a finger moves nothing
}

void CommentItem::OpenRevertNodeBtnClick() {
  // The tap comes by PointerListener and not by the Button that Init switches, so the condition is
  // tested here again.
  if (opensAnswers && revertCount > 0) GameCommonRevertNode::OpenNode(Id());
}

void CommentItem::SendLike(bool isLike) {
  const auto send = [this](auto request) {
    request.set_comment_id(Id());
    // Nothing to do on success: the listener from OnWake takes the reply, in every awake row that
    // shows this comment.
    Request<wire::GameCommentLike_S2C>(this, request, [] {}, &CommentItem::NotTaken);
  };
  isLike ? send(wire::GameCommentLike_C2S()) : send(wire::CancelGameCommentLike_C2S());
}
