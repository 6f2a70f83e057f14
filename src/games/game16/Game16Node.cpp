/*
 * Plays a round in which typed results open sinking boxes. The crane holds the state of the boxes:
 * Run lets it sink them frame by frame, Show makes and moves an entity for each, and Lose takes
 * those that reached the water. Keys go through Type to OnConfirm, which asks the crane what the
 * number opens and passes the solved boxes to Solve. Box and entity are tied by the box number,
 * which is the name of the entity's object.
 */
#include "games/game16/Game16Node.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/GameResult.h"
#include "game/kit/Shake.h"
#include "share/RuntimeTool.h"

namespace game16 {

EXPOSE(Game16Node, InputMgr, field, InputFiled, Gen, isPatient, GenSpecial, (Type, char), OnConfirm)

namespace {

// A steady person's seconds for the sum.
float ThinkingOf(const std::string& formula) {
  float seconds = 1;
  bool isLong = false;
  size_t digits = 0;
  for (const char each : formula) {
    const bool isDigit = each >= '0' && each <= '9';
    digits = isDigit ? digits + 1 : 0;
    isLong |= digits > 1;
    // Bytes that continue a UTF-8 character are skipped, so a sign of several bytes counts once.
    seconds += !isDigit && (each & 0xC0) != 0x80 ? 1 : 0;
  }
  return seconds + (isLong ? 2 : 0);
}

}  // namespace

void Game16Node::InitGameDataAndPnl() {
  HOTFIX();
  // At 0 the next golden box costs 0 points, which is why the first answer brings one.
  CurSpecialGenTime = 0;
  InputMgr->onType = [this](char sign) { Type(sign); };
  InputMgr->onSwipe = [this] { OnConfirm(); };
}

void Game16Node::LoadRoundScene() {
  HOTFIX();
  // The new crane numbers its boxes from 0 again; entities left over would be taken for the new
  // boxes.
  Gen->DestroyChildren();
  crane_ = Crane(Gen->Width());
  crane_.Gen(false, Row(), Chance(), isPatient ? Crane::kInSight : 0);
  typed_.clear();
  ShowTyped();
  Show();
  main->SetOpacity(0);  // nobody works it out before the clock runs
}

void Game16Node::RoundStart() {
  HOTFIX();
  (void)Start(Run());
}

void Game16Node::TimeUp() {
  HOTFIX();
  for (const Box& box : crane_.Boxes())
    if (Game16Entity* entity = Find(box)) {
      entity->ShowAnswer(box.formula);
      PointOutMissed(*entity);
    }
}

// ---- Boxes

Routine Game16Node::Run() {
  while (true) {
    co_await NextFrame();
    const Box* lowest = crane_.Lowest();
    // In patient mode time stands still without a box, or once the lowest is past 730 * 0.4 = 292
    // units. No new box comes meanwhile, since Sink makes those too.
    if (isPatient && (!lowest || lowest->way > Crane::kWay * 0.4f)) continue;
    // The crane has already dropped these boxes; Lose works on copies and finds the entity by
    // number.
    for (const Box& box : crane_.Sink(Clock::Delta(), Row(), Chance())) Lose(box);
    Show();
  }
}

Game16Entity* Game16Node::Find(const Box& box) const {
  SceneObject* found = Gen->Find(std::to_string(box.number));
  return found ? found->Get<Game16Entity>() : nullptr;
}

void Game16Node::Show() {
  constexpr float kAbove = 60, kBelow = 102;  // the middle of a box, at the rail and at the water
  for (const Box& box : crane_.Boxes()) {
    Game16Entity* entity = Find(box);
    if (!entity) {
      entity = Make("Game16Entity", &*Gen).Get<Game16Entity>();
      entity->Host().SetName(std::to_string(box.number));
      entity->SetProperty(box);
      // Boxes that start further down pop into sight; those that start at the rail slide in from
      // above.
      if (box.way >= Crane::kInSight) entity->Come();
    }
    // Scales the way to the height of the field. At a height of 800 a box starts at 460 and meets
    // the water at 460 - 758 = -298, which is 102 above the lower edge.
    const float way = box.way / Crane::kWay * (Gen->Height() + kAbove - kBelow);
    entity->Hang({box.x, Gen->Height() / 2 + kAbove - way}, Gen->Height() / 2);
  }
}

void Game16Node::Lose(const Box& box) {
  if (Game16Entity* entity = Find(box)) entity->Drown(box);
  // A golden box that sinks costs nothing: no miss is recorded and no wrong action follows.
  if (box.isSpecial) return;
  ++lost_;
  Record().set_miss_count(Record().miss_count() + 1);
  PlayTempSound("ClickWrong");
  RuntimeTool::ShakeScreen(true, true, true);
  WrongAction();
}

// After every answer: so many points bring another golden box, and the first answer brings one,
// too.
void Game16Node::OperationResult() {
  HOTFIX();
  const int step = Row().SpecialGenScore;
  // With a step of 100 the boxes come at 0, 100, 200 points. One call brings one box at most, so
  // after a big jump in points the next ones wait for further answers.
  if (step <= 0 || SingleGamePlayerManager::GetSelfPlayer().currentScore < CurSpecialGenTime * step)
    return;
  ++CurSpecialGenTime;
  GenSpecial();
}

void Game16Node::GenSpecial(float way) {
  HOTFIX(way);
  crane_.Gen(true, Row(), Chance(), way);
  Show();
}

// ---- Typing

void Game16Node::Type(char sign) {
  HOTFIX(sign);
  // Nine digits always fit into an int, so std::stoi in OnConfirm cannot overflow.
  constexpr size_t kMostDigits = 9;
  if (sign == '=') return OnConfirm();
  PlayTempSound("GameClick");
  if (sign == 'C')
    typed_.clear();
  else if (sign == 'B')
    typed_.resize(typed_.empty() ? 0 : typed_.size() - 1);
  else if (typed_.size() < kMostDigits)
    typed_ += sign;
  ShowTyped();
}

void Game16Node::ShowTyped() { InputFiled->SetText(typed_); }

void Game16Node::OnConfirm() {
  HOTFIX();
  if (typed_.empty()) return;
  // The exchange empties the typed digits whether or not the number opens something, so the next
  // answer starts afresh.
  const Crane::Opened opened = crane_.Open(std::stoi(std::exchange(typed_, {})));
  ShowTyped();
  if (opened.solved.empty()) {
    PlayTempSound("GameCantClick");
    Shake(*field, {}, 14);
    GiveHint();
    return;
  }
  PlayTempSound("GameClickRight");
  for (const Box& box : opened.solved) Solve(box);
  // Boxes swept away by a golden one only burst; they do not count as right answers.
  for (const Box& box : opened.cleared)
    if (Game16Entity* entity = Find(box)) entity->Boom();
}

void Game16Node::Solve(const Box& box) {
  Record().set_right_count(Record().right_count() + 1);
  RightAction();
  Game16Entity* entity = Find(box);
  if (!entity) return;
  Marks().ShowBadge(*entity->corner, true, SingleGamePlayerManager::GetSelfPlayer().Run());
  entity->Boom();
}

void Game16Node::HelpResponse() {
  HOTFIX();
  if (!IsOpen()) return;
  // Only this one box opens: a golden one taken by help does not clear the others.
  if (const auto oldest = crane_.TakeOldest()) Solve(*oldest);
}

Gesture Game16Node::Answer(bool right) {
  // To answer wrong is to let a box sink, so the gesture waits until one more is lost or the round
  // closes. Patient mode is left out because its boxes stop half-way.
  if (!right && !isPatient)
    return Gesture::Wait(*this, [this, lost = lost_] { return lost_ > lost || !IsOpen(); });
  const Box* meant = nullptr;  // the lowest one that the typed digits may lead to
  for (const Box& box : crane_.Boxes())
    if (std::to_string(box.formula.Answer).starts_with(typed_) && (!meant || box.way > meant->way))
      meant = &box;
  constexpr float kNextKey = 0.25f;
  // The digits lead to no box any more, for example because theirs has sunk, so they are cleared
  // first.
  if (!meant && !typed_.empty()) return {InputMgr->Key('C'), kNextKey};
  if (!meant) return Gesture::Wait(*this, [this] { return !crane_.Boxes().empty() || !IsOpen(); });
  const std::string answer = std::to_string(meant->formula.Answer);
  // For 12 the calls give '1', then '2', then '='. Only the first key waits for the thinking time.
  const char next = typed_.size() < answer.size() ? answer[typed_.size()] : '=';
  return {InputMgr->Key(next), typed_.empty() ? ThinkingOf(meant->formula.Formula) : kNextKey};
}

}  // namespace game16
