#include "backend/People.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "backend/Days.h"
#include "backend/Games.h"

namespace backend {
namespace {

struct Animal {
  uint32_t emoji;
  const char* nick;
  const char* sign;
};
constexpr Animal kAnimals[] = {
    {0x1F9A6, "赖床的水獭", "先躺一会儿，再练三局"},
    {0x1F43B, "Honest Bear", "Ten minutes, then honey"},
    {0x1F98A, "巷口小狐狸", "记性不好，但是好奇"},
    {0x1F981, "Lazy Lion", "King of the short nap"},
    {0x1F43C, "半糖熊猫", "每天十分钟，竹子另算"},
    {0x1F435, "Monkey Maths", "Bananas are my unit"},
    {0x1F430, "跑步的兔子", "输给乌龟一次就够了"},
    {0x1F414, "Early Hen", "Up before the sun"},
    {0x1F422, "不急的乌龟", "慢一点，明天还来"},
    {0x1F426, "Robin at Noon", "Lunch-break player"},
    {0x1F431, "窗台上的猫", "专注地看着鸟"},
    {0x1F985, "Calm Eagle", "I see the big picture"},
    {0x1F436, "追光的小狗", "开心就是练习"},
    {0x1F987, "Night Bat", "Best after midnight"},
    {0x1F994, "打滚的刺猬", "外面扎手，里面很软"},
    {0x1F434, "Steady Horse", "One round a day, every day"},
    {0x1F427, "南边的企鹅", "今天走直线了"},
    {0x1F984, "Shy Unicorn", "Still learning to lose"},
    {0x1F428, "桉树考拉", "醒着的时候都在练"},
    {0x1F40D, "Polite Snake", "No hands, good reactions"},
    {0x1F989, "晚睡猫头鹰", "夜里脑子最清楚"},
    {0x1F98E, "Sunny Gecko", "Warm first, then fast"},
    {0x1F43F, "囤坚果的松鼠", "记得埋在哪儿，大概吧"},
    {0x1F991, "Ink Squid", "I take notes"},
    {0x1F438, "荷叶青蛙", "一跳一个新纪录"},
    {0x1F990, "Tiny Shrimp", "Small steps count"},
    {0x1F418, "记性好的大象", "你上次的分数我还记得"},
    {0x1F421, "Round Puffer", "Breathe out. Try again"},
    {0x1F992, "高个子长颈鹿", "看得远，反应慢半拍"},
    {0x1F420, "Reef Fish", "Better memory than you think"},
    {0x1F433, "爱唱歌的鲸", "深呼吸，再开始"},
    {0x1F42C, "Quick Dolphin", "Playing is practice"},
    {0x1F419, "八只手的章鱼", "手多也会点错"},
    {0x1F988, "Gentle Shark", "I only bite my pencil"},
    {0x1F980, "横着走的螃蟹", "换个方向想一想"},
    {0x1F40A, "Patient Croc", "Waiting for the right moment"},
    {0x1F41D, "早班蜜蜂", "上班路上练一局"},
    {0x1F993, "Zebra Lines", "Black or white? Can't decide"},
    {0x1F98B, "雨后蝴蝶", "慢慢就会飞了"},
    {0x1F9A7, "Orange Ape", "Puzzles before breakfast"},
    {0x1F41E, "七星瓢虫", "数到七就停"},
    {0x1F99B, "Hippo Hour", "Slow in water, fast in sums"},
    {0x1F40C, "搬家的蜗牛", "比昨天快一厘米"},
    {0x1F42A, "Desert Camel", "Long streaks are my thing"},
    {0x1F986, "湖心小鸭", "水面平静，脚下很忙"},
    {0x1F998, "Jumpy Roo", "Skips a level now and then"},
    {0x1F9A9, "单腿火烈鸟", "练的是平衡"},
    {0x1F404, "Moonlit Cow", "Over the moon on good days"},
    {0x1F439, "跑轮仓鼠", "再来一圈"},
    {0x1F416, "Clever Pig", "Truffles and logic"},
    {0x1F98C, "林间小鹿", "安静的早晨最好"},
    {0x1F999, "Llama No Drama", "Calm since last week"},
    {0x1F42F, "不凶的老虎", "心算比吼叫有用"},
    {0x1F413, "Proud Rooster", "Ask me about my record"},
    {0x1F43A, "月下的狼", "周末才有空"},
    {0x1F99A, "Vain Peacock", "All colours, no blunders"},
    {0x1F411, "数羊的羊", "数着数着就睡着了"},
    {0x1F9A2, "Swan in Rain", "Looks easy. It isn't"},
    {0x1F9A5, "不慌的树懒", "想好了再点"},
    {0x1F99D, "Late Raccoon", "Who needs sleep?"},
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

uint32_t People::Emoji(int64_t user) { return AnimalOf(user).emoji; }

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
