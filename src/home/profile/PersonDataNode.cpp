/*
 * Shows a user's profile, one's own or another's. InitData copies the user into user_ and fills
 * the page from it; the listeners then compare their replies with user_, because the same messages
 * also arrive for other users. OtherPersionDataNode asks the server for its user, while
 * SelfPersionDataNode follows UserInfoModel. Likes, friendship and photos change later without a
 * new InitData, each through its own small refresh.
 */
#include "home/profile/PersonDataNode.h"

#include <algorithm>

#include "account/Birthday.h"
#include "account/UserInfoModel.h"
#include "engine/template/Styles.h"
#include "engine/template/Template.h"
#include "foundation/ConstantUtils.h"
#include "foundation/DelegateManager.h"
#include "foundation/MultilingualManager.h"
#include "game/play/SingleGameManager.h"
#include "home/profile/PersonWindows.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/protocol/reports.pb.h"
#include "net/protocol/social.pb.h"
#include "share/BadgeManager.h"
#include "share/FriendManager.h"
#include "share/HeadFrame.h"
#include "share/RuntimeTool.h"
#include "ui/LoadingPnl.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/TipManager.h"
#include "ui/UIEvents.h"
#include "ui/UIUtils.h"
#include "ui/WaitingButton.h"

EXPOSE(PersonDataNode, HeadFrame, nickName, sign, btnSign, brainValue, displayUserId, BasicInfoText,
       PraiseCountText, praiseBtn, praiseMark, praiseAnim, editBtn, manageBtn, myCardBtn,
       checkOtherBadgeListBtn, GalleryBtn, bottomObj, brainContrastBtn, privateChatBtn,
       addFriendBtn, abilities, games, badges, photos, trainingItemParent, badgeItemParent,
       photoParent, ManageFriendPanel, GalleryPanel, IsSelf, RefreshBrain, ToggleLike,
       SetUserGallery, OpenGallery)
EXPOSE(OtherPersionDataNode, OpenOtherPersionDataNodeById, Take)
EXPOSE(SelfPersionDataNode, OpenSelfDataNode, Refresh)

namespace {

constexpr int kNickLength = 20, kSignLength = 60;
// In the strip; the viewer has all.
constexpr int kPhotosShown = 4;

std::string TextOf(std::string_view id) { return MultilingualManager::GetTextDescribeFromId(id); }

}  // namespace

// Goes by the id and not by the class, since OtherPersionDataNode can be opened on oneself too. It
// has a meaning only after InitData has set user_.
bool PersonDataNode::IsSelf() const { return user_.user_id() == UserInfoModel::Instance().userId; }

void PersonDataNode::Init() {
  HOTFIX();
  Node::Init();
  // Hides a button whose panel isn't part of the program; with nullptr for the panel the button is
  // always on. The panels are known by name only, so this page doesn't depend on their headers.
  const auto bind = [this](const Ref<SceneObject>& button, const char* panel, auto open) {
    button->SetActive(!panel || TypeInfo::ByName(panel));
    PointerListener::Get(button)->onClick.Add(this, open);
  };
  const auto edit = [] { NodeManager::OpenNode("PersionalDataNode"); };
  bind(editBtn, "PersionalDataNode", edit);
  bind(btnSign, "PersionalDataNode", edit);
  bind(myCardBtn, "QrCodeNode", [] { NodeManager::Open("QrCodeNode.OpenScanOrCodePanl", false); });
  bind(checkOtherBadgeListBtn, "BadgeNode",
       [this] { NodeManager::Open("BadgeNode.ChangeUserIdAndSendMessage", user_.user_id()); });
  bind(brainContrastBtn, "BrainsContrastNode",
       [this] { NodeManager::Open("BrainsContrastNode", user_.user_id()); });
  bind(privateChatBtn, "PrivateChatNode",
       [this] { NodeManager::Open("PrivateChatNode", user_.user_id()); });
  bind(manageBtn, nullptr, [this] { ManageFriendPanel->Manage(user_, true); });
  bind(GalleryBtn, nullptr, [this] { OpenGallery(); });
  PointerListener::Get(praiseBtn)->onClick.Add(this, &PersonDataNode::ToggleLike);
  // The button waits for the request; what the page shows changes only when friendshipChanged is
  // raised.
  PointerListener::Get(addFriendBtn)->onClick.Add(this, [this] {
    addFriendBtn->WaitFor(FriendManager::Instance().AddTargetFriend(user_.user_id()));
  });
  FriendManager::Instance().friendshipChanged.Add(this, &PersonDataNode::FriendshipChanged);
  Listen<wire::RequestGallery_S2C>(this, &PersonDataNode::SetUserGallery);
  Listen<wire::GetBrainValue_S2C>(this, &PersonDataNode::RefreshBrain);
  // Perhaps in a chat above this page.
  Listen<wire::RequestIMMessageUserOption_S2C>(
      this, [this](const wire::RequestIMMessageUserOption_S2C& option) {
        // This message has the id as a number, whereas user_ keeps it as text. The flag must be up
        // to date because ManageFriendPanel is given user_ when it opens.
        if (std::to_string(option.user_id()) == user_.user_id())
          user_.set_is_shield(option.is_shield());
      });
  // A photo may arrive when the editor has been left.
  Listen<wire::AddGalleryImage_S2C>(this, [this] {
    if (IsSelf()) AskForGallery();
  });
  // Back from the editor, which may have changed them.
  UIEvents::panelOnTopAgain.Add(this, [this](Node& top) {
    // The signal names whichever node has come to the top, so the page has to check that it is the
    // one.
    if (&top == this && IsSelf()) AskForGallery();
  });
  // Stays hidden until InitData has a user to show.
  main->SetActive(false);
}

// ---- Filling

void PersonDataNode::InitData(const wire::UserInfo& user) {
  // Must be worked out before user_ is overwritten. For the first user it is true, as user_ has no
  // id yet.
  const bool isNew = user.user_id() != user_.user_id();
  user_ = user;
  main->SetActive(true);
  HeadFrame->SetHeadFrame(user.brain_active_rank_index(), user.sex(), user.head_img_url());
  nickName->SetText(MiscUtils::ReduceStringToLength(user.nick(), kNickLength));
  displayUserId->SetText(MultilingualManager::Format("900600131", user.display_user_id()));
  sign->SetText(user.sign().empty() ? TextOf("700100177")
                                    : MiscUtils::ReduceStringToLength(user.sign(), kSignLength));
  sign->SetColor(Styles::ColorOf(user.sign().empty() ? "soft" : "ink"));
  ShowBasicInfo();
  ShowButtons();
  // Without the animation, which belongs to a like that was just given.
  ShowLikes(false);

  trainingItemParent->Show(
      user.recently_train_game_ids(), [](int game) { return game; },
      [](Image& cell, int game) {
        SingleGameManager::ShowPicture(cell, *cell.Host().Find("picture")->Get<Image>(), game);
      });
  ShowCard(*games, *trainingItemParent, user.recently_train_game_ids().empty());
  badgeItemParent->Show(user.achievement_infos(), &wire::AchievementInfo::emblem_id,
                        [](Image& cell, const wire::AchievementInfo& badge) {
                          cell.SetSprite(BadgeManager::GetBadgeIcon(badge.emblem_id()));
                        });
  ShowCard(*badges, *badgeItemParent, user.achievement_infos().empty());
  // InitData runs again at every change of the user's own data. The bars and the photos depend on
  // the id alone, so they aren't rebuilt or asked for each time.
  if (!isNew) return;
  ShowAbilities();
  AskForGallery();
}

// On one's own page an empty card says how it fills.
void PersonDataNode::ShowCard(SceneObject& card, RowList& list, bool isEmpty) {
  constexpr float kHeight = 296, kEmptyHeight = 184;
  // Another user's empty card is hidden. One's own stays, 184 high with its "empty" text in place
  // of the list; a filled card is 296 high.
  card.SetActive(!isEmpty || IsSelf());
  card.Need("empty").SetActive(isEmpty);
  list.Host().SetActive(!isEmpty);
  card.SetHeight(isEmpty ? kEmptyHeight : kHeight);
}

// Only what is known.
void PersonDataNode::ShowBasicInfo() {
  std::string info;
  // The separator goes only between parts: with no birthday known, the line is the sex, one dot
  // and the city, and with the city alone there is no dot.
  const auto add = [&info](const std::string& part) {
    info += (info.empty() ? "" : "  ·  ") + part;
  };
  if (user_.sex() == wire::MALE || user_.sex() == wire::FEMALE)
    add(TextOf(user_.sex() == wire::MALE ? "350100021" : "350100022"));
  // A birthday of 0 means that none was given.
  if (user_.birthday())
    add(MultilingualManager::Format("person.age",
                                    RuntimeTool::GetAgeByNow(Birthday::ToDate(user_.birthday()))));
  if (!user_.city().empty()) add(MiscUtils::ReduceStringToLength(user_.city(), kNickLength));
  BasicInfoText->SetText(info);
}

// Runs again when a friendship changes, so it sets each of these buttons anew from user_.
void PersonDataNode::ShowButtons() {
  const bool isSelf = IsSelf(), isFriend = user_.is_friends();
  // The panel is looked up again here, as SetActive with isSelf alone would bring back a button
  // that Init has hidden.
  editBtn->SetActive(isSelf && TypeInfo::ByName("PersionalDataNode"));
  myCardBtn->SetActive(isSelf && TypeInfo::ByName("QrCodeNode"));
  manageBtn->SetActive(isFriend && !isSelf);
  bottomObj->SetActive(!isSelf);
  // The button stands where the sign would be, and only one of the two is on: the next line reads
  // the button's state and so must come second. Without an editor to open, the sign stays with its
  // placeholder text.
  btnSign->SetActive(isSelf && user_.sign().empty() && TypeInfo::ByName("PersionalDataNode"));
  sign->SetActive(!btnSign->ActiveSelf());
  addFriendBtn->Host().SetActive(!isFriend);
  brainContrastBtn->SetActive(isFriend && TypeInfo::ByName("BrainsContrastNode"));
}

// The bars ask by themselves whose they are.
void PersonDataNode::ShowAbilities() {
  // The old bars belong to the user shown before, and go even if no new ones can be made.
  abilities->DestroyChildren();
  if (TypeInfo::ByName("BrainProgress"))
    Template::CreateFrom(
        "<Use template='Prefab/Reports/AbilityBars' userId='" + user_.user_id() + "'/>", "bars",
        abilities.Get());
}

void PersonDataNode::RefreshBrain(const wire::GetBrainValue_S2C& reply) {
  HOTFIX(reply);
  if (reply.user_id() != user_.user_id()) return;
  brainValue->SetText(MiscUtils::Format(
      "{0:F1}", RuntimeTool::ConvertPointNum(reply.brain_value().brain_value(), 1)));
}

void PersonDataNode::FriendshipChanged(const std::string& userId, bool isFriend) {
  if (userId != user_.user_id()) return;
  // The copy in user_ is corrected first, because ShowButtons and ManageFriendPanel go by it.
  user_.set_is_friends(isFriend);
  ShowButtons();
}

// ---- Likes

void PersonDataNode::ShowLikes(bool isAnimated) {
  praiseMark->SetSprite(user_.liked() ? "Common/Icon/heart" : "Common/Icon/heart_off");
  praiseMark->SetColor(Styles::ColorOf(user_.liked() ? "wrong" : "faint"));
  if (isAnimated) praiseAnim->Play();
  // A count of zero is replaced by words.
  PraiseCountText->SetText(user_.like_count() > 0 ? MiscUtils::Format("{0:N0}", user_.like_count())
                                                  : TextOf("351000784"));
}

void PersonDataNode::ToggleLike() {
  HOTFIX();
  // `taken` is a null pointer that only carries the type of the reply. It is used inside decltype
  // and never followed.
  const auto ask = [this](auto request, auto taken) {
    request.set_user_id(user_.user_id());
    praiseBtn->WaitFor(Request<std::remove_cvref_t<decltype(*taken)>>(
        this, request,
        [this, user = user_.user_id(), isLiked = !user_.liked()](const auto& reply) {
          if (user == user_.user_id()) Liked(isLiked, reply.result(), reply.code());
        },
        &ServerErrors::Tell));
  };
  if (user_.liked())
    ask(wire::RequestUserUnLike_C2S(), static_cast<wire::RequestUserUnLike_S2C*>(nullptr));
  else
    ask(wire::RequestUserLike_C2S(), static_cast<wire::RequestUserLike_S2C*>(nullptr));
}

void PersonDataNode::Liked(bool isLiked, bool result, wire::ErrorCode code) {
  // A refusal leaves the heart and the count as they were, since nothing was changed ahead of the
  // answer.
  if (!result) return ServerErrors::Show(code);
  user_.set_liked(isLiked);
  // Counted here without asking the server again: 12 becomes 13 or 11. Taking a like back from a
  // count of 0 leaves 0.
  user_.set_like_count(std::max(0, user_.like_count() + (isLiked ? 1 : -1)));
  ShowLikes(isLiked);
  if (!IsSelf()) return;
  UserInfoModel& self = UserInfoModel::Instance();
  // The next Refresh fills the page from this model, and would bring the old heart and count back
  // if they weren't written here. Both the model's own fields and its userInfo are set.
  self.userInfo.set_liked(self.isLiked = user_.liked());
  self.userInfo.set_like_count(self.likedCount = user_.like_count());
}

// ---- Photos

void PersonDataNode::AskForGallery() {
  wire::RequestGallery_C2S request;
  request.set_user_id(user_.user_id());
  // The reply is taken by SetUserGallery, which Init has set to listen for it.
  Request<wire::RequestGallery_S2C>(this, request, [] {}, UntilAnswered());
}

void PersonDataNode::SetUserGallery(const wire::RequestGallery_S2C& reply) {
  HOTFIX(reply);
  if (reply.user_id() != user_.user_id()) return;
  // From here on an empty gallery is a fact and not a missing answer; OpenGallery tells the two
  // apart by it.
  isGalleryKnown_ = true;
  // Only approved photos are shown, to the owner as well. Those still waiting matter just for the
  // words on an empty card.
  std::vector<wire::GalleryImage> approved;
  std::ranges::copy_if(reply.images(), std::back_inserter(approved), [](const auto& image) {
    return image.review_status() == wire::IMAGE_REVIEW_SUCCESS;
  });
  GalleryPanel->isOwn = IsSelf();
  GalleryPanel->Init(approved);
  ShowCard(*photos, *photoParent, approved.empty());
  const bool isInReview = std::ranges::any_of(reply.images(), [](const auto& image) {
    return image.review_status() == wire::IMAGE_REVIEW_WAITING;
  });
  photos->Need<Text>("empty").SetTextId(isInReview ? "editor.review" : "350100170");
  // Cut only after GalleryPanel and ShowCard have had the whole list. Of seven approved photos the
  // viewer gets seven and the strip four.
  if (approved.size() > kPhotosShown) approved.resize(kPhotosShown);
  photoParent->Show(
      approved, &wire::GalleryImage::image_id, [](Image& cell, const wire::GalleryImage& image) {
        const auto show = [&cell](const SpriteRef& picture) {
          // Without a picture the cell is left as it is.
          if (picture) UIUtils::ShowCropped(cell, picture);
        };
        (void)cell.Start(MiscUtils::DownloadImage(
            image.url() + ConstantUtils::AliyunImagePreviewPattern, Bind(&cell, show)));
      });
}

// With no photos to show, the owner is taken to the editor and others get a toast. While the
// answer is still awaited, a tap on another user's page does nothing.
void PersonDataNode::OpenGallery() {
  HOTFIX();
  if (GalleryPanel->Count())
    GalleryPanel->Open();
  else if (IsSelf())
    NodeManager::OpenNode("PersionalDataNode");
  else if (isGalleryKnown_)
    TipManager::Toast("350100175");
}

// ---- Others

void OtherPersionDataNode::OpenOtherPersionDataNodeById(const std::string& displayId,
                                                        const std::string& userId,
                                                        bool isFloatOpen) {
  HOTFIX_STATIC(displayId, userId, isFloatOpen);
  auto* node = isFloatOpen ? NodeManager::OpenFloatNode<OtherPersionDataNode>()
                           : NodeManager::OpenNode<OtherPersionDataNode>();
  if (!node) return;
  wire::GetOtherUserInfo_C2S request;
  // Either id will do to find the user, and only those that were given are sent.
  if (!displayId.empty()) request.set_display_id(displayId);
  if (!userId.empty()) request.set_user_id(userId);
  // Without an answer there is nothing to see, and nothing to close. That an account is gone is an
  // alert of its own.
  const auto none = [node](const wire::CommonResult_S2C* refusal) {
    // The page already shows someone, so a failed request leaves it open and says nothing.
    if (!node->User().user_id().empty()) return;
    const bool isGone = refusal && refusal->code() == wire::ERROR_USER_UN_REGISTER;
    if (!isGone) ServerErrors::Tell(refusal);
    node->Close(false);
  };
  // The node may still be waiting for an earlier request, whose answer must not fill the page
  // after this one.
  node->asked_.Drop();
  node->asked_ =
      Request<wire::GetOtherUserInfo_S2C>(node, request, &OtherPersionDataNode::Take, none);
  LoadingPnl::WaitFor(node->asked_);
}

void OtherPersionDataNode::Init() {
  PersonDataNode::Init();
  // Needed when this page was opened on oneself: it then follows the model as SelfPersionDataNode
  // does.
  UserInfoModel::Instance().userInfoChange.Add(this, [this](UserInfoModel& self) {
    if (IsSelf()) InitData(self.userInfo);
  });
}

void OtherPersionDataNode::Take(const wire::GetOtherUserInfo_S2C& reply) {
  HOTFIX(reply);
  InitData(reply.user_info());
}

// ---- Oneself

void SelfPersionDataNode::OpenSelfDataNode() {
  HOTFIX_STATIC();
  NodeManager::OpenFloatNode<SelfPersionDataNode>();
}

void SelfPersionDataNode::Init() {
  PersonDataNode::Init();
  UserInfoModel& user = UserInfoModel::Instance();
  DelegateManager::AddDelegate(user.userInfoChange, this, &SelfPersionDataNode::Refresh);
  // Shows what the model already has, without waiting for the server. It also sets user_, without
  // which RefreshBrain would turn its reply away.
  Refresh(user);
  // The replies aren't read here: changes reach the page through userInfoChange, and the brain
  // value also through RefreshBrain.
  Request<wire::GetUserInfo_S2C>(this, wire::GetUserInfo_C2S(), [] {}, UntilAnswered());
  Request<wire::GetBrainValue_S2C>(this, wire::GetBrainValue_C2S(), [] {}, UntilAnswered());
}

void SelfPersionDataNode::Refresh(UserInfoModel& user) {
  HOTFIX(user);
  InitData(user.userInfo);
  // InitData leaves the brain value alone, so it is written here from the model.
  brainValue->SetText(
      MiscUtils::Format("{0:F1}", RuntimeTool::ConvertPointNum(user.brainValue.brain_value(), 1)));
}
