// The cards on the tab "Discover".
#include "engine/draw/Picture.h"
#include "engine/services/Services.h"
#include "engine/template/Template.h"
#include "home/tabs/DisCoverPanl.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "tests/engine/services/TestServer.h"
#include "tests/ui/UiTest.h"
#include "ui/RowList.h"

namespace {

using DiscoverTest = UiTest;

TEST_F(DiscoverTest, APictureArrivesAlsoWhileAnotherTabIsOpen) {
  // Work of the services, such as the download, goes on with the stage's frames from here.
  Stage::Outside().jobs = Services::Frame;
  TestServer web([](const TestServer::Request& request) {
    request.Reply("200 OK", Picture(16, 9).EncodePng());
  });
  auto* tab = Template::Create("UIResources/Page/MainPage/Prefab/DisCoverPanl", &Stage::Pages())
                  ->Get<DisCoverPanl>();
  wire::Banner banner;
  banner.set_type(wire::BANNER_TYPE_H5);
  banner.mutable_h5()->set_icon_url(web.Url("/card.png"));
  wire::RequestBannerList_S2C reply;
  *reply.add_banners() = banner;
  MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
  const auto& ground = tab->newGameItemPar->Rows().at(0)->Get<NewGameItem>()->ground;
  // The tab is hidden before any time passes after the reply, so the picture has to arrive while
  // the tab is inactive. The row's ground is fetched first and must take the sprite all the same.
  tab->SetActive(false);
  Pass(1);
  EXPECT_TRUE(ground->GetSprite());
}

}  // namespace
