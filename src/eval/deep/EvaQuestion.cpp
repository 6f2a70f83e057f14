/*
 * Shows one question and turns what the user does with it into a single answer string. SetData
 * fills the view and opens it, taps and pickers gather the choice in selected_ or picked_, and
 * Answer closes it and hands the string to the answered callback. isOpen_ is the gate between
 * these steps, so at most one answer goes out for each SetData. A single choice is answered by the
 * tap itself, while a multiple or a picked one waits for the confirm button.
 */
#include "eval/deep/EvaQuestion.h"

#include <algorithm>

#include "account/BirthSelectNode.h"
#include "account/Birthday.h"
#include "account/ProfessionNode.h"
#include "account/UserInfoModel.h"
#include "engine/controls/Button.h"
#include "engine/motion/Tween.h"
#include "engine/template/Styles.h"
#include "eval/questionnaire/QuestionAnswerItem.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "game/kit/TallScreen.h"
#include "game/play/SingleGameManager.h"
#include "share/Ability.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"

EXPOSE(EvaQuestion, QuestionText, title, abilities, TranAnswerParent, picture, GameDisplay,
       ConfirmBtn, chooseTxt, SetData, AnswerClick, ConfirmClick)

namespace {

// Until then a finger means the question before.
constexpr float kSlide = 0.25f;
constexpr float kWay = 1080;

}  // namespace

void EvaQuestion::OnWake() {
  TallScreen::Lower(Host());
  PointerListener::Get(ConfirmBtn)->onClick.Add(this, &EvaQuestion::ConfirmClick);
}

void EvaQuestion::SetData(const EvaQuestionEntity& entity) {
  HOTFIX(entity);
  using Kind = EvaQuestionEntity::Kind;
  entity_ = entity;
  picked_.clear();
  birthday_ = 0;
  // This has to come before the prefilling further down, since SetPicked does nothing while the
  // question is closed.
  isOpen_ = true;
  readyAt_ = Clock::RealTime() + kSlide;
  const bool isPreview = entity.QueType == Kind::Preview;
  title->Host().Parent()->SetActive(!entity.Abilities.empty());
  abilities->Show(
      entity.Abilities, [](const std::string& id) { return id; },
      [](Image& tag, const std::string& id) {
        const auto& all = Ability::All();
        const auto ability =
            std::ranges::find_if(all, [&id](const Ability& each) { return id == each.nameId; });
        if (ability == all.end()) return;
        tag.SetColor(ability->tint);
        auto* name = tag.Host().GetBelow<Text>();
        name->SetTextId(id);
        name->SetColor(ability->text);
      });

  picture->SetActive(!entity.QuestionImageName.empty());
  if (picture->ActiveSelf())
    picture->GetBelow<Image>()->SetSprite("DeepEvaluation/" + entity.QuestionImageName);
  GameDisplay->SetActive(isPreview);
  if (isPreview) {
    SingleGameManager::ShowPicture(*GameDisplay->Get<Image>(),
                                   *GameDisplay->Find("game")->Get<Image>(), entity.GameId);
    QuestionText->SetText(MultilingualManager::Format(
        entity.QuestionLanId, SingleGameManager::GetGameName(entity.GameId)));
  } else {
    QuestionText->SetTextId(entity.QuestionLanId);
  }

  // One flag for each option, all off. AnswerClick indexes it by the place of the row, so its size
  // has to follow the list that is shown below.
  selected_.assign(entity.AnswersLanId.size(), false);
  int index = 0;
  // The place serves as the key, not the text id, so two options with the same text stay apart. It
  // comes back as the name of the row, by which AnswerClick and SetPicked find it again.
  TranAnswerParent->Show(
      entity.AnswersLanId, [&index](const std::string&) { return index++; },
      [this, &entity](QuestionAnswerItem& item, const std::string& id) {
        const int place = std::atoi(item.Host().Name().c_str());
        item.Init(id, false);
        item.ShowAsDoor(entity.IsPicked());
        // The place is captured by value, because index lives only as long as this call.
        PointerListener::SetClick(&item, this, [this, place] { AnswerClick(place); });
      });
  for (const auto& each : {ConfirmBtn, chooseTxt})
    each->SetActive(entity.IsMultiple || entity.IsPicked());
  SetConfirmActive(false);
  // What the user has told before is only confirmed.
  const UserInfoModel& user = UserInfoModel::Instance();
  // Zero stands for not told yet; then the option keeps its own text and confirming stays off
  // until something is picked.
  if (entity.Id == EvaQuestionEntity::PROFESSION_SELECTED_QUESTION_ID && user.profession)
    SetProfession(user.profession);
  if (entity.Id == EvaQuestionEntity::BIRTH_SELECTED_QUESTION_ID && user.birthday)
    SetBirthday(Birthday::ToDate(user.birthday));
}

void EvaQuestion::Enter() {
  Host().SetActive(true);
  Tween::Offset(Host(), Vec2{0, 0}, kSlide).From(Vec2{kWay, 0}).With(Ease::OutCubic);
}

void EvaQuestion::Leave() {
  // Closed before the slide begins, so a tap or a late picker can't answer a question that is on
  // its way out.
  Finish();
  Tween::Offset(Host(), Vec2{-kWay, 0}, kSlide).With(Ease::OutCubic).Then(Bind(this, [this] {
    Host().SetActive(false);
  }));
}

void EvaQuestion::AnswerClick(int index) {
  HOTFIX(index);
  if (!isOpen_ || Clock::RealTime() < readyAt_) return;
  if (entity_.IsPicked()) return Pick();
  const auto place = static_cast<size_t>(index);
  // A second tap takes the choice back. This matters only for a multiple choice, since a single
  // one is closed by its first tap.
  selected_[place] = !selected_[place];
  TranAnswerParent->Find<QuestionAnswerItem>(std::to_string(index))->SetSelected(selected_[place]);
  // Taking back the last selected option switches confirming off again, so an empty selection
  // can't be confirmed.
  if (entity_.IsMultiple)
    SetConfirmActive(std::ranges::count(selected_, true) > 0);
  else
    Answer(Flags());
}

void EvaQuestion::ConfirmClick() {
  HOTFIX();
  Answer(entity_.IsPicked() ? picked_ : Flags());
}

void EvaQuestion::Pick() {
  if (entity_.Id == EvaQuestionEntity::PROFESSION_SELECTED_QUESTION_ID)
    ProfessionNode::OpenNode(Bind(this, &EvaQuestion::SetProfession));
  else
    BirthSelectNode::OpenNode(Bind(this, &EvaQuestion::SetBirthday), birthday_);
}

void EvaQuestion::SetProfession(int id) {
  SetPicked(MultilingualManager::GetTextDescribeFromId(id), std::to_string(id));
}

void EvaQuestion::SetBirthday(const DateTime& date) {
  // Kept so that the picker opens at this date the next time. The answer is only the age in years.
  birthday_ = Birthday::ToMillis(date);
  SetPicked(Written::Date(date), std::to_string(RuntimeTool::GetAgeByNow(date)));
}

void EvaQuestion::SetPicked(const std::string& label, const std::string& answer) {
  // The picker reports back later, perhaps when the question has been finished from outside; its
  // result is dropped then.
  if (!isOpen_) return;
  picked_ = answer;
  TranAnswerParent->Find<QuestionAnswerItem>("0")->Init(label, true);
  SetConfirmActive(true);
}

void EvaQuestion::Answer(const std::string& answer) {
  // Closing comes before the callback, so a second call gets no further than this, and a callback
  // that fills this question anew doesn't find it closed again afterwards.
  if (!std::exchange(isOpen_, false)) return;
  SetConfirmActive(false);
  answered(answer);
}

void EvaQuestion::SetConfirmActive(bool isActive) {
  ConfirmBtn->Get<Button>()->SetInteractable(isActive);
  // The hint shows only while the question is open and there is nothing to confirm.
  chooseTxt->SetOpacity(isActive || !isOpen_ ? 0 : 1);  // it keeps its room
}

// One flag for each option in the order shown: the second of three gives "0,1,0".
std::string EvaQuestion::Flags() const {
  std::string flags;
  for (const bool isSelected : selected_)
    flags += std::string(flags.empty() ? "" : ",") + (isSelected ? "1" : "0");
  return flags;
}
