#pragma once
#include "ui/Node.h"
#include "ui/PopUp.h"
#include "ui/RadioButton.h"

class HeadFrame;
class UserInfoModel;

// How much the downloads take, and the way to be rid of them.
class ClearCachePanl : public PopUp {
  COMPONENT(ClearCachePanl, PopUp)
 public:
  Ref<Text> descriibe;
  Ref<SceneObject> confirmBtn;
  // It has changed.
  Callback<std::string> measured;

  void OnStart() override;
  void OpenAnim();
  // Counts on a worker, and tells `measured`.
  void Measure();
  // "0kb", "5M", "1.2G".
  static std::string SizeText(int64_t bytes);

 private:
  void Show(int64_t bytes);
  void Clear();
};

// The settings: the account, sound and sight, the app itself. Each row shows its state.
class SettingNode : public Node {
  COMPONENT(SettingNode, Node)
 public:
  // For this run only.
  static bool IsOpenEyeShield;

  Ref<SceneObject> selfData, brainScience, bindPhone, resetPassword, bindWQBtn, clearCache, aboutUs,
      commentUs, logoutId, exitLogin;
  Ref<RadioButton> radioBtnM, radioBtnS, radioBtnA, radioBtnEye;
  Ref<Text> bindStatusText, setPasswordText, bindWQStatusTxt, cacheText;
  // In the row of the profile.
  Ref<HeadFrame> head;
  Ref<ClearCachePanl> clearCachePanl;

  void Init() override;
  void Open() override;
  void Refresh(UserInfoModel& user);

 private:
  void BindSwitches();
  void BindRows();
};
