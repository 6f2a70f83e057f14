/*
 * Runs the feedback page: a form for a letter with pictures, the answers received and the history
 * of earlier letters. Confirm uploads the pictures and Send then posts the letter; both work on
 * the lasting stage object, so they go on when the page is closed. Two records tell a later form
 * of an unsettled letter: underWay in memory, and the mark feedbackBefore in Preferences, which
 * outlasts a restart. Where no reply was received, the history shows whether the letter arrived.
 */
#include "content/settings/FeedBackNode.h"

#include "account/Draft.h"
#include "account/OwnMarks.h"
#include "account/UserInfoModel.h"
#include "content/settings/HelperCenterNode.h"
#include "engine/services/Jobs.h"
#include "engine/services/Preferences.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/MessageMarks.h"
#include "share/PictureUploader.h"
#include "share/RuntimeTool.h"
#include "social/messages/SystemMessageNoticeItem.h"
#include "ui/NodeManager.h"
#include "ui/PagedList.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(SuggestContentPanl, options, contact, PictureUploaders, TextPictureCurCount, confirmBtn,
       btnUploadErrorLog, UploadPicture, DeletePicture, Confirm)
EXPOSE(MessageContentPanl, messages, Refresh)
EXPOSE(FeedBackItem, date, question, answer, Show)
EXPOSE(FeedBackHistonyPanl, list)
EXPOSE(FeedBackNode, TabSuggest, TabMessage, HelperCenterBtn, historyBtn, massageMark,
       suggestContentPanl, messageContentPanl, history, SetMessageMarkStatus)

namespace {

constexpr const char *kText = "feedback", *kContact = "feedback.contact";

// The last letter that was sent, and whose it is: its answer may find another form, or none.
struct {
  std::string userId;
  Pending answer;
} underWay;

// The user is compared too, so that after a change of account the new user's form doesn't wait for
// the other's letter.
bool IsUnderWay() {
  return underWay.userId == UserInfoModel::Instance().userId && !underWay.answer.IsOver();
}

wire::RequestFeedbackHistory_C2S HistoryPage(int page) {
  wire::RequestFeedbackHistory_C2S request;
  request.set_page(page);
  request.set_page_count(PagedList::PageSize);
  return request;
}

// An earlier one may say the same. The times are all the server's: this device's clock may be
// wrong.
bool HasLetter(const wire::RequestFeedbackHistory_S2C& history, const std::string& text,
               int64_t after) {
  // If the newest letter before was sent at 500, the same words at 500 are that old letter, and
  // only a later time counts as the new one.
  return std::ranges::any_of(history.feedback_answer(), [&](const auto& each) {
    const wire::FeedbackInfo& info = each.question();
    return info.send_time() > after && info.feedback_content() == text;
  });
}

// Also once the form has gone. `done` gets their addresses.
void Upload(std::vector<Picture> pictures, Callback<std::vector<std::string>> done, Action failed) {
  // The pictures are moved into the job, which therefore doesn't need the form's slots any more.
  Jobs::Run(
      [pictures = std::move(pictures)] {
        std::vector<std::string> files;
        for (const Picture& picture : pictures) files.push_back(picture.EncodeJpeg());
        return files;
      },
      [done, failed](std::vector<std::string> files) {
        RuntimeTool::UploadFilesToOSS(std::move(files), UploadFileType::Feedback, done, failed);
      });
}

}  // namespace

// ---- The panel

void FeedBackNode::Init() {
  HOTFIX();
  Node::Init();
  TabMessage->onChanged.Add(this, [this](bool) { ShowPage(); });
  PointerListener::Get(HelperCenterBtn)->onClick.Add(this, [] {
    NodeManager::OpenNode<HelperCenterNode>();
  });
  PointerListener::Get(historyBtn)->onClick.Add(this, [this] { history->Open(); });
  MessageMarks::changed.Add(this, &FeedBackNode::SetMessageMarkStatus);
  // The event tells only of later changes, so the present state is set here once.
  SetMessageMarkStatus();
  ShowPage();
}

// Both panels follow TabMessage alone, so one is shown whenever the other is hidden.
void FeedBackNode::ShowPage() {
  suggestContentPanl->SetActive(!TabMessage->IsOn());
  messageContentPanl->SetActive(TabMessage->IsOn());
}

void FeedBackNode::SetMessageMarkStatus() {
  HOTFIX();
  massageMark->SetActive(MessageMarks::feedbackAnswers > 0);
}

// ---- The form

void SuggestContentPanl::OnStart() {
  PointerListener::Get(confirmBtn)->onClick.Add(this, &SuggestContentPanl::Confirm);
  PointerListener::Get(btnUploadErrorLog)->onClick.Add(this, [] { LogUtils::UploadAllLog(); });
  for (const auto& slot : PictureUploaders) {
    slot->uploadPicture.Add(this, &SuggestContentPanl::UploadPicture);
    slot->deletePicture.Add(this, &SuggestContentPanl::DeletePicture);
  }
  ShowSlots();
  // Before the request below, as OnHistory compares the words brought back here with the letters
  // in the history.
  Draft::Keep(*options, kText);
  Draft::Keep(*contact, kContact);
  // Asked for even without a mark, because Confirm needs newest_ to tell the next letter from
  // those before it.
  const Pending history = Request<wire::RequestFeedbackHistory_S2C>(
      this, HistoryPage(1), &SuggestContentPanl::OnHistory, UntilAnswered());
  // A letter under way holds the button until its answer. Otherwise a mark left behind means that
  // the history has to say first whether that letter arrived, or it could be sent twice.
  if (IsUnderWay())
    confirmBtn->WaitFor(underWay.answer);
  else if (Preferences::Has(OwnMarks::feedbackBefore))
    confirmBtn->WaitFor(history);
}

// The app may have been closed before the answer came.
void SuggestContentPanl::OnHistory(const wire::RequestFeedbackHistory_S2C& reply) {
  // Takes the latest time in whatever order the letters come; with no letters it stays 0.
  newest_ = 0;
  for (const auto& each : reply.feedback_answer())
    newest_ = std::max(newest_, each.question().send_time());
  // The mark of a letter under way still belongs to Send and must not be deleted here.
  if (IsUnderWay() || !Preferences::Has(OwnMarks::feedbackBefore)) return;
  // The mark holds the newest time from before the sending. The same words after it mean that the
  // letter did arrive, so the form is emptied; otherwise they stay to be sent again.
  if (HasLetter(reply, options->GetText(), Preferences::GetInt(OwnMarks::feedbackBefore)))
    for (const auto& field : {options, contact}) field->SetText("");
  Preferences::Delete(OwnMarks::feedbackBefore);
}

void SuggestContentPanl::UploadPicture() {
  HOTFIX();
  ++count_;
  ShowSlots();
}

void SuggestContentPanl::DeletePicture() {
  HOTFIX();
  // Takes away the last picture: with three, count_ falls to 2 and the slot at index 2 is cleared.
  // The check keeps the index from falling below 0.
  if (count_ > 0) PictureUploaders[static_cast<size_t>(--count_)]->Clear();
  ShowSlots();
}

// Filled slots come first, followed by one empty slot if there is any left. With two pictures,
// slots 0 to 2 are shown and only slot 0 is frozen, so that pictures go from the end and leave no
// gap.
void SuggestContentPanl::ShowSlots() {
  const int slots = static_cast<int>(PictureUploaders.size());
  for (int i = 0; i < slots; ++i) {
    PictureUploader& slot = *PictureUploaders[static_cast<size_t>(i)];
    slot.SetActive(i <= count_);
    if (i < count_) slot.Freeze(i < count_ - 1);
  }
  TextPictureCurCount->SetText(MultilingualManager::Format("351000709", count_));
}

void SuggestContentPanl::Confirm() {
  HOTFIX();
  constexpr int kTooShort = 4, kLongestUpload = 60;
  const std::string& text = options->GetText();
  if (RuntimeTool::IsIllicitContent(text)) return;
  // Limit less room is the length written: 4 is turned down, 5 goes through.
  if (options->Limit() - options->Room() <= kTooShort) return TipManager::Toast("150500270");
  // The pictures take their time.
  SceneObject* lasting = &Stage::Lasting();
  // One wait stands for the pictures and the letter: send passes it on to the request, and fail
  // ends it.
  Pending upload(lasting, kLongestUpload);
  // Kept outside the form, where one opened later finds it and holds its button.
  underWay = {UserInfoModel::Instance().userId, upload};
  confirmBtn->WaitFor(upload);
  // Takes copies at the moment of confirming, so what is typed during the upload doesn't change
  // the letter. The addresses are filled in once they are known.
  const auto send = [letter = Letter(), newest = newest_, user = underWay.userId,
                     upload](std::vector<std::string> addresses) mutable {
    // The letter bears the id of the user who wrote it, so it isn't sent under another account.
    if (UserInfoModel::Instance().userId != user) return upload.End();  // the words wait
    letter.mutable_image_urls()->Assign(addresses.begin(), addresses.end());
    upload.GoOnWith(Send(letter, newest));
  };
  const auto fail = [upload]() mutable {
    TipManager::Toast("450600019");
    upload.End();
  };
  Upload(Pictures(), Bind(lasting, send), Bind(lasting, fail));
}

wire::Feedback_C2S SuggestContentPanl::Letter() const {
  wire::Feedback_C2S feedback;
  feedback.set_user_id(UserInfoModel::Instance().userId);
  feedback.set_feedback_content(options->GetText());
  feedback.set_contact_info(contact->GetText());
  feedback.set_app_version(MiscUtils::GetVersionName());
  return feedback;
}

std::vector<Picture> SuggestContentPanl::Pictures() const {
  std::vector<Picture> pictures;
  for (int i = 0; i < count_; ++i)
    pictures.push_back(PictureUploaders[static_cast<size_t>(i)]->LoadTexture);
  return pictures;
}

Pending SuggestContentPanl::Send(const wire::Feedback_C2S& letter, int64_t newest) {
  // Written before the request goes out, so that the mark is there even if the app is closed
  // before a reply. The time may be 0, which is why OnStart and OnHistory ask whether the mark
  // exists and not for its value.
  Preferences::SetInt(OwnMarks::feedbackBefore, newest);
  const auto sent = [letter] {
    TipManager::Toast("450600018");
    // The sent words go along, so that a draft changed since then is kept.
    Draft::Forget(kText, letter.feedback_content());
    Draft::Forget(kContact, letter.contact_info());
    auto* page = NodeManager::GetNode<FeedBackNode>();
    // The page may be gone, or hold new words by now; it is closed only while it still shows this
    // letter.
    if (page && page->suggestContentPanl->options->GetText() == letter.feedback_content())
      page->Close();
  };
  const auto notSent = [] { TipManager::Toast("450600019"); };
  // Looks for the letter in the history when no reply came. Finding it counts as a success like
  // any other, and the result tells LookWhether.
  const auto isThere = [letter, sent, newest](const wire::RequestFeedbackHistory_S2C& reply) {
    Preferences::Delete(OwnMarks::feedbackBefore);
    const bool isIt = HasLetter(reply, letter.feedback_content(), newest);
    if (isIt) sent();
    return isIt;
  };
  SceneObject* lasting = &Stage::Lasting();
  return Request<wire::Feedback_S2C>(
      lasting, letter,
      [sent, notSent](const wire::Feedback_S2C& reply) {
        // A reply settles the letter whether it was accepted or not, so the mark goes in both
        // cases.
        Preferences::Delete(OwnMarks::feedbackBefore);
        reply.is_success() ? sent() : notSent();
      },
      [lasting, isThere, notSent](const wire::CommonResult_S2C* refusal) {
        // Without a refusal it is open whether the letter arrived, and the history has to decide.
        // A refusal is final: the mark goes and the reason is told.
        if (!refusal)
          return LookWhether<wire::RequestFeedbackHistory_S2C>(lasting, HistoryPage(1), isThere,
                                                               notSent);
        Preferences::Delete(OwnMarks::feedbackBefore);
        ServerErrors::Tell(refusal);
        return Pending();
      });
}

// ---- The answers

void MessageContentPanl::OnStart() {
  SystemMessageNoticeManager::Instance().changed.Add(this, &MessageContentPanl::Refresh);
  // Shows the messages that are already there, as the event comes only with a change.
  Refresh();
}

void MessageContentPanl::Refresh() {
  HOTFIX();
  const auto list = SystemMessageNoticeManager::SortMessage(
      SystemMessageNoticeManager::Instance().GetSystemMessageList(wire::CUSTOMER_SERVICE_REPLY));
  messages->Show(
      list, [](const SystemMessageNoticeData& each) { return each.systemMessage.id(); },
      &SystemMessageNoticeItem::SetProperty);
}

// ---- What was written before

void FeedBackItem::OnWake() {
  PointerListener::Get(this)->onClick.Add(this, [this] {
    // 0 means no answer yet, and a tap then does nothing.
    if (answerId_)
      SystemMessageNoticeManager::Instance().Open(wire::CUSTOMER_SERVICE_REPLY, answerId_);
  });
}

void FeedBackItem::Show(const wire::FeedbackAnswer& feedback) {
  HOTFIX(feedback);
  const wire::FeedbackInfo& info = feedback.question();
  date->SetText(Written::Date(info.send_time()));
  question->SetText(info.feedback_content());
  answer->SetTextId(feedback.has_answer() ? "feedback.answered" : "feedback.beingRead");
  // Set to 0 as well, so that an item shown again for another letter doesn't open the former
  // answer.
  answerId_ = feedback.has_answer() ? feedback.answer().id() : 0;
}

void FeedBackHistonyPanl::Open() {
  PopUp::Open();
  list->Start(this, &FeedBackHistonyPanl::Ask);
}

Pending FeedBackHistonyPanl::Ask(int page) {
  const auto add = [this](const wire::RequestFeedbackHistory_S2C& reply) {
    // Filed under the page number in the reply, with the send time to tell letters apart.
    list->AddPage(
        reply.page(), reply.feedback_answer(),
        [](const wire::FeedbackAnswer& each) { return each.question().send_time(); },
        &FeedBackItem::Show);
  };
  return Request<wire::RequestFeedbackHistory_S2C>(this, HistoryPage(page), add);
}
