/*
 * Runs the app from its first frame against a server in the test that can be late, wrong, silent
 * or out of reach, and checks where people end up. A test first arranges the server, the settings
 * and the preferences, since the chain begins to ask as soon as Begin() is called. Next() then
 * steps through frames until the start page gives way, and Seen() names what is in front: a page,
 * a node, or the id of an alert. Two counters show how often the managers were started and the app
 * was asked to quit. Restart() begins another run, while the counters and the preferences go on.
 */
#include "engine/controls/Toggle.h"
#include "engine/draw/Picture.h"
#include "startup/StartPageUpdatePnl.h"
#include "tests/startup/StartUpTest.h"

using backend::Trouble;

namespace {

constexpr const char* kStatus = "/serverStatus/server/status";
constexpr const char* kVersion = "/quellan/version/checkVersion";

TEST_F(StartUpTest, EveryAnswerLeadsSomewhereAndEveryRetryLeadsOn) {
  // What is seen is the id of an alert or the name of a page or node, as Seen() tells it.
  struct Case {
    const char* name;
    std::function<void()> arrange;
    const char* seen;
  };
  // Gives back a function, so that the trouble starts when its case has its turn and not while the
  // table is built. The inner one holds its own copy, since the argument is gone by then.
  const auto trouble = [this](Trouble trouble) {
    return [this, trouble] { server->Misbehave(trouble); };
  };
  // Pairs of cases mark the limits. An answer after 5 seconds is waited for, one after 25 is given
  // up. One missing Bundle.txt is made good by another attempt, two lead to the alert. For an app
  // of version 1.0.0 an update to 1.1.0 stops the start, while 1.0.9 does not, though both are
  // marked as forced.
  const Case cases[] = {
      {"all is well", [] {}, "LoginPage"},
      {"no network", [] { Web::SetNetwork(false); }, "100100027"},
      {"no server", [this] { server->SetReachable(false); }, "100100023"},
      {"neither true nor false", trouble({.what = Trouble::Damaged, .at = kStatus, .times = 2}),
       "100100023"},
      {"late", trouble({.what = Trouble::Late, .at = kStatus, .seconds = 25}), "100100023"},
      {"slow", trouble({.what = Trouble::Late, .at = kStatus, .seconds = 5}), "LoginPage"},
      {"no version", trouble({.what = Trouble::Error, .at = kVersion, .code = 500}), "100100023"},
      {"an update without a number", [this] { server->SetUpdate({{"new", "30", true, ""}}); },
       "LoginPage"},
      {"half a version", trouble({Trouble::Cut, kVersion}), "100100023"},
      {"no list at one address", trouble({.what = Trouble::Error, .at = "Bundle.txt", .code = 404}),
       "LoginPage"},
      {"no list", trouble({.what = Trouble::Error, .at = "Bundle.txt", .times = 2, .code = 404}),
       "100100024"},
      {"a list without files", [this] { Files::Write(served + "Bundle.txt", "{}"); }, "100100024"},
      {"a forced update", [this] { server->SetUpdate({{"1.1.0", "30", true, ""}}); }, "100100030"},
      {"a small step", [this] { server->SetUpdate({{"1.0.9", "30", true, ""}}); }, "LoginPage"},
      {"an older version", [this] { server->SetUpdate({{"0.9.0", "30", true, ""}}); }, "LoginPage"},
      {"maintenance", [this] { server->SetMaintenance("soon"); }, "notice"}};
  Settings::Set("webSite", "https://tessel.example/");
  // One case overwrites this file with "{}", so its text is kept to be put back after each case.
  const std::string list = Files::Read(served + "Bundle.txt").value_or("");
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    inits = 0;
    c.arrange();
    Begin();
    // A missing network is told in the very first frame; the other troubles show only after a
    // question to the server, with the start page in front until then.
    EXPECT_EQ(Seen(), std::string(c.seen) == "100100027" ? "100100027" : "StartPage");
    EXPECT_EQ(Next(), c.seen);
    // The comparison counts as 1 or 0: the managers are started exactly once on the way to the
    // login and not at all when the chain stops before it.
    EXPECT_EQ(inits, Seen() == "LoginPage");

    // Everything is mended before the alert is closed, so that the retry can go through to the
    // login.
    Web::SetNetwork(true);
    server->SetReachable(true);
    server->Behave();
    server->SetUpdate({});
    server->SetMaintenance({});
    Files::Write(served + "Bundle.txt", list);
    // Closed by its button or by the back key, the alert begins the chain anew.
    if (TipManager::GetCurrentShowTip()) {
      if (std::string(c.seen) == "100100023")
        Keys::PressBack();
      else
        Tap("btnSure");
      Pass(0.1);
      // This one asks for the update again; after a restart of the app it is gone.
      EXPECT_EQ(Next(), std::string(c.seen) == "100100030" ? "100100030" : "LoginPage");
    }
    Restart();
  }
  // The count runs over all cases, so a second link opened by one of them fails here.
  EXPECT_EQ(device->links.size(), 1u);
}

TEST_F(StartUpTest, TheStartPageIsThereAtOnceAndGoesAfterASecond) {
  Begin();
  EXPECT_EQ(Seen(), "StartPage");
  EXPECT_FALSE(StartPage::Instance->brainTipText->GetText().empty());
  // The page stands for one second. At 0.94 the bar is more than nine tenths full, and 0.12 later,
  // at 1.06, the login has followed.
  Pass(0.94);
  EXPECT_EQ(Seen(), "StartPage");
  EXPECT_GT(StartPage::Instance->progressBar->FillAmount(), 0.9f);
  Pass(0.12);
  EXPECT_EQ(Seen(), "LoginPage");
  EXPECT_EQ(Preferences::GetText(ConstantUtils::VersionKey), "1.0.0");
}

TEST_F(StartUpTest, ASkippedUpdateIsOfferedOnceAndStartsTheAppOnce) {
  server->SetUpdate({{"1.1.0", "35.5", false, "New games"}});
  Begin();
  ASSERT_EQ(Next(), "UpdateVersionTipNode");
  Pass(0.3);
  // The place is taken once, because the button may be gone when the second pair of fingers comes
  // down.
  const Vec2 at = Shown(Stage::Pages(), "btnClose")->WorldRect().Center();
  // Two fingers at once, twice.
  for (int i = 0; i < 2; ++i) {
    for (int finger : {0, 1}) Pointers::Down(finger, at);
    Stage::Frame(kFrame);
    for (int finger : {0, 1}) Pointers::Up(finger, at);
    Stage::Frame(kFrame);
  }
  Pass(3);
  EXPECT_EQ(Seen(), "LoginPage");
  // Four presses may still start the managers only once and ask for the list only once; a chain
  // continued per press would show in both numbers.
  EXPECT_EQ(inits, 1);
  EXPECT_EQ(Asked("/storage/ryka/client_source/Android/1.0.0/Official/Bundle.txt"), 1);

  Restart();
  Begin();
  EXPECT_EQ(Next(), "LoginPage");
  // The counter was not set back, so 2 means one start for each run. The update is still on the
  // server but is not offered again.
  EXPECT_EQ(inits, 2);
}

TEST_F(StartUpTest, AMaintenanceTellsItsNoticeAndOnlyLetsPeopleLeave) {
  server->SetMaintenance("Back at noon");
  Begin();
  ASSERT_EQ(Next(), "notice");
  Pass(0.1);
  SceneObject* text = Shown(Stage::Pages(), "contentTxtPf");
  ASSERT_TRUE(text);
  EXPECT_EQ(text->Get<Text>()->GetText(), "Back at noon");
  // Pictures keep their place and their proportions, whenever they come.
  Picture(1440, 720).Save(folder + "/backend/storage/notice.png");
  auto* notice = StartPage::Instance->updatePnl->Get<StartPageUpdatePnl>();
  // The picture is asked for first and comes a second later than the text. It must still stand
  // before the text, so its place has to be taken when it is asked for.
  server->Misbehave({.what = Trouble::Late, .at = "notice.png", .seconds = 1});
  notice->LoadTextContent(Settings::Get("storage") + "/notice.png", "2");
  notice->LoadTextContent("See you", "1");
  Pass(1.5);
  SceneObject& content = *notice->contentParent;
  const int last = content.ChildCount() - 1;
  EXPECT_EQ(content.Child(last)->Get<Text>()->GetText(), "See you");
  // A picture of 1440 by 720 is halved to 720 by 360, so both sides shrink alike.
  EXPECT_EQ(content.Child(last - 1)->Size(), (Vec2{720, 360}));
  Keys::PressBack();
  Pass(5);
  EXPECT_EQ(Seen(), "notice");
  Tap("btnQuit");
  EXPECT_EQ(quits, 1);

  // Without a notice an alert says it.
  Restart();
  // The listener from SetUp() went with the restart. This one takes its place, and the single tap
  // below brings the count from 1 to 2.
  UIEvents::quit.Add(&Stage::Lasting(), [this] { ++quits; });
  server->Misbehave({.what = Trouble::Error, .at = "getNotice", .code = 500});
  Begin();
  Next();
  Pass(0.1);
  ASSERT_EQ(Seen(), "150500070");
  Tap("btnSure");
  EXPECT_EQ(quits, 2);
  EXPECT_EQ(inits, 0);
}

TEST_F(StartUpTest, AFirstRunIsGreetedOnce) {
  // SetUp() stores this key so that the other tests are not greeted; without it the app takes the
  // run for the first.
  Preferences::Delete(ConstantUtils::FirstRunKey);
  Begin();
  ASSERT_EQ(Next(), "GuideNode");
  Pass(0.5);
  const auto isOn = [](const char* page) {
    return Shown(Stage::Pages(), "tips")->Find(page)->Get<Toggle>()->IsOn();
  };
  EXPECT_TRUE(isOn("abilities"));
  Pointers::Down(0, {900, 900});
  // Five moves, from 900 down to 500, and the finger is lifted at 400. This swipe to the left
  // turns the guide from its first page to the next.
  for (int x = 900; x > 400; x -= 100) {
    Pointers::Move(0, {static_cast<float>(x), 900});
    Stage::Frame(kFrame);
  }
  Pointers::Up(0, {400, 900});
  Pass(0.5);
  EXPECT_TRUE(isOn("training"));
  Tap("btnEnter");
  // If the guide is still open after the first tap, a second one leaves it.
  if (Seen() == "GuideNode") Tap("btnEnter");
  Pass(1);
  EXPECT_EQ(Seen(), "LoginPage");
  EXPECT_EQ(inits, 1);

  Restart();
  Begin();
  EXPECT_EQ(Next(), "LoginPage");
}

TEST_F(StartUpTest, ALocalVersionGoesStraightToTheLogin) {
  Settings::Set("localVersion", true);
  Preferences::Delete(ConstantUtils::FirstRunKey);
  // Either the missing key or this forced update would stop an ordinary start; a local version
  // passes both.
  server->SetUpdate({{"2.0.0", "30", true, ""}});
  Begin();
  EXPECT_EQ(Next(), "LoginPage");
  EXPECT_EQ(inits, 1);
  // The flag is static and would outlive this test, making the later ones run as local versions,
  // too.
  EternalGameObject::isLocalVersion = false;
}

}  // namespace
