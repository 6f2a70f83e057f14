/*
 * Checks how numbers of readers are shortened in two languages, and that a late reply doesn't
 * replace the article that was opened last. Replies are handed straight to MessageProcessor, so
 * their order is up to the test.
 */
#include "content/articles/DailyArticleDetailNode.h"
#include "content/articles/DailyArticlePreviewItem.h"
#include "foundation/MultilingualManager.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "tests/ui/UiTest.h"

namespace {

using ArticlesTest = UiTest;

TEST_F(ArticlesTest, ManyReadersAreRounded) {
  // Chinese shortens from ten thousand on, English from one thousand: 12345 is 1.2 times 万 but
  // 12.3K, and 1500 stays whole in Chinese.
  const struct {
    int64_t count;
    std::string chinese, english;
  } cases[] = {
      {-5, "-5", "-5"},           {999, "999", "999"},          {1'500, "1500", "1.5K"},
      {12'345, "1.2万", "12.3K"}, {2'500'000, "250万", "2.5M"}, {100'000'000, "1亿", "100M"}};
  const LanguageType before = MultilingualManager::GetLanguageType();
  for (const auto& each : cases) {
    MultilingualManager::SetLanguageType(LanguageType::ChineseSimplified);
    EXPECT_EQ(DailyArticlePreviewItem::ShortCount(each.count), each.chinese);
    MultilingualManager::SetLanguageType(LanguageType::English);
    EXPECT_EQ(DailyArticlePreviewItem::ShortCount(each.count), each.english);
  }
  // The language is shared by the whole program, so later tests need the former one back.
  MultilingualManager::SetLanguageType(before);
}

TEST_F(ArticlesTest, OnlyTheArticleThatWasAskedForIsShown) {
  // Two articles are opened one after the other, and 7 is the one that is waited for.
  for (const int id : {3, 7}) {
    DailyArticleDetailNode::OpenNode(id);
    Pass(0.5);
  }
  auto& node = *NodeManager::GetNode<DailyArticleDetailNode>();
  const auto receive = [](int id) {
    wire::RequestArticleDetail_S2C reply;
    reply.mutable_article()->set_id(id);
    reply.mutable_article()->set_title("article " + std::to_string(id));
    MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
    Pass(0.2);
  };
  receive(3);
  // The reply for 3 comes too late and must leave the page hidden.
  EXPECT_FALSE(node.page->IsActive());
  receive(7);
  EXPECT_EQ(node.MainTitleText->GetText(), "article 7");
}

}  // namespace
