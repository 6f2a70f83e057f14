/*
 * Shows the comments on one game, page by page, and opens the form to write one. The game is kept
 * in a static, set before the node opens, and both the page requests and the post button read it
 * from there.
 */
#include "social/comments/GameCommentNode.h"

#include "net/MessageProcessor.h"
#include "social/comments/CommentItem.h"
#include "social/comments/PostCommentNode.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(GameCommentNode, postBtn, comments, OpenGameCommentNode, Restart, RequestGameComment)

int GameCommentNode::gameId = 0;

void GameCommentNode::OpenGameCommentNode(int game) {
  HOTFIX_STATIC(game);
  gameId = game;
  NodeManager::OpenFloatNode<GameCommentNode>();
}

void GameCommentNode::Init() {
  HOTFIX();
  Node::Init();
  // `gameId` is read at the tap, not now, so the form gets the game that was opened last.
  PointerListener::Get(postBtn)->onClick.Add(
      this, [] { PostCommentNode::OpenPostCommonNode(PostType::PostCommon, gameId, ""); });
}

void GameCommentNode::Open() {
  HOTFIX();
  Node::Open();
  // The list calls the given method for each page it wants; the replies arrive in
  // RequestGameComment.
  comments->Start(this, &GameCommentNode::SendGameCommentListC2S);
}

Pending GameCommentNode::SendGameCommentListC2S(int page) {
  wire::RequestGameComment_C2S request;
  request.set_page(page);
  request.set_page_count(PagedList::PageSize);
  request.set_game_id(gameId);
  return Request<wire::RequestGameComment_S2C>(this, request, &GameCommentNode::RequestGameComment);
}

void GameCommentNode::RequestGameComment(const wire::RequestGameComment_S2C& reply) {
  HOTFIX(reply);
  comments->AddPage(reply.page(), reply.game_comments(), &wire::GameComment::id,
                    &CommentItem::Init);
}
