#include <gtest/gtest.h>

#include "engine/Words.h"

namespace engine {
namespace {

// A name of nothing but blanks is none, whichever keyboard they come from.
TEST(Words, TrimmedLeavesWhatCanBeSeen) {
  struct Case {
    const char *text, *seen;
  };
  for (const Case& c : {Case{"", ""},
                        {" \t\r\n", ""},
                        {"\u3000\u3000", ""},
                        {"\u200B\u3164\uFEFF\u2800", ""},
                        {"\uFE0F", ""},
                        {"❤\uFE0F", "❤\uFE0F"},
                        {" a  b\n", "a  b"},
                        {"\u3000小\u3000林\u00A0", "小\u3000林"},
                        {" 👨\u200D👩 ", "👨\u200D👩"},
                        {"\xFF ", "\xFF"}})
    EXPECT_EQ(Trimmed(c.text), c.seen) << c.text;
}

}  // namespace
}  // namespace engine
