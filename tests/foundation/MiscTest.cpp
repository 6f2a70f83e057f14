#include <stdlib.h>

#include "engine/services/Preferences.h"
#include "foundation/AudioManager.h"
#include "foundation/BundleManager.h"
#include "foundation/ConstantUtils.h"
#include "foundation/DelegateManager.h"
#include "foundation/DeviceId.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "tests/foundation/FoundationTest.h"
#include "tests/foundation/Zone.h"

class MiscTest : public FoundationTest {};

class Row : public Component {
  COMPONENT(Row, Component)
 public:
  std::string heard;
  void Show() { heard += "show "; }
  void Count() { heard += "count "; }
};
EXPOSE(Row)

TEST_F(MiscTest, MissingPicturesSoundsAndTextsAreToldOnce) {
  auto* image = SceneObject::Create("icon", &Stage::Pages())->Add<Image>();
  std::string log;
  Log::SetListener([&log](auto, std::string_view line) { log.append(line).append("\n"); });
  BundleManager::Instance();
  for (int i = 0; i < 2; ++i) {
    image->SetSprite("Common/Icon/nowhere");
    AudioManager::Instance().PlayTempSound("Silence");
    for (const char* id : {"999999999", "game9.nothing", "Plain words.", "3.5", "13800000001"})
      EXPECT_EQ(MultilingualManager::GetTextDescribeFromId(id), id);
  }
  EXPECT_EQ(log,
            "there is no picture Common/Icon/nowhere (Pages/icon)\nthere is no sound Silence\n"
            "there is no text 999999999\nthere is no text game9.nothing\n");
}

TEST_F(MiscTest, WritesNumbersAndDates) {
  using Chinese = std::pair<int, const char*>;
  for (const auto& [number, text] : {Chinese{0, ""},
                                     {10, "十"},
                                     {15, "十五"},
                                     {105, "一百零五"},
                                     {110, "一百一十"},
                                     {1010, "一千零一十"},
                                     {1100, "一千一百"},
                                     {10010, "一万零一十"},
                                     {99999, "九万九千九百九十九"}})
    EXPECT_EQ(MiscUtils::NumToString(number), text);
  using Count = std::pair<int64_t, const char*>;
  for (const auto& [number, text] : {Count{999, "999"},
                                     {-5000, "-5000"},
                                     {1500, "1500"},
                                     {99999, "99999"},
                                     {123456, "12.35700100720"},
                                     {1'200'000, "120700100720"},
                                     {250'000'000, "2.5700100750"}})
    EXPECT_EQ(MiscUtils::NumToString(number), text);
  // English knows thousands and millions only.
  MultilingualManager::SetLanguageType(LanguageType::English);
  EXPECT_EQ(MiscUtils::NumToString(int64_t{123'456}), "123.46700100710");
  EXPECT_EQ(MiscUtils::NumToString(int64_t{250'000'000}), "250700100730");
  const DateTime day(2026, 2, 3);
  EXPECT_EQ(Written::Date(day) + Written::Date(day, "M月d日"), "3 Feb 20263 Feb");
  MultilingualManager::SetLanguageType(LanguageType::ChineseSimplified);
  EXPECT_EQ(Written::Date(day) + Written::Date(day, "M月d日"), "2026-02-032月3日");
}

TEST_F(MiscTest, FillsPlacesAsPeopleWriteNumbers) {
  struct Case {
    const char* pattern;
    float number;
    const char* text;
  };
  for (const Case& c : {Case{"{0}", 15.000001f, "15"},
                        {"{0}", 87.6f, "87.6"},
                        {"{0}", 16'777'216.f, "16777220"},
                        {"{0:F1}", 2.25f, "2.3"},
                        {"{0:F2}", -1.005f, "-1.01"},
                        {"{0:F0}", 0.5f, "1"},
                        {"{0:F1}", -0.04f, "0.0"},
                        {"{0:N0}", -1234567, "-1,234,567"},
                        {"{0:N1}", 999.96f, "1,000.0"}})
    EXPECT_EQ(MiscUtils::Format(c.pattern, c.number), c.text);
  EXPECT_EQ(MiscUtils::Format("{0}", 0.1 + 0.2), "0.3");
}

TEST_F(MiscTest, EachMethodOfAnOwnerHearsAnEventOnce) {
  Row *one = SceneObject::Create("one", &Stage::Pages())->Add<Row>(),
      *other = SceneObject::Create("other", &Stage::Pages())->Add<Row>();
  Event<> event;
  for (int i = 0; i < 2; ++i) {
    DelegateManager::AddDelegate(event, one, &Row::Show);
    DelegateManager::AddDelegate(event, one, &Row::Count);
    DelegateManager::AddDelegate(event, other, &Row::Show);
  }
  event();
  EXPECT_EQ(one->heard, "show count ");
  EXPECT_EQ(other->heard, "show ");
}

TEST_F(MiscTest, MeasuresAndCutsTextsByTheirWidth) {
  struct Case {
    const char* text;
    int width, length;
    const char* cut;
  };
  for (const Case& c : {Case{"", 0, 0, ""},
                        {"ab中", 4, 4, "ab中"},
                        {"中文字符串", 10, 6, "中文..."},
                        {"Hello world", 11, 7, "Hello..."},
                        {"🦊🦊🦊", 9, 6, "🦊..."},
                        // A family, a flag, a thumb with its colour and an accent stay whole or go.
                        {"ab👨‍👩‍👧!", 16, 15, "ab..."},
                        {"🇨🇳🇫🇷x", 13, 10, "🇨🇳..."},
                        {"ab👍🏽cd", 10, 9, "ab..."},
                        {"abe\xCC\x81 x", 6, 4, "ab..."}}) {
    EXPECT_EQ(MiscUtils::GetStringLengthByGBK(c.text), c.width) << c.text;
    EXPECT_EQ(MiscUtils::ReduceStringToLength(c.text, c.length), c.cut) << c.text;
  }
  EXPECT_EQ(MiscUtils::ReduceStringToLength("abc", 1), "");
  EXPECT_EQ(MiscUtils::ReduceStringToLength("\xF0\x9F\x80\xFF\xFF\xFF", 3), "...")
      << "broken bytes end somewhere, too";
}

TEST_F(MiscTest, ConvertsTimes) {
  const DateTime epoch(1970, 1, 1, 8);
  EXPECT_EQ(MiscUtils::GetTimeStampByDateTime(epoch), 0);
  EXPECT_EQ(MiscUtils::GetTimeStampByDateTime(epoch.AddMillis(500)), 0);
  EXPECT_EQ(MiscUtils::GetTimeStampByDateTime(epoch.AddMillis(1500)), 2);
  EXPECT_EQ(MiscUtils::GetMillisecondsTimeStampByDateTime(epoch.AddMillis(-1)), -1);

  {
    const Zone zone("Asia/Shanghai");
    EXPECT_EQ(MiscUtils::GetDateTimeByMillisecondsTimeStamp(0), epoch);
  }
  const Zone zone("America/New_York");  // summer time counts where it is in force
  EXPECT_EQ(MiscUtils::GetDateTimeByTimeStamp(1'720'000'000).ToString(), "2024-07-03 05:46:40");
  EXPECT_EQ(MiscUtils::GetDateTimeByTimeStamp(-1).ToString("M/d H:mm yyyy"), "12/31 18:59 1969");

  EXPECT_EQ(DateTime(2024, 2, 30).ToString("yyyy-MM-dd"), "2024-03-01");
  EXPECT_EQ(DateTime(2023, 14, 1).ToString("yyyy-MM"), "2024-02");
  EXPECT_EQ(DateTime(2024, 2, 29).DayOfWeek(), 4);
  DateTime time;
  EXPECT_TRUE(DateTime::Parse("2024-02-29 23:59:58", time));
  EXPECT_EQ(time, DateTime(2024, 2, 29, 23, 59, 58));
  for (const char* bad :
       {"", "2023-02-29", "2024-13-01", "2024-01-01 24:00", "24/1/1", "2024-1-1x"})
    EXPECT_FALSE(DateTime::Parse(bad, time)) << bad;
}

TEST_F(MiscTest, ReadsValuesOfTables) {
  EXPECT_EQ(MiscUtils::StrToV2("1.5,-2,9", ','), Vec2(1.5f, -2));
  EXPECT_EQ(MiscUtils::StrToV3("1|2", '|'), Vec3(1, 2, 0));
  EXPECT_EQ(MiscUtils::StrToV2Int("3, 4", ','), (Vec2Int{3, 4}));
  EXPECT_EQ(MiscUtils::StrToColor("255,0,0", ','), Color(1, 0, 0, 1));
  EXPECT_EQ(MiscUtils::StrToColor("0,0,0,51", ','), Color(0, 0, 0, 0.2f));
  EXPECT_EQ(MiscUtils::StrToColor("255,0", ','), Color());
  EXPECT_NEAR(MiscUtils::VectorAngle({1, 0}, {0, 1}), -90, 1e-3);
  EXPECT_NEAR(MiscUtils::VectorAngle({0, 1}, {1, 0}), 90, 1e-3);
}

TEST_F(MiscTest, TellsVersionAndChannel) {
  using Versions = std::array<const char*, 4>;  // program, saved, what counts, its folder
  for (const auto& [program, saved, version, big] : {Versions{"1.4.9", "", "1.4.9", "1.4.0"},
                                                     {"1.4.9", "1.5.0", "1.5.0", "1.5.0"},
                                                     {"1.4.9", "1.4.10", "1.4.10", "1.4.0"},
                                                     {"2.10.3", "2.9.9", "2.10.3", "2.10.0"},
                                                     {"1.0.0", "damaged", "1.0.0", "1.0.0"}}) {
    Settings::Set("programVersion", program);
    Preferences::SetText(ConstantUtils::VersionKey, saved);
    EXPECT_EQ(MiscUtils::GetVersionName(), version);
    EXPECT_EQ(MiscUtils::GetBigVersionName(), big);
  }
  EXPECT_EQ(MiscUtils::GetChannel(), "Official");
  Files::Write(folder + "/other/.channel", R"({"name":" Store \n"})");
  Settings::Set("packagedFolder", folder + "/other");
  EXPECT_EQ(MiscUtils::GetChannel(), "Store");
}

TEST_F(MiscTest, TheDeviceKeepsItsNameAsLongAsOneCopyIsWhole) {
  const std::string first = folder + "/device", second = first + ".copy";
  const std::string other = folder + "-other";
  const auto start = [&] {
    // Another folder in between, so that nothing is remembered.
    Files::SetDataFolder(other);
    MiscUtils::GetDeviceId();
    Files::SetDataFolder(folder);
    Preferences::Reload();
    return MiscUtils::GetDeviceId();
  };
  Preferences::SetText("deviceId", "from-an-earlier-version");
  Preferences::Reload();
  const std::string id = start();
  EXPECT_EQ(id, "from-an-earlier-version");
  Preferences::DeleteAll();
  Preferences::Reload();

  const std::string whole = Files::Read(first).value_or("");
  for (const std::string& path : {first, second})
    for (size_t bit = 0; bit < whole.size() * 8; bit += 5) {
      std::string damaged = whole;
      damaged[bit / 8] = static_cast<char>(damaged[bit / 8] ^ (1 << bit % 8));
      Files::Write(path, damaged);
      ASSERT_EQ(start(), id) << bit;
      ASSERT_EQ(Files::Read(path), whole) << "mended";
    }

  // Neither can be read for the moment: the device goes by another name, which is not kept.
  for (const std::string& path : {first, second}) {
    Files::Move(path, path + ".away");
    Files::MakeFolder(path);
  }
  EXPECT_NE(start(), id);
  EXPECT_FALSE(DeviceId::IsKept());
  for (const std::string& path : {first, second}) {
    Files::Delete(path);
    Files::Move(path + ".away", path);
  }
  EXPECT_EQ(MiscUtils::GetDeviceId(), id) << "within the same run";
  EXPECT_TRUE(DeviceId::IsKept());
  Files::Delete(other);
}

TEST_F(MiscTest, TrustsOpenAddressesOnlyNearBy) {
  Settings::Set("testServer", "10.0.0.5");
  const auto trusted = [] {
    std::string list;
    for (const char* url :
         {"https://example.com/a", "http://127.0.0.1:80/a", "http://localhost",
          "http://example.com", "http://127.0.0.1@example.com/", "http://127.0.0.1:80@example.com/",
          "http://127.0.0.1:1\\@example.com/", "http://127.0.0.1.example.com", "file:///etc/hosts",
          "", "http://10.0.0.5:17653/a"})
      list += MiscUtils::IsSafeAddress(url) ? '+' : '-';
    return list;
  };
  EXPECT_EQ(trusted(), "+++--------");
  Settings::Set("channel", "Test");
  Settings::Set("packagedFolder", folder + "/other");
  EXPECT_EQ(trusted(), "+++-------+") << "the test channel's own server";
}

TEST_F(MiscTest, DigestsAndSeals) {
  EXPECT_EQ(MiscUtils::GetMd5Hash(""), "");
  EXPECT_EQ(MiscUtils::GetMd5Hash("abc"), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(MiscUtils::GetSha1Hash("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
  Files::Write(folder + "/abc", "abc");
  EXPECT_EQ(MiscUtils::GetMD5HashFromFile(folder + "/abc"), MiscUtils::GetMd5Hash("abc"));
  EXPECT_EQ(MiscUtils::GetMD5HashFromFile(folder + "/none"), "");
  for (const std::string text : {"a", "ab", "abc", "中文"})
    EXPECT_EQ(MiscUtils::DecodeBase64(MiscUtils::EncodeBase64(text)), text);
  EXPECT_ANY_THROW(MiscUtils::DecodeBase64("not Base64!"));

  EXPECT_EQ(MiscUtils::AesEncrypt("00112233445566778899aabbccddeeff", "0123456789abcdef").size(),
            64u);
  EXPECT_EQ(MiscUtils::AesEncrypt("exactly 16 bytes", std::string(32, 'k')).size(), 44u);
  EXPECT_ANY_THROW(MiscUtils::AesEncrypt("text", "short key"));

  EXPECT_ANY_THROW(MiscUtils::RSAEncrypt("text")) << "no key is set";
  // Any 512-bit number does for sealing.
  Settings::Set("serverKey", "<RSAKeyValue><Modulus>" +
                                 MiscUtils::EncodeBase64(std::string(64, '\xC1')) +
                                 "</Modulus><Exponent>AQAB</Exponent></RSAKeyValue>");
  const std::string sealed = MiscUtils::RSAEncrypt(MiscUtils::NewGuid());
  EXPECT_EQ(sealed.size(), 88u);
  EXPECT_NE(sealed, MiscUtils::RSAEncrypt(MiscUtils::NewGuid()));
  EXPECT_ANY_THROW(MiscUtils::RSAEncrypt(std::string(54, 'x')));
}
