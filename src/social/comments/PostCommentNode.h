#pragma once
#include "engine/controls/TextField.h"
#include "ui/Node.h"
#include "ui/WaitingButton.h"

namespace wire {
class CommonResult_S2C;
class PostComment_S2C;
}  // namespace wire

// A comment on a game, or an answer.
enum class PostType { PostCommon = 0, PostRevert = 1 };

// Where comments and answers are written.
class PostCommentNode : public Node {
  COMPONENT(PostCommentNode, Node)
 public:
  Ref<Text> title, ramainWords;
  Ref<TextField> postContent;
  Ref<WaitingButton> postBtn;

  // The id of the game, or of what is answered, and who has written that.
  static void OpenPostCommonNode(PostType postType, int commonId, const std::string& replaierName);

  void Init() override;
  void PostBtnClick();

 private:
  std::string Purpose() const;
  template <class Reply>
  void Post(const google::protobuf::Message& request, void (PostCommentNode::*hear)(const Reply&));
  void JudgeBtnStatus(const std::string& text);
  void JudgeTextLimitStatus(const std::string& text);
  void PostCommentS2C(const wire::PostComment_S2C& reply);
  void PostReplyResult(const wire::CommonResult_S2C& result);
  Pending LookWhetherPosted(const wire::CommonResult_S2C* refusal);
  Pending LookInList(std::function<void()> posted, std::function<void()> otherwise);
  void ForgetIfPosted();
  void Posted();
  void ShowPosted();
  static void ShowInLists(PostType type);

  PostType type_ = PostType::PostCommon;
  int commonID = 0;
  std::string sent_;
  Pending sending_;
};
