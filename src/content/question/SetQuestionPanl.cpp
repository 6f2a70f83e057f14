#include "content/question/SetQuestionPanl.h"

#include <algorithm>

#include "engine/Words.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/PictureUploaderNew.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(SetQuestionPanl, postTopic, postAnswer, picUploaderTopic, picUploaderAnswer, postBtn,
       ClearContent)

void SetQuestionPanl::OnStart() {
  PopUp::OnStart();
  const auto bind = [this](const Ref<TextField>& field, const Ref<PictureUploaderNew>& slot,
                           Content& content) {
    field->onChanged.Add(this, [this, &content](const std::string& text) {
      Record(content, wire::ARTICLE_TYPE_TEXT, std::string(Trimmed(text)));
    });
    slot->pictureChanged.Add(this, [this, &content](PictureUploaderNew& picture, bool) {
      Record(content, wire::ARTICLE_TYPE_IMAGE, picture.thisUrl);
    });
  };
  bind(postTopic, picUploaderTopic, topic_);
  bind(postAnswer, picUploaderAnswer, answer_);
  PointerListener::Get(postBtn)->onClick.Add(this, &SetQuestionPanl::Post);
}

void SetQuestionPanl::Record(Content& content, wire::ArticleContentType type,
                             const std::string& data) {
  const auto known = std::ranges::find(content, type, &wire::ArticleContentItem::type);
  if (data.empty()) {
    if (known != content.end()) content.erase(known);
  } else {
    wire::ArticleContentItem& item = known == content.end() ? content.emplace_back() : *known;
    item.set_type(type);
    item.set_data(data);
  }
}

void SetQuestionPanl::Post() {
  HOTFIX();
  if (topic_.empty()) return TipManager::Toast("question.missing");
  if (answer_.empty()) return TipManager::Toast("question.missing.answer");
  if (RuntimeTool::IsIllicitContent(postTopic->GetText()) ||
      RuntimeTool::IsIllicitContent(postAnswer->GetText()))
    return;
  wire::PostDailyQuestion_C2S request;
  request.mutable_questions()->Assign(topic_.begin(), topic_.end());
  request.mutable_answers()->Assign(answer_.begin(), answer_.end());
  // The toast of a success is common to all pages.
  const auto posted = [close = ClosingThis()](const wire::CommonResult_S2C& result) {
    result.result() ? close() : ServerErrors::Tell(&result);
  };
  postBtn->WaitFor(Request<wire::CommonResult_S2C>(this, request, posted, &ServerErrors::Tell));
}

void SetQuestionPanl::ClearContent() {
  HOTFIX();
  postTopic->SetText("");
  postAnswer->SetText("");
  picUploaderTopic->Clear();
  picUploaderAnswer->Clear();
}
