/*
 * Lets the user edit the profile and sends only the fields that were touched. The inputs and
 * pickers write into edits_, where a field that is set counts as changed; Refresh and ShowPickers
 * show such a field before the saved one. Close checks the texts and goes on to Save or AskToDrop.
 * The request and a copy of its edits live in underWay, outside the node, so a save outlasts the
 * editor and a new editor can take it over. SaveAside does the same without the user, when
 * UIEvents::leaving is raised.
 */
#include "home/editor/PersionalDataNode.h"

#include "account/BirthSelectNode.h"
#include "account/Birthday.h"
#include "account/Draft.h"
#include "account/ProfessionNode.h"
#include "account/UserInfoModel.h"
#include "engine/Words.h"
#include "foundation/DelegateManager.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/HeadFrame.h"
#include "share/PhotoPickMenuNode.h"
#include "share/PhotoPickTools.h"
#include "share/RuntimeTool.h"
#include "ui/LoadingPnl.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/UIEvents.h"

EXPOSE(PersionalDataNode, headImg, HeadFrame, nickName, signInuput, cityInput, cantNull, sexText,
       birthText, professText, educationText, choosSex, chooseBirth, profession, education,
       cameraBtn, SexSelectPanl, EducationPanl, PersonalDataModifyCancel, Refresh, Saved)

namespace {

constexpr const char *kName = "profile.name", *kSign = "profile.sign", *kCity = "profile.city";

// A text that wasn't among the edits is passed as an empty one.
void ForgetDrafts(const wire::ResetUserInfo_C2S& saved) {
  Draft::Forget(kName, saved.nickname());
  Draft::Forget(kSign, saved.sign());
  Draft::Forget(kCity, saved.city());
}

// What was saved last, until the server has it. It goes on when the editor is gone.
struct {
  // Kept after the answer has come, since IsSent and Saved still compare with it.
  wire::ResetUserInfo_C2S edits;
  Pending answer;
  bool isAside = false;  // the user hasn't left the editor, and hears nothing of it
} underWay;

// An id of 0 stands for nothing chosen and gives the common "unset" text.
std::string TextOrUnset(int id) {
  return id ? MultilingualManager::GetTextDescribeFromId(id)
            : MultilingualManager::GetTextDescribeFromId("350100049");
}

}  // namespace

void PersionalDataNode::Init() {
  HOTFIX();
  Node::Init();
  BindFields();
  BindPickers();
  PointerListener::Get(cameraBtn)->onClick.Add(
      this, [] { NodeManager::OpenFloatNode<PhotoPickMenuNode>(); });
  // The picture is shown at once, before any upload. The flag keeps Refresh from putting the
  // stored portrait back over it, and makes Close save even if no field was changed.
  PhotoPickTools::headPicked.Add(this, [this](const SpriteRef& picture) {
    isHeadPicked_ = true;
    headImg->SetSprite(picture);
  });
  UIEvents::leaving.Add(this, &PersionalDataNode::SaveAside);
  UserInfoModel& user = UserInfoModel::Instance();
  DelegateManager::AddDelegate(user.userInfoChange, this, &PersionalDataNode::Refresh);
  // A later save takes the place of one that is still on its way.
  if (!underWay.answer.IsOver()) {
    // Save drops the request that is under way, so this editor must carry its fields as well. If a
    // birthday is on its way and the user now picks a sex, the next save sends both.
    edits_ = underWay.edits;
    // The texts are drafts until then.
    edits_.clear_nickname();
    edits_.clear_sign();
    edits_.clear_city();
  }
  // At this point edits_ holds no texts, so all three inputs are filled from the model before
  // Draft gets to them.
  Refresh(user);
  Draft::Keep(*nickName, kName, &UserInfoModel::nick);
  Draft::Keep(*signInuput, kSign, &UserInfoModel::personalitySignature);
  Draft::Keep(*cityInput, kCity, &UserInfoModel::city);
}

void PersionalDataNode::BindFields() {
  for (const auto& field : {nickName, signInuput, cityInput}) RuntimeTool::LimitWidth(*field);
  // The name is kept without the spaces around it, so one made of spaces alone counts as empty and
  // turns cantNull on.
  nickName->onChanged.Add(this, [this](const std::string& text) {
    const std::string name(Trimmed(text));
    cantNull->SetActive(name.empty());
    edits_.set_nickname(name);
  });
  signInuput->onChanged.Add(this, [this](const std::string& text) { edits_.set_sign(text); });
  cityInput->onChanged.Add(this, [this](const std::string& text) { edits_.set_city(text); });
  // An emptied text isn't sent, and would change nothing: words take its place, if there was one.
  const auto fill = [this](TextField& field, std::string UserInfoModel::* saved, const char* textId,
                           void (wire::ResetUserInfo_C2S::*forget)()) {
    // The reference is to the text field itself, not to a local of BindFields, and so may be used
    // after this method has returned.
    field.onDone.Add(this, [this, &field, saved, textId, forget](const std::string& text) {
      if (!Trimmed(text).empty()) return;
      const bool isNew = (UserInfoModel::Instance().*saved).empty();
      field.SetText(isNew ? "" : MultilingualManager::GetTextDescribeFromId(textId));
      if (isNew) (edits_.*forget)();
    });
  };
  fill(*signInuput, &UserInfoModel::personalitySignature, "700100840",
       &wire::ResetUserInfo_C2S::clear_sign);
  fill(*cityInput, &UserInfoModel::city, "700100850", &wire::ResetUserInfo_C2S::clear_city);
}

void PersionalDataNode::BindPickers() {
  // Wraps a setter so that the labels follow each choice. The setter runs first because
  // ShowPickers reads edits_.
  const auto chosen = [this](auto set) {
    return [this, set](const auto& value) {
      set(value);
      ShowPickers(UserInfoModel::Instance());
    };
  };
  PointerListener::Get(choosSex)->onClick.Add(this, [this] { SexSelectPanl->Open(); });
  SexSelectPanl->chosen = Bind(this, chosen([this](wire::SEX sex) { edits_.set_sex(sex); }));
  PointerListener::Get(education)->onClick.Add(this, [this] { EducationPanl->Open(); });
  EducationPanl->chosen = Bind(this, chosen([this](int id) { edits_.set_edu_id(id); }));
  // `chosen` is a local of this method, and the click comes after it has returned; hence the copy
  // in the capture.
  PointerListener::Get(profession)->onClick.Add(this, [this, chosen] {
    ProfessionNode::OpenNode(Bind(this, chosen([this](int id) { edits_.set_job_id(id); })));
  });
  PointerListener::Get(chooseBirth)->onClick.Add(this, [this, chosen] {
    BirthSelectNode::OpenNode(Bind(this, chosen([this](const DateTime& date) {
                                     edits_.set_birthday(Birthday::ToMillis(date));
                                   })),
                              edits_.birthday());
  });
}

// Only what the user hasn't touched.
void PersionalDataNode::Refresh(UserInfoModel& user) {
  HOTFIX(user);
  if (!isHeadPicked_) HeadFrame->SetHeadFrame(user.matchActiveRankIndex, user.sex, user.headImgUrl);
  if (!edits_.has_nickname()) nickName->SetText(user.nick, false);
  if (!edits_.has_sign()) signInuput->SetText(user.personalitySignature, false);
  if (!edits_.has_city()) cityInput->SetText(user.city, false);
  // Judged by the field and not by the model, as the field may hold a name that the user is still
  // typing.
  cantNull->SetActive(Trimmed(nickName->GetText()).empty());
  ShowPickers(user);
}

void PersionalDataNode::ShowPickers(const UserInfoModel& user) {
  // Here and below, has_ decides and not the value: once a field was picked it hides the saved
  // one. With FEMALE saved and MALE picked, the label says "350100021".
  const wire::SEX sex = edits_.has_sex() ? edits_.sex() : user.sex;
  sexText->SetTextId(sex == wire::MALE     ? "350100021"
                     : sex == wire::FEMALE ? "350100022"
                                           : "350100023");
  const int64_t birthday = edits_.has_birthday() ? edits_.birthday() : user.birthday;
  birthText->SetText(birthday ? Written::Date(Birthday::ToDate(birthday)) : TextOrUnset(0));
  professText->SetText(TextOrUnset(edits_.has_job_id() ? edits_.job_id() : user.profession));
  educationText->SetText(TextOrUnset(edits_.has_edu_id() ? edits_.edu_id() : user.education));
}

// ---- Leaving

bool PersionalDataNode::IsChanged() const { return edits_.ByteSizeLong() > 0; }

// Says nothing about the answer: it is also true after a reply, or when both sides are empty.
// Callers that mean a save still on its way test IsOver too.
bool PersionalDataNode::IsSent() const {
  return underWay.edits.SerializeAsString() == edits_.SerializeAsString();
}

void PersionalDataNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  // Done before the checks below, so that they see the text as it is once the field has been left.
  if (TextField* field = TextField::Focused()) field->LeaveFocus();
  // The same edits are already being saved, with the user waiting. A second Close then takes the
  // loading panel away and lets the request finish by itself. A save made aside doesn't count: it
  // is sent again, this time with its outcome shown.
  const bool isUnderWay = !underWay.answer.IsOver() && !underWay.isAside && IsSent();
  if (isUnderWay) LoadingPnl::CloseLoading();
  // With isActiveClose false, nothing is saved and nothing is asked.
  if (!isActiveClose || isUnderWay || !(IsChanged() || isHeadPicked_))
    return Node::Close(isActiveClose);
  const bool isNameless = Trimmed(nickName->GetText()).empty();
  if (isNameless || RuntimeTool::IsIllicitContent(nickName->GetText()) ||
      RuntimeTool::IsIllicitContent(signInuput->GetText()) ||
      RuntimeTool::IsIllicitContent(cityInput->GetText()))
    return AskToDrop();
  Save();
}

void PersionalDataNode::Save() {
  // It goes on by itself when this has closed.
  PhotoPickTools::Instance().UploadAndModifyAvatar();
  // Only a portrait was picked. Node::Close is called directly, as the node's own Close would see
  // isHeadPicked_ and come back here.
  if (!IsChanged()) return Node::Close();
  // The older save is dropped before its edits are overwritten: its handler reads underWay.edits
  // and would forget drafts by the newer texts.
  underWay.answer.Drop();
  underWay.edits = edits_;
  underWay.isAside = false;
  // The request belongs to Stage::Lasting and may be answered after the editor is gone, so each
  // handler tests this reference before using it.
  const Ref<PersionalDataNode> editor(this);
  underWay.answer = Request<wire::ResetUserInfo_S2C>(
      &Stage::Lasting(), edits_,
      [editor](const wire::ResetUserInfo_S2C& reply) {
        if (!reply.is_success()) {
          ServerErrors::Show(reply.code());
        } else {
          ForgetDrafts(underWay.edits);
          // A new portrait is told when it is there, too.
          if (!PhotoPickTools::Instance().IsSaving()) TipManager::Toast("150500110");
        }
        if (editor) editor->Saved(reply);
      },
      UntilAnswered([editor](const wire::CommonResult_S2C* refusal) {
        ServerErrors::Tell(refusal);
        if (editor) editor->AskToDrop(refusal->code());
      }));
  LoadingPnl::WaitFor(underWay.answer);
}

void PersionalDataNode::Saved(const wire::ResetUserInfo_S2C& reply) {
  HOTFIX(reply);
  if (!reply.is_success()) return AskToDrop(reply.code());
  // If something was edited while the answer was on its way, the editor stays open, and the next
  // Close saves the rest.
  if (IsSent()) Node::Close();
}

void PersionalDataNode::SaveAside(std::vector<Pending>& answers) {
  // The same edits are already on their way, so the caller gets that answer and no second request
  // is made.
  if (!underWay.answer.IsOver() && IsSent()) return answers.push_back(underWay.answer);
  wire::ResetUserInfo_C2S edits = edits_;
  // Works on a copy: a field that can't be sent is left out here but stays in edits_. An untouched
  // name reads as empty too, and clearing it changes nothing.
  if (edits.nickname().empty() || RuntimeTool::HasIllicitWords(edits.nickname()))
    edits.clear_nickname();
  if (RuntimeTool::HasIllicitWords(edits.sign())) edits.clear_sign();
  if (RuntimeTool::HasIllicitWords(edits.city())) edits.clear_city();
  // If an empty name was the only change, for instance, nothing is left to send.
  if (edits.ByteSizeLong() == 0) return;
  underWay.answer.Drop();
  underWay = {.edits = edits, .isAside = true};
  underWay.answer = Request<wire::ResetUserInfo_S2C>(
      &Stage::Lasting(), edits,
      [edits](const wire::ResetUserInfo_S2C& reply) {
        if (reply.is_success()) ForgetDrafts(edits);
      },
      UntilAnswered());
  answers.push_back(underWay.answer);
}

// Once the user has read why it can't be saved. The question takes a refusal's toast away, and so
// says the reason itself.
void PersionalDataNode::AskToDrop(int code) {
  std::string text = MultilingualManager::GetTextDescribeFromId(ServerErrors::Describe(code, ""));
  // A known reason gets a line of its own above the question; without one, the question stands
  // alone.
  if (!text.empty()) text = MultilingualManager::Format("editor.why", text) + "\n";
  text += MultilingualManager::GetTextDescribeFromId("editor.drop");
  TipManager::OnceRead(Bind(this, [this, text] {
    TipManager::OpenTip(TipType::ChooseTip, text, 0,
                        Bind(this, &PersionalDataNode::PersonalDataModifyCancel));
    TipManager::NameSure("editor.dropIt");
  }));
}

// Takes back all that could outlive the editor: the picked portrait, the request and the drafts.
// It ends in Node::Close because edits_ is still filled, and the node's own Close would try to
// save it.
void PersionalDataNode::PersonalDataModifyCancel() {
  HOTFIX();
  PhotoPickTools::Instance().CancelModifyHead();
  underWay.answer.Drop();
  for (const char* purpose : {kName, kSign, kCity}) Draft::Forget(purpose);
  Node::Close();
}
