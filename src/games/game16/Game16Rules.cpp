/*
 * Checks the rows of the rounds, makes up the sums and moves the boxes. Crane::Gen gets a sum from
 * GenFormula, sizes the box by its text and lets PlaceFor choose where it hangs. Sink advances all
 * boxes and calls Gen when the wait is over, while Open and TakeOldest remove boxes by answer or
 * by age. The generator relies on what Fault demands of a row, such as an addition for longer
 * sums.
 */
#include "games/game16/Game16Rules.h"

#include <algorithm>
#include <cmath>

namespace game16 {

EXPOSE(Game16RoundConfig, MoveSpeed, GenMinTime, GenMaxTime, SpecialGenScore, OperatorMinNum,
       OperatorMaxNum, OnesProbability, TensProbability, HundredsProbability)

namespace {

// Golden boxes sink this many times faster; PlaceFor needs it as well, to foresee whom they
// overtake.
constexpr float kSpecialSpeed = 1.5f;

bool IsPointWise(Operator each) { return each == Operator::Multiply || each == Operator::Divide; }

// A divisor has one digit less.
int GenDigitNum(const Game16RoundConfig& round, bool isDivisor, engine::Random& chance) {
  // One draw decides the number of digits. With 0.85 for ones and 0.15 for tens, 0.90 gives a
  // number of two digits, or a divisor of one.
  const float band = static_cast<float>(chance.Range(0, 100)) / 100;
  if (band < round.OnesProbability || (isDivisor && round.HundredsProbability <= 0))
    return chance.Range(1, 10);
  const bool isTens = band < round.OnesProbability + round.TensProbability;
  if (isDivisor) return isTens ? chance.Range(1, 10) : chance.Range(10, 100);
  return isTens ? chance.Range(10, 100) : chance.Range(100, 1000);
}

std::vector<Operator> GenOperators(const Game16RoundConfig& round, int count,
                                   engine::Random& chance) {
  std::vector<Operator> simple;
  std::ranges::copy_if(round.Operator, std::back_inserter(simple),
                       [](Operator each) { return !IsPointWise(each); });
  // One multiplication or division a sum is enough.
  std::vector<Operator> signs;
  bool hasPoint = false;
  for (int i = 0; i < count; ++i) {
    Operator sign = chance.Pick(round.Operator);
    // A second multiplication or division is drawn again from the others. That list is not empty
    // then, because Fault wants an addition as soon as a sum may have two operators.
    if (hasPoint && IsPointWise(sign)) sign = chance.Pick(simple);
    hasPoint |= IsPointWise(sign);
    signs.push_back(sign);
  }
  return signs;
}

}  // namespace

void Game16RoundConfig::Read(Columns& row) {
  row("MoveSpeed", MoveSpeed)("GenMinTime", GenMinTime)("GenMaxTime", GenMaxTime);
  row("SpecialGenSocre", SpecialGenScore)("Operator", Operator);
  row("OperatorMinNum", OperatorMinNum)("OperatorMaxNum", OperatorMaxNum);
  row("OnesProbability", OnesProbability)("TensProbability", TensProbability);
  row("HundredsProbability", HundredsProbability);
}

std::string Game16RoundConfig::Fault() const {
  if (Operator.empty()) return "a sum has an operator";
  for (const game16::Operator each : Operator)
    if (each < game16::Operator::Add || each > game16::Operator::Divide)
      return "there are four operators";
  const bool hasPlus = std::ranges::count(Operator, game16::Operator::Add) > 0;
  // The number counts operators, not operands: 2 means sums like 1+2+3.
  if (OperatorMaxNum > 1 && !hasPlus) return "longer sums need an addition";
  if (OperatorMinNum > OperatorMaxNum) return "the shortest sum is longer than the longest";
  // Floats rarely add up to exactly 1, hence the tolerance.
  if (std::abs(OnesProbability + TensProbability + HundredsProbability - 1) > 0.001f)
    return "the probabilities of the digits add up to 1";
  if (std::ranges::any_of(Operator, IsPointWise) && OnesProbability < 0.85f)
    return "nobody multiplies such numbers in time";
  // The shortest wait must carry a box further than its own height: 3 seconds at 50 units make
  // 150, which is just enough.
  if (MoveSpeed <= 0 || GenMinTime > GenMaxTime || GenMinTime * MoveSpeed < Crane::kHeight)
    return "the boxes hang in front of each other";
  // Only -1 turns golden boxes off; 0 or any other negative step is refused.
  if (SpecialGenScore != -1 && SpecialGenScore <= 0) return "each answer would bring a golden box";
  return {};
}

int GetAnswar(const std::vector<int>& numbers, const std::vector<Operator>& operators) {
  return numbers.empty() ? 0 : static_cast<int>(ValueOf(numbers, operators).value_or(0));
}

// Draws whole sums until one is not negative, at most 100 times.
FormulaModel GenFormula(const Game16RoundConfig& round, engine::Random& chance) {
  constexpr int kTries = 100;
  const int count = std::max(1, chance.Range(round.OperatorMinNum, round.OperatorMaxNum + 1));
  std::vector<int> numbers;
  std::vector<Operator> signs;
  for (int tries = 0; tries < kTries && (numbers.empty() || GetAnswar(numbers, signs) < 0);
       ++tries) {
    signs = GenOperators(round, count, chance);
    // 0 marks an operand that is still to be drawn; the divisions fill theirs first.
    numbers.assign(signs.size() + 1, 0);
    const int most = round.HundredsProbability > 0 ? 1000 : round.TensProbability > 0 ? 100 : 10;
    for (size_t i = 0; i < signs.size(); ++i) {
      if (signs[i] != Operator::Divide) continue;
      const int divisor = GenDigitNum(round, true, chance), whole = chance.Range(divisor, most);
      // Rounds down to a multiple of the divisor: 30 and 4 become 28 and 4. As the draw starts at
      // the divisor, the result is not 0 and the loop below leaves it alone.
      numbers[i] = whole - whole % divisor;
      // This cannot overwrite the dividend of another division, because GenOperators allows one
      // per sum.
      numbers[i + 1] = divisor;
    }
    for (int& number : numbers)
      if (number == 0) number = GenDigitNum(round, false, chance);
  }
  // The way out when all tries failed: 3-8 becomes 3+8, and without a minus nothing falls below 0.
  if (GetAnswar(numbers, signs) < 0) std::ranges::replace(signs, Operator::Subtract, Operator::Add);
  std::string text = std::to_string(numbers[0]);
  for (size_t i = 0; i < signs.size(); ++i)
    text += SignOf(signs[i]) + std::to_string(numbers[i + 1]);
  return {text, GetAnswar(numbers, signs)};
}

// ---- The crane

const Box* Crane::Lowest() const {
  // The box with the longest way behind it hangs lowest.
  const auto lowest = std::ranges::max_element(boxes_, {}, &Box::way);
  return lowest == boxes_.end() ? nullptr : &*lowest;
}

float Crane::PlaceFor(const Box& box, engine::Random& chance) const {
  // How far the middle may lie from the centre with the whole box inside: a width of 1000 and a
  // box of 238 leave 381 to each side. With hardly any room the box hangs in the middle.
  const float room = (width_ - box.width) / 2;
  if (room <= box.width / 2) return 0;
  // A golden one overtakes others: of their sums it should hide as little as it can.
  const auto hides = [&](float x) {
    float widest = 0;
    for (const Box& other : boxes_)
      if (box.way + kSpecialSpeed * (kWay - other.way) > kWay - kHeight)  // else it comes too late
        widest = std::max(widest, (other.width + box.width) / 2 - std::abs(other.x - x));
    return widest;
  };
  constexpr int kTries = 20;
  float best = chance.Range(-room, room);
  // An ordinary box takes the first place drawn. A golden one draws up to 19 more, keeps the best
  // and stops as soon as it hides nothing.
  for (int tries = 1; box.isSpecial && tries < kTries && hides(best) > 0; ++tries)
    if (const float x = chance.Range(-room, room); hides(x) < hides(best)) best = x;
  return best;
}

const Box& Crane::Gen(bool isSpecial, const Game16RoundConfig& round, engine::Random& chance,
                      float way) {
  Box box{
      .number = count_++, .formula = GenFormula(round, chance), .isSpecial = isSpecial, .way = way};
  constexpr float kEdges = 100, kCharacter = 46;
  // Counts characters, not bytes, so a sign of several UTF-8 bytes widens the box once. "7+5"
  // gives 100 + 3 * 46 = 238.
  const auto characters =
      std::ranges::count_if(box.formula.Formula, [](char each) { return (each & 0xC0) != 0x80; });
  box.width = std::min(kEdges + kCharacter * static_cast<float>(characters), width_);
  // The box is placed before it joins the list, so it is not compared with itself.
  box.x = PlaceFor(box, chance);
  untilNext_ = chance.Range(round.GenMinTime, round.GenMaxTime);
  boxes_.push_back(box);
  // The reference points into the vector and holds only until boxes are added or removed.
  return boxes_.back();
}

std::vector<Box> Crane::Sink(float seconds, const Game16RoundConfig& round,
                             engine::Random& chance) {
  std::vector<Box> lost;
  for (Box& box : boxes_) {
    box.way += seconds * round.MoveSpeed * (box.isSpecial ? kSpecialSpeed : 1);
    // Copied before the erasure below, so the caller still gets the boxes that are gone.
    if (box.way >= kWay) lost.push_back(box);
  }
  std::erase_if(boxes_, [](const Box& box) { return box.way >= kWay; });
  untilNext_ -= seconds;
  // At most one box comes per call, however much time has passed.
  if (untilNext_ <= 0) Gen(false, round, chance);
  return lost;
}

Crane::Opened Crane::Open(int answer) {
  Opened opened;
  for (const Box& box : boxes_)
    if (box.formula.Answer == answer) opened.solved.push_back(box);
  // Typing 12 at boxes worth 12, 12 and 7 solves two; if one of these is golden, the 7 is cleared
  // as well. A golden box with another result changes nothing.
  const bool isGolden = std::ranges::any_of(opened.solved, &Box::isSpecial);
  for (const Box& box : boxes_)
    if (isGolden && box.formula.Answer != answer) opened.cleared.push_back(box);
  // Both lists are copies made before this. If nothing was solved, nothing is erased either.
  std::erase_if(boxes_, [&](const Box& box) { return isGolden || box.formula.Answer == answer; });
  return opened;
}

std::optional<Box> Crane::TakeOldest() {
  if (boxes_.empty()) return {};
  // Gen appends and erasing keeps the order, so the front is the oldest, though a golden box may
  // hang lower.
  const Box oldest = boxes_.front();
  boxes_.erase(boxes_.begin());
  return oldest;
}

}  // namespace game16
