#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "net/protocol/accounts.pb.h"

namespace wire {
class GetBrainValue_S2C;
class GetTrainingReminder_S2C;
class Msg_S2C;
}  // namespace wire

// What the server knows of a user. `Instance()` is the one who is signed in, until the logout:
//
//   UserInfoModel& user = UserInfoModel::Instance();
//   nickTxt->SetText(user.nick);
//   DelegateManager::AddDelegate(user.userInfoChange, this, &MainHead::Refresh);
//
// Pages that show somebody else add a record of their own: `other = Host().Add<UserInfoModel>()`.
class UserInfoModel : public Component {
  COMPONENT(UserInfoModel, Component)
 public:
  UserInfoModel();
  static UserInfoModel& Instance();

  // The record is complete and its head picture is there; `headImg` may be new.
  Event<UserInfoModel&> userInfoChange;
  Event<bool> userIsFinishTodayTrainUpdate;

  // Of the signed-in user. Never logged.
  static std::string& currentToken;
  // From the connection after a login until the logout.
  static bool& logining;

  // ---- Marks that other rooms set
  bool isTodayFirstStart = false;
  bool isVisitor = false;
  bool isFinishTodayTrain = false;
  int64_t activeEndTime = 0;
  int addTrainDay = 0, brainMoreThan = 0;

  // ---- The record
  wire::UserInfo userInfo;
  std::string displayUserId, userId, nick, headImgUrl, phone, city, personalitySignature, age;
  SpriteRef headImg;
  wire::SEX sex = wire::MALE;
  bool isSurvey = false, isFriends = false, isLiked = false, isTop = false, isSetPassWord = false,
       isShield = false, unBind = false;
  int64_t birthday = 0;               // see `Birthday`; 0: not told
  int profession = 0, education = 0;  // text ids; 0: not told
  int likedCount = 0, matchActiveRankIndex = 0;
  std::vector<int> recentlyTrainGameIds;
  wire::LoginChannelEnum loginChannelEnum = wire::Login_Channel_UNKNOWN;
  std::vector<wire::AchievementInfo> achievementInfos;
  wire::UserBindType userBindType = wire::USER_UNBIND;
  int64_t bindInviteCodeEndTime = 0, createTime = 0;
  std::string trainNotify;
  wire::BrainValue brainValue;

  // ---- The training reminder
  bool isReminder = false;
  std::vector<int> trainingReminder;  // weekdays
  std::string trainingReminderTime;   // "19:30"

  void RefreshUserData(const wire::UserInfo& user);
  // Another head picture.
  void RefreshUserData(const std::string& headUrl) { LoadHeadIconToUserInfo(headUrl); }
  void LoadHeadIconToUserInfo(const std::string& headUrl);
  // The account has a number now, which is the way back to it: as a visitor one would find another.
  void TakePhone(const std::string& number);
  void RefreshIsFinishTodayTrain(bool isFinish);
  // Only a value of this user counts.
  void RefreshBrainValue(const wire::GetBrainValue_S2C& reply);
  // From the server, which proposes one to who has none yet.
  void AskForTrainingReminder();
  void RefreshTrainingReminder(const wire::GetTrainingReminder_S2C& reply);

  // From now on every new record of the signed-in user is taken over, wherever the user is.
  static void BindUserInfoUpdateS2C();
  static void RefreshUserDataS2C(const wire::Msg_S2C& msg);
  // The end of a session that may go on at the next login.
  static void Forget();
  // The same for what belongs to the login page: a logout forgets the stored login, too.
  static void ClearLoginState(bool isLogout);
  static void ForgetToken();

 private:
  void Begin();
  int headRequests_ = 0;
};
