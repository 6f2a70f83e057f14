/*
 * Lets the user choose two abilities and a strength, then sends both to the server in one request.
 * The page asks for the stored target when it opens, and whatever the user has chosen before that
 * answer arrives takes precedence over it. Each newly chosen strength is asked about separately,
 * because its days and percentage come from the server. known_ keeps the last of these answers,
 * and the slider returns to it when such a question fails.
 */
#include "home/target/ResetTrainingTargetNode.h"

#include <algorithm>

#include "foundation/MultilingualManager.h"
#include "home/LastReply.h"
#include "home/MainNode.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(ResetTrainingTargetNode, btnSave, btnSlider, strengthTxt, timePeriodValueTxt,
       transcendTargetValueTxt, itemParent, RequestUserAttention, RefreshTrainStrength,
       SetTrainStrengthData, SaveUserAttention, ReportUserAttention)

namespace {
constexpr int kAbilities = 2;
}

void ResetTrainingTargetNode::Init() {
  HOTFIX();
  Node::Init();
  // The name is the only link between a toggle and its ability: one named "3" reports ability 3,
  // and ToggleOf goes the other way, from the number to the name.
  for (SceneObject* item : itemParent->Children()) {
    const int ability = std::atoi(item->Name().c_str());
    item->Get<Toggle>()->onChanged.Add(
        this, [this, ability](bool isOn) { ToggleChanged(ability, isOn); });
  }
  btnSlider->onChanged.Add(this, [this](float value) {
    strengthTxt->SetTextId("target.strength." + std::to_string(static_cast<int>(value)));
  });
  btnSlider->onDone.Add(this, &ResetTrainingTargetNode::AskForStrength);
  PointerListener::Get(btnSave)->onClick.Add(this, &ResetTrainingTargetNode::SaveUserAttention);
  btnSave->SetInteractable(false);
  // This starting value has no cycle, so AskForStrength still asks the server when the user
  // settles on low before an answer has come.
  known_.set_train_strength_enum(wire::TRAIN_STRENGTH_ENUM_LOW);
  btnSlider->SetValue(wire::TRAIN_STRENGTH_ENUM_LOW);
  // Saved before it is known, the strength that stands here would replace the user's own.
  btnSave->WaitFor(Request<wire::RequestUserAttention_S2C>(
      this, wire::RequestUserAttention_C2S(), &ResetTrainingTargetNode::RequestUserAttention,
      UntilAnswered(&ServerErrors::Tell)));
}

Toggle* ResetTrainingTargetNode::ToggleOf(int ability) const {
  SceneObject* item = itemParent->Find(std::to_string(ability));
  return item ? item->Get<Toggle>() : nullptr;
}

void ResetTrainingTargetNode::ToggleChanged(int ability, bool isOn) {
  if (!isOn) {
    std::erase(resultAnswer, ability);
  } else if (resultAnswer.size() == kAbilities) {
    // With abilities 1 and 4 chosen, a tap on 5 ends here: the list stays as it is and the toggle
    // goes off again. Should that come back as a change to off, the erase above finds no 5 to
    // remove.
    TipManager::Toast("450600210");
    ToggleOf(ability)->SetOn(false, false);
  } else {
    resultAnswer.push_back(ability);
  }
  btnSave->SetInteractable(resultAnswer.size() == kAbilities);
}

// The stored abilities are not written to resultAnswer here. ToggleChanged is what adds to it, so
// the toggles' change listeners have to run for them to count.
void ResetTrainingTargetNode::RequestUserAttention(const wire::RequestUserAttention_S2C& reply) {
  HOTFIX(reply);
  // Without an answer to it, what the user has chosen meanwhile stays.
  if (resultAnswer.empty() && reply.type_size() == kAbilities)
    for (const int ability : reply.type())
      if (Toggle* toggle = ToggleOf(ability)) toggle->SetOn(true);
  // A strength chosen in the meantime has a question of its own; the stored one would pull the
  // slider away from it.
  if (!isStrengthChosen_) SetTrainStrengthData(reply.train_strength());
}

// ---- Strength

void ResetTrainingTargetNode::AskForStrength() {
  const auto chosen = static_cast<wire::TrainStrengthEnum>(btnSlider->Value());
  isStrengthChosen_ = true;
  // Must come before the early return. With 2 known, moving to 3 and back to 2 leaves nothing to
  // ask, but the question about 3 may still be open and its answer would move the slider to 3.
  strength_.Drop();
  if (known_.has_cycle() && chosen == known_.train_strength_enum()) return;
  wire::RequestTrainStrength_C2S request;
  request.set_train_strength_enum(chosen);
  strength_ = Request<wire::RequestTrainStrength_S2C>(
      this, request, &ResetTrainingTargetNode::RefreshTrainStrength,
      &ResetTrainingTargetNode::KeepStrength);
  btnSave->WaitFor(strength_);
}

void ResetTrainingTargetNode::RefreshTrainStrength(const wire::RequestTrainStrength_S2C& reply) {
  HOTFIX(reply);
  SetTrainStrengthData(reply.train_strength());
}

// Passes a copy, because SetTrainStrengthData assigns its parameter to known_.
void ResetTrainingTargetNode::KeepStrength() { SetTrainStrengthData(wire::TrainStrength(known_)); }

void ResetTrainingTargetNode::SetTrainStrengthData(const wire::TrainStrength& strength) {
  HOTFIX(strength);
  known_ = strength;
  // A strength below low, such as 0, is raised to the slider's lowest step, 1.
  btnSlider->SetValue(std::max<float>(strength.train_strength_enum(),  //
                                      wire::TRAIN_STRENGTH_ENUM_LOW));
  // One figure other than 0 is enough to show both; with both at 0 there are dashes instead. The
  // target is a fraction, so 0.25 is shown as 25.
  const bool isKnown = strength.cycle() || strength.target() != 0;
  timePeriodValueTxt->SetText(isKnown ? MultilingualManager::Format("target.days", strength.cycle())
                                      : "–");
  transcendTargetValueTxt->SetText(
      isKnown ? MultilingualManager::Format("target.ahead", 100 * strength.target()) : "–");
}

// ---- Saving

void ResetTrainingTargetNode::SaveUserAttention() {
  HOTFIX();
  if (resultAnswer.size() != kAbilities) return TipManager::Toast("450600210");
  wire::ReportUserAttention_C2S request;
  for (const int ability : resultAnswer) request.add_type(static_cast<wire::BRAIN_TYPE>(ability));
  request.set_train_strength_enum(static_cast<wire::TrainStrengthEnum>(btnSlider->Value()));
  btnSave->WaitFor(Request<wire::ReportUserAttention_S2C>(
      this, request, &ResetTrainingTargetNode::ReportUserAttention, &ServerErrors::Tell));
  // Today's plan and the user's own page show it, also when this has closed before the answer.
  if (Node* plan = NodeManager::GetNode("TrainInfoNode")) plan->RequestData();
  if (auto* main = NodeManager::GetNode<MainNode>()) main->RefreshPanels();
}

void ResetTrainingTargetNode::ReportUserAttention(const wire::ReportUserAttention_S2C& reply) {
  HOTFIX(reply);
  // After a refusal the page stays open with the choices still in place.
  if (!reply.result()) return ServerErrors::Show(reply.code());
  // A plan that has been begun stays.
  wire::RequestTrainInfo_S2C today;
  // Read fills `today`, so it has to stay on the left. A plan stored on an earlier day doesn't
  // count as begun, while one finished game out of three does.
  const bool isBegun = LastReply::Read(today, LastReply::Age::Today) &&
                       std::ranges::any_of(today.train_item_list(), &wire::TrainItem::is_finish);
  TipManager::Toast(isBegun ? "target.tomorrow" : "450600180");
  Close();
}
