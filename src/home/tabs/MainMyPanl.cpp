/*
 * Shows the user's own data and opens the panels that belong to them. A static table joins each
 * entry's button with the name of its panel and the way to open it: OnWake goes through it to hide
 * or wire the buttons, and Open acts on the chosen row. The user's data comes from UserInfoModel,
 * at once on waking and then at each change, while the training target is asked from the server.
 * The small marks come from the preferences and from MessageMarks.
 */
#include "home/tabs/MainMyPanl.h"

#include <algorithm>

#include "account/UserInfoModel.h"
#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"
#include "foundation/DelegateManager.h"
#include "foundation/Settings.h"
#include "foundation/device/NativeMarketTools.h"
#include "foundation/device/ThirdPartySdkManager.h"
#include "game/kit/FitText.h"
#include "game/teaching/NewGuideManager.h"
#include "net/MessageProcessor.h"
#include "net/protocol/training.pb.h"
#include "share/Ability.h"
#include "share/HeadFrame.h"
#include "share/MessageMarks.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/VideoPlayNode.h"

EXPOSE(MainMyPanl, HeadFrame, ring, nickName, targetTxt, reminderTxt, headImage, friendBtn, rankBtn,
       badgeBtn, messageBtn, trainTargetBtn, trainingRemindBtn, deepEvalBtn, inviteFriendBtn,
       inviteCode, brainScienceBtn, feedBackBtn, wechatBtn, settingBtn, trainTargetMark,
       messageMark, feedbackMark, iknowTipGuide, IKnowBtn, people, training, more,
       NewSetMessageMarkStatus, Refresh, GuideMyIknow, GotoWeChat)

// A row or a symbol that leads to a panel of that name.
struct MainMyPanl::Entry {
  // A pointer to a member and not to an object, so one table serves every instance. It becomes a
  // button by this->*button.
  Ref<SceneObject> MainMyPanl::* button;
  const char* panel;
  // Recorded and Float need only the panel's name. Call is for panels that take arguments, which
  // Open supplies.
  enum class Way { Recorded, Float, Call } way = Way::Recorded;
};
// A row without a way is Recorded. A new row with Call also needs its own branch in Open, or it
// would end in the last one and open DeepEvaluationNode.
const MainMyPanl::Entry MainMyPanl::entries_[] = {
    {&MainMyPanl::headImage, "PersionalDataNode"},
    {&MainMyPanl::friendBtn, "FriendNode"},
    {&MainMyPanl::rankBtn, "RankNode"},
    {&MainMyPanl::badgeBtn, "BadgeNode", Entry::Way::Call},
    {&MainMyPanl::messageBtn, "SystemMessageNoticeNode"},
    {&MainMyPanl::trainTargetBtn, "ResetTrainingTargetNode", Entry::Way::Float},
    {&MainMyPanl::trainingRemindBtn, "TrainingRemaindNode", Entry::Way::Float},
    {&MainMyPanl::deepEvalBtn, "DeepEvaluationNode", Entry::Way::Call},
    {&MainMyPanl::inviteFriendBtn, "InviteRewardsNode"},
    {&MainMyPanl::inviteCode, "InviteCodeNode", Entry::Way::Call},
    {&MainMyPanl::feedBackBtn, "FeedBackNode"},
    {&MainMyPanl::settingBtn, "SettingNode"},
};

void MainMyPanl::OnWake() {
  for (const Entry& entry : entries_) {
    const auto& button = this->*entry.button;
    // The head is always there; it only leads nowhere.
    if (!TypeInfo::ByName(entry.panel)) {
      // Hidden buttons also count for the cards further down, which ask whether any of their rows
      // is left.
      if (entry.button != &MainMyPanl::headImage) button->SetActive(false);
      continue;
    }
    // Holding a reference to the row is sound, since the table is static and outlives the handler.
    PointerListener::Get(button)->onClick.Add(this, [this, &entry] { Open(entry); });
  }
  // Without a film in the settings its button is hidden. The handler has its own copy of the
  // address, as this variable ends with OnWake.
  const std::string film = Settings::Get("introMovie");
  brainScienceBtn->SetActive(!film.empty());
  PointerListener::Get(brainScienceBtn)->onClick.Add(this, [film] {
    VideoPlayNode::PlayMovieByUrl(film);
  });
  wechatBtn->SetActive(ThirdPartySdkManager::Instance().IsWechatInstalled());
  PointerListener::Get(wechatBtn)->onClick.Add(this, [this] { (void)Start(GotoWeChat()); });
  PointerListener::Get(IKnowBtn)->onClick.Add(
      this, [] { NewGuideManager::Instance().GuideOver(wire::GUID_COLOR_BLIND_MODE); });

  UserInfoModel& user = UserInfoModel::Instance();
  DelegateManager::AddDelegate(user.userInfoChange, this, &MainMyPanl::Refresh);
  // The delegate tells only of later changes, so the present data is shown by a call of its own.
  Refresh(user);
  // The mark needs a stored value of 0. Open writes 1 at the first click, and from then on it
  // stays away.
  trainTargetMark->SetActive(Preferences::Has(ConstantUtils::isClickTrainTarget) &&
                             !Preferences::GetInt(ConstantUtils::isClickTrainTarget));
  // Must follow all the switching of buttons above, as a card is hidden when none of its rows is
  // active by its own flag.
  for (const auto& card : {people, training, more}) {
    const auto rows = card->Need("rows").Children();
    card->SetActive(std::ranges::any_of(rows, &SceneObject::ActiveSelf));
  }
  NewSetMessageMarkStatus();
}

void MainMyPanl::Open(const Entry& entry) {
  const std::string panel = entry.panel;
  // Done before the panel opens, and for this entry alone: the click is remembered and the mark
  // goes at once.
  if (entry.button == &MainMyPanl::trainTargetBtn) {
    Preferences::SetInt(ConstantUtils::isClickTrainTarget, 1);
    trainTargetMark->SetActive(false);
  }
  // The first two ways work for any panel. The rest are told apart by their button, and
  // DeepEvaluationNode is what remains when neither of the other two matches.
  if (entry.way == Entry::Way::Recorded)
    NodeManager::OpenNode(panel);
  else if (entry.way == Entry::Way::Float)
    NodeManager::OpenFloatNode(panel);
  else if (entry.button == &MainMyPanl::badgeBtn)
    NodeManager::Open("BadgeNode.ChangeUserIdAndSendMessage", UserInfoModel::Instance().userId);
  else if (entry.button == &MainMyPanl::inviteCode)
    NodeManager::Open("InviteCodeNode", true);
  else
    NodeManager::Open("DeepEvaluationNode", false, true);
}

void MainMyPanl::SendRequest() {
  // The flag is cleared in ShowTarget and not here, so a visit without an answer leaves the next
  // one free to ask again.
  if (!isNeedRefresh) return;
  Request<wire::RequestUserAttention_S2C>(this, wire::RequestUserAttention_C2S(),
                                          &MainMyPanl::ShowTarget, UntilAnswered());
}

void MainMyPanl::ShowTarget(const wire::RequestUserAttention_S2C& reply) {
  isNeedRefresh = false;
  constexpr int kAbilities = 2;  // any other number is no target
  std::string names;
  // Two abilities give both names with a dot between them. With none, one or three the text is
  // emptied, which also removes an earlier target.
  if (reply.type_size() == kAbilities)
    names = Ability::Of(reply.type(0)).Name() + " · " + Ability::Of(reply.type(1)).Name();
  targetTxt->SetText(names);
}

void MainMyPanl::Refresh(UserInfoModel& userInfo) {
  HOTFIX(userInfo);
  constexpr int kNameLength = 23;
  constexpr float kNameSize = 64;
  HeadFrame->SetHeadFrame(userInfo.matchActiveRankIndex, userInfo.sex, userInfo.headImgUrl);
  // Reads what SetHeadFrame has just decided, so it must come after it: the ring shows exactly
  // when the head's own frame is off.
  ring->SetActive(!HeadFrame->headFrame->Host().ActiveSelf());
  // Shortened first, to the limit of 23, and then fitted into the width of its field, with 64 as
  // the size to start from.
  ShowFitted(*nickName, RuntimeTool::ReduceNickNameToLength(userInfo.nick, kNameLength), kNameSize,
             nickName->Host().Width());
  // The wheel's day ends at 24.
  std::string time = userInfo.trainingReminderTime;
  // Only the hour is replaced, so "24:30" is shown as "00:30". The user's stored time is not
  // touched, as this is a copy.
  if (time.starts_with("24")) time.replace(0, 2, "00");
  // With the reminder off the field is empty, even if a time is stored.
  reminderTxt->SetText(userInfo.isReminder ? time : "");
}

void MainMyPanl::NewSetMessageMarkStatus() {
  HOTFIX();
  messageMark->SetActive(MessageMarks::IsAnyNew());
  // Answers to feedback have a count and a mark of their own, apart from the one for messages.
  feedbackMark->SetActive(MessageMarks::feedbackAnswers > 0);
}

Routine MainMyPanl::GuideMyIknow(bool isTempMyIknowGuideFinish) {
  HOTFIX_ROUTINE(isTempMyIknowGuideFinish);
  // The guide is switched one frame after the call, not during it. True for the argument means
  // that it is finished, and hides it.
  co_await NextFrame();
  iknowTipGuide->SetActive(!isTempMyIknowGuideFinish);
}

// The app's name goes along, so that its account is found there.
Routine MainMyPanl::GotoWeChat() {
  HOTFIX_ROUTINE();
  ThirdPartySdkManager& messengers = ThirdPartySdkManager::Instance();
  // Copied before the switch, so that the name is ready to be pasted once the other app is open.
  messengers.CopyToClipboard(ConstantUtils::appName);
  if (messengers.IsWechatInstalled_()) TipManager::Toast("461500030");
  // Gives a toast a second on the screen before the other app covers it.
  co_await Seconds(1);
  NativeMarketTools::Instance().Go2Wechat();
}
