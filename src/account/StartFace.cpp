/*
 * Moves and scales the mark onto its counterpart while the other parts fade, then shows the
 * counterpart and switches this face off.
 */
#include "account/StartFace.h"

#include "engine/motion/Tween.h"

EXPOSE(StartFace, mark, GoTo)

namespace {
constexpr float kWay = 0.3f, kFading = 0.12f;
}

void StartFace::GoTo(SceneObject& place) {
  HOTFIX(place);
  for (SceneObject* part : Host().Children())
    if (part != mark.Get()) Tween::Opacity(*part, 0, kFading);
  const Rect from = mark->WorldRect(), to = place.WorldRect();
  // Measured between centres and added to the present offset: from (100, 300) to (100, 200) the
  // way is (0, -100).
  const Vec2 way = to.Center() - from.Center();
  place.SetOpacity(0);  // one mark at a time
  // The widths alone give the factor, 200 to 100 being 0.5, so both marks need the same
  // proportions.
  Tween::Scale(*mark, to.width / from.width, kWay).With(Ease::InOutCubic);
  Tween::Offset(*mark, mark->Offset() + way, kWay)
      .With(Ease::InOutCubic)
      .Then(Bind(this, [this, place = Ref<SceneObject>(&place)] {
        if (place) place->SetOpacity(1);
        Host().SetActive(false);
      }));
}
