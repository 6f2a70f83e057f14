#include "social/comments/PostCommentNode.h"

#include <algorithm>

#include "account/Draft.h"
#include "account/UserInfoModel.h"
#include "engine/Words.h"
#include "engine/controls/Characters.h"
#include "engine/template/Styles.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/protocol/social.pb.h"
#include "share/RuntimeTool.h"
#include "social/comments/GameCommentNode.h"
#include "social/comments/GameCommonRevertNode.h"
#include "ui/NodeManager.h"
#include "ui/PagedList.h"
#include "ui/PointerListener.h"
#include "ui/ScrollRectPaged.h"
#include "ui/TipManager.h"

EXPOSE(PostCommentNode, title, ramainWords, postContent, postBtn, OpenPostCommonNode, PostBtnClick,
       PostCommentS2C)

namespace {

// In the widths of Latin letters; a Chinese one counts twice.
constexpr int kLeast = 10, kMost = 400;

// What the server can't keep: characters of four bytes, as most emoji are. What is joined to one
// goes with it: of a woman who runs, the sign for "woman" would be left.
std::string WithoutEmoji(std::string_view piece) {
  constexpr std::string_view kJoiner = "\u200D";
  const auto isOfFour = [](char byte) { return static_cast<unsigned char>(byte) >= 0xF0; };
  std::string kept;
  while (!piece.empty()) {
    size_t size = Characters::Next(piece, 0);
    while (size < piece.size() && piece.substr(0, size).ends_with(kJoiner))
      size = Characters::Next(piece, size);
    if (std::ranges::none_of(piece.substr(0, size), isOfFour)) kept += piece.substr(0, size);
    piece.remove_prefix(size);
  }
  return kept;
}

}  // namespace

void PostCommentNode::OpenPostCommonNode(PostType postType, int commonId,
                                         const std::string& replaierName) {
  HOTFIX_STATIC(postType, commonId, replaierName);
  auto* node = NodeManager::OpenFloatNode<PostCommentNode>();
  if (!node) return;
  node->type_ = postType;
  node->commonID = commonId;
  node->title->SetText(postType == PostType::PostCommon
                           ? MultilingualManager::GetTextDescribeFromId("460500005")
                           : MultilingualManager::Format("601000053", replaierName));
  Draft::Keep(*node->postContent, node->Purpose());
  node->ForgetIfPosted();
}

std::string PostCommentNode::Purpose() const {
  return (type_ == PostType::PostCommon ? "comment." : "answer.") + std::to_string(commonID);
}

void PostCommentNode::Init() {
  HOTFIX();
  Node::Init();
  postContent->filter = WithoutEmoji;
  postContent->onChanged.Add(this, &PostCommentNode::JudgeBtnStatus);
  postContent->onDone.Add(this, &PostCommentNode::JudgeTextLimitStatus);
  PointerListener::Get(postBtn)->onClick.Add(this, &PostCommentNode::PostBtnClick);
  // An answer may be confirmed as a comment is.
  Listen<wire::PostComment_S2C>(this, [this](const wire::PostComment_S2C& reply) {
    if (sending_.IsOver()) return;
    sending_.Drop();
    PostCommentS2C(reply);
  });
  JudgeBtnStatus("");
}

void PostCommentNode::JudgeBtnStatus(const std::string& text) {
  const int length = MiscUtils::GetStringLengthByGBK(Trimmed(text)), left = kMost - length;
  postBtn->SetInteractable(length >= kLeast && left >= 0);
  const int width = Written::CharacterWidth();
  // Too short, it says what is missing; else what is left.
  ramainWords->SetText(
      length < kLeast
          ? MultilingualManager::Format("comments.missing", (kLeast - length + width - 1) / width)
          : MultilingualManager::Format("460500020", std::max(0, left) / width));
  ramainWords->SetColor(Styles::ColorOf(left < 0 ? "wrongText" : "soft"));
}

void PostCommentNode::JudgeTextLimitStatus(const std::string& text) {
  if (MiscUtils::GetStringLengthByGBK(Trimmed(text)) > kMost) TipManager::Toast("150500240");
}

void PostCommentNode::PostBtnClick() {
  HOTFIX();
  const std::string text(Trimmed(postContent->GetText()));
  if (RuntimeTool::IsIllicitContent(text)) return;
  sent_ = text;
  if (type_ == PostType::PostCommon) {
    wire::PostComment_C2S request;
    request.set_comment_content(text);
    request.set_game_id(commonID);
    Post(request, &PostCommentNode::PostCommentS2C);
  } else {
    wire::PostCommentReply_C2S request;
    request.set_content(text);
    request.set_id(commonID);
    Post(request, &PostCommentNode::PostReplyResult);
  }
}

// Who leaves before the answer has posted it all the same, and must not find it as a draft.
template <class Reply>
void PostCommentNode::Post(const google::protobuf::Message& request,
                           void (PostCommentNode::*hear)(const Reply&)) {
  const Callback<const Reply&> tell = Bind(this, hear);
  const Ref<PostCommentNode> form(this);
  sending_ = Request<Reply>(
      &Stage::Lasting(), request,
      [form, tell, type = type_, purpose = Purpose(), sent = sent_](const Reply& reply) {
        if (reply.result()) Draft::Forget(purpose, sent);
        if (form) return tell(reply);
        if (!reply.result()) return;
        // That of an answer is common to all pages.
        if (type == PostType::PostCommon) TipManager::Toast("460500030");
        ShowInLists(type);
      },
      [form](const wire::CommonResult_S2C* refusal) {
        return form ? form->LookWhetherPosted(refusal) : Pending();
      });
  postBtn->WaitFor(sending_);
}

// Its answer was lost when the form or the app had been closed already.
void PostCommentNode::ForgetIfPosted() {
  sent_ = Trimmed(postContent->GetText());
  const auto forget = [this] {
    if (Trimmed(postContent->GetText()) == sent_) postContent->SetText("");
    ShowInLists(type_);
  };
  if (!sent_.empty()) postBtn->WaitFor(LookInList(forget, [] {}));
}

// It would be there twice if it were posted again.
Pending PostCommentNode::LookWhetherPosted(const wire::CommonResult_S2C* refusal) {
  if (!refusal) return LookInList([this] { Posted(); }, ServerErrors::Telling(nullptr));
  ServerErrors::Tell(refusal);
  return {};
}

Pending PostCommentNode::LookInList(std::function<void()> posted, std::function<void()> otherwise) {
  const auto isAmong = [this, posted](const auto& list, auto textOf) {
    const std::string& own = UserInfoModel::Instance().userId;
    const bool isThere = std::ranges::any_of(
        list, [&](const auto& each) { return each.user_id() == own && (each.*textOf)() == sent_; });
    if (isThere) posted();
    return isThere;
  };
  if (type_ == PostType::PostCommon) {
    wire::RequestGameComment_C2S request;
    request.set_page(1);
    request.set_page_count(PagedList::PageSize);
    request.set_game_id(commonID);
    const auto isThere = [isAmong](const wire::RequestGameComment_S2C& reply) {
      return isAmong(reply.game_comments(), &wire::GameComment::comment_content);
    };
    return LookWhether<wire::RequestGameComment_S2C>(this, request, isThere, otherwise);
  }
  wire::RequestCommentReplyList_C2S request;
  request.set_page(1);
  request.set_page_count(PagedList::PageSize);
  // The answer to an answer stands below the same comment.
  request.set_game_comment_id(
      NodeManager::GetNode<GameCommonRevertNode>() ? GameCommonRevertNode::commonID : commonID);
  const auto isThere = [isAmong](const wire::RequestCommentReplyList_S2C& reply) {
    return isAmong(reply.reply_list(), &wire::CommentReply::reply_content);
  };
  return LookWhether<wire::RequestCommentReplyList_S2C>(this, request, isThere, otherwise);
}

void PostCommentNode::PostCommentS2C(const wire::PostComment_S2C& reply) {
  HOTFIX(reply);
  if (!reply.result()) return ServerErrors::Show(reply.code());
  Posted();
}

void PostCommentNode::Posted() {
  TipManager::Toast("460500030");
  ShowPosted();
}

// The toast of a success is common to all pages.
void PostCommentNode::PostReplyResult(const wire::CommonResult_S2C& result) {
  if (!result.result()) return ServerErrors::Show(result.code());
  ShowPosted();
}

// What has been written since it was sent stays.
void PostCommentNode::ShowPosted() {
  if (Trimmed(postContent->GetText()) == sent_) Close();
  Draft::Forget(Purpose(), sent_);  // also when it was found in the list
  ShowInLists(type_);
}

// The newest stands on top.
void PostCommentNode::ShowInLists(PostType type) {
  constexpr Vec2 kTop{0, 1};
  if (auto* list = NodeManager::GetNode<GameCommentNode>()) {
    list->Restart();
    if (type == PostType::PostCommon) list->comments->Get<ScrollRectPaged>()->SetPosition(kTop);
  }
  if (auto* list = NodeManager::GetNode<GameCommonRevertNode>()) {
    list->Restart();
    list->answers->Get<ScrollRectPaged>()->SetPosition(kTop);
  }
}
