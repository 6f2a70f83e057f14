#pragma once
#include "account/EducationPanl.h"
#include "account/SexSelectPanl.h"
#include "engine/controls/TextField.h"
#include "home/editor/PersonalGalleryCtrl.h"
#include "ui/Node.h"
#include "ui/Pending.h"

class DateTime;
class HeadFrame;
class UserInfoModel;

// The profile editor. Leaving it saves what was changed, and nothing else; where that can't be, it
// asks whether to drop the changes. What was typed stays on the device until the server has it.
class PersionalDataNode : public Node {
  COMPONENT(PersionalDataNode, Node)
 public:
  Ref<Image> headImg;
  Ref<HeadFrame> HeadFrame;
  Ref<TextField> nickName, signInuput, cityInput;
  Ref<SceneObject> cantNull;
  Ref<Text> sexText, birthText, professText, educationText;
  Ref<SceneObject> choosSex, chooseBirth, profession, education, cameraBtn;
  Ref<SexSelectPanl> SexSelectPanl;
  Ref<EducationPanl> EducationPanl;

  void Init() override;
  void Close(bool isActiveClose = true) override;
  void PersonalDataModifyCancel();

 private:
  void Refresh(UserInfoModel& user);
  void ShowPickers(const UserInfoModel& user);
  void BindFields();
  void BindPickers();
  bool IsChanged() const;
  // Nothing was changed since the last save.
  bool IsSent() const;
  void Save();
  void Saved(const wire::ResetUserInfo_S2C& reply);
  // With the code of the server's refusal, if it was that.
  void AskToDrop(int code = 0);
  // The user isn't there to be asked: what can't be saved as it is stays in its field.
  void SaveAside(std::vector<Pending>& answers);

  // What the user has changed.
  wire::ResetUserInfo_C2S edits_;
  bool isHeadPicked_ = false;
};
