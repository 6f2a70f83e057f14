#pragma once
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/services/Web.h"
#include "ui/PageManager.h"

// The first page, and the way from there to the login page: is there a network, is the server up,
// is the app new enough, are the resources current. The answer to each question begins the next
// step; whatever fails shows an alert whose button begins anew.
class StartPage : public Page {
  COMPONENT(StartPage, Page)
 public:
  // The open one.
  static Ref<StartPage> Instance;
  // Makes this the page that the app starts with.
  static void Connect();
  // Only major and minor numbers count; empty for what is no version.
  static std::optional<bool> IsNewer(std::string_view version);

  // What starts with the app, in this order, before the login page opens.
  struct Manager {
    const char* name;
    std::function<void()> init;
  };
  static std::vector<Manager> managers;

  // The notice of a maintenance, and the hint that the network is slow.
  Ref<SceneObject> updatePnl, netTip;
  Ref<Image> progressBar;
  Ref<Text> progressTxt, brainTipText;
  // Real time when the chain began or began anew.
  double startTime = 0;

  void Open() override;
  // Begins the chain anew.
  void DelayUpdate();
  void CheckServerStatus();
  void CheckLargeVersion();
  // Without an address the channel's own bundles count.
  void CheckNewVersion(std::string bundleUrl = {});
  // All bundles are there; `isNew`: some of them have changed in this run.
  void ResourcesAreCurrent(const std::string& version, bool isNew);
  // The last step; once it has begun it isn't begun again.
  void VersionUpdateFinish(const std::string& version);

  void OnWake() override;

 private:
  void FailWith(std::string_view textId);
  void OnVersion(const Web::Reply& reply);
  void ForceUpdate(const std::string& version, const std::string& size);
  void OnManifest(const std::string& baseUrl, const Web::Reply& reply);
  Routine FinishUp(std::string version);
  bool FetchesDamaged();
  Routine GetNetDelay();
  void ShowProgress(float part, float seconds = 0.3f);

  static void LoadScript();
  static void SaveVersionInfo(const std::string& version);
  static void LoadNecessaryBundle();
  static void NecessaryInit();
  static void DeleteInstallers();

  Tween growing_;
  float shown_ = 0;
  bool isFinishing_ = false, hasManagers_ = false;
  std::set<std::string> checkedDamage_;
};
