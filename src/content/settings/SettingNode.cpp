/*
 * Runs the settings page and the panel that measures and clears the download folders. `Init` binds
 * switches and rows once, then listens for changes of the user's data; `Refresh` writes the
 * account's state into the rows on such a change and whenever the page opens. Sizes are counted in
 * jobs, and their result goes through `ClearCachePanl::Show` both to the panel's own text and, by
 * way of `measured`, to the cache row of the page. So `measured` has to be set before the first
 * count is started.
 */
#include "content/settings/SettingNode.h"

#include <filesystem>

#include "account/BindWQNode.h"
#include "account/UserInfoModel.h"
#include "content/settings/AppCommentTipNode.h"
#include "content/settings/SoundSwitches.h"
#include "engine/services/Jobs.h"
#include "foundation/AchromatopsiaManger.h"
#include "foundation/DelegateManager.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/NativeMarketTools.h"
#include "foundation/device/ThirdPartySdkManager.h"
#include "share/HeadFrame.h"
#include "share/RuntimeTool.h"
#include "ui/EyeShiedPnl.h"
#include "ui/LoadingPnl.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(ClearCachePanl, descriibe, confirmBtn, OpenAnim, SizeText, Clear)
EXPOSE(SettingNode, IsOpenEyeShield, selfData, brainScience, bindPhone, resetPassword, bindWQBtn,
       clearCache, aboutUs, commentUs, logoutId, exitLogin, radioBtnM, radioBtnS, radioBtnA,
       radioBtnEye, bindStatusText, setPasswordText, bindWQStatusTxt, cacheText, head,
       clearCachePanl, Refresh)

bool SettingNode::IsOpenEyeShield = false;

namespace {

namespace fs = std::filesystem;

std::vector<std::string> CacheFolders() {
  return {GlobalVariableUtils::SpriteFolderPath(), GlobalVariableUtils::ArchiveFolderPath(),
          GlobalVariableUtils::APKFolderPath(), GlobalVariableUtils::AudioFolderPath()};
}

// Adds up the regular files at every depth. A folder that is missing or can't be read ends only
// its own loop, since opening the next one sets `error` anew; what was counted until then stays in
// the sum.
int64_t SizeOf(const std::vector<std::string>& folders) {
  int64_t bytes = 0;
  std::error_code error;
  for (const std::string& folder : folders)
    for (auto file = fs::recursive_directory_iterator(folder, error);
         !error && file != fs::recursive_directory_iterator(); file.increment(error))
      if (std::error_code none; file->is_regular_file(none))
        bytes += static_cast<int64_t>(file->file_size(none));
  return bytes;
}

std::string TextOf(std::string_view id) { return MultilingualManager::GetTextDescribeFromId(id); }

}  // namespace

// ---- The cache

std::string ClearCachePanl::SizeText(int64_t bytes) {
  constexpr int64_t kKilo = 1024, kMega = kKilo * kKilo, kGiga = kMega * kKilo;
  // Whole units are cut, not rounded: 1023 bytes give "0kb", 1536 give "1kb", and one byte less
  // than 6 MB gives "5M". Only gigabytes keep a decimal, so 1.5 times `kGiga` gives "1.5G".
  if (bytes < kKilo) return "0kb";
  if (bytes < kMega) return std::to_string(bytes / kKilo) + "kb";
  if (bytes < kGiga) return std::to_string(bytes / kMega) + "M";
  return MiscUtils::Format("{0:F1}G", static_cast<float>(bytes) / static_cast<float>(kGiga));
}

void ClearCachePanl::OnStart() {
  PopUp::OnStart();
  PointerListener::Get(confirmBtn)->onClick.Add(this, &ClearCachePanl::Clear);
}

void ClearCachePanl::OpenAnim() {
  HOTFIX();
  // Opens at once; the size is filled in when the count is done.
  Open();
  Measure();
}

void ClearCachePanl::Measure() {
  const Callback<int64_t> show = Bind(this, &ClearCachePanl::Show);
  // The folder list is built here, before the job starts, so the worker touches neither the panel
  // nor the path getters.
  Jobs::Run([folders = CacheFolders()] { return SizeOf(folders); },
            [show](int64_t bytes) { show(bytes); });
}

void ClearCachePanl::Show(int64_t bytes) {
  descriibe->SetText(MultilingualManager::Format("463800440", SizeText(bytes)));
  measured(SizeText(bytes));
}

// One pass; what can't be deleted stays, and is told.
void ClearCachePanl::Clear() {
  HOTFIX();
  LoadingPnl::OpenLoadingPnl(TextOf("settings.clearing"));
  // Gets the bytes counted after the deletion, so panel and row show what is really left. The
  // limit of 1024 is the one below which `SizeText` says "0kb": the toast for success goes with
  // exactly that text.
  const auto done = [this](int64_t left) {
    Show(left);
    TipManager::Toast(left < 1024 ? "463800450" : "settings.notAll");
    Close();
  };
  const Callback<int64_t> tell = Bind(this, done);
  Jobs::Run(
      [folders = CacheFolders()] {
        for (const std::string& folder : folders) {
          std::error_code error;
          // With an error code nothing is thrown, and a folder that fails doesn't keep the
          // following ones from being emptied. The folders themselves go too; `SizeOf` counts a
          // missing one as 0.
          fs::remove_all(folder, error);
        }
        return SizeOf(folders);
      },
      [tell](int64_t left) {
        // Stands outside the bound callback, so that closing the loading panel doesn't depend on
        // it.
        LoadingPnl::CloseLoading();
        tell(left);
      });
}

// ---- The page

void SettingNode::Init() {
  HOTFIX();
  Node::Init();
  BindSwitches();
  BindRows();
  UserInfoModel& user = UserInfoModel::Instance();
  DelegateManager::AddDelegate(user.userInfoChange, this, &SettingNode::Refresh);
  // Must come before `Measure`, whose result reaches the row through this callback.
  clearCachePanl->measured =
      Bind(this, [this](const std::string& size) { cacheText->SetText(size); });
  clearCachePanl->Measure();
}

void SettingNode::Open() {
  HOTFIX();
  Node::Open();
  Refresh(UserInfoModel::Instance());
}

void SettingNode::BindSwitches() {
  BindSoundSwitches(*radioBtnM, *radioBtnS);
  // Each switch gets its value before its handler, so showing the stored state can't run the
  // handler as if the user had tapped.
  radioBtnA->SetValue(AchromatopsiaManger::IsAchromatopsia());
  radioBtnA->onValueChanged = Bind(this, [](bool isOn) {
    if (isOn) TipManager::Toast("351000737");
    AchromatopsiaManger::SetAchromatopsia(isOn);
  });
  radioBtnEye->SetValue(IsOpenEyeShield);
  radioBtnEye->onValueChanged = Bind(this, [](bool isOn) {
    IsOpenEyeShield = isOn;
    EyeShiedPnl::OpenEyeShieldPnl(isOn);
  });
}

void SettingNode::BindRows() {
  const auto open = [this](const Ref<SceneObject>& row, const char* panel) {
    // A row is shown only if a type is registered under the panel's name, so the string must match
    // the class name exactly. The click keeps the bare pointer, which is fine for literals; a name
    // built at run time would have to be copied.
    row->SetActive(TypeInfo::ByName(panel));
    PointerListener::Get(row)->onClick.Add(this, [panel] { NodeManager::OpenNode(panel); });
  };
  open(selfData, "PersionalDataNode");
  open(brainScience, "MailAdressNode");
  open(aboutUs, "AboutUsNode");
  open(bindPhone, "BindPhoneNode");
  PointerListener::Get(resetPassword)->onClick.Add(this, [] {
    // Read at the tap, not when the row is bound, because a phone may have been added since. A
    // known phone wins over being a visitor; with neither, only a toast appears.
    const UserInfoModel& user = UserInfoModel::Instance();
    if (!user.phone.empty()) return (void)NodeManager::OpenNode("ResetPasswordNode");
    // A visitor proves a number on the way.
    if (user.isVisitor) return (void)NodeManager::OpenNode("VisitorBindPhoneNode");
    TipManager::Toast("700100308");
  });
  bindWQBtn->SetActive(ThirdPartySdkManager::Instance().IsWechatInstalled());
  PointerListener::Get(bindWQBtn)->onClick.Add(this, [] {
    // Once everything is bound there is nothing left to add, so the page isn't opened.
    if (UserInfoModel::Instance().userBindType == wire::USER_ALL_BIND)
      return TipManager::Toast("463100100");
    BindWQNode::OpenNode(BindWQNode::UseType::BindWQ);
  });
  PointerListener::Get(logoutId)->onClick.Add(
      this, [] { BindWQNode::OpenNode(BindWQNode::UseType::LogOutID); });
  PointerListener::Get(clearCache)->onClick.Add(this, [this] { clearCachePanl->OpenAnim(); });
  commentUs->SetActive(NativeMarketTools::Instance().HasAnyMarket() > 0);
  PointerListener::Get(commentUs)->onClick.Add(this, [] {
    NativeMarketTools::Instance().OpenMarket();
    AppCommentTipNode::SetAppCommentStatus();
  });
  PointerListener::Get(exitLogin)->onClick.Add(this, [] {
    TipManager::OpenTip(TipType::ChooseTip, "450600023", 0,
                        Bind(&Stage::Lasting(), &RuntimeTool::ExitLogin));
    TipManager::NameSure("settings.exit");
  });
}

void SettingNode::Refresh(UserInfoModel& user) {
  HOTFIX(user);
  head->SetHeadFrame(user.matchActiveRankIndex, user.sex, user.headImgUrl);
  bindStatusText->SetText(TextOf(user.phone.empty() ? "700100148" : "700100149"));
  setPasswordText->SetText(TextOf(user.isSetPassWord ? "100300008" : "450900006"));
  // Indexed by the number of `userBindType`, which must lie between 0 and 3; a new bind type needs
  // its text here at the matching place. Entry 0 is the same text that an account without a phone
  // gets above.
  constexpr const char* kBound[] = {"700100148", "463100020", "463100030", "463100040"};
  bindWQStatusTxt->SetText(TextOf(kBound[user.userBindType]));
}
