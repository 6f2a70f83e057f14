/*
 * Keeps the signed-in user's record, fills it from server messages and tells the listeners of
 * userInfoChange. Instance makes the record on first use and has Begin register its listeners.
 * RefreshUserData copies a reply into the fields, and only for the record in `current` passes the
 * id on to the session, the log and the marks. Forget destroys that record and clears the
 * session's state, so the next call of Instance starts with a new one.
 */
#include "account/UserInfoModel.h"

#include "account/OwnMarks.h"
#include "engine/services/Preferences.h"
#include "engine/services/SecureStore.h"
#include "foundation/ConstantUtils.h"
#include "foundation/LogUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/GetNotification.h"
#include "foundation/device/NativeContactTools.h"
#include "foundation/device/PushTool.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "net/protocol/reports.pb.h"
#include "net/protocol/training.pb.h"
#include "share/RuntimeTool.h"

EXPOSE(UserInfoModel, Instance, userInfoChange, userIsFinishTodayTrainUpdate, isTodayFirstStart,
       isVisitor, isFinishTodayTrain, activeEndTime, addTrainDay, brainMoreThan, displayUserId,
       userId, nick, headImgUrl, phone, city, personalitySignature, age, headImg, sex, isSurvey,
       isFriends, isLiked, isTop, isSetPassWord, isShield, unBind, birthday, profession, education,
       likedCount, matchActiveRankIndex, recentlyTrainGameIds, loginChannelEnum, userBindType,
       bindInviteCodeEndTime, createTime, trainNotify, isReminder, trainingReminder,
       trainingReminderTime, LoadHeadIconToUserInfo, TakePhone, RefreshIsFinishTodayTrain,
       (RefreshUserData, const std::string&), ClearLoginState)

std::string& UserInfoModel::currentToken = LoginSession::currentToken;
// Like currentToken, a reference to the one in LoginSession: a write through either name is seen
// by both, and the value outlives a single record.
bool& UserInfoModel::logining = LoginSession::logining;

namespace {
// Null until Instance is first called, and again after Forget.
Ref<UserInfoModel> current;

std::optional<TrainingReminder> ReminderOfUser() {
  // Reads `current` directly, because Instance would make a record just to answer that there is no
  // reminder.
  if (!current || !UserInfoModel::logining || !current->isReminder) return std::nullopt;
  return TrainingReminder{current->trainingReminder, current->trainingReminderTime,
                          current->trainNotify, current->isFinishTodayTrain};
}
}  // namespace

UserInfoModel::UserInfoModel() : city(MultilingualManager::GetTextDescribeFromId("700100850")) {}

UserInfoModel& UserInfoModel::Instance() {
  if (!current) {
    current = &Stage::Manager<UserInfoModel>();
    current->Begin();
  }
  return *current;
}

void UserInfoModel::Begin() {
  // Replaces the constructor's text, so the record in `current` starts with a different default
  // from other records.
  city = MultilingualManager::GetTextDescribeFromId("350100023");
  Listen<wire::GetBrainValue_S2C>(this, &UserInfoModel::RefreshBrainValue);
  Listen<wire::GetTrainingReminder_S2C>(this, &UserInfoModel::RefreshTrainingReminder);
  Listen<wire::SignInfo_S2C>(this, [this](const wire::SignInfo_S2C& sign) {
    isTodayFirstStart = sign.today_first_start();
    if (isTodayFirstStart) NativeContactTools::Instance().CleanInvitedNumbers();
  });
  // A plain function that looks up `current` at each call, so it can stay registered when the
  // record goes. It then answers nullopt.
  GetNotification::training = ReminderOfUser;
}

void UserInfoModel::RefreshUserData(const wire::UserInfo& user) {
  userInfo = user;
  userId = user.user_id();
  displayUserId = user.display_user_id();
  nick = user.nick();
  sex = user.sex();
  personalitySignature = user.sign();
  phone = user.phone();
  age = user.age();
  // An empty city in the reply leaves the present one, be it the default or a place found by
  // SendLocation.
  if (!user.city().empty()) city = user.city();
  isFriends = user.is_friends();
  birthday = user.birthday();
  profession = user.job();
  education = user.edu();
  isSurvey = user.survey();
  recentlyTrainGameIds.assign(user.recently_train_game_ids().begin(),
                              user.recently_train_game_ids().end());
  loginChannelEnum = user.login_channel_enum();
  achievementInfos.assign(user.achievement_infos().begin(), user.achievement_infos().end());
  isSetPassWord = user.is_set_password();
  isLiked = user.liked();
  likedCount = user.like_count();
  isTop = user.is_top();
  trainNotify = user.train_notify();
  isShield = user.is_shield();
  matchActiveRankIndex = user.brain_active_rank_index();
  userBindType = user.is_bind_type();
  unBind = user.un_bind();
  createTime = user.create_time();
  bindInviteCodeEndTime = user.bind_invite_code_end_time();
  // Another user's record must not take over the session, the log or the stored login channel.
  if (current == this) {
    LoginSession::userId = userId;
    LogUtils::SetUser(userId, displayUserId);
    OwnMarks::GiveTo(userId);
    Preferences::SetInt(ConstantUtils::loginChannel, loginChannelEnum);
  }
  // Last, since it may tell the listeners at once.
  LoadHeadIconToUserInfo(user.head_img_url());
}

void UserInfoModel::LoadHeadIconToUserInfo(const std::string& headUrl) {
  headImgUrl = headUrl;
  // Each request takes the next number and its callback keeps it. If request 2 starts before the
  // picture of request 1 has arrived, the callback of 1 compares 1 with 2 and leaves, so a late
  // old picture can't replace the newer one.
  const auto arrived = [this, request = ++headRequests_](const SpriteRef& head) {
    if (request != headRequests_) return;  // a newer picture was asked for meanwhile
    // Without a picture the former one stays, but the listeners are told all the same:
    // RefreshUserData relies on this to announce its other fields.
    if (head) headImg = head;
    userInfoChange(*this);
  };
  RuntimeTool::LoadHeadbySexOrUrl(sex, headUrl, Bind(this, arrived));
}

void UserInfoModel::TakePhone(const std::string& number) {
  phone = number;
  isVisitor = false;
  // Only a guest's channel turns into PHONE. Whoever logged in another way keeps that channel,
  // here and in the preferences.
  if (loginChannelEnum != wire::GUEST) return;
  loginChannelEnum = wire::PHONE;
  Preferences::SetInt(ConstantUtils::loginChannel, wire::PHONE);
}

void UserInfoModel::RefreshIsFinishTodayTrain(bool isFinish) {
  isFinishTodayTrain = isFinish;
  userIsFinishTodayTrainUpdate(isFinish);
}

void UserInfoModel::RefreshBrainValue(const wire::GetBrainValue_S2C& reply) {
  // A reply about another user is ignored, since brainValue belongs to this one.
  if (reply.user_id() == userId) brainValue = reply.brain_value();
}

void UserInfoModel::AskForTrainingReminder() {
  // The callback can be empty because the listener from Begin takes in the reply.
  Request<wire::GetTrainingReminder_S2C>(
      this, wire::GetTrainingReminder_C2S(), [] {}, UntilAnswered());
}

void UserInfoModel::RefreshTrainingReminder(const wire::GetTrainingReminder_S2C& reply) {
  trainingReminder.assign(reply.days().begin(), reply.days().end());
  trainingReminderTime = reply.time();
  isReminder = reply.is_reminder();
  userInfoChange(*this);
}

void UserInfoModel::BindUserInfoUpdateS2C() {
  // Bound to Stage::Lasting and not to a record, so it doesn't depend on the life of a single one.
  // The handler asks for Instance at each message.
  MessageEventPoolManager::AddMessageListener(wire::GET_USER_INFO_S2C,
                                              Bind(&Stage::Lasting(), &RefreshUserDataS2C));
}

void UserInfoModel::RefreshUserDataS2C(const wire::Msg_S2C& msg) {
  const auto* reply = wire::Payload<wire::GetUserInfo_S2C>(msg);
  // The payload may be null, and the reply may be about somebody else. Neither may overwrite this
  // user's record.
  if (reply && reply->user_info().user_id() == Instance().userId)
    Instance().RefreshUserData(reply->user_info());
}

void UserInfoModel::Forget() {
  if (current) current->Host().Destroy();
  // Without this, Instance could not tell that it has to make a new record.
  current = nullptr;
  // Clears the token in memory only. The stored copy stays until ForgetToken deletes it.
  currentToken.clear();
  LoginSession::userId.clear();
  logining = false;
  LogUtils::SetUser({}, {});
  // Destroying the record doesn't end this listener, as it isn't bound to it. Left in place, it
  // would make a new record through Instance at the next such message.
  MessageEventPoolManager::RemoveCommonListener(wire::GET_USER_INFO_S2C);
}

void UserInfoModel::ClearLoginState(bool isLogout) {
  Forget();
  // Without a logout the stored token and the push user are kept, and only the state in memory is
  // gone.
  if (!isLogout) return;
  ForgetToken();
  // What friends write to this user is not for whoever has the phone next.
  PushTool::Instance().ForgetUser();
}

void UserInfoModel::ForgetToken() {
  ++LoginSession::logouts;
  // SaveLoginData writes the token and its time as a pair, so they are deleted as a pair.
  SecureStore::Delete(ConstantUtils::TokenKey);
  Preferences::Delete(ConstantUtils::TokenTimeKey);
}
