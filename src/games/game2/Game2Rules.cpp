/*
 * Makes screens on which one icon is alone and all others have a twin. MakeScreen() builds the
 * kinds from pictures and colours, and MakeGroup() shares the icons of each way of turning out to
 * them. The lone icon comes from one of these groups, and isSingleMade tells the later groups that
 * it exists. HasOneSingle() follows the same decisions for Fault() without drawing anything, so a
 * change to MakesSingle() or MakeGroup() has to keep the two in step.
 */
#include "games/game2/Game2Rules.h"

#include <algorithm>

#include "game/kit/Draws.h"

namespace game2 {

using engine::Random;
using Kinds = std::vector<Game2ItemModel>;
using Turn = Game2ItemRotateType;

EXPOSE(Game2RoundConfig, passId, colorCount, spriteCount, elementTypeCount, elementCount,
       clockwiseCount, anticlockwise, elementGroupIndex, colorGroupIndex)

namespace {

enum class Makes { Never, Always, Perhaps };

// Whether a group of turning icons makes the one that is alone.
Makes MakesSingle(int count, int still) {
  // Taking one icon out of two would leave the other alone as well, and a single still icon is
  // already the lone one. This test has to come before the next, which would also match a pair
  // beside two still icons.
  if (count == 2 || still == 1) return Makes::Never;
  // A group of one is alone anyway, and two still icons can't spare one, so the turning icons have
  // to.
  if (count == 1 || still == 2) return Makes::Always;
  return Makes::Perhaps;
}

// Whether these groups, of which the last one stands still, leave exactly one icon alone, whatever
// chance decides.
bool HasOneSingle(const std::vector<int>& groups, size_t at, bool isMade, int singles) {
  if (at == groups.size()) return singles == 1;
  const int count = groups[at];
  if (count == 0) return HasOneSingle(groups, at + 1, isMade, singles);
  const bool isStill = at + 1 == groups.size();
  const Makes makes = isMade    ? Makes::Never
                      : isStill ? Makes::Always
                                : MakesSingle(count, groups.back());
  // All others come in twos or more, but for a last one.
  const int made = count == 2 ? 2 : 1, left = count == 1 ? 1 : 0;
  // Perhaps needs both branches to succeed, since chance may take either. For 6, 0, 3 the lone
  // icon comes from the turning or from the still ones, which is fine; for 4, 4, 0 it might come
  // from neither, so the row fails.
  return (makes == Makes::Never || HasOneSingle(groups, at + 1, true, singles + made)) &&
         (makes == Makes::Always || HasOneSingle(groups, at + 1, isMade, singles + left));
}

std::vector<int> Members(const std::vector<std::vector<int>>& groups,
                         const std::vector<int>& from) {
  std::vector<int> all;
  for (const int group : from) {
    const auto& members = groups.at(static_cast<size_t>(group));
    all.insert(all.end(), members.begin(), members.end());
  }
  return all;
}

// Shares icons out to kinds, at least two to each.
std::vector<int> Share(int icons, int kinds, Random& chance) {
  std::vector<int> counts;
  for (int left = kinds - 1; left >= 0; --left) {
    // Leaves two icons for each kind still to come, so the caller must pass at least twice as many
    // icons as kinds. 9 icons for 3 kinds allow 2 to 5 first; after 4 of them the rest is 3 and 2.
    const int most = icons - 2 * left;
    counts.push_back(left == 0 || most <= 3 ? most : chance.Range(2, most + 1));
    icons -= counts.back();
  }
  return counts;
}

// The icons that turn in one way, as kinds with their numbers.
Kinds MakeGroup(Kinds kinds, Turn turn, int count, int still, bool& isSingleMade, Random& chance) {
  Kinds group;
  if (count == 0) return group;
  for (Game2ItemModel& kind : kinds) kind.rotateType = turn;
  if (!isSingleMade) {
    const Makes makes = turn == Turn::None ? Makes::Always : MakesSingle(count, still);
    isSingleMade = makes == Makes::Always || (makes == Makes::Perhaps && chance.Value() > 0.5);
    if (isSingleMade) {
      const int at = chance.Range(0, static_cast<int>(kinds.size()));
      group.push_back(kinds.at(static_cast<size_t>(at)));
      group.back().num = 1;
      // The lone kind leaves the list, or the rest of the group could repeat it. kinds is a copy,
      // so the other groups may still use it with their own way of turning.
      kinds.erase(kinds.begin() + at);
      --count;
    }
  }
  if (count == 0 || kinds.empty()) return group;
  // A kind needs two icons, so 7 icons and 4 kinds give between 1 and 3 kinds.
  const int most = std::min(count / 2, static_cast<int>(kinds.size()));
  const std::vector<int> counts = Share(count, chance.Range(1, most + 1), chance);
  for (size_t i = 0; i < counts.size(); ++i) {
    group.push_back(kinds[i]);
    group.back().num = counts[i];
  }
  return group;
}

}  // namespace

void Game2RoundConfig::Read(Columns& row) {
  row("RoundId", passId)("ColorCount", colorCount)("SpriteCount", spriteCount);
  row("ElementTypeCount", elementTypeCount)("ElementCount", elementCount);
  row("ClockwiseCount", clockwiseCount)("Anticlockwise", anticlockwise);
  row("ElementGroupIndex", elementGroupIndex)("ColorGroupIndex", colorGroupIndex);
}

std::string Game2RoundConfig::Fault() const {
  for (const auto& [groups, chosen] :
       {std::pair{&kPictureGroups, &elementGroupIndex}, std::pair{&kColorGroups, &colorGroupIndex}})
    for (const int group : *chosen)
      if (group < 0 || group >= static_cast<int>(groups->size())) return "no such group";
  if (elementCount < 3 || elementCount > 30) return "3 to 30 icons fit";
  if (StillCount() < 0) return "more icons turn than there are";
  // Members() looks groups up with at(), so this has to follow the check of the group numbers.
  const int pictures = static_cast<int>(Members(kPictureGroups, elementGroupIndex).size());
  const int colors = static_cast<int>(Members(kColorGroups, colorGroupIndex).size());
  // One that alone turns clockwise is told by that from all others, even where these are alike.
  const int least = clockwiseCount == 1 ? 1 : 2;
  // Counts the kinds that can be made: 2 pictures in 2 colours are 4, unless elementTypeCount is
  // lower.
  if (std::min(elementTypeCount, std::min(pictures, spriteCount) * std::min(colors, colorCount)) <
      least)
    return "at least two kinds are needed";
  if (!HasOneSingle({clockwiseCount, anticlockwise, StillCount()}, 0, false, 0))
    return "these numbers don't always leave one icon alone";
  return {};
}

std::vector<Game2ItemModel> MakeScreen(const Game2RoundConfig& round, Random& chance) {
  std::vector<int> pictures = Members(kPictureGroups, round.elementGroupIndex);
  std::vector<int> colors = Members(kColorGroups, round.colorGroupIndex);
  KeepRandom(pictures, round.spriteCount, chance);
  KeepRandom(colors, round.colorCount, chance);
  Kinds kinds;
  // Only picture and colour are set here; MakeGroup() fills in the way of turning and the number.
  for (const int color : colors)
    for (const int picture : pictures) kinds.push_back({picture, color});
  KeepRandom(kinds, round.elementTypeCount, chance);

  std::vector<Game2ItemModel> icons;
  bool isSingleMade = false;
  // Still icons must come last, because they supply the lone one if no turning group has. With 3
  // clockwise and 5 still, a lone clockwise icon leaves a pair of another kind, and the still ones
  // then come as 5 alike or as 3 and 2.
  for (const auto& [turn, count] : {std::pair{Turn::Clockwise, round.clockwiseCount},
                                    std::pair{Turn::Anticlockwise, round.anticlockwise},
                                    std::pair{Turn::None, round.StillCount()}})
    for (const Game2ItemModel& kind :
         MakeGroup(kinds, turn, count, round.StillCount(), isSingleMade, chance))
      icons.insert(icons.end(), static_cast<size_t>(kind.num), kind);
  // Icons were added group by group with twins side by side, so unshuffled the order would give
  // the lone one away.
  chance.Shuffle(icons);
  return icons;
}

}  // namespace game2
