/*
 * Pages through the comments on a game, posts one and follows the reply it draws, then sends
 * parameters that are out of range. The system message about the reply is the link: its record id
 * leads to the comment and the replies below it.
 */
#include "net/protocol/social.pb.h"
#include "tests/backend/PlaysFixture.h"

namespace {

using CommentsTest = PlaysFixture;

TEST_F(CommentsTest, WhoWritesIsAnsweredAndTold) {
  wire::RequestGameComment_C2S list;
  list.set_game_id(2);
  list.set_page_count(20);
  std::vector<int> sizes;
  for (int page = 1; page <= 4; ++page) {
    list.set_page(page);
    sizes.push_back(Ask<wire::RequestGameComment_S2C>(list).game_comments_size());
  }
  // Game 2 starts with 45 comments: two full pages, five on the third, and an empty fourth page
  // rather than an error.
  EXPECT_EQ(sizes, (std::vector<int>{20, 20, 5, 0}));

  wire::PostComment_C2S post;
  post.set_game_id(2);
  post.set_comment_content("ten letters");
  EXPECT_TRUE(Ask<wire::PostComment_S2C>(post).result());
  // The reply is written some time after the post, so the clock has to move before the news can be
  // read.
  Frame(10);
  const auto news = TestSocket::As<wire::NewSystemMessage_S2C>(socket->Read()).system_message();
  EXPECT_EQ(news.system_message_type(), wire::SYSTEM_MESSAGE_COMMENT_REPLY);
  wire::RequestCommentReplyList_C2S answers;
  answers.set_game_comment_id(news.record_id());
  answers.set_page(1);
  answers.set_page_count(20);
  const auto reply = Ask<wire::RequestCommentReplyList_S2C>(answers);
  EXPECT_EQ(reply.game_comments().comment_content(), "ten letters");
  ASSERT_EQ(reply.reply_list_size(), 1);
  EXPECT_EQ(reply.reply_list(0).user_id(), news.user_id());

  wire::CommentReplyLike_C2S like;
  like.set_id(reply.reply_list(0).id());
  EXPECT_EQ(Ask<wire::CommentReplyLike_S2C>(like).like_num(), 1);
  EXPECT_EQ(Ask<wire::CommentReplyLike_S2C>(like).like_num(), 1) << "twice by the same user";
}

TEST_F(CommentsTest, WhatCannotBeThereIsRefused) {
  wire::RequestGameComment_C2S comments;
  comments.set_game_id(-100);
  comments.set_page(1);
  comments.set_page_count(20);
  EXPECT_EQ(Ask<wire::CommonResult_S2C>(comments).code(), wire::ERROR_PARAM);
  wire::RankList_C2S ranks;
  ranks.set_rank_type(wire::BRAIN_WORLD);
  ranks.set_rank_id(0);
  // The lowest int, written as a difference because 2147483648 doesn't fit an int. Even page - 1
  // would overflow here, so the page has to be checked before anything is computed from it.
  ranks.set_page(-2147483647 - 1);
  ranks.set_page_count(20);
  EXPECT_EQ(Ask<wire::CommonResult_S2C>(ranks).code(), wire::ERROR_PARAM);
}

}  // namespace
