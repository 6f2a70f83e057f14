/*
 * Runs the main page: a bar of tabs, the panels that slide in below them, and the guided first
 * walk. Two static tables drive it: tabs_ ties each toggle to its panel, guides_ ties each step of
 * the walk to its overlay. Turning a toggle on, by tap or by SetOn, leads to Choose, which creates
 * the panel if needed, slides to it, lets it request its data and moves the walk on. When a step
 * is reported done, OpenNewestGuide puts up the one that is due. The row chosen last is kept in
 * current_.
 */
#include "home/MainNode.h"

#include <algorithm>
#include <utility>

#include "engine/draw/SceneRenderer.h"
#include "engine/motion/Tween.h"
#include "foundation/EternalGameObject.h"
#include "foundation/Timer.h"
#include "game/GameEvents.h"
#include "game/teaching/NewGuideManager.h"
#include "home/result/TrainResultNode.h"
#include "net/MessageProcessor.h"
#include "net/protocol/accounts.pb.h"
#include "net/protocol/content.pb.h"
#include "share/MessageMarks.h"
#include "share/RuntimeTool.h"
#include "ui/PageManager.h"
#include "ui/PointerListener.h"

EXPOSE(MainNode, parent, btnTrain, btnPersionalInfo, btnCollege, btnDiscover, btnMainMy,
       mainPageTrainP, personalInfoP, gameListP, discoverP, mainMyP, mainMyMark, timer, tabGuideBg,
       tabLight, trainFirstGuide, gameTabGuide, gameFirstGuide, growthTabGuide, brainGrowthGuide,
       endGuide, OpenMainNode, OpenNewestGuide, CloseAllForceGuide, TabInteractable,
       SetMainMyMarkStatus, RefulshTips, SetMainNodeStatuBarStat, TrainGuide, GameListGuide, Choose)

namespace {
// Shared by the panel that comes and the one that goes, so that they move as one strip.
constexpr float kSlideTime = 0.22f;
}

// A tab, in the order of the bar. `guide` is the step of the first walk that choosing it ends.
struct MainNode::TabRow {
  // Pointers to members, because the table is static while the toggles and panels belong to a
  // node.
  Ref<Toggle> MainNode::* toggle;
  Optional<TabPanl> MainNode::* panel;
  wire::GuidEnum guide = wire::GUID_NORMAL;
  // What fills the panel, where that isn't the panel itself.
  const char* content = nullptr;
};
// The order has to match the bar: Choose compares the rows' addresses to find the direction of the
// slide.
const MainNode::TabRow MainNode::tabs_[] = {
    {&MainNode::btnTrain, &MainNode::mainPageTrainP},
    {&MainNode::btnPersionalInfo, &MainNode::personalInfoP, wire::GUID_GROW_UP, "GrowthPnl"},
    {&MainNode::btnCollege, &MainNode::gameListP, wire::GUID_PLAY_GAME},
    {&MainNode::btnDiscover, &MainNode::discoverP},
    {&MainNode::btnMainMy, &MainNode::mainMyP},
};

// A step of the first walk: it ends when its button is tapped, or when its tab is chosen. What its
// words name stands out from the darkened page.
struct MainNode::GuideStep {
  wire::GuidEnum guide;
  Ref<SceneObject> MainNode::* overlay;
  const char* lit = nullptr;
  // The tab that this step asks for. OpenNewestGuide also uses it as the place where the following
  // step is shown.
  Ref<Toggle> MainNode::* tab = nullptr;
};
// Order matters here, too: GUID_PLAY_GAME leads to btnCollege, and GUID_GAME_FIRST_GUID, right
// after it, is shown on that tab.
const MainNode::GuideStep MainNode::guides_[] = {
    {wire::GUID_TRAIN_FIRST_GUID, &MainNode::trainFirstGuide, "circle"},
    {wire::GUID_PLAY_GAME, &MainNode::gameTabGuide, nullptr, &MainNode::btnCollege},
    {wire::GUID_GAME_FIRST_GUID, &MainNode::gameFirstGuide},
    {wire::GUID_GROW_UP, &MainNode::growthTabGuide, nullptr, &MainNode::btnPersionalInfo},
    {wire::GUID_GROWTH_GUID, &MainNode::brainGrowthGuide, "abilitiesCard"},
    {wire::GUID_END_GUID, &MainNode::endGuide},
};

void MainNode::Init() {
  HOTFIX();
  Node::Init();
  for (const TabRow& tab : tabs_) {
    Toggle& toggle = *(this->*tab.toggle);
    // A tab is hidden when no type of its name exists. For btnPersionalInfo, "GrowthPnl" is looked
    // up instead of the toggle's own name.
    toggle.Host().SetActive(TypeInfo::ByName(tab.content ? tab.content : toggle.Name()));
    toggle.onChanged.Add(this, [this, &toggle](bool isOn) {
      if (isOn) Choose(toggle);
    });
  }
  // The handler keeps a reference to the step, which stays valid because guides_ is static. An
  // overlay without a button gets no handler.
  for (const GuideStep& step : guides_)
    if (SceneObject* button = (this->*step.overlay)->FindBelow("button"))
      PointerListener::Get(button)->onClick.Add(
          this, [&step] { NewGuideManager::Instance().GuideOver(step.guide); });
  MessageMarks::changed.Add(this, &MainNode::RefulshTips);
  // A new day only marks the panels as out of date; nothing is requested here.
  EternalGameObject::Instance().newDay.Add(this, &MainNode::EndTimer);
  // Others may have overtaken the user in the match meanwhile, and its next day takes every ring.
  EternalGameObject::Instance().onApplicationFocusListener.Add(this, [](bool isFocus) {
    if (isFocus) MessageProcessor::Send(wire::GetUserInfo_C2S());
  });
  GameEvents::noviceStepDone.Add(this, [this](wire::GuidEnum step) {
    // Its last words send the user to today's games.
    if (step == wire::GUID_END_GUID) btnTrain->SetOn(true);
    // Runs after each finished step, so the walk goes on by itself until none is due.
    OpenNewestGuide();
  });
}

void MainNode::OnStart() {
  HOTFIX();
  Node::OnStart();
  RequestGameInvitationCode();
  timer->endAction = Bind(this, &MainNode::EndTimer);
}

void MainNode::OpenMainNode(int tabIndex) {
  HOTFIX(tabIndex);
  struct Place {
    HomePlace place;
    Ref<Toggle> MainNode::* tab;
    // What opens above the tab, or asks anew when it is open.
    const char* panel = nullptr;
  };
  static constexpr Place kPlaces[] = {
      {HomePlace::Train, &MainNode::btnTrain},
      {HomePlace::GameList, &MainNode::btnCollege},
      {HomePlace::Growth, &MainNode::btnPersionalInfo},
      {HomePlace::Plan, &MainNode::btnTrain},
      {HomePlace::PlanResult, &MainNode::btnTrain, "TrainResultNode"},
      {HomePlace::My, &MainNode::btnMainMy},
      {HomePlace::Match, &MainNode::btnDiscover, "MatchActiviteNode"},
      {HomePlace::Discover, &MainNode::btnDiscover},
      {HomePlace::Programmes, &MainNode::btnDiscover, "ProgramIntroduceNode"},
  };
  // A number without a row changes no tab and only refreshes the marks.
  const auto found = std::find_if(std::begin(kPlaces), std::end(kPlaces), [&](const Place& place) {
    return static_cast<int>(place.place) == tabIndex;
  });
  if (found != std::end(kPlaces)) {
    (this->*found->tab)->SetOn(true);
    if (found->place == HomePlace::Train) OpenNewestGuide();
    if (found->place == HomePlace::PlanResult) {
      NewGuideManager::Instance().GuideOver(wire::GUID_TRAINING);
      // Set before the result page is opened further down.
      TrainResultNode::isPlayAudio = true;
    }
    // Plan and Match ask an open page anew instead of stacking a second one. Plan names no panel
    // in its row, so nothing opens if TrainInfoNode isn't there; Match then opens its own page.
    Node* open = found->place == HomePlace::Plan    ? NodeManager::GetNode("TrainInfoNode")
                 : found->place == HomePlace::Match ? NodeManager::GetNode(found->panel)
                                                    : nullptr;
    if (open)
      open->RequestData();
    else if (found->panel && TypeInfo::ByName(found->panel))
      NodeManager::OpenNode(found->panel, NodeManager::DefaultNodeDirectoryPath, true, false,
                            found->place != HomePlace::PlanResult);
  }
  RefulshTips();
}

// ---- Tabs

void MainNode::Choose(Toggle& toggle) {
  HOTFIX(toggle);
  const auto found = std::ranges::find_if(
      tabs_, [&](const TabRow& each) { return (this->*each.toggle).Get() == &toggle; });
  if (found == std::end(tabs_)) return;
  const TabRow& tab = *found;
  const std::string name = toggle.Name();
  Optional<TabPanl>& panel = this->*tab.panel;
  if (!panel) {
    SceneObject* object = MainPage::GetPanl(name);
    // Leaves current_ as it was, so the panel shown before remains the current one.
    if (!object) return;
    object->SetParent(parent.Get());
    panel = PageManager::FindOrAdd<TabPanl>(*object);
    if (!panel) return object->Destroy();
  }
  RuntimeTool::RecordTrack(name);
  // Read before current_ moves on. It is null at the first choice, when there is nothing to slide
  // away.
  TabPanl* before = current_ ? (this->*current_->panel).Get() : nullptr;
  // From the third row to the fifth is forward. At the first choice the value doesn't matter,
  // since Slide returns before using it.
  const bool isForward = current_ < &tab;
  current_ = &tab;
  if (before) {
    before->Leave();
    Swell(toggle);
  }
  Slide(before, *panel, isForward);
  panel->SendRequest();
  RefulshTips();
  // Comes last because the hints belong to the panels: TrainGuide and GameListGuide do nothing
  // while their panel doesn't exist.
  GoOnWithGuide(tab);
}

void MainNode::Swell(const Toggle& tab) {
  constexpr float kLarger = 1.2f, kUp = 0.08f, kDown = 0.2f;
  // One fades into the other.
  for (const char* icon : {"off/icon", "mark/icon"}) {
    SceneObject& symbol = tab.Host().Need(icon);
    Tween::Scale(symbol, kLarger, kUp)
        .From(1)
        .Then(Tween::Scale(symbol, 1, kDown).With(Ease::OutCubic));
  }
}

// Only the panel that is shown and the one that it replaces are active, however quickly tabs
// change.
void MainNode::Slide(TabPanl* before, TabPanl& next, bool isForward) {
  for (const TabRow& tab : tabs_) {
    TabPanl* panel = (this->*tab.panel).Get();
    // Switches off at once a panel that is still sliding out from an earlier change. The one being
    // replaced stays active until its own slide ends.
    if (panel && panel != before) panel->Host().SetActive(panel == &next);
  }
  if (!before) return;
  // With a parent 400 wide, going forward brings the new panel from 400 to 0 and sends the old one
  // to -400; going back swaps the signs.
  const float way = (isForward ? 1 : -1) * parent->LocalRect().width;
  SceneObject* gone = &before->Host();
  Tween::Offset(next.Host(), Vec2{0, 0}, kSlideTime).From(Vec2{way, 0}).With(Ease::OutCubic);
  Tween::Offset(*gone, Vec2{-way, 0}, kSlideTime).With(Ease::OutCubic).Then(Bind(gone, [gone] {
    gone->SetActive(false);
  }));
}

// ---- The first walk

void MainNode::GoOnWithGuide(const TabRow& tab) {
  if (tab.guide == wire::GUID_NORMAL) return;
  NewGuideManager& guides = NewGuideManager::Instance();
  // While the walk is unfinished, choosing the tab ends its step. Afterwards the tab only shows
  // hints that haven't been played yet.
  if (guides.SearchIsFinishGuide() != wire::GUID_FINISH_GUID) return guides.GuideOver(tab.guide);
  if (tab.guide == wire::GUID_PLAY_GAME)
    GameListGuide(!guides.IsPlayed(wire::GUID_GAME_LIST_I_KNOW));
  else
    TrainGuide(!guides.IsPlayed(wire::GUID_TRAINING));
}

void MainNode::OpenNewestGuide() {
  HOTFIX();
  // Clears the overlay of the step before, so that at most one is up, and lets all tabs take taps
  // again.
  CloseAllForceGuide();
  NewGuideManager& guides = NewGuideManager::Instance();
  const wire::GuidEnum due = guides.SearchIsFinishGuide();
  Ref<Toggle> MainNode::* next = nullptr;
  for (const GuideStep& step : guides_) {
    // Has to run before the check below, also for steps that are passed over: it hands on the tab
    // of the step before. If GUID_GAME_FIRST_GUID is due, reached is btnCollege, set one turn
    // earlier.
    const auto reached = std::exchange(next, step.tab);
    if (step.guide != due) continue;
    // A step to a tab that this build lacks is no step.
    if (step.tab && !(this->*step.tab)->Host().ActiveSelf()) return guides.GuideOver(due);
    // Its words are about the tab to which the step before has led; a new start begins elsewhere.
    if (reached && (this->*reached)->Host().ActiveSelf()) (this->*reached)->SetOn(true);
    (this->*step.overlay)->SetActive(true);
    tabGuideBg->SetActive(step.tab);
    tabLight->SetActive(step.tab);
    if (step.tab) {
      const Toggle& tab = *(this->*step.tab);
      // Locks the other tabs, so the walk can only go on through this one. CloseAllForceGuide
      // unlocks them.
      TabInteractable(tab.Name());
      tabLight->SetWorldPosition(tab.Host().WorldRect().Center());
    } else if (step.lit) {
      // The name is looked up below the panels' holder, so the part to be lifted has to be in a
      // panel that already exists.
      SceneRenderer::Lift(*(this->*step.overlay), {parent->FindBelow(step.lit)});
    }
  }
  // The hints of the two panels wait until the whole walk is done.
  if (due != wire::GUID_FINISH_GUID) return;
  TrainGuide(!guides.IsPlayed(wire::GUID_TRAINING));
  GameListGuide(!guides.IsPlayed(wire::GUID_GAME_LIST_I_KNOW));
}

void MainNode::CloseAllForceGuide() {
  HOTFIX();
  TabInteractable("");
  tabGuideBg->SetActive(false);
  tabLight->SetActive(false);
  for (const GuideStep& step : guides_) (this->*step.overlay)->SetActive(false);
}

void MainNode::TabInteractable(std::string_view name) {
  HOTFIX(name);
  for (const TabRow& tab : tabs_) {
    Toggle& toggle = *(this->*tab.toggle);
    toggle.SetInteractable(name.empty() || toggle.Name() == name);
  }
}

void MainNode::TrainGuide(bool isShow) {
  HOTFIX(isShow);
  if (mainPageTrainP) mainPageTrainP->ShowGuide(isShow);
}

void MainNode::GameListGuide(bool isShow) {
  HOTFIX(isShow);
  if (gameListP) gameListP->ShowGuide(isShow);
}

// ---- Marks and requests

void MainNode::SetMainMyMarkStatus(bool isSetUnVisible) {
  HOTFIX(isSetUnVisible);
  // The flag works in reverse: true hides the mark in any case, false shows it only if there is
  // something to mark.
  mainMyMark->SetActive(!isSetUnVisible && MessageMarks::IsTabMarked());
}

void MainNode::RefulshTips() {
  HOTFIX();
  // Tabs that were never chosen have no panel yet and are passed over.
  for (const TabRow& tab : tabs_)
    if (auto& panel = this->*tab.panel) panel->RefulshTips();
  SetMainMyMarkStatus(false);
}

void MainNode::SetMainNodeStatuBarStat() {
  HOTFIX();
  RuntimeTool::SetPanelStatusBarColor(false, true);
}

void MainNode::RequestGameInvitationCode() {
  if (EternalGameObject::code.empty()) return;
  wire::RequestGameInvitationCode_C2S request;
  request.set_invitation_code(EternalGameObject::code);
  MessageProcessor::Send(request);
}

void MainNode::RefreshPanels() {
  EndTimer();
  // All panels are marked first, then only the visible one asks. Before the first choice current_
  // is null and nothing is sent.
  if (current_ && this->*current_->panel) (this->*current_->panel)->SendRequest();
}

// Serves the timer, the new day and RefreshPanels alike. It only sets the flag; Choose calls
// SendRequest when a tab is next chosen.
void MainNode::EndTimer() {
  for (const TabRow& tab : tabs_)
    if (auto& panel = this->*tab.panel) panel->isNeedRefresh = true;
}
