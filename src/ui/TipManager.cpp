/*
 * Opens, replaces and closes tips, which live below one object named "TipManager". OpenTip fetches
 * the tip of the wanted kind, closes what is in its way and fills it through Init. Which tip is
 * showing isn't stored but looked up among the children each time. OnceRead keeps one action, and
 * a routine on the manager runs it when no alert or question is left.
 */
#include "ui/TipManager.h"

#include "engine/services/Jobs.h"
#include "foundation/BundleManager.h"
#include "ui/LoadingPnl.h"
#include "ui/TipItem.h"
#include "ui/TouchBlocker.h"
#include "ui/UIEvents.h"

EXPOSE(TipManager, GetOrCreateTip, GetCurrentShowTip, OpenTip, NameSure, NameCancel, CloseTargetTip,
       CloseTipByType, CloseAllTip, Instance, Toast, (OpenTip, TipType, std::string_view))

bool TipManager::IsUserAsked() {
  const TipItem* tip = GetCurrentShowTip();
  return tip && tip->tipType != TipType::SimpleTip;
}

// Creates nothing, so asking for a tip or closing tips before the first one has no effect.
TipManager* TipManager::Existing() {
  SceneObject* object = Stage::Tips().Find("TipManager");
  return object ? object->Get<TipManager>() : nullptr;
}

TipManager& TipManager::Instance() {
  if (TipManager* manager = Existing()) return *manager;
  SceneObject* object = SceneObject::Create("TipManager", &Stage::Tips());
  object->Fill();
  object->SetFirst();  // below the tint of the eye protection
  return *object->Add<TipManager>();
}

void TipManager::OpenTip(TipType tipType, std::string_view describe, float waitTime,
                         Action sureAction, Action cancelAction) {
  const Ref<TipItem> tip = GetOrCreateTip(tipType);
  if (!tip) {
    // Nobody can tap an alert that can't be shown, and what waits for it would wait for ever.
    if (tipType == TipType::AlertTip) Jobs::RunAt(Clock::RealTime() + 3, sureAction);
    return;
  }
  if (tipType == TipType::SimpleTip) {
    tip->Host().SetFirst();  // below an alert or a question, which stay
  } else {
    // What a tip does when it closes may open the next one; an endless chain is cut.
    for (int i = 0; i < 8 && GetCurrentShowTip(); ++i) CloseTargetTip(GetCurrentShowTip());
    // Whatever still shows after the eight rounds goes without its action.
    CloseAllTip();
    // Checked again because the actions that have just run may have removed the tip.
    if (!tip) return;
  }
  tip->Init(describe, waitTime, std::move(sureAction), std::move(cancelAction));
  if (tipType != TipType::SimpleTip) TouchBlocker::TakeSecondTap();
  tipType == TipType::SimpleTip ? LoadingPnl::MessageCame() : LoadingPnl::CloseLoading();
}

void TipManager::AlertThen(std::string_view describe, const Action& then) {
  // Both the button and OnceRead get this action, so an alert that is closed without its action
  // still leads to `then`.
  const Action once = Bind(then.Owner(), [then, isDone = false]() mutable {
    if (!std::exchange(isDone, true)) then();
  });
  OpenTip(TipType::AlertTip, describe, 0, once);
  // When no alert could be made, OpenTip has already set the action to run in 3 seconds, and
  // OnceRead would not keep to that wait.
  if (IsUserAsked()) OnceRead(once);
}

void TipManager::OnceRead(const Action& then) {
  TipManager& manager = Instance();
  manager.onceRead_ = then;
  // A wait that is under way picks up the new action by itself, as it reads onceRead_ only after
  // the tips are gone.
  if (!manager.reading_.IsRunning()) manager.reading_ = manager.Start(manager.WaitUntilRead());
}

Routine TipManager::WaitUntilRead() {
  // The action is taken out before it runs. If it calls OnceRead again, the new one stays in the
  // field and the loop waits for that too.
  while (onceRead_) {
    co_await Until([] { return !IsUserAsked(); });
    std::exchange(onceRead_, nullptr)();
  }
}

void TipManager::AlertAndQuit(std::string_view describe) {
  OpenTip(TipType::AlertTip, describe, 0, Bind(&Stage::Lasting(), [] { UIEvents::quit(); }));
  // Has to follow OpenTip: the name goes to the tip that is showing, and Init would put the
  // button's usual words back.
  NameSure("900500108");
}

void TipManager::NameSure(std::string_view textId) {
  if (TipItem* tip = GetCurrentShowTip()) tip->NameSure(textId);
}

void TipManager::NameCancel(std::string_view textId) {
  if (TipItem* tip = GetCurrentShowTip()) tip->NameCancel(textId);
}

TipItem* TipManager::GetOrCreateTip(TipType tipType) {
  SceneObject& host = Instance().Host();
  const std::string name(EnumeratorText<TipType>(static_cast<int>(tipType)));
  SceneObject* object = host.Find(name);
  if (!object) object = BundleManager::Instance().GetGameObject(name, "Tips", &host);
  if (!object) return nullptr;
  auto* tip = object->Get<TipItem>();
  // Hiding runs no action. This is why a tip that replaces one of its own kind does so silently:
  // OpenTip no longer finds the older one showing.
  if (tip)
    tip->Hide();
  else
    object->SetActive(false);
  return tip;
}

// The last one found wins. OpenTip puts a toast first among its siblings, so an alert or a
// question is preferred to it.
TipItem* TipManager::GetCurrentShowTip() {
  TipItem* shown = nullptr;
  if (const TipManager* manager = Existing())
    for (TipItem* tip : manager->Host().GetAllBelow<TipItem>())
      if (tip->IsShown()) shown = tip;
  return shown;
}

void TipManager::CloseTargetTip(TipItem* tipItem) {
  if (tipItem) tipItem->Close(true);
}

// Runs no actions, and Close passes over tips that are hidden or already fading.
void TipManager::CloseTipByType(TipType tipType) {
  if (const TipManager* manager = Existing())
    for (TipItem* tip : manager->Host().GetAllBelow<TipItem>())
      if (tip->tipType == tipType) tip->Close(false);
}

void TipManager::CloseAllTip() {
  if (const TipManager* manager = Existing())
    for (TipItem* tip : manager->Host().GetAllBelow<TipItem>()) tip->Close(false);
}
