/*
 * Tests a set of unrelated helpers: QR codes, forbidden words, ages, uploads, step reports, the
 * shaking page, cut decimals and head pictures. Each test calls the static functions of
 * RuntimeTool and looks at the result from outside, such as by reading a code back with ZXing or
 * fetching an uploaded file again. Some helpers keep static state, like the word list and
 * gameRoot, which the tests set and clear themselves.
 */
#include "share/RuntimeTool.h"

// Must stand before the ZXing header: it makes text() return UTF-8 as a std::string, which can be
// compared with the input.
#define ZX_USE_UTF8 1
#include <ZXing/ReadBarcode.h>

#include "foundation/GlobalVariableUtils.h"
#include "tests/share/ShareTest.h"

namespace {

class RuntimeToolTest : public ShareTest {};

TEST_F(RuntimeToolTest, QrPicturesReadAsTheirText) {
  // Grows by 16 characters from 18 until it has at least 900, which gives 914.
  std::string longText = "https://share/?id=";
  while (longText.size() < 900) longText += "0123456789abcdef";
  for (const std::string& text :
       {std::string("https://example.com/i?c=4711"), std::string("脑力 🧠 100%"), longText})
    for (const int size : {60, 185, 198, 720}) {
      const Picture code = RuntimeTool::EncodeString2QRCode(text, size, size);
      ASSERT_TRUE(code);
      // The long text needs far more than 60 modules a side, so at the smallest size the picture
      // cannot keep to the width asked for.
      if (text != longText) EXPECT_EQ(code.Width(), size);
      // The reader gets the raw pixels, four bytes each. setIsPure tells it that the picture holds
      // nothing but an upright code, so it need not search for one.
      const auto read = ZXing::ReadBarcode(
          {code.At(0, 0), code.Width(), code.Height(), ZXing::ImageFormat::RGBX},
          ZXing::DecodeHints().setFormats(ZXing::BarcodeFormat::QRCode).setIsPure(true));
      EXPECT_EQ(read.text(), text) << size;
      // A mirrored or turned code can still be read, so the right text alone does not show that
      // rows and columns are in order.
      EXPECT_FALSE(read.isMirrored());
      EXPECT_EQ(read.orientation(), 0);
    }
  // No text, or more than a QR code can hold, gives an empty picture. The limit is 2953 bytes, and
  // this has 5000.
  EXPECT_FALSE(RuntimeTool::EncodeString2QRCode("", 200, 200));
  EXPECT_FALSE(RuntimeTool::EncodeString2QRCode(std::string(5000, 'x'), 200, 200));
}

TEST_F(RuntimeToolTest, OnlyRealWordsAreForbidden) {
  // The list has an empty entry between its bars and ends in a line break. Neither may count as a
  // word, or the empty text and "hello\n" would be forbidden.
  Pack(GlobalVariableUtils::AssetBundleFolderPath() + "commonresources/config/illicittxtconfig",
       {{"illicittxtconfig.txt", "|bad word||坏词|\n"}});
  // The words are kept once they are read, so the list is emptied to make the file just packed
  // count, and again at the end for the tests that follow.
  RuntimeTool::illicitTxtDlls.clear();
  // An entry must appear whole and in order, but may stand inside other text: "word bad" and the
  // word split by a blank both pass.
  const std::pair<const char*, bool> texts[] = {{"", false},          {"hello\n", false},
                                                {"word bad", false},  {"a bad word!", true},
                                                {"这是坏词吗", true}, {"坏 词", false}};
  for (const auto& [text, isForbidden] : texts) {
    // A tip left from the text before would be taken for one about this text.
    TipManager::CloseAllTip();
    EXPECT_EQ(RuntimeTool::IsIllicitContent(text), isForbidden) << text;
    EXPECT_EQ(TipManager::GetCurrentShowTip() != nullptr, isForbidden) << text;
  }
  RuntimeTool::illicitTxtDlls.clear();
}

// Comparing days of the year would go wrong here: 1 March 2001 and 29 February 2004 are both the
// 60th day, yet the birthday is still to come. Who was born on 29 February is a year older on 1
// March in a common year.
TEST_F(RuntimeToolTest, AgesCountBirthdaysAlsoAroundLeapYears) {
  const struct {
    DateTime born, today;
    int age;
  } people[] = {{{2000, 3, 1}, {2001, 2, 28}, 0},    {{2000, 3, 1}, {2001, 3, 1}, 1},
                {{2001, 3, 1}, {2004, 2, 29}, 2},    {{2001, 3, 1}, {2004, 3, 1}, 3},
                {{2000, 2, 29}, {2001, 2, 28}, 0},   {{2000, 2, 29}, {2001, 3, 1}, 1},
                {{2000, 12, 31}, {2001, 12, 30}, 0}, {{2000, 12, 31}, {2001, 12, 31}, 1}};
  for (const auto& person : people) {
    // Sets the clock to noon of that day, twelve hours in milliseconds after its beginning.
    Clock::UseSteps((person.today.Ticks() + 12 * 3600'000));
    EXPECT_EQ(RuntimeTool::GetAgeByNow(person.born), person.age) << person.today.ToString();
  }
}

TEST_F(RuntimeToolTest, SeveralPicturesGetTheirAddressesInOrder) {
  std::vector<std::string> urls;
  int answers = 0, failures = 0;
  const auto upload = [&](std::vector<std::string> files) {
    // The strings are the contents of the files, not their paths, as reading them back below
    // shows.
    RuntimeTool::UploadFilesToOSS(std::move(files), UploadFileType::Feedback,
                                  Bind(&Stage::Lasting(),
                                       [&](const std::vector<std::string>& stored) {
                                         ++answers;
                                         urls = stored;
                                       }),
                                  Bind(&Stage::Lasting(), [&] { ++failures; }));
    Pass(30);
  };
  // The empty entry is left out and gets no address, so three strings give two.
  upload({"one", "", "two"});
  // Must end the test if it fails, because both addresses are used below.
  ASSERT_EQ(urls.size(), 2u);
  EXPECT_NE(urls[0], urls[1]);
  for (size_t i = 0; i < 2; ++i) {
    std::string body;
    Web::Get(urls[i], Bind(&Stage::Lasting(), [&](const Web::Reply& reply) { body = reply.body; }));
    Pass(1);
    EXPECT_EQ(body, i == 0 ? "one" : "two");
  }
  // No files at all is a success too: the answer comes with an empty list and is the second one
  // counted.
  upload({});
  EXPECT_TRUE(urls.empty());
  EXPECT_EQ(answers, 2);
  StorageFails();
  upload({"one", "two"});
  EXPECT_EQ(answers, 2);
  // Two files were to be stored, but the failure is told only once and no addresses come with it.
  EXPECT_EQ(failures, 1);
}

// Before the login a step is reported over HTTP, and afterwards as a message on the socket, so the
// two are counted in different places.
TEST_F(RuntimeToolTest, StepsAreCountedBeforeAndAfterTheLogin) {
  const std::string path = "/quellan/appInfo/reportTrack";
  LoginSession::logining = false;
  RuntimeTool::RecordTrack("LoginPage", {{"way", "phone"}});
  Pass(1);
  EXPECT_EQ(server->TimesAsked(path), 1);
  // A step taken without a network is lost and not kept for later: the count is still 1 when the
  // network is back.
  Web::SetNetwork(false);
  RuntimeTool::RecordTrack("LoginPage");
  Web::SetNetwork(true);
  LoginSession::logining = true;
  RuntimeTool::RecordTrack("HomePage", {{"way", "phone"}});
  Pass(1);
  EXPECT_EQ(server->TimesAsked(path), 1);
  EXPECT_EQ(Asked(wire::PLAYER_TRACK_C2S), 1);
}

// The second shake begins while the page is still out of its place. The page must return to where
// it stood before the first one, and the light, which the second does not ask for, must go out.
TEST_F(RuntimeToolTest, AShakenPageComesToRestInItsPlace) {
  SceneObject& page = PageManager::Instance().currentPage->Host();
  SceneObject* light = SceneObject::Create("LightScreen", &page);
  light->SetActive(false);
  RuntimeTool::gameRoot = [&page] { return &page; };
  const Rect place = page.WorldRect();
  RuntimeTool::ShakeScreen(true, true, true);
  Pass(0.04);
  EXPECT_NE(page.WorldRect().x, place.x);
  EXPECT_TRUE(light->IsActive());
  RuntimeTool::ShakeScreen(true, true, false);
  Pass(0.3);
  EXPECT_EQ(page.WorldRect().x, place.x);
  EXPECT_EQ(page.WorldRect().y, place.y);
  EXPECT_FALSE(light->IsActive());
  // The function holds a reference to a local of this test, so it must not stay behind.
  RuntimeTool::gameRoot = nullptr;
}

TEST_F(RuntimeToolTest, CutsDecimalsAsTheyAreRead) {
  // As floats, 0.7 and 87.6 lie slightly below what is written, so simply cutting the stored value
  // could give 0.6 or 87.5. Negative numbers are cut towards zero: -1.26 becomes -1.2.
  for (const auto& [number, cut] : {std::pair{0.7f, 0.7f}, {87.6f, 87.6f}, {-1.26f, -1.2f}})
    EXPECT_EQ(RuntimeTool::ConvertPointNum(number, 1), cut);
  EXPECT_EQ(RuntimeTool::ConvertPointNum(9.99f, 0), 9);
}

// A list row asks for one head and then for another before the first has come. The late answer
// must not replace the newer picture.
TEST_F(RuntimeToolTest, ARowThatIsUsedAgainShowsItsNewHead) {
  auto* image = SceneObject::Create("head", &Stage::Pages())->Add<Image>();
  const std::string storage = Settings::Get("storage") + "/ryka/upload_file/";
  for (const int width : {40, 50})
    Files::Write(folder + "/backend/storage/ryka/upload_file/" + std::to_string(width) + ".png",
                 Picture(width, 60).EncodePng());
  // Holds back the first picture for 3 seconds, so it arrives after the second one.
  server->Misbehave({.what = backend::Trouble::Late, .at = "40.png", .seconds = 3});
  RuntimeTool::LoadHeadbySexOrUrl(wire::MALE, storage + "40.png", image);
  RuntimeTool::LoadHeadbySexOrUrl(wire::MALE, storage + "50.png", image);
  Pass(1);
  ASSERT_TRUE(image->GetSprite());
  EXPECT_EQ(image->GetSprite()->width, 50);
  EXPECT_EQ(image->GetSprite()->height, 50) << "the frame is square";
  // By now the late picture has come as well, and the width must still be 50.
  Pass(5);
  EXPECT_EQ(image->GetSprite()->width, 50);
  auto* again = SceneObject::Create("again", &Stage::Pages())->Add<Image>();
  RuntimeTool::LoadHeadbySexOrUrl(wire::MALE, storage + "50.png", again);
  // No time passes between the call and this check, so the sprite in use must be shared at once.
  EXPECT_EQ(again->GetSprite(), image->GetSprite()) << "it is on the screen already";
  // There is no such file, so the head that stands for the sex takes its place.
  RuntimeTool::LoadHeadbySexOrUrl(wire::MALE, storage + "none.png", image);
  Pass(1);
  EXPECT_EQ(image->GetSprite(), RuntimeTool::GetHeadSpriteWithSex(wire::MALE));
}

}  // namespace
