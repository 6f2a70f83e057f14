#pragma once
#include "foundation/JsonData.h"
#include "ui/Node.h"
#include "ui/PopUp.h"

class RowList;

// A row of the help: a subject, or a question.
class HelperItem : public Component {
  COMPONENT(HelperItem, Component)
 public:
  Ref<Text> TitleText;
};

// An answer.
class HelperAnswerPanl : public PopUp {
  COMPONENT(HelperAnswerPanl, PopUp)
 public:
  Ref<Text> TitleText, DetailText;
  void SetData(const std::string& titleId, const std::string& answerId);
};

// The questions of a subject.
class HelperQuestionPanl : public PopUp {
  COMPONENT(HelperQuestionPanl, PopUp)
 public:
  Ref<Text> TxtTitle;
  Ref<RowList> TranQueParent;
  Ref<HelperAnswerPanl> answerPanl;
  void SetContentData(const std::string& category, const std::string& titleId);
};

// Help without searching: subjects, their questions, the answers.
class HelperCenterNode : public Node {
  COMPONENT(HelperCenterNode, Node)
 public:
  Ref<RowList> CategoryParent;
  Ref<HelperQuestionPanl> questionPanl;
  void Init() override;
};

// One title with one text.
class HelpTipsNode : public Node {
  COMPONENT(HelpTipsNode, Node)
 public:
  Ref<Text> titleText, contentText;
  static void LoadHelpContent(const std::string& titleLanguageId,
                              const std::string& contentLanguageId);
};
