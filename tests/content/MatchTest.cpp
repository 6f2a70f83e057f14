/*
 * Checks what the pages of a match show: when a game can be played, how a place compares with the
 * last one seen, and whether the tabs of the week fit. The first test hands times to a function,
 * the others open the real nodes and read their texts and arrows. The language, the clock and the
 * last place seen outlive a node, so the tests set them before they rely on them.
 */
#include "content/match/ActiveGameItem.h"
#include "content/match/MatchActiveRankNode.h"
#include "content/match/MatchActiviteNode.h"
#include "content/match/PlaceTeaser.h"
#include "foundation/DateTime.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "social/ranks/RankClassifyPage.h"
#include "tests/ui/UiTest.h"

namespace {

using MatchTest = UiTest;

TEST_F(MatchTest, AGameSaysWhenItCanBePlayed) {
  // On this device, wherever it is.
  const auto at = [](int day, int hour) {
    // Day and hour are local. Taking off what this device shows for time stamp 0 removes its zone,
    // so the test gives the same result everywhere.
    return DateTime(2026, 1, day, hour).Ticks() -
           MiscUtils::GetDateTimeByMillisecondsTimeStamp(0).Ticks();
  };
  wire::ActiveGame game;
  game.set_start_time(at(2, 10));
  game.set_end_time(at(2, 22));
  using enum wire::ActiveGameStatus;
  // The game is open on the 2nd from 10 to 22. The hour of start or end is named only on that day
  // itself; the day before or after gets a text without it. In the last three rows status and
  // clock disagree, and the status wins.
  const struct {
    int day, hour;
    wire::ActiveGameStatus status;
    const char* id;
    const char* time;
  } cases[] = {{1, 23, ACTIVE_GAME_STATUS_NOT_START, "200200410", ""},
               {2, 9, ACTIVE_GAME_STATUS_NOT_START, "200200420", "10:00"},
               {2, 10, ACTIVE_GAME_STATUS_START, "200200130", ""},
               {2, 22, ACTIVE_GAME_STATUS_FINISH, "200200430", "22:00"},
               {3, 0, ACTIVE_GAME_STATUS_FINISH, "200200400", ""},
               // With a wrong clock.
               {2, 9, ACTIVE_GAME_STATUS_START, "200200130", ""},
               {3, 1, ACTIVE_GAME_STATUS_START, "200200130", ""},
               {2, 11, ACTIVE_GAME_STATUS_NOT_START, "200200420", "10:00"}};
  for (const auto& each : cases) {
    game.set_status(each.status);
    std::string style;
    EXPECT_EQ(ActiveGameItem::StatusOf(game, at(each.day, each.hour), style),
              MultilingualManager::Format(each.id, std::string(each.time)))
        << each.day << ". at " << each.hour;
  }
}

TEST_F(MatchTest, AnArrowComparesThePlaceWithTheLastOneSeen) {
  auto& teaser = *NodeManager::OpenNode<MatchActiviteNode>()->todayRankBtn;
  // A smaller number is a better place, so from 101 to 100 the arrow points up and from 10 to 12
  // down. 0 stands for no place: it shows a dash and no arrow, and any place after it is a rise.
  // 10 is the last to be shown exactly.
  const struct {
    int place;
    const char* text;
    bool isUp, isDown;
  } steps[] = {{0, "–", false, false},   {101, "100+", true, false}, {100, "10+", true, false},
               {11, "10+", true, false}, {10, "10", true, false},    {10, "10", false, false},
               {12, "10+", false, true}, {0, "–", false, false},     {12, "10+", true, false}};
  // The last place is kept outside the teaser, so one from an earlier test would give the first
  // steps an arrow.
  PlaceTeaser::Forget();
  for (const auto& step : steps) {
    // Showing a place also makes it the one that the next step is compared with.
    teaser.Show(step.place);
    EXPECT_EQ(teaser.placeTxt->GetText(), step.text);
    EXPECT_EQ(teaser.up->ActiveSelf(), step.isUp) << step.place;
    EXPECT_EQ(teaser.down->ActiveSelf(), step.isDown) << step.place;
  }
}

TEST_F(MatchTest, OnSundaysTodayIsInSightAmongTheLongNamesOfDays) {
  const LanguageType before = MultilingualManager::GetLanguageType();
  MultilingualManager::SetLanguageType(LanguageType::English);
  // 4 January 2026, 12:00 UTC, in milliseconds.
  constexpr int64_t kSundayNoon = 1'767'528'000'000;
  Clock::UseSteps(kSundayNoon);
  MatchActiveRankNode::OpenMatchActiveRank(wire::BRAIN_ACTIVE_TODAY);
  Pass(1);
  const auto& days = *NodeManager::GetNode<MatchActiveRankNode>()->rankClassifyPage;
  EXPECT_EQ(days.ChosenName(), "Today");
  // The last tab has to end within the canvas, although the English names take more room.
  EXPECT_LT(days.tabs->Rows().back()->WorldRect().Right(), Stage::CanvasSize().x);
  MultilingualManager::SetLanguageType(before);
}

}  // namespace
