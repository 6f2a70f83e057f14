// Invitations: everybody has a code, and another's code can be used once. That brings points to
// both, which buy a prize. Whoever shares an invitation is followed by an animal a little later.
#include <algorithm>

#include "backend/Friends.h"
#include "backend/Loop.h"
#include "backend/Match.h"
#include "backend/MessageAnswers.h"
#include "backend/WebAnswers.h"
#include "engine/Clock.h"
#include "net/protocol/content.pb.h"

namespace backend {
namespace {
// Makes invitation codes from user numbers and turns them back, and keeps who invited whom and who
// took a prize. UseCode writes the row that joins a guest to a host, and Shared lets one be
// written later by the loop. The balance is stored nowhere as a whole: PointsOf works it out from
// the rows and from the points that came with messages, so a new row is all it takes to pay or to
// charge. The tables are reached through WithInvitations, which creates them first.
constexpr int kPoints = 50, kPrice = 200, kPrize = 1;

// ---- Codes: a user's number in 30 bits, stirred so that neighbours look different

constexpr std::string_view kSigns = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
// Six signs of 5 bits make the 30 bits of the mask. kStir must be odd, since only an odd factor
// can be undone by multiplying when the product wraps.
constexpr uint32_t kMask = (1u << 30) - 1, kStir = 0x2545F491;

// So that kStir times it is 1; each step doubles the bits that are right.
constexpr uint32_t Unstir() {
  // 1 is right in at least the lowest bit because kStir is odd. Five doublings take that from 1 to
  // 2, 4, 8, 16 and 32 bits, the whole word.
  uint32_t inverse = 1;
  for (int i = 0; i < 5; ++i) inverse *= 2 - kStir * inverse;
  return inverse;
}

std::string CodeOf(int64_t user) {
  // The product wraps at 32 bits and the mask keeps the lower 30. User 1 gives kStir itself, whose
  // groups of 5 bits from the lowest up are 17, 4, 29, 11, 20 and 18: the code TE7MWU.
  uint32_t bits = static_cast<uint32_t>(user) * kStir & kMask;
  std::string code;
  for (int i = 0; i < 6; ++i, bits >>= 5) code += kSigns[bits & 31];
  return code;
}

// Undoes CodeOf and then looks the number up among the accounts, so a well-formed code of nobody
// also gives 0. Only numbers below 2^30 come back unchanged.
int64_t UserOf(Server& server, const std::string& code) {
  uint32_t bits = 0;
  if (code.size() != 6) return 0;
  for (size_t i = 0; i < code.size(); ++i) {
    // Small letters are taken as capitals. I, O, 0 and 1 are not among the signs, so a code with
    // one of them belongs to nobody.
    const size_t sign = kSigns.find(static_cast<char>(std::toupper(code[i])));
    if (sign == kSigns.npos) return 0;
    // The first sign holds the lowest bits, in the order in which CodeOf writes them.
    bits |= static_cast<uint32_t>(sign) << 5 * i;
  }
  return server.accounts.FindUser(std::to_string(bits * Unstir() & kMask), "");
}

// ---- What is kept

Store& WithInvitations(Server& server) {
  // With the guest as the primary key, a user can have one host at most, while a host can have
  // many guests. The table of prizes has no key, so the same prize can be taken again.
  server.store.Run(
      "CREATE TABLE IF NOT EXISTS invited (guest INTEGER PRIMARY KEY, host INTEGER, at INTEGER)");
  server.store.Run("CREATE TABLE IF NOT EXISTS redeemed (user INTEGER, sku INTEGER, at INTEGER)");
  return server.store;
}

// The newest first.
std::vector<wire::InvitePointsPeoplesData> GuestsOf(Server& server, int64_t user) {
  std::vector<wire::InvitePointsPeoplesData> guests;
  for (const auto& row : WithInvitations(server).Run(
           "SELECT guest, at FROM invited WHERE host = ? ORDER BY at DESC", {user})) {
    // Name, picture and sex come from the account at each call; the row holds only the number and
    // the time.
    const wire::UserInfo info = server.accounts.Info(std::get<int64_t>(row[0]));
    wire::InvitePointsPeoplesData& guest = guests.emplace_back();
    guest.set_name(info.nick());
    guest.set_points_value(kPoints);
    guest.set_head_img_url(info.head_img_url());
    guest.set_sex(info.sex());
    guest.set_time(std::get<int64_t>(row[1]));
  }
  return guests;
}

// Somebody with 50 points from messages, 3 guests, a host of their own and 1 prize taken has 50 +
// 50 * (3 + 1) - 200 = 50.
int PointsOf(Server& server, int64_t user) {
  const auto count = [&](const char* statement) {
    // COUNT gives a row even when nothing matches, so the first one can be read without a check.
    return static_cast<int>(
        std::get<int64_t>(WithInvitations(server).Run(statement, {user})[0][0]));
  };
  // What came with messages is kept where their gifts are taken.
  const int given = server.store.Load<wire::RequestInvitePointsDetails_S2C>(user).points_value();
  return given +
         kPoints * (count("SELECT COUNT(*) FROM invited WHERE host = ?") +
                    count("SELECT COUNT(*) FROM invited WHERE guest = ?")) -
         kPrice * count("SELECT COUNT(*) FROM redeemed WHERE user = ?");
}

// ---- Answers

WebReply CheckInvitationCode(Server& server, const WebRequest& request) {
  return UserOf(server, request["invitationCode"]) ? StatusReply(1, "invite.codeIsGood")
                                                   : StatusReply(0, "ERROR_INVITE_CODE_ERROR");
}
WebReply HasCode(Server&, const WebRequest&) { return StatusReply(0); }

void UseCode(Call& call, const wire::RequestGameInvitationCode_C2S& request) {
  const int64_t host = UserOf(call.server, request.invitation_code());
  if (!host) throw Refusal{wire::ERROR_INVITE_CODE_ERROR};
  // Without this a user could be both host and guest of one row and be paid twice for it.
  if (host == call.user) throw Refusal{wire::ERROR_INVITE_CODE_SELF};
  Store& store = WithInvitations(call.server);
  // Asked before inserting, so that a second code gets its own error code and does not run into
  // the primary key.
  if (!store.Run("SELECT 1 FROM invited WHERE guest = ?", {call.user}).empty())
    throw Refusal{wire::ERROR_INVITE_FINISH_BIND};
  // This one row pays both sides, because PointsOf counts it once for the host and once for the
  // guest.
  store.Run("INSERT INTO invited VALUES (?, ?, ?)", {call.user, host, engine::Clock::UnixMillis()});
  call.SendSuccess(wire::REQUEST_GAME_INVITATION_CODE_C2S);
}

wire::RequestInvitePointsDetails_S2C GetPoints(Call& call,
                                               const wire::RequestInvitePointsDetails_C2S&) {
  constexpr size_t kShown = 10;
  wire::RequestInvitePointsDetails_S2C reply;
  reply.set_points_value(PointsOf(call.server, call.user));
  reply.set_invitation_key(CodeOf(call.user));
  // The list comes newest first, so the ones shown are the latest ten; the points still count all
  // guests.
  for (const auto& guest : GuestsOf(call.server, call.user))
    if (static_cast<size_t>(reply.invite_data_size()) < kShown) *reply.add_invite_data() = guest;
  return reply;
}

wire::RequestInvitePointsPeoples_S2C GetGuests(Call& call,
                                               const wire::RequestInvitePointsPeoples_C2S& page) {
  const auto guests = GuestsOf(call.server, call.user);
  wire::RequestInvitePointsPeoples_S2C reply;
  reply.set_current_page(page.current_page());
  reply.set_limit(page.limit());
  reply.set_total_num(static_cast<int>(guests.size()));
  // Pages count from 1: page 2 with a limit of 10 starts at index 10, and with 13 guests it shows
  // 10 to 12. Page 0 would start below zero and is moved to the start.
  const int first = std::max(0, (page.current_page() - 1) * page.limit());
  for (int i = first; i < std::min(first + page.limit(), reply.total_num()); ++i)
    *reply.add_invite_data() = guests[static_cast<size_t>(i)];
  return reply;
}

wire::RequestPointsRedemption_S2C Redeem(Call& call,
                                         const wire::RequestPointsRedemption_C2S& request) {
  if (request.sku_id() != kPrize) throw Refusal{wire::ERROR_INVITE_GIFT_NOT_EXIST};
  // The address is the one SetAddress saves; without a receiver the prize could not be sent.
  if (call.Load<wire::Address>().receiver().empty()) throw Refusal{wire::ERROR_ADDRESS_NULL};
  // Checked before the row is written, so that a prize cannot push the balance below zero.
  if (PointsOf(call.server, call.user) < kPrice) throw Refusal{wire::ERROR_INVITE_GIFT_NOT_ENOUGH};
  WithInvitations(call.server)
      .Run("INSERT INTO redeemed VALUES (?, ?, ?)",
           {call.user, int64_t{request.sku_id()}, engine::Clock::UnixMillis()});
  wire::RequestPointsRedemption_S2C reply;
  // Worked out again after the insert, so 250 points come back as 50.
  reply.set_points_value(PointsOf(call.server, call.user));
  return reply;
}

wire::RequestPointsRedemptionList_S2C GetRedeemed(
    Call& call, const wire::RequestPointsRedemptionList_C2S& page) {
  const auto rows =
      WithInvitations(call.server)
          .Run("SELECT sku, at FROM redeemed WHERE user = ? ORDER BY at DESC", {call.user});
  wire::RequestPointsRedemptionList_S2C reply;
  reply.set_current_page(page.current_page());
  reply.set_limit(page.limit());
  // The number of all prizes taken, not of those on this page.
  reply.set_total_num(static_cast<int>(rows.size()));
  const int first = std::max(0, (page.current_page() - 1) * page.limit());
  for (int i = first; i < std::min(first + page.limit(), reply.total_num()); ++i) {
    auto& redeemed = *reply.add_points_redemption();
    redeemed.set_sku_id(static_cast<int>(std::get<int64_t>(rows[static_cast<size_t>(i)][0])));
    redeemed.set_time(std::get<int64_t>(rows[static_cast<size_t>(i)][1]));
  }
  return reply;
}

wire::ShareSuccess_S2C Shared(Call& call, const wire::ShareSuccess_C2S& request) {
  constexpr double kSoon = 60;
  if (request.component_name() == "ShareMatchGetMoreChanceTipNode")
    Match(call.server).Share(call.user);
  // The call may be over when this runs, so the host's number is copied and only the server is
  // held by reference.
  if (request.component_name() == "ShareInviteRewardsNode")
    call.server.loop.After(kSoon, [&server = call.server, host = call.user] {
      Store& store = WithInvitations(server);
      for (const int64_t guest : People::All()) {
        // Whoever already has a host is passed over. The first one without becomes the guest and
        // ends the search; when nobody is left, nothing happens.
        if (!store.Run("SELECT 1 FROM invited WHERE guest = ?", {guest}).empty()) continue;
        store.Run("INSERT INTO invited VALUES (?, ?, ?)",
                  {guest, host, engine::Clock::UnixMillis()});
        return;
      }
    });
  wire::ShareSuccess_S2C reply;
  reply.set_share_type(request.share_type());
  return reply;
}

// The application for a class: 1 hands it in, 2 asks for it.
wire::RequestJuvenileRecruitment_S2C Apply(Call& call,
                                           const wire::RequestJuvenileRecruitment_C2S& request) {
  wire::RequestJuvenileRecruitment_S2C reply;
  reply.set_opt_type(request.opt_type());
  reply.set_result(true);
  // With any type but 1 the saved application is returned, and info stays unset when none with a
  // name was saved.
  if (request.opt_type() == 1)
    call.Save(request.info());
  else if (const auto known = call.Load<wire::JuvenileRecruitment>(); !known.name().empty())
    *reply.mutable_info() = known;
  return reply;
}

const MessageAnswers inviteAnswers{UseCode,     GetPoints, GetGuests, Redeem,
                                   GetRedeemed, Shared,    Apply};
const WebAnswers pages{{"/quellan/user/validateInvitationCodeIsHave", HasCode},
                       {"/quellan/user/validateInvitationCode", CheckInvitationCode}};
}  // namespace
}  // namespace backend
