/*
 * Runs Lua overrides against small C++ classes. A method that begins with a HOTFIX macro first
 * looks for a function of its name in the script table named after its class, such as
 * TumoHotFix.ShopHotFix; if one fits, it runs in place of the C++ body, and a call through
 * self.instance reaches that body. The tests load a script, call the C++ side and compare results,
 * the lines in heard and the log. Unload brings the C++ bodies back.
 */
#include <openssl/evp.h>
#include <openssl/pem.h>

#include "engine/script/Hotfix.h"
#include "engine/script/ScriptComponent.h"
#include "engine/services/Log.h"
#include "engine/template/Template.h"
#include "tests/engine/StageTest.h"

namespace {

using namespace engine;

// Shared by the C++ bodies and, through Say, by the scripts, so one list shows the order in which
// both ran. SetUp clears it.
std::vector<std::string> heard;

class Shop : public Component {
  COMPONENT(Shop, Component)
 public:
  int money = 10;
  std::string title = "shop";
  Ref<SceneObject> door;
  Event<int> onSold;
  Action later;
  std::function<int(int)> discount;
  int told = 0;

  // Counts the notices, which shows that a script's write to an exposed field is announced like a
  // change from elsewhere.
  void Changed() override { ++told; }
  virtual int Price(int id) {
    HOTFIX_RESULT(id);
    return id * 2;
  }
  std::string Greet(const std::string& name) {
    HOTFIX_RESULT(name);
    return "hello " + name;
  }
  void Close() {
    HOTFIX();
    heard.push_back("closed");
  }
  Routine Wait(std::string name) {
    HOTFIX_ROUTINE(name);
    heard.push_back(name + " begins");
    co_await Seconds(0.1);
    heard.push_back(name + " ends");
  }
  static int Tax(int sum) {
    HOTFIX_STATIC_RESULT(sum);
    return sum / 10;
  }
  void Serve(Action done) {
    HOTFIX(done);
    done();
  }
  void Say(std::string text) { heard.push_back(text); }
};
EXPOSE(Shop, money, title, door, onSold, later, discount, Price, Greet, Close, Wait, Tax, Serve,
       Say)

class ToyShop : public Shop {
  COMPONENT(ToyShop, Shop)
 public:
  int Price(int id) override {
    HOTFIX_RESULT(id);
    // The base call passes Shop's own HOTFIX_RESULT on the way, yet an override for Shop must not
    // act here, because the object is a ToyShop.
    return Shop::Price(id) + 1;
  }
};
EXPOSE(ToyShop)

struct Level {
  RECORD(Level)
  int number = 0;
  Level() = default;
  explicit Level(int n) {
    // When a script supplies ctor, the rest of the constructor is skipped; otherwise the
    // assignment below would overwrite what the script stored.
    HOTFIX_CONSTRUCTOR(n);
    number = n;
  }
  int Next(int by) {
    HOTFIX_RESULT(by);
    return number + by;
  }
};
EXPOSE_RECORD(Level, number)

class Sheet : public Component {
  COMPONENT(Sheet, Component)
 public:
  virtual void Init() { heard.push_back("Sheet.Init"); }
  void OnDestroy() override { heard.push_back("Sheet.OnDestroy"); }
};
EXPOSE(Sheet, Init)

class ScriptSheet : public Sheet {
  SCRIPT_BASE(ScriptSheet, Sheet)
 public:
  // Sheet::Init has no hook of its own. This override adds one for classes that scripts derive
  // from Sheet, and falls back to the base when the script has no Init.
  void Init() override {
    HOTFIX();
    Sheet::Init();
  }
};
EXPOSE(ScriptSheet)

class HotfixTest : public StageTest {
 protected:
  void SetUp() override {
    StageTest::SetUp();
    heard.clear();
    Log::SetListener([this](Log::Level, std::string_view text) { log_.emplace_back(text); });
  }
  void TearDown() override {
    StageTest::TearDown();
    // Unloading comes after the stage is torn down and while the listener is still set. The
    // listener captures this, so it must be off before the fixture goes.
    Hotfix::Unload();
    Log::SetListener(nullptr);
  }
  template <class T>
  static T* Make(const char* name = "shop") {
    return SceneObject::Create(name, &Stage::Pages())->Add<T>();
  }
  std::vector<std::string> log_;
};
using Heard = std::vector<std::string>;

TEST_F(HotfixTest, OverridesAreFoundByTheObjectsOwnClass) {
  Shop* shop = Make<Shop>();
  Shop* toys = Make<ToyShop>("toys");
  EXPECT_EQ(shop->Price(2), 4);
  ASSERT_TRUE(Hotfix::LoadTrusted(R"(
    local Shop = {}
    TumoHotFix.ShopHotFix = Shop
    function Shop:Price(id)
      self.calls = (self.calls or 0) + 1
      return self.instance:Price(id) + 100 * self.calls
    end
    function Shop:Greet() return "no argument, no match" end
    function Shop:Close() self.instance.money = 3; self.instance:Close() end
    function Shop.Tax(sum) return Shop.rate * sum end
    Shop.rate = 2
  )"));
  // An object made before the script takes part; the script's own fields belong to the object.
  EXPECT_EQ(shop->Price(2), 104);
  // The C++ body gives 4 each time; self.calls has reached 2, so 4 + 100 * 2 = 204.
  EXPECT_EQ(shop->Price(2), 204);
  // A new object has its own self, so its count starts at 1 again.
  EXPECT_EQ(Make<Shop>()->Price(2), 104);
  // No override exists for ToyShop, so both C++ bodies run: 2 * 2 + 1 = 5.
  EXPECT_EQ(toys->Price(2), 5);
  // The script's Greet takes no name while the C++ method passes one, so it is not used and the
  // C++ body answers.
  EXPECT_EQ(shop->Greet("Li"), "hello Li");
  // A static method has no self, hence the dot in the script: 2 * 50 = 100 instead of 5.
  EXPECT_EQ(Shop::Tax(50), 100);
  // Within the override, self.instance:Close() runs the C++ body and does not enter the override
  // again, so "closed" is heard once.
  shop->Close();
  EXPECT_EQ(shop->money, 3);
  EXPECT_EQ(shop->told, 1);
  EXPECT_EQ(heard, Heard{"closed"});
  Hotfix::Unload();
  EXPECT_EQ(shop->Price(2), 4);
}

TEST_F(HotfixTest, AMethodThatCallsItsBaseIsReplacedOnce) {
  ASSERT_TRUE(Hotfix::LoadTrusted(R"(
    TumoHotFix.ToyShopHotFix = {
      Price = function(self, id) return self.instance:Price(id) * 10 end
    }
  )"));
  // The script calls the C++ body of ToyShop, which calls Shop's: (4 + 1) * 10 = 50.
  EXPECT_EQ(Make<ToyShop>()->Price(2), 50);
}

TEST_F(HotfixTest, PlainClassesHaveOverridesToo) {
  ASSERT_TRUE(Hotfix::LoadTrusted(R"(
    TumoHotFix.LevelHotFix = {
      ctor = function(self, n) self.instance.number = n * 10 end,
      Next = function(self, by) kept = self.instance; return self.instance.number - by end,
    }
    TumoHotFix.ShopHotFix = { Close = function(self) return kept.number end }
  )"));
  Level level(4);
  EXPECT_EQ(level.number, 40);
  // Gives 40 - 1 = 39 and also leaves the instance in the global kept, which the Close below tries
  // to use after the call is over.
  EXPECT_EQ(level.Next(1), 39);
  EXPECT_THROW(Make<Shop>()->Close(), std::runtime_error);  // what was kept may be gone
}

TEST_F(HotfixTest, FaultsInAScriptAreThoseOfTheMethod) {
  Shop* shop = Make<Shop>();
  // Each body becomes the script's Close, and its fault must come out of shop->Close() as a C++
  // exception holding the message. The endless loop around pcall shows that a script can't swallow
  // the time limit. self:Close() calls the script function itself, unlike self.instance:Close(),
  // and so recurses until the stack is full.
  const struct {
    const char* body;
    const char* message;
  } cases[] = {
      {"self.instance:Say()", "Say: 1 arguments are wanted, 0 given"},
      {"self.instance.money = 'much'", "money: 'much' is not a whole number"},
      {"self.instance.colour = 1", "Shop has no field 'colour'"},
      {"return self.instance.colour", "SceneObject has no member 'colour'"},
      {"self.instance.door:SetActive(true)", "attempt to index a nil value (field 'door')"},
      {"local o = self.instance.object:Parent():Find('gone'); o:Destroy(); o:SetActive(true)",
       "is gone"},
      {"self.instance.object:Parent():Destroy()", "a layer of the stage can't be destroyed"},
      {"while true do end", "the script runs too long"},
      {"while true do pcall(function() while true do end end) end", "the script runs too long"},
      {"local t = {} for i = 1, 1e9 do t[i] = ('x'):rep(1e6) .. i end", "not enough memory"},
      {"self:Close() self:Close()", "stack overflow"},
      {"setmetatable({}, {__gc = function() while true do end end})", "finalizers"},
      {"Seconds(1)", "only a routine can wait"},
      {"return io or os or require or load or debug or string.dump or error('closed off')",
       "closed off"},
  };
  for (const auto& c : cases) {
    // One of the cases destroys the object of this name, so each round makes one to be found.
    SceneObject::Create("gone", &Stage::Pages());
    ASSERT_TRUE(Hotfix::LoadTrusted("TumoHotFix.ShopHotFix = { Close = function(self)\n" +
                                    std::string(c.body) + "\nend }"));
    try {
      shop->Close();
      // Reached only if the fault did not come through as an exception.
      ADD_FAILURE() << c.body;
    } catch (const std::exception& error) {
      EXPECT_NE(std::string(error.what()).find(c.message), std::string::npos)
          << c.body << ": " << error.what();
    }
  }
}

TEST_F(HotfixTest, ScriptsListenWaitAndAreCalledBack) {
  Shop* shop = Make<Shop>();
  Shop* other = Make<Shop>("other");
  ASSERT_TRUE(Hotfix::LoadTrusted(R"(
    local Shop = {}
    TumoHotFix.ShopHotFix = Shop
    function Shop:Close()
      local shop = self.instance
      shop.onSold:Add(function(count)
        shop:Say("sold " .. count .. " for " .. shop:Price(count))
        Seconds(0.05)
        shop:Say("packed " .. count)
      end)
      shop.discount = function(n) return n - 1 end
      shop.later = function() shop:Say("later") end
    end
    function Shop:Price(id) return self.instance:Price(id) + 1 end
    function Shop:Wait(name)
      self.instance:Say("script " .. name)
      NextFrame()
      local whole = Await(self.instance:Wait(name))
      self.instance:Say("whole " .. tostring(whole))
    end
    function Shop:Serve(done)
      Start(self, function(word) Seconds(0.05); self.instance:Say(word); done() end, "served")
    end
  )"));
  Frames(1);
  shop->Close();
  // The listener runs at once up to its Seconds(0.05). Its shop:Price(3) goes through the
  // override, giving 3 * 2 + 1 = 7; "packed 3" follows only during the frames below.
  shop->onSold(3);
  EXPECT_EQ(shop->discount(5), 4);
  // A copy, so that it can still be called after the script is unloaded.
  const Action later = shop->later;
  later();
  Frames(5);
  EXPECT_EQ(heard, (Heard{"sold 3 for 7", "later", "packed 3"}));
  heard.clear();

  (void)shop->Start(shop->Wait("a"));
  // Serve hands "served" to the routine it starts as its word, and that routine calls done after
  // its wait.
  other->Serve(Bind(other, [] { heard.push_back("done"); }));
  Frames(10);
  // Both waits overlap: the 0.05 seconds of Serve end before the 0.1 of the C++ Wait. Await
  // resumes the script only when that body has finished, and gives true.
  EXPECT_EQ(heard, (Heard{"script a", "a begins", "served", "done", "a ends", "whole true"}));
  heard.clear();

  // What a script has handed out ends with the object for which it did, and with the script.
  other->Close();
  other->onSold(1);
  // Copied out first, because other is gone once its host is destroyed.
  const auto discount = other->discount;
  other->Host().Destroy();
  Frames(5);
  // The price is 1 * 2 + 1 = 3. "packed 1" is missing, as the listener was still waiting when its
  // object was destroyed.
  EXPECT_EQ(heard, Heard{"sold 1 for 3"});
  // This function has to return a number, so with its object gone it throws, whereas the later and
  // onSold calls after the unload just do nothing.
  EXPECT_THROW(discount(5), BadValue);
  Hotfix::Unload();
  later();
  shop->onSold(9);
  Frames(5);
  EXPECT_EQ(heard, Heard{"sold 1 for 3"});
}

TEST_F(HotfixTest, ScriptsAddClassesThatAreMadeByName) {
  ASSERT_TRUE(Hotfix::LoadTrusted(R"(
    local Gift = Class("GiftSheet", "Sheet")
    function Gift:OnWake() self.count = 0; self.instance:Find("label"):SetActive(false) end
    function Gift:Init()
      self.instance:Init()
      self.item = self.instance:Add("GiftItem")
      self.item.text = "item"
      Start(self, function() Seconds(0.05); self.instance:Find("label"):SetActive(true) end)
    end
    function Gift:OnFrame() self.count = self.count + 1 end
    local Item = Class("GiftItem", "Component")
    function Item:OnStart() assert(self.text == "item") self.instance.object:SetOpacity(0.5) end
    Class("BigGiftItem", "GiftItem")
    TumoHotFix.ShopHotFix = { Price = function(self, id)
      local sheet = self.instance.object:Parent():Find("made")
      assert(sheet:Get("GiftItem") == sheet:Get("GiftSheet").item)
      assert(sheet:Get("Sheet") == sheet:Get("GiftSheet").instance)
      assert(sheet:Get("BigGiftItem") == nil)
      return sheet:Get("GiftSheet").count
    end }
  )"));
  // The template names a class that exists only in the script. Its OnWake looks up the label, so
  // the children have to be there by then.
  SceneObject* made =
      Template::CreateFrom("<GiftSheet><Group name='label'/></GiftSheet>", "made", &Stage::Pages());
  ASSERT_TRUE(made);
  // The script's component is found by its C++ base, and the virtual Init leads into the script,
  // which calls Sheet::Init in turn.
  made->Get<Sheet>()->Init();
  EXPECT_EQ(heard, Heard{"Sheet.Init"});
  // OnWake hid the label, and the routine that shows it again is still waiting.
  EXPECT_FALSE(made->Find("label")->IsActive());
  Frames(5);
  EXPECT_TRUE(made->Find("label")->IsActive());
  // Set by the item's OnStart, which also asserts that text is there. That assignment follows Add,
  // so OnStart must not run inside Add.
  EXPECT_EQ(made->Opacity(), 0.5f);
  // The override returns the sheet's count, one for each OnFrame of the five frames. Its asserts
  // check that Get gives the script's own table for a script class, the instance for a C++ class
  // and nil for a class derived from the one present.
  EXPECT_EQ(Make<Shop>()->Price(0), 5);
  EXPECT_EQ(log_, Heard{});
  Hotfix::Unload();
  Frames(2);
  EXPECT_EQ(TypeInfo::ByName("GiftSheet"), nullptr);
  made->Destroy();  // outlives its script, with what the base class does
  EXPECT_EQ(heard, (Heard{"Sheet.Init", "Sheet.OnDestroy"}));
}

TEST_F(HotfixTest, OnlySignedTextIsLoaded) {
  EVP_PKEY* key = EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519");
  BIO* memory = BIO_new(BIO_s_mem());
  PEM_write_bio_PUBKEY(memory, key);
  char* data = nullptr;
  const long length = BIO_get_mem_data(memory, &data);
  // Copies the PEM text, since data points into memory that BIO_free releases.
  const std::string publicKey(data, static_cast<size_t>(length));
  BIO_free(memory);
  const auto sign = [key](const std::string& text) {
    // An Ed25519 signature is 64 bytes long.
    std::string signature(64, '\0');
    size_t size = signature.size();
    EVP_MD_CTX* context = EVP_MD_CTX_new();
    // Ed25519 takes no separate digest, so that argument is null and the whole text is signed in
    // one call.
    EVP_DigestSignInit(context, nullptr, nullptr, nullptr, key);
    EVP_DigestSign(context, reinterpret_cast<unsigned char*>(signature.data()), &size,
                   reinterpret_cast<const unsigned char*>(text.data()), text.size());
    EVP_MD_CTX_free(context);
    return signature;
  };
  const std::string good = "TumoHotFix.ShopHotFix = { Price = function(self, id) return 1 end }";
  EXPECT_TRUE(Hotfix::Load(good, sign(good), publicKey));
  EXPECT_EQ(Make<Shop>()->Price(9), 1);
  // A single added space is enough to make the signature wrong.
  EXPECT_FALSE(Hotfix::Load(good + " ", sign(good), publicKey));
  EXPECT_FALSE(Hotfix::Load(good, "", publicKey));
  EXPECT_FALSE(Hotfix::Load(good, sign(good), ""));
  const std::string third = "-- 3\n" + good;
  // The last argument is checked against the number in the text's first line: a text without one
  // is refused for 3, and "-- 3" is refused for 4 but accepted for 3.
  EXPECT_FALSE(Hotfix::Load(good, sign(good), publicKey, 3));
  EXPECT_FALSE(Hotfix::Load(third, sign(third), publicKey, 4));
  EXPECT_TRUE(Hotfix::Load(third, sign(third), publicKey, 3));
  // These are signed correctly and still fail: a precompiled chunk, a syntax error and two errors
  // while running.
  for (const std::string bad : {"\x1bLua", "Price = ", "error('no')", "nothing()"})
    EXPECT_FALSE(Hotfix::Load(bad, sign(bad), publicKey)) << bad;
  // One line for each refusal: five above and four in the loop.
  EXPECT_EQ(log_.size(), 9u);
  // The C++ body gives 9 * 2 = 18, so after the failed loads the override from third is no longer
  // in force.
  EXPECT_EQ(Make<Shop>()->Price(9), 18);
  EVP_PKEY_free(key);
}

}  // namespace
