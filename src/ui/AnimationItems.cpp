/*
 * Applies one moment of an animation step to its object. Each kind blends two neighbouring keys of
 * its own list and writes the result to one property. Init has to come first, since it stores the
 * object that the later calls move.
 */
#include "ui/AnimationItems.h"

// The settings shared by every kind, so that each record below adds just its own keys.
#define ITEM_FIELDS pingPong, foward, autoPlay, playTime, delayTime, endAction
EXPOSE_RECORD(CommonAnimationPoint, ITEM_FIELDS, pointList, caSpace)
EXPOSE_RECORD(CommonAnimationAngle, ITEM_FIELDS, angleList)
EXPOSE_RECORD(CommonAnimationScale, ITEM_FIELDS, scaleList)
EXPOSE_RECORD(CommonAnimationSize, ITEM_FIELDS, sizeList)
EXPOSE_RECORD(CommonAnimationAlpha, ITEM_FIELDS, alphaList)
EXPOSE_RECORD(CommonAnimationColor, ITEM_FIELDS, colorList)
EXPOSE_RECORD(CommonAnimationFillAmount, ITEM_FIELDS, fillAmountList)

void CommonAnimationBase::Init(SceneObject& object) {
  currentGameObject = &object;
  // Backwards it begins at the end of the last pair: with 4 keys that is index 2 at progress 1,
  // thus key 3. At least two keys are needed, as a pair is always read.
  PlayAnimation(GetCurrentStartIndex(), foward ? 0.0f : 1.0f);
}

float CommonAnimationBase::GetSpeed() const {
  // In pairs of keys per second: 4 keys in 1.5 seconds make 3 / 1.5 = 2.
  return static_cast<float>(GetAnimationListCount() - 1) / playTime;
}

void CommonAnimationPoint::PlayAnimation(int startIndex, float progress) {
  const Vec3 key = Between(pointList, startIndex, progress);
  SetPlace(*currentGameObject, caSpace, {key.x, key.y});
}

void CommonAnimationAngle::PlayAnimation(int startIndex, float progress) {
  currentGameObject->SetAngles(Between(angleList, startIndex, progress));
}

void CommonAnimationScale::PlayAnimation(int startIndex, float progress) {
  const Vec3 key = Between(scaleList, startIndex, progress);
  currentGameObject->SetScale(Vec2{key.x, key.y});
}

void CommonAnimationSize::PlayAnimation(int startIndex, float progress) {
  currentGameObject->SetSize(Between(sizeList, startIndex, progress));
}

void CommonAnimationAlpha::PlayAnimation(int startIndex, float progress) {
  currentGameObject->SetOpacity(Between(alphaList, startIndex, progress));
}

void CommonAnimationColor::PlayAnimation(int startIndex, float progress) {
  // An object without a graphic is left as it is.
  if (Graphic* graphic = currentGameObject->GetGraphic())
    graphic->SetColor(Between(colorList, startIndex, progress));
}

void CommonAnimationFillAmount::PlayAnimation(int startIndex, float progress) {
  if (auto* image = currentGameObject->Get<Image>())
    image->SetFillAmount(Between(fillAmountList, startIndex, progress));
}
