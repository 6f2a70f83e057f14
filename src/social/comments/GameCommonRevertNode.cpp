/*
 * Shows one comment with its answers below. OpenNode stores the id before the node opens, since
 * each page request reads it. A reply brings the comment together with a page of answers, so both
 * are filled in one place.
 */
#include "social/comments/GameCommonRevertNode.h"

#include "foundation/MultilingualManager.h"
#include "net/MessageProcessor.h"
#include "social/comments/CommentItem.h"
#include "social/comments/CommentRevertItem.h"
#include "social/comments/GameCommentNode.h"
#include "ui/NodeManager.h"
#include "ui/TipManager.h"

EXPOSE(GameCommonRevertNode, title, commentItem, answers, card, OpenNode, Restart,
       RequestCommentReplyListS2C)

int GameCommonRevertNode::commonID = 0;

void GameCommonRevertNode::OpenNode(int commonId) {
  HOTFIX_STATIC(commonId);
  commonID = commonId;
  NodeManager::OpenFloatNode<GameCommonRevertNode>();
}

void GameCommonRevertNode::Open() {
  HOTFIX();
  Node::Open();
  // Hides what the last opened comment has left, until the first reply fills it again.
  answers->Clear();
  answers->empty->SetActive(false);
  commentItem->SetActive(false);
  card->SetActive(false);
  answers->Start(this, &GameCommonRevertNode::RequestCommentReplyListC2S);
}

Pending GameCommonRevertNode::RequestCommentReplyListC2S(int page) {
  wire::RequestCommentReplyList_C2S request;
  request.set_page(page);
  request.set_page_count(PagedList::PageSize);
  request.set_game_comment_id(commonID);
  return Request<wire::RequestCommentReplyList_S2C>(
      this, request, &GameCommonRevertNode::RequestCommentReplyListS2C,
      Patient(&GameCommonRevertNode::Refused));
}

// Only a comment that has gone is refused.
void GameCommonRevertNode::Refused(const wire::CommonResult_S2C* refusal) {
  // Without a refusal there is no word that the comment has gone, so the node stays open.
  if (!refusal) return;
  TipManager::Toast("comments.gone");
  Close();
  // The list of comments may still show the one that has gone, so it loads anew if it is there.
  if (auto* list = NodeManager::GetNode<GameCommentNode>()) list->Restart();
}

void GameCommonRevertNode::RequestCommentReplyListS2C(
    const wire::RequestCommentReplyList_S2C& reply) {
  HOTFIX(reply);
  const wire::GameComment& comment = reply.game_comments();
  title->SetText(MultilingualManager::Format("601000052", comment.replay_num()));
  commentItem->SetActive(true);
  // Done with every page, so the count and the heart are renewed as the user scrolls.
  commentItem->Init(comment);
  answers->AddPage(reply.page(), reply.reply_list(), &wire::CommentReply::id,
                   &CommentRevertItem::Init);
  // Comes after AddPage, which makes the rows. All rows are set, not just the new ones, so that
  // earlier pages follow when the thread is closed or opened meanwhile.
  commentItem->isOpen = reply.unlock();
  for (SceneObject* row : answers->Rows()) row->Get<CommentRow>()->isOpen = reply.unlock();
  card->SetActive(!answers->Rows().empty());
}
