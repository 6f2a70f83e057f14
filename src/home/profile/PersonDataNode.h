#pragma once
#include <string>

#include "net/protocol/accounts.pb.h"
#include "ui/CommonAnimation.h"
#include "ui/Node.h"
#include "ui/Pending.h"

class HeadFrame;
class OtherPersonGalleryPanel;
class OtherPersonManagePanel;
class RowList;
class UserInfoModel;
class WaitingButton;

namespace wire {
class GetBrainValue_S2C;
}

// What one sees of a user: who it is, the likes, the abilities, the last games, badges and photos.
class PersonDataNode : public Node {
  COMPONENT(PersonDataNode, Node)
 public:
  Ref<HeadFrame> HeadFrame;
  Ref<Text> nickName, sign, brainValue, displayUserId, BasicInfoText, PraiseCountText;
  // A heart that is full when the user likes this person.
  Ref<WaitingButton> praiseBtn;
  Ref<Image> praiseMark;
  Ref<CommonAnimation> praiseAnim;
  Ref<SceneObject> editBtn, manageBtn, myCardBtn, checkOtherBadgeListBtn, GalleryBtn;
  // Stands for one's own signature until there is one.
  Ref<SceneObject> btnSign;
  // The bar on others' pages.
  Ref<SceneObject> bottomObj, brainContrastBtn, privateChatBtn;
  Ref<WaitingButton> addFriendBtn;
  // What the reports bring.
  Ref<SceneObject> abilities;
  Ref<SceneObject> games, badges, photos;
  Ref<RowList> trainingItemParent, badgeItemParent, photoParent;
  Ref<OtherPersonManagePanel> ManageFriendPanel;
  Ref<OtherPersonGalleryPanel> GalleryPanel;

  void Init() override;
  const wire::UserInfo& User() const { return user_; }
  bool IsSelf() const;

 protected:
  void InitData(const wire::UserInfo& user);
  void AskForGallery();

 private:
  void ShowCard(SceneObject& card, RowList& list, bool isEmpty);
  void ShowBasicInfo();
  void ShowButtons();
  void ShowAbilities();
  void ShowLikes(bool isAnimated);
  void ToggleLike();
  void Liked(bool isLiked, bool result, wire::ErrorCode code);
  void SetUserGallery(const wire::RequestGallery_S2C& reply);
  void RefreshBrain(const wire::GetBrainValue_S2C& reply);
  void FriendshipChanged(const std::string& userId, bool isFriend);
  void OpenGallery();

  wire::UserInfo user_;
  bool isGalleryKnown_ = false;
};

// Anybody's page, by their number. Other rooms open it by name.
class OtherPersionDataNode : public PersonDataNode {
  COMPONENT(OtherPersionDataNode, PersonDataNode)
 public:
  // Either number is enough.
  static void OpenOtherPersionDataNodeById(const std::string& displayId, const std::string& userId,
                                           bool isFloatOpen);
  void Init() override;

 private:
  void Take(const wire::GetOtherUserInfo_S2C& reply);
  Pending asked_;
};

// The user's own page, with the way to the editor.
class SelfPersionDataNode : public PersonDataNode {
  COMPONENT(SelfPersionDataNode, PersonDataNode)
 public:
  static void OpenSelfDataNode();
  void Init() override;

 private:
  void Refresh(UserInfoModel& user);
};
