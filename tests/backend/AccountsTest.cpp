/*
 * Tests accounts from the outside: logins, codes and passwords go over HTTP as the app would send
 * them, while user data is asked for over the socket. The usual path is to get a code, log in with
 * it, take the token from the reply and ask with that token for the user's id. Comparing ids shows
 * whether two logins led to the same user. Time passes through Frame, so days and expiry times
 * take no real waiting, and a restart keeps the data folder.
 */
#include "backend/Store.h"
#include "tests/backend/BackendFixture.h"

namespace {
const std::string kPhone = "13800000000", kUser = "/quellan/user/";

class AccountsTest : public BackendFixture {
 protected:
  // The code is read from the server in this process, right after the request that made it. A
  // later request replaces what LastCode returns.
  std::string NewCode(const std::string& phone = kPhone) {
    EXPECT_EQ(Message(Post(kUser + "sendCode", {{"mobile", phone}})), "150500510");
    return server->LastCode();
  }
  // Type 4 with a code and a password registers the phone; with a password alone it logs in. A
  // refusal gives an empty token.
  std::string Register(const std::string& password) {
    return Token(LogIn(
        4, {{"phoneNumber", kPhone}, {"verificationCode", NewCode()}, {"password", password}}));
  }
  // Opens a connection for each question, so it also works after a restart, when earlier
  // connections are gone.
  std::string UserId(const std::string& token) {
    return TestSocket(server->SocketPort())
        .Ask<wire::GetUserInfo_S2C>(token, wire::GetUserInfo_C2S())
        .user_info()
        .user_id();
  }
};

TEST_F(AccountsTest, WhoComesBackFindsWhatWasLeft) {
  const std::string token = Register("secret1"), visitor = Visitor();
  ASSERT_NE(token, "");
  const std::string user = UserId(token), guest = UserId(visitor);
  EXPECT_NE(user, guest);
  Post(kUser + "updateUserInfo", {{"token", token}, {"nickName", "小明"}, {"sex", "1"}});
  const std::string settings = server->Settings();

  Restart();
  EXPECT_EQ(server->Settings(), settings);  // or the app's sealed documents could not be opened
  // The same user by three ways: the old token, a code and the password.
  EXPECT_EQ(UserId(Token(LogIn(2, {{"token", token}}))), user);
  EXPECT_EQ(UserId(Token(LogIn(5, {{"phoneNumber", kPhone}, {"verificationCode", NewCode()}}))),
            user);
  const std::string again = Token(LogIn(4, {{"phoneNumber", kPhone}, {"password", "secret1"}}));
  EXPECT_EQ(UserId(again), user);
  // LogIn fills in the same machine code unless told otherwise, and a visitor is known by it.
  // Another code gives another guest.
  EXPECT_EQ(UserId(Visitor()), guest);
  EXPECT_NE(UserId(Token(LogIn(3, {{"machineCode", "another"}}))), guest);

  TestSocket socket(server->SocketPort());
  const auto info = socket.Ask<wire::GetUserInfo_S2C>(again, wire::GetUserInfo_C2S()).user_info();
  EXPECT_EQ(info.nick(), "小明");
  EXPECT_EQ(info.sex(), wire::FEMALE);
  EXPECT_EQ(info.phone(), kPhone);
  EXPECT_TRUE(info.is_set_password());

  constexpr double kDay = 24 * 3600;
  // Asking once a day keeps the token good for nine days, though nobody logs in. The same nine
  // days in one step, without a question in between, end it.
  for (int day = 0; day < 9; ++day) {
    Frame(kDay);
    EXPECT_EQ(UserId(again), user) << "after " << day + 1 << " days without a login";
  }
  Frame(9 * kDay);  // nobody was here for nine days
  EXPECT_EQ(Message(LogIn(2, {{"token", again}})), "ERROR_TOKEN");
}

TEST_F(AccountsTest, ARegistrationThatFailsHalfwayLeavesNothing) {
  // A second connection to the server's own database. The trigger makes the writing of the token
  // fail, and nothing of the user may remain from the same registration. Once it is dropped, the
  // same phone can register.
  backend::Store store(folder + "/backend/state.sqlite");
  store.Run(
      "CREATE TRIGGER full BEFORE INSERT ON tokens BEGIN SELECT RAISE(ABORT, 'disk full'); END");
  EXPECT_EQ(Register("secret1"), "");
  EXPECT_TRUE(store.Run("SELECT * FROM users").empty());
  EXPECT_TRUE(store.Run("SELECT * FROM records").empty());
  store.Run("DROP TRIGGER full");
  EXPECT_NE(Register("secret1"), "");
}

TEST_F(AccountsTest, AMessengerLeadsToWhoeverIsLinkedWithIt) {
  // The id is put into the JSON as it is, so it must have no quotes or backslashes.
  const auto logIn = [this](const std::string& channel, const std::string& id) {
    return Token(
        LogIn(1, {{"loginChannel", channel}, {"userInfoJson", "{\"openid\":\"" + id + "\"}"}}));
  };
  const std::string token = Register("secret1"), user = UserId(token);
  wire::RequestUserBind_C2S link;
  link.set_uid("panda");
  link.set_bind_type(wire::USER_WX_BIND);
  EXPECT_TRUE(
      TestSocket(server->SocketPort()).Ask<wire::RequestUserBind_S2C>(token, link).is_success());
  EXPECT_EQ(UserId(logIn("wx", "panda")), user);
  // The id counts together with its channel: the same name at the other messenger is somebody
  // else, who is found again the next time.
  const std::string another = UserId(logIn("qq", "panda"));
  EXPECT_NE(another, user);
  EXPECT_EQ(UserId(logIn("qq", "panda")), another);
  // An empty id must not log anybody in.
  EXPECT_EQ(logIn("wx", ""), "");
}

TEST_F(AccountsTest, APictureGoesWithTheLastThatShowedIt) {
  const std::string token = Register("secret1"), visitor = Visitor();
  const auto show = [&](const std::string& whose, const std::string& url) {
    wire::ResetUserInfo_C2S face;
    face.set_head_url(url);
    TestSocket(server->SocketPort()).Ask<wire::ResetUserInfo_S2C>(whose, face);
  };
  // The host in the address isn't the server's; what ties it to the stored file is the path.
  const std::string path = "/storage/ryka/upload_file/head/face.jpg", url = "http://host" + path;
  Ask(path, {.method = "PUT", .body = "picture"});
  show(token, url);
  show(visitor, url);
  // One user has moved on, but the other still shows the picture, so it has to stay. It goes when
  // the second changes too.
  show(visitor, "http://host/another.jpg");
  EXPECT_EQ(Get(path).status, 200);
  show(token, "http://host/another.jpg");
  EXPECT_EQ(Get(path).status, 404);
}

TEST_F(AccountsTest, PicturesAreFoundWhenTheBackEndComesBackOnAnotherPort) {
  const std::string token = Register("secret1"), path = "/storage/ryka/upload_file/face.jpg";
  // Works out the address at each call, so after the move it has the new port.
  const auto here = [&] { return "http://127.0.0.1:" + std::to_string(server->WebPort()); };
  Ask(path, {.method = "PUT", .body = "picture"});
  wire::ResetUserInfo_C2S face;
  face.set_head_url(here() + path);
  wire::AddGalleryImage_C2S gallery;
  // The first two must come back unchanged: an address outside the storage path, and that path
  // with no file behind it. The third has a port of old, but a stored file's path, and must follow
  // the server.
  for (const char* url : {"http://127.0.0.1:1/mine.png", "/storage"}) gallery.add_img_urls(url);
  gallery.add_img_urls("http://127.0.0.1:8610" + path);  // as it was kept before
  TestSocket socket(server->SocketPort());
  socket.Ask<wire::ResetUserInfo_S2C>(token, face);
  socket.Ask<wire::AddGalleryImage_S2C>(token, gallery);

  // The port is noted while the server still runs. Another back end then takes it, so the new one
  // can't have it. Restart wouldn't do, as it asks for the old ports.
  const int taken = server->WebPort();
  server.reset();
  const backend::Backend somebodyElse(
      {.dataFolder = folder + "/else", .bundleFolder = bundles, .webPort = taken});
  server = std::make_unique<backend::Backend>(
      backend::Backend::Options{.dataFolder = folder, .bundleFolder = bundles});
  const wire::UserInfo info = TestSocket(server->SocketPort())
                                  .Ask<wire::GetUserInfo_S2C>(token, wire::GetUserInfo_C2S())
                                  .user_info();
  EXPECT_EQ(info.head_img_url(), here() + path);
  ASSERT_EQ(info.images_size(), 3);
  EXPECT_EQ(info.images(0).url(), "http://127.0.0.1:1/mine.png");
  EXPECT_EQ(info.images(1).url(), "/storage");
  EXPECT_EQ(info.images(2).url(), here() + path);
}

TEST_F(AccountsTest, WhatIsWrongIsRefused) {
  Register("secret1");
  // A good code, so that the rows below that use it fail for something else: a password with a
  // space, a phone the code wasn't sent to, or a number one digit short.
  const std::string code = NewCode();
  const struct {
    int type;
    Fields members;
    const char* message;
  } cases[] = {
      {2, {{"token", "0123456789abcdef"}}, "ERROR_TOKEN"},
      {4, {{"phoneNumber", kPhone}, {"password", "secret2"}}, "100200016"},
      {4, {{"phoneNumber", "13900000000"}, {"password", "secret1"}}, "100200016"},
      {4, {{"phoneNumber", kPhone}, {"verificationCode", code}, {"password", "a b"}}, "150500140"},
      {5, {{"phoneNumber", kPhone}, {"verificationCode", "000000"}}, "100100038"},
      {5, {{"phoneNumber", "13900000000"}, {"verificationCode", code}}, "100100038"},
      {5, {{"phoneNumber", "1380000000"}, {"verificationCode", code}}, "100200017"},
      {9, {}, "ERROR_PARAM"},
  };
  for (const auto& each : cases) EXPECT_EQ(Message(LogIn(each.type, each.members)), each.message);
  // These aren't an encrypted login at all, and must give an ordinary refusal.
  EXPECT_EQ(Message(Post(kUser + "login", {{"data", "AAAA"}, {"param", "AAAA"}})), "ERROR_PARAM");
  // The same phone gets a code without this member, as NewCode shows. With it, a phone that is
  // already registered is refused.
  EXPECT_EQ(Message(Post(kUser + "sendCode", {{"mobile", kPhone}, {"verifyPhoneNum", "True"}})),
            "150500520");
}

TEST_F(AccountsTest, ACodeIsGoodOnceForTenMinutesAndFiveGuesses) {
  const auto logIn = [&](const std::string& code) {
    return Token(LogIn(5, {{"phoneNumber", kPhone}, {"verificationCode", code}})) != "";
  };
  std::string code = NewCode();
  // Four wrong guesses leave the fifth try to the right code, which is then used up.
  for (int i = 0; i < 4; ++i) EXPECT_FALSE(logIn("wrong"));
  EXPECT_TRUE(logIn(code));
  EXPECT_FALSE(logIn(code));
  code = NewCode();
  // The fifth wrong guess spends the code, so even the right one fails after it.
  for (int i = 0; i < 5; ++i) EXPECT_FALSE(logIn("wrong"));
  EXPECT_FALSE(logIn(code));
  code = NewCode();
  // One second more than ten minutes.
  Frame(601);
  EXPECT_FALSE(logIn(code));
}

TEST_F(AccountsTest, ANewPasswordNeedsTheCodeOfThatPhone) {
  const std::string token = Register("secret1");
  const std::string other = "13900000000";
  // Trades a code for the permission to set a password. The name with its quotes and colon is 12
  // characters long, and the 32 after it are the token; without one the result is empty.
  const auto allow = [&](const std::string& phone) {
    const Reply reply = Post(kUser + "verificationRegisterCode",
                             {{"mobile", phone}, {"verificationCode", NewCode(phone)}});
    const size_t at = reply.body.find("codeToken\":\"");
    return at == reply.body.npos ? "" : reply.body.substr(at + 12, 32);
  };
  // Always asks for the same phone, so a permission for another number has to fail, and so does a
  // login's token.
  const auto reset = [&](const std::string& allowance) {
    return Message(
        Post(kUser + "resetPassword",
             {{"phoneNumber", kPhone}, {"newPassword", "secret2"}, {"codeToken", allowance}}));
  };
  EXPECT_EQ(reset(""), "100100038");
  EXPECT_EQ(reset(allow(other)), "100100038");
  EXPECT_EQ(reset(token), "100100038");
  const std::string allowance = allow(kPhone);
  EXPECT_EQ(reset(allowance), "150500530");
  // The permission is good for one reset.
  EXPECT_EQ(reset(allowance), "100100038");
  EXPECT_EQ(Token(LogIn(4, {{"phoneNumber", kPhone}, {"password", "secret1"}})), "");
  // A new password also ends the logins made before it.
  EXPECT_EQ(Token(LogIn(2, {{"token", token}})), "");
  EXPECT_NE(Token(LogIn(4, {{"phoneNumber", kPhone}, {"password", "secret2"}})), "");
}

TEST_F(AccountsTest, AVisitorBindsAPhone) {
  const std::string visitor = Visitor(), user = UserId(visitor);
  TestSocket socket(server->SocketPort());
  wire::UpdatePhone_C2S ask;
  ask.set_phone(kPhone);
  // Here the code comes back over the socket itself, and is the one the server keeps.
  const auto notice = socket.Ask<wire::PhoneCode_S2C>(visitor, ask);
  EXPECT_EQ(notice.code(), server->LastCode());

  wire::GuestBindPhone_C2S bind;
  bind.set_phone(kPhone);
  bind.set_password("secret1");
  bind.set_code("wrong");
  // One wrong guess doesn't spend the code, which is used next.
  EXPECT_EQ(socket.Ask<wire::GuestBindPhone_S2C>(visitor, bind).error_msg(), "100100038");
  bind.set_code(notice.code());
  EXPECT_TRUE(socket.Ask<wire::GuestBindPhone_S2C>(visitor, bind).is_success());
  // Binding keeps the user: the phone now leads to the former visitor, not to a new account.
  EXPECT_EQ(UserId(Token(LogIn(4, {{"phoneNumber", kPhone}, {"password", "secret1"}}))), user);

  // The machine's next visitor is somebody new, and can't have the same number.
  const std::string next = Visitor();
  EXPECT_NE(UserId(next), user);
  // `ask` still has the phone from above, which now belongs to the first visitor.
  ask.set_type(1);
  ask.set_code(NewCode());
  TestSocket other(server->SocketPort());
  EXPECT_EQ(other.Ask<wire::UpdatePhone_S2C>(next, ask).code(), wire::ERROR_UPDATE_PHONE_IS_BIND);
}
}  // namespace
