#pragma once
#include <string>

#include "engine/controls/Toggle.h"
#include "foundation/device/Device.h"
#include "social/cards/ShareWays.h"
#include "ui/Node.h"

// Looks through the camera for the card of another user, as long as it is shown.
class QrCodeSanPnl : public Component {
  COMPONENT(QrCodeSanPnl, Component)
 public:
  Ref<Image> cameraTexture, scanFrame;
  // In the picture's place: why there is none.
  Ref<Text> noticeTxt;

  // What a code in the picture says; empty when there is none.
  static std::string DecodeQR(const Picture& picture);

  void OnEnable() override;
  void OnDisable() override;
  void OnFocus(bool isFocus) override;
  void OnFrame() override;

 private:
  void PlayWebCamera();
  void Scaning(Picture picture);
  void Found(const std::string& text);

  Device::Viewfinder camera_;
  bool isAsked_ = false, isDecoding_ = false;
  double nextDecoding_ = 0, noticeAt_ = 0;
};

// Two tabs: the scanner, and the user's own card for the scanners of others.
class QrCodeNode : public Node {
  COMPONENT(QrCodeNode, Node)
 public:
  Ref<Toggle> scanTab, codeTab;
  Ref<SceneObject> scanPnl, codePnl;
  // Below the card, and the card alone for the picture.
  Ref<ShareWays> shareWays;
  Ref<SceneObject> sharePnl;

  static void OpenScanOrCodePanl(bool openScanPnl);
  void Init() override;

 private:
  void ShowTab(bool isScanner);
};
