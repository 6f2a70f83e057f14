#pragma once
#include <array>
#include <string>

#include "engine/Engine.h"
#include "net/protocol/common.pb.h"

// A user's head picture. Who is among the first ten of the weekly match has a gold, silver or
// copper ring with a medal around it.
//
//   <Use name="head" template="Prefab/Share/Head" size="100 100"/>
//
//   head->SetHeadFrame(user.brain_active_rank_index(), user.sex(), user.head_img_url());
class HeadFrame : public Graphic {
  COMPONENT(HeadFrame, Graphic)
 public:
  Ref<Image> headImg;
  // The ring and its medal.
  Ref<Image> headFrame, headIcon;
  // Of the first, of the second and third, and of the rest.
  Color goldColor, sliverColor, copperColor;

  // In a long list only those that come into sight ask for their pictures. Who is hidden asks at
  // once: a card for a shared picture is seen for a single frame.
  void SetHeadFrame(int matchScore, wire::SEX sex, const std::string& headImgUrl);
  // Draws nothing itself; only what can be seen is built.
  void Build(Shape& shape) override;

 private:
  void Load();

  wire::SEX sex_ = wire::MALE;
  std::string url_;
  bool isWaiting_ = false;
};
