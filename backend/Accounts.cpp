/*
 * Keeps users in SQL tables and their profiles as stored messages, and settles whether a code,
 * password, token or messenger link belongs to a user. The lookups give 0 for nobody, the adding
 * methods make row and profile together, and `NewToken` hands out a token that `UserOf` turns back
 * into the user. The phone lives in the table and not in the profile, so `Info` joins the two and
 * `SaveInfo` leaves it out. Codes and reset allowances are held in memory and end with the
 * process.
 */
#include "backend/Accounts.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <random>
#include <stdexcept>

#include "backend/Days.h"
#include "backend/People.h"
#include "backend/World.h"
#include "engine/Clock.h"

namespace backend {
namespace {
constexpr int64_t kSecond = 1000;
// The app signs in with a token for seven days after its last use. Its end isn't written anew with
// each message.
constexpr int64_t kTokenLife = 8 * kDay, kBetweenUses = kDay / 24;
constexpr int64_t kFirstDisplayId = 10000000;

std::string Secret(size_t size) {
  std::string bytes(size, '\0');
  if (RAND_bytes(reinterpret_cast<uint8_t*>(bytes.data()), static_cast<int>(size)) != 1)
    throw std::runtime_error("no source of secrets");
  return bytes;
}

std::string Hex(const std::string& bytes) {
  std::string text;
  for (const char byte : bytes) {
    // The cast matters where char is signed: the byte 0xA7 would be negative, and its shift would
    // give an index below zero. With it the byte becomes "a7".
    text += "0123456789abcdef"[static_cast<uint8_t>(byte) >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

std::string Digest(const std::string& text) {
  std::string bytes(32, '\0');
  EVP_Digest(text.data(), text.size(), reinterpret_cast<uint8_t*>(bytes.data()), nullptr,
             EVP_sha256(), nullptr);
  return Hex(bytes);
}

std::string HashPassword(const std::string& password, const std::string& salt) {
  std::string hash(32, '\0');
  // These costs aren't stored beside the hash, so changing them makes the passwords already saved
  // stop matching. The 0 leaves the memory limit at the library's default.
  if (EVP_PBE_scrypt(password.data(), password.size(),
                     reinterpret_cast<const uint8_t*>(salt.data()), salt.size(), 16384, 8, 1, 0,
                     reinterpret_cast<uint8_t*>(hash.data()), hash.size()) != 1)
    throw std::runtime_error("cannot hash a password");
  return Hex(hash);
}

std::string AgeOn(int day, int64_t birthday) {
  if (birthday == 0) return "";
  using namespace std::chrono;
  const year_month_day born{sys_days{days{DayOfDate(birthday)}}}, today{sys_days{days{day}}};
  const int years = static_cast<int>(today.year()) - static_cast<int>(born.year());
  // Takes a year off until the birthday has come round: born on 20 May 2000, on 19 May 2024 that
  // is 24 - 1 = 23. A birthday still ahead would give a negative age and is held at 0.
  const bool isBefore = today.month() / today.day() < born.month() / born.day();
  return std::to_string(std::max(0, years - isBefore));
}
}  // namespace

Accounts::Accounts(Store& store, std::optional<uint64_t> seed, Sent sent)
    : store_(store), sent_(std::move(sent)) {
  if (seed) drawSeeded_ = std::mt19937_64(*seed);
  // AUTOINCREMENT keeps a removed user's number from being given out again, and numbers begin at
  // 1, which leaves 0 free for nobody. UNIQUE still allows many rows with a NULL phone.
  store_.Run(
      "CREATE TABLE IF NOT EXISTS users (id INTEGER PRIMARY KEY AUTOINCREMENT, phone TEXT UNIQUE,"
      " machine TEXT, salt TEXT, password TEXT)");
  store_.Run(
      "CREATE TABLE IF NOT EXISTS bindings (uid TEXT, type INTEGER, user INTEGER,"
      " PRIMARY KEY (uid, type)) WITHOUT ROWID");
  store_.Run(
      "CREATE TABLE IF NOT EXISTS tokens (digest TEXT PRIMARY KEY, user INTEGER, until INTEGER)"
      " WITHOUT ROWID");
  store_.Run(
      "CREATE TABLE IF NOT EXISTS replaced (digest TEXT PRIMARY KEY, until INTEGER)"
      " WITHOUT ROWID");
}

bool Accounts::IsPhone(const std::string& text) {
  return text.size() == 11 && text[0] == '1' &&
         std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}

bool Accounts::IsPassword(const std::string& text) {
  return !text.empty() && text.size() <= 200 &&
         std::ranges::all_of(text, [](char c) { return c > ' ' && c < 127; });
}

void Accounts::SendCode(const std::string& phone) {
  uint64_t number = 0;
  if (drawSeeded_)
    number = drawSeeded_();
  else
    for (const char byte : Secret(7)) number = number << 8 | static_cast<uint8_t>(byte);
  // Gives six digits without a leading zero, 100000 to 999999; a draw of 900001 becomes 100001.
  // The seven random bytes above fill 56 bits, so the shifts lose nothing.
  lastCode_ = std::to_string(100000 + number % 900000);
  // Takes the place of the phone's earlier code and starts with no wrong guesses. It is stored
  // first, so it already counts when `sent_` passes it on.
  codes_[phone] = {lastCode_, engine::Clock::UnixMillis() + 600 * kSecond};
  if (sent_) sent_(phone, lastCode_);
}

bool Accounts::IsCode(const std::string& phone, const std::string& code, Code then) {
  const auto found = codes_.find(phone);
  if (found == codes_.end()) return false;
  const bool isLate = engine::Clock::UnixMillis() > found->second.until;
  const bool isRight = !isLate && found->second.code == code;
  // A late code is dropped without counting a guess, and a right one stays under `Code::Keep` so
  // that it can be asked for again. The fifth wrong guess removes the code, after which even the
  // right one fails.
  if (isLate || (isRight && then == Code::Use) || (!isRight && ++found->second.guesses >= 5))
    codes_.erase(found);
  return isRight;
}

std::string Accounts::AllowReset(const std::string& phone) {
  return allowances_[phone] = Hex(Secret(16));
}

bool Accounts::MayReset(const std::string& phone, const std::string& allowance) {
  const auto found = allowances_.find(phone);
  if (found == allowances_.end() || found->second != allowance) return false;
  allowances_.erase(found);
  // The code goes too, since it may have been checked with `Code::Keep` and would otherwise still
  // work after the reset.
  codes_.erase(phone);
  return true;
}

// `where` becomes part of the SQL text, so it must be fixed text from this class. What comes from
// outside goes in through `value`, which is bound to the question mark.
int64_t Accounts::FindOne(const std::string& where, const Store::Value& value) {
  const auto rows = store_.Run("SELECT id FROM users WHERE " + where + " LIMIT 1", {value});
  return rows.empty() ? 0 : std::get<int64_t>(rows[0][0]);
}

int64_t Accounts::FindPhone(const std::string& phone) { return FindOne("phone = ?", phone); }

int64_t Accounts::FindVisitor(const std::string& machine) {
  // A visitor who binds a phone is no longer found by the machine, and `AddVisitor` can then make
  // another account for it. Unbinding puts the NULL back.
  return FindOne("phone IS NULL AND machine = ?", machine);
}

int64_t Accounts::AddWithPhone(const std::string& phone) {
  return Add(phone, nullptr, wire::PHONE);
}

int64_t Accounts::AddVisitor(const std::string& machine) {
  return Add(nullptr, machine, wire::GUEST);
}

int64_t Accounts::FindMessenger(const std::string& uid, wire::UserBindType type) {
  const auto owners =
      store_.Run("SELECT user FROM bindings WHERE uid = ? AND type = ?", {uid, int64_t{type}});
  return owners.empty() ? 0 : std::get<int64_t>(owners[0][0]);
}

int64_t Accounts::AddWithMessenger(const std::string& uid, wire::UserBindType type) {
  const int64_t user = Add(nullptr, nullptr, type == wire::USER_QQ_BIND ? wire::QQ : wire::WX);
  LinkMessenger(user, uid, type);
  return user;
}

void Accounts::LinkMessenger(int64_t user, const std::string& uid, wire::UserBindType type) {
  store_.Run("INSERT OR REPLACE INTO bindings VALUES (?, ?, ?)", {uid, int64_t{type}, user});
  wire::UserInfo info = Info(user);
  info.set_is_bind_type(static_cast<wire::UserBindType>(info.is_bind_type() | type));
  info.set_un_bind(true);  // there is another way in than the phone
  SaveInfo(user, info);
}

int64_t Accounts::Add(const Store::Value& phone, const Store::Value& machine,
                      wire::LoginChannelEnum channel) {
  store_.Run("INSERT INTO users (phone, machine) VALUES (?, ?)", {phone, machine});
  const int64_t user = std::get<int64_t>(store_.Run("SELECT last_insert_rowid()")[0][0]);
  wire::UserInfo info;
  info.set_nick("Tessel" + std::to_string(user));
  info.set_sex(wire::DEFAULT);
  info.set_login_channel_enum(channel);
  info.set_create_time(engine::Clock::UnixMillis());
  SaveInfo(user, info);
  return user;
}

bool Accounts::SetPhone(int64_t user, const std::string& phone) {
  const int64_t owner = phone.empty() ? 0 : FindPhone(phone);
  if (owner && owner != user) return false;
  // An empty phone is written as NULL: a second empty text would break UNIQUE, and `FindVisitor`
  // looks for NULL.
  store_.Run("UPDATE users SET phone = ? WHERE id = ?",
             {phone.empty() ? Store::Value(nullptr) : Store::Value(phone), user});
  return true;
}

void Accounts::SetPassword(int64_t user, const std::string& password) {
  const std::string salt = Hex(Secret(16));
  store_.Run("UPDATE users SET salt = ?, password = ? WHERE id = ?",
             {salt, HashPassword(password, salt), user});
}

bool Accounts::IsPasswordOf(int64_t user, const std::string& password) {
  const auto rows = store_.Run("SELECT salt, password FROM users WHERE id = ?", {user});
  if (rows.empty() || !std::get_if<std::string>(&rows[0][1])) return false;
  return HashPassword(password, std::get<std::string>(rows[0][0])) ==
         std::get<std::string>(rows[0][1]);
}

std::string Accounts::NewToken(int64_t user) {
  const int64_t now = engine::Clock::UnixMillis();
  const std::string token = Hex(Secret(16));
  // The order matters: expired rows go first so that they aren't carried over into `replaced`, and
  // the old tokens move before the new one is stored, or it would be replaced at once.
  for (const std::string table : {"tokens", "replaced"})
    store_.Run("DELETE FROM " + table + " WHERE until < ?", {now});
  ReplaceTokens(user);
  store_.Run("INSERT INTO tokens VALUES (?, ?, ?)", {Digest(token), user, now + kTokenLife});
  return token;
}

int64_t Accounts::UserOf(const std::string& token) {
  const std::string digest = Digest(token);
  const int64_t now = engine::Clock::UnixMillis(), until = now + kTokenLife;
  const auto rows =
      store_.Run("SELECT user, until FROM tokens WHERE digest = ? AND until >= ?", {digest, now});
  if (rows.empty()) return 0;
  // The end moves on when it lags by more than an hour. A token used again after 30 minutes causes
  // no write; after 61 minutes it gets a full `kTokenLife` from now.
  if (std::get<int64_t>(rows[0][1]) < until - kBetweenUses)
    store_.Run("UPDATE tokens SET until = ? WHERE digest = ?", {until, digest});
  return std::get<int64_t>(rows[0][0]);
}

void Accounts::ReplaceTokens(int64_t user) {
  // `until` is copied along so that `NewToken` can clear these rows once the token would have
  // ended anyway.
  store_.Run("INSERT INTO replaced SELECT digest, until FROM tokens WHERE user = ?", {user});
  store_.Run("DELETE FROM tokens WHERE user = ?", {user});
}

bool Accounts::IsReplaced(const std::string& token) {
  return !store_.Run("SELECT 1 FROM replaced WHERE digest = ?", {Digest(token)}).empty();
}

void Accounts::Remove(int64_t user) {
  store_.Forget(user);
  store_.Run("DELETE FROM users WHERE id = ?", {user});
}

wire::UserInfo Accounts::Info(int64_t user) {
  auto info = People::Has(user) ? People::Info(user, heads) : store_.Load<wire::UserInfo>(user);
  const auto rows = store_.Run("SELECT phone, password FROM users WHERE id = ?", {user});
  info.set_user_id(std::to_string(user));
  info.set_display_user_id(std::to_string(kFirstDisplayId + user));
  info.set_age(AgeOn(World::Today(), info.birthday()));
  if (!rows.empty()) {
    if (const auto* phone = std::get_if<std::string>(&rows[0][0])) {
      info.set_phone(*phone);
      // A visitor's machine doesn't lead to an account with a number.
      if (info.login_channel_enum() == wire::GUEST) info.set_login_channel_enum(wire::PHONE);
    }
    info.set_is_set_password(std::holds_alternative<std::string>(rows[0][1]));
  }
  return info;
}

void Accounts::SaveInfo(int64_t user, const wire::UserInfo& info) {
  wire::UserInfo kept = info;
  // The phone column is the one source. A copy kept here would still come back from `Info` after
  // the number was unbound.
  kept.clear_phone();
  store_.Save(user, kept);
}

int64_t Accounts::FindUser(const std::string& userId, const std::string& displayId) {
  const std::string& text = userId.empty() ? displayId : userId;
  int64_t number = 0;
  const auto end = text.data() + text.size();
  // Text that isn't a number to its end, such as "12a", is nobody. One too large for 64 bits
  // leaves `number` at 0.
  if (std::from_chars(text.data(), end, number).ptr != end) return 0;
  if (userId.empty()) number -= kFirstDisplayId;
  return People::Has(number) ? number : FindOne("id = ?", number);
}

std::vector<int64_t> Accounts::All() {
  std::vector<int64_t> users;
  for (const auto& row : store_.Run("SELECT id FROM users ORDER BY id"))
    users.push_back(std::get<int64_t>(row[0]));
  return users;
}

}  // namespace backend
