// What may be written about a game, and whose comments are shown.
#include "engine/services/Preferences.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "social/comments/GameCommentNode.h"
#include "social/comments/GameReadyCommentTip.h"
#include "social/comments/PostCommentNode.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"

namespace {

class CommentsTest : public UiTest {
 protected:
  TempFolder folder;
  void SetUp() override {
    Preferences::Reload();
    UiTest::SetUp();
  }
  // Counts pieces and not bytes: 好 takes three bytes in UTF-8, so 200 of them make 600 bytes but
  // 200 characters.
  static std::string Times(int count, const std::string& what) {
    std::string text;
    for (int i = 0; i < count; ++i) text += what;
    return text;
  }
};

TEST_F(CommentsTest, ATextIsPostedWhenItSaysSomethingAndFits) {
  PostCommentNode::OpenPostCommonNode(PostType::PostCommon, 2, "");
  auto& node = *NodeManager::GetNode<PostCommentNode>();
  // Two Latin letters weigh as much as one 好, and a weight from 5 to 200 may be posted. Below 5,
  // left is what is still missing: 8 letters weigh 4, so 1. From there on it is the remaining
  // room: 10 letters weigh 5, so 195. 401 letters are half a character too long and are refused.
  const struct {
    std::string text, left;
    bool isPosted;
  } cases[] = {{Times(8, "a"), "1", false},    {Times(10, "a"), "195", true},
               {Times(5, "好"), "195", true},  {Times(200, "好"), "0", true},
               {Times(201, "好"), "0", false}, {Times(401, "a"), "0", false}};
  for (const auto& each : cases) {
    node.postContent->SetText(each.text);
    EXPECT_EQ(node.postBtn->IsInteractable(), each.isPosted) << each.text;
    // The blanks on both sides keep "1" from being found inside "195".
    EXPECT_NE(node.ramainWords->GetText().find(" " + each.left + " "), std::string::npos)
        << node.ramainWords->GetText();
  }
}

TEST_F(CommentsTest, AnotherGamesCommentsAreDropped) {
  // Game 2 is opened while the answer for game 5 is still due; that answer then comes first and
  // must add no row.
  for (const int game : {5, 2}) {
    GameCommentNode::OpenGameCommentNode(game);
    Pass(0.5);
  }
  auto& node = *NodeManager::GetNode<GameCommentNode>();
  for (const int game : {5, 2}) {
    wire::RequestGameComment_S2C reply;
    reply.set_game_id(game);
    reply.set_page(1);
    reply.add_game_comments()->set_id(game * 10);
    MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
    Pass(0.2);
    EXPECT_EQ(node.comments->Rows().size(), game == 2 ? 1u : 0u);
  }
}

TEST_F(CommentsTest, OnlyACommentWithAnswersYieldsToTheFinger) {
  GameCommentNode::OpenGameCommentNode(5);
  Pass(0.5);
  wire::RequestGameComment_S2C reply;
  reply.set_game_id(5);
  reply.set_page(1);
  for (const int answers : {0, 2}) {
    wire::GameComment& comment = *reply.add_game_comments();
    // The ids become 1 without answers and 3 with two. Rows are named by id, so only row "3" may
    // have its button enabled.
    comment.set_id(1 + answers);
    comment.set_replay_num(answers);
  }
  MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
  Pass(0.2);
  for (const SceneObject* row : NodeManager::GetNode<GameCommentNode>()->comments->Rows())
    EXPECT_EQ(row->Get<Button>()->IsEnabled(), row->Name() == "3") << row->Name();
}

TEST_F(CommentsTest, WhoHasSeenTheCommentsIsNotInvitedAgain) {
  using Tip = GameReadyCommentTip;
  EXPECT_FALSE(Tip::GetTipCondition(12));
  Tip::SetTipCondition(Tip::TipConditionEnum::Meet, 12);
  EXPECT_TRUE(Tip::GetTipCondition(12));
  // "1" is how "12" begins, so games must be told apart by the whole number.
  EXPECT_FALSE(Tip::GetTipCondition(1));
  Tip::SetTipCondition(Tip::TipConditionEnum::Tipped, 12);
  // Tipped is final: meeting the condition again must not bring the invitation back.
  Tip::SetTipCondition(Tip::TipConditionEnum::Meet, 12);
  EXPECT_FALSE(Tip::GetTipCondition(12));
}

}  // namespace
