/*
 * Checks the sums and the boxes that carry them, mostly without a scene. Generated texts are read
 * back by a separate reader and compared with their answers. A Crane is then driven through Gen,
 * Open and Sink with seeded chance to see which boxes are solved, cleared, lost or covered. The
 * last test types wrong numbers into the running game.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "games/game16/Game16Node.h"
#include "tests/games/GameTest.h"

namespace game16 {
namespace {

struct Row : Game16RoundConfig {
  // The type is written with its namespace because the config has a member of the same name that
  // hides it.
  Row(std::vector<game16::Operator> signs, int most, float tens) {
    Operator = std::move(signs);
    OperatorMaxNum = most;
    // The two shares add up to 1: 0.15 for tens leaves 0.85 for ones.
    OnesProbability = 1 - tens;
    TensProbability = tens;
  }
};

// Reads the text as people do: products first, then from left to right. NaN for a remainder.
double Read(const std::string& text) {
  // product is the group of factors being read and sum what came before it. For 2+3×4 the sum
  // becomes 2, the product grows from 3 to 12, and the end of the text adds it to 14.
  double sum = 0, product = 0;
  char pending = '+', point = 0;
  for (size_t at = 0; at < text.size();) {
    size_t length = 0;
    const int number = std::stoi(text.substr(at), &length);
    at += length;
    // NaN equals nothing, itself included, so a division with a remainder fails the comparison
    // with any answer.
    if (point == '/' && std::fmod(product, number) != 0) return NAN;
    product = point == '*' ? product * number : point == '/' ? product / number : number;
    const std::string rest = text.substr(at);
    point = rest.starts_with("×") ? '*' : rest.starts_with("÷") ? '/' : 0;
    // Steps over the sign by its bytes in UTF-8: two for × and ÷, three for the minus sign, one
    // for a plus. At the end of the text the 1 moves past it and ends the loop.
    at += point ? 2 : rest.starts_with("−") ? 3 : 1;
    // The group goes on after × or ÷, so it must not be added to the sum yet.
    if (point) continue;
    sum += pending == '+' ? product : -product;
    pending = rest.starts_with("−") ? '-' : '+';
  }
  return sum;
}

TEST(Game16RulesTest, EverySumComesOutAsItReads) {
  using enum Operator;
  engine::Random chance(1);
  const Row rows[] = {Row({Add}, 1, 0),
                      Row({Subtract}, 1, 0.5f),
                      Row({Add, Subtract, Multiply, Divide}, 3, 0.15f),
                      Row({Divide}, 1, 0.1f),
                      Row({Add, Multiply}, 3, 0.1f),
                      Row({Add, Subtract, Multiply}, 8, 0.1f)};
  for (const Game16RoundConfig& round : rows) {
    EXPECT_EQ(round.Fault(), "");
    std::set<std::string> sums;
    for (int i = 0; i < 2000; ++i) {
      const FormulaModel sum = GenFormula(round, chance);
      ASSERT_EQ(Read(sum.Formula), sum.Answer) << sum.Formula;
      ASSERT_GE(sum.Answer, 0) << sum.Formula;
      sums.insert(sum.Formula);
    }
    // A generator that keeps repeating a few sums would pass the checks above but not this one.
    EXPECT_GT(sums.size(), 30u);
  }
  // Products go first: 2+3×4 is 14 and not 20, 20−6÷3 is 18. Equal ranks go from the left: 7−2−1
  // is 4, where 7−(2−1) would be 6.
  EXPECT_EQ(GetAnswar({2, 3, 4}, {Add, Multiply}), 14);
  EXPECT_EQ(GetAnswar({20, 6, 3}, {Subtract, Divide}), 18);
  EXPECT_EQ(GetAnswar({7, 2, 1}, {Subtract, Subtract}), 4);
}

TEST(Game16RulesTest, ANumberOpensItsBoxesOnce) {
  engine::Random chance(2);
  const Row round({Operator::Add}, 1, 0);
  Crane crane(984);
  // Two equal ones, found by chance.
  for (int i = 0; i < 40; ++i) crane.Gen(false, round, chance);
  const int answer = crane.Boxes()[0].formula.Answer;
  const auto equal = static_cast<size_t>(std::ranges::count_if(
      crane.Boxes(), [&](const Box& box) { return box.formula.Answer == answer; }));
  ASSERT_GT(equal, 1u);
  auto opened = crane.Open(answer);
  EXPECT_EQ(opened.solved.size(), equal);
  EXPECT_TRUE(opened.cleared.empty());
  EXPECT_TRUE(crane.Open(answer).solved.empty());

  const size_t left = crane.Boxes().size();
  // The golden box itself is the one more than before. Boxes that happen to share its answer may
  // be listed as solved and the others as cleared, so only the total is certain.
  opened = crane.Open(crane.Gen(true, round, chance).formula.Answer);
  EXPECT_EQ(opened.solved.size() + opened.cleared.size(), left + 1) << "a golden one opens all";
  EXPECT_TRUE(crane.Boxes().empty());
}

TEST(Game16RulesTest, BoxesComeSinkAndAreLost) {
  engine::Random chance(3);
  const Row round({Operator::Add}, 1, 0);
  Crane crane(984);
  crane.Gen(false, round, chance);
  crane.Gen(true, round, chance);
  size_t lost = 0, hidden = 0, most = 0;
  // 3000 frames of 0.02 are one minute. Only two boxes are made by hand; Sink brings the others.
  for (int frame = 0; frame < 60 * 50; ++frame) {
    for (const Box& box : crane.Sink(0.02f, round, chance))
      if (lost++ == 0) EXPECT_TRUE(box.isSpecial) << "it falls faster";
    most = std::max(most, crane.Boxes().size());
    for (const Box& a : crane.Boxes()) {
      // The crane is 984 wide around 0, so the edge of a box may reach 492 on either side.
      EXPECT_LE(std::abs(a.x) + a.width / 2, 492.1f);
      // Comparing the numbers takes each pair once and no box with itself. Two boxes hide each
      // other if they are less than 140 apart on their way and overlap sideways.
      for (const Box& b : crane.Boxes())
        hidden += a.number < b.number && std::abs(a.way - b.way) < 140 &&
                  std::abs(a.x - b.x) < (a.width + b.width) / 2;
    }
  }
  EXPECT_NEAR(static_cast<double>(lost), 14, 3);
  EXPECT_LE(most, 6u);
  EXPECT_EQ(hidden, 0u) << "a sum can't be read";
}

// It falls past the others.
TEST(Game16RulesTest, AGoldenBoxSeldomHidesASum) {
  using enum Operator;
  engine::Random chance(4);
  Row round({Add, Subtract, Multiply}, 2, 0.06f);
  round.MoveSpeed = 60;
  constexpr int kGolden = 200;
  int hiding = 0;
  for (int i = 0; i < kGolden; ++i) {
    Crane crane(984);
    // Lets 3 to 14 seconds pass first, so that the golden box meets a different field each time.
    for (float time = chance.Range(3.f, 14.f); time > 0; time -= 0.05f)
      crane.Sink(0.05f, round, chance);
    crane.Gen(true, round, chance);
    bool isHiding = false;
    // Searched again after each Sink, which changes the boxes and would leave an old iterator
    // invalid. The loop ends when the golden box is gone.
    const auto golden = [&] { return std::ranges::find(crane.Boxes(), true, &Box::isSpecial); };
    for (auto gold = golden(); gold != crane.Boxes().end(); gold = golden()) {
      // Covering an edge is tolerated: the boxes must overlap sideways by more than 50 to count.
      for (const Box& box : crane.Boxes())
        isHiding |= !box.isSpecial && std::abs(box.way - gold->way) < 100 &&
                    std::abs(box.x - gold->x) < (box.width + gold->width) / 2 - 50;
      crane.Sink(0.05f, round, chance);
    }
    hiding += isHiding;
  }
  EXPECT_LT(hiding, kGolden / 4);
}

class Game16Test : public GameTest {};

TEST_F(Game16Test, TheFieldComesToRestHoweverFastSumsAreWrong) {
  Play(16, 1);
  auto& game = static_cast<Game16Node&>(*SingleGameManager::Instance().currentGame);
  const Vec2 place = game.field->Position();
  float farthest = 0;
  for (int i = 0; i < 5; ++i) {
    // Enters 9999 five times with only 0.03 seconds between, so the field is still shaking when
    // the next wrong answer comes.
    for (const char sign : {'9', '9', '9', '9', '='}) game.InputMgr->onType(sign);
    Pass(0.03);
    farthest = std::max(farthest, Distance(game.field->Position(), place));
  }
  // Proves that the field has moved at all; otherwise the check for rest would mean nothing.
  EXPECT_GT(farthest, 3);
  Pass(0.5);
  EXPECT_LT(Distance(game.field->Position(), place), 0.1f);
}

}  // namespace
}  // namespace game16
