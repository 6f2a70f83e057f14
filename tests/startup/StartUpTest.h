#pragma once
#include "engine/template/Assets.h"
#include "foundation/ConstantUtils.h"
#include "foundation/MultilingualManager.h"
#include "startup/StartPage.h"
#include "tests/net/AppTest.h"
#include "ui/NodeManager.h"
#include "ui/TipItem.h"
#include "ui/UIEvents.h"

// The app from its first frame to the login page.
class StartUpTest : public AppTest {
 protected:
  static constexpr double kFrame = 0.02;

  void SetUp() override {
    AppTest::SetUp();
    Preferences::SetInt(ConstantUtils::FirstRunKey, 0);
    UIEvents::quit.Add(&Stage::Lasting(), [this] { ++quits; });
    StartPage::managers = {{"counted", [this] { ++inits; }}};
  }
  void TearDown() override {
    Hotfix::Unload();
    StartPage::managers.clear();
    Web::SetNetwork(true);
    AppTest::TearDown();
  }
  void Begin() {
    BundleManager::Instance();
    // The class of the login page belongs to a later room.
    const auto packagedSource = Assets::Current().templateSource;
    Assets::Current().templateSource = [packagedSource](std::string_view path) {
      const std::string source = packagedSource(path);
      return source.starts_with("<LoginPage") ? "<Page/>" : source;
    };
    StartPage::Connect();
    EternalGameObject::Instance();
    Stage::Frame(0);
  }

  // What the user has in front of them.
  static std::string Seen() {
    if (TipItem* tip = TipManager::GetCurrentShowTip()) {
      const std::string& text = tip->describeTxt->GetText();
      for (const char* id : {"100100023", "100100024", "100100027", "100100030", "100100032",
                             "150500070", "150500080", "150500230"})
        if (text == MultilingualManager::GetTextDescribeFromId(id)) return id;
      return text;
    }
    if (Node* node = NodeManager::GetLastNode(false)) return node->Name();
    Page* page = PageManager::Instance().currentPage.Get();
    if (!page) return "nothing";
    if (auto* start = dynamic_cast<StartPage*>(page))
      return start->updatePnl->IsActive() ? "notice" : "StartPage";
    return page->Name();
  }
  // Until something else than the start page is seen, or nothing comes for a long time.
  static std::string Next(double seconds = 60) {
    for (double time = 0; time < seconds && Seen() == "StartPage"; time += kFrame)
      Stage::Frame(kFrame);
    return Seen();
  }

  int inits = 0, quits = 0;
};
