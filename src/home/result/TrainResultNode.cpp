/*
 * Shows what today's training has brought. Init() asks for the report and meanwhile shows the
 * values the user model already has; the answer then animates the scores, lists games and badges
 * and draws the week. While the shared flag `isPlayAudio` is true, opening plays a sound and
 * today's tick lands with an animation; Close() clears it. Closing also makes the main page ask
 * for its training again. For sharing, cards that would be cut off are hidden until the share
 * panel is gone.
 */
#include "home/result/TrainResultNode.h"

#include "account/UserInfoModel.h"
#include "engine/Random.h"
#include "engine/motion/Tween.h"
#include "foundation/AudioManager.h"
#include "foundation/ConstantUtils.h"
#include "foundation/DateTime.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Settings.h"
#include "game/kit/Sparks.h"
#include "game/play/SingleGameManager.h"
#include "home/MainNode.h"
#include "home/result/TrainResultItem.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/protocol/training.pb.h"
#include "share/Ability.h"
#include "share/BadgeManager.h"
#include "share/FriendManager.h"
#include "share/ShareNode.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/TextUtils.h"

EXPOSE(TodayTrainResultItem, gameName, score, newRecordObj, InitData)
EXPOSE(WeekSingleItem, finishMark, ground, joint, weekNum)
EXPOSE(TrainResultNode, isPlayAudio, brainValueItem, vitalityItem, dataParent,
       todayTrainResultParent, weedSingleItemParent, badgeItemParent, addTrainDay, bottomDesText,
       games, badges, btnShare, closeBtn, view, trainResultSharePanl, SetBottomDescribe,
       PrintScreenAndShare, RefreshTrainResult)

bool TrainResultNode::isPlayAudio = false;

void TodayTrainResultItem::InitData(const wire::TrainItemSimpleSettle& data) {
  HOTFIX(data);
  gameName->SetText(SingleGameManager::GetGameName(data.game_id()));
  score->SetText(MiscUtils::Format("{0:N0}", data.score()));
  newRecordObj->SetActive(data.is_new_record());
}

void WeekSingleItem::InitData(const Day& day) {
  finishMark->SetActive(day.isFinish);
  ground->SetActive(!day.isFinish);
  weekNum->SetTextId("home.day." + std::to_string(day.dayOfWeek));
  // The joint leads to the following day, so both days must be trained; the last day never has
  // one.
  joint->SetActive(day.isFinish && day.isNextFinish);
}

void TrainResultNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(btnShare)->onClick.Add(this, &TrainResultNode::PrintScreenAndShare);
  PointerListener::Get(closeBtn)->onClick.Add(this, [this] { Close(); });
  // There is no other place where one sees it.
  Request<wire::RequestTrainingReport_S2C>(this, wire::RequestTrainingReport_C2S(),
                                           &TrainResultNode::RefreshTrainResult,
                                           UntilAnswered(&ServerErrors::Tell));
  // Fills only the brain value and the abilities. Vitality, games, badges and the week wait for
  // the answer.
  ShowKnownValues();
}

void TrainResultNode::Open() {
  HOTFIX();
  Node::Open();
  if (isPlayAudio) AudioManager::Instance().PlaySound("EndTraining");
  SetBottomDescribe();
}

void TrainResultNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  if (auto* main = NodeManager::GetNode<MainNode>(); main && main->mainPageTrainP)
    main->mainPageTrainP->SendRequest();
  // Static, so it would outlive this page: left true, the next opening would play the sound and
  // land the tick again.
  isPlayAudio = false;
  AskForTrainedDays();
  FriendManager::RecommendAfter(wire::DAILY_TRAIN_RECOMMEND);
  Node::Close(isActiveClose);
}

// The answer decides whether the app asks for a review.
void TrainResultNode::AskForTrainedDays() {
  DateTime since;
  DateTime::Parse(Settings::Get("trainDaysSince"), since);
  wire::RequestTrainTotalDays_C2S request;
  request.set_flag(ConstantUtils::TotalTrainDaysType_AppComment);
  request.set_start_time(MiscUtils::GetMillisecondsTimeStampByDateTime(since));
  // Sent without a handler, since this page is closing and does not wait for the answer.
  MessageProcessor::Send(request);
}

// Until the answer has come.
void TrainResultNode::ShowKnownValues() {
  const wire::BrainValue& value = UserInfoModel::Instance().brainValue;
  brainValueItem->ShowValue(value.brain_value());
  // Each ability carries a pointer to the getter of its own progress in the brain value. Abilities
  // without a row named by their number are skipped.
  for (const Ability& ability : Ability::All())
    if (SceneObject* row = dataParent->Find(std::to_string(ability.type)))
      row->Get<TrainResultItem>()->ShowUntrained((value.*ability.progress)());
}

void TrainResultNode::RefreshTrainResult(const wire::RequestTrainingReport_S2C& reply) {
  HOTFIX(reply);
  brainValueItem->Init(reply.old_brain_value(), reply.new_brain_value());
  vitalityItem->Init(reply.old_brain_vitality(), reply.new_brain_vitality());
  // Abilities missing from the answer keep the pale look of ShowKnownValues().
  for (const wire::BrainChangeItem& item : reply.brain_change_items())
    if (SceneObject* row = dataParent->Find(std::to_string(item.brain_type())))
      row->Get<TrainResultItem>()->Init(item.old_value(), item.new_value(), item.brain_process());
  int place = 0;  // a game may have been trained in the plan and in a programme
  // The key is the running place, 0, 1, 2, and not the game number, so a game that comes twice
  // keeps two rows.
  todayTrainResultParent->Show(
      reply.items(), [&](const wire::TrainItemSimpleSettle&) { return place++; },
      &TodayTrainResultItem::InitData);
  games->SetActive(!reply.items().empty());
  badgeItemParent->Show(reply.achievement_infos(), &wire::AchievementInfo::emblem_id,
                        &BradgeItem::InitData);
  badges->SetActive(!reply.achievement_infos().empty());
  TottleTrainingResult(reply);
}

void TrainResultNode::TottleTrainingResult(const wire::RequestTrainingReport_S2C& reply) {
  const auto& record = reply.week_record();
  const int count = record.size();
  std::vector<WeekSingleItem::Day> days;
  int trained = 0;
  for (int i = 0; i < count; ++i) {
    // The record runs from the oldest day to today. With seven entries, the first is today minus 6
    // days and the last is today itself.
    const int dayOfWeek = DateTime::Now().AddDays(i + 1 - count).DayOfWeek();
    // The check against `count` keeps the last day from reading past the end of the record.
    days.push_back({i, dayOfWeek, record[i], i + 1 < count && record[i + 1]});
    trained += record[i];
  }
  weedSingleItemParent->Show(days, &WeekSingleItem::Day::index, &WeekSingleItem::InitData);
  addTrainDay->SetText(MultilingualManager::Format("700100278", trained));
  // Has to follow Show(), because LandToday() takes the last row. An empty record is ruled out
  // before its last entry is read.
  if (isPlayAudio && count && record[count - 1]) (void)Start(LandToday());
}

// The day has just been finished: its tick lands in the week once the brain score has rolled.
Routine TrainResultNode::LandToday() {
  constexpr float kFall = 0.16f, kNear = 50, kFar = 220;
  const Ref<SceneObject> tick =
      weedSingleItemParent->Rows().back()->Get<WeekSingleItem>()->finishMark;
  // Hidden during the wait, or the finished tick would be seen before it lands.
  tick->SetOpacity(0);
  co_await RealSeconds(TextUtils::RollTime);
  // Not awaited, so it runs beside the scaling: the tick is opaque after 0.08 s, halfway through
  // its fall from 2.2 times its size. The sparks wait for the whole fall.
  Tween::Opacity(*tick, 1, kFall / 2);
  co_await Tween::Scale(*tick, 1, kFall).From(2.2f).With(Ease::InQuad);
  FlySparks(*tick, kNear, kFar);
}

void TrainResultNode::SetBottomDescribe() {
  HOTFIX();
  constexpr int kSentences = 6;
  // The + 1 lets the sixth sentence be drawn too: the ids run from "home.result.end1" to
  // "home.result.end6".
  bottomDesText->SetTextId("home.result.end" +
                           std::to_string(Random::Main().Range(1, kSentences + 1)));
}

// In the picture nothing is cut off: what has no room above its footer is left out.
Routine TrainResultNode::PrintScreenAndShare() {
  HOTFIX_ROUTINE();
  // Set before anything is measured, since the scroll position decides where the cards lie against
  // the footer.
  view->SetPosition({0, 1});
  ShareNode::ShareScreen("ShareTrainResultNode", trainResultSharePanl.Get(), "450200020",
                         "450200021");
  const Rect footer = trainResultSharePanl->WorldRect();
  // A card goes when its lower edge is below the footer's top: with that top at 200, a card
  // reaching down to 150 is hidden whole, one ending at 200 stays. Only the opacity changes, so
  // the remaining cards do not move up.
  for (SceneObject* card : view->content->Children())
    if (card->WorldRect().y < footer.Top()) card->SetOpacity(0);
  // The cards stay hidden for as long as the share panel is up, and all come back afterwards.
  co_await Until([this] { return !trainResultSharePanl->ActiveSelf(); });
  for (SceneObject* card : view->content->Children()) card->SetOpacity(1);
}
