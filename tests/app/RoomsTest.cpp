/*
 * Opens and closes panels whose templates differ in their bar styles and checks on a scripted
 * device which of the phone's bars are left.
 */
#include "app/Rooms.h"
#include "foundation/device/ScriptedDevice.h"
#include "tests/ui/UiTest.h"

namespace {

class RoomsTest : public UiTest {
 protected:
  // The base class finishes first, while the scripted device is still in place.
  void TearDown() override {
    UiTest::TearDown();
    Device::Use(nullptr);
  }
};

TEST_F(RoomsTest, ThePhonesBarsFollowThePanelOnTop) {
  templates["UIResources/Node/Plain"] = "<Node/>";
  templates["UIResources/Node/Film"] = "<Node NavBarStyle='Hide' statuBarStyle='Hide'/>";
  templates["UIResources/Node/Poster"] = "<Node statuBarStyle='Hide'/>";
  const ScriptedDevice& device = ScriptedDevice::Use();
  ConnectRooms();
  const auto bars = [&] {
    // The bars are read after two frames, not straight after a panel opens or closes.
    Frames(2);
    return std::string(device.bars.status ? "status " : "") +
           (device.bars.navigation ? "navigation" : "");
  };
  NodeManager::OpenNode("Plain");
  EXPECT_EQ(bars(), "status navigation");
  NodeManager::OpenNode("Film");
  EXPECT_EQ(bars(), "");
  NodeManager::OpenNode("Poster");
  EXPECT_EQ(bars(), "navigation");
  // Closed from the top down, so Plain is on top again and both bars return.
  NodeManager::CloseNode("Poster");
  NodeManager::CloseNode("Film");
  EXPECT_EQ(bars(), "status navigation");
}

}  // namespace
