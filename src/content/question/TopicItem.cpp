/*
 * Draws a question, who asked it, the user's own answer and the right one, and builds the link for
 * sharing. TopicView::Show hands one question to the parts below it and hides the answer while
 * that has no content. Share takes the link from LinkOf and passes it to the share panel.
 */
#include "content/question/TopicItem.h"

#include <algorithm>
#include <cctype>
#include <cstdio>

#include "account/UserInfoModel.h"
#include "content/question/OwnAnswer.h"
#include "engine/controls/LayoutGroup.h"
#include "foundation/MultilingualManager.h"
#include "foundation/NetWorkConfigUtils.h"
#include "share/DailyArticleContentItem.h"
#include "share/RuntimeTool.h"
#include "share/ShareNode.h"

EXPOSE(TopicItem, topicPar, questionSetter, InitData)
EXPOSE(SelfAnswerItem, content, LoadSelfAnswerContent)
EXPOSE(TopicView, topicItem, selfAnswerItem, answerContents, answerPar, Share)

namespace {

// As web forms send it.
std::string Escaped(std::string_view text) {
  std::string all;
  for (const char letter : text) {
    // isalnum must not get a negative value, which a byte outside ASCII can be where char is
    // signed.
    if (std::isalnum(static_cast<unsigned char>(letter))) {
      all += letter;
      continue;
    }
    // Percent sign, two digits and the closing zero: a slash becomes %2f.
    char hex[4];
    std::snprintf(hex, sizeof hex, "%%%02x", static_cast<unsigned char>(letter));
    all += hex;
  }
  return all;
}

}  // namespace

void TopicItem::InitData(const wire::DailyQuestion& dailyQuestion) {
  HOTFIX(dailyQuestion);
  constexpr int kNameLength = 13;
  const std::string& name = dailyQuestion.nick_name();
  topicPar->Show(dailyQuestion.items(), !name.empty());
  questionSetter->SetActive(!name.empty());
  questionSetter->SetText(MultilingualManager::Format(
      "462700030", RuntimeTool::ReduceNickNameToLength(name, kNameLength)));
}

void TopicItem::SetAlone(bool isAlone) {
  constexpr float kLeast = 640, kUsual = 1920;  // taller screens give it what they have more
  auto& card = *Get<LayoutGroup>();
  // A canvas 2100 high gives 640 + 180 = 820, one of 1920 or less gives 640. With an answer below,
  // no least height is set.
  card.minSize.y = isAlone ? kLeast + std::max(0.f, Stage::CanvasSize().y - kUsual) : 0;
  card.Changed();
}

void SelfAnswerItem::LoadSelfAnswerContent(int dailyTopicId) {
  HOTFIX(dailyTopicId);
  const auto own = OwnAnswer::Read(dailyTopicId);
  SetActive(own.has_value());
  content->SetText(own.value_or(""));
}

void TopicView::Show(const wire::DailyQuestion& question) {
  topicItem->InitData(question);
  selfAnswerItem->LoadSelfAnswerContent(question.id());
  answerContents->SetActive(!question.answer_content().empty());
  answerPar->Show(question.answer_content(), !question.nick_name().empty());
}

std::string TopicView::LinkOf(int questionId, int64_t now) {
  constexpr int kVeil = 127;  // what the page expects
  // The division drops the rest: 1270 to 1396 seconds all give 10.
  const std::string url = MiscUtils::Format(NetWorkConfigUtils::DailyTopicUrl(), questionId,
                                            UserInfoModel::Instance().displayUserId, now / kVeil);
  // Only what follows the last equals sign is escaped. Without one, npos + 1 wraps round to 0 and
  // the whole text is.
  const size_t values = url.rfind('=') + 1;
  return url.substr(0, values) + Escaped(url.substr(values));
}

void TopicView::Share(int questionId) {
  HOTFIX_STATIC(questionId);
  ShareNode::OpenSharePanelForUrl(
      "ShareDailyTopicNode", "460700060",
      LinkOf(questionId, MiscUtils::GetTimeStampByDateTime(DateTime::Now())), "460700070");
}
