#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/scene/Type.h"
#include "engine/services/Web.h"
#include "foundation/DateTime.h"
#include "foundation/JsonData.h"

struct Vec2Int {
  int x = 0, y = 0;
  friend bool operator==(const Vec2Int&, const Vec2Int&) = default;
};

namespace engine {
class Picture;
class Sprite;
}  // namespace engine
using ImageCallback = engine::Callback<std::shared_ptr<const engine::Sprite>>;
using WebCallback = engine::Callback<const engine::Web::Reply&>;
// Longitude, latitude, province, city and city code; empty when there is no telling.
using LocationCallback = engine::Callback<std::vector<std::string>>;

// The small helpers that every room uses.
class MiscUtils {
  RECORD(MiscUtils)

  // ---- Web requests. Exactly one of the two callbacks is called, unless its owner is gone; a
  // reply that says "failed" in its text is a success here. Without a network the failure comes at
  // once, with `Error::NoNetwork`. Addresses are HTTPS, except on this machine and the test server.
  static void SendHttpGetRequest(std::string url, WebCallback requestSuccessCallback,
                                 WebCallback requestFailCallback, int timeout = 20);
  // With a `sendTimeout` an address that can't be reached is given up before the time is over.
  static void SendHttpPostRequest(std::string url, engine::Web::Fields wwwf,
                                  WebCallback requestSuccessCallback,
                                  WebCallback requestFailCallback, int timeout = 20,
                                  int sendTimeout = 0);
  // The text as the body, sent as a POST.
  static void SendHttpPutRequest(std::string url, std::string bytes,
                                 WebCallback requestSuccessCallback,
                                 WebCallback requestFailCallback, int timeout = 20);
  static bool IsNetworkConnecting() { return engine::Web::HasNetwork(); }
  static bool IsSafeAddress(std::string_view url);

  // ---- Pictures and tracks by their address. Start the first on the component that shows the
  // picture: `(void)Start(MiscUtils::DownloadImage(url, Bind(this, &FriendItem::ShowHead)))`. It
  // gets none for what can't be had or is no picture. With a path a copy stays in the picture
  // folder.
  static engine::Routine DownloadImage(std::string url, ImageCallback callback,
                                       std::string path = {});
  // For small places: the middle of the picture, at most so many pixels wide.
  static engine::Routine DownloadSquare(std::string url, int most,
                                        engine::Callback<const engine::Picture&> callback);
  // Where to play a track from: the file of that name in the cache, or the address, while the file
  // is fetched for the next time. The action runs when it has arrived.
  static std::string CheckAudio(const std::string& url, const std::string& path,
                                const engine::Action& requestSuccessCallback = nullptr);

  // ---- Pictures
  // None for an empty picture.
  static std::shared_ptr<const engine::Sprite> TextureToSprite(engine::Picture texture);
  // Parts of a pixel are rounded up.
  static engine::Picture ScaleTextureBilinear(const engine::Picture& original, float scaleFactor);
  static engine::Picture SizeTextureBilinear(const engine::Picture& original, engine::Vec2 size);
  // Around its middle; what falls outside is cut, what was outside is transparent.
  static engine::Picture RotateTexture(const engine::Picture& texture, float eulerAngles);

  // ---- Time. Stamps count from 1970 UTC; a stamp gives the date that this device shows.
  static DateTime GetDateTimeByTimeStamp(int64_t timeStamp);
  static DateTime GetDateTimeByMillisecondsTimeStamp(int64_t timeStamp);
  // The other way round a date is read as China Standard Time, as the server does: for dates that
  // are sent there, never for elapsed time.
  static int64_t GetTimeStampByDateTime(const DateTime& time);
  static int64_t GetMillisecondsTimeStampByDateTime(const DateTime& time);
  static DateTime GetChinaDateTimeByMilliseconds(int64_t timeStamp);

  // ---- Texts
  // 105 is 一百零五.
  static std::string NumToString(int num);
  // 12345 is 12.35 and the word for thousands; below 1000 the number itself.
  static std::string NumToString(int64_t num);
  // ASCII characters are 1 wide, Chinese ones 2.
  static int GetStringLengthByGBK(std::string_view str);
  // Cut and ended with "..." when it is wider; a character is never cut in two.
  static std::string ReduceStringToLength(std::string_view str, int length);
  static std::string GetRandomString(int length);
  // "{0}", "{0:F1}" (decimals), "{0:D2}" (digits at least) are replaced by the arguments.
  template <class... A>
  static std::string Format(std::string_view pattern, const A&... arguments) {
    const std::string texts[] = {AsText(arguments)..., std::string()};
    return Fill(pattern, texts, sizeof...(A));
  }

  // ---- Values in tables
  static engine::Vec2 StrToV2(std::string_view text, char separator);
  static engine::Vec3 StrToV3(std::string_view text, char separator);
  static Vec2Int StrToV2Int(std::string_view text, char separator);
  // "255,0,0" or with alpha behind; white for anything else.
  static engine::Color StrToColor(std::string_view text, char separator);
  // In degrees, clockwise positive.
  static float VectorAngle(engine::Vec2 from, engine::Vec2 to);
  template <class T>
  static int GetEnumCount() {
    int count = 0;
    for (const auto name : engine::kEnumeratorNames<T>) count += !name.empty();
    return count;
  }
  static const std::string& GetKeyFromIndex(const JsonData& od, int index);

  // ---- Rows of a table whose cell in a column has exactly that text
  static const JsonData& MathJsonByIndex(const JsonData& self, std::string_view value,
                                         int columnIndex);
  static const JsonData& MathJsonByIndex(const JsonData& self, std::string_view value,
                                         std::string_view key);
  // All of them as an array, or none.
  static JsonData MathJsonByIndex(const JsonData& self, std::string_view value, int columnIndex,
                                  bool isMultiple);
  static JsonData MathJsonByIndex(const JsonData& self, std::string_view value,
                                  std::string_view key, bool isMultiple);
  template <class Dictionary>
  static JsonData GetJsonDataByDictionary(const Dictionary& dict) {
    JsonData object = JsonData::NewObject();
    for (const auto& [key, value] : dict) object.Set(AsText(key), AsText(value));
    return object;
  }

  // ---- Version, channel and device
  // The higher one of the program's version and that of the installed resources.
  static std::string GetVersionName();
  static std::string GetBigVersionName();
  static std::string GetChannel();
  // The one that talks to a server of its own.
  static bool IsTestChannel() { return GetChannel() == "Test"; }
  static std::string GetCurrentPlatform() { return "Android"; }
  // Made by chance at the first start and kept.
  static std::string GetDeviceId();
  static std::string GetSystemVersion();
  static std::string GetPhoneModel();
  // What only phones have is empty here.
  static std::string GetDeviceMacAddress() { return {}; }
  static std::string GetDeviceIMEI_IDFA() { return {}; }
  static std::string GetAndroidId() { return {}; }
  static std::string GetIP(int addressType);

  // ---- Where the device is. Without a place of its own, it is found by its network address; that
  // does not call back when it fails.
  static void StartGPS(float desiredAccuracyInMeters, float updateDistanceInMeters);
  static void GetLocationByGPS(LocationCallback ua);
  static void GetLocationByIP(LocationCallback ua);
  // Longitude first; none as long as nothing was found.
  static std::optional<engine::Vec2> GetLatitudeAndLongitude();

  // ---- Digests and ciphers. Empty in, empty out.
  static std::string GetMd5Hash(std::string_view input);
  static std::string GetSha1Hash(std::string_view input);
  static std::string GetMD5HashFromFile(const std::string& fileName);
  static std::string EncodeBase64(std::string_view source);
  // Throws for what is no Base64.
  static std::string DecodeBase64(std::string_view result);
  // What the login sends. Both throw when the key does not fit.
  static std::string AesEncrypt(std::string_view str, std::string_view key);
  static std::string RSAEncrypt(std::string_view content);
  // 32 hexadecimal digits from the system's secure source.
  static std::string NewGuid();
  // The same as file names in the storage have it, with hyphens.
  static std::string NewFileName();

  // ---- Files
  static bool CreateTextFile(const std::string& filePath, std::string_view contents);
  static bool CreateBytesFile(const std::string& filePath, std::string_view bytes);
  // The files of a folder, or of all below it, whose names match a pattern such as "*.png".
  static std::vector<std::string> GetFileInfoFromFolder(const std::string& folderPath, bool below,
                                                        const std::string& searchPattern = "*");
  // Files that are there already stay, unless `isDeleteExist`; `isReplace` empties the target
  // first.
  static void CopyDirectory(const std::string& source, const std::string& target,
                            bool isDeleteExist, bool isReplace,
                            const std::string& searchPattern = "*");
  static float GetMillionFromByte(int64_t bytes) { return static_cast<float>(bytes) / (1 << 20); }

  static std::string AsText(const std::string& text) { return text; }
  static std::string AsText(std::string_view text) { return std::string(text); }
  static std::string AsText(const char* text) { return text; }
  template <class N>
    requires std::is_arithmetic_v<N>
  static std::string AsText(N number) {
    if constexpr (std::is_floating_point_v<N>)
      return AsText(static_cast<double>(number), std::is_same_v<N, float> ? 7 : 15);
    else
      return std::to_string(number);
  }
  // With at most so many digits: what lies behind them is not the number's own.
  static std::string AsText(double number, int digits);
  static std::string Fill(std::string_view pattern, const std::string* arguments, size_t count);
};
