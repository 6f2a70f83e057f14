#pragma once
#include "net/protocol/social.pb.h"
#include "share/HeadFrame.h"
#include "ui/RadioButton.h"

// The base of comments and answers: who has written what, a heart to like it, and a way to answer
// it, unless it is the user's own.
class CommentRow : public Component {
  COMPONENT(CommentRow, Component)
 public:
  Ref<HeadFrame> head;
  Ref<Text> nickName, commentText, likeNum;
  Ref<RadioButton> likeRadio;
  Ref<SceneObject> revertBtn;
  // False in a thread that the server has closed to the user.
  bool isOpen = true;

  void SetLikeStatusAndNum(bool isLike, int count);
  void OnWake() override;

 protected:
  void Fill(int id, const std::string& userId, const std::string& nick, wire::SEX sex,
            const std::string& headUrl, const std::string& text);
  int Id() const { return id_; }
  // The count follows from the server's reply.
  virtual void SendLike(bool isLike) {}
  // The heart goes back.
  void NotTaken(const wire::CommonResult_S2C* refusal);

 private:
  void RevertBtn();
  std::string userId_;
  int id_ = 0;
};
