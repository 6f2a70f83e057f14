#pragma once
#include "social/comments/CommentRow.h"

// An answer to a comment, or to another answer.
class CommentRevertItem : public CommentRow {
  COMPONENT(CommentRevertItem, CommentRow)
 public:
  void Init(const wire::CommentReply& reply);
  void OnWake() override;

 protected:
  void SendLike(bool isLike) override;
};
