#include "games/game50/Game50Stack.h"

#include <algorithm>

namespace game50 {

EXPOSE(Game50Stack, SetTurn)

void Game50Stack::Show(const std::vector<Vec3>& blocks, float edge, engine::Color color) {
  struct Direction {
    Vec3 normal, right, up;
  };
  constexpr Direction kSides[]{{{0, 1, 0}, {1, 0, 0}, {0, 0, -1}},
                               {{1, 0, 0}, {0, 0, -1}, {0, 1, 0}},
                               {{-1, 0, 0}, {0, 0, 1}, {0, 1, 0}},
                               {{0, 0, 1}, {1, 0, 0}, {0, 1, 0}},
                               {{0, 0, -1}, {-1, 0, 0}, {0, 1, 0}}};
  Host().DestroyChildren();
  blocks_.clear();
  places_ = blocks;
  isLit_.assign(blocks.size(), false);
  edge_ = edge;
  color_ = color;
  for (const Vec3& place : blocks) {
    Block& block = blocks_.emplace_back();
    block.index = blocks_.size() - 1;
    block.middle = place;
    block.holder = SceneObject::Create("block", &Host());
    for (const auto& [normal, right, up] : kSides) {
      // Sides that touch another block are never seen.
      if (std::find(blocks.begin(), blocks.end(), place + normal) != blocks.end()) continue;
      SceneObject* side = SceneObject::Create("side", &*block.holder);
      auto* image = side->Add<Image>();
      image->SetRadius(edge * 0.07f);
      side->SetSize({edge + 1, edge + 1});  // nothing shines through
      block.sides.push_back({normal, right, up, image});
    }
  }
  SetTurn(45);
}

void Game50Stack::Light(const std::vector<bool>& isLit) {
  if (isLit == isLit_) return;
  isLit_ = isLit;
  SetTurn(view_.turn);
}

void Game50Stack::SetTurn(float degrees) {
  HOTFIX(degrees);
  view_.turn = degrees;
  std::sort(blocks_.begin(), blocks_.end(), [this](const Block& one, const Block& other) {
    return view_.See(one.middle).z < view_.See(other.middle).z;
  });
  const Vec2 middle{view_.Middle(places_), 0};
  const engine::Color white{1, 1, 1, 1}, dark{0.05f, 0.08f, 0.35f, 1}, lit{1, 0.3f, 0.45f, 1};
  for (const Block& block : blocks_) {
    block.holder->SetLast();
    block.holder->SetPosition((view_.Place(block.middle) - middle) * edge_);
    const engine::Color own = isLit_[block.index] ? lit : color_;
    for (const Side& side : block.sides) {
      const Vec3 normal = view_.See(side.normal);
      SceneObject& object = side.image->Host();
      object.SetActive(normal.z > 0.01f);
      if (!object.IsActive()) continue;
      object.SetPosition(Vec2{normal.x, normal.y} * (edge_ / 2));
      object.SetAngles(view_.Angles(side.right, side.up));
      // The light comes from above and from the left.
      const float shade = (normal.x + 0.71f) / 1.42f;
      const engine::Color color =
          side.normal.y > 0 ? Lerp(own, white, 0.62f)
                            : Lerp(Lerp(own, white, 0.12f), Lerp(own, dark, 0.42f), shade);
      side.image->SetColor(color);
      side.image->SetBorder(edge_ * 0.05f, Lerp(color, side.normal.y > 0 ? own : white, 0.16f));
    }
  }
}

}  // namespace game50
