#pragma once
#include "engine/Engine.h"

// The foot of pictures that users share: who it was, and a code that leads to the app.
//
//   <Use name="who" template="Prefab/Account/ShareFooter"/>
class ShareFooter : public Component {
  COMPONENT(ShareFooter, Component)
 public:
  Ref<Image> headImg, qrCodeImg;
  Ref<Text> nickTxt;

  void OnEnable() override;
};
