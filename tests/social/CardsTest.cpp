// Cards before the camera.
#include "foundation/device/ScriptedDevice.h"
#include "home/profile/PersonDataNode.h"
#include "share/RuntimeTool.h"
#include "social/cards/QrCodeNode.h"
#include "social/cards/SharePnl.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"

namespace {

class CardsTest : public UiTest {
 protected:
  TempFolder folder;
  ScriptedDevice* device = nullptr;
  void SetUp() override {
    UiTest::SetUp();
    Stage::Outside().jobs = Services::Frame;
    device = &ScriptedDevice::Use();
  }
  void TearDown() override {
    UiTest::TearDown();
    // The services stop after the stage is down, and the scripted device is withdrawn last.
    Services::Shutdown();
    Device::Use(nullptr);
  }
  void Show(const std::string& text) {
    // Each call overwrites the same file, which the device then gives as its camera picture.
    device->view = folder.path + "/view.png";
    RuntimeTool::EncodeString2QRCode(text, 300, 300).Save(device->view);
  }
};

TEST_F(CardsTest, OnlyACardOfOursLeadsToItsUser) {
  device->missing = {PermissionCode::CAMERA};
  device->allows = false;
  QrCodeNode::OpenScanOrCodePanl(true);
  Pass(0.5);
  auto* node = NodeManager::GetNode<QrCodeNode>();
  auto& scanner = *node->scanPnl->Get<QrCodeSanPnl>();
  // Kept for comparison: with the permission granted the notice must change, but not vanish, as
  // there is still no picture.
  const std::string notAllowed = scanner.noticeTxt->GetText();
  EXPECT_NE(notAllowed, "");

  // Asked again at the next look, the user agrees; but there is no camera.
  device->allows = true;
  // Leaving the scan tab and coming back starts a new look, which asks for the permission again.
  node->codeTab->SetOn(true);
  node->scanTab->SetOn(true);
  Pass(0.5);
  EXPECT_NE(scanner.noticeTxt->GetText(), notAllowed);
  EXPECT_NE(scanner.noticeTxt->GetText(), "");

  // A foreign address with a fitting query, a bare number and a query without its address: none
  // may open a user.
  for (const std::string text : {"https://elsewhere.example/?dis=7", "12345", "?dis=7"}) {
    Show(text);
    node->codeTab->SetOn(true);
    node->scanTab->SetOn(true);
    Pass(1);
    EXPECT_EQ(scanner.noticeTxt->GetText(), "");
    EXPECT_TRUE(NodeManager::GetNode<QrCodeNode>()) << text;
  }
  // The same look goes on with the next picture.
  Show(SharePnl::LinkOf("10000007"));
  // Losing and regaining the focus brings in the new picture, without a change of tabs.
  Stage::TellFocus(false);
  Stage::TellFocus(true);
  Pass(1);
  // The scan has closed its node, so node and scanner are not used past this point.
  EXPECT_FALSE(NodeManager::GetNode<QrCodeNode>());
  EXPECT_TRUE(NodeManager::GetNode<OtherPersionDataNode>());
}

}  // namespace
