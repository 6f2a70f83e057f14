/*
 * Holds what comments and answers share: it shows the writer, the text and the likes, and wires
 * the taps. Derived rows call Fill and SetLikeStatusAndNum with their data and send the like
 * themselves through SendLike.
 */
#include "social/comments/CommentRow.h"

#include "account/UserInfoModel.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "net/ServerErrors.h"
#include "share/UserRow.h"
#include "social/comments/PostCommentNode.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(CommentRow, head, nickName, commentText, likeNum, likeRadio, revertBtn, isOpen,
       SetLikeStatusAndNum, NotTaken)

void CommentRow::OnWake() {
  // By now the heart shows the new state, and that is what is sent. NotTaken relies on this when
  // it flips it back.
  PointerListener::Get(likeRadio)->onClick.Add(this, [this] { SendLike(likeRadio->IsTrue()); });
  PointerListener::Get(revertBtn)->onClick.Add(this, &CommentRow::RevertBtn);
  PointerListener::Get(head)->onClick.Add(this, [this] { UserRow::OpenProfile(userId_); });
}

void CommentRow::Fill(int id, const std::string& userId, const std::string& nick, wire::SEX sex,
                      const std::string& headUrl, const std::string& text) {
  id_ = id;
  userId_ = userId;
  head->SetHeadFrame(0, sex, headUrl);
  nickName->SetText(nick);
  commentText->SetText(text);
  revertBtn->SetActive(userId != UserInfoModel::Instance().userId);
}

void CommentRow::SetLikeStatusAndNum(bool isLike, int count) {
  HOTFIX(isLike, count);
  likeRadio->SetValue(isLike);
  // A count of 0 or less shows a text instead of a number.
  likeNum->SetText(count > 0 ? MiscUtils::NumToString(int64_t{count})
                             : MultilingualManager::GetTextDescribeFromId("351000784"));
}

void CommentRow::NotTaken(const wire::CommonResult_S2C* refusal) {
  HOTFIX(refusal);
  likeRadio->SetValue(!likeRadio->IsTrue());
  ServerErrors::Tell(refusal);
}

void CommentRow::RevertBtn() {
  // The button stays visible in a closed thread and explains itself by a toast.
  if (!isOpen) return TipManager::Toast("460500010");
  PostCommentNode::OpenPostCommonNode(PostType::PostRevert, id_, nickName->GetText());
}
