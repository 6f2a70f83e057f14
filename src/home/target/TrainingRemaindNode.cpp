/*
 * Handles the training reminder in two dialogs, one for the user's own words and one for the time,
 * the weekdays and the switch. The second draws from UserInfoModel and asks the server on opening
 * only when no time is stored there. A confirmed change is collected in sent_, sent, and copied
 * into UserInfoModel without waiting for the answer. The model then tells its listeners and is
 * asked to fetch the reminder again.
 */
#include "home/target/TrainingRemaindNode.h"

#include <algorithm>

#include "account/UserInfoModel.h"
#include "engine/Words.h"
#include "engine/controls/OffLook.h"
#include "engine/controls/Toggle.h"
#include "engine/template/Styles.h"
#include "engine/text/Text.h"
#include "foundation/LogUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(CustomPanl, saveBtn, inputContent, ramainWords, OpenDetialPanl, SaveBtnClick)
EXPOSE(TrainingRemaindNode, confirmBnt, customBtn, radioBtn, OptionNode, hourContral, mimuteContral,
       hourCenter, munitumCenter, customPanl, Time, OnConfirm, ChangeTrainingRemainder)

// ---- Own words

namespace {
// 25 Chinese characters, or twice as many Latin letters.
constexpr int kWidest = 50;
}  // namespace

void CustomPanl::OnStart() {
  PopUp::OnStart();
  PointerListener::Get(saveBtn)->onClick.Add(this, &CustomPanl::SaveBtnClick);
  inputContent->onChanged.Add(this, &CustomPanl::ShowRoom);
  RuntimeTool::LimitWidth(*inputContent, kWidest);
}

void CustomPanl::ShowRoom() {
  // Ten Chinese characters have a GBK length of 20 and leave 30, which is shown as 15 where a
  // character's width is 2. A stored text wider than the limit shows 0, not a negative number.
  const int left = kWidest - MiscUtils::GetStringLengthByGBK(inputContent->GetText());
  ramainWords->SetText(
      MultilingualManager::Format("460500020", std::max(0, left) / Written::CharacterWidth()));
}

void CustomPanl::OpenDetialPanl() {
  HOTFIX();
  Open();
  // Each opening starts from the stored words; what was typed earlier and not saved is replaced.
  inputContent->SetText(UserInfoModel::Instance().trainNotify);
  // Counted here as well, so that the figure doesn't depend on SetText reporting a change.
  ShowRoom();
}

void CustomPanl::SaveBtnClick() {
  HOTFIX();
  const std::string& text = inputContent->GetText();
  // Trimming serves this check alone: words made of nothing but blanks are refused, others are
  // sent with their outer blanks.
  if (Trimmed(text).empty()) return TipManager::Toast("350100180");
  if (RuntimeTool::IsIllicitContent(text)) return;
  wire::ResetUserInfo_C2S request;
  request.set_train_notify(text);
  saveBtn->WaitFor(
      Request<wire::ResetUserInfo_S2C>(this, request, &CustomPanl::Saved, &ServerErrors::Tell));
}

void CustomPanl::Saved(const wire::ResetUserInfo_S2C& reply) {
  // A refusal leaves the dialog open, so the user can change the words and save again.
  if (!reply.is_success()) return ServerErrors::Show(reply.code());
  TipManager::Toast("150500360");
  Close();
}

// ---- Time and days

void TrainingRemaindNode::Init() {
  HOTFIX();
  Node::Init();
  hourContral->InitItemWithType();
  mimuteContral->InitItemWithType();
  radioBtn->onValueChanged = Bind(this, [this](bool) { OpenOrClose(); });
  for (SceneObject* day : OptionNode->Children())
    day->Get<Toggle>()->onChanged.Add(this, [this](bool) { OpenOrClose(); });
  PointerListener::Get(customBtn)->onClick.Add(this, [this] { customPanl->OpenDetialPanl(); });
  PointerListener::Get(confirmBnt)->onClick.Add(this, &TrainingRemaindNode::OnConfirm);
}

void TrainingRemaindNode::Open() {
  HOTFIX();
  Node::Open();
  ShowReminder();
  if (!UserInfoModel::Instance().trainingReminderTime.empty()) return;
  // Right after the login it may not be known yet. What stands here until then must not be saved.
  const auto taken = [this](const wire::GetTrainingReminder_S2C& reply) {
    // The model comes first, since ShowReminder takes nothing from the reply and reads only what
    // is stored.
    UserInfoModel::Instance().RefreshTrainingReminder(reply);
    ShowReminder();
  };
  confirmBnt->WaitFor(Request<wire::GetTrainingReminder_S2C>(
      this, wire::GetTrainingReminder_C2S(), taken, UntilAnswered(&ServerErrors::Tell)));
}

void TrainingRemaindNode::ShowReminder() {
  const UserInfoModel& user = UserInfoModel::Instance();
  radioBtn->SetValue(user.isReminder);
  const std::string& time = user.trainingReminderTime;
  // "07:30" is split into "07" and "30". Without a colon the wheels are left where they are, but
  // the switch and the days are still shown.
  const size_t colon = time.find(':');
  if (colon == time.npos) {
    LogUtils::Log("本地训练时间为空！");
  } else {
    // The wheel's day ends at 24.
    const std::string hour = time.substr(0, colon);
    hourCenter->SetCenter(hour == "00" ? "24" : hour);
    munitumCenter->SetCenter(time.substr(colon + 1));
  }
  for (SceneObject* day : OptionNode->Children()) {
    const int number = std::atoi(day->Name().c_str());
    const bool isOn =
        std::ranges::find(user.trainingReminder, number) != user.trainingReminder.end();
    day->Get<Toggle>()->SetOn(isOn, false);
  }
  // Runs once after the loop, because the look of the confirm button depends on all days together.
  OpenOrClose();
}

// Switched on without a day, no reminder would ever come. A tap then says so.
void TrainingRemaindNode::OpenOrClose() {
  const bool isOn = radioBtn->IsTrue();
  for (SceneObject* day : OptionNode->Children()) {
    // A day keeps its state while it can't be tapped, so switching the reminder off and on again
    // brings back the same days.
    day->Get<Toggle>()->SetInteractable(isOn);
    // White can't be read on what is dimmed.
    day->Need<Text>("mark/label").SetColor(Styles::ColorOf(isOn ? "mainLabel" : "ink"));
  }
  confirmBnt->Get<OffLook>()->Show(!IsComplete());
}

bool TrainingRemaindNode::IsComplete() const {
  // Switched off, the reminder needs no day; switched on, it needs at least one.
  return !radioBtn->IsTrue() || std::ranges::any_of(OptionNode->Children(), [](SceneObject* day) {
    return day->Get<Toggle>()->IsOn();
  });
}

// If either wheel has no centre item, the stored time is returned whole, so an hour from the wheel
// is never joined to a stored minute.
std::string TrainingRemaindNode::Time() const {
  const auto& hour = hourCenter->currentCenter;
  const auto& minute = munitumCenter->currentCenter;
  return hour && minute ? hour->Name() + ":" + minute->Name()
                        : UserInfoModel::Instance().trainingReminderTime;
}

void TrainingRemaindNode::OnConfirm() {
  HOTFIX();
  if (!IsComplete()) return TipManager::Toast("reminder.noDay");
  // Has to happen before Time reads the centre items, as a wheel may still be moving when the
  // button is tapped.
  for (const auto& wheel : {hourCenter, munitumCenter}) wheel->Settle();
  // add_days appends, so without clearing, confirming Monday twice would send day 1 twice.
  sent_.Clear();
  sent_.set_is_reminder(radioBtn->IsTrue());
  sent_.set_time(Time());
  // Days that are still marked are left out when the reminder is off, and the assignment below
  // then empties the stored list, too.
  for (SceneObject* day : OptionNode->Children())
    if (sent_.is_reminder() && day->Get<Toggle>()->IsOn())
      sent_.add_days(std::atoi(day->Name().c_str()));
  confirmBnt->WaitFor(Request<wire::ChangeTrainingReminder_S2C>(
      this, sent_, &TrainingRemaindNode::ChangeTrainingRemainder, &ServerErrors::Tell));
  // It stands everywhere at once. If it was refused, what is stored takes its place again.
  UserInfoModel& user = UserInfoModel::Instance();
  user.isReminder = sent_.is_reminder();
  user.trainingReminderTime = sent_.time();
  user.trainingReminder.assign(sent_.days().begin(), sent_.days().end());
  // Comes after all three assignments, so that listeners see a switch, time and days that belong
  // together.
  user.userInfoChange(user);
  user.AskForTrainingReminder();
}

void TrainingRemaindNode::ChangeTrainingRemainder(const wire::ChangeTrainingReminder_S2C& reply) {
  HOTFIX(reply);
  if (!reply.is_success()) return ServerErrors::Show(reply.code());
  // Goes by what was sent, since the switch may have been moved before the answer came.
  TipManager::Toast(sent_.is_reminder() ? "601000050" : "150500260");
  Close();
}
