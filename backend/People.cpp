#include "backend/People.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "backend/Days.h"
#include "backend/Games.h"

namespace backend {
namespace {

// As the pictures are numbered.
enum Kind { kPenguin, kRabbit, kBear, kFrog, kPig, kLion };

struct Animal {
  Kind kind;
  const char* nick;
  const char* sign;
};
constexpr Animal kAnimals[] = {
    {kPenguin, "南边的企鹅", "今天走直线了"},
    {kBear, "Honest Bear", "Ten minutes, then honey"},
    {kRabbit, "跑步的兔子", "输给乌龟一次就够了"},
    {kLion, "Lazy Lion", "King of the short nap"},
    {kFrog, "荷叶青蛙", "一跳一个新纪录"},
    {kPig, "Clever Pig", "Truffles and logic"},
    {kBear, "巷口小熊", "记性不好，但是好奇"},
    {kRabbit, "Quick Rabbit", "Playing is practice"},
    {kLion, "晚睡的狮子", "夜里脑子最清楚"},
    {kFrog, "Sunny Frog", "Warm first, then fast"},
    {kPig, "追光的小猪", "开心就是练习"},
    {kPenguin, "Early Penguin", "Up before the sun"},
    {kRabbit, "月下的兔子", "周末才有空"},
    {kLion, "Proud Lion", "Ask me about my record"},
    {kFrog, "湖心青蛙", "水面平静，脚下很忙"},
    {kPig, "Pig No Drama", "Calm since last week"},
    {kPenguin, "赖床的企鹅", "先躺一会儿，再练三局"},
    {kBear, "Patient Bear", "Waiting for the right moment"},
    {kLion, "数羊的狮子", "数着数着就睡着了"},
    {kFrog, "Pond Frog", "Better memory than you think"},
    {kPig, "不慌的小猪", "想好了再点"},
    {kPenguin, "Noon Penguin", "Lunch-break player"},
    {kBear, "囤蜂蜜的熊", "记得放在哪儿，大概吧"},
    {kRabbit, "Jumpy Rabbit", "Skips a level now and then"},
    {kFrog, "雨后青蛙", "慢慢就会跳了"},
    {kPig, "Puzzle Pig", "Puzzles before breakfast"},
    {kPenguin, "半糖企鹅", "每天十分钟，冰块另算"},
    {kBear, "Night Bear", "Best after midnight"},
    {kRabbit, "窗台上的兔子", "专注地看着鸟"},
    {kLion, "Desert Lion", "Long streaks are my thing"},
    {kPig, "转圈的小猪", "再来一圈"},
    {kPenguin, "Late Penguin", "Who needs sleep?"},
    {kBear, "不凶的小熊", "心算比吼叫有用"},
    {kRabbit, "Tiny Rabbit", "Small steps count"},
    {kLion, "记性好的狮子", "你上次的分数我还记得"},
    {kFrog, "Round Frog", "Breathe out. Try again"},
    {kPenguin, "不回头的企鹅", "换个方向想一想"},
    {kBear, "Bear Hour", "Slow in water, fast in sums"},
    {kRabbit, "早班兔子", "上班路上练一局"},
    {kLion, "Vain Lion", "All mane, no blunders"},
    {kFrog, "单腿青蛙", "练的是平衡"},
    {kPig, "Ink Pig", "I take notes"},
    {kBear, "林间小熊", "安静的早晨最好"},
    {kRabbit, "Shy Rabbit", "Still learning to lose"},
    {kLion, "高个子狮子", "看得远，反应慢半拍"},
    {kFrog, "Moonlit Frog", "Over the moon on good days"},
    {kPig, "七点的小猪", "数到七就停"},
    {kPenguin, "Kind Penguin", "No hands, good reactions"},
    {kRabbit, "不急的兔子", "慢一点，明天还来"},
    {kLion, "Gentle Lion", "I only bite my pencil"},
    {kFrog, "搬家的青蛙", "比昨天远一厘米"},
    {kPig, "Pig in Boots", "Left or right? Can't decide"},
    {kPenguin, "摇摆的企鹅", "走得慢，想得快"},
    {kBear, "Calm Bear", "I see the big picture"},
    {kLion, "爱唱歌的狮子", "深呼吸，再开始"},
    {kFrog, "Steady Frog", "One round a day, every day"},
    {kPig, "贪睡的小猪", "醒着的时候都在练"},
    {kPenguin, "Rainy Penguin", "Looks easy. It isn't"},
    {kBear, "打滚的熊", "力气大，心很软"},
    {kRabbit, "Rabbit Maths", "Carrots are my unit"},
};
constexpr int64_t kFirst = 9'000'001;
// 1 January 2025; they came in the course of that year.
constexpr int kFirstDay = 20089;

const Animal& AnimalOf(int64_t user) { return kAnimals[user - kFirst]; }

// The same numbers in every run, one after another.
class Draws {
 public:
  explicit Draws(int64_t user, int day = 0)
      : state_(static_cast<uint64_t>(user) * 1'000'003 + static_cast<uint64_t>(day)) {}
  // From 0 up to 1.
  double Next() {
    uint64_t mixed = state_ += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return static_cast<double>((mixed ^ mixed >> 31) >> 11) * 0x1p-53;
  }
  int Below(int count) { return static_cast<int>(Next() * count); }

 private:
  uint64_t state_;
};

// What stays the same about somebody.
struct Character {
  explicit Character(int64_t user) {
    Draws draws(user);
    firstDay = kFirstDay + draws.Below(365);
    skill = 0.25 + 0.75 * draws.Next();
    // Most train now and then, a few nearly every day.
    diligence = 0.03 + 0.9 * std::pow(draws.Next(), 3);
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

int64_t People::FindPhone(const std::string& phone) {
  constexpr int64_t kFirstPhone = 13'700'000'001;
  for (const int64_t user : All())
    if (phone == std::to_string(kFirstPhone + user - kFirst)) return user;
  return 0;
}

bool People::SpeaksEnglish(int64_t user) { return (user - kFirst) % 2 == 1; }

int People::Picture(int64_t user) { return AnimalOf(user).kind; }

int People::FirstDay(int64_t user) { return CharacterOf(user).firstDay; }

wire::UserInfo People::Info(int64_t user, const std::string& pictures) {
  const Character& character = CharacterOf(user);
  wire::UserInfo info;
  info.set_nick(AnimalOf(user).nick);
  info.set_sign(AnimalOf(user).sign);
  info.set_head_img_url(pictures + std::to_string(user) + ".png");
  info.set_sex(character.isFemale ? wire::FEMALE : wire::MALE);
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
  if (day < character.firstDay || games.All().empty() || draws.Next() >= character.diligence)
    return plays;
  plays.resize(1 + draws.Below(2 + static_cast<int>(4 * character.diligence)));
  for (Play& play : plays) {
    const Game& game = games.All()[draws.Below(static_cast<int>(games.All().size()))];
    play = {.user = user, .day = day, .game = game.id};
    play.mode = draws.Below(3) ? wire::TRAINING : wire::CHALLENGE;
    play.seconds = 60 + draws.Below(90);
    const auto& levels = game.Levels(play.mode);
    if (levels.empty()) continue;
    // Up one level in a week or two of training, as far as the skill allows.
    const double weeks = (day - character.firstDay) * character.diligence / 7;
    const double best = 0.3 + 0.8 * character.skill;
    const double reached = std::min(weeks * character.skill / 10, std::min(best, 1.0));
    const double steps = reached * static_cast<double>(levels.size() - 1) + draws.Next();
    const auto& level = levels[std::min(static_cast<size_t>(steps), levels.size() - 1)];
    const double quality = 0.7 + draws.Next() * (0.5 + character.skill / 2);
    play.level = level.number;
    play.score = static_cast<int>(level.target * quality);
    play.isWon = play.score >= level.target;
  }
  return plays;
}

}  // namespace backend
