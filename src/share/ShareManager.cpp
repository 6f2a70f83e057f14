/*
 * Turns a request to share into a SharedItem, encodes its pictures in a job and passes it to the
 * messenger on the device. The answer comes back as a string to WechatCallBack or QQCallBack; a
 * success shows a toast, runs the waiting callbacks and sends a report. CopyLink has no answer to
 * wait for and does all this at once. The report reads the static shareComponent at the moment it
 * is sent, so that has to be set before the share. Screenshots take another path: they are
 * encoded, uploaded and reported, and come back as a link.
 */
#include "share/ShareManager.h"

#include <utility>

#include "engine/services/Jobs.h"
#include "foundation/BundleManager.h"
#include "foundation/ConstantUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/device/ThirdPartySdkManager.h"
#include "net/MessageProcessor.h"
#include "share/RuntimeTool.h"
#include "ui/TipManager.h"

EXPOSE(ShareManager, WechatShareImage, WechatShareText, WechatShareUrl, QQShareImage, QQShareUrl,
       CopyLink, SetShareWechatCallBack, SetShareQQCallBack, WechatCallBack, QQCallBack,
       ShareBurialPoint, shareComponent)

std::string ShareManager::shareComponent;

namespace {

// Applies to the thumbnail alone; the shared picture is encoded with the default quality.
constexpr int kThumbQuality = 40;
constexpr Vec2 kThumbSize{150, 150};

constexpr const char* kShared = "450200001";
constexpr const char* kCancelled = "350200011";
constexpr const char* kFailed = "350200010";
constexpr const char* kLinkCopied = "900700101";

// The actions of a finished share, which may add others for the next one.
template <class Code>
void RunAll(std::vector<Callback<Code>>& actions) {
  // exchange empties the list before the first action runs. An action that registers another one
  // then adds to the new list and doesn't disturb this loop, and none runs twice.
  for (const auto& action : std::exchange(actions, {})) action(Code::Success);
}

// A sprite as a picture of its own, on white.
Picture CutOut(const Sprite& sprite) {
  // The texture can be larger than the sprite, so just the sprite's rectangle is taken; the casts
  // drop fractions of a pixel.
  Picture picture = sprite.texture->Pixels().Cropped(
      static_cast<int>(sprite.x), static_cast<int>(sprite.y), static_cast<int>(sprite.width),
      static_cast<int>(sprite.height));
  for (int y = 0; y < picture.Height(); ++y)
    for (int x = 0; x < picture.Width(); ++x) {
      uint8_t* pixel = picture.At(x, y);
      // On white, a premultiplied colour gains 255 minus alpha: 100 at alpha 128 becomes 227, and
      // a fully transparent pixel becomes 255. min keeps the sum from wrapping round in the byte.
      for (int c = 0; c < 3; ++c)  // the colours are premultiplied
        pixel[c] = static_cast<uint8_t>(std::min(255, pixel[c] + 255 - pixel[3]));
      // Comes after the colours, which still need the old alpha.
      pixel[3] = 255;
    }
  return picture;
}

// By its name or number; whatever else comes means that it failed.
WechatErrorCode CodeOf(const std::string& text) {
  // "-2" gives ErrorUserCancel. Text that can't be converted throws, and the catch makes it
  // ErrorCommon, so an odd answer never gets out of here as an exception.
  try {
    Value value;
    value.data = text;
    return text.empty() ? WechatErrorCode::ErrorCommon : value.As<WechatErrorCode>();
  } catch (const std::exception&) {
    return WechatErrorCode::ErrorCommon;
  }
}

}  // namespace

void ShareManager::OnWake() {
  auto& messengers = ThirdPartySdkManager::Instance();
  messengers.RegisterAppWechat();
  messengers.RegisterAppQQ();
}

// A given picture wins. The app's own is cut out at the first need and kept; if its sprite isn't
// found, the result is empty and the next call tries again.
Picture ShareManager::ThumbOr(const Picture& given) {
  if (given) return given;
  if (!shareThumbIcon_)
    if (const SpriteRef sprite = BundleManager::Instance().GetSprite(
            std::string("Common/Icon/") + ConstantUtils::CommonShareThumbIconName))
      shareThumbIcon_ = CutOut(*sprite);
  return shareThumbIcon_;
}

void ShareManager::Send(Messenger messenger, SharedItem item, const Picture& picture,
                        const Picture& thumbnail) {
  const Callback<SharedItem> share = Bind(this, [this, messenger](const SharedItem& ready) {
    // The answer's handler is chosen here: any messenger other than QQ answers to WechatCallBack,
    // so a new one needs its own case.
    Device::Current().Share(messenger, ready,
                            Bind(this, messenger == Messenger::QQ ? &ShareManager::QQCallBack
                                                                  : &ShareManager::WechatCallBack));
  });
  // The job owns copies of the item and the pictures, so the caller may let go of its own
  // meanwhile. The second function gets the finished item and hands it to the messenger.
  Jobs::Run(
      [item = std::move(item), picture, thumbnail]() mutable {
        item.picture = picture.EncodeJpeg();
        item.thumbnail =
            MiscUtils::SizeTextureBilinear(thumbnail, kThumbSize).EncodeJpeg(kThumbQuality);
        // item belongs to the lambda and is no local variable, so without the move the encoded
        // pictures would be copied. The job can therefore run just once.
        return std::move(item);
      },
      [share](SharedItem ready) { share(std::move(ready)); });
}

void ShareManager::WechatShareImage(WechatShareScene scene, const Picture& shareImage) {
  // The picture also serves as its own thumbnail.
  Send(Messenger::Wechat, {.scene = static_cast<int>(scene)}, shareImage, shareImage);
}

void ShareManager::WechatShareText(WechatShareScene scene, const std::string& content) {
  Send(Messenger::Wechat, {.scene = static_cast<int>(scene), .text = content}, {}, {});
}

void ShareManager::WechatShareUrl(WechatShareScene scene, const std::string& url,
                                  const std::string& title, const std::string& content,
                                  const Picture& shareThumbIcon) {
  // ThumbOr runs before the job starts, so the cached icon is not touched from inside the job.
  Send(Messenger::Wechat,
       {.scene = static_cast<int>(scene), .url = url, .title = title, .text = content}, {},
       ThumbOr(shareThumbIcon));
}

void ShareManager::QQShareImage(const Picture& shareImg) { Send(Messenger::QQ, {}, shareImg, {}); }

void ShareManager::QQShareUrl(const std::string& url, const std::string& title,
                              const std::string& content, const Picture& shareThumbIcon) {
  Send(Messenger::QQ, {.url = url, .title = title, .text = content}, {}, ThumbOr(shareThumbIcon));
}

void ShareManager::CopyLink(const std::string& url) {
  ThirdPartySdkManager::Instance().CopyToClipboard(url);
  TipManager::Toast(kLinkCopied);
  // A copied link can't tell which messenger it will go to, so the callbacks of both run, and both
  // lists are empty afterwards.
  RunAll(shareWechatCallback_);
  RunAll(shareQQCallback_);
  ShareBurialPoint(SharePlatform::Link);
}

void ShareManager::SetShareWechatCallBack(Callback<WechatErrorCode> callBack) {
  // Added to the list, not put in place of the last one: two registered callbacks both run at the
  // next success.
  shareWechatCallback_.push_back(std::move(callBack));
}

void ShareManager::SetShareQQCallBack(Callback<QQErrorCode> callBack) {
  shareQQCallback_.push_back(std::move(callBack));
}

void ShareManager::WechatCallBack(const std::string& errCode) {
  const WechatErrorCode code = CodeOf(errCode);
  // Leaving here keeps the registered callbacks for another try. Every code but Success and
  // ErrorUserCancel shows the same failure text.
  if (code != WechatErrorCode::Success)
    return TipManager::Toast(code == WechatErrorCode::ErrorUserCancel ? kCancelled : kFailed);
  TipManager::Toast(kShared);
  RunAll(shareWechatCallback_);
  ShareBurialPoint(SharePlatform::Wechat);
}

void ShareManager::QQCallBack(const std::string& errCode) {
  if (errCode == "1") return TipManager::Toast(kCancelled);
  if (errCode == "2") return TipManager::Toast(kFailed);
  // Unlike WechatCallBack, an unknown answer is ignored without a toast; the callbacks stay
  // registered.
  if (errCode != "0") return;
  TipManager::Toast(kShared);
  RunAll(shareQQCallback_);
  ShareBurialPoint(SharePlatform::QQ);
}

void ShareManager::ShareBurialPoint(SharePlatform sharePlatform) {
  wire::ShareSuccess_C2S report;
  // The number of the enum goes to the server, Link as 2, so renumbering SharePlatform would
  // change the reports.
  report.set_share_type(static_cast<int>(sharePlatform));
  report.set_component_name(shareComponent);
  MessageProcessor::Send(report);
}

void ShareManager::MakePrintScreenLink(const Picture& screen, Callback<std::string> done,
                                       Action failed) {
  // Bound to this manager and not to the asking page, so the report doesn't depend on that page
  // staying open.
  const Callback<std::string> stored = Bind(this, [done](const std::string& address) {
    wire::SharePicStore_C2S report;
    report.set_img_url(address);
    MessageProcessor::Send(report);
    done(ConstantUtils::SharePrintScreenUrl() + address);
  });
  // failed goes to the upload alone; stored runs once the picture has its address.
  Jobs::Run([screen] { return screen.EncodeJpeg(); },
            [stored, failed](std::string bytes) {
              RuntimeTool::UploadFileToOSS(std::move(bytes), UploadFileType::Share_Pic, stored,
                                           failed);
            });
}
