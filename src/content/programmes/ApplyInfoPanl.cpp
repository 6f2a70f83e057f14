/*
 * Runs the application form: it asks for what was handed in before, checks what is typed, and
 * sends it. The table kLines describes the text fields, and checking, drafts, filling and sending
 * all go through it, while the sex is kept apart in the message itself. Init binds the fields and
 * sends the query, whose reply fills only what is still empty. Submit checks everything again, and
 * closes the form only if the server accepts and nothing was changed in the meantime.
 */
#include "content/programmes/ApplyInfoPanl.h"

#include <algorithm>

#include "account/Draft.h"
#include "account/SexSelectPanl.h"
#include "account/UserInfoModel.h"
#include "engine/Words.h"
#include "engine/controls/Characters.h"
#include "engine/controls/TextField.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(ApplyInfoPanl, nickNameInput, ageInput, contactInput_2, contactInput_3, hobbyInput,
       awardsInput, dreamInput, sixInput, sexTxt, brains, SexSelectPanl, submitBtn, Init, Submit,
       Received)

namespace {
enum Way { kSubmit = 1, kQuery = 2 };

// True for an empty text too, so Check deals with blank ones first.
bool IsWholeNumber(const std::string& text) {
  return std::ranges::all_of(text, [](char sign) { return sign >= '0' && sign <= '9'; });
}
}  // namespace

// One text field of the form, with pointers to members that tie the control to its place in the
// message. A new field needs a row in kLines, and no code of its own as long as it is text.
struct ApplyInfoPanl::Line {
  Ref<TextField> ApplyInfoPanl::* field;
  int limit;
  bool isNeeded;
  // None: the age, which is a number.
  std::string* (wire::JuvenileRecruitment::*text)();
  const char* caption = nullptr;  // of those that are needed
};

// The order matters: a row's position is part of the name of its draft, and the first row that is
// missing is the one Submit names. Rows that aren't needed have no caption, as it is never asked
// for.
const ApplyInfoPanl::Line ApplyInfoPanl::kLines[] = {
    {&ApplyInfoPanl::nickNameInput, 10, true, &wire::JuvenileRecruitment::mutable_name,
     "programme.name"},
    {&ApplyInfoPanl::ageInput, 2, true, nullptr, "programme.age"},
    {&ApplyInfoPanl::contactInput_2, 20, true, &wire::JuvenileRecruitment::mutable_personal_phone,
     "programme.phone"},
    {&ApplyInfoPanl::contactInput_3, 20, true, &wire::JuvenileRecruitment::mutable_parent_phone,
     "programme.parents"},
    {&ApplyInfoPanl::hobbyInput, 200, true, &wire::JuvenileRecruitment::mutable_interest,
     "programme.hobbies"},
    {&ApplyInfoPanl::awardsInput, 200, false, &wire::JuvenileRecruitment::mutable_honor},
    {&ApplyInfoPanl::dreamInput, 50, false, &wire::JuvenileRecruitment::mutable_dream}};

void ApplyInfoPanl::Init() {
  HOTFIX();
  const float value = UserInfoModel::Instance().brainValue.brain_value();
  brains->SetText(MiscUtils::Format("{0:F1}", RuntimeTool::ConvertPointNum(value, 1)));
  ageInput->SetContent(TextField::Content::Digits);
  for (const auto& phone : {contactInput_2, contactInput_3})
    phone->SetContent(TextField::Content::Phone);
  for (const Line& line : kLines) {
    TextField& field = *(this->*line.field);
    // The reference to the row may be captured, since the table is static and outlives the form.
    field.onDone.Add(this, [this, &line](const std::string&) { Check(line); });
    Draft::Keep(field, PurposeOf(line));
  }
  PointerListener::Get(sixInput)->onClick.Add(this, [this] { SexSelectPanl->Open(); });
  SexSelectPanl->chosen = Bind(this, &ApplyInfoPanl::SetSex);
  PointerListener::Get(submitBtn)->onClick.Add(this, &ApplyInfoPanl::Submit);
  // The same request serves to ask and to hand in; opt_type tells them apart, and a query carries
  // no info.
  wire::RequestJuvenileRecruitment_C2S request;
  request.set_opt_type(kQuery);
  Request<wire::RequestJuvenileRecruitment_S2C>(this, request, &ApplyInfoPanl::Received,
                                                UntilAnswered());
}

std::string ApplyInfoPanl::PurposeOf(const Line& line) {
  // The row's index makes the name: the age, second in the table, is "application.1". Moving rows
  // would match stored drafts with other fields.
  return "application." + std::to_string(&line - kLines);
}

// Takes the message by value because the table holds the mutable accessors, which can't be called
// on a const one. The age is turned into text, so that it can be compared with its field.
std::string ApplyInfoPanl::TextOf(const Line& line, wire::JuvenileRecruitment info) {
  return line.text ? *(info.*line.text)() : std::to_string(info.age());
}

// Says what is wrong, and takes it out.
bool ApplyInfoPanl::Check(const Line& line) {
  TextField& field = *(this->*line.field);
  const auto refuse = [&field](std::string_view rest, const char* why) {
    field.SetText(rest);
    TipManager::Toast(why);
    return false;
  };
  const std::string text = field.GetText();
  // Blank is fine for a field that isn't needed, and ends the check. A needed one keeps its text
  // and only gets the message.
  if (Trimmed(text).empty()) return !line.isNeeded || refuse(text, "8880000250");
  // Anything but digits empties the age. This comes before the limit, so whatever passes both is a
  // number of one or two digits.
  if (!line.text && !IsWholeNumber(text)) return refuse("", "464400150");
  // The limit is in characters, not bytes, and what goes beyond it is cut off: of 12 characters in
  // the name, the first 10 stay.
  if (Characters::Count(text) > line.limit)
    return refuse(Characters::First(text, line.limit), "464400130");
  return true;
}

void ApplyInfoPanl::SetSex(wire::SEX sex) {
  juvenileRecruitment.set_sex(sex);
  sexTxt->SetTextId(sex == wire::MALE ? "900600128" : "900600129");
}

void ApplyInfoPanl::Submit() {
  HOTFIX();
  // Looks for gaps before anything is checked or copied, so the user hears first what is missing,
  // by its caption. The sex is named only once all needed texts are there.
  const auto isMissing = [this](const Line& line) {
    return line.isNeeded && Trimmed((this->*line.field)->GetText()).empty();
  };
  const Line* missing = std::ranges::find_if(kLines, isMissing);
  const bool isComplete = missing == std::end(kLines);
  if (!isComplete || !juvenileRecruitment.has_sex())
    return TipManager::Toast(MultilingualManager::Format(
        "8880000249",
        MultilingualManager::GetTextDescribeFromId(isComplete ? "editor.sex" : missing->caption)));
  for (const Line& line : kLines) {
    // Checked again, as the button may be pressed with a text that was refused or never finished.
    // It also ensures that std::stoi below gets one or two digits. Rows before a refused one are
    // already copied, and the next attempt overwrites them.
    if (!Check(line)) return;
    const std::string& text = (this->*line.field)->GetText();
    if (line.text)
      *(juvenileRecruitment.*line.text)() = text;
    else
      juvenileRecruitment.set_age(std::stoi(text));
  }
  // The value as it is, not rounded to one decimal as on the page.
  juvenileRecruitment.set_score(UserInfoModel::Instance().brainValue.brain_value());
  wire::RequestJuvenileRecruitment_C2S request;
  *request.mutable_info() = juvenileRecruitment;
  request.set_opt_type(kSubmit);
  // Who leaves before the answer has handed it in all the same. What has been written since stays.
  const Ref<ApplyInfoPanl> form(this);
  // `sent` is a copy of what went out, since the form's own message can change while the answer is
  // on its way. The request belongs to the lasting stage, so this may run when the form is gone.
  const auto taken =
      [form, sent = juvenileRecruitment](const wire::RequestJuvenileRecruitment_S2C& reply) {
        TipManager::Toast(reply.result() ? "8880000251" : "8880000252");
        // A refusal leaves the drafts and the open form as they are, for another attempt.
        if (!reply.result()) return;
        const auto isAsSent = [&](const Line& line) {
          return (*form.*line.field)->GetText() == TextOf(line, sent);
        };
        // The drafts are dealt with even without the form. The text that was sent goes along, to
        // tell it from a newer one.
        for (const Line& line : kLines) Draft::Forget(PurposeOf(line), TextOf(line, sent));
        // `form` has to be tested first, because isAsSent reads its fields. If the age was 12 when
        // sent and is 13 now, the form stays open.
        if (form && std::ranges::all_of(kLines, isAsSent)) form->Close();
      };
  const Callback<const wire::CommonResult_S2C*> none = Bind(this, &ServerErrors::Tell);
  submitBtn->WaitFor(
      Request<wire::RequestJuvenileRecruitment_S2C>(&Stage::Lasting(), request, taken, none));
}

void ApplyInfoPanl::Received(const wire::RequestJuvenileRecruitment_S2C& reply) {
  HOTFIX(reply);
  // Without a stored application the form stays as it is.
  if (reply.has_info()) Fill(reply.info());
}

// What has been typed stays; what the server knows is no draft.
void ApplyInfoPanl::Fill(const wire::JuvenileRecruitment& known) {
  for (const Line& line : kLines) {
    TextField& field = *(this->*line.field);
    // Field by field: with a name typed and the hobbies still empty, only the hobbies come from
    // the server.
    if (field.GetText().empty()) field.SetText(TextOf(line, known), false);
  }
  // A choice made before the reply came is kept. Otherwise SetSex stores the known one, which then
  // counts as chosen in Submit.
  if (!juvenileRecruitment.has_sex()) SetSex(known.sex());
}
