#include "games/game53/Game53Node.h"

#include "engine/motion/Tween.h"
#include "foundation/MultilingualManager.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/GameResult.h"
#include "game/kit/Travel.h"
#include "share/RuntimeTool.h"

namespace game53 {

EXPOSE(Game53Node, field, effects, ground, taskPlate, GetRightActionScore, Tap)

namespace {
constexpr float kThinking = 0.4f;
constexpr float kApart = 200;  // a capsule from a meteorite
constexpr int kTries = 40;     // ways drawn until one is free
constexpr int kRun = 5;        // hits in a row that are told, and as many more
// What is about to vanish has no owner but itself.
void RemoveAfter(Tween last, SceneObject& object) {
  last.Then(Bind(&object, [gone = Ref<SceneObject>(&object)] { gone->Destroy(); }));
}
}  // namespace

void Game53Node::LoadRoundScene() {
  HOTFIX();
  field->Clear();
  effects->DestroyChildren();
  taskPlate->SetActive(static_cast<bool>(currentGamePage));
  // Nobody looks out for what doesn't come yet.
  SetTask(Row().Brings(Kind::Capsule) ? task : "game53.rocks");
}

void Game53Node::RoundStart() {
  HOTFIX();
  if (!isRaining) return;
  for (const Stream& stream : MakeStreams(Row(), Chance())) (void)Start(Drop(stream));
}

void Game53Node::Hang(Kind kind) {
  Game53Item& item = field->Add(Game53ItemModel{kind, HitsOf(kind, Row())}, &Game53Node::Tap);
  item.Host().SetPosition(field->Host().LocalRect().Center());
}

// ---- Falling

Routine Game53Node::Drop(Stream stream) {
  co_await Seconds(stream.first);
  while (true) {
    (void)Start(Fall(stream.kind, stream.fall));
    co_await Seconds(stream.every);
  }
}

Vec2 Game53Node::RandomPlace(float width, float height) const {
  const Rect room = field->Host().LocalRect();
  return {Chance().Range(room.x + width / 2, room.Right() - width / 2), height};
}

Way Game53Node::ChooseWay(const Game53Item& item, float seconds) const {
  constexpr float kTask = 90, kBubble = 240;  // what is said stands there; a tutorial says more
  const float top = field->Host().LocalRect().Top() - (currentGamePage ? kTask : kBubble);
  const float low = field->Host().ToLocal(ground->WorldPosition()).y;
  const float width = item.Host().Width();
  const auto others = field->All<Game53Item>();
  Way best;
  float farthest = -1;
  for (int i = 0; i < kTries && farthest < kApart; ++i) {
    const Way way{RandomPlace(width, top), RandomPlace(width, low), Clock::Time(), seconds};
    float room = kApart;
    for (const Game53Item* other : others)
      if (other != &item && (other->kind == Kind::Capsule) != (item.kind == Kind::Capsule))
        room = std::min(room, Nearest(way, other->way));
    if (room > farthest) best = way, farthest = room;
  }
  return best;
}

Routine Game53Node::Fall(Kind kind, float seconds) {
  Ref<Game53Item> item = &field->Add(Game53ItemModel{kind, HitsOf(kind, Row())}, &Game53Node::Tap);
  const Way way = item->way = ChooseWay(*item, seconds);
  if (kind != Kind::Capsule) item->go->SetAngle(AngleOf(way.from, way.to));
  Tween::Opacity(item->Host(), 1, 0.25f).From(0.f);
  if (co_await Travel(item->Host(), {way.from, way.to}, seconds)) Land(*item);
}

void Game53Node::Land(Game53Item& item) {
  ++landed_;
  if (item.kind == Kind::Capsule) {
    RightAction(1, static_cast<int>(item.kind));
    // Its parachute opens, and it sails down behind the hill. What lies behind it can be touched.
    item.onTap = nullptr;
    item.Host().SetTouchMode(Touch::None);
    Tween::Scale(item.parachute->Host(), 1, 0.2f).With(Ease::OutBack);
    Tween::Position(item.Host(), item.Host().Position() - Vec2{0, 110}, 1.1f);
    RemoveAfter(Tween::Opacity(item.Host(), 0, 0.35f).Delay(0.75f), item.Host());
    return;
  }
  PlayTempSound("Aerolite", 0.7f);
  WrongAction(1, static_cast<int>(item.kind));
  RuntimeTool::ShakeScreen(false, true, true);
  Explode(item, true);
}

// ---- Touches

void Game53Node::OnPointer(PointerEvent& event) {
  if (IsOpen()) Record().set_total(Record().total() + 1);
}

void Game53Node::Tap(Game53Item& item) {
  HOTFIX(item);
  Record().set_total(Record().total() + 1);
  if (item.kind != Kind::Capsule) ++Model().rightClickNum;
  if (!item.Hit()) {
    PlayTempSound("GameHit");
    return;
  }
  if (item.kind == Kind::Capsule) {
    PlayTempSound("ClickWrong");
    WrongAction(1, static_cast<int>(item.kind));
    RuntimeTool::ShakeScreen(true, true, true);
  } else {
    RightAction(1, static_cast<int>(item.kind));
    const int run = SingleGamePlayerManager::GetSelfPlayer().Run();
    PlayTempSound("Aerolite", 1 + 0.05f * static_cast<float>(std::min(run, 8)));
    if (run % kRun == 0) Marks().ShowPill(MultilingualManager::Format("game.run", run));
  }
  Explode(item, false);
}

void Game53Node::Explode(Game53Item& item, bool isOnGround) {
  const bool isCapsule = item.kind == Kind::Capsule;
  SceneObject& boom = Make(isCapsule    ? "Game53Crash"
                           : isOnGround ? "Game53Impact"
                                        : "Game53Boom",
                           &*effects);
  boom.SetWorldPosition(item.Host().WorldPosition());
  boom.SetAngle(isOnGround ? 0 : Chance().Range(0.f, 36.f));
  const float size = item.go->Scale().x;
  if (auto* shards = boom.Find("shards")) {
    shards->GetGraphic()->SetColor(item.Glow());
    Tween::Scale(*shards, 1.35f, 0.4f).From(0.4f).With(Ease::OutQuad);
  }
  Tween::Scale(boom, size, 0.16f).From(0.3f).With(Ease::OutBack);
  RemoveAfter(Tween::Opacity(boom, 0, 0.2f).Delay(0.25f), boom);
  item.Host().Destroy();
}

int Game53Node::GetRightActionScore(int itemId) {
  HOTFIX_RESULT(itemId);
  return itemId == static_cast<int>(Kind::Gold) ? Row().ClickSpecialRightScore
                                                : SingleGameBase::GetRightActionScore(itemId);
}

Gesture Game53Node::Answer(bool right) {
  right |= !isRaining;  // what only hangs there can't be missed
  Game53Item* lowest = nullptr;
  for (Game53Item* item : field->All<Game53Item>()) {
    if (!item->onTap || (item->kind == Kind::Capsule) == right) continue;
    const SceneObject* hit = Pointers::Hit(item->Host().WorldPosition());
    if (!hit || !hit->IsInside(item->Host())) continue;  // behind another one
    if (!lowest || item->Host().Position().y < lowest->Host().Position().y) lowest = item;
  }
  if (lowest) return {*lowest, kThinking};
  // Nothing is there to touch; without a capsule the mistake is to let a meteorite land.
  return Gesture::Wait(*this, [this, right, landed = landed_] {
    return !IsOpen() || (right ? !field->All<Game53Item>().empty() : landed_ > landed);
  });
}

}  // namespace game53
