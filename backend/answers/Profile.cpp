// The user's own data: profile, phone number, address, gallery, and what others see of it.
#include <algorithm>
#include <set>

#include "backend/Friends.h"
#include "backend/Loop.h"
#include "backend/MessageAnswers.h"
#include "engine/services/Files.h"

namespace backend {
namespace {
// Shows and changes a user's profile, phone number, address, likes and pictures, and removes the
// account. Whole profiles are built by Seen, which adds to the saved data what depends on who is
// looking, such as likes and reports. Changes read the UserInfo, alter the copy and save it back.
// Where a picture may have lost its last use, DropPictures runs after the save, because it decides
// by what the accounts show at that moment.
void PrepareLikes(Store& store) {
  store.Run(
      "CREATE TABLE IF NOT EXISTS likes (user INTEGER, liked INTEGER, PRIMARY KEY (user, liked))"
      " WITHOUT ROWID");
}

// The name under which a report is saved and found again: type 2 and number 17 give 2.17.
// TakeTipOff and Seen must build it alike.
std::string NameOf(wire::ReportTypeEnum type, int reported) {
  return std::to_string(type) + "." + std::to_string(reported);
}

// The whole page of somebody, perhaps of the user.
wire::UserInfo Seen(Call& call, int64_t user) {
  wire::UserInfo info = Friends(call.server).Profile(call.user, user);
  // The marks are set on this copy only and say whether the viewer has reported the picture, so
  // two viewers can see different marks.
  for (wire::GalleryImage& image : *info.mutable_images())
    image.set_is_report(
        call.Load<wire::Report_C2S>(NameOf(wire::REPORT_TYPE_IMAGE, image.image_id()))
            .has_record_id());
  PrepareLikes(call.server.store);
  // One query serves both the count and the question whether the viewer is among them. The primary
  // key allows one row for each pair, so the rows are people and not clicks.
  const auto likes = call.server.store.Run("SELECT user FROM likes WHERE liked = ?", {user});
  info.set_like_count(static_cast<int>(likes.size()));
  info.set_liked(std::ranges::any_of(
      likes, [&](const auto& row) { return std::get<int64_t>(row[0]) == call.user; }));
  // The last games, the newest first.
  constexpr int kGames = 4, kDays = 60;
  const auto plays = call.server.world.PlaysOf(user, World::Today() - kDays, World::Today());
  auto& games = *info.mutable_recently_train_game_ids();
  // Walks from the latest play back and takes each game once: plays of 7, 8, 8, 9, 7 give 7, 9, 8.
  // It stops at four games, or earlier when the days hold fewer.
  for (auto play = plays.rbegin(); play != plays.rend() && games.size() < kGames; ++play)
    if (std::ranges::find(games, play->game) == games.end()) games.Add(play->game);
  call.Complete(info);
  return info;
}

wire::GetUserInfo_S2C GetUserInfo(Call& call, const wire::GetUserInfo_C2S&) {
  wire::GetUserInfo_S2C reply;
  *reply.mutable_user_info() = Seen(call, call.user);
  return reply;
}

wire::GetOtherUserInfo_S2C GetOtherUserInfo(Call& call, const wire::GetOtherUserInfo_C2S& request) {
  // Either of the two ids may lead to the account.
  const int64_t other = call.server.accounts.FindUser(request.user_id(), request.display_id());
  if (!other) throw Refusal{wire::ERROR_USER_UN_REGISTER};
  wire::GetOtherUserInfo_S2C reply;
  *reply.mutable_user_info() = Seen(call, other);
  return reply;
}

// ---- Likes

void Like(Call& call, const std::string& userId, bool isLiked) {
  const int64_t other = call.server.accounts.FindUser(userId, "");
  if (!other) throw Refusal{wire::ERROR_PARAM};
  PrepareLikes(call.server.store);
  // Both statements take the same two values in the same order. A second like is ignored and
  // taking back a like that is not there deletes nothing, so repeating a request does no harm.
  call.server.store.Run(isLiked ? "INSERT OR IGNORE INTO likes VALUES (?, ?)"
                                : "DELETE FROM likes WHERE user = ? AND liked = ?",
                        {call.user, other});
}

wire::RequestUserLike_S2C LikeUser(Call& call, const wire::RequestUserLike_C2S& request) {
  Like(call, request.user_id(), true);
  wire::RequestUserLike_S2C reply;
  reply.set_result(true);
  return reply;
}

wire::RequestUserUnLike_S2C UnlikeUser(Call& call, const wire::RequestUserUnLike_C2S& request) {
  Like(call, request.user_id(), false);
  wire::RequestUserUnLike_S2C reply;
  reply.set_result(true);
  return reply;
}

void TakeTipOff(Call& call, const wire::Report_C2S& request) {
  // The whole request is kept, since Seen asks only whether a record_id is there.
  call.Save(request, NameOf(request.type(), request.record_id()));
  call.SendSuccess(wire::REPORT_C2S);
}

// An uploaded picture goes with the last that showed it.
void DropPictures(Server& server, const std::vector<std::string>& urls) {
  std::set<std::string> shown;
  for (const int64_t user : server.accounts.All()) {
    const wire::UserInfo info = server.accounts.Info(user);
    shown.insert(info.head_img_url());
    for (const auto& image : info.images()) shown.insert(image.url());
  }
  constexpr std::string_view kUploads = "/storage/ryka/upload_file/";
  for (const std::string& url : urls) {
    const size_t at = url.find(kUploads);
    // An address without the upload folder in it is no uploaded file and is left alone.
    if (at == std::string::npos || shown.contains(url)) continue;
    // The slash in front is dropped, so that the path is relative to the server's folder. When
    // Join gives nothing, nothing is deleted.
    if (const auto file = engine::Files::Join(server.folder, url.substr(at + 1)))
      engine::Files::Delete(*file);
  }
}

// Only what is set changes. The app hears of it by a fresh record.
wire::ResetUserInfo_S2C ResetUserInfo(Call& call, const wire::ResetUserInfo_C2S& request) {
  wire::UserInfo info = call.server.accounts.Info(call.user);
  // Kept before it is overwritten, to be looked at after saving. If the face did not change, the
  // account still shows it and the file stays.
  const std::string face = info.head_img_url();
  // Being set is what counts, not being filled: an empty sign that is set clears the old one.
  if (request.has_head_url()) info.set_head_img_url(request.head_url());
  if (request.has_nickname()) info.set_nick(request.nickname());
  if (request.has_sex()) info.set_sex(request.sex());
  if (request.has_sign()) info.set_sign(request.sign());
  if (request.has_birthday()) info.set_birthday(request.birthday());
  if (request.has_job_id()) info.set_job(request.job_id());
  if (request.has_edu_id()) info.set_edu(request.edu_id());
  if (request.has_city()) info.set_city(request.city());
  if (request.has_train_notify()) info.set_train_notify(request.train_notify());
  call.server.accounts.SaveInfo(call.user, info);
  DropPictures(call.server, {face});
  wire::ResetUserInfo_S2C reply;
  reply.set_is_success(true);
  return reply;
}

void UserPosUpdate(Call& call, const wire::UserPosUpdate_C2S& request) {
  wire::UserInfo info = call.server.accounts.Info(call.user);
  // The position only fills a gap; a city that is already there is not replaced.
  if (!info.city().empty() || request.city().empty()) return;
  info.set_city(request.city());
  call.server.accounts.SaveInfo(call.user, info);
}

// Type 0 asks for a code, 1 binds the number, 2 takes it away.
void UpdatePhone(Call& call, const wire::UpdatePhone_C2S& request) {
  Accounts& accounts = call.server.accounts;
  wire::UpdatePhone_S2C reply;
  reply.set_phone(request.phone());
  reply.set_type(request.type());
  reply.set_is_success(false);
  if (!Accounts::IsPhone(request.phone())) {
    reply.set_code(wire::ERROR_PHONE_NUM);
  } else if (request.type() == 0) {
    // LastCode is read right after sending, so that the notice carries the code just made. This
    // branch returns with the notice and sends no UpdatePhone_S2C.
    accounts.SendCode(request.phone());
    wire::PhoneCode_S2C notice;
    notice.set_phone(request.phone());
    notice.set_code(accounts.LastCode());
    return call.Send(notice);
  } else if (!accounts.IsCode(request.phone(), request.code(), Accounts::Code::Use)) {
    reply.set_code(wire::ERROR_UPDATE_PHONE_CODE);
  } else if (request.type() == 2) {
    // Without the number nobody could log in again to an account that has nothing else.
    const wire::UserInfo info = accounts.Info(call.user);
    // The number must be the one this account has, and the account must be marked as able to do
    // without it.
    const bool isFree = info.phone() == request.phone() && info.un_bind();
    // SetPhone is not called at all when the number may not go.
    reply.set_is_success(isFree && accounts.SetPhone(call.user, ""));
    if (!isFree) reply.set_code(wire::ERROR_UPDATE_PHONE_UN_BIND);
  } else {
    // SetPhone can refuse, and that is reported as a number already bound.
    reply.set_is_success(accounts.SetPhone(call.user, request.phone()));
    if (!reply.is_success()) reply.set_code(wire::ERROR_UPDATE_PHONE_IS_BIND);
  }
  call.Send(reply);
}

wire::GuestBindPhone_S2C GuestBindPhone(Call& call, const wire::GuestBindPhone_C2S& request) {
  Accounts& accounts = call.server.accounts;
  wire::GuestBindPhone_S2C reply;
  reply.set_is_success(false);
  // The password is checked first, so that a bad one does not use up the code. The order goes on
  // like that: the password is set only once the number has been taken, and a failure leaves the
  // old one.
  if (!Accounts::IsPassword(request.password())) {
    // The texts for a bad password and for a wrong code are the same ids that logging in uses.
    reply.set_error_msg("150500140");
  } else if (!accounts.IsCode(request.phone(), request.code(), Accounts::Code::Use)) {
    reply.set_error_msg("100100038");
  } else if (!accounts.SetPhone(call.user, request.phone())) {
    reply.set_error_msg("900405066");
  } else {
    accounts.SetPassword(call.user, request.password());
    reply.set_is_success(true);
  }
  return reply;
}

wire::RequestAddressDetail_S2C GetAddress(Call& call, const wire::RequestAddressDetail_C2S&) {
  wire::RequestAddressDetail_S2C reply;
  *reply.mutable_address() = call.Load<wire::Address>();
  // An address counts as missing when it has no receiver, the same test that Redeem makes before
  // giving a prize.
  if (reply.address().receiver().empty()) throw Refusal{wire::ERROR_ADDRESS_NULL};
  return reply;
}

wire::ResetAddress_S2C SetAddress(Call& call, const wire::ResetAddress_C2S& request) {
  // Replaces the whole address; fields left out of the request are not kept from the old one.
  call.Save(request.address());
  wire::ResetAddress_S2C reply;
  reply.set_result(true);
  return reply;
}

wire::RequestGallery_S2C GetGallery(Call& call, const wire::RequestGallery_C2S& request) {
  const int64_t owner = call.server.accounts.FindUser(request.user_id(), "");
  wire::RequestGallery_S2C reply;
  reply.set_user_id(request.user_id());
  *reply.mutable_images() = Seen(call, owner ? owner : call.user).images();
  return reply;
}

wire::AddGalleryImage_S2C AddPictures(Call& call, const wire::AddGalleryImage_C2S& request) {
  wire::UserInfo info = call.server.accounts.Info(call.user);
  Store& store = call.server.store;
  // A report names nothing but the number, so no two pictures ever have the same.
  store.Run("CREATE TABLE IF NOT EXISTS pictures (id INTEGER PRIMARY KEY AUTOINCREMENT)");
  wire::AddGalleryImage_S2C reply;
  for (const std::string& url : request.img_urls()) {
    wire::GalleryImage& image = *reply.add_images();
    // The row holds nothing but its number, which the insert returns at once. AUTOINCREMENT keeps
    // the number of a deleted row from being given again.
    const auto rows = store.Run("INSERT INTO pictures DEFAULT VALUES RETURNING id");
    image.set_image_id(static_cast<int>(std::get<int64_t>(rows[0][0])));
    image.set_url(url);
    image.set_review_status(wire::IMAGE_REVIEW_WAITING);
    image.set_is_report(false);
    *info.add_images() = image;
  }
  // Saved once after the loop, and before the timer is set, which reads the pictures from the
  // account.
  call.server.accounts.SaveInfo(call.user, info);
  constexpr double kReview = 60;
  // The user's number is copied because the call may be over by then.
  call.server.loop.After(kReview, [&server = call.server, user = call.user] {
    // Read again and not captured, so that changes made to the profile in the meantime are not
    // overwritten.
    wire::UserInfo reviewed = server.accounts.Info(user);
    for (auto& image : *reviewed.mutable_images())
      image.set_review_status(wire::IMAGE_REVIEW_SUCCESS);
    server.accounts.SaveInfo(user, reviewed);
  });
  reply.set_result(true);
  return reply;
}

// ---- Other accounts, and the end of this one

wire::RequestUserBind_S2C BindAccount(Call& call, const wire::RequestUserBind_C2S& request) {
  Accounts& accounts = call.server.accounts;
  const int64_t owner = accounts.FindMessenger(request.uid(), request.bind_type());
  wire::RequestUserBind_S2C reply;
  reply.set_bind_type(request.bind_type());
  // Free or already linked to this user is fine, so binding twice succeeds. One that belongs to
  // somebody else is refused and nothing is changed.
  reply.set_is_success(!owner || owner == call.user);
  if (reply.is_success())
    accounts.LinkMessenger(call.user, request.uid(), request.bind_type());
  else
    reply.set_code(request.bind_type() == wire::USER_QQ_BIND ? wire::ERROR_USER_QQ_BIND_ERROR
                                                             : wire::ERROR_USER_WX_BIND_ERROR);
  return reply;
}

void DeleteAccount(Call& call, const wire::RequestDeleteSelf_C2S&) {
  const wire::UserInfo info = call.server.accounts.Info(call.user);
  // The addresses are collected while the account still exists. It is removed before DropPictures
  // runs, so its own use of them no longer counts, and a picture that another account shows stays.
  std::vector<std::string> pictures{info.head_img_url()};
  for (const auto& image : info.images()) pictures.push_back(image.url());
  call.server.accounts.Remove(call.user);
  DropPictures(call.server, pictures);
  call.SendSuccess(wire::REQUEST_DELETE_SELF_C2S);
}

wire::DeleteGalleryImage_S2C DeletePicture(Call& call,
                                           const wire::DeleteGalleryImage_C2S& request) {
  wire::UserInfo info = call.server.accounts.Info(call.user);
  auto& images = *info.mutable_images();
  const auto found = std::ranges::find(images, request.image_id(), &wire::GalleryImage::image_id);
  wire::DeleteGalleryImage_S2C reply;
  reply.set_image_id(request.image_id());
  reply.set_result(found != images.end());
  // An unknown number is refused before anything is saved or deleted.
  if (found == images.end()) {
    reply.set_code(wire::ERROR_PARAM);
    return reply;
  }
  // Copied before the erase, since found no longer points to this picture afterwards.
  const std::string url = found->url();
  images.erase(found);
  call.server.accounts.SaveInfo(call.user, info);
  // Comes after the save, so the gallery no longer shows the picture; if it is also somebody's
  // face, the file stays.
  DropPictures(call.server, {url});
  return reply;
}

const MessageAnswers profileAnswers{GetUserInfo, GetOtherUserInfo, ResetUserInfo, UserPosUpdate,
                                    UpdatePhone, GuestBindPhone,   GetAddress,    SetAddress,
                                    GetGallery,  AddPictures,      DeletePicture, LikeUser,
                                    UnlikeUser,  TakeTipOff,       BindAccount,   DeleteAccount};
}  // namespace
}  // namespace backend
