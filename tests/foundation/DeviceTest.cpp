/*
 * Checks the tools built on the device, with a test device whose answers are set by fields or by
 * Tell: reminders, pictures, web addresses, messenger logins and the place of the user. Answers
 * come back through callbacks that Bind ties to a scene object, so they are dropped once it is
 * destroyed. Tips reads what the user was shown, and a step rests on the permission or reply set
 * before it.
 */
#include "tests/foundation/DeviceTest.h"

#include <ctime>

#include "foundation/MiscUtils.h"
#include "foundation/device/NativeMarketTools.h"
#include "foundation/device/NativePhotosTool.h"
#include "foundation/device/NotificationManager.h"
#include "foundation/device/ThirdPartySdkManager.h"
#include "tests/engine/services/TestServer.h"
#include "tests/foundation/Zone.h"

TEST_F(DeviceTest, RemindsOnTheNextSuchDayByTheClockOfTheDevice) {
  // 2024-03-06 is a Wednesday; in New York the clocks go forward on the Sunday after.
  constexpr int64_t kNoon = 1'709'744'400'000;  // there
  constexpr int64_t kHour = 3'600'000;
  struct Case {
    std::vector<int> days;
    const char* time;
    int64_t now;
    bool isDone;
    std::string at;  // UTC
  };
  const Zone zone("America/New_York");
  // Days count from 0 for Sunday. Monday the 11th, 20:30, is 00:30 UTC on the 12th, as the clocks
  // have changed by then; Wednesday the 6th, 20:30, is 01:30 on the 7th. Today waits a week if it
  // is done or its time is just now. 24:30 means 0:30 of the same day, and day 7, hour 25 or a
  // text without a time give no reminder.
  for (const Case& c : {
           Case{{1, 3, 5}, "20:30", kNoon, false, "03-12 00:30, 03-07 01:30, 03-09 01:30, "},
           {{3}, "20:30", kNoon, true, "03-14 00:30, "},
           {{3}, "12:00", kNoon, false, "03-13 16:00, "},
           {{3, 4}, "24:30", kNoon, false, "03-13 04:30, 03-07 05:30, "},
           {{3, 4}, "0:15", kNoon + 12 * kHour, false, "03-13 04:15, 03-07 05:15, "},
           {{0, 6}, "23:59", kNoon + 11 * kHour, false, "03-11 03:59, 03-10 04:59, "},
           {{7}, "20:30", kNoon, false, ""},
           {{3}, "25:00", kNoon, false, ""},
           {{3}, "soon", kNoon, false, ""},
       }) {
    SCOPED_TRACE(c.time);
    Clock::UseSteps(c.now);
    GetNotification::training = [&c] {
      return TrainingReminder{c.days, c.time, "Come & play", c.isDone};
    };
    auto& manager = NotificationManager::Instance();
    manager.Init();
    // Losing the focus sets the reminders, and getting it back removes them.
    Stage::TellFocus(false);
    std::string at;
    for (const Reminder& reminder : device->reminders) {
      const std::time_t seconds = reminder.at / 1000;
      char text[32];
      std::strftime(text, sizeof text, "%m-%d %H:%M, ", std::gmtime(&seconds));
      at += text;
      EXPECT_EQ(reminder.message, "Come & play");
      EXPECT_EQ(reminder.every, 7 * 24 * kHour);
    }
    EXPECT_EQ(at, c.at);
    Stage::TellFocus(true);
    EXPECT_TRUE(device->reminders.empty());
  }
  GetNotification::training = nullptr;
  Stage::TellFocus(false);
  EXPECT_TRUE(device->reminders.empty()) << "nobody is signed in";
}

TEST_F(DeviceTest, PicksPicturesWhenTheUserAllowsIt) {
  SceneObject* page = SceneObject::Create("page", &Stage::Pages());
  std::string got;
  const auto take = [&](const char* who) {
    return Bind(page, [&got, who](std::string path) { got += who + path + " "; });
  };
  auto& photos = NativePhotosTool::Instance();
  photos.PickSystemPhoto(take("1"));
  Run(0.2);
  EXPECT_EQ(got + Tips(), "") << "the user turned back";

  EXPECT_TRUE(device->Tell("photo a Fail.png"));
  photos.PickSystemPhoto(take("1 "));
  photos.PickSystemHolePhoto(take("2 "));
  Run(0.1);
  // Both picks were open before either was answered; the later callback takes both answers and the
  // first hears nothing.
  EXPECT_EQ(std::exchange(got, {}), "2 a Fail.png 2 a Fail.png ");

  device->Tell("refuse CAMERA");
  photos.OpenSystemCamera(take("3 "));
  Run(0.2);
  photos.OpenSystemCamera(take("3 "));
  Run(0.2);
  EXPECT_EQ(got, "");
  device->Tell("allow CAMERA");
  // With the permission granted now, this call spends itself on asking; only the next one brings a
  // picture.
  photos.OpenSystemCamera(take("4 "));
  Run(0.2);
  EXPECT_EQ(got, "") << "only asked";
  photos.OpenSystemCamera(take("4 "));
  Run(0.2);
  EXPECT_EQ(std::exchange(got, {}), "4 a Fail.png ");

  photos.PickSystemPhoto(take("5 "));
  page->Destroy();
  Run(0.2);
  EXPECT_EQ(got, "") << "nobody waits for it any more";
  // Without a camera a tip is shown at once, and even a null callback will do.
  device->Tell("has camera no");
  photos.OpenSystemCamera(nullptr);
  EXPECT_NE(Tips(), "");
}

TEST_F(DeviceTest, SavesAPictureOnceAllowed) {
  auto& photos = NativePhotosTool::Instance();
  const auto saved = [&] { return Files::List(device->PictureFolder()).size(); };
  device->Tell("refuse WRITE_EXTERNAL_STORAGE");
  photos.SavePicture(Picture(8, 8));
  Run(0.3);
  EXPECT_EQ(saved(), 0u);
  EXPECT_EQ(Tips(), "device.allow1 ");
  device->Tell("allow WRITE_EXTERNAL_STORAGE");
  photos.SavePicture(Picture(8, 8));
  // The file isn't there at once, so frames run until it is; loading it below shows that it can be
  // read.
  ASSERT_TRUE(RunUntil([&] { return saved() == 1; }, 20));
  Run(0.2);
  EXPECT_EQ(Tips(), "150500300 ");
  EXPECT_TRUE(
      Picture::Load(device->PictureFolder() + "/" + Files::List(device->PictureFolder())[0]));
  photos.SavePicture(Picture());
  EXPECT_EQ(Tips(), "150500310 ");
}

TEST_F(DeviceTest, OpensWebAddressesOnly) {
  struct Case {
    const char* url;
    bool isOpened;
  };
  // Only http and https with a host pass. Other schemes, a leading dash, blanks and quotes are
  // turned down, and what is turned down must not reach device->links.
  for (const Case& c : {Case{"https://example.com/a?b=c&d=%20#e", true},
                        {"http://example.com", true},
                        {"file:///etc/passwd", false},
                        {"-h", false},
                        {"", false},
                        {"https://", false},
                        {"https:///etc", false},
                        {"https://example.com/ --new-window", false},
                        {"https://example.com/\"$(id)\"", false},
                        {"javascript:alert(1)", false}})
    EXPECT_EQ(NativeMarketTools::Instance().OpenUrlWithBrowser(c.url), c.isOpened) << c.url;
  EXPECT_EQ(device->links.size(), 2u);
}

TEST_F(DeviceTest, TellsWhoeverWantsTheLoginOfAMessenger) {
  SceneObject* login = SceneObject::Create("login", &Stage::Pages());
  SceneObject* bind = SceneObject::Create("bind", &Stage::Pages());
  std::string heard;
  const auto hear = [&](SceneObject* page) {
    return Bind(page, [&heard, page](Messenger messenger, std::string) {
      heard += page->Name() + std::to_string(static_cast<int>(messenger)) + " ";
    });
  };
  auto& messengers = ThirdPartySdkManager::Instance();
  const auto logIn = [&](const char* reply) {
    device->loginReply = {{Messenger::Wechat, reply}, {Messenger::QQ, reply}};
    messengers.WechatLogin();
    messengers.QQLogin();
    Run(0.2);
    return std::exchange(heard, {}) + Tips();
  };
  const char* user = R"({"openid":"1"})";
  EXPECT_EQ(logIn(user), "") << "nobody wants it";
  messengers.loginReceiver = hear(login);
  EXPECT_EQ(logIn(user), "login1 login0 ");
  EXPECT_EQ(logIn(""), "100100043 100100043 ");
  // The same -2 is handled in two ways: messenger 0 passes it on to the receiver, messenger 1 ends
  // in a tip.
  EXPECT_EQ(logIn(R"({"errcode":-2})"), "login0 100100043 ");
  // While a page wants to bind, it gets the login and the other receiver doesn't; once it is
  // destroyed, the login page hears again.
  messengers.bindReceiver = hear(bind);
  EXPECT_EQ(logIn(user), "bind1 bind0 ");
  EXPECT_EQ(logIn(R"({"errcode":"-2"})"), "bind0 100100150 ");
  bind->Destroy();
  EXPECT_EQ(logIn(user), "login1 login0 ");
}

TEST_F(DeviceTest, FindsTheCity) {
  std::string asked, answer;
  // Notes the request line and the body, and replies with whatever answer holds at that moment, so
  // a step has to set answer before the request goes out.
  TestServer server([&](const TestServer::Request& request) {
    asked = request.head.substr(0, request.head.find(" HTTP")) + " " + request.body;
    request.Reply("200 OK", answer);
  });
  Settings::Set("mapServer", server.Url(""));
  Settings::Set("mapKey", "key");
  std::vector<std::string> place;
  int calls = 0;
  const auto hear = Bind(&Stage::Root(), [&](std::vector<std::string> found) {
    place = std::move(found);
    ++calls;
  });

  // Without a location service the callback comes at once, with an empty list.
  device->hasLocation = false;
  MiscUtils::GetLocationByGPS(hear);
  EXPECT_EQ(calls, 1);
  EXPECT_TRUE(place.empty());

  device->hasLocation = true;
  MiscUtils::StartGPS(10, 10);
  MiscUtils::GetLocationByGPS(hear);
  Run(5);
  EXPECT_EQ(calls, 1);
  device->Tell("location 116.4 39.9");
  answer =
      R"({"result":{"cityCode":131,"addressComponent":{"province":"\u5317\u4eac","city":"B"}}})";
  ASSERT_TRUE(RunUntil([&] { return calls == 2; }));
  EXPECT_EQ(place, (std::vector<std::string>{"116.4", "39.9", "北京", "B", "131"}));
  // The position was told as longitude and latitude, and the list keeps that order; the request
  // has latitude first.
  EXPECT_EQ(asked,
            "POST /reverse_geocoding/v3 location=39.9%2C116.4&output=json&coordtype=wgs84ll&ak=key"
            "&language=zh-CN");
  EXPECT_EQ(device->LocatingState(), Device::Locating::Off);

  // A reply that isn't JSON still ends in a call, with an empty list.
  answer = "<html>";
  MiscUtils::GetLocationByGPS(hear);
  ASSERT_TRUE(RunUntil([&] { return calls == 3; }, 20)) << "the last place is still known";
  EXPECT_TRUE(place.empty());

  // A missing city becomes an empty text and a missing code -1, so the list keeps its five places.
  answer = R"({"content":{"point":{"x":"1.5","y":"2"},"address_detail":{"province":"P"}}})";
  MiscUtils::GetLocationByIP(hear);
  ASSERT_TRUE(RunUntil([&] { return calls == 4; }));
  EXPECT_EQ(place, (std::vector<std::string>{"1.5", "2", "P", "", "-1"}));
}
