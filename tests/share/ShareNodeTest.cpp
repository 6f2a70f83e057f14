/*
 * Drives the share panel by taps and checks three traces: what left the device, which tip is up,
 * and how often the server was asked to store or report a share. One test runs per button, against
 * a storage that first fails and then answers; the others close the panel during an upload and
 * feed it messenger replies. All of them need the connection that ShareTest sets up.
 */
#include "engine/input/Clipboard.h"
#include "share/ShareNode.h"
#include "tests/share/ShareTest.h"

namespace {

constexpr const char* kUploadFailed = "900400002";

struct Way {
  const char* button;
  bool hasMessengers;
};

class ScreenshotTest : public ShareTest, public testing::WithParamInterface<Way> {
 protected:
  // The link that has gone out, by whatever way.
  std::string SharedLink() const {
    // If no messenger got anything, the link can only be in the clipboard. The test empties that
    // first, or an older link would count.
    return device->shared.empty() ? Clipboard::Get() : device->shared.back().url;
  }
};

TEST_P(ScreenshotTest, WithoutItsUploadNoLinkIsShared) {
  Clipboard::Set("");
  device->hasMessengers = GetParam().hasMessengers;
  // "0" is a reply that counts as success, so only the missing upload can hold the share back.
  device->shareReply = {{Messenger::QQ, "0"}, {Messenger::Wechat, "0"}};
  StorageFails();
  ShareNode::OpenSharePanelForPrintScreen("ShareTest", Picture(90, 160), "title", "content");
  Tap(GetParam().button);  // waits for the upload
  Pass(1);
  EXPECT_EQ(Tip({kUploadFailed}), kUploadFailed);
  Pass(5);
  Tap(GetParam().button);  // tries again
  Pass(1);
  EXPECT_EQ(Tip({kUploadFailed}), kUploadFailed);
  EXPECT_EQ(SharedLink(), "");
  EXPECT_EQ(Asked(wire::SHARE_PIC_STORE_C2S) + Asked(wire::SHARE_SUCCESS_C2S), 0);

  // The panel is still the first one: after two failures it must recover without being opened
  // again.
  server->Behave();
  Pass(5);
  Tap(GetParam().button);
  Pass(2);
  const std::string page = "https://share/?id=" + Settings::Get("storage");
  EXPECT_TRUE(SharedLink().starts_with(page + "/ryka/upload_file/share_pic/")) << SharedLink();
  EXPECT_EQ(Asked(wire::SHARE_PIC_STORE_C2S), 1);
  EXPECT_EQ(Asked(wire::SHARE_SUCCESS_C2S), 1);
  EXPECT_FALSE(NodeManager::GetNode<ShareNode>());
}
// The button also names the test, so it must be unique and hold only letters, digits or
// underscores.
INSTANTIATE_TEST_SUITE_P(, ScreenshotTest,
                         testing::Values(Way{"btnCopy", false}, Way{"btnWechat", true},
                                         Way{"btnWechatRound", true}, Way{"btnQQ", true}),
                         [](const auto& way) { return way.param.button; });

class ShareNodeTest : public ShareTest {};

TEST_F(ShareNodeTest, ClosesWhileItsUploadRuns) {
  int closed = 0;
  const auto open = [&closed] {
    ShareNode::OpenSharePanelForPrintScreen("ShareTest", Picture(90, 160), "title", "content", {},
                                            Bind(&Stage::Lasting(), [&closed] { ++closed; }));
  };
  // The storage answers after three seconds, so the close at 0.3 falls into the upload. The
  // picture is still reported, once.
  server->Misbehave({.what = backend::Trouble::Late, .at = "storage", .seconds = 3});
  open();
  Pass(0.3);
  Tap("btnClose");
  Pass(5);
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(Asked(wire::SHARE_PIC_STORE_C2S), 1);

  StorageFails();
  open();
  // Closed this way the panel does not run its callback, so the count stays at 1, and the failing
  // upload shows no tip.
  NodeManager::CloseNode<ShareNode>(false);
  Pass(1);
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(Asked(wire::SHARE_PIC_STORE_C2S), 1);
  EXPECT_EQ(Tip({}), "");
}

TEST_F(ShareNodeTest, SuccessActionsWaitForASuccess) {
  device->hasMessengers = true;
  int rewards = 0;
  auto& manager = ShareManager::Instance();
  const auto reward = Bind(&Stage::Lasting(), [&rewards] { ++rewards; });
  // Registered twice, the reward runs twice at the first success and not at the second: rewards
  // stays at 2 while reports goes from 1 to 2.
  manager.SetShareWechatCallBack(reward);
  manager.SetShareWechatCallBack(reward);
  const struct {
    const char *reply, *tip;
    int rewards, reports;
  } shares[] = {{"-2", "350200011", 0, 0},      {"ErrorBan", "350200010", 0, 0},
                {"", "350200010", 0, 0},        {"junk", "350200010", 0, 0},
                {"Success", "450200001", 2, 1}, {"0", "450200001", 2, 2}};
  for (const auto& share : shares) {
    TipManager::CloseAllTip();  // it takes taps
    device->shareReply[Messenger::Wechat] = share.reply;
    ShareNode::OpenSharePanelForImage("ShareTest", Picture(90, 160));
    Pass(0.3);
    Tap("btnWechat");
    Pass(0.5);
    EXPECT_EQ(Tip({"350200010", "350200011", "450200001"}), share.tip) << share.reply;
    EXPECT_EQ(rewards, share.rewards) << share.reply;
    EXPECT_EQ(Asked(wire::SHARE_SUCCESS_C2S), share.reports) << share.reply;
  }
  ASSERT_EQ(device->shared.size(), 6u);
  EXPECT_EQ(Picture::Decode(device->shared[0].picture, "shared").Height(), 160);
  // The picture keeps its height of 160, while the thumbnail is reduced to 150.
  EXPECT_EQ(Picture::Decode(device->shared[0].thumbnail, "thumbnail").Height(), 150);
}

}  // namespace
