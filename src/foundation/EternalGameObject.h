#pragma once
#include <atomic>
#include <string>
#include <unordered_map>

#include "engine/Engine.h"
#include "foundation/BundleManager.h"

// The one component that lives from the first frame to the last. It starts the app, measures the
// canvas, watches the focus, and hosts the routines that must outlive the panel that began them.
class EternalGameObject : public Component {
  COMPONENT(EternalGameObject, Component)
 public:
  static EternalGameObject& Instance();

  bool isDebugLog = true;
  bool isLocalVersion = false;
  bool isNeverSleep = true;
  bool isCheckNetDelay = true;
  float currentDelayTime = 0;
  bool firstRun = false;
  std::unordered_map<std::string, bool> crashPlaying;
  Event<bool> onApplicationFocusListener;

  static BundleRef commonBgAb, commonBasicspriteAb, commonButtonAb, commonIconAb, otherSpriteAb,
      fontJdzytj;
  static std::atomic<bool> runInBackground;
  static float canvasWidth, canvasHeight, canvasWidthScale, canvasHeightScale, screenToCanvasScale;
  static int pixelWidth, pixelHeight;
  // 1 when the canvas takes its measure from the screen's height (wide screens), else 0.
  static float canvasMatchMethod;
  static std::string code;

  // What the app does once the canvas is measured: the start-up room opens its first page here.
  static Action whenStarted;

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;
  void OnFocus(bool isFocus) override;
  void OnDestroy() override;
};
