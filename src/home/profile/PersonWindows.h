#pragma once
#include <vector>

#include "net/protocol/accounts.pb.h"
#include "ui/PopUp.h"

class PanelScrollRectCenter;
class RowList;
class WaitingButton;

// What one can do about somebody: pin, block, delete; in a chat with a stranger: add.
class OtherPersonManagePanel : public PopUp {
  COMPONENT(OtherPersonManagePanel, PopUp)
 public:
  Ref<SceneObject> TopBtn, DeleteBtn, ShieldBtn;
  Ref<Text> TopBtnTxt, addOrDelText, shieldBtnTxt;

  // `isNormal`: on a person's page, where only friends are managed.
  void Manage(wire::UserInfo& user, bool isNormal);
  void OnStart() override;

 private:
  void Show();
  void Pin();
  void AddOrDelete();
  void Shield();
  void SendShield(bool isShield);

  // Belongs to the page that holds this.
  wire::UserInfo* user_ = nullptr;
};

// Says why a photo should not be here.
class OtherPersionTipoffPanel : public PopUp {
  COMPONENT(OtherPersionTipoffPanel, PopUp)
 public:
  // Buttons, each named by the text id of its reason.
  Ref<SceneObject> reasons;
  Callback<int> reported;

  void ReportPhoto(int imageId);
  void OnStart() override;

 private:
  int imageId_ = 0;
};

// The photos of a user, one by one.
class OtherPersonGalleryPanel : public PopUp {
  COMPONENT(OtherPersonGalleryPanel, PopUp)
 public:
  Ref<RowList> PhotosParent;
  Ref<PanelScrollRectCenter> PhotosScroll;
  Ref<Text> CurOrderText, tipoffText;
  Ref<SceneObject> TipoffBtn;
  Ref<OtherPersionTipoffPanel> TipoffPanel;
  // Nobody reports their own.
  bool isOwn = false;

  void Init(const std::vector<wire::GalleryImage>& images);
  int Count() const { return static_cast<int>(images_.size()); }
  void Open() override;
  void OnStart() override;

 private:
  void ShowPlace();
  void ShowPhoto(Image& photo, const wire::GalleryImage& image);

  std::vector<wire::GalleryImage> images_;
  size_t current_ = 0;
};
