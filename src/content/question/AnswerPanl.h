#pragma once
#include "engine/controls/Button.h"
#include "engine/controls/TextField.h"
#include "net/protocol/content.pb.h"
#include "ui/PopUp.h"

class TopicItem;

// Where the user writes down what they think. Nobody else gets to read it.
class AnswerPanl : public PopUp {
  COMPONENT(AnswerPanl, PopUp)
 public:
  Ref<TopicItem> topicItemPfb;
  Ref<TextField> writeAnswer;
  Ref<Button> postBtn;
  Event<> saved;

  void OpenDetialPanl(const wire::DailyQuestion& dailyQuestion);
  void OnStart() override;

 private:
  void RefreshButton(const std::string& text);
  void Save();
  int dailyTopicId = 0;
};
