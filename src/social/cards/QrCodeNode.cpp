/*
 * Reads the QR codes of other users' cards through the camera and shows the user's own card in a
 * second tab. While the camera is open, OnFrame draws the current picture and from time to time
 * hands it to a job for decoding. The text comes back to Found, which closes the panel and opens
 * the profile of the user it names. Showing the scanner or regaining focus starts the camera;
 * hiding it or losing focus drops it.
 */
#include "social/cards/QrCodeNode.h"

// Has to stand before the include: it makes ZXing give its text as UTF-8 in a std::string, which
// DecodeQR returns.
#define ZX_USE_UTF8 1
#include <ZXing/ReadBarcode.h>

#include "account/UserInfoModel.h"
#include "engine/services/Jobs.h"
#include "foundation/device/NativePermissionTool.h"
#include "home/profile/PersonDataNode.h"
#include "net/MessageProcessor.h"
#include "net/protocol/accounts.pb.h"
#include "net/protocol/reports.pb.h"
#include "net/protocol/training.pb.h"
#include "social/cards/SharePnl.h"
#include "ui/NodeManager.h"
#include "ui/UIUtils.h"

EXPOSE(QrCodeSanPnl, cameraTexture, scanFrame, noticeTxt, PlayWebCamera, Found)
EXPOSE(QrCodeNode, scanTab, codeTab, scanPnl, codePnl, shareWays, sharePnl, OpenScanOrCodePanl)

// ---- The scanner

std::string QrCodeSanPnl::DecodeQR(const Picture& picture) {
  if (!picture) return {};
  // The view points into the picture's own pixels, four bytes each with the last ignored, so the
  // picture must outlive the reading.
  const ZXing::ImageView view(picture.At(0, 0), picture.Width(), picture.Height(),
                              ZXing::ImageFormat::RGBX);
  // The slower, thorough search is left out: a frame that can't be read is soon followed by
  // another.
  const auto hints =
      ZXing::DecodeHints().setFormats(ZXing::BarcodeFormat::QRCode).setTryHarder(false);
  const ZXing::Result result = ZXing::ReadBarcode(view, hints);
  return result.isValid() ? result.text() : "";
}

void QrCodeSanPnl::OnEnable() {
  // OnFocus calls PlayWebCamera without this reset, so a mere return to the app doesn't ask for
  // the permission again.
  isAsked_ = false;
  PlayWebCamera();
}

void QrCodeSanPnl::OnDisable() {
  camera_ = nullptr;
  for (const auto& part : {cameraTexture, scanFrame}) part->SetActive(false);
}

void QrCodeSanPnl::OnFocus(bool isFocus) {
  if (!isFocus)
    OnDisable();
  else if (IsActive())
    PlayWebCamera();
}

void QrCodeSanPnl::PlayWebCamera() {
  HOTFIX();
  constexpr double kOpening = 3;
  noticeTxt->SetText("");
  // For three seconds a missing picture is put down to a camera that is still opening; after that
  // OnFrame shows the notice.
  noticeAt_ = Clock::RealTime() + kOpening;
  const auto granted = [this] {
    if (IsActive()) PlayWebCamera();
  };
  // The user is asked once each time the scanner is opened.
  if (!Device::Current().IsAllowed(PermissionCode::CAMERA)) {
    noticeTxt->SetTextId("cards.cameraNotAllowed");
    if (!std::exchange(isAsked_, true))
      NativePermissionTool::Instance().RequestPermission(PermissionCode::CAMERA,
                                                         Bind(this, granted));
    return;
  }
  camera_ = Device::Current().OpenViewfinder();
  if (!camera_) noticeTxt->SetTextId("cards.noCamera");
}

void QrCodeSanPnl::OnFrame() {
  if (!camera_) return;
  Picture picture = camera_();
  if (!picture) {
    // Another program may have it.
    if (!cameraTexture->Host().ActiveSelf() && Clock::RealTime() > noticeAt_)
      noticeTxt->SetTextId("cards.noCamera");
    return;
  }
  noticeTxt->SetText("");
  for (const auto& part : {cameraTexture, scanFrame}) part->SetActive(true);
  UIUtils::ShowCropped(*cameraTexture,
                       std::make_shared<const Sprite>(std::make_shared<Texture>(picture)));
  if (!isDecoding_ && Clock::RealTime() >= nextDecoding_) Scaning(std::move(picture));
}

void QrCodeSanPnl::Scaning(Picture picture) {
  constexpr double kBetween = 0.5;
  isDecoding_ = true;
  // Counted from the start of a job: one of 0.2 s is followed by the next 0.5 s after its start,
  // one of 0.8 s by the next picture after its end.
  nextDecoding_ = Clock::RealTime() + kBetween;
  const Callback<const std::string&> decoded = Bind(this, &QrCodeSanPnl::Found);
  // The job holds the picture itself and calls a static method, so the decoding touches no member
  // of the scanner.
  Jobs::Run([picture = std::move(picture)] { return DecodeQR(picture); },
            [decoded](const std::string& text) { decoded(text); });
}

// Other codes are none of ours: it goes on looking.
void QrCodeSanPnl::Found(const std::string& text) {
  HOTFIX(text);
  // Cleared for an empty text too, or no further picture would be decoded.
  isDecoding_ = false;
  const std::string user = SharePnl::UserIn(text);
  if (user.empty() || !IsActive()) return;
  NodeManager::CloseNode<QrCodeNode>();
  OtherPersionDataNode::OpenOtherPersionDataNodeById(user, "", false);
}

// ---- The panel

void QrCodeNode::OpenScanOrCodePanl(bool openScanPnl) {
  HOTFIX_STATIC(openScanPnl);
  auto* node = NodeManager::OpenNode<QrCodeNode>();
  if (!node) return;
  (openScanPnl ? node->scanTab : node->codeTab)->SetOn(true);
  // Called outright, so that the panels are right even if SetOn raises no change.
  node->ShowTab(openScanPnl);
}

void QrCodeNode::Init() {
  HOTFIX();
  Node::Init();
  // One listener serves both tabs: when the scan tab goes off, the same call shows the card.
  scanTab->onChanged.Add(this, &QrCodeNode::ShowTab);
  shareWays->component = "ShareQrCodeCreatePnl";
  shareWays->card = [this] { return sharePnl.Get(); };
  // The card says what the user has reached by now; it is drawn anew with the later answers.
  Request<wire::GetBrainValue_S2C>(this, wire::GetBrainValue_C2S(), [] {}, UntilAnswered());
  Request<wire::GetUserInfo_S2C>(this, wire::GetUserInfo_C2S(), [] {}, UntilAnswered());
  Request<wire::TrainInfo_S2C>(
      this, wire::TrainInfo_C2S(),
      [](const wire::TrainInfo_S2C& reply) {
        UserInfoModel& user = UserInfoModel::Instance();
        // The total goes into the model before the event, because SharePnl reads it from there
        // when it redraws.
        user.addTrainDay = reply.add_up_days();
        user.userInfoChange(user);
      },
      UntilAnswered());
}

void QrCodeNode::ShowTab(bool isScanner) {
  scanPnl->SetActive(isScanner);
  codePnl->SetActive(!isScanner);
}
