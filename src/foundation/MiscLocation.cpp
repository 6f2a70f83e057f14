/*
 * Finds the device's coordinates and city and hands them to a callback. StartGPS switches the
 * receiver on, Fix picks up a reading and switches it off, and FindByGPS polls Fix until it can
 * ask the map server for the address. FindByIP needs no reading and asks the server directly. The
 * MiscUtils functions at the end start these routines on the one finder. FindByGPS does not switch
 * the receiver on, so StartGPS has to come before it when no reading is known yet.
 */
#include <charconv>

#include "engine/Engine.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Settings.h"
#include "foundation/device/Device.h"

// Finds out in which city the device is: by its own place, or by its address in the network. Lives
// as long as the app, so that a login need not wait for the place a second time.
class LocationFinder : public Component {
  COMPONENT(LocationFinder, Component)
 public:
  MANAGER(LocationFinder)

  Routine StartGPS(float accuracyMeters, float distanceMeters);
  // Takes the callback by value, because the routine sleeps and outlives the caller's argument.
  Routine FindByGPS(LocationCallback ua);
  void FindByIP(const LocationCallback& ua);
  std::optional<Vec2> Fix();

 private:
  void AskForPlace(Vec2 fix, const LocationCallback& ua);

  // Still answers after the receiver has been stopped, so a later search starts without waiting.
  std::optional<Vec2> lastFix_;
};

EXPOSE(LocationFinder)

namespace {

// Seven significant digits, about what a float holds: 31.230416 gives "31.23042". to_chars writes
// a point whatever the locale, as the server's comma-separated pair needs.
std::string SevenDigits(float number) {
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, number, std::chars_format::general, 7).ptr};
}

// The city's name stands in the user's profile.
std::string Language() {
  return MultilingualManager::GetLanguageType() == LanguageType::English ? "en" : "zh-CN";
}

}  // namespace

Routine LocationFinder::StartGPS(float accuracyMeters, float distanceMeters) {
  if (!Device::Current().HasLocation()) {
    LogUtils::Log("无法获取到定位，需要设置GPS权限", true);
    co_return;
  }
  Device::Current().StartLocating(accuracyMeters, distanceMeters);
  int waits = 0;
  // Looks once a second and leaves early when the state changes. waits reaches 20 only if all
  // rounds ran, which the message below calls a timeout.
  for (; waits < 20 && Device::Current().LocatingState() == Device::Locating::Starting; ++waits)
    co_await RealSeconds(1);
  const bool hasFailed = Device::Current().LocatingState() == Device::Locating::Failed;
  LogUtils::Log(waits == 20 ? "初始化GPS超时"
                : hasFailed ? "启用GPS定位失败"
                            : "开启定位成功",
                true);
}

// The first reading stops the receiver. When the device has none, the last known one is returned,
// however old it is.
std::optional<Vec2> LocationFinder::Fix() {
  if (const auto fix = Device::Current().Location()) {
    lastFix_ = fix;
    Device::Current().StopLocating();
  }
  return lastFix_;
}

Routine LocationFinder::FindByGPS(LocationCallback ua) {
  auto fix = Fix();
  // One look at once and 11 more, three seconds apart, so it gives up after about 33 seconds.
  for (int i = 0; !fix && i < 11; ++i) {
    co_await RealSeconds(3);
    fix = Fix();
  }
  if (fix) {
    AskForPlace(*fix, ua);
  } else {
    LogUtils::Log("获取经纬度失败", true);
    ua({});
  }
}

void LocationFinder::AskForPlace(Vec2 fix, const LocationCallback& ua) {
  // x is the longitude and y the latitude; the request below wants the latitude first.
  const std::string longitude = SevenDigits(fix.x), latitude = SevenDigits(fix.y);
  // Keeps copies, since the reply comes after this function has returned. A reply without an
  // address and a failed request both call ua with an empty place.
  const auto found = [ua, longitude, latitude](const Web::Reply& reply) {
    const JsonData json = JsonData::Parse(reply.body);
    const JsonData &result = json["result"], &address = result["addressComponent"];
    if (address.IsObject())
      return ua({longitude, latitude, address.TryGetString("province"),
                 address.TryGetString("city"), result.TryGetString("cityCode")});
    LogUtils::Log("获取定位信息失败", true);
    ua({});
  };
  MiscUtils::SendHttpPostRequest(Settings::Get("mapServer") + "/reverse_geocoding/v3",
                                 {{"location", latitude + "," + longitude},
                                  {"output", "json"},
                                  {"coordtype", "wgs84ll"},
                                  {"ak", Settings::Get("mapKey")},
                                  {"language", Language()}},
                                 Bind(this, found), Bind(this, [ua] { ua({}); }));
}

// Failure is only logged here and ua is not called, so nobody may wait for it. The coordinates are
// asked for as bd09ll, while the GPS way uses wgs84ll; the two must not be mixed.
void LocationFinder::FindByIP(const LocationCallback& ua) {
  const auto found = [ua](const Web::Reply& reply) {
    const JsonData json = JsonData::Parse(reply.body);
    const JsonData& content = json["content"];
    const JsonData &point = content["point"], &address = content["address_detail"];
    if (point.IsObject() && address.IsObject())
      return ua({point.TryGetString("x"), point.TryGetString("y"), address.TryGetString("province"),
                 address.TryGetString("city"), address.TryGetString("city_code", "-1")});
    LogUtils::Log("获取定位信息失败:" + reply.body, true);
  };
  MiscUtils::SendHttpPostRequest(
      Settings::Get("mapServer") + "/location/ip",
      {{"ak", Settings::Get("mapKey")}, {"coor", "bd09ll"}, {"language", Language()}},
      Bind(this, found), nullptr);
}

void MiscUtils::StartGPS(float desiredAccuracyInMeters, float updateDistanceInMeters) {
  auto& finder = LocationFinder::Instance();
  (void)finder.Start(finder.StartGPS(desiredAccuracyInMeters, updateDistanceInMeters));
}

void MiscUtils::GetLocationByGPS(LocationCallback ua) {
  // In this case the callback runs before the call returns.
  if (!Device::Current().HasLocation()) return ua({});
  auto& finder = LocationFinder::Instance();
  (void)finder.Start(finder.FindByGPS(std::move(ua)));
}

void MiscUtils::GetLocationByIP(LocationCallback ua) {
  if (!Settings::Get("mapServer").empty()) LocationFinder::Instance().FindByIP(ua);
}

// Goes through Fix, so asking here can also stop the receiver.
std::optional<Vec2> MiscUtils::GetLatitudeAndLongitude() {
  return LocationFinder::Instance().Fix();
}
