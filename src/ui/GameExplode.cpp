/*
 * Builds a ring of animated pieces when its object is enabled and keeps them in cas for the next
 * time. A changed itemNum has them destroyed and built anew.
 */
#include "ui/GameExplode.h"

#include "ui/UIUtils.h"

EXPOSE(GameExplode, radius, playTime, itemNum, caIt)

void GameExplode::OnEnable() {
  if (static_cast<int>(cas.size()) == itemNum) return;  // they play by themselves
  for (const auto& piece : cas)
    if (piece) piece->Host().Destroy();
  cas.clear();
  // Eight pieces lie 45 degrees apart.
  const float turn = 360 / static_cast<float>(itemNum);
  for (int i = 0; i < itemNum; ++i) {
    SceneObject* object = caIt->Host().Clone(nullptr);
    auto* piece = object->Get<CommonAnimationNew>();
    auto& way = piece->pointAnimationList.at(0);
    auto& shrink = piece->scaleAnimationList.at(0);
    auto& fade = piece->alphaAnimationList.at(0);
    const Vec2 end = UIUtils::AngleToVector2D(static_cast<float>(i) * turn) * radius;
    way.pointList = {{0, 0, 0}, {end.x, end.y, 0}};
    shrink.scaleList = {{1, 1, 1}, {0, 0, 0}};
    fade.alphaList = {1, 0};
    way.playTime = shrink.playTime = fade.playTime = playTime;
    // All pieces get the same playTime, so the end of the first can hide the whole burst.
    if (i == 0) way.endAction = Bind(this, [this] { SetActive(false); });
    // Set before the piece becomes active, because enabling is what starts it.
    piece->isAutoPlay = true;
    cas.emplace_back(piece);
    object->SetActive(true);
    object->SetParent(&Host());
    object->SetPosition({});
  }
}
