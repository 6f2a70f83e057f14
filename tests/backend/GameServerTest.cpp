/*
 * Tests the socket half of the server: framing, tokens, saved changes, faults on request, pushes
 * and replaced logins. Most tests log in as a visitor, send requests on raw connections and
 * compare the replies in order, so a message that shouldn't have come shows up as a wrong reply.
 * One test adds a second answer to a message and expects the server not to start; the last one
 * ties a reading thread to the stepped clock.
 */
#include <arpa/inet.h>
#include <sys/socket.h>

#include <thread>

#include "backend/MessageAnswers.h"
#include "engine/Clock.h"
#include "engine/services/Jobs.h"
#include "engine/services/LocalLink.h"
#include "tests/backend/BackendFixture.h"

using backend::Trouble;

namespace {
const wire::GetUserInfo_C2S kWhoAmI;

// An answer that can't be written: its code is required, and there is no 0 among the codes.
wire::SystemError_S2C Unwritable(backend::Call&, const wire::OpenRoom_C2S&) { return {}; }
// Constructing the object is what registers the answer, for all servers in this program.
const backend::MessageAnswers table{Unwritable};

class GameServerTest : public BackendFixture {
 protected:
  void SetUp() override {
    BackendFixture::SetUp();
    token = Visitor();
  }
  std::string token;
};

// Which of the two would be heard is a matter of chance.
TEST(AnswersDeathTest, TwoAnswersToOneMessageAreRefusedAtTheStart) {
  // In this style the child runs the test program anew instead of going on from a fork, which
  // matters where threads may be running.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto start = [] {
    const backend::MessageAnswers again{Unwritable};
    try {
      backend::Backend server({});
    } catch (const std::exception& fault) {
      std::fputs(fault.what(), stderr);
      // Leaves at once, without destructors or exit handlers. If the server started after all,
      // start() would return and the expectation would fail.
      std::_Exit(1);
    }
  };
  EXPECT_EXIT(start(), testing::ExitedWithCode(1), "two answers to OPEN_ROOM_C2S");
}

TEST_F(GameServerTest, ChecksTheTokenOfEveryMessage) {
  TestSocket socket(server->SocketPort());
  EXPECT_EQ(socket.Ask<wire::GetUserInfo_S2C>(token, kWhoAmI).user_info().user_id(), "1");
  // A bad token costs the request but not the connection: the heartbeat below is still answered on
  // it.
  for (const char* wrong : {"", "wrong"})
    EXPECT_EQ(socket.Ask<wire::SystemError_S2C>(wrong, kWhoAmI).code(), wire::ERROR_TOKEN);
  socket.Send(token, wire::SystemHeart());
  EXPECT_EQ(socket.Read().proto_id(), wire::SYSTEM_HEART);
}

TEST_F(GameServerTest, ReadsFramesHoweverTheyArrive) {
  TestSocket socket(server->SocketPort());
  const std::string frame = TestSocket::Frame(token, kWhoAmI);
  // A frame begins with its length in four bytes, so four zeros are an empty frame. The last piece
  // ends after three bytes, inside the length itself.
  socket.Write(frame + std::string(4, '\0') + frame + frame.substr(0, 3));
  // Gives the server time to read the piece by itself; sent at once, the pieces could arrive as
  // one.
  std::this_thread::sleep_for(std::chrono::milliseconds(20));
  socket.Write(frame.substr(3, 9));
  std::this_thread::sleep_for(std::chrono::milliseconds(20));
  // The size is given because the literal contains zeros. It is a frame of two bytes that are no
  // valid message. Neither it nor the empty one is answered, which leaves four replies.
  socket.Write(frame.substr(12) + std::string("\0\0\0\2\xff\xff", 6) + frame);
  for (int i = 0; i < 4; ++i) EXPECT_EQ(socket.Read().proto_id(), wire::GET_USER_INFO_S2C) << i;

  // The answer that can't be written becomes a server error, and the connection goes on.
  EXPECT_EQ(socket.Ask<wire::SystemError_S2C>(token, wire::OpenRoom_C2S()).code(),
            wire::ERROR_SERVER);
  EXPECT_EQ(socket.Ask<wire::GetUserInfo_S2C>(token, kWhoAmI).user_info().user_id(), "1");

  // Read as a length, the first four bytes "GET " are about 1.2 billion, and the server hangs up
  // instead of waiting for that much.
  socket.Write("GET / HTTP/1.1\r\n");
  EXPECT_TRUE(socket.HasEnded());
}

TEST_F(GameServerTest, KeepsWhatAUserChanges) {
  {
    TestSocket socket(server->SocketPort());
    wire::ChangeTrainingReminder_C2S reminder;
    reminder.add_days(3);
    reminder.set_time("07:15");
    reminder.set_is_reminder(true);
    EXPECT_TRUE(socket.Ask<wire::ChangeTrainingReminder_S2C>(token, reminder).is_success());
    wire::ResetUserInfo_C2S profile;
    profile.set_sign("Hello");
    EXPECT_TRUE(socket.Ask<wire::ResetUserInfo_S2C>(token, profile).is_success());
    wire::NoviceGuideFinish_C2S guide;
    guide.add_guid(wire::GUID_TRAINING);
    // Nothing is read for this one. The reply to the next request shows that it has been handled,
    // since it was sent earlier on the same connection, so the restart can't lose it.
    socket.Send(token, guide);
    const auto first = socket.Ask<wire::SignInfo_S2C>(token, wire::SignInfo_C2S());
    EXPECT_TRUE(first.today_first_start());
  }
  Restart();
  TestSocket socket(server->SocketPort());
  const auto reminder =
      socket.Ask<wire::GetTrainingReminder_S2C>(token, wire::GetTrainingReminder_C2S());
  EXPECT_EQ(reminder.time(), "07:15");
  EXPECT_EQ(reminder.days(0), 3);
  EXPECT_TRUE(reminder.is_reminder());
  EXPECT_EQ(socket.Ask<wire::GetUserInfo_S2C>(token, kWhoAmI).user_info().sign(), "Hello");
  wire::NoviceGuideIsPlay_C2S guides;
  guides.add_guid(wire::GUID_TRAINING);
  guides.add_guid(wire::GUID_GROW_UP);
  const auto played = socket.Ask<wire::NoviceGuideIsPlay_S2C>(token, guides);
  EXPECT_EQ(played.finish_play_guides(0), wire::GUID_TRAINING);
  EXPECT_EQ(played.un_play_guides(0), wire::GUID_GROW_UP);

  const wire::SignInfo_C2S sign;
  // The first start of the day was before the restart, and the server still knows it.
  EXPECT_FALSE(socket.Ask<wire::SignInfo_S2C>(token, sign).today_first_start());
  Frame(24 * 3600);
  EXPECT_TRUE(socket.Ask<wire::SignInfo_S2C>(token, sign).today_first_start());
}

TEST_F(GameServerTest, MisbehavesAsTold) {
  const auto socket = std::make_unique<TestSocket>(server->SocketPort());
  // The place of the trouble may be given as the number of a message or, as in the address below,
  // by its name.
  server->Misbehave({.what = Trouble::Error, .at = "10010", .code = wire::ERROR_PARAM});
  EXPECT_EQ(socket->Ask<wire::SystemError_S2C>(token, kWhoAmI).code(), wire::ERROR_PARAM);
  server->Misbehave({.what = Trouble::Refuse, .code = wire::ERROR_SERVER});
  const auto refusal = socket->Ask<wire::CommonResult_S2C>(token, kWhoAmI);
  // A refusal says which request it is about, by the id of that request.
  EXPECT_EQ(refusal.proto_id(), wire::GET_USER_INFO_C2S);
  EXPECT_EQ(refusal.code(), wire::ERROR_SERVER);

  // The next answer overtakes the lost one.
  Get("/control?do=lost&at=GET_USER_INFO_C2S");
  socket->Send(token, kWhoAmI);
  EXPECT_FALSE(
      socket->Ask<wire::GetBrainValue_S2C>(token, wire::GetBrainValue_C2S()).user_id().empty());

  server->Misbehave({.what = Trouble::Cut});
  socket->Send(token, kWhoAmI);
  EXPECT_FALSE(socket->Read().has_proto_id());
  EXPECT_TRUE(socket->HasEnded());

  TestSocket next(server->SocketPort());
  server->Misbehave({.what = Trouble::Close});
  next.Send(token, kWhoAmI);
  EXPECT_TRUE(next.HasEnded());
  EXPECT_EQ(server->TimesAsked("10010"), 2);  // only the lost and the cut one were carried out
}

TEST_F(GameServerTest, PushesToWhoeverIsLoggedIn) {
  TestSocket known(server->SocketPort()), unknown(server->SocketPort());
  known.Ask<wire::GetUserInfo_S2C>(token, kWhoAmI);
  wire::ServerMaintainTip_S2C tip;
  tip.set_content("Soon");
  server->Push(tip);
  EXPECT_EQ(TestSocket::As<wire::ServerMaintainTip_S2C>(known.Read()).content(), "Soon");
  // The message is JSON with its quotes and braces escaped for the address; it is a
  // KickOffline_S2C with the reason "Bye".
  Get("/control?do=push&message=%7B%22protoId%22:10025,%22kickOffline_S2C%22:%7B%22reason%22:"
      "%22Bye%22%7D%7D");
  EXPECT_EQ(TestSocket::As<wire::KickOffline_S2C>(known.Read()).reason(), "Bye");
  // This connection had not sent a token when the pushes went out. Had it got one, that would be
  // read here in place of the reply.
  EXPECT_EQ(unknown.Ask<wire::GetUserInfo_S2C>(token, kWhoAmI).user_info().user_id(), "1");
}

TEST_F(GameServerTest, ALoginEndsTheOneOnAnotherDevice) {
  TestSocket first(server->SocketPort()), second(server->SocketPort());
  first.Ask<wire::GetUserInfo_S2C>(token, kWhoAmI);
  // Logs in the same visitor again, which makes the earlier token invalid.
  const std::string newer = Visitor();
  second.Ask<wire::GetUserInfo_S2C>(newer, kWhoAmI);
  EXPECT_EQ(TestSocket::As<wire::KickOffline_S2C>(first.Read()).reason(), "net.elsewhere");
  // Or comes too late to hear that.
  EXPECT_EQ(second.Ask<wire::KickOffline_S2C>(token, kWhoAmI).reason(), "net.elsewhere");
  EXPECT_EQ(Message(LogIn(2, {{"token", token}})), "net.elsewhere");
  // The answer to the next start of the newer one was lost.
  LogIn(2, {{"token", newer}});
  EXPECT_EQ(Token(LogIn(2, {{"token", newer}})), newer);
}

// A client as the app has one: a thread reads, and the main thread gets what came.
TEST_F(GameServerTest, NoTimePassesWhileSomethingIsOnItsWay) {
  TestSocket socket(server->SocketPort());
  // The link tells the clock what is under way. Sent comes before the bytes are written and Taken
  // after the job is posted, so there is no gap in which a reply seems to be neither on its way
  // nor there.
  engine::LocalLink link(engine::LocalLink::Client, server->SocketPort(), socket.OwnPort());
  int replies = 0;
  bool hasEnded = false;
  // Counts through jobs that run on the main thread, so replies and hasEnded need no lock.
  std::thread reader([&] {
    while (socket.Read().has_proto_id()) {
      engine::Jobs::Post([&] { ++replies; });
      link.Taken();
    }
    engine::Jobs::Post([&] { hasEnded = true; });
    link.End();
  });
  const auto ask = [&] {
    link.Sent();
    socket.Send(token, kWhoAmI);
  };
  for (int i = 1; i <= 200; ++i) {
    ask();
    Frame();
    ASSERT_EQ(replies, i);
  }
  server->Misbehave({.what = Trouble::Late, .seconds = 3});
  ask();
  Frame();  // the request arrives before the clock moves
  // Five steps make 2.5 seconds, too early for an answer that is 3 seconds late; the sixth brings
  // it.
  for (int i = 1; i < 6; ++i) Frame(0.5);
  EXPECT_EQ(replies, 200);
  Frame(0.5);
  EXPECT_EQ(replies, 201);

  server->Misbehave({.what = Trouble::Close});
  ask();
  Frame();
  EXPECT_TRUE(hasEnded);
  // The loop has ended because Read returned a message without an id. The thread uses locals of
  // this test and must be finished before they go.
  reader.join();
}
}  // namespace
