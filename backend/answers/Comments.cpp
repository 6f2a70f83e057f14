// Comments on the games, answers to them, and likes.
#include "backend/Comments.h"

#include "backend/MessageAnswers.h"
#include "net/protocol/games.pb.h"

namespace backend {
namespace {

// What a row shows of its writer.
template <class Row>
void Introduce(Call& call, const Comments::Comment& comment, Row& row) {
  // A template because comments and replies are different messages that share these setters. The
  // text is left to the callers, as its field is named differently in each.
  const wire::UserInfo info = call.server.accounts.Info(comment.user);
  row.set_id(comment.id);
  row.set_user_id(info.user_id());
  row.set_nick(info.nick());
  row.set_head_img_url(info.head_img_url());
  row.set_sex(info.sex());
  row.set_like_num(comment.likes);
  // Whether the caller likes it, not the writer, so the row can't be reused for another user.
  row.set_is_like(Comments(call.server).IsLiked(call.user, comment.id));
}

wire::GameComment Seen(Call& call, const Comments::Comment& comment) {
  wire::GameComment row;
  Introduce(call, comment, row);
  row.set_comment_content(comment.text);
  row.set_replay_num(comment.replies);
  return row;
}

// Turns an unknown id into a refusal of the whole request. What it returns is a copy, which
// doesn't follow later changes such as a new like.
Comments::Comment Need(Call& call, int id) {
  const auto found = Comments(call.server).Find(id);
  if (!found) throw Refusal{wire::ERROR_PARAM};
  return *found;
}

wire::RequestGameComment_S2C GetComments(Call& call, const wire::RequestGameComment_C2S& request) {
  wire::RequestGameComment_S2C reply;
  reply.set_page(request.page());
  reply.set_game_id(request.game_id());
  Comments comments(call.server);
  for (const auto& each : comments.OfGame(request.game_id(), request.page(), request.page_count()))
    *reply.add_game_comments() = Seen(call, each);
  return reply;
}

wire::RequestGameCommentCount_S2C CountComments(Call& call,
                                                const wire::RequestGameCommentCount_C2S& request) {
  wire::RequestGameCommentCount_S2C reply;
  reply.set_count(Comments(call.server).CountOf(request.game_id()));
  return reply;
}

wire::RequestCommentReplyList_S2C GetReplies(Call& call,
                                             const wire::RequestCommentReplyList_C2S& request) {
  Comments comments(call.server);
  // Looked up before the reply is built: an unknown comment is refused, while a known one without
  // replies gives an empty list.
  const auto comment = Need(call, request.game_comment_id());
  wire::RequestCommentReplyList_S2C reply;
  *reply.mutable_game_comments() = Seen(call, comment);
  reply.set_page(request.page());
  reply.set_unlock(true);
  for (const auto& each : comments.RepliesTo(comment.id, request.page(), request.page_count())) {
    wire::CommentReply& row = *reply.add_reply_list();
    Introduce(call, each, row);
    row.set_reply_content(each.text);
    // The nick of whoever this reply answers. If that comment can't be found, the field stays
    // unset and the reply is shown all the same.
    if (const auto answered = comments.Find(each.answered))
      row.set_from_nick(call.server.accounts.Info(answered->user).nick());
  }
  return reply;
}

wire::PostComment_S2C Post(Call& call, const wire::PostComment_C2S& request) {
  Comments(call.server).Post(call.user, request.game_id(), request.comment_content());
  wire::PostComment_S2C reply;
  reply.set_result(true);
  return reply;
}

// There is no reply message of its own for this request, so success is reported under the
// request's type. An unknown id throws before that, and nothing is posted.
void PostReply(Call& call, const wire::PostCommentReply_C2S& request) {
  Comments(call.server).Reply(call.user, Need(call, request.id()), request.content());
  call.SendSuccess(wire::POST_COMMENT_REPLY_C2S);
}

// ---- Likes

template <class Reply>
Reply Like(Call& call, int id, bool isLiked) {
  // Called for its refusal alone: nobody can like what doesn't exist.
  Need(call, id);
  Comments(call.server).Like(call.user, id, isLiked);
  Reply reply;
  reply.set_is_like(isLiked);
  // Fetched again, because the row found above was read before the like changed.
  reply.set_like_num(Need(call, id).likes);
  return reply;
}
// Liking and taking it back arrive as two message types with the same field, so one template
// serves both and the flag is fixed where the handlers are listed.
template <bool isLiked, class Request>
wire::GameCommentLike_S2C LikeComment(Call& call, const Request& request) {
  auto reply = Like<wire::GameCommentLike_S2C>(call, request.comment_id(), isLiked);
  reply.set_comment_id(request.comment_id());
  return reply;
}
// Replies are found by `Need` just as comments are; only the name of the id field and the reply
// type differ.
template <bool isLiked, class Request>
wire::CommentReplyLike_S2C LikeReply(Call& call, const Request& request) {
  auto reply = Like<wire::CommentReplyLike_S2C>(call, request.id(), isLiked);
  reply.set_id(request.id());
  return reply;
}

// The request itself is stored, under the game's id as name. Taking a like back overwrites it with
// a false flag, so there is one record for each user and game, and `CompleteDetail` reads it back.
void LikeGame(Call& call, const wire::GameLike_C2S& request) {
  call.Save(request, std::to_string(request.game_id()));
}

// The detail must have its game id by now, since both lookups go by it.
void CompleteDetail(Call& call, wire::RequestGameDetail_S2C& detail) {
  detail.set_comment_num(Comments(call.server).CountOf(detail.game_id()));
  detail.set_is_like(call.Load<wire::GameLike_C2S>(std::to_string(detail.game_id())).is_like());
}
const Additions commentsAdditions{CompleteDetail};

// The templated handlers need their request types spelled out, as nothing here could deduce them.
const MessageAnswers commentsAnswers{GetComments,
                                     CountComments,
                                     GetReplies,
                                     Post,
                                     PostReply,
                                     LikeComment<true, wire::GameCommentLike_C2S>,
                                     LikeComment<false, wire::CancelGameCommentLike_C2S>,
                                     LikeReply<true, wire::CommentReplyLike_C2S>,
                                     LikeReply<false, wire::CancelCommentReplyLike_C2S>,
                                     LikeGame};
}  // namespace
}  // namespace backend
