/*
 * Leads a user from the start panel through personal data and a chain of questions to a report,
 * and then to the main page. Each panel hands its result up through its `finished` callback; the
 * page collects the answers in resultAnswer and asks the chain for the next question. A null
 * question and the skip button both end in SendMessageReportAnswers, which runs its course once.
 * The ring fills slowly while the server is asked, then quickly when it has accepted the answers.
 */
#include "eval/questionnaire/QuestionsAssessedPage.h"

#include <algorithm>

#include "account/BirthSelectNode.h"
#include "account/Birthday.h"
#include "account/ProfessionNode.h"
#include "account/UserInfoModel.h"
#include "engine/controls/OffLook.h"
#include "eval/questionnaire/QuestionAnswerItem.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "game/kit/TallScreen.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/RuntimeTool.h"
#include "ui/GrowBar.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/TipManager.h"
#include "ui/UIUtils.h"

EXPOSE(QuestionUserInfoPnl, toggleMan, toggleWomen, ageObj, birthdayBtn, professionBtn, nextBtn,
       continueBtn, birthdayText, profession, SetBirthDay, SetProfession, NextBtnClick,
       ContinueBtnClick)
EXPOSE(QuestionPnlItem, questionIcon, questionTitle, questionSubTitle, optionsGroup, btnSure,
       InitQuestion, SelectOption, Sure, FinishAnswer)
EXPOSE(QuestionsAssessedPage, startPnl, btnStart, btnPass, assessingPanl, questionUserInfoPanl,
       questionPnl, finishRing, progress, ChangeQuestion, SendMessageReportAnswers, ReportAnswers,
       LateShowMainPage)

namespace {

// Up to this age one is taken for a student.
constexpr int kStudentAge = 22, kStudent = 350100032;
// A finger that was a little quick is no answer to the next question.
constexpr double kBeforeAnswers = 0.5;
// In seconds: how long a finished choice stays in view, how fast the ring closes, and how long the
// full ring stands.
constexpr float kSeen = 0.25f, kFill = 0.8f, kAfterFill = 1.5f;
// How far the ring gets while the server is silent, and how slowly.
constexpr float kWaitingPart = 0.6f, kWaitingFill = 8;
// The chain's length isn't known beforehand: each answer takes half of what is left.
constexpr float kStep = 0.4f;

// Who they are must reach the server, however long the line is down, and also when this page is
// gone by then.
void SendUserInfo(const wire::ResetUserInfo_C2S& request) {
  const auto answered = [](const wire::ResetUserInfo_S2C& reply) {
    if (!reply.is_success()) ServerErrors::Show(reply.code());
  };
  // The request belongs to the lasting stage and not to the panel, which is hidden as soon as the
  // data is sent.
  Request<wire::ResetUserInfo_S2C>(&Stage::Lasting(), request, answered,
                                   UntilAnswered(&ServerErrors::Tell));
}

}  // namespace

// ---- Who they are

void QuestionUserInfoPnl::OnWake() {
  TallScreen::Lower(Host());
  const auto choose = [this](const Ref<Toggle>& toggle, wire::SEX sex) {
    toggle->onChanged.Add(this, [this, sex](bool isOn) {
      // A toggle going off is ignored, so once a sex is chosen sex_ doesn't fall back to DEFAULT.
      if (!isOn) return;
      // What asked for it goes.
      if (std::exchange(sex_, sex) == wire::DEFAULT) TipManager::CloseTipByType(TipType::SimpleTip);
      ageObj->SetActive(true);
      RefreshButtons();
    });
  };
  choose(toggleMan, wire::MALE);
  choose(toggleWomen, wire::FEMALE);
  PointerListener::Get(birthdayBtn)->onClick.Add(this, [this] {
    TipManager::CloseTipByType(TipType::SimpleTip);
    BirthSelectNode::OpenNode(Bind(this, &QuestionUserInfoPnl::SetBirthDay), birthday_);
  });
  PointerListener::Get(professionBtn)->onClick.Add(this, [this] {
    ProfessionNode::OpenNode(Bind(this, &QuestionUserInfoPnl::SetProfession));
  });
  PointerListener::Get(continueBtn)->onClick.Add(this, &QuestionUserInfoPnl::ContinueBtnClick);
  PointerListener::Get(nextBtn)->onClick.Add(this, &QuestionUserInfoPnl::NextBtnClick);
  // Sets the buttons for a user of whom nothing is known; the lines below refresh them again if a
  // birthday is stored.
  RefreshButtons();
  const UserInfoModel& user = UserInfoModel::Instance();
  // The profession goes before the birthday, because SetBirthDay puts the student in its place for
  // the young. The other way round a stored profession would win over that.
  if (user.profession) SetProfession(user.profession);
  if (user.birthday) SetBirthDay(Birthday::ToDate(user.birthday));
}

void QuestionUserInfoPnl::SetBirthDay(const DateTime& date) {
  HOTFIX(date);
  birthday_ = Birthday::ToMillis(date);
  currentAge = RuntimeTool::GetAgeByNow(date);
  birthdayText->SetText(Written::Date(date));
  RefreshButtons();
  // At 22 the profession becomes student, at 23 it stays as it was. This also replaces one picked
  // earlier, but a profession picked afterwards stands until the birthday is set again.
  if (currentAge <= kStudentAge) SetProfession(kStudent);
}

void QuestionUserInfoPnl::SetProfession(int professionId) {
  HOTFIX(professionId);
  // The list of professions begins with it.
  UserInfoModel::Instance().profession = professionId_ = professionId;
  profession->SetText(MultilingualManager::GetTextDescribeFromId(professionId));
}

void QuestionUserInfoPnl::RefreshButtons() {
  // The profession isn't required. currentAge starts at -1, so that an age of 0 counts as known.
  const bool isComplete = sex_ != wire::DEFAULT && currentAge >= 0;
  continueBtn->SetActive(isComplete);
  nextBtn->SetActive(!isComplete);
}

void QuestionUserInfoPnl::NextBtnClick() {
  HOTFIX();
  TipManager::Toast(sex_ == wire::DEFAULT ? "350100190" : "150500290");
}

void QuestionUserInfoPnl::ContinueBtnClick() {
  HOTFIX();
  wire::ResetUserInfo_C2S request;
  // With no profession chosen the field stays unset instead of carrying a 0.
  if (professionId_) request.set_job_id(professionId_);
  request.set_birthday(birthday_);
  request.set_sex(sex_);
  SendUserInfo(request);
  // The questions begin at once, without waiting for the reply to the request above.
  finished(currentAge);
}

// ---- A question

void QuestionPnlItem::OnWake() {
  TallScreen::Lower(Host());
  PointerListener::Get(btnSure)->onClick.Add(this, &QuestionPnlItem::Sure);
}

void QuestionPnlItem::InitQuestion(const QuestionModel& model) {
  HOTFIX(model);
  TipManager::CloseTipByType(TipType::SimpleTip);  // it spoke of the last one
  // A copy, since the answer is put together from it later, after a wait.
  model_ = model;
  followUps_.clear();
  isFinished_ = false;
  // SelectOption turns taps away until this moment, half a second from now.
  readyAt_ = Clock::RealTime() + kBeforeAnswers;
  questionIcon->SetSprite("Common/OtherSprite/" + model.questionIconName);
  questionTitle->SetTextId(model.questionTxtId);
  questionSubTitle->SetTextId(model.subQuestionTxtId);
  // A single choice needs no confirming: SelectOption finishes the question itself.
  btnSure->SetActive(model.questionType != QuestionType::Radio);
  // Cleared and resized before IsEnough is asked below, which would otherwise count the ticks of
  // the last question.
  selected_.assign(model.answerContentIds.size(), false);
  btnSure->Get<OffLook>()->Show(!IsEnough());
  int index = 0;
  // The content id is the key of a row, and SelectOption finds the row again by it, so the ids
  // within one question must differ.
  optionsGroup->Show(
      model.answerContentIds, [](const std::string& id) { return id; },
      [&](QuestionAnswerItem& item, const std::string& id) {
        item.Init(id, false);
        // The click takes index by value and so keeps the place of its own row, while the count
        // goes on for the next.
        PointerListener::SetClick(&item, this, [this, index] { SelectOption(index); });
        ++index;
      });
  Tween::Opacity(Host(), 1, 0.25f).From(0);
  Tween::Offset(Host(), Vec2{0, 0}, 0.25f).From(Vec2{120, 0}).With(Ease::OutCubic);
}

void QuestionPnlItem::SelectOption(int index) {
  HOTFIX(index);
  // After the answer is finished the panel still stands for a moment; a tap then must not change
  // what is about to be sent.
  if (isFinished_ || Clock::RealTime() < readyAt_) return;
  const auto place = static_cast<size_t>(index);
  const bool isRadio = model_.questionType == QuestionType::Radio;
  // A box is ticked and cleared in turn. A radio option is only ever set, as its first tap already
  // ends the question.
  selected_[place] = isRadio || !selected_[place];
  optionsGroup->Find<QuestionAnswerItem>(model_.answerContentIds[place])
      ->SetSelected(selected_[place]);
  btnSure->Get<OffLook>()->Show(!IsEnough());
  if (IsEnough()) TipManager::CloseTipByType(TipType::SimpleTip);
  // Also what was ticked and cleared again leads on.
  if (place < model_.answerFollowQuestions.size())
    for (const int id : model_.answerFollowQuestions[place])
      if (std::ranges::find(followUps_, id) == followUps_.end()) followUps_.push_back(id);
  if (isRadio) (void)Start(FinishAnswer());
}

// With a limit of 2, Check1 accepts two ticks but not three, while Check2 accepts two or more.
// Ticks beyond the limit are therefore allowed while choosing, and it is the button that holds the
// user back.
bool QuestionPnlItem::IsEnough() const {
  return model_.IsEnough(static_cast<int>(std::ranges::count(selected_, true)));
}

void QuestionPnlItem::Sure() {
  HOTFIX();
  if (IsEnough()) return (void)Start(FinishAnswer());
  // One text speaks of an exact number, the other of a least number; both get the limit filled in.
  const bool isExact = model_.questionType != QuestionType::Check2;
  TipManager::Toast(
      MultilingualManager::Format(isExact ? "150500120" : "150500130", model_.limitAnswerCount));
}

// The choice is seen before the next question comes.
Routine QuestionPnlItem::FinishAnswer() {
  HOTFIX_ROUTINE();
  // A second tap on the button during the wait below would otherwise report the same question
  // twice and move the chain two steps.
  if (isFinished_) co_return;
  // Set before the wait, so that it already holds while the choice is being shown.
  isFinished_ = true;
  co_await RealSeconds(kSeen);
  wire::Answer answer;
  answer.set_question_id(model_.id);
  // Options are written in their order, chosen or not: the second of three gives "0,1,0".
  for (const bool isSelected : selected_)
    answer.set_answer(answer.answer() + (answer.answer().empty() ? "" : ",") +
                      (isSelected ? "1" : "0"));
  finished(answer, followUps_);
}

// ---- The page

void QuestionsAssessedPage::Init() {
  HOTFIX();
  Page::Init();
  UIUtils::ShowWhole(Host());
  // The chain must be filled before the callbacks below can ask it for a question.
  chain_.Read(GetJsonData("questionassessconfig"), GetJsonData("questionageconfig"));
  PointerListener::Get(btnPass)->onClick.Add(this,
                                             &QuestionsAssessedPage::SendMessageReportAnswers);
  PointerListener::Get(btnStart)->onClick.Add(this, [this] {
    startPnl->SetActive(false);
    questionUserInfoPanl->SetActive(true);
    progress->SetActive(true);
    // A first step of 0.2, so that the bar isn't empty while the personal data is asked.
    progress->Grow(kStep / 2);
  });
  questionUserInfoPanl->finished = Bind(this, [this](int age) {
    questionUserInfoPanl->SetActive(false);
    questionPnl->SetActive(true);
    // When no question fits the age, Show gets null and an empty report is sent.
    Show(chain_.First(age));
  });
  questionPnl->finished = Bind(this, &QuestionsAssessedPage::ChangeQuestion);
}

void QuestionsAssessedPage::Show(const QuestionModel* question) {
  if (!question) return SendMessageReportAnswers();
  // From 0.2 the bar goes to 0.2 + 0.8 * 0.4 = 0.52, then to 0.712. It comes closer to 1 with each
  // question without reaching it, however long the chain is.
  progress->Grow(progress->Part() + (1 - progress->Part()) * kStep);
  questionPnl->InitQuestion(*question);
}

void QuestionsAssessedPage::ChangeQuestion(const wire::Answer& answer,
                                           const std::vector<int>& followUps) {
  HOTFIX(answer, followUps);
  *resultAnswer.add_answers() = answer;
  // Next copies the list before Show goes on to InitQuestion, which clears the panel's own list
  // that followUps refers to.
  Show(chain_.Next(followUps));
}

// Whatever becomes of the answers, the user goes on.
void QuestionsAssessedPage::SendMessageReportAnswers() {
  HOTFIX();
  // The skip button can be tapped while the last answer is still being shown; the chain's end then
  // arrives here a second time.
  if (isReported_) return;
  isReported_ = true;
  btnPass->SetActive(false);
  progress->SetActive(false);
  assessingPanl->SetActive(true);
  // The ring creeps to 0.6 over eight seconds, which leaves room for the quick fill once the reply
  // is there.
  Fill(kWaitingPart, kWaitingFill);
  // Both outcomes go on: a reply leads to ReportAnswers, a failed request straight to the main
  // page.
  Request<wire::ReportAnswers_S2C>(this, resultAnswer, &QuestionsAssessedPage::ReportAnswers,
                                   &QuestionsAssessedPage::OpenMainPage);
}

void QuestionsAssessedPage::ReportAnswers(const wire::ReportAnswers_S2C& reply) {
  HOTFIX(reply);
  if (!reply.is_success()) return OpenMainPage();
  UserInfoModel::Instance().AskForTrainingReminder();  // the answers tell when somebody trains
  (void)Start(LateShowMainPage());
}

// The running fill is stopped first, or two of them would write the ring in turn. The new one
// starts from the amount now shown, so a reply at 0.3 carries on from 0.3 to 1 without a jump.
Tween QuestionsAssessedPage::Fill(float part, float seconds) {
  filling_.Stop();
  const auto fill = [this](float now) { finishRing->SetFillAmount(now); };
  filling_ = Tween::Number(finishRing->FillAmount(), part, seconds, Bind(this, fill));
  return filling_.With(Ease::OutCubic);
}

Routine QuestionsAssessedPage::LateShowMainPage() {
  HOTFIX_ROUTINE();
  // The ring has to be full before the pause begins; the main page follows about 2.3 seconds after
  // the reply.
  co_await Fill(1, kFill);
  co_await RealSeconds(kAfterFill);
  OpenMainPage();
}

void QuestionsAssessedPage::OpenMainPage() { NodeManager::Open("MainPage.OpenMainPage", 1); }
