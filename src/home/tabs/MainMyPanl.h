#pragma once
#include "home/TabPanl.h"

class HeadFrame;
class UserInfoModel;
namespace wire {
class RequestUserAttention_S2C;
}

// The user's own corner: who they are, and the ways to all that is theirs. An entry whose panel
// this build lacks is hidden, and a card without entries, too.
class MainMyPanl : public TabPanl {
  COMPONENT(MainMyPanl, TabPanl)
 public:
  Ref<HeadFrame> HeadFrame;
  // Around the head while that has none of its own.
  Ref<SceneObject> ring;
  Ref<Text> nickName, targetTxt, reminderTxt;
  Ref<SceneObject> headImage, friendBtn, rankBtn, badgeBtn, messageBtn, trainTargetBtn,
      trainingRemindBtn, deepEvalBtn, inviteFriendBtn, inviteCode, brainScienceBtn, feedBackBtn,
      wechatBtn, settingBtn;
  // The cards with the entries.
  Ref<SceneObject> people, training, more;
  // Where there are no settings yet.
  Ref<SceneObject> trainTargetMark, messageMark, feedbackMark;
  Ref<SceneObject> iknowTipGuide, IKnowBtn;

  void OnWake() override;
  void SendRequest() override;
  void RefulshTips() override { NewSetMessageMarkStatus(); }
  void NewSetMessageMarkStatus();
  void Refresh(UserInfoModel& userInfo);
  Routine GuideMyIknow(bool isTempMyIknowGuideFinish);

 private:
  struct Entry;
  static const Entry entries_[];

  void Open(const Entry& entry);
  void ShowTarget(const wire::RequestUserAttention_S2C& reply);
  Routine GotoWeChat();
};
