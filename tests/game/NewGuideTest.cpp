/*
 * Checks how the record of shown guides grows from three sources: the text in Preferences, read by
 * Init(), the server's lists, which arrive as a message, and GuideOver() during play.
 * NewGuideManager is one shared instance, so each test sets or deletes the stored text first and
 * then calls Init() to begin from a known state.
 */
#include "engine/services/Preferences.h"
#include "game/GameEvents.h"
#include "game/teaching/NewGuideManager.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"

namespace {

class NewGuideTest : public UiTest {
 protected:
  TempFolder folder;
  static NewGuideManager& Guides() { return NewGuideManager::Instance(); }
  static std::string Stored() { return Preferences::GetText("GuidIsPlayed"); }
};

TEST_F(NewGuideTest, TheDeviceAndTheServerKnowWhatWasShown) {
  // Both true and the text "True" count as shown, the number 7 does not, so two guides drop out of
  // sendGetList.
  Preferences::SetText(
      "GuidIsPlayed", R"({"GUID_TRAIN_FIRST_GUID":true,"GUID_PLAY_GAME":"True","GUID_GROW_UP":7})");
  Guides().Init();
  EXPECT_EQ(Guides().SearchIsFinishGuide(), wire::GUID_GAME_FIRST_GUID);
  EXPECT_EQ(Guides().sendGetList.size(), Guides().allList.size() - 2);

  wire::NoviceGuideIsPlay_S2C reply;
  reply.add_finish_play_guides(wire::GUID_GAME_FIRST_GUID);
  reply.add_finish_play_guides(wire::GUID_GROW_UP);
  // The server overrules the device: this one was "True" there and now becomes the next to show.
  reply.add_un_play_guides(wire::GUID_PLAY_GAME);
  MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
  EXPECT_EQ(Guides().SearchIsFinishGuide(), wire::GUID_PLAY_GAME);
  EXPECT_TRUE(Guides().IsPlayed(wire::GUID_TRAIN_FIRST_GUID));  // in neither list

  int told = 0;
  GameEvents::noviceStepDone.Add(&Guides(), [&](wire::GuidEnum) {
    // Adds 1 only if the next guide is already the new one while listeners run, so GuideOver() has
    // to move on before it tells them.
    told += Guides().SearchIsFinishGuide() == wire::GUID_GROWTH_GUID;
  });
  Guides().GuideOver(wire::GUID_PLAY_GAME);
  EXPECT_EQ(told, 1);
  EXPECT_NE(Stored().find(R"("GUID_GAME_FIRST_GUID":true,"GUID_GROWTH_GUID":false)"),
            std::string::npos)
      << Stored();
  Guides().GuideOver(wire::GUID_GROWTH_GUID);
  Guides().GuideOver(wire::GUID_END_GUID);
  EXPECT_EQ(Guides().SearchIsFinishGuide(), wire::GUID_FINISH_GUID);
}

TEST_F(NewGuideTest, NothingOrNonsenseOnTheDeviceMeansNothingWasShown) {
  for (const char* stored : {"", "{\"GUID_NORMAL\":tr"}) {
    // Keeps text that an earlier test or pass has stored from reaching Init().
    Preferences::Delete("GuidIsPlayed");
    if (*stored) Preferences::SetText("GuidIsPlayed", stored);
    Guides().Init();
    EXPECT_EQ(Guides().sendGetList, Guides().allList);
    EXPECT_EQ(Guides().SearchIsFinishGuide(), wire::GUID_TRAIN_FIRST_GUID);
  }
}

}  // namespace
