#pragma once
#include <string>

#include "engine/Engine.h"
#include "net/protocol/content.pb.h"

class ArticleBlocks;

// A question and who asked it. What people have written is drawn as it stands.
class TopicItem : public Component {
  COMPONENT(TopicItem, Component)
 public:
  Ref<ArticleBlocks> topicPar;
  Ref<Text> questionSetter;

  void InitData(const wire::DailyQuestion& dailyQuestion);
  // While there is no answer below it the question is the page.
  void SetAlone(bool isAlone);
};

// What the user thinks, beside a question; hidden while there is nothing.
class SelfAnswerItem : public Component {
  COMPONENT(SelfAnswerItem, Component)
 public:
  Ref<Text> content;

  void LoadSelfAnswerContent(int dailyTopicId);
};

// A question with all that belongs to it: the user's own answer, and the right one once it is out.
//
//   <Use name="topic" template="Prefab/Content/Topic"/>
//
//   topic->Show(reply.daily_question());
class TopicView : public Component {
  COMPONENT(TopicView, Component)
 public:
  Ref<TopicItem> topicItem;
  Ref<SelfAnswerItem> selfAnswerItem;
  Ref<SceneObject> answerContents;
  Ref<ArticleBlocks> answerPar;

  void Show(const wire::DailyQuestion& question);
  // The page of a question on the web, for others; `now` in seconds.
  static void Share(int questionId);
  static std::string LinkOf(int questionId, int64_t now);
};
