/*
 * Runs the form for a user's own question and its answer. Changes of the fields and picture slots
 * go through Record into topic_ and answer_, from which Question builds what is sent. Post checks
 * and sends; while a picture is still uploading it leaves this to PostOnceUploaded, which waits
 * and then calls Post again. Drafts are attached when the form opens and let go before it is
 * cleared.
 */
#include "content/question/SetQuestionPanl.h"

#include <algorithm>

#include "account/Draft.h"
#include "engine/Words.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/PictureUploaderNew.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(SetQuestionPanl, postTopic, postAnswer, picUploaderTopic, picUploaderAnswer, picNumTopic,
       PicNumAnswer, postBtn, ClearContent, Post)

namespace {

constexpr const char *kTopic = "question", *kAnswer = "question.answer";
}  // namespace

void SetQuestionPanl::OnWake() {
  const auto bind = [this](const Ref<TextField>& field, const Ref<PictureUploaderNew>& slot,
                           const Ref<Text>& label, Content& content) {
    // content refers to topic_ or answer_, members of this panel, so the handler can still use it
    // after bind has returned.
    field->onChanged.Add(this, [this, &content](const std::string& text) {
      Record(content, wire::ARTICLE_TYPE_TEXT, std::string(Trimmed(text)));
    });
    slot->pictureChanged.Add(this, [this, label, &content](PictureUploaderNew& slot, bool isThere) {
      Record(content, wire::ARTICLE_TYPE_IMAGE, slot.thisUrl);
      label->SetTextId(isThere ? "462700130" : "462700120");
    });
  };
  bind(postTopic, picUploaderTopic, picNumTopic, topic_);
  bind(postAnswer, picUploaderAnswer, PicNumAnswer, answer_);
  PointerListener::Get(postBtn)->onClick.Add(this, &SetQuestionPanl::Post);
}

void SetQuestionPanl::Open() {
  // Read before PopUp::Open shows the form: only one that was hidden needs its drafts attached.
  const bool isHidden = !Host().ActiveSelf();
  PopUp::Open();
  if (!isHidden) return;
  Draft::Keep(*postTopic, kTopic);
  Draft::Keep(*postAnswer, kAnswer);
}

void SetQuestionPanl::Closed() {
  // Let go first, or the emptied fields would be kept as the drafts.
  for (const auto& field : {postTopic, postAnswer}) Draft::Leave(*field);
  ClearContent();
}

// Keeps one item of each type at most. A change leaves the item in its place, while empty data
// removes it: text, picture, then the text emptied and written anew ends as picture, text.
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

wire::PostDailyQuestion_C2S SetQuestionPanl::Question() const {
  wire::PostDailyQuestion_C2S question;
  question.mutable_questions()->Assign(topic_.begin(), topic_.end());
  question.mutable_answers()->Assign(answer_.begin(), answer_.end());
  return question;
}

// After a failed upload, which was told, nothing goes out: the picture would be missing.
Routine SetQuestionPanl::PostOnceUploaded() {
  // Has no limit of its own, so End below is what frees the button.
  Pending uploaded(this, std::numeric_limits<double>::infinity());
  postBtn->WaitFor(uploaded);
  const auto pictures = [this] {
    return picUploaderTopic->isHaveTexture + picUploaderAnswer->isHaveTexture;
  };
  const int before = pictures();
  co_await Until(
      [this] { return !picUploaderTopic->IsUploading() && !picUploaderAnswer->IsUploading(); });
  uploaded.End();
  co_await NextFrame();  // the button is free again
  // Another count than before, 1 after 2 for instance, means that a picture was lost during the
  // wait.
  if (pictures() == before) Post();
}

void SetQuestionPanl::Post() {
  HOTFIX();
  if (picUploaderTopic->IsUploading() || picUploaderAnswer->IsUploading())
    return (void)Start(PostOnceUploaded());
  if (topic_.empty()) return TipManager::Toast("question.missing");
  if (answer_.empty()) return TipManager::Toast("question.missing.answer");
  if (RuntimeTool::IsIllicitContent(postTopic->GetText()) ||
      RuntimeTool::IsIllicitContent(postAnswer->GetText()))
    return;
  // A copy, as the lists may change while the request is under way.
  const wire::PostDailyQuestion_C2S request = Question();
  // Who leaves before the answer has posted it all the same, and must not find it as a draft. What
  // has been written since stays. The toast of a success is common to all pages.
  const Ref<SetQuestionPanl> form(this);
  const auto posted = [form, request, topic = postTopic->GetText(),
                       answer = postAnswer->GetText()](const wire::CommonResult_S2C& result) {
    if (!result.result()) return ServerErrors::Tell(&result);
    Draft::Forget(kTopic, topic);
    Draft::Forget(kAnswer, answer);
    // Compares both lists with what was sent, including pictures and order, and closes the form
    // only if nothing has changed since.
    if (form && form->Question().SerializeAsString() == request.SerializeAsString()) form->Close();
  };
  const Callback<const wire::CommonResult_S2C*> none = Bind(this, &ServerErrors::Tell);
  postBtn->WaitFor(Request<wire::CommonResult_S2C>(&Stage::Lasting(), request, posted, none));
}

void SetQuestionPanl::ClearContent() {
  HOTFIX();
  postTopic->SetText("");
  postAnswer->SetText("");
  picUploaderTopic->Clear();
  picUploaderAnswer->Clear();
}
