// In which city the device is, as a map service says it. This one knows a few large cities and
// takes the nearest; the address of this machine tells nothing, and stands for the first.
#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "backend/WebAnswers.h"

namespace backend {
namespace {
using Json = nlohmann::ordered_json;

// Finds a city for a device and answers in JSON, either from coordinates or without any. CityAt
// measures the distance to each entry of one fixed table and takes the smallest, while
// CityOfAddress gives the first entry without looking at the address. Both take the city's name
// from NameOf, so the language of the request works the same way in each.
struct City {
  const char *province, *name, *english;
  int code;
  double latitude, longitude;
};
// The first entry has a second role as the answer of CityOfAddress, so moving it changes that
// answer. The order of the others matters only when two are equally near.
constexpr City kCities[] = {{"北京市", "北京市", "Beijing", 110100, 39.90, 116.40},
                            {"上海市", "上海市", "Shanghai", 310100, 31.23, 121.47},
                            {"广东省", "广州市", "Guangzhou", 440100, 23.13, 113.26},
                            {"四川省", "成都市", "Chengdu", 510100, 30.57, 104.07},
                            {"湖北省", "武汉市", "Wuhan", 420100, 30.59, 114.31},
                            {"陕西省", "西安市", "Xi'an", 610100, 34.34, 108.94},
                            {"黑龙江省", "哈尔滨市", "Harbin", 230100, 45.80, 126.53},
                            {"云南省", "昆明市", "Kunming", 530100, 25.04, 102.71},
                            {"新疆维吾尔自治区", "乌鲁木齐市", "Urumqi", 650100, 43.83, 87.62}};

// Only the city is translated; the province stays Chinese in both answers.
const char* NameOf(const City& city, const WebRequest& request) {
  return request["language"] == "en" ? city.english : city.name;
}

WebReply CityAt(Server&, const WebRequest& request) {
  double latitude = 0, longitude = 0;
  // Latitude comes first, then longitude, and both must be readable.
  if (std::sscanf(request["location"].c_str(), "%lf,%lf", &latitude, &longitude) != 2)
    return StatusReply(2, "no location");
  const City& city = *std::ranges::min_element(kCities, {}, [&](const City& each) {
    // Away from the equator a degree of longitude is shorter than one of latitude, so it counts
    // for 0.8. For 31,121 Shanghai is hypot(0.23, 0.47 * 0.8), about 0.44 away. There is no upper
    // limit, so even a far point gets a city.
    return std::hypot(each.latitude - latitude, (each.longitude - longitude) * 0.8);
  });
  return {.body = Json{{"status", 0},
                       {"result",
                        {{"addressComponent",
                          {{"province", city.province}, {"city", NameOf(city, request)}}},
                         {"cityCode", city.code}}}}
                      .dump()};
}

WebReply CityOfAddress(Server&, const WebRequest& request) {
  const City& city = kCities[0];
  return {
      .body =
          Json{{"status", 0},
               {"content",
                {{"point",
                  {{"x", std::to_string(city.longitude)}, {"y", std::to_string(city.latitude)}}},
                 {"address_detail",
                  {{"province", city.province},
                   {"city", NameOf(city, request)},
                   {"city_code", city.code}}}}}}
              .dump()};
}

const WebAnswers locationAnswers{{"/reverse_geocoding/v3", CityAt},
                                 {"/location/ip", CityOfAddress}};
}  // namespace
}  // namespace backend
