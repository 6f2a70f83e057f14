// Learns every game that has a tutorial, as people do who see it for the first time.
#include <set>

#include "game/teaching/BaseTeaching.h"
#include "game/teaching/GameTeachingNode.h"
#include "game/teaching/TeachingFrame.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace {

// The finger is all that they need.
const std::set<int> kWithoutTry = {38, 39};

class TutorialTest : public GameTest, public testing::WithParamInterface<int> {
 protected:
  static constexpr double kFrame = 0.04;
  const int game = GetParam();
  double seconds = 0;  // since it was opened

  void SetUp() override {
    GameTest::SetUp();
    GameTeachingNode::OpenGameTeaching(game, wire::CHALLENGE, wire::GAME_TYPE_NORMAL, false);
    Frames(3);
    if (!GameTeachingNode::gameTeachingNode) {
      ASSERT_EQ(game, 54) << "there is no Game" << game << "Teaching";
      GTEST_SKIP() << "it has none";
    }
    ASSERT_TRUE(Find<TeachingFrame>());
  }

  template <class Type>
  static Type* Find() {
    return GameTeachingNode::gameTeachingNode->Host().GetBelow<Type>();
  }
  static TeachingFrame& Frame() { return *Find<TeachingFrame>(); }
  static BaseTeaching& Teaching() { return *Find<BaseTeaching>(); }
  static bool IsAlone() { return Teaching().IsAlone(); }
  static bool IsFingerSeen() { return Frame().finger->Host().IsActive(); }
  static bool IsOver() { return Frame().ending->IsActive(); }
  void Step() {
    Stage::Frame(kFrame);
    seconds += kFrame;
  }
  // Taps each sentence away as soon as the tutorial asks for it.
  void Read(const Person& person) {
    if (Frame().talk->callBack && !person.IsActing()) Tap({540, 200});
  }
};

TEST_P(TutorialTest, IsDoneInHalfAMinuteByWhoAnswersRight) {
  // Who does what the finger shows has nothing to think about.
  Person follower({"following", 0.4f, 1000}), person({"right", 1, 1000});
  while (!IsOver() && seconds < 90) {
    Read(IsAlone() ? person : follower);
    if (!person.IsActing() && !follower.IsActing()) {
      if (IsAlone())
        person.Play();
      else if (IsFingerSeen())
        follower.Play();
    }
    Step();
  }
  ASSERT_TRUE(IsOver());
  std::printf("[ game %d ] %.1f s\n", game, seconds);
  EXPECT_LE(seconds, 30);
  Tap(*Frame().EndBtn);
  EXPECT_FALSE(GameTeachingNode::gameTeachingNode);
}

// Neither who only reads, nor who follows the finger and then does nothing: they get a hint.
TEST_P(TutorialTest, IsNotPassedByDoingNothing) {
  bool passes = false, isHinted = kWithoutTry.count(game);
  for (const bool follows : {false, true}) {
    if (follows && kWithoutTry.count(game)) continue;
    Person person({"idle", 1, 1000});
    for (seconds = 0; !IsOver() && seconds < 90;) {
      Read(person);
      if (follows && !IsAlone() && IsFingerSeen()) person.Play();
      Step();
      isHinted = isHinted || Teaching().IsHinting();
    }
    passes = passes || IsOver();
    Teaching().Replay();
    Frames(3);
  }
  EXPECT_FALSE(passes);
  EXPECT_TRUE(isHinted) << "who waits is told nothing";
}

// While a second finger rests at the edge no step goes on, and they may do several of them.
TEST_P(TutorialTest, EndsAlsoWhereASecondFingerHasRested) {
  constexpr Vec2 kEdge = {8, 900};
  constexpr int kSecond = 7;
  constexpr double kRests = 20;
  for (const double from : {0.1, 3.0}) {
    Person person({"right", 0.4f, 1000});
    bool isDown = false;
    for (seconds = 0; !IsOver() && seconds < 120; Step()) {
      const bool rests = seconds >= from && seconds < from + kRests;
      if (rests != std::exchange(isDown, rests)) rests ? Down(kEdge, kSecond) : Up(kEdge, kSecond);
      Read(person);
      person.Play();
    }
    if (isDown) Up(kEdge, kSecond);
    EXPECT_TRUE(IsOver()) << "from " << from;
    Teaching().Replay();
    Frames(3);
  }
}

class TutorialStepTest : public TutorialTest {};

// Who only taps what is to be dragged or held, or slides off a button, has done nothing yet.
TEST_P(TutorialStepTest, IsShownUntilItIsDone) {
  Person follower({"following", 0.4f, 1000});
  const auto& words = Frame().talk->talkContent;
  std::set<std::pair<std::string, bool>> tried;
  for (; !IsAlone() && seconds < 60; Step()) {
    Read(follower);
    if (follower.IsActing() || !IsFingerSeen()) continue;
    const Gesture gesture = SingleGameManager::Instance().currentGame->Answer(true);
    const Gesture::Finger& shown = gesture.fingers.at(0);
    const Gesture::Place& place = shown.places.at(0);
    const bool isButton = place.object->Get<Button>();
    const std::string task = words->GetText();
    const bool isTap = shown.places.size() == 1 && !shown.until && !isButton;
    if (isTap || !tried.emplace(task, isButton).second) {
      follower.Play();
      continue;
    }
    for (int touch = 0; touch < 2; ++touch) {
      const Vec2 at = place.Now();
      Down(at);
      if (isButton) Move({540, 60});
      Up(isButton ? Vec2{540, 60} : at);
      Pass(0.5);
      EXPECT_TRUE(IsFingerSeen()) << task;
      EXPECT_EQ(words->GetText(), task);
    }
  }
  EXPECT_FALSE(tried.empty());
  EXPECT_TRUE(IsAlone());
}

// By somebody who makes their first mistakes wherever the tutorial lets them: a hint that can be
// read, then the next question, with its task and without anything over it.
TEST_P(TutorialTest, TeachesByAMistake) {
  Person person({"learning", 1, 2}), learnt({"right", 1, 1000});
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  const auto& played = SingleGameManager::Instance().currentGame;
  bool wasOpen = false, isHidden = false;
  while (!IsOver() && seconds < 150) {
    Read(person);
    const int wrongs = player.currentWrongCount;
    if (!person.IsActing() && !learnt.IsActing())
      (wrongs < 3 && seconds < 60 ? person : learnt).Play();
    Step();
    if (!IsAlone()) continue;
    const bool isOpen = played->IsOpen();
    if (player.currentWrongCount > wrongs) {
      Step();
      EXPECT_TRUE(Teaching().IsHinting()) << "nothing is said about a mistake";
    } else if (isOpen && !wasOpen) {
      Step();
      isHidden = isHidden || Teaching().IsHinting();
      if (const Gesture next = played->Answer(true); !next.fingers.empty())
        for (const Gesture::Place& place : next.fingers[0].places)
          isHidden = isHidden || Frame().talk->talkNode->WorldRect().Contains(place.Now());
    }
    wasOpen = isOpen;
  }
  EXPECT_TRUE(IsOver());
  EXPECT_FALSE(isHidden) << "something lies over the next question";
}

const auto kName = [](const auto& info) { return std::to_string(info.param); };
INSTANTIATE_TEST_SUITE_P(Game, TutorialTest, testing::ValuesIn(Games::All()), kName);
INSTANTIATE_TEST_SUITE_P(Game, TutorialStepTest, testing::Values(24, 25, 26, 29, 30, 46, 52),
                         kName);
INSTANTIATE_TEST_SUITE_P(Relax, TutorialTest, testing::ValuesIn(Games::All(true)), kName);

}  // namespace
