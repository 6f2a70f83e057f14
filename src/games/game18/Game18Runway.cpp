/*
 * Slides the road under a kart, lays rows on it and tells what the kart meets. Way and due_ count
 * along the same road, and a row comes as soon as Way reaches due_. Clear brings both level, so
 * the next Slide lays a row.
 */
#include "games/game18/Game18Runway.h"

#include "game/kit/SingleGameBase.h"

namespace game18 {

EXPOSE(Game18Runway, road, car, pad, Clear)

namespace {
// So much of the pictures counts as touched: a near miss is one.
constexpr float kBody = 0.7f;

// Within which distance of their middles two things touch each other.
Vec2 Reach(const SceneObject& one, const SceneObject& other) {
  return (one.Size() + other.Size()) * (kBody / 2);
}
}  // namespace

void Game18Runway::Clear() {
  HOTFIX();
  road->Clear();
  road->load->SetOpacity(1);
  due_ = road->Way();
}

void Game18Runway::Slide(float distance, const std::function<Lanes()>& nextRow,
                         const Game18RoundConfig& round, Random& chance) {
  road->Slide(distance);
  // At most one row comes with each call.
  if (road->Way() < due_) return;
  SceneObject& row = Game().Make("Game18ObstacleGroup", &*road->load);
  row.Get<Game18ObstacleGroup>()->Show(nextRow());
  // Makes up for the overshoot: due at 1000 and laid at 1004, the row starts 4 further on.
  road->Lay(row, road->Way() - due_);
  // Counted from due_, not from Way, so the overshoot doesn't widen the gaps.
  due_ += kRowHeight + round.DrawGap(chance);
}

float Game18Runway::Ahead(const Game18ObstacleGroup& row) const {
  return row.Host().WorldPosition().y - car->Host().WorldPosition().y;
}

Game18ObstacleGroup* Game18Runway::NextRow() const {
  // A kart 200 high gives (160 + 200) * 0.7 / 2 = 126 to drive past the row's middle.
  const float passed = (kRowHeight + car->Host().Height()) * kBody / 2;
  for (SceneObject* row : road->load->Children()) {
    auto* group = row->Get<Game18ObstacleGroup>();
    if (Ahead(*group) > -passed) return group;
  }
  return nullptr;
}

std::vector<Game18Item*> Game18Runway::Touched() const {
  std::vector<Game18Item*> touched;
  for (Game18Item* item : road->load->GetAllBelow<Game18Item>()) {
    if (!item->IsActive()) continue;
    const Vec2 away = item->Host().WorldPosition() - car->Host().WorldPosition();
    const Vec2 reach = Reach(item->Host(), car->Host());
    if (std::abs(away.x) < reach.x && std::abs(away.y) < reach.y) touched.push_back(item);
  }
  return touched;
}

}  // namespace game18
