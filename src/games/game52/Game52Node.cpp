#include "games/game52/Game52Node.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "game/kit/Shake.h"

namespace game52 {

EXPOSE(Game52Node, tray, board, aim, figure, sample)

namespace {
constexpr int kLarge = 7;  // biscuits: people think longer
constexpr int kFlakes = 40;
constexpr float kSnowing = 1;
}  // namespace

// ---- A round

void Game52Node::LoadRoundScene() {
  HOTFIX();
  const std::string map = std::to_string(Row().mapDataID);
  const JsonData row = GetJsonData("Game52MapDateConfig").FindRow("MapId", map);
  if (!row) throw std::runtime_error("Game52MapDateConfig has no row " + map);
  house_ = House(row);
  places_ = house_.FirstLayout();

  tray->Fill(house_.biscuits, &Game52Node::Aim, &Game52Node::Drop);
  const auto items = tray->All<Game52Item>();
  for (size_t i = 0; i < items.size(); ++i)
    tray->Put(*items[i], board->ToWorld(MiddleOf(i, places_[i])));
  aim->SetActive(false);

  // As large as it can be around its centre.
  figure->DestroyChildren();
  float reach = 1;
  const auto fromCenter = [this](const Biscuit& biscuit) {
    return Vec2{static_cast<float>(biscuit.place.column - house_.center.column),
                static_cast<float>(house_.center.row - biscuit.place.row)};
  };
  for (const Biscuit& biscuit : house_.biscuits) {
    const Vec2 from = fromCenter(biscuit);
    const Vec2 to =
        from + Vec2{static_cast<float>(biscuit.width), -static_cast<float>(biscuit.height)};
    reach = std::max({reach, -from.x, from.y, to.x, -to.y});
  }
  const float cell = std::min(figure->Width() / 2 / reach, kCell / 2);
  for (const Biscuit& biscuit : house_.biscuits) {
    SceneObject* small = SceneObject::Create("small", &*figure);
    const Vec2 half{static_cast<float>(biscuit.width) / 2, -static_cast<float>(biscuit.height) / 2};
    small->SetPosition((fromCenter(biscuit) + half) * cell);
    Game52Item::Bake(*small, biscuit, cell, *this);
  }
}

void Game52Node::RoundStart() {
  HOTFIX();
  PlayTempSound("JionBox");
}

Routine Game52Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter && isSuccess && house_.IsBuilt(places_)) {
    PlayFanfare();
    for (Game52Item* item : tray->All<Game52Item>()) item->Light();
    Snow();
    co_await Seconds(kSnowing);
  } else if (!isEnter) {
    // So it would have been.
    tray->Release();
    const auto items = tray->All<Game52Item>();
    for (const House::Move& move : house_.Missing(places_))
      tray->Place(*items[move.biscuit], board->ToWorld(MiddleOf(move.biscuit, move.to)));
    co_await SolutionSeen();
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

void Game52Node::Snow() {
  for (int i = 0; i < kFlakes; ++i) {
    SceneObject& flake = Make("Game52Flake", &*board);
    const float size = Chance().Range(0.5f, 1.2f),
                x = Chance().Range(-0.48f, 0.48f) * tray->Host().Width();
    const float high = tray->Host().Height() / 2;
    flake.SetScale(size);
    flake.SetOpacity(0);
    const float delay = Chance().Range(0.f, 0.5f), falling = kSnowing - 0.1f - delay;
    Tween::Opacity(flake, 1, 0.1f).Delay(delay);
    Tween::Position(flake, {x + 40, high * Chance().Range(-0.9f, 0.2f)}, falling)
        .From(Vec2{x, high * 0.95f})
        .With(Ease::Linear)
        .Delay(delay)
        .Then(Bind(&flake, [&flake] { flake.Destroy(); }));
  }
}

// ---- Biscuits

size_t Game52Node::IndexOf(const Game52Item& item) const {
  const auto items = tray->All<Game52Item>();
  return static_cast<size_t>(std::ranges::find(items, &item) - items.begin());
}

Vec2 Game52Node::MiddleOf(size_t biscuit, Cell at) const {
  const Biscuit& one = house_.biscuits[biscuit];
  return Vec2{static_cast<float>(2 * at.column + one.width - kSide),
              static_cast<float>(kSide - 2 * at.row - one.height)} *
         (kCell / 2);
}

// The nearest dot. A biscuit can't leave the board.
std::optional<Vec2> Game52Node::Aim(Game52Item& item) {
  const size_t index = IndexOf(item);
  const Biscuit& biscuit = house_.biscuits[index];
  const Cell last{kSide - biscuit.height, kSide - biscuit.width};
  const Vec2 first = MiddleOf(index, {0, 0}), end = MiddleOf(index, last);
  Vec2 at = board->ToLocal(item.Host().WorldPosition());
  at = {std::clamp(at.x, first.x, end.x), std::clamp(at.y, end.y, first.y)};
  item.Host().SetWorldPosition(board->ToWorld(at));
  aimed_ = {static_cast<int>(std::lround((first.y - at.y) / kCell)),
            static_cast<int>(std::lround((at.x - first.x) / kCell))};
  places_[index] = {};
  aim->SetActive(true);
  aim->SetSize(item.Host().Size());
  aim->SetPosition(MiddleOf(index, aimed_));
  return board->ToWorld(aim->Position());
}

void Game52Node::Drop(Game52Item& item, bool isPlaced) {
  const size_t index = IndexOf(item);
  aim->SetActive(false);
  // The finger was taken away, by a call or the end of the time: it lies where it was all the same.
  if (!isPlaced) tray->Place(item, board->ToWorld(MiddleOf(index, aimed_)));
  if (!IsOpen()) return;
  places_[index] = aimed_;
  Record().set_total(Record().total() + 1);
  PlayTempSound("GameClick");
  if (!house_.IsBuilt(places_)) return ShowWrong();
  const int biscuits = static_cast<int>(house_.biscuits.size());
  Record().set_number_graphics(biscuits);
  Record().set_imagine_reasoning_rate(static_cast<float>(Row().passID + 20 * biscuits));
  Right(*sample);
}

// Who has put all together believes that the house is done: what is off shakes.
void Game52Node::ShowWrong() {
  if (!house_.AreTogether(places_)) return;
  PlayTempSound("GameCantClick");
  for (const House::Move& move : house_.Missing(places_)) {
    SceneObject& biscuit = tray->All<Game52Item>()[move.biscuit]->Host();
    const Vec2 place = board->ToWorld(MiddleOf(move.biscuit, places_[move.biscuit]));
    Shake(biscuit, biscuit.Parent()->ToLocal(place));
  }
  GiveHint();
}

// ---- What a finger would do

Gesture Game52Node::Answer(bool right) {
  const auto moves = house_.Missing(places_);
  const float thinking = house_.biscuits.size() < kLarge ? 3 : 5;
  const auto items = tray->All<Game52Item>();
  const auto drag = [&](const Game52Item& item, Vec2 grip, size_t index, Cell to) {
    return Gesture::Stroke({{item.Host(), grip}, {*board, MiddleOf(index, to) + grip}}, thinking);
  };
  for (const House::Move& move : moves) {
    const Game52Item& item = *items[move.biscuit];
    Cell to = move.to;
    if (!right) to.column += to.column > 0 ? -1 : 1;
    // Where nothing lies on it.
    for (const float x : {0.f, -0.35f, 0.35f})
      for (const float y : {0.f, -0.35f, 0.35f}) {
        const Vec2 grip{x * item.Host().Width(), y * item.Host().Height()};
        const SceneObject* hit = Pointers::Hit(item.Host().ToWorld(grip));
        if (hit && hit->IsInside(item.Host())) return drag(item, grip, move.biscuit, to);
      }
  }
  // All are covered: away with what lies on the first one.
  if (!moves.empty())
    if (const SceneObject* hit = Pointers::Hit(items[moves[0].biscuit]->Host().WorldPosition()))
      for (size_t i = 0; i < items.size(); ++i)
        if (hit->IsInside(items[i]->Host())) return drag(*items[i], {}, i, house_.FirstLayout()[i]);
  // What lies on them now is none of the game's: the app waits for its server, say.
  return Gesture::Wait(*this, [this] {
    const SceneObject* hit = Pointers::Hit(tray->Host().WorldRect().Center());
    return !IsOpen() || (hit && hit->IsInside(Host()));
  });
}

}  // namespace game52
