/*
 * Takes a panel through its life: Init wires what closes it and hides it, Open shows it,
 * PlayAnimation brings it in or out, and CloseNode destroys it. Close itself only marks the panel
 * and takes it off the records; Leave then chooses between the exit animation and removal at once.
 * Two flags tie this together: closing_ lets a close happen only once, and opening_ puts Leave off
 * until Init or Open has returned.
 */
#include "ui/Node.h"

#include "engine/motion/Tween.h"
#include "foundation/LogUtils.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"
#include "ui/PointerListener.h"
#include "ui/TouchBlocker.h"
#include "ui/UIEvents.h"
#include "ui/UISwitchAnimation.h"
#include "ui/WhenStill.h"

EXPOSE(Node, main, animationMian, btnClose, maskLayer, isClickMaskClose, isRespondDeviceKeyboard,
       isRecordTrack, statuBarStyle, NavBarStyle, isCloseLastNodeAtEnter, nodePath, directoryPath,
       UIAdapt, Init, Open, EnterAnimationEndAction, ExitAnimationEndAction, RequestData, Close,
       IsClosing, CurNavBarStyle, CurStatusBarStyle, PlayAnimation, CloseNode, GetSpriteByDefaultAB,
       GetJsonData, (GetPrefab, std::string_view), (GetPrefab, std::string_view, SceneObject*))

NaviBarStyle Node::CurNavBarStyle = NaviBarStyle::Hide;
StatuBarFontStyle Node::CurStatusBarStyle = StatuBarFontStyle::Hide;

void Node::Init() {
  UIAdapt();
  const auto close = [this] {
    if (!closing_) Close();
  };
  if (isClickMaskClose && maskLayer) PointerListener::Get(maskLayer)->onClick.Add(this, close);
  if (btnClose) PointerListener::Get(btnClose)->onClick.Add(this, close);
  SetActive(false);
  LogUtils::Log(Name() + "：Init");
}

void Node::Open() {
  SetActive(true);
  PageManager& pages = PageManager::Instance();
  (void)pages.Start(pages.ShowBarsOf(this));
  if (isRecordTrack) UIEvents::opened(Name());
  LogUtils::Log(Name() + "：Open");
  CurNavBarStyle = NavBarStyle;
  CurStatusBarStyle = statuBarStyle;
}

void Node::ApplySystemBars() {
  // A navigation style of NoEffect leaves the status bar alone too, whatever statuBarStyle says.
  if (NavBarStyle == NaviBarStyle::NoEffect) return;
  UIEvents::systemBars({.navigationBar = NavBarStyle == NaviBarStyle::Show,
                        .statusBar = statuBarStyle != StatuBarFontStyle::Hide});
}

bool Node::PlayAnimation(bool isEnter, Action callback) {
  // On the way in the callback runs before the end hook and may close the panel, in which case the
  // hook is left out.
  const Action finish = Bind(this, [this, isEnter, callback = std::move(callback)] {
    if (isEnter)
      TouchBlocker::CoverBelow(Host(), false);
    else  // The callback destroys the panel: its own last step comes while it is still whole.
      Action(Bind(this, &Node::ExitAnimationEndAction))();
    callback();
    if (isEnter && IsAlive() && !closing_) EnterAnimationEndAction();
  });
  // Without an animation everything has happened by the time this returns, on the way out even the
  // panel's destruction.
  if (!animationMian) {
    finish();
    return true;
  }
  // The callback is dropped here and won't run, which is why Leave goes through WhenIdle before it
  // plays the exit.
  if (animationMian->IsPlaying()) return false;
  FadeMask(isEnter);
  TouchBlocker::CoverBelow(Host(), isEnter);
  return isEnter ? animationMian->PlayEnterAnimation(finish)
                 : animationMian->PlayExitAnimation(finish);
}

// The ground behind a window that moves comes and goes with it.
void Node::FadeMask(bool isEnter) {
  const UISwitchAnimation& change = *animationMian;
  // A mask inside the moving object goes along with it already.
  if (!maskLayer || maskLayer->IsInside(change.Host())) return;
  if (isEnter && change.ValidEnterAnimation())
    Tween::Opacity(*maskLayer, 1, change.enterAnimationTime).From(0);
  else if (!isEnter && change.ValidExitAnimation())
    Tween::Opacity(*maskLayer, 0, change.exitAnimationTime);
}

void Node::EnterAnimationEndAction() {
  RequestData();
  // RequestData is the panel's own code and may have ended it.
  if (IsAlive()) UIEvents::panelEntered(*this);
}

bool Node::Survives(void (Node::*step)(), bool isSeen) {
  // Lowers the flag even when the step throws; left up, it would keep later calls of Close from
  // reaching Leave.
  struct Opening {
    Node& node;
    explicit Opening(Node& node) : node(node) { node.opening_ = true; }
    ~Opening() { node.opening_ = false; }
  };
  {
    const Opening opening(*this);
    (this->*step)();
  }
  if (IsAlive() && closing_) Leave(isSeen);
  return IsAlive() && !closing_;
}

void Node::Close(bool isActiveClose) {
  if (!IsAlive() || closing_) return;
  // Set before GetLastNode looks below, so that this panel isn't found as the topmost one again.
  closing_ = true;
  auto& history = NodeManager::nodeHistory;
  if (!history.empty() && history.back() == this) history.pop_back();
  NodeManager::currentNode = NodeManager::GetLastNode(false);
  LogUtils::Log(Name() + "：Close");
  if (!opening_) Leave(isActiveClose);
}

void Node::Leave(bool isActiveClose) {
  if (isActiveClose && animationMian &&
      animationMian->exitAnimationType != NodeSwitchAnimationType::None) {
    TouchBlocker::Cover(Host());
    animationMian->WhenIdle(Bind(this, &Node::PlayExit));
    // PlayExit may have run at once and ended the panel, and then there is nothing left to watch.
    if (IsAlive()) WhenStill(animationMian.Get(), Bind(this, &Node::Vanish));
  } else {
    CloseNode(isActiveClose);
  }
}

void Node::PlayExit() {
  PlayAnimation(false, Bind(this, [this] { CloseNode(true); }));
}

void Node::Vanish() {
  Action(Bind(this, &Node::ExitAnimationEndAction))();
  CloseNode(true);
}

void Node::CloseNode(bool isActiveClose) {
  Host().Destroy();
  // A panel that makes way for another goes silently; only an active close tells the one that is
  // now on top.
  if (!isActiveClose) return;
  // The page manager runs the routine, since this panel's object has just been destroyed.
  PageManager& pages = PageManager::Instance();
  (void)pages.Start(pages.TellPanelOnTop());
}

void Node::OnDestroy() { spriteAB.reset(); }

std::string Node::Folder() const { return directoryPath + "/" + nodePath; }

SpriteRef Node::GetSpriteByDefaultAB(std::string_view spriteName) {
  return BundleManager::Instance().NeedSprite(spriteName, spriteAB, Host());
}

JsonData Node::GetJsonData(std::string_view jsonName) {
  return BundleManager::Instance().GetCommonJsonData(jsonName, Folder());
}

// The panel SettingNode in UIResources/Node finds "Row" at
// UIResources/Node/SettingNode/Prefab/Row.
SceneObject* Node::GetPrefab(std::string_view name, SceneObject* parent) {
  return BundleManager::Instance().GetGameObjectByUI(Folder() + "/Prefab/" + std::string(name),
                                                     parent);
}
