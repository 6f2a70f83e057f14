#pragma once
#include <string>

#include "engine/Engine.h"
#include "foundation/BundleManager.h"

class UISwitchAnimation;

enum class NaviBarStyle { Show = 0, Hide = 1, NoEffect = 2 };
enum class StatuBarFontStyle { Light = 0, Black = 1, NoEffect = 2, Hide = 3 };

// The base of every panel: made from its template by the panel manager, opened with an enter
// animation, closed with an exit animation. A panel that overrides `Close` calls this one in the
// end; from then on it is closing: it takes no touches and is no longer found.
class Node : public Component {
  COMPONENT(Node, Component)
 public:
  Optional<SceneObject> main;
  Optional<UISwitchAnimation> animationMian;
  Optional<SceneObject> btnClose, maskLayer;
  bool isClickMaskClose = false;
  bool isRespondDeviceKeyboard = false;
  bool isRecordTrack = true;
  StatuBarFontStyle statuBarStyle = StatuBarFontStyle::Light;
  NaviBarStyle NavBarStyle = NaviBarStyle::Show;
  bool isCloseLastNodeAtEnter = false;
  static NaviBarStyle CurNavBarStyle;
  static StatuBarFontStyle CurStatusBarStyle;

  std::string nodePath, directoryPath;

  virtual void UIAdapt() {}
  virtual void Init();
  virtual void Open();
  virtual void EnterAnimationEndAction();
  virtual void ExitAnimationEndAction() {}
  virtual void RequestData() {}
  virtual void Close(bool isActiveClose = true);
  void OnDestroy() override;

  // What a panel tells the framework of itself, so that the framework needs to know none.
  virtual bool KeepsRestReminder() const { return false; }
  // The main panel restores its own system bars and asks before the app ends.
  virtual bool IsMainPanel() const { return false; }
  virtual void RestoreSystemBars() { ApplySystemBars(); }

  bool IsClosing() const { return closing_; }
  bool PlayAnimation(bool isEnter, Action callback);
  void CloseNode(bool isActiveClose);
  SpriteRef GetSpriteByDefaultAB(std::string_view spriteName);
  void SetSpriteAB(BundleRef bundle) { spriteAB = std::move(bundle); }
  const BundleRef& GetSpriteAB() const { return spriteAB; }
  JsonData GetJsonData(std::string_view jsonName);
  SceneObject* GetPrefab(std::string_view name, SceneObject* parent = nullptr);

 private:
  friend class NodeManager;
  friend class PageManager;
  void ApplySystemBars();
  // Runs `Init` or `Open`, in which the panel may close itself: it goes when that has returned, at
  // once if it was not to be seen yet. False when it does, or is gone with its page.
  bool Survives(void (Node::*step)(), bool isSeen);
  void Leave(bool isActiveClose);
  void PlayExit();
  // After an animation that was stopped.
  void Vanish();
  void FadeMask(bool isEnter);
  std::string Folder() const;

  BundleRef spriteAB;
  // The panel that goes once this one has arrived.
  Ref<Node> replaced_;
  bool opening_ = false, closing_ = false;
};
