/*
 * Runs the rounds of the slide game. LoadRoundScene builds the slides, RoundStart starts Spawn
 * routines on them, and each ring gets a Fall routine that moves it and hands it over at most
 * once, to OnBulletCollide or OnBulletLand. These two count the result and report it as a right or
 * wrong action. Answer reads the same rings through Next and turns them into a gesture.
 * InitGameDataAndPnl has to come first, as it provides the colours and the ring to copy.
 */
#include "games/game8/Game8Node.h"

#include <algorithm>

#include "game/kit/Draws.h"
#include "share/RuntimeTool.h"

namespace game8 {

EXPOSE(Game8Node, mainStage, GetRightActionScore, OnBulletCollide, OnBulletLand)

namespace {
// Of a steady person, to another slide and on the same one.
constexpr float kOther = 0.5f, kSame = 0.2f;
// Seconds between two rings that one finger can't stop both.
constexpr float kTogether = 1.1f;
constexpr float kSoon = 1;  // seconds
// Where a finger rests: the hand below it stays on the screen.
constexpr float kFingerY = 330;
}  // namespace

void Game8Node::InitGameDataAndPnl() {
  HOTFIX();
  colors_ = ReadColors(GetJsonData("Game8Trackconfig"));
  bullets_.Prefab = &Make("Game8Bullet", &Host());
  bullets_.Prefab->SetActive(false);
  // Being hidden is what marks a ring as free, so whoever ends a ring must deactivate it.
  bullets_.ToGet = [](Game8Bullet& bullet) { return !bullet.Host().ActiveSelf(); };
}

void Game8Node::LoadRoundScene() {
  HOTFIX();
  const Game8RoundConfig& round = Row();
  if (static_cast<int>(colors_.size()) < round.TrackCnt)
    throw std::runtime_error("there are more slides than colours");
  mainStage->DestroyChildren();
  bullets_.Clear();
  stopped_ = passed_ = 0;
  // The intervals change only with the number of slides. A second round with 3 slides keeps the
  // pace of the first, while the speed of its rings comes from its own row.
  if (std::exchange(trackCount_, round.TrackCnt) != round.TrackCnt) pace_ = round.PlusSpeed;
  const Game8Layout layout = LayOut(mainStage->LocalRect().width, round.TrackCnt, round.FanceScal);
  const auto place = [](SceneObject& object, float x, float width) {
    object.SetWidth(width);
    object.SetPosition({x, object.Position().y});
  };
  for (const float x : layout.fences) place(Make("Game8Separator", &*mainStage), x, layout.fence);
  const std::vector<Game8Color> colors = Draw(colors_, round.TrackCnt, Chance());
  for (size_t i = 0; i < layout.tracks.size(); ++i) {
    auto& path = static_cast<Game8Path&>(GamePiece::Make(Game8Path::typeInfo, *mainStage));
    place(path.Host(), layout.tracks[i], layout.track);
    path.Show(colors[i], round);
  }
}

void Game8Node::RoundStart() {
  HOTFIX();
  // In the loop, passes is tested for holding a value, not for being true: practice with only
  // rings to stop also uses just the first slide.
  for (Game8Path* path : Paths()) {
    (void)Start(Spawn(path));
    // Where the hand has shown it, the next ring comes, too.
    if (passes && !takesTurns) break;
  }
}

bool Game8Node::IsRoundOver(bool isRightAction) {
  HOTFIX_RESULT(isRightAction);
  if (roundEnds == RoundEnd::Right) return stopped_ >= 2 && passed_ >= 2;
  return SingleGameBase::IsRoundOver(isRightAction);
}

// ---- Rings

float Game8Node::DrawInterval() { return Chance().Range(pace_[1], pace_[2]); }

// One routine for each slide, which ends when the slide is destroyed. The first wait is halved:
// intervals of 2 to 4 seconds begin with 1 to 2.
Routine Game8Node::Spawn(Ref<Game8Path> path) {
  co_await Seconds(DrawInterval() / 2);
  while (path) {
    if (takesTurns)
      passes = !passes.value_or(true);
    else if (passes)
      co_await AwaitTurn();
    CreateBullet(*path, DrawRing(colors_, path->ConfigID, passes, Chance()));
    co_await Seconds(DrawInterval());
  }
}

// The hand that shows how has to be back before the next ring.
Routine Game8Node::AwaitTurn() {
  constexpr double kApart = 1.2;
  const auto isFree = [this] {
    return std::ranges::none_of(mainStage->GetAllBelow<Game8Bullet>(),
                                [](auto* bullet) { return bullet->IsActive(); });
  };
  // Checked again after the pause, since another ring may have come out meanwhile.
  while (!isFree()) {
    co_await Until(isFree);
    co_await Seconds(kApart);
  }
}

Game8Bullet& Game8Node::CreateBullet(Game8Path& path, const Game8Color& color) {
  Game8Bullet& bullet = *bullets_.Get({}, &*path.bullets);
  bullet.Show(color, path);
  (void)Start(Fall(&bullet));
  return bullet;
}

Routine Game8Node::Fall(Ref<Game8Bullet> bullet) {
  while (true) {
    co_await NextFrame();
    // The ring may have been destroyed with its slide while this routine waited for the frame.
    if (!bullet) co_return;
    SceneObject& ring = bullet->Host();
    ring.SetPosition(ring.Position() - Vec2{0, Row().MoveSpeed() * Clock::Delta()});
    // The bar is tested before the edge, and either result ends the routine, so no ring is counted
    // twice.
    if (bullet->CollideWithAttacker()) {
      OnBulletCollide(*bullet);
      co_return;
    }
    if (bullet->Land()) {
      OnBulletLand(*bullet);
      co_return;
    }
  }
}

void Game8Node::OnBulletCollide(Game8Bullet& bullet) {
  HOTFIX(bullet);
  const bool isRight = !bullet.IsOwn();
  bullet.Path->ShowResultWhenCollide(isRight);
  bullet.OnHit();
  PlayTempSound(isRight ? "GameClickRight" : "GameWrong");
  // While the tutorial's finger holds the slide, the effects play but nothing is counted.
  if (bullet.Path->isShown) return;
  if (isRight) {
    ++stopped_;
    Record().set_right_count(Record().right_count() + 1);
    RightAction(1, static_cast<int>(Game8RightType::Collision));
  } else {
    Record().set_wrong_count(Record().wrong_count() + 1);
    WrongAction();
  }
}

void Game8Node::OnBulletLand(Game8Bullet& bullet) {
  HOTFIX(bullet);
  const bool isRight = bullet.IsOwn();
  bullet.Path->ShowResultWhenLand(isRight);
  bullet.IsAlive = false;
  bullet.SetActive(false);
  if (isRight) {
    ++passed_;
    Record().set_right_count(Record().right_count() + 1);
    RightAction(1, static_cast<int>(Game8RightType::Omission));
  } else {
    RuntimeTool::ShakeScreen(true, true, true);
    Record().set_miss_count(Record().miss_count() + 1);
    WrongAction();
  }
}

int Game8Node::GetRightActionScore(int itemId) {
  HOTFIX_RESULT(itemId);
  if (itemId == static_cast<int>(Game8RightType::Collision)) return Row().AckRightScore;
  if (itemId == static_cast<int>(Game8RightType::Omission))
    return Model().gameConfig->roundConfig.ClickRightScore;
  return 0;
}

// ---- Answers

std::vector<Game8Bullet*> Game8Node::Next() const {
  std::vector<Game8Bullet*> next;
  for (Game8Path* path : Paths()) {
    Game8Bullet* lowest = nullptr;
    for (Game8Bullet* bullet : path->bullets->GetAllBelow<Game8Bullet>()) {
      // Rings that were hit are still fading, and those below the bar can't be stopped any more;
      // neither needs an answer.
      if (!bullet->IsAlive || bullet->IsPast()) continue;
      if (!lowest || bullet->Height() < lowest->Height()) lowest = bullet;
    }
    if (lowest) next.push_back(lowest);
  }
  std::sort(next.begin(), next.end(), [](auto* a, auto* b) { return a->Height() < b->Height(); });
  return next;
}

std::function<bool()> Game8Node::IsDone(Game8Bullet& bullet) const {
  // Holds a Ref, because the gesture may outlive the ring; a ring that is gone counts as done.
  return [this, ring = Ref<Game8Bullet>(&bullet)] {
    return !IsOpen() || !ring || !ring->IsAlive || ring->IsPast();
  };
}

Gesture Game8Node::Hold(Game8Bullet& bullet) {
  // Compared before held_ is replaced, so that moving to another slide costs more time than
  // staying.
  const float thinking = held_ == bullet.Path ? kSame : kOther;
  held_ = bullet.Path;
  // Turns the fixed height into an offset from the slide's middle: with the middle at 800 it is
  // -470.
  const Vec2 finger{0, kFingerY - bullet.Path->Host().LocalRect().Center().y};
  return Gesture::Hold({*bullet.Path, finger}, IsDone(bullet), thinking);
}

Gesture Game8Node::Answer(bool right) {
  std::vector<Game8Bullet*> next = Next();
  if (next.empty()) return Gesture::Wait(*this, [this] { return !IsOpen() || !Next().empty(); });
  // The mistake is to stop what may pass, or to overlook the next one; the others are seen.
  Game8Bullet& first = *next[0];
  // Keeps the rings to hold the bar against. A right answer drops all that may pass. A wrong one
  // reverses this for the first ring alone: it is kept if it may pass and dropped if it should be
  // stopped.
  std::erase_if(next, [&](auto* each) { return each->IsOwn() == (right || each != &first); });
  // Nothing is left to stop, so the finger stays away until the first ring is through.
  if (next.empty()) return Gesture::Wait(*this, IsDone(first));
  // Who learns it sees the ring arrive soon after the finger.
  const float near = next[0]->Path->AttackerTopY + kSoon * Row().MoveSpeed();
  // Without a game page the finger waits until the ring is one second above the bar; at a speed of
  // 400 that is 400 units.
  if (!currentGamePage && next[0]->Height() > near)
    return Gesture::Wait(*this,
                         [isDone = IsDone(*next[0]), near, ring = Ref<Game8Bullet>(next[0])] {
                           return isDone() || ring->Height() <= near;
                         });
  // Must come before the second Hold, which leaves held_ on the other slide.
  const Gesture hold = Hold(*next[0]);
  // Two that come together take two fingers.
  const bool isTogether =
      next.size() > 1 && next[1]->Height() - next[0]->Height() < kTogether * Row().MoveSpeed();
  return isTogether ? hold.With(Hold(*next[1])) : hold;
}

}  // namespace game8
