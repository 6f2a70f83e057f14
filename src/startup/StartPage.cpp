/*
 * Leads the start through a chain of callbacks: DelayUpdate looks for a network, CheckServerStatus
 * and CheckLargeVersion ask the server, CheckNewVersion fetches the list of bundles and OnManifest
 * has it compared in a job. Once nothing is missing, VersionUpdateFinish starts FinishUp, which
 * loads script and bundles, starts the managers and opens the login page. isFinishing_ locks the
 * chain during that last step, and checkedDamage_ holds the damaged files that the latest
 * comparison took into account.
 */
#include "startup/StartPage.h"

#include <algorithm>
#include <charconv>

#include "engine/services/Files.h"
#include "engine/services/Jobs.h"
#include "engine/services/Preferences.h"
#include "engine/template/Assets.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConstantUtils.h"
#include "foundation/DownloadManager.h"
#include "foundation/EternalGameObject.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/LanguageConstantUtils.h"
#include "foundation/LogUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/NetWorkConfigUtils.h"
#include "startup/BrainTips.h"
#include "startup/GuideNode.h"
#include "startup/ResourceCheck.h"
#include "startup/UpdateVersionNode.h"
#include "startup/UpdateVersionTipNode.h"
#include "ui/TipManager.h"
#include "ui/UIEvents.h"

EXPOSE(StartPage, updatePnl, netTip, progressBar, progressTxt, brainTipText, startTime)

namespace {

constexpr double kLeastSeconds = 1;
constexpr float kLeaving = 0.15f;
// How far the bar is when a step begins.
constexpr float kBegun = 0.1f, kServerIsUp = 0.3f, kAppIsCurrent = 0.5f,
                kResourcesAreCurrent = 0.7f;

// "2.4.0" is {2, 4}; none without two numbers.
std::optional<std::pair<int, int>> MajorAndMinor(std::string_view version) {
  std::pair<int, int> numbers;
  const char* const end = version.data() + version.size();
  const auto major = std::from_chars(version.data(), end, numbers.first);
  // A number has to come first and a dot right behind it: "2" and "2x4" both end here.
  if (major.ec != std::errc() || major.ptr == end || *major.ptr != '.') return {};
  const auto minor = std::from_chars(major.ptr + 1, end, numbers.second);
  // Behind the second number only the end or another dot may follow: "2.4" passes, "2.4b" doesn't.
  if (minor.ec != std::errc() || (minor.ptr != end && *minor.ptr != '.')) return {};
  return numbers;
}

// Stands in when the page's own template, or what it is made of, can't be read: the way to a whole
// copy leads through this page. Needs no bundle.
constexpr const char* kBarePage = R"(
<StartPage>
  <Group name="main">
    <Image name="track" size="600 16" bottom="364" color="#E3E6F3" radius="8">
      <Image name="progressBar" left="0" right="0" top="0" bottom="0" color="#4D5BFF" radius="8"
             fill="FromLeft" fillAmount="0"/>
    </Image>
    <Text name="progressTxt" color="#656B8F" bottom="288"/>
    <Text name="brainTipText" color="#656B8F" bottom="80"/>
  </Group>
  <Group name="netTip" active="false"/>
  <Group name="updatePnl" active="false"/>
</StartPage>)";

}  // namespace

Ref<StartPage> StartPage::Instance;
std::vector<StartPage::Manager> StartPage::managers;

void StartPage::Connect() {
  EternalGameObject::whenStarted = [] {
    if (PageManager::Instance().OpenPage<StartPage>()) return;
    auto& source = Assets::Current().templateSource;
    // For the length of one OpenPage each template asked for is the bare page. The usual source
    // has to be back before another page is opened.
    const auto usual = std::exchange(source, [](std::string_view) { return kBarePage; });
    PageManager::Instance().OpenPage<StartPage>();
    source = usual;
  };
  // False when no start page is open and so nothing was begun anew.
  DownloadManager::restartChain = [] {
    if (!Instance) return false;
    Instance->DelayUpdate();
    return true;
  };
}

std::optional<bool> StartPage::IsNewer(std::string_view version) {
  const auto offered = MajorAndMinor(version);
  if (!offered) return {};
  // Pairs compare by major number first: {2, 10} is above {2, 9}, and {3, 0} above both. If the
  // app's own version can't be read, its empty optional ranks lowest and the offered one counts as
  // newer.
  return offered > MajorAndMinor(MiscUtils::GetVersionName());
}

void StartPage::OnWake() { Instance = this; }

void StartPage::Open() {
  Page::Open();
  brainTipText->SetText(BrainTips::ForNow());
  ShowProgress(0, 0);
  DelayUpdate();
  (void)Start(GetNetDelay());
}

void StartPage::FailWith(std::string_view textId) {
  TipManager::AlertThen(textId, Bind(this, &StartPage::DelayUpdate));
  TipManager::NameSure("900500119");
}

void StartPage::DelayUpdate() {
  // FinishUp may be waiting between two frames; a new chain must not run beside it.
  if (isFinishing_) return;
  NodeManager::CloseNode<UpdateVersionNode>(false);
  // FinishUp counts its least time from here, so after a retry it is measured anew.
  startTime = Clock::RealTime();
  if (!Web::HasNetwork(NetWorkConfigUtils::HttpGetServerStatusUrl()))
    return FailWith(LanguageConstantUtils::OthLanguage22);
  ShowProgress(kBegun);
  CheckServerStatus();
}

void StartPage::CheckServerStatus() {
  const auto answered = [this](bool isMaintained) {
    // A maintenance ends the chain: the notice is shown and no further step begins.
    if (isMaintained) return updatePnl->SetActive(true);
    // A local version skips the questions about app version and bundles.
    if (EternalGameObject::isLocalVersion) return VersionUpdateFinish({});
    ShowProgress(kServerIsUp);
    CheckLargeVersion();
  };
  NetWorkConfigUtils::CheckServerStatus(Bind(this, answered), Bind(this, [this] {
                                          FailWith(LanguageConstantUtils::REQUESTFALIURE);
                                        }));
}

void StartPage::CheckLargeVersion() {
  MiscUtils::SendHttpPostRequest(
      NetWorkConfigUtils::HttpCheckVersion(),
      {{"channel", MiscUtils::GetChannel()}, {"version", MiscUtils::GetVersionName()}},
      Bind(this, &StartPage::OnVersion),
      Bind(this, [this] { FailWith(LanguageConstantUtils::REQUESTFALIURE); }));
}

void StartPage::OnVersion(const Web::Reply& reply) {
  const JsonData answer = JsonData::Parse(reply.body);
  const JsonData& data = answer["data"];
  const std::string version = data.TryGetString("version");
  const int status = answer.TryGetInt("status", -1);
  const std::optional<bool> isNewer = IsNewer(version);
  // A status other than 1 is a refusal. Without a status the answer still counts if its version
  // can be read; with neither, it is treated as a failed request. Status 1 without a readable
  // version means that nothing newer is offered, and the chain goes on to the bundles.
  const bool isRefused = answer.Has("status") && status != 1;
  if (isRefused) {
    LogUtils::LogError(
        "更新失败，错误码：" + std::to_string(status) + " :" + answer.TryGetString("message"),
        true);
    return FailWith(LanguageConstantUtils::UPDATE_FAILURE);
  }
  if (!isNewer && status != 1) return FailWith(LanguageConstantUtils::REQUESTFALIURE);
  if (!isNewer.value_or(false)) return CheckNewVersion();
  if (data.TryGetInt("forcedUpdate") == 1)
    ForceUpdate(version, data.TryGetString("size"));
  else
    UpdateVersionTipNode::OpenNode(version);
}

// Where the app can't install anything itself, the alert comes back until the user has done so.
void StartPage::ForceUpdate(const std::string& version, const std::string& size) {
  // Holds copies of both strings, as the button is pressed long after this call has returned.
  const auto update = [this, version, size] {
    if (!UpdateVersionNode::UpdateApk(version, size)) ForceUpdate(version, size);
  };
  TipManager::AlertThen("100100030", Bind(this, update));
  TipManager::NameSure("900500105");
}

void StartPage::CheckNewVersion(std::string bundleUrl) {
  ShowProgress(kAppIsCurrent);
  if (bundleUrl.empty()) bundleUrl = NetWorkConfigUtils::BundleDownLoadUrl();
  const WebCallback answered =
      Bind(this, [this, bundleUrl](const Web::Reply& reply) { OnManifest(bundleUrl, reply); });
  // One callback serves success and failure, because OnManifest needs the failed reply too in
  // order to try the common address.
  MiscUtils::SendHttpGetRequest(bundleUrl + ConstantUtils::BundleInfoConfigName, answered, answered,
                                30);
}

void StartPage::OnManifest(const std::string& baseUrl, const Web::Reply& reply) {
  const JsonData manifest = reply.IsGood() ? JsonData::Parse(reply.body) : JsonData();
  // A failed request and a reply without an array of files both count as no list. The common
  // address is tried next; the comparison with it keeps a second failure from asking there again
  // and leads to the alert instead.
  if (!manifest["files"].IsArray()) {
    const std::string common = NetWorkConfigUtils::BundleDownLoadCommonUrl();
    if (baseUrl != common) return CheckNewVersion(common);
    LogUtils::Log(reply.errorText + "+ 异常地址：" + baseUrl + ConstantUtils::BundleInfoConfigName);
    return FailWith(LanguageConstantUtils::UPDATE_FAILURE);
  }
  // Digests of large files take their time.
  checkedDamage_ = BundleManager::Instance().Damaged();
  const ResourceCheck check(baseUrl, checkedDamage_);
  // The job gets copies of the check and the text and parses the list itself, so it holds no
  // reference to the page or the reply.
  const auto compare = [check, text = reply.body] { return check.Run(JsonData::Parse(text)); };
  const Callback<const ResourceCheck::Result&> compared =
      Bind(this, [this](const ResourceCheck::Result& result) {
        if (result.missing.empty()) return ResourcesAreCurrent(result.version, result.isChanged);
        UpdateVersionNode::UpdateVersion(result.missing, result.version, result.bytes);
      });
  Jobs::Run(compare, [compared](const ResourceCheck::Result& result) { compared(result); });
}

void StartPage::ResourcesAreCurrent(const std::string& version, bool isNew) {
  BundleManager::RememberDamaged({});
  // Config, texts and face may have been read from copies that no longer count, so they are
  // renewed before the login page needs them.
  if (isNew) {
    CommonConfigManager::Clear();
    MultilingualManager::LoadLanguageConfig();
    BundleManager::Instance().LoadFace();
  }
  // Both ways end in VersionUpdateFinish; on a first run GuideNode calls it when its button is
  // pressed.
  if (EternalGameObject::Instance().firstRun)
    GuideNode::OpenGuideNode(version);
  else
    VersionUpdateFinish(version);
}

// ---- The last step ------------------------------------------------------------------------------

void StartPage::VersionUpdateFinish(const std::string& version) {
  // Another press of the introduction's button ends here, so that two runs of FinishUp don't
  // overlap.
  if (isFinishing_) return;
  isFinishing_ = true;
  (void)Start(FinishUp(version));
}

// The version is taken by value: the caller's string may be gone once the routine has been
// suspended.
Routine StartPage::FinishUp(std::string version) {
  // The introduction hides this page.
  const float leaving = EternalGameObject::Instance().firstRun ? 0 : kLeaving;
  // The fade is part of the least time: for a chain begun at 100 s the wait ends at 100.85, the
  // fade takes 0.15, and the login page opens at 101 at the earliest. Without a fade the wait
  // itself lasts until 101.
  const double end = startTime + kLeastSeconds - static_cast<double>(leaving);
  LoadScript();
  ShowProgress(kResourcesAreCurrent);
  // Lets the bar be drawn before the loading holds up the thread.
  co_await NextFrame();
  // Within the second that passes anyway.
  LoadNecessaryBundle();
  // If the loading has used up the time already, there is no wait.
  if (const double left = end - Clock::RealTime(); left > 0) {
    ShowProgress(1, static_cast<float>(left));
    co_await RealSeconds(left);
  }
  // Loading can bring new damage to light. The routine ends before the version is saved and the
  // managers start, since the new chain comes back here.
  if (FetchesDamaged()) co_return;
  SaveVersionInfo(version);
  // After damage the chain can get here a second time in one run; the exchange lets the managers
  // start only the first time.
  if (!std::exchange(hasManagers_, true)) NecessaryInit();
  DeleteInstallers();
  // The login page goes on with the same face.
  if (leaving > 0) co_await Tween::Opacity(*main, 0, leaving);
  UIEvents::systemBars({.navigationBar = true, .statusBar = false});
  // If the login page fails to open because of new damage, the chain runs again on this page,
  // which the fade has made invisible.
  if (!PageManager::Instance().OpenPage("LoginPage") && FetchesDamaged()) main->SetOpacity(1);
}

// What came with the app may turn out to be damaged after the check; then there is another one.
bool StartPage::FetchesDamaged() {
  const auto damaged = BundleManager::Instance().Damaged();
  // New damage is what the last comparison didn't know of: after a check with {a}, finding {a}
  // changes nothing, but {a, b} begins the chain again. Otherwise a file that stays damaged would
  // send it round without end. std::includes needs both ranges sorted.
  const bool isKnown =
      std::includes(checkedDamage_.begin(), checkedDamage_.end(), damaged.begin(), damaged.end());
  if (isKnown || EternalGameObject::isLocalVersion) return false;
  // Has to be cleared first, or DelayUpdate would return at once.
  isFinishing_ = false;
  DelayUpdate();
  return true;
}

// The newest script; its signature must fit the key that came with the program, and its number must
// not be below that of an earlier one.
void StartPage::LoadScript() {
  BundleManager& bundles = BundleManager::Instance();
  const std::string script = bundles.GetBundleFile("CommonResources/HotFix");
  if (script.empty()) return;
  const std::string key = GlobalVariableUtils::StreamingAssetBundleFolderPath() + "hotfix.pub";
  const int lowest = static_cast<int>(Preferences::GetInt(ConstantUtils::HotfixKey));
  // The lowest number is raised only after a successful load, so a script that is turned down
  // leaves it as it was.
  if (Hotfix::Load(script, bundles.GetBundleFile("CommonResources/hotfixsign"),
                   Files::Read(key).value_or(""), lowest))
    Preferences::SetInt(ConstantUtils::HotfixKey, Hotfix::NumberOf(script));
}

void StartPage::SaveVersionInfo(const std::string& version) {
  // A local version arrives here empty and leaves the stored one in place.
  if (!version.empty()) Preferences::SetText(ConstantUtils::VersionKey, version);
}

void StartPage::LoadNecessaryBundle() {
  BundleManager& bundles = BundleManager::Instance();
  // Only empty references are filled, so a second pass of FinishUp tries again just those that are
  // still empty.
  const auto load = [&bundles](BundleRef& kept, const char* sheet) {
    if (!kept)
      kept = bundles.GetSpriteBundle(sheet, GlobalVariableUtils::CommonResourcesFolderName);
  };
  load(EternalGameObject::commonBgAb, "Common/Background");
  load(EternalGameObject::commonBasicspriteAb, "Common/Basicsprite");
  load(EternalGameObject::commonButtonAb, "Common/Button");
  load(EternalGameObject::otherSpriteAb, "Common/OtherSprite");
  load(EternalGameObject::commonIconAb, "Common/Icon");
  if (!EternalGameObject::fontJdzytj)
    EternalGameObject::fontJdzytj = bundles.GetBundle("Font/jdzytj");
}

// The texts are current: they were read again where a bundle had changed.
void StartPage::NecessaryInit() {
  for (const Manager& manager : managers) {
    // An exception is reported under the manager's name and the next one starts all the same, so a
    // single failure doesn't keep the login page from opening.
    try {
      manager.init();
    } catch (...) {
      ReportException(&Stage::Lasting(), manager.name);
    }
  }
}

// What has been installed; a part of the next one stays, to be resumed.
void StartPage::DeleteInstallers() {
  const std::string folder = GlobalVariableUtils::APKFolderPath();
  // "a.apk" is deleted, "a.apk.temp" stays.
  for (const std::string& name : Files::List(folder))
    if (name.find(".temp") == name.npos) Files::Delete(folder + name);
}

// ---- What the user sees meanwhile ---------------------------------------------------------------

void StartPage::ShowProgress(float part, float seconds) {
  const auto show = [this](float now) {
    // Follows each step of the growth, so the next one begins where the bar really is, even if
    // this one is cut short.
    shown_ = now;
    progressBar->SetFillAmount(now);
    progressTxt->SetText(
        MultilingualManager::Format("900500102", static_cast<int>(std::lround(now * 100))));
  };
  // A growth still under way would go on setting the bar against the new value.
  growing_.Stop();
  if (seconds > 0)
    growing_ = Tween::Number(shown_, part, seconds, Bind(this, show)).With(Ease::Linear);
  else
    show(part);
}

Routine StartPage::GetNetDelay() {
  // Looks again every three seconds, so the hint also goes away once the network has recovered.
  while (true) {
    co_await RealSeconds(3);
    netTip->SetActive(EternalGameObject::Instance().IsNetSlow());
  }
}
