/*
 * Runs the real packing program on small folders of sources and checks the bundles it writes, down
 * to single pixels, samples and bytes. A test writes its sources, calls Pack(), and then opens the
 * bundles as zip archives or reads the list in Bundle.txt. The sources stay between calls of
 * Pack() within a test, so a second Write() shows what a change brings about. Pictures are decoded
 * into one form whatever their format, and sounds are measured by their level. The last tests
 * cover repeated runs and the messages about faulty sources.
 */
#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <png.h>
#include <stdlib.h>
#include <sys/wait.h>
#include <webp/decode.h>
#include <zip.h>

#include <cmath>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

namespace {

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;
using Files = std::map<std::string, std::string>;

// Binary, so that line ends and zero bytes come through unchanged. A file that can't be opened
// gives an empty text.
std::string Read(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

// Sources in a folder of their own, packed by the real program.
class PackTest : public testing::Test {
 protected:
  PackTest() {
    // mkdtemp writes the final letters over the six X in place, so it needs a string of its own
    // that can be changed.
    std::string name = fs::temp_directory_path() / "pack-test-XXXXXX";
    root = mkdtemp(name.data());
  }
  ~PackTest() override { fs::remove_all(root); }

  // Adds files or replaces those of the same name; what earlier calls wrote stays. To take a
  // source away, a test has to delete it.
  void Write(const Files& files) {
    for (const auto& [name, text] : files) {
      fs::create_directories((root / "src" / name).parent_path());
      std::ofstream(root / "src" / name, std::ios::binary) << text;
    }
  }
  // Runs in the test's folder, so the paths in messages are relative. Both output and errors go
  // into said, which each call replaces, and the exit code is returned.
  int Pack(const std::string& out = "out") {
    const std::string command =
        "cd " + root.string() + " && '" TESSEL_PACK "' --source src --out " + out + " >said 2>&1";
    const int status = std::system(command.c_str());
    said = Read(root / "said");
    return WEXITSTATUS(status);
  }
  // What is inside a bundle; names of packed (not stored) entries end in "*".
  Files Open(const std::string& bundle) {
    // Stays empty when the bundle is missing or is no archive, so a comparison with the expected
    // entries fails and at() throws.
    Files entries;
    zip_t* zip = zip_open((root / "out" / bundle).c_str(), ZIP_RDONLY, nullptr);
    if (!zip) return entries;
    for (int i = 0; i < zip_get_num_entries(zip, 0); ++i) {
      zip_stat_t stat;
      zip_stat_index(zip, i, 0, &stat);
      std::string bytes(stat.size, '\0');
      zip_file_t* file = zip_fopen_index(zip, i, 0);
      zip_fread(file, bytes.data(), bytes.size());
      zip_fclose(file);
      entries[stat.name + std::string(stat.comp_method == ZIP_CM_STORE ? "" : "*")] = bytes;
    }
    // Closes the archive without writing anything back.
    zip_discard(zip);
    return entries;
  }
  // The keys are paths within the folder. The list of the bundles is among the files, so comparing
  // two results compares the lists as well.
  Files Bundles(const std::string& out = "out") {
    Files files;
    for (const auto& file : fs::recursive_directory_iterator(root / out))
      if (file.is_regular_file()) files[fs::relative(file.path(), root / out)] = Read(file.path());
    return files;
  }

  fs::path root;
  // What the last run printed, and empty if it had nothing to say.
  std::string said;
};

struct Page {
  // A WebP file begins with "RIFF"; the others are taken for PNG.
  explicit Page(const std::string& file) {
    file.starts_with("RIFF") ? ReadWebp(file) : ReadPng(file);
  }
  void ReadPng(const std::string& file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    png_image_begin_read_from_memory(&image, file.data(), file.size());
    // Reading the header sets the format of the file itself. Setting another one here makes libpng
    // convert, so a pixel always has four bytes.
    image.format = PNG_FORMAT_RGBA;
    width = int(image.width), height = int(image.height);
    // The macro counts bytes, the vector pixels of four bytes.
    pixels.resize(PNG_IMAGE_SIZE(image) / 4);
    png_image_finish_read(&image, nullptr, pixels.data(), 0, nullptr);
  }
  void ReadWebp(const std::string& file) {
    const auto* bytes = reinterpret_cast<const uint8_t*>(file.data());
    WebPGetInfo(bytes, file.size(), &width, &height);
    pixels.resize(size_t(width) * height);
    WebPDecodeRGBAInto(bytes, file.size(), reinterpret_cast<uint8_t*>(pixels.data()),
                       pixels.size() * 4, width * 4);
  }
  // Throws past the last pixel. An x beyond the width is not noticed but lands in the next row:
  // with a width of 10, At(10, 0) is the first pixel of row 1.
  uint32_t At(int x, int y) const { return pixels.at(size_t(y) * width + x); }

  int width = 0, height = 0;
  std::vector<uint32_t> pixels;  // 0xAABBGGRR
};

TEST_F(PackTest, TextsTablesAndTemplates) {
  // The path of a bundle is what follows "assets/", in small letters and without the ending:
  // a/assets/Game1/Config/Rounds.csv becomes game1/config/rounds. The first cells hold a comma and
  // doubled quotes, and the last is empty.
  Write({{"a/assets/Game1/Config/Rounds.csv", "Level,Cells,A\r\n1,\"2,\"\"3\"\"\",\r\n"},
         {"a/assets/Game1/Config/Nested.json", "{ \"z\": [1, 2.50],\n  \"a\": null }"},
         {"a/assets/UIResources/Node/SomeNode.xml",
          "<!-- note\n -->\n<SomeNode\n   a=\"1\">\n  <Text name=\"t\"/>  <Image/>\n</SomeNode>\n"},
         {"a/assets/texts.csv", "id,Chinese,English\n20,二,Two\n"},
         {"b/assets/Deep/texts.csv", "id,Chinese,English\n10,一,One\n"}});
  ASSERT_EQ(Pack(), 0) << said;
  EXPECT_EQ(Open("game1/config/rounds"),
            (Files{{"rounds.json*", R"([{"Level":"1","Cells":"2,\"3\"","A":""}])"}}));
  // The keys keep their order, "z" before "a", and 2.50 is written as 2.5.
  EXPECT_EQ(Open("game1/config/nested"), (Files{{"nested.json*", R"({"z":[1,2.5],"a":null})"}}));
  EXPECT_EQ(Open("uiresources/node/somenode"),
            (Files{{"somenode.xml*",
                    "\n\n<SomeNode a=\"1\">\n\n<Text name=\"t\"/><Image/></SomeNode>"}}));
  // The texts of both rooms come together, ordered by their id, so 10 from the second stands
  // before 20 from the first.
  EXPECT_EQ(Open("commonresources/config/languageconfig"),
            (Files{{"languageconfig.json*",
                    R"([{"Index":"10","ChineseSimplified":"一","English":"One"},)"
                    R"({"Index":"20","ChineseSimplified":"二","English":"Two"}])"}}));

  const Json manifest = Json::parse(Read(root / "out/Bundle.txt"));
  EXPECT_EQ(manifest["version"], "1.0.0");
  // Four bundles from five sources, as the two tables of texts become one. The files are listed by
  // name, so that bundle is the first.
  ASSERT_EQ(manifest["files"].size(), 4u);
  EXPECT_EQ(manifest["files"][0]["file"], "commonresources/config/languageconfig");
  EXPECT_EQ(manifest["files"][0]["fileLength"],
            fs::file_size(root / "out/commonresources/config/languageconfig"));
}

// Two games bring all that they have without touching a file of others.
TEST_F(PackTest, AGamesFilesLieFlatAndJoinThoseOfOthers) {
  // As text "10" comes before "9", so these two show whether rows are ordered by number.
  for (const std::string game : {"10", "9"}) {
    const std::string room = "games/game" + game + "/assets/";
    Write({{room + "GameConfig.csv", "GameID,Name" + std::string(game == "9" ? ",New" : "") + "\n" +
                                         game + ",n" + (game == "9" ? ",1" : "") + "\n"},
           {room + "Game" + game + "PassConfig.csv", "Id\n20\n3\n"},
           {room + "SingleGame" + game + ".xml", "<a/>"},
           {room + "Tile.xml", R"(<b sprite="tile"><a sprite="Common/Icon/back"/></b>)"},
           {room + "Game" + game + "Teaching.xml", "<c/>"},
           {room + "Hit.sox", "0 synth 0.1 sine 400\n"},
           {room + "GameDisPlay/sprites.csv", "name,source,size\ngame" + game + ",#FFFFFF,9\n"},
           {room + "DefaultLoad/sprites.csv", "name,source,size\ntile,#FFFFFF,9\n"}});
  }
  Write({{"home/assets/CommonResources/Config/GameConfig.csv", "GameID,Name\n1,first\n"}});
  ASSERT_EQ(Pack(), 0) << said;
  // The rows of three tables in the order 1, 9, 10. The column that only game 9 has is left out of
  // the other rows instead of being filled with an empty text.
  EXPECT_EQ(Open("commonresources/config/gameconfig").at("gameconfig.json*"),
            R"([{"GameID":"1","Name":"first"},{"GameID":"9","Name":"n","New":"1"},)"
            R"({"GameID":"10","Name":"n"}])");
  const Json pictures = Json::parse(Open("commonresources/sprite/gamedisplay")["sprites.json*"]);
  EXPECT_TRUE(pictures.contains("game9") && pictures.contains("game10"));
  const std::string own = "game/singlegame/singlegame9/";
  // A table that isn't joined with others keeps the order of its rows, 20 before 3.
  EXPECT_EQ(Open(own + "config/game9passconfig").at("game9passconfig.json*"),
            R"([{"Id":"20"},{"Id":"3"}])");
  // A sprite without a folder is looked up among the game's own and gets its full path. One that
  // has a folder is left alone.
  EXPECT_EQ(Open(own + "prefab/tile").at("tile.xml*"),
            R"(<b sprite="Game/SingleGame/SingleGame9/Sprite/DefaultLoad/tile">)"
            R"(<a sprite="Common/Icon/back"/></b>)");
  // The last name climbs three folders, out of game/singlegame/singlegame9, because the teaching
  // of a game lies with that of the others.
  for (const char* name : {"prefab/singlegame9", "prefab/tile", "audio/sound/hit",
                           "sprite/defaultload", "../../../prefab/gameteaching/game9teaching"})
    EXPECT_TRUE(fs::exists(root / "out" / own / name)) << name;
}

TEST_F(PackTest, SpritesLieWhereTheListSays) {
  Write({{"assets/Sprite/Sheet/half.svg",
          R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 2 1">)"
          R"(<rect width="1" height="1" fill="#00F"/></svg>)"},
         {"assets/Sprite/Sheet/sprites.csv",
          "name,source,size,border,scale\nHalf,half.svg,40 20,5,\nred,#FF0000,30,,1\n"
          "fox,emoji:1F98A,400,,\nicon,icon:stop#00FF00,24,,\nhead,#FFFFFF + icon:stop#00FF00 50%,"
          "20,,\n"}});
  ASSERT_EQ(Pack(), 0) << said;
  Files sheet = Open("sprite/sheet");
  const Json list = Json::parse(sheet["sprites.json*"]);
  const Page page(sheet["atlas.webp"]);
  // Counts from the corner of the sprite. A negative number, or one past its size, looks at the
  // margin around it.
  auto at = [&](const char* name, int x, int y) {
    return page.At(int(list[name]["x"]) + x, int(list[name]["y"]) + y);
  };
  // The bytes of a pixel are red, green, blue, alpha, and read as one number the first is the
  // lowest. So blue is 0xFFFF0000.
  const uint32_t blue = 0xFFFF0000, red = 0xFF0000FF, green = 0xFF00FF00;

  // Sprites are drawn at twice the listed size, so 40 by 20 becomes 80 by 40 and a border of 5
  // becomes 10. The drawing is blue in its left half, which ends at x = 40: 39 is blue and 41 is
  // clear.
  EXPECT_EQ(list["half"]["w"], 80);
  EXPECT_EQ(list["half"]["h"], 40);
  EXPECT_EQ(list["half"]["border"], Json({10, 10, 10, 10}));
  EXPECT_EQ(at("half", 0, 0), blue);
  EXPECT_EQ(at("half", 39, 39), blue);
  EXPECT_EQ(at("half", 41, 0) >> 24, 0u);
  EXPECT_EQ(at("half", -4, 40), blue) << "the edge is repeated for reduced pictures";
  // A scale of 1 in the table keeps the listed size. The pixel at 30, 30 is already one past the
  // corner and has the colour of the edge.
  EXPECT_EQ(list["red"]["w"], 30);
  EXPECT_EQ(at("red", 30, 30), red);
  EXPECT_EQ(at("icon", 24, 24), green);
  EXPECT_EQ(at("head", 20, 20), green);
  // The icon fills half of the sprite, in the middle, so the corner still shows the white beneath
  // it.
  EXPECT_EQ(at("head", 2, 2), 0xFFFFFFFF);
  EXPECT_EQ(list["fox"]["w"], 136) << "emoji are never blown up";
  // The picture has 136 pixels for a listed size of 400, and 136 / 400 is 0.34.
  EXPECT_NEAR(list["fox"]["scale"], 0.34, 1e-6);

  // Two sprites are apart if at least 2 pixels lie between them in one direction, to the left,
  // right, above or below.
  for (const auto& [name, a] : list.items())
    for (const auto& [other, b] : list.items())
      EXPECT_TRUE(name == other || int(a["x"]) + int(a["w"]) + 2 <= b["x"] ||
                  int(b["x"]) + int(b["w"]) + 2 <= a["x"] ||
                  int(a["y"]) + int(a["h"]) + 2 <= b["y"] ||
                  int(b["y"]) + int(b["h"]) + 2 <= a["y"])
          << name << " touches " << other;
}

// A part of a drawing that lies in another sheet, which is drawn anew when that changes.
TEST_F(PackTest, SpritesCanBePartsOfDrawings) {
  const std::string head = "name,source,size\n";
  // Writes the same two sheets with another colour in the drawing and returns a pixel of the part.
  // The checks inside are EXPECT, since ASSERT leaves with a plain return, which a function with a
  // result can't have.
  const auto draw = [&](const std::string& color) {
    Write({{"assets/Sprite/Far/half.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" )"
                                          R"(viewBox="0 0 4 2"><rect width="2" height="1" fill=")" +
                                              color + R"("/></svg>)"},
           {"assets/Sprite/Far/sprites.csv", head + "half,half.svg,40 20\n"},
           {"assets/Sprite/Near/sprites.csv", head + "part,../Far/half.svg@1 0 2,20 20\n"}});
    EXPECT_EQ(Pack(), 0) << said;
    Files sheet = Open("sprite/near");
    const Json part = Json::parse(sheet["sprites.json*"])["part"];
    const Page page(sheet["atlas.webp"]);
    const int x = part["x"], y = part["y"];
    EXPECT_EQ(page.At(x + 21, y + 5) >> 24, 0u);
    EXPECT_EQ(page.At(x + 5, y + 21) >> 24, 0u);
    return page.At(x + 19, y + 19);
  };
  EXPECT_EQ(draw("#00F"), 0xFFFF0000);
  // The table of the near sheet is unchanged, so the new colour can arrive only if the drawing in
  // the other folder is watched, too.
  EXPECT_EQ(draw("#F00"), 0xFF0000FF);
}

TEST_F(PackTest, PicturesLieAlone) {
  Write(
      {{"assets/Covers/pictures.csv", "name,source,size\nRed,#FF0000,400 20\nblue,#0000FF,10\n"}});
  ASSERT_EQ(Pack(), 0) << said;
  const Page red(Open("covers/red")["red.png"]);
  // Unlike a sprite in a sheet, a picture keeps the listed size: 400 and not 800.
  EXPECT_EQ(red.width, 400);
  EXPECT_EQ(red.At(9, 9), 0xFF0000FF);
  EXPECT_EQ(Open("covers/blue").size(), 1u);
  Write({{"assets/Covers/pictures.csv", "name,source,size\nred,nowhere.svg,10\n"}});
  EXPECT_NE(Pack(), 0);
  EXPECT_NE(said.find("pictures.csv:2"), std::string::npos) << said;
}

TEST_F(PackTest, DrawingsAreCutIntoWhitePieces) {
  // The rectangle "box" is moved by 20, so it covers 20 to 30 across. The first small one has no
  // id.
  const std::string drawing = R"svg(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20">
      <g transform="translate(20 0)"><rect id="box" width="10" height="20" fill="#FF0000"/></g>
      <rect width="4" height="4" fill="#00FF00"/><g id="Eyes"><rect x="8" width="2" height="4"/></g>
      <rect id="side" x="10" y="10" width="6" height="6" fill="#0000FF"/></svg>)svg";
  const auto list = [](const std::string& source) {
    return "MapId,MapName,BgColor,MoreColors,source\n7,some.name,,#00FFFF #102030," + source + "\n";
  };
  Write({{"games/game9/assets/Game9Maps/a.svg", drawing},
         {"games/game9/assets/Game9Maps/drawings.csv", list("a.svg")}});
  ASSERT_EQ(Pack(), 0) << said;
  const std::string game = "game/singlegame/singlegame9/";
  // Places are those of the centres, counted from the middle of the drawing at 20, 10 with y
  // upwards. The box has its centre at 25, 10, which gives 5,0; "side" has it at 13, 13, which
  // gives -7,-3. The part without an id is called "top" and has its centre at 2, 2, which gives
  // -18 and 8. Colours are written as decimal numbers, so #102030 is 16,32,48.
  EXPECT_EQ(
      Open(game + "config/game9maps")["game9maps.json*"],
      R"([{"MapId":7,"MapName":"some.name","BgColor":"","SpritId":[0,1],"Pos":["5,0","-7,-3"],)"
      R"("Angle":["0,0,0","0,0,0"],"Size":["10,20","6,6"],"MoreColors":["0,255,255","16,32,48"],)"
      R"("ItemColors":["255,0,0","0,0,255"],"Parts":["top,-18,8,4,4","eyes,-11,8,2,4"]}])");
  Files sheet = Open(game + "sprite/game9maps/7");
  const Json sprites = Json::parse(sheet["sprites.json*"]);
  const Page page(sheet["atlas.webp"]);
  EXPECT_EQ(sprites.size(), 4u);
  // The blue piece is white in the sheet, with its own colour in ItemColors. The part "top" keeps
  // its green.
  EXPECT_EQ(page.At(int(sprites["1"]["x"]) + 3, int(sprites["1"]["y"]) + 3), 0xFFFFFFFF);
  EXPECT_EQ(page.At(int(sprites["top"]["x"]) + 3, int(sprites["top"]["y"]) + 3), 0xFF00FF00);

  Write({{"games/game9/assets/Game9Maps/drawings.csv", list("b.svg")}});
  EXPECT_NE(Pack(), 0);
  EXPECT_NE(said.find("b.svg"), std::string::npos) << said;
}

// A page is read whole for the first of its sprites, so only a large sprite makes a large page.
TEST_F(PackTest, SpritesGoOnToAnotherPage) {
  // Even at the listed sizes the first two can't share a page of 4096: side by side they take
  // 4200, one above the other 4150.
  std::string sprites = "name,source,size\na,#FF0000,2100\nb,#00FF00,2100 2050\nc,#0000FF,900 20\n";
  std::map<std::string, uint32_t> colors{{"a", 0xFF0000FF}, {"b", 0xFF00FF00}, {"c", 0xFFFF0000}};
  for (int i = 0; i < 12; ++i) {
    const std::string name = "small" + std::to_string(i);
    sprites += name + ",#00FFFF,400\n";
    colors[name] = 0xFFFFFF00;
  }
  Write({{"assets/Big/sprites.csv", sprites}});
  ASSERT_EQ(Pack(), 0) << said;
  Files sheet = Open("big");
  const Json list = Json::parse(sheet["sprites.json*"]);
  std::set<int> pages;
  for (const auto& [name, color] : colors) {
    const Json& place = list[name];
    const int number = place["page"];
    pages.insert(number);
    // Pages count from 0 and their files from 1, so page 0 is atlas1.webp. A sheet with a single
    // page has a plain atlas.webp.
    const Page page(sheet["atlas" + std::to_string(number + 1) + ".webp"]);
    EXPECT_EQ(page.At(place["x"], place["y"]), color) << name;
    EXPECT_LE(page.width, 4096);
    EXPECT_LE(page.height, 4096);
    // The limit holds for pages with a small sprite on them, so none of these may lie beside the
    // two large ones.
    if (int(place["w"]) <= 1000) EXPECT_LE(page.width * page.height, 1'300'000) << name;
  }
  // Two for the large ones and two for the small. Twelve squares of 400 have 1,920,000 pixels,
  // more than the 1,300,000 of one page.
  EXPECT_EQ(pages.size(), 4u);
}

TEST_F(PackTest, TheScriptIsSigned) {
  Write({{"assets/CommonResources/HotFix.lua", "return 1\n"}});
  ASSERT_EQ(Pack(), 0) << said;
  // The signature is checked against the script as it is packed, not as it was written. The script
  // is compressed and the signature stored, as the star shows.
  const std::string script = Open("commonresources/hotfix").at("hotfix.lua*");
  const std::string signature = Open("commonresources/hotfixsign").at("hotfixsign.sig");
  const std::string pem = Read(root / "out/hotfix.pub");
  BIO* memory = BIO_new_mem_buf(pem.data(), int(pem.size()));
  EVP_PKEY* key = PEM_read_bio_PUBKEY(memory, nullptr, nullptr, nullptr);
  ASSERT_NE(key, nullptr);
  auto verify = [&](const std::string& bytes) {
    // A context serves for one check, so each call makes its own. Just 1 means that the signature
    // fits: 0 is a mismatch, and an error may be negative.
    EVP_MD_CTX* context = EVP_MD_CTX_new();
    EVP_DigestVerifyInit(context, nullptr, nullptr, nullptr, key);
    const int result = EVP_DigestVerify(
        context, reinterpret_cast<const unsigned char*>(signature.data()), signature.size(),
        reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    EVP_MD_CTX_free(context);
    return result == 1;
  };
  EXPECT_TRUE(verify(script));
  EXPECT_FALSE(verify("return 2\n"));
  EVP_PKEY_free(key);
  BIO_free(memory);
  // The private key lies beside the sources, not among the bundles, and its owner alone can read
  // and write it.
  EXPECT_EQ(fs::status(root / "hotfix.key").permissions(),
            fs::perms::owner_read | fs::perms::owner_write);
}

// What sounds past the end of a loop goes on at its beginning; all is as loud as it says, which for
// a tone of 1 kHz is its level, and the part that is another recipe as much quieter.
TEST_F(PackTest, SoundsLoopWithoutASeam) {
  // The tone starts at 7.5 and lasts 4 seconds, so in a loop of 8 it goes on from 0 to 3.5. The
  // other recipe sounds from 1 to 1.9 and comes again every 2 seconds, so it is heard alone from 5
  // to 5.9.
  Write({{"assets/loop.sox", "loop 8\nloud -20\n7.5/8 synth 4 sine 1000\nwith far -20\n"},
         {"assets/far.sox", "loop 2\n1 synth 0.9 sine 1100\n"}});
  ASSERT_EQ(Pack(), 0) << said;
  const std::string wav = Open("loop").at("loop.wav");
  constexpr size_t kHead = 44, kRate = 44100;
  // Eight seconds of one channel with two bytes a sample: 705,600 bytes after a head of 44.
  ASSERT_EQ(wav.size(), kHead + 2 * 8 * kRate);
  // The level of a part of it, in decibels.
  const auto level = [&](double from, double to) {
    double sum = 0;
    for (auto i = static_cast<size_t>(from * kRate); i < static_cast<size_t>(to * kRate); ++i) {
      int16_t sample;
      // Copied, because the bytes of a string can't be read as a number of another type in place.
      std::memcpy(&sample, &wav[kHead + 2 * i], 2);
      sum += sample / 32768. * sample / 32768.;
    }
    // The tiny addend keeps the logarithm finite: complete silence gives -100, which is below the
    // -90 asked for.
    return 10 * std::log10(sum / ((to - from) * kRate) + 1e-10);
  };
  EXPECT_NEAR(level(0.1, 0.9), -20, 0.7);
  // The tone alone sounds on both sides of the seam, so the last tenth of a second must be as loud
  // as the first.
  EXPECT_NEAR(level(0, 0.1), level(7.9, 8), 0.1);
  EXPECT_LT(level(4.1, 4.9), -90);
  // From 2.1 to 2.9 there is the tone alone, from 5.1 to 5.8 the other recipe alone, which is
  // mixed in 20 decibels lower.
  EXPECT_NEAR(level(5.1, 5.8) - level(2.1, 2.9), -20, 0.7);
}

TEST_F(PackTest, SameSourcesSameBytesAndOnlyChangesArePacked) {
  // One source of each kind, among them noise, reverb and a compressed sound, where two runs could
  // easily differ in their bytes.
  Write({{"assets/a.csv", "x\n1\n"},
         {"assets/b.txt", "b"},
         {"assets/old.txt", "old"},
         {"assets/Sprite/S/sprites.csv", "name,source,size\nfox,emoji:🦊,64\n"},
         {"assets/Audio/Sound/Tick.sox",
          "0 synth 0.1 pinknoise\nall reverb 10\n0.1 synth 0.1 sine 400\n"},
         {"assets/Audio/Music/Song.sox", "ogg\nstereo\n0 synth 0.5 sine 400\n"},
         {"assets/Font/Num.font", "file NotoSansCJK-Bold.ttc\nface 2\ncharacters 0123456789\n"}});
  ASSERT_EQ(Pack("out"), 0) << said;
  ASSERT_EQ(Pack("again"), 0) << said;
  const Files first = Bundles();
  EXPECT_EQ(first, Bundles("again"));
  EXPECT_TRUE(Open("audio/sound/tick").contains("tick.wav"));
  EXPECT_TRUE(Open("audio/music/song").contains("song.ogg"));
  EXPECT_TRUE(Open("font/num").contains("num.otf"));

  ASSERT_EQ(Pack(), 0);
  // A third run over the same sources packs nothing and keeps silent.
  EXPECT_EQ(said, "") << "nothing changed";

  Write({{"assets/a.csv", "x\n2\n"}});
  fs::remove(root / "src/assets/old.txt");
  // This changes a finished bundle and not its source, so looking at the sources alone wouldn't
  // reveal it.
  std::ofstream(root / "out/b") << "damaged";
  ASSERT_EQ(Pack(), 0) << said;
  // Without old.txt six sources are left. The table is packed because it has changed, and b
  // because its bundle was damaged.
  EXPECT_EQ(said, "2 of 6 bundles packed\n");
  const Files second = Bundles();
  EXPECT_FALSE(second.contains("old"));
  EXPECT_NE(second.at("a"), first.at("a"));
  EXPECT_EQ(second.at("b"), first.at("b"));
  EXPECT_EQ(second.at("sprite/s"), first.at("sprite/s"));

  // A folder takes the place of a bundle, and a bundle that of a folder.
  fs::remove(root / "src/assets/b.txt");
  fs::remove_all(root / "src/assets/Font");
  // A file and a folder can't share a name, so the old bundle b has to go before b/c can be
  // written, and the old folder before the bundle font.
  Write({{"assets/b/c.txt", "c"}, {"assets/Font.txt", "font"}});
  ASSERT_EQ(Pack(), 0) << said;
  EXPECT_TRUE(Bundles().contains("b/c"));
  EXPECT_TRUE(Bundles().contains("font"));
}

TEST_F(PackTest, FaultsNameFileAndLine) {
  // A case holds faulty sources and the pieces of text that the message about them must contain.
  struct Case {
    Files files;
    std::vector<std::string> said;
  };
  const std::string sprites = "assets/S/sprites.csv", head = "name,source,size\n";
  const std::vector<Case> cases = {
      {{{"assets/a.xml", "<a>\n<b>\n</a>"}}, {"a.xml:3: "}},
      {{{"assets/a.csv", "x,y\n1,2\n\n3\n"}}, {"a.csv:4: "}},
      {{{"assets/a.csv", "x\n\"open\n"}}, {"a.csv:2: "}},
      {{{"assets/a.json", "[1,\n2,,]"}}, {"a.json:2: "}},
      {{{"a/assets/texts.csv", "id,Chinese,English\n7,a,b\n"},
        {"b/assets/texts.csv", "id,Chinese,English\n8,a,\n7,c,d\n"}},
       {"b/assets/texts.csv:2: ", "b/assets/texts.csv:3: ", "a/assets/texts.csv:2"}},
      {{{sprites, head + "a,icon:nothing_like_it,9\n"}}, {"sprites.csv:2: "}},
      {{{sprites, head + "a,#FFFFFF,9\nA,#FFFFFF,9\n"}}, {"sprites.csv:3: "}},
      {{{sprites, head + "a,missing.svg,9\n"}}, {"sprites.csv:2: ", "missing.svg"}},
      {{{"assets/a.sox", "0 synth 1 sine 300\n0 nonsense\n"}}, {"a.sox:2: "}},
      {{{"assets/a.font", "file Missing.ttf\n"}}, {"a.font:1: "}},
      {{{"a/assets/X.csv", "x\n"}, {"b/assets/x.json", "[]"}},
       {"a/assets/X.csv", "b/assets/x.json"}},
      {{{"assets/a.png", "?"}}, {"a.png: "}},
      {{{"game2/assets/Game3Config.csv", "x\n"}}, {"Game3Config.csv: "}},
      {{{"a/assets/x.csv", "Id,b\n7,\n"}, {"b/assets/x.csv", "Id,b\n6,\n7,\n"}},
       {"b/assets/x.csv:3: ", "a/assets/x.csv"}},
      {{{"a/assets/x.csv", "Id,b\n"}, {"b/assets/x.csv", "Id,c\n"}}, {"x.csv:1: "}},
  };
  for (const Case& wrong : cases) {
    // Write() only adds, so the faulty sources of the case before would otherwise be told again.
    fs::remove_all(root / "src");
    Write(wrong.files);
    // Exactly 1, which sets a fault that was told apart from a program that broke down.
    EXPECT_EQ(Pack(), 1) << wrong.files.begin()->first;
    for (const auto& part : wrong.said)
      EXPECT_NE(said.find(part), said.npos) << part << "\n" << said;
    // The list is not written after a fault, so a folder that is only half done can't pass for a
    // finished one.
    EXPECT_FALSE(fs::exists(root / "out/Bundle.txt"));
  }
}

}  // namespace
