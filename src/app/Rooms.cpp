/*
 * Connects managers and pages by filling static hooks and subscribing to events, so that the code
 * which calls them needn't know who answers. App::Open runs ConnectRooms after the stage and
 * EternalGameObject are there and before the first frame. Most managers aren't started here but
 * put into a list for StartPage.
 */
#include "app/Rooms.h"

#include "account/Draft.h"
#include "account/FirstRequests.h"
#include "account/LoginPage.h"
#include "account/OwnMarks.h"
#include "account/UserInfoModel.h"
#include "content/articles/SchemaManager.h"
#include "content/match/PlaceTeaser.h"
#include "content/question/OwnAnswer.h"
#include "content/settings/AppCommentTipNode.h"
#include "content/settings/FeedBackNode.h"
#include "eval/battle/BattleGameManager.h"
#include "eval/deep/DeepEvaluationManager.h"
#include "eval/games/EvalGameManager.h"
#include "foundation/AudioManager.h"
#include "foundation/EternalGameObject.h"
#include "foundation/device/NativeMarketTools.h"
#include "foundation/device/NotificationManager.h"
#include "foundation/device/PushTool.h"
#include "game/play/SingleGameManager.h"
#include "game/play/UnsentPlays.h"
#include "game/teaching/NewGuideManager.h"
#include "home/LastReply.h"
#include "net/CommonOperateResultManager.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "reports/annual/AnnalsMessageTipNode.h"
#include "share/BadgeManager.h"
#include "share/FriendManager.h"
#include "share/MessageMarks.h"
#include "share/RuntimeTool.h"
#include "social/chat/SystemChatMessageManager.h"
#include "social/comments/GameReadyNodeComment.h"
#include "social/messages/NoticeNode.h"
#include "social/messages/SystemMessageNoticeManager.h"
#include "startup/StartPage.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"
#include "ui/UIEvents.h"

namespace {

void ConnectSound(AudioManager& audio) {
  // Looks the page up at the time of the call; with no page open the name is empty.
  AudioManager::currentDirectory = []() -> std::string {
    const auto& page = PageManager::Instance().currentPage;
    return page ? page->Type().name : "";
  };
  UIEvents::clickSound.Add(&audio, [&audio](const std::string& name) {
    // A click stays silent while another sound plays.
    if (!audio.IsPlayingSound()) audio.PlaySound(name);
  });
  UIEvents::pageMusic.Add(&audio, [&audio](const std::string& name, const std::string& folder) {
    audio.PlayPageMusic(name, folder);
  });
  UIEvents::pageClosed.Add(&audio, [&audio] {
    audio.StopMusic();
    audio.ClearAllTempAudio();
  });
}

}  // namespace

void ConnectRooms() {
  // What an earlier run in this process has left.
  UserInfoModel::Forget();
  LoginPage::isIntoApp = true;
  ConnectSound(AudioManager::Instance());
  UIEvents::opened.Add(&Stage::Lasting(),
                       [](const std::string& name) { RuntimeTool::RecordTrack(name); });
  UIEvents::systemBars.Add(&Stage::Lasting(), [](const UIEvents::SystemBars& bars) {
    RuntimeTool::SetStatusBarActivity(bars.navigationBar, true, true, bars.statusBar);
  });
  LoginSession::exitLogin = RuntimeTool::ExitLogin;
  LoginSession::signInAgain = RuntimeTool::SignInAgain;
  // forgetUser hands over whether this is a logout. ClearLoginState needs that to decide about the
  // stored login; the other handlers here do the same in both cases.
  RuntimeTool::forgetUser.Add(&Stage::Lasting(), &UserInfoModel::ClearLoginState);
  RuntimeTool::forgetUser.Add(&Stage::Lasting(), [] { LoginPage::isIntoApp = false; });
  RuntimeTool::forgetUser.Add(&Stage::Lasting(), [](bool) { PlaceTeaser::Forget(); });
  LoginSession::accountDeleted.Add(&Stage::Lasting(), [] {
    // The id is read when the event comes, so accountDeleted has to be raised while the record
    // still holds the deleted user.
    OwnMarks::Delete(UserInfoModel::Instance().userId);
    LastReply::Forget();
    OwnAnswer::Forget();
    Draft::ForgetAll();
  });
  SingleGameManager::Connect();
  // Keeps the hook set so far and asks it first, then adds battles and evaluations. A later plain
  // assignment to isUserBusy would drop all three.
  MessageProcessor::isUserBusy = [isInGame = MessageProcessor::isUserBusy] {
    return isInGame() || BattleGameManager::IsPlaying() || DeepEvaluationManager::IsInEvaluation;
  };
  DeepEvaluationManager::Connect();
  EvalGameManager::Connect();
  GameReadyNodeComment::Connect();
  SchemaManager::Connect();
  NativeMarketTools::openAppComment = AppCommentTipNode::Offer;
  NativeMarketTools::openFeedback = [] { NodeManager::OpenNode<FeedBackNode>(); };
  // Through these hooks the account code starts requests that belong to the game, share and social
  // code without including it.
  FirstRequests::unsentPlays = UnsentPlays::Send;
  FirstRequests::followedUsers = [] { FriendManager::Instance().GetFriendListC2S(); };
  FirstRequests::messageLists = [] {
    SystemMessageNoticeManager::Instance().SendGetAllMessageList();
    SystemChatMessageManager::Instance().AskForNews();
  };
  RuntimeTool::forgetUser.Add(&Stage::Lasting(), [](bool) { MessageMarks::Forget(); });
  StartPage::Connect();
  // Pairs of a name and a starter, in their starting order. The lambdas put off each Instance()
  // call until the entry is run. The assignment replaces the whole list, so another ConnectRooms
  // in the same process doesn't double the entries.
  StartPage::managers = {
      {"notifications", [] { NotificationManager::Instance().Init(); }},
      {"push", [] { PushTool::Instance().Init(); }},
      {"messages", MessageProcessor::CommonMessageEventBind},
      {"badges", [] { BadgeManager::Instance().Init(); }},
      {"friends", [] { FriendManager::Instance().Init(); }},
      {"chats", [] { SystemChatMessageManager::Instance().Init(); }},
      {"system messages", [] { SystemMessageNoticeManager::Instance().Init(); }},
      {"notices", NoticeNode::Connect},
      {"results", [] { CommonOperateResultManager::Instance().Init(); }},
      {"games", [] { SingleGameManager::Instance().Init(); }},
      {"annual report", AnnalsMessageTipNode::Connect},
      {"battles", [] { (void)BattleGameManager::Instance(); }},
      {"guides", [] { NewGuideManager::Instance().Init(); }},
  };
}
