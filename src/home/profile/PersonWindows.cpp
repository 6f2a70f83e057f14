/*
 * Runs three pop-ups around another user: one pins, adds, deletes or blocks them, one shows their
 * photos large, one reports a photo. The manage panel only points to the caller's user record, so
 * its labels and its requests both follow the flags found there at the moment of use. The gallery
 * holds its own copy of the photos and the index of the current one. It hands that photo's number
 * to the report panel, which answers through `reported` once the server has accepted.
 */
#include "home/profile/PersonWindows.h"

#include <algorithm>

#include "engine/template/Styles.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/protocol/social.pb.h"
#include "share/FriendManager.h"
#include "ui/LoadingPnl.h"
#include "ui/PanelScrollRectCenter.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/TipManager.h"

EXPOSE(OtherPersonManagePanel, TopBtn, DeleteBtn, ShieldBtn, TopBtnTxt, addOrDelText, shieldBtnTxt,
       Pin, AddOrDelete, Shield)
EXPOSE(OtherPersionTipoffPanel, reasons, ReportPhoto)
EXPOSE(OtherPersonGalleryPanel, PhotosParent, PhotosScroll, CurOrderText, tipoffText, TipoffBtn,
       TipoffPanel, isOwn)

// ---- Managing somebody

void OtherPersonManagePanel::OnStart() {
  PopUp::OnStart();
  PointerListener::Get(TopBtn)->onClick.Add(this, &OtherPersonManagePanel::Pin);
  PointerListener::Get(DeleteBtn)->onClick.Add(this, &OtherPersonManagePanel::AddOrDelete);
  PointerListener::Get(ShieldBtn)->onClick.Add(this, &OtherPersonManagePanel::Shield);
}

// Keeps the address of the caller's record, so that record has to outlive the panel's use. The
// button handlers read through this pointer, which is why the panel is opened here and not by a
// bare Open(). With `isNormal` set, somebody who is not a friend opens nothing.
void OtherPersonManagePanel::Manage(wire::UserInfo& user, bool isNormal) {
  if (isNormal && !user.is_friends()) return;
  user_ = &user;
  // The chat may have pinned them meanwhile.
  if (const auto* known = FriendManager::Instance().GetFriendInfoByUserId(user.user_id()))
    user.set_is_top(known->is_top());
  // Comes after the pin flag is brought up to date, or the label would offer the wrong action.
  Show();
  PopUp::Open();
}

void OtherPersonManagePanel::Show() {
  TopBtn->SetActive(user_->is_friends());
  TopBtnTxt->SetTextId(user_->is_top() ? "350100165" : "350100110");
  addOrDelText->SetTextId(user_->is_friends() ? "462900050" : "462200010");
  addOrDelText->SetColor(Styles::ColorOf(user_->is_friends() ? "wrong" : "quietLabel"));
  shieldBtnTxt->SetTextId(user_->is_shield() ? "462900030" : "462900020");
}

void OtherPersonManagePanel::Pin() {
  HOTFIX();
  // Asks for the opposite of the flag that chose the label: a pinned friend is unpinned, another
  // is pinned. The record itself is not changed here; Manage() reads the flag again from
  // FriendManager next time.
  LoadingPnl::WaitFor(
      FriendManager::Instance().PinTargetFriend(user_->user_id(), !user_->is_top()));
  Close();
}

void OtherPersonManagePanel::AddOrDelete() {
  HOTFIX();
  FriendManager& friends = FriendManager::Instance();
  if (user_->is_friends())
    LoadingPnl::WaitFor(friends.DeleteTargetFriends({user_->user_id()}));
  else
    LoadingPnl::WaitFor(friends.AddTargetFriend(user_->user_id()));
  Close();
}

void OtherPersonManagePanel::Shield() {
  HOTFIX();
  Close();
  // Unblocking goes out at once, blocking only after the user has confirmed. `user_` stays set
  // after Close(), so the confirmation can still use it.
  if (user_->is_shield()) return SendShield(false);
  TipManager::OpenTip(TipType::ChooseTip, "462900080", 0, Bind(this, [this] { SendShield(true); }));
  TipManager::NameSure("person.block");
}

void OtherPersonManagePanel::SendShield(bool isShield) {
  wire::RequestIMMessageUserOption_C2S request;
  request.set_user_id(std::atoi(user_->user_id().c_str()));
  request.set_is_shield(isShield);
  // The pages of this user hear what is in force now.
  Request<wire::RequestIMMessageUserOption_S2C>(this, request, [] {}, &ServerErrors::Tell);
}

// ---- Reporting a photo

void OtherPersionTipoffPanel::OnStart() {
  PopUp::OnStart();
  // Each button's name is copied as the text id of its reason. What is sent is the text in the
  // user's language, not the id.
  for (SceneObject* button : reasons->Children())
    PointerListener::Get(button)->onClick.Add(this, [this, id = button->Name()] {
      wire::Report_C2S request;
      request.set_type(wire::REPORT_TYPE_IMAGE);
      request.set_record_id(imageId_);
      request.set_reason(MultilingualManager::GetTextDescribeFromId(id));
      // The photo's number is copied at the click, because `imageId_` may already belong to
      // another photo when the answer comes.
      const auto taken = [this, image = imageId_](const wire::CommonResult_S2C& result) {
        result.result() ? reported(image) : ServerErrors::Show(result.code());
      };
      LoadingPnl::WaitFor(
          Request<wire::CommonResult_S2C>(this, request, taken, &ServerErrors::Tell));
      Close();
    });
}

void OtherPersionTipoffPanel::ReportPhoto(int imageId) {
  HOTFIX(imageId);
  imageId_ = imageId;
  PopUp::Open();
}

// ---- Photos

void OtherPersonGalleryPanel::OnStart() {
  PopUp::OnStart();
  // Pages are named by photo number. If page "57" holds the third photo, `current_` becomes 2. A
  // page that matches no photo leaves the place as it was.
  PhotosScroll->onItemChanged.Add(this, [this](SceneObject& page) {
    const auto found = std::ranges::find(images_, page.Name(), [](const wire::GalleryImage& image) {
      return std::to_string(image.image_id());
    });
    if (found == images_.end()) return;
    current_ = static_cast<size_t>(found - images_.begin());
    ShowPlace();
  });
  PointerListener::Get(TipoffBtn)->onClick.Add(this, [this] {
    if (!images_[current_].is_report()) TipoffPanel->ReportPhoto(images_[current_].image_id());
  });
  TipoffPanel->reported = Bind(this, [this](int imageId) {
    // Looks the photo up by number instead of using `current_`, since the user may have scrolled
    // on before the answer.
    for (wire::GalleryImage& image : images_)
      if (image.image_id() == imageId) image.set_is_report(true);
    TipManager::Toast("461600030");
    ShowPlace();
  });
}

// Has to run before Open(), with at least one photo, because ShowPlace() reads the photo at
// `current_`.
void OtherPersonGalleryPanel::Init(const std::vector<wire::GalleryImage>& images) {
  images_ = images;
  current_ = 0;
}

// The large pictures are fetched when somebody wants to see them.
void OtherPersonGalleryPanel::Open() {
  HOTFIX();
  PopUp::Open();
  PhotosParent->Show(images_, &wire::GalleryImage::image_id,
                     [this](Image& page, const wire::GalleryImage& image) {
                       auto& photo = page.Need<Image>("photo");
                       // A page that already has its picture is not fetched again when the gallery
                       // is reopened.
                       if (!photo.GetSprite()) ShowPhoto(photo, image);
                     });
  ShowPlace();
}

void OtherPersonGalleryPanel::ShowPlace() {
  // The index counts from 0, the label from 1: the first of five photos reads "1/5".
  CurOrderText->SetText(std::to_string(current_ + 1) + "/" + std::to_string(images_.size()));
  TipoffBtn->SetActive(!isOwn);
  tipoffText->SetTextId(images_[current_].is_report() ? "461600020" : "461600010");
}

void OtherPersonGalleryPanel::ShowPhoto(Image& photo, const wire::GalleryImage& image) {
  const auto show = [&photo](const SpriteRef& picture) {
    if (!picture) return;
    photo.SetSprite(picture);
    photo.SetColor({1, 1, 1, 1});
    // As large as the screen allows, in its own proportions.
    photo.SetNativeSize();
    // The native size has to be set before this, as the proportions are read from it. The smaller
    // ratio wins so that both sides fit: a 2000 by 1000 picture in a room of 1080 by 1920 gets
    // min(0.54, 1.92) and ends at 1080 by 540. Small pictures are enlarged the same way.
    const Vec2 size = photo.Host().Size(), room = photo.Host().Parent()->Size();
    const float scale = std::min(room.x / size.x, room.y / size.y);
    photo.Host().SetSize({size.x * scale, size.y * scale});
  };
  (void)photo.Start(MiscUtils::DownloadImage(image.url(), Bind(&photo, show)));
}
