#pragma once
#include "social/comments/CommentRow.h"

// A comment on a game. A tap opens its answers, where there are any.
class CommentItem : public CommentRow {
  COMPONENT(CommentItem, CommentRow)
 public:
  Ref<Text> revertNum;
  // Not above its own answers.
  bool opensAnswers = true;

  void Init(const wire::GameComment& comment);
  void OnWake() override;

 protected:
  void SendLike(bool isLike) override;

 private:
  void OpenRevertNodeBtnClick();
  int revertCount = 0;
};
