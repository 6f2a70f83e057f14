#pragma once
#include <atomic>
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Engine.h"
#include "foundation/BundleManager.h"
#include "foundation/DateTime.h"

// The one component that lives from the first frame to the last. It starts the app, measures the
// canvas, watches the focus, and hosts the routines that must outlive the panel that began them.
class EternalGameObject : public Component {
  COMPONENT(EternalGameObject, Component)
 public:
  MANAGER(EternalGameObject)

  // Messages for the developer on the console.
  static std::atomic<bool> isDebugLog;
  // Takes everything from the package and asks the server for no updates; a setting.
  static bool isLocalVersion;
  // The screen stays on while the app is in front: people think, and listen with closed eyes.
  bool isNeverSleep = true;
  // Measures the way to the server every three seconds until the login clears it.
  bool isCheckNetDelay = true;
  float currentDelayTime = 0;
  // A second there and back.
  bool IsNetSlow() const { return currentDelayTime >= 1; }
  bool firstRun = false;
  // Tracks that are being fetched, by their file.
  std::unordered_map<std::string, bool> crashPlaying;
  // Tells of a lost or regained focus once the socket is there, and also that it has reconnected or
  // that another day has begun: what is open asks again.
  Event<bool> onApplicationFocusListener;
  // Before that: whatever was fetched is yesterday's.
  Event<> newDay;

  static BundleRef commonBgAb, commonBasicspriteAb, commonButtonAb, commonIconAb, otherSpriteAb,
      fontJdzytj;
  static std::atomic<bool> runInBackground;
  static float canvasWidth, canvasHeight, canvasWidthScale, canvasHeightScale, screenToCanvasScale;
  static int pixelWidth, pixelHeight;
  // 1 when the canvas takes its measure from the screen's height (wide screens), else 0.
  static float canvasMatchMethod;
  // An invitation code that is kept for this run.
  static std::string code;

  // ---- What the rooms below fill in, before the first frame
  // Once the canvas is measured: the start-up room opens its first page.
  static std::function<void()> whenStarted;
  // Whether there is a socket; without one nobody hears of the focus.
  static std::function<bool()> hasSocket;
  // The socket's part of a regained focus, and of one that has been lost for 20 seconds.
  static std::function<void()> wakeSocket, closeSocket;

  void RefreshFirstRun();
  void UploadDeviceInfo();
  void UploadLogError();
  void SocketSwitchTimer(bool isFocus);

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;
  void OnFocus(bool isFocus) override;
  void OnDestroy() override;

 private:
  void UIDataInit();
  void TellNotSaved();
  // True at the first call on another day, the server's or the device's.
  bool HasNewDay();
  // One after the other: after months without a network there may be many.
  void UploadNextLog();
  Routine NetDelayCheck();
  Routine probing_;
  std::vector<std::string> oldLogs_;
  bool isNotSavedTold_ = false;
  DateTime today_, serversToday_;
  double dayCheckAt_ = 0;
  // When the socket is to be closed, in real time; negative while the app has the focus.
  double closeAt_ = -1;
};
