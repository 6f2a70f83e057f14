#pragma once
#include <vector>

#include "ui/CommonAnimation.h"

// One step of a sequenced animation: moves one property of the object along its own keys.
class CommonAnimationBase {
 public:
  // The next play runs the other way.
  bool pingPong = false;
  bool foward = true;
  // Plays when the animation is enabled, unless all of it does.
  bool autoPlay = false;
  // For all keys.
  float playTime = 1;
  // Real time, before each play.
  float delayTime = 0;
  Action endAction;

  virtual ~CommonAnimationBase() = default;
  virtual int GetAnimationListCount() const = 0;
  // Between the keys `startIndex` and the next one.
  virtual void PlayAnimation(int startIndex, float progress) = 0;
  // Puts the object on the key that the play starts from.
  void Init(SceneObject& object);
  float GetSpeed() const;
  int GetCurrentStartIndex() const { return foward ? 0 : GetAnimationListCount() - 2; }

 protected:
  template <class Key>
  static Key Between(const std::vector<Key>& keys, int start, float progress) {
    const auto i = static_cast<size_t>(start);
    return Lerp(keys.at(i), keys.at(i + 1), progress);
  }

  Ref<SceneObject> currentGameObject;
};

class CommonAnimationPoint : public CommonAnimationBase {
  RECORD(CommonAnimationPoint)
  std::vector<Vec3> pointList;
  CASpace caSpace = CASpace::TransformSelf;
  int GetAnimationListCount() const override { return static_cast<int>(pointList.size()); }
  void PlayAnimation(int startIndex, float progress) override;
};

// Degrees, each angle on its own: from 350 to 10 it turns back.
class CommonAnimationAngle : public CommonAnimationBase {
  RECORD(CommonAnimationAngle)
  std::vector<Vec3> angleList;
  int GetAnimationListCount() const override { return static_cast<int>(angleList.size()); }
  void PlayAnimation(int startIndex, float progress) override;
};

class CommonAnimationScale : public CommonAnimationBase {
  RECORD(CommonAnimationScale)
  std::vector<Vec3> scaleList;
  int GetAnimationListCount() const override { return static_cast<int>(scaleList.size()); }
  void PlayAnimation(int startIndex, float progress) override;
};

class CommonAnimationSize : public CommonAnimationBase {
  RECORD(CommonAnimationSize)
  std::vector<Vec2> sizeList;
  int GetAnimationListCount() const override { return static_cast<int>(sizeList.size()); }
  void PlayAnimation(int startIndex, float progress) override;
};

class CommonAnimationAlpha : public CommonAnimationBase {
  RECORD(CommonAnimationAlpha)
  std::vector<float> alphaList;
  int GetAnimationListCount() const override { return static_cast<int>(alphaList.size()); }
  void PlayAnimation(int startIndex, float progress) override;
};

// Of the picture or the text.
class CommonAnimationColor : public CommonAnimationBase {
  RECORD(CommonAnimationColor)
  std::vector<engine::Color> colorList;
  int GetAnimationListCount() const override { return static_cast<int>(colorList.size()); }
  void PlayAnimation(int startIndex, float progress) override;
};

class CommonAnimationFillAmount : public CommonAnimationBase {
  RECORD(CommonAnimationFillAmount)
  std::vector<float> fillAmountList;
  int GetAnimationListCount() const override { return static_cast<int>(fillAmountList.size()); }
  void PlayAnimation(int startIndex, float progress) override;
};
