/*
 * Computes a fixed cast of players from their numbers. A number picks a row in the table of looks
 * and seeds a generator whose draws give the character; number and day together seed another one
 * for the plays of that day. The same question gets the same answer in every run as long as the
 * table, the games and the order of the draws stay the same. Looks and characters are indexed by
 * the number without a check, so `People::Has` must hold before one asks about a user.
 */
#include "backend/People.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "backend/Days.h"
#include "backend/Games.h"

namespace backend {
namespace {

// As they are numbered among the pictures of the games.
enum class Kind { Penguin, Hare, Bear, Frog, Pig, Lion };
struct Animal {
  Kind kind;
  const char* nick;
  const char* sign;
};
// The place in the table makes the user: row 0 is 9000001, row 1 is 9000002. A row put in between
// would shift the names of those behind it to other characters. Chinese and English rows
// alternate, on which `SpeaksEnglish` relies.
constexpr Animal kAnimals[] = {
    {Kind::Penguin, "赖床的企鹅", "先躺一会儿，再练三局"},
    {Kind::Bear, "Honest Bear", "Ten minutes, then honey"},
    {Kind::Frog, "巷口小青蛙", "记性不好，但是好奇"},
    {Kind::Lion, "Lazy Lion", "King of the short nap"},
    {Kind::Bear, "半糖小熊", "每天十分钟，蜂蜜另算"},
    {Kind::Pig, "Piggy Maths", "Acorns are my unit"},
    {Kind::Hare, "跑步的兔子", "输给乌龟一次就够了"},
    {Kind::Frog, "Early Frog", "Up before the sun"},
    {Kind::Bear, "不急的小熊", "慢一点，明天还来"},
    {Kind::Frog, "Frog at Noon", "Lunch-break player"},
    {Kind::Penguin, "窗台上的企鹅", "专注地看着雪"},
    {Kind::Lion, "Calm Lion", "I see the big picture"},
    {Kind::Pig, "追光的小猪", "开心就是练习"},
    {Kind::Penguin, "Night Penguin", "Best after midnight"},
    {Kind::Pig, "打滚的小猪", "滚完了再动脑"},
    {Kind::Bear, "Steady Bear", "One round a day, every day"},
    {Kind::Penguin, "南边的企鹅", "今天走直线了"},
    {Kind::Hare, "Shy Bunny", "Still learning to lose"},
    {Kind::Lion, "刚醒的狮子", "醒着的时候都在练"},
    {Kind::Penguin, "Kind Penguin", "No hands, good reactions"},
    {Kind::Frog, "晚睡的青蛙", "夜里脑子最清楚"},
    {Kind::Frog, "Sunny Frog", "Warm first, then fast"},
    {Kind::Hare, "囤萝卜的兔子", "记得埋在哪儿，大概吧"},
    {Kind::Pig, "Inky Pig", "I take notes"},
    {Kind::Frog, "荷叶青蛙", "一跳一个新纪录"},
    {Kind::Hare, "Tiny Rabbit", "Small steps count"},
    {Kind::Lion, "记性好的狮子", "你上次的分数我还记得"},
    {Kind::Frog, "Round Frog", "Breathe out. Try again"},
    {Kind::Hare, "长耳朵兔", "听得远，反应慢半拍"},
    {Kind::Bear, "Berry Bear", "Better memory than you think"},
    {Kind::Frog, "爱唱歌的蛙", "深呼吸，再开始"},
    {Kind::Hare, "Quick Hare", "Playing is practice"},
    {Kind::Pig, "爱吃苹果的猪", "手快也会点错"},
    {Kind::Lion, "Gentle Lion", "I only bite my pencil"},
    {Kind::Penguin, "摇摆的企鹅", "换个方向想一想"},
    {Kind::Bear, "Patient Bear", "Waiting for the right moment"},
    {Kind::Bear, "早班小熊", "上班路上练一局"},
    {Kind::Penguin, "Penguin Suit", "Black or white? Can't decide"},
    {Kind::Frog, "雨后青蛙", "慢慢就会跳了"},
    {Kind::Lion, "Golden Mane", "Puzzles before breakfast"},
    {Kind::Lion, "数星星的狮子", "数到七就停"},
    {Kind::Pig, "Piglet Hour", "Slow in mud, fast in sums"},
    {Kind::Hare, "搬家的兔子", "比昨天快一厘米"},
    {Kind::Penguin, "Snow Penguin", "Long streaks are my thing"},
    {Kind::Penguin, "湖心企鹅", "水面平静，脚下很忙"},
    {Kind::Hare, "Jumpy Hare", "Skips a level now and then"},
    {Kind::Lion, "单腿站的狮子", "练的是平衡"},
    {Kind::Hare, "Moonlit Hare", "Over the moon on good days"},
    {Kind::Hare, "跑圈的兔子", "再来一圈"},
    {Kind::Pig, "Clever Pig", "Truffles and logic"},
    {Kind::Bear, "林间小熊", "安静的早晨最好"},
    {Kind::Pig, "Zen Piglet", "Calm since last week"},
    {Kind::Lion, "不凶的狮子", "心算比吼叫有用"},
    {Kind::Lion, "Proud Lion", "Ask me about my record"},
    {Kind::Bear, "月下的熊", "周末才有空"},
    {Kind::Frog, "Green Frog", "All colours, no blunders"},
    {Kind::Pig, "数羊的猪", "数着数着就睡着了"},
    {Kind::Penguin, "Rainy Penguin", "Looks easy. It isn't"},
    {Kind::Pig, "不慌的小猪", "想好了再点"},
    {Kind::Bear, "Late Bear", "Who needs sleep?"},
};
constexpr int64_t kFirst = 9'000'001;
// 1 January 2025; they came in the course of that year.
constexpr int kFirstDay = 20089;

const Animal& Look(int64_t user) { return kAnimals[user - kFirst]; }

// The same numbers in every run, one after another.
class Draws {
 public:
  // The factor is larger than any day number in use, so no two pairs of user and day start from
  // the same state. Day 0 is for the character; plays are drawn from the first day on, and so
  // never repeat its draws.
  explicit Draws(int64_t user, int day = 0)
      : state_(static_cast<uint64_t>(user) * 1'000'003 + static_cast<uint64_t>(day)) {}
  // From 0 up to 1.
  double Next() {
    // This is SplitMix64: the state moves on by a constant, and the result is mixed from it. The
    // numbers are unsigned, so overflow wraps around as the method needs.
    uint64_t mixed = state_ += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    // The upper 53 bits, as many as a double holds exactly, times 2 to the power of -53. The
    // largest result lies just under 1, so `Below` never reaches its count.
    return static_cast<double>((mixed ^ mixed >> 31) >> 11) * 0x1p-53;
  }
  int Below(int count) { return static_cast<int>(Next() * count); }

 private:
  uint64_t state_;
};

// What stays the same about somebody.
struct Character {
  // Each draw depends on how many came before it, so a new trait has to be drawn after the others,
  // or it changes them. The draw for the job comes last because not everybody makes it: those born
  // after 2003 get 1, those before 1964 get 11, and the rest 2 to 10.
  explicit Character(int64_t user) {
    Draws draws(user);
    firstDay = kFirstDay + draws.Below(365);
    skill = 0.25 + 0.75 * draws.Next();
    // Most train now and then, a few nearly every day, and some have hardly begun.
    const double draw = draws.Next();
    // This is the chance to play on a given day. A draw of 0.5 gives 0.03 + 0.9 * 0.125 = 0.1425,
    // about one day in seven; 0.9 gives 0.686; below 0.1 it stays under 0.001.
    diligence = (draw < 0.1 ? 0 : 0.03) + 0.9 * std::pow(draw, 3);
    bornYear = 1950 + draws.Below(60);
    bornDay = draws.Below(365);
    isFemale = draws.Below(2) == 1;
    // Pupils, the retired, and all that lies between.
    job = People::Profession(bornYear > 2003 ? 1 : bornYear < 1964 ? 11 : 2 + draws.Below(9));
  }
  int firstDay, bornYear, bornDay, job;
  double skill, diligence;
  bool isFemale;
};

// Made for everybody at the first call, in the order of `All`, so that the place in the vector is
// again the number less `kFirst`.
const Character& CharacterOf(int64_t user) {
  static const auto all = [] {
    std::vector<Character> characters;
    for (const int64_t each : People::All()) characters.emplace_back(each);
    return characters;
  }();
  return all[user - kFirst];
}

}  // namespace

const std::vector<int64_t>& People::All() {
  static const auto all = [] {
    std::vector<int64_t> users;
    for (size_t i = 0; i < std::size(kAnimals); ++i) users.push_back(kFirst + int64_t(i));
    return users;
  }();
  return all;
}

bool People::Has(int64_t user) {
  return user >= kFirst && user < kFirst + int64_t{std::size(kAnimals)};
}

// Compared as text, digit by digit: "13700000001" finds the first animal, but the same number with
// spaces or a country code finds nobody.
int64_t People::FindPhone(const std::string& phone) {
  constexpr int64_t kFirstPhone = 13'700'000'001;
  for (const int64_t user : All())
    if (phone == std::to_string(kFirstPhone + user - kFirst)) return user;
  return 0;
}

bool People::SpeaksEnglish(int64_t user) { return (user - kFirst) % 2 == 1; }

int People::AnimalOf(int64_t user) { return static_cast<int>(Look(user).kind); }

int People::FirstDay(int64_t user) { return CharacterOf(user).firstDay; }

wire::UserInfo People::Info(int64_t user, const std::string& pictures) {
  const Character& character = CharacterOf(user);
  wire::UserInfo info;
  info.set_nick(Look(user).nick);
  info.set_sign(Look(user).sign);
  info.set_head_img_url(pictures + std::to_string(user) + ".png");
  info.set_sex(character.isFemale ? wire::FEMALE : wire::MALE);
  // Years count with their average length, which is close enough for a birthday. 1980 and day 100
  // give 3652.425 + 100, cut to 3752 whole days; years before 1970 give negative times.
  const double days = (character.bornYear - 1970) * 365.2425 + character.bornDay;
  info.set_birthday(static_cast<int64_t>(days) * kDay);
  info.set_job(character.job);
  info.set_create_time(character.firstDay * kDay);
  info.set_survey(true);
  return info;
}

std::vector<Play> People::PlaysOf(int64_t user, int day, Games& games) {
  const Character& character = CharacterOf(user);
  Draws draws(user, day);
  std::vector<Play> plays;
  // The order matters: without games there would be nothing to draw from below. The last condition
  // lets somebody with a diligence of 0.14 play on about 14 days in a hundred.
  if (day < character.firstDay || games.All().empty() || draws.Next() >= character.diligence)
    return plays;
  // One or two plays with a diligence under 0.25, and up to five from 0.75 on, where 4 * 0.75 = 3
  // makes it `Below(5)`.
  plays.resize(1 + draws.Below(2 + static_cast<int>(4 * character.diligence)));
  for (Play& play : plays) {
    const Game& game = games.All()[draws.Below(static_cast<int>(games.All().size()))];
    play = {.user = user, .day = day, .game = game.id};
    // Only a draw of 0 is a challenge, so about two plays in three are training.
    play.mode = draws.Below(3) ? wire::TRAINING : wire::CHALLENGE;
    play.seconds = 60 + draws.Below(90);
    const auto& levels = game.Levels(play.mode);
    // A game without levels in this mode still counts as a play, with level and score left at
    // their defaults.
    if (levels.empty()) continue;
    // Up one level in a week or two of training, as far as the skill allows.
    const double weeks = (day - character.firstDay) * character.diligence / 7;
    const double best = 0.3 + 0.8 * character.skill;
    const double reached = std::min(weeks * character.skill / 10, std::min(best, 1.0));
    // For example, 100 days after the first, diligence 0.5 and skill 0.8: 7.14 weeks and 0.571
    // reached, under the limit of 0.94. With 11 levels that is 5.71 plus a draw below 1, so the
    // level at place 5 or 6.
    const double steps = reached * static_cast<double>(levels.size() - 1) + draws.Next();
    // The limit is needed at the very top, where the sum can round up to the number of levels.
    const auto& level = levels[std::min(static_cast<size_t>(steps), levels.size() - 1)];
    // With skill 0.5 this lies between 0.7 and 1.45, so a target of 1000 brings 700 to 1449
    // points. From 1 on the level is won, here in about 60 of 100 plays.
    const double quality = 0.7 + draws.Next() * (0.5 + character.skill / 2);
    play.level = level.number;
    play.score = static_cast<int>(level.target * quality);
    play.isWon = play.score >= level.target;
    play.share = Play::ShareOf(play.score, level.target);
  }
  return plays;
}

}  // namespace backend
