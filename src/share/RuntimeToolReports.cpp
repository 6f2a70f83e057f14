// Usage tracking, uploads and QR pictures.
#include <ZXing/BitMatrix.h>
#include <ZXing/MultiFormatWriter.h>

#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/NetWorkConfigUtils.h"
#include "foundation/Upload.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "share/RuntimeTool.h"

void RuntimeTool::RecordTrack(const std::string& trackName,
                              const std::vector<TrackParam>& trackParams) {
  // While logining is false, the page name goes by HTTP and trackParams are dropped, because that
  // request has no field for them.
  if (!LoginSession::logining) return RecordTrackByHttp(trackName);
  wire::PlayerTrack_C2S track;
  track.set_page_name(trackName);
  for (const TrackParam& param : trackParams) {
    wire::TrackParam& added = *track.add_track_params();
    added.set_key(param.key);
    added.set_value(param.value);
  }
  MessageProcessor::Send(track);
}

void RuntimeTool::RecordTrackByHttp(const std::string& trackName) {
  MiscUtils::SendHttpPostRequest(NetWorkConfigUtils::HttpUploadReportTrack(),
                                 {{"machineCode", MiscUtils::GetDeviceId()},
                                  {"pageName", trackName},
                                  {"version", MiscUtils::GetVersionName()}},
                                 nullptr, nullptr);
}

namespace {

// Several pictures on their way, one after the other.
struct Batch {
  // urls grows by one for each stored file but not for an empty one, so the indexes can differ:
  // files {a, empty, b} end as two addresses.
  std::vector<std::string> files, urls;
  UploadFileType type;
  Callback<std::vector<std::string>> done;
  Action failed;
  size_t next = 0;
};

// Starts at most one upload per call. Its success calls this again, so the addresses keep the
// order of the files. The pointer held by the callback keeps the batch alive in between.
void UploadNext(const std::shared_ptr<Batch>& batch) {
  while (batch->next < batch->files.size() && batch->files[batch->next].empty()) ++batch->next;
  // A list that is empty, or holds nothing but empty files, gets here without an upload and gives
  // an empty result.
  if (batch->next == batch->files.size()) return batch->done(std::move(batch->urls));
  const auto stored = [batch](const std::string& url) {
    batch->urls.push_back(url);
    UploadNext(batch);
  };
  // next moves on before the upload ends, so the following call starts at the file after this one.
  // After a failure nothing calls UploadNext again: the remaining files stay unsent and the
  // addresses gathered so far are not handed out.
  RuntimeTool::UploadFileToOSS(std::move(batch->files[batch->next++]), batch->type,
                               Bind(&Stage::Lasting(), stored), batch->failed);
}

// Nobody else hears how it went. Who was signed out by a lost line hears it when they are back.
template <class... A>
Routine TellUser(Callback<A...> callback, std::string user, A... args) {
  co_await Until([user] { return user.empty() || !LoginSession::userId.empty(); });
  // An upload begun by user "7" is reported once "7" is back, but dropped if "8" has signed in
  // instead.
  if (user == LoginSession::userId) callback(std::move(args)...);
}

template <class... A>
Callback<A...> OfThisUser(const Callback<A...>& callback) {
  // The user is noted when the upload begins; noted at the answer, it would match whoever is
  // signed in by then.
  return Bind(callback.Owner(), [callback, user = LoginSession::userId](A... args) {
    // TellUser takes its arguments by value because it may still be waiting after this call has
    // returned.
    StartOn(Stage::Lasting(), TellUser(callback, user, std::move(args)...));
  });
}

}  // namespace

void RuntimeTool::UploadFileToOSS(std::string bytes, UploadFileType uploadFileType,
                                  Callback<std::string> callback, Action failed) {
  // The order must follow the values of UploadFileType, which serve as the index: Feedback is 2
  // and picks the third folder. A new type needs an entry here.
  constexpr const char* kFolders[] = {"user_photo", "share_pic", "feedback", "user_head"};
  const std::string key = std::string("ryka/upload_file/") +
                          kFolders[static_cast<size_t>(uploadFileType)] + "/" +
                          MiscUtils::NewFileName() + ".jpg";
  Upload(std::move(bytes), key, OfThisUser(callback), OfThisUser(failed), "image/jpeg");
}

void RuntimeTool::UploadFilesToOSS(std::vector<std::string> bytesList,
                                   UploadFileType uploadFileType,
                                   Callback<std::vector<std::string>> callback, Action failed) {
  UploadNext(std::make_shared<Batch>(Batch{.files = std::move(bytesList),
                                           .type = uploadFileType,
                                           .done = std::move(callback),
                                           .failed = std::move(failed)}));
}

Picture RuntimeTool::EncodeString2QRCode(const std::string& textForEncoding, int width,
                                         int height) {
  try {
    // With size 0 and no margin the writer gives one cell per square, so width() is the number of
    // squares.
    const ZXing::BitMatrix code = ZXing::MultiFormatWriter(ZXing::BarcodeFormat::QRCode)
                                      .setEncoding(ZXing::CharacterSet::UTF8)
                                      .setMargin(0)
                                      .encode(textForEncoding, 0, 0);
    // Readers want four squares of white around it.
    const int squares = code.width(), least = squares + 8;
    // For 100 by 100 and a code of 21 squares, least is 29 and a square gets 100 / 29 = 3 pixels.
    // For 20 by 20 the division gives 0, max makes it 1, and the picture grows to 29 by 29.
    const int square = std::max(1, std::min(width, height) / least);
    Picture picture(std::max(width, least), std::max(height, least));
    std::fill_n(picture.At(0, 0), size_t{4} * picture.Width() * picture.Height(), uint8_t{255});
    // Centres the code. In the example of 100 it is 63 pixels wide and starts at 18, more than the
    // 12 pixels that four squares take.
    const int left = (picture.Width() - squares * square) / 2;
    const int top = (picture.Height() - squares * square) / 2;
    // Dividing by square leads from a pixel back to its square. Three bytes turn black; the
    // fourth, the alpha, stays 255.
    for (int y = 0; y < squares * square; ++y)
      for (int x = 0; x < squares * square; ++x)
        if (code.get(x / square, y / square)) std::fill_n(picture.At(left + x, top + y), 3, 0);
    return picture;
  } catch (const std::exception& failure) {
    // Text too long for a code arrives here as an exception, and the caller gets an empty picture
    // to test for.
    LogUtils::LogError(std::string("No QR picture: ") + failure.what(), true);
    return {};
  }
}
