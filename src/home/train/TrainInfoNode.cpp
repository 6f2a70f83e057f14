/*
 * Fills the page of the day's plan from the server's answer and switches its buttons by the game
 * that is due. Init subscribes to what can change the page and shows an answer kept from earlier
 * the same day. RequestData asks through the waiting page, also when the app regains focus or a
 * late settlement is reported. Whichever way an answer comes, it ends in RefreshTrainInfo, which
 * sets the texts, the plan and the choice between playing and viewing the report.
 */
#include "home/train/TrainInfoNode.h"

#include "account/UserInfoModel.h"
#include "engine/Random.h"
#include "foundation/DelegateManager.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MultilingualManager.h"
#include "game/GameEvents.h"
#include "game/teaching/NewGuideManager.h"
#include "home/LastReply.h"
#include "net/MessageProcessor.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(TrainInfoNode, plan, btnSetTrain, btnPlay, btnViewReport, titleTxt, describeTxt,
       estimateTimeTxt, gameCountTxt, peopleNumTxt, time, silence, trainPlayGuideObj,
       RefreshTrainPlayGuideObjStatus, SetDescribeText, RefreshTrainInfo, SetTrainBtnClick)

namespace {
constexpr const char* kTarget = "ResetTrainingTargetNode";
}

void TrainInfoNode::Init() {
  HOTFIX();
  Node::Init();
  // The click opens this node by its name, so the button shows only where a type of that name
  // exists.
  btnSetTrain->SetActive(TypeInfo::ByName(kTarget));
  PointerListener::Get(btnSetTrain)->onClick.Add(this, &TrainInfoNode::SetTrainBtnClick);
  PointerListener::Get(btnPlay)->onClick.Add(this, [this] { plan->Play(); });
  PointerListener::Get(btnViewReport)->onClick.Add(this, [] {
    NodeManager::OpenFloatNode("TrainResultNode");
  });
  RefreshTrainPlayGuideObjStatus();
  GameEvents::noviceStepDone.Add(this,
                                 [this](wire::GuidEnum) { RefreshTrainPlayGuideObjStatus(); });
  DelegateManager::AddDelegate(UserInfoModel::Instance().userInfoChange, this,
                               &TrainInfoNode::SetDescribeText);
  EternalGameObject::Instance().onApplicationFocusListener.Add(this, [this](bool isFocus) {
    if (isFocus) RequestData();
  });
  // Ask gives its request an empty handler, so it is this listener that puts the answer on the
  // page.
  Listen<wire::RequestTrainInfo_S2C>(this, &TrainInfoNode::RefreshTrainInfo);
  GameEvents::settledLate.Add(this, &TrainInfoNode::RequestData);
  wire::RequestTrainInfo_S2C last;
  // A kept answer switches on one of the two buttons that IsKnown reads, so the next request
  // starts with a page that counts as known.
  if (LastReply::Read(last, LastReply::Age::Today)) RefreshTrainInfo(last);
}

void TrainInfoNode::Open() {
  HOTFIX();
  Node::Open();
  SetDescribeText(UserInfoModel::Instance());
}

void TrainInfoNode::RequestData() {
  HOTFIX();
  Node::RequestData();
  silence->Start(this, &TrainInfoNode::Ask, IsKnown());
}

// All who listen hear the answer.
Pending TrainInfoNode::Ask() {
  return Request<wire::RequestTrainInfo_S2C>(this, wire::RequestTrainInfo_C2S(), [] {});
}

// The train tab hears the answer, which decides what the app invites to.
void TrainInfoNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  Node::Close(isActiveClose);
  if (isActiveClose) MessageProcessor::Send(wire::RequestTrainTotalDays_C2S());
}

void TrainInfoNode::RefreshTrainInfo(const wire::RequestTrainInfo_S2C& reply) {
  HOTFIX(reply);
  const wire::TrainingListItem& info = reply.training_info();
  titleTxt->SetText(MultilingualManager::GetTextDescribeFromId(info.title()));
  estimateTimeTxt->SetText(MultilingualManager::Format("700100032", info.estimate_time()));
  gameCountTxt->SetText(MultilingualManager::Format("700100033", reply.train_item_list_size()));
  if (peopleNumTxt)
    peopleNumTxt->SetText(MultilingualManager::Format("700100026", info.train_people_count()));
  plan->Show(reply);
  // Also when it is the answer to the page behind this one.
  silence->End();
  // These lines read the plan that Show has just been given, so they come after it. At 0 the time
  // and the play button go and the report button comes; at any other number it is the reverse.
  time->SetActive(plan->CurrentGame() != 0);
  btnPlay->SetActive(plan->CurrentGame() != 0);
  btnViewReport->SetActive(plan->CurrentGame() == 0);
}

void TrainInfoNode::SetTrainBtnClick() {
  HOTFIX();
  NodeManager::OpenFloatNode(kTarget);
  NewGuideManager& guides = NewGuideManager::Instance();
  // Opening the target once is enough to end the guide, and the check keeps later clicks from
  // ending it again. RefreshTrainPlayGuideObjStatus reads the same flag to show or hide the hint.
  if (!guides.IsPlayed(wire::GUID_CHANGE_TRAIN_PLAN))
    guides.GuideOver(wire::GUID_CHANGE_TRAIN_PLAN);
}

void TrainInfoNode::RefreshTrainPlayGuideObjStatus() {
  HOTFIX();
  trainPlayGuideObj->SetActive(!NewGuideManager::Instance().IsPlayed(wire::GUID_CHANGE_TRAIN_PLAN));
}

void TrainInfoNode::SetDescribeText(UserInfoModel& userInfo) {
  HOTFIX(userInfo);
  constexpr int kSentences = 5;
  // The upper bound passed is 6 for five sentences, so the ids run from home.plan.text1 to
  // home.plan.text5.
  describeTxt->SetTextId("home.plan.text" +
                         std::to_string(Random::Main().Range(1, kSentences + 1)));
}
