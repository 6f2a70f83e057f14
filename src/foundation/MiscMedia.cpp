/*
 * Fetches pictures and sounds and reshapes pictures in memory. For a picture, Get calls Begin,
 * which sends the request and has the bytes decoded as a job, and then waits on the shared
 * Download to learn how it ended. Passing trouble makes Get begin again after growing pauses;
 * DownloadImage and DownloadSquare are built on it. CheckAudio answers at once with a file or an
 * address and fills the cache behind the caller's back.
 */
#include <cmath>

#include "engine/Engine.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Sprite.h"
#include "engine/services/Files.h"
#include "engine/services/Jobs.h"
#include "engine/services/MappedFile.h"
#include "foundation/EternalGameObject.h"
#include "foundation/Fetch.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Notice.h"

namespace {

// A picture on its way. Nobody asks for it any more once this is gone.
struct Download {
  Web::Handle request;
  // Get wakes up on this, so picture and mayCome have to be set before it.
  bool over = false;
  bool mayCome = false;  // it has failed in a way that passes
  Picture picture;
  ~Download() { request.Cancel(); }
};

// With `square` only the middle is kept, at most so many pixels wide.
std::shared_ptr<Download> Begin(const std::string& url, int square) {
  auto download = std::make_shared<Download>();
  const auto fail = [url](Download& failed, const std::string& why) {
    LogUtils::Log("下载失败：url: " + url + ", error: " + why, true);
    failed.over = true;
  };
  // Fails with mayCome still false, so Get does not try such an address again.
  if (!MiscUtils::IsSafeAddress(url)) {
    fail(*download, "Not a safe address");
    return download;
  }
  // Holds the Download weakly. A shared pointer in the callback of its own request could keep it
  // alive after Get has let go of it.
  const auto arrived = [url, square, fail,
                        waiting = std::weak_ptr(download)](const Web::Reply& reply) {
    const auto download = waiting.lock();
    if (!download) return;
    // A broken connection or a status from 500 up may pass, so 503 is tried again and 404 is
    // final.
    download->mayCome = reply.error != Web::Error::None || reply.status >= 500;
    if (!reply.IsGood()) return fail(*download, reply.Failure());
    // Copies the body, because the job can run after the reply is gone. A square of 0 keeps the
    // whole picture.
    const auto read = [url, square, bytes = reply.body] {
      const Picture whole = Picture::Decode(bytes, url);
      return square ? whole.Middle(square) : whole;
    };
    Jobs::Run(read, [url, fail, waiting](Picture picture) {
      const auto download = waiting.lock();
      if (!download) return;
      // Damaged on its way, or the page of a network that wants a login first.
      download->mayCome = !picture;
      if (!picture) return fail(*download, "no picture");
      download->picture = std::move(picture);
      download->over = true;
    });
  };
  download->request = Web::Send({.url = url, .timeout = 0}, arrived);
  return download;
}

Routine Get(std::string url, int square, std::function<void(Picture)> done) {
  if (url.empty()) {
    done({});
    co_return;
  }
  // Who is on a train has a line again soon.
  constexpr double kFirstPause = 2, kLongestPause = 16;
  auto download = Begin(url, square);
  co_await Until([&download] { return download->over; });
  // Pauses of 2, 4, 8 and 16 seconds, so at most five attempts. After the last one done still
  // runs, with an empty picture if all failed.
  for (double pause = kFirstPause; download->mayCome && pause <= kLongestPause; pause *= 2) {
    co_await RealSeconds(pause);
    // Replacing the pointer drops the old Download, whose destructor cancels its request. The wait
    // below captures the variable by reference and so sees the new one.
    download = Begin(url, square);
    co_await Until([&download] { return download->over; });
  }
  done(std::move(download->picture));
}

// Judges by the first bytes, not by the file's name. Twelve are needed because "WAVE" stands at 8
// to 11. The last case is the start of an MPEG frame, eleven set bits: 0xFF, then for example
// 0xFB, where 0xFB & 0xE0 is 0xE0.
bool IsSound(const std::string& file) {
  const auto mapped = MappedFile::Open(file);
  if (!mapped || mapped->Bytes().size() < 12) return false;
  const std::string_view head = mapped->Bytes();
  return head.starts_with("OggS") || head.starts_with("fLaC") || head.starts_with("ID3") ||
         (head.starts_with("RIFF") && head.substr(8, 4) == "WAVE") || head.substr(4, 4) == "ftyp" ||
         (head[0] == '\xFF' && (head[1] & 0xE0) == 0xE0);
}

}  // namespace

// With a path the picture is also saved as PNG below the sprite folder. The callback gets null
// when the download fails, but also when the picture came and the copy could not be written.
Routine MiscUtils::DownloadImage(std::string url, ImageCallback callback, std::string path) {
  return Get(std::move(url), 0, [callback = std::move(callback), path](Picture picture) {
    if (picture && !path.empty()) {
      const auto copy = Files::Join(GlobalVariableUtils::SpriteFolderPath(), path);
      if (!copy || !CreateBytesFile(*copy, picture.EncodePng())) return callback(nullptr);
    }
    callback(TextureToSprite(std::move(picture)));
  });
}

Routine MiscUtils::DownloadSquare(std::string url, int most, Callback<const Picture&> callback) {
  return Get(std::move(url), most, std::move(callback));
}

// Returns the cached file if there is one, else the address, so that the caller can play at once.
// The callback runs only after a fetch that this call began; a call during a running fetch gets
// the address and no callback.
std::string MiscUtils::CheckAudio(const std::string& url, const std::string& path,
                                  const Action& requestSuccessCallback) {
  // A path that cannot be joined to the folder is played from the address and not cached.
  if (!Files::Join(GlobalVariableUtils::AudioFolderPath(), path)) return url;
  std::string file = GlobalVariableUtils::AudioFolderPath() + path;
  if (Files::Exists(file)) return file;
  bool& fetching = EternalGameObject::Instance().crashPlaying[path];
  if (fetching) return url;
  fetching = true;
  const auto arrived = [path, requestSuccessCallback](bool good) {
    // Lowered after a failure, too, or this sound would not be fetched again.
    EternalGameObject::Instance().crashPlaying[path] = false;
    if (good) requestSuccessCallback();
  };
  EternalGameObject* const root = &EternalGameObject::Instance();
  Fetch::Start({.url = url,
                .path = file,
                .check = IsSound,
                .attempts = 2,
                .patience = 20,
                .notWritten = Bind(root, [] { Notice::Alert("缓存失败，请重试！"); })},
               Bind(root, arrived));
  return url;
}

SpriteRef MiscUtils::TextureToSprite(Picture texture) {
  if (!texture) return nullptr;
  return std::make_shared<const Sprite>(std::make_shared<Texture>(std::move(texture)));
}

Picture MiscUtils::ScaleTextureBilinear(const Picture& original, float scaleFactor) {
  return SizeTextureBilinear(
      original, Vec2(static_cast<float>(original.Width()), static_cast<float>(original.Height())) *
                    scaleFactor);
}

// Rounds up, so a width of 33.3 becomes 34 and a small positive size never falls to 0.
Picture MiscUtils::SizeTextureBilinear(const Picture& original, Vec2 size) {
  return original.Scaled(static_cast<int>(std::ceil(size.x)), static_cast<int>(std::ceil(size.y)));
}

// Goes through the pixels of the result and looks up where each came from, which leaves no holes.
// The size stays the same, so corners that turn out of it are cut off, and places without a source
// keep what the new Picture holds.
Picture MiscUtils::RotateTexture(const Picture& texture, float eulerAngles) {
  const int width = texture.Width(), height = texture.Height();
  const float angle = eulerAngles / 57.29578f, sine = std::sin(angle), cosine = std::cos(angle);
  const int middleX = width / 2, middleY = height / 2;
  Picture turned(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      const auto dx = static_cast<float>(x - middleX), dy = static_cast<float>(y - middleY);
      // Rows count from the top here, so the turn is seen the other way round.
      const int fromX = static_cast<int>(static_cast<float>(middleX) + cosine * dx - sine * dy);
      // With 90 degrees and a middle of (50, 50), the pixel at (50, 49) has dx 0 and dy -1 and
      // reads (51, 50). What was on the right is now on top, a turn against the clock.
      const int fromY = static_cast<int>(static_cast<float>(middleY) + sine * dx + cosine * dy);
      if (fromX >= 0 && fromX < width && fromY >= 0 && fromY < height)
        std::copy_n(texture.At(fromX, fromY), 4, turned.At(x, y));
    }
  return turned;
}
