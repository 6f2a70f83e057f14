#pragma once
#include "net/protocol/social.pb.h"
#include "ui/Node.h"
#include "ui/PagedList.h"

class CommentItem;

// A comment, and what others have answered.
class GameCommonRevertNode : public Node {
  COMPONENT(GameCommonRevertNode, Node)
 public:
  // The comment that is open, or was last.
  static int commonID;
  Ref<Text> title;
  Ref<CommentItem> commentItem;
  Ref<PagedList> answers;
  Ref<SceneObject> card;

  static void OpenNode(int commonId);

  void Open() override;
  void Restart() { answers->Restart(); }

 private:
  Pending RequestCommentReplyListC2S(int page);
  void RequestCommentReplyListS2C(const wire::RequestCommentReplyList_S2C& reply);
  void Refused(const wire::CommonResult_S2C* refusal);
};
