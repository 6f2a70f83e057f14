#include "foundation/JsonData.h"
#include "foundation/MiscUtils.h"
#include "tests/foundation/FoundationTest.h"

class JsonDataTest : public FoundationTest {};

TEST_F(JsonDataTest, ReadsEveryValueAsTheTypeAskedFor) {
  const JsonData row = JsonData::Parse(
      R"({"n":12,"t":"12","yes":true,"f":1.5,"blank":" -7 ","big":"99999999999","null":null,
          "True":" TRUE ","one":"1","sum":"1+1","list":[1],"plus":"+3"})");
  struct Case {
    const char* key;
    int asInt;
    double asDouble;
    bool asBool;
    const char* asText;
  };
  // The defaults are 5, 5.5, true and "-".
  for (const Case& c : {Case{"n", 12, 12, true, "12"},
                        {"t", 12, 12, true, "12"},
                        {"yes", 5, 5.5, true, "True"},
                        {"f", 5, 1.5, true, "1.5"},
                        {"blank", -7, -7, true, " -7 "},
                        {"big", 5, 99999999999, true, "99999999999"},
                        {"null", 5, 5.5, true, "-"},
                        {"missing", 5, 5.5, true, "-"},
                        {"sum", 5, 5.5, true, "1+1"},
                        {"plus", 3, 3, true, "+3"},
                        {"list", 5, 5.5, true, ""}}) {
    EXPECT_EQ(row.TryGetInt(c.key, 5), c.asInt) << c.key;
    EXPECT_EQ(row.TryGetDouble(c.key, 5.5), c.asDouble) << c.key;
    EXPECT_EQ(row.TryGetBool(c.key, true), c.asBool) << c.key;
    EXPECT_EQ(row.TryGetString(c.key, "-"), c.asText) << c.key;
  }
  EXPECT_TRUE(row.TryGetBool("True"));
  EXPECT_TRUE(row.TryGetBoolBy_1_0("one"));
  EXPECT_FALSE(row.TryGetBoolBy_1_0("missing", true));
  EXPECT_TRUE(JsonData("text").TryGetBoolBy_1_0("one", true));
  EXPECT_EQ(JsonData("text").TryGetInt("one", 4), 4);
}

TEST_F(JsonDataTest, KeepsOrderAndSurvivesWhatIsNoTable) {
  // Rows that share columns, lack some, have more, or name one twice.
  const JsonData table = JsonData::Parse(
      R"([{"b":1,"a":2},{"b":3,"a":4},{"b":5},{"b":6,"a":7,"c":8},{"a":9,"a":10},[1],{"b":"ü\n"}])");
  EXPECT_EQ(
      table.ToJson(),
      R"([{"b":1,"a":2},{"b":3,"a":4},{"b":5},{"b":6,"a":7,"c":8},{"a":10},[1],{"b":"ü\n"}])");
  EXPECT_EQ(table[3].Name(0), "b");
  EXPECT_FALSE(table[2].Has("a"));
  EXPECT_FALSE(table[99]["b"][3]);

  JsonData copy = table[1];
  copy.Set("new", true).Set("b", 1.25);
  EXPECT_EQ(copy.ToJson(), R"({"b":1.25,"a":4,"new":true})");
  EXPECT_EQ(table[0].ToJson(), R"({"b":1,"a":2})") << "rows share their names, not their members";

  EXPECT_EQ(JsonData::Parse(R"(" \"\\\/\b\u00e9\u4e2d\ud83e\udd8a\ud83e!\u0041")").Text(),
            " \"\\/\bé中🦊\uFFFD!A");
  EXPECT_EQ(
      JsonData::Parse(" [ 0 , -1 , 2.50 , 1e3 , 12345678901234567890 , { } , [ ] ] ").ToJson(),
      "[0,-1,2.5,1000,12345678901234567890,{},[]]");
  for (const std::string bad :
       {"", "[1", "<html>", "{\"a\":}", "[1] x", "[1,]", "{\"a\" 1}", "{a:1}", "tru", "01", "-",
        "1e999", "\"\\x\"", "\"\\u12\"", "\"a\nb\"", "\"open", "[\"a\":1]", "{\"a\":1,}"})
    EXPECT_FALSE(JsonData::Parse(bad)) << bad;
  EXPECT_FALSE(JsonData::Parse(std::string(1'000'000, '['))) << "too deep";
}

TEST_F(JsonDataTest, FindsRowsByExactText) {
  for (const int more : {0, 100}) {  // searched one by one, and by hash
    JsonData table = JsonData::Parse(
        R"([{"id":3,"x":"a"},{"id":"5.0","x":"b"},{"id":"3","x":"c"},{"x":"3"},{"id":null,"x":"n"}])");
    for (int i = 0; i < more; ++i) table.Add(JsonData::NewObject().Set("id", 1000 + i));

    EXPECT_EQ(MiscUtils::MathJsonByIndex(table, "3", "id")["x"].Text(), "a");
    EXPECT_EQ(MiscUtils::MathJsonByIndex(table, "3", 0)["x"].Text(), "a");
    EXPECT_FALSE(MiscUtils::MathJsonByIndex(table, "5", "id"));
    EXPECT_FALSE(MiscUtils::MathJsonByIndex(table, "", "id"));
    EXPECT_EQ(MiscUtils::MathJsonByIndex(table, "3", "id", true).ToJson(),
              R"([{"id":3,"x":"a"},{"id":"3","x":"c"}])");
    EXPECT_TRUE(MiscUtils::MathJsonByIndex(table, "4", "id", true).IsNone());

    table.Add(JsonData::NewObject().Set("id", 5));
    EXPECT_TRUE(MiscUtils::MathJsonByIndex(table, "5", "id")) << "added after the first search";
  }
}
