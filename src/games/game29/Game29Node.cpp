/*
 * Runs a round in two phases that isLooking_ keeps apart. LoadRoundScene deals the exhibits and
 * puts unseen copies of the shown ones into their niches, RoundStart fades them in and starts the
 * countdown, and OnPlayClick, by button or timeout, leads to ChangeSence, which fills the tray.
 * From then on Drop and Refresh keep each model's index in step with the niches and store_, and
 * OnOkClick compares it with Home(). PlaySceneAnimation ends the round by moving what stood wrong
 * to its home.
 */
#include "games/game29/Game29Node.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "game/kit/GamePage.h"

namespace game29 {

EXPOSE(Game29Node, inventoryPos, dark, tray, look, discardPos, discardText, btnPlay, btnOk,
       timeText, timeTextNum, OnPlayClick, OnOkClick, ChangeSence, Drop)

void Game29Node::OnStart() {
  btnPlay->onClick.Add(this, [this] { OnPlayClick(); });
  btnOk->onClick.Add(this, [this] { OnOkClick(); });
}

// ---- Looking

void Game29Node::LoadRoundScene() {
  HOTFIX();
  models_ = Deal(Row(), Chance());
  Record().set_total_count(static_cast<float>(Row().TotalCount));
  std::vector<DragPlace*> niches;
  for (const auto& niche : inventoryPos) niches.push_back(niche.Get());
  for (const auto& shade : dark) shade->SetActive(false);
  places_.Begin(*tray, niches);
  tray->Clear();
  store_.clear();
  for (const auto& thing : shown_)
    if (thing) thing->Destroy();
  shown_.clear();
  for (const Game29ItemModel& model : models_) {
    // An exhibit whose rightIndex is still kTray was never shown, and kTray is no index into
    // niches.
    if (model.rightIndex == kTray) continue;
    SceneObject& thing = Make("Game29Item", &niches[static_cast<size_t>(model.rightIndex)]->Host());
    thing.Get<Game29Item>()->Show(model);
    thing.SetOpacity(0);
    shown_.push_back(&thing);
  }
  isLooking_ = true;
  isChecked_ = false;
  look->SetActive(true);
  timeTextNum = Row().MaxRememberTime;
  timeText->SetText(std::to_string(timeTextNum));
  btnOk->Host().SetActive(false);
  discardPos->SetOpacity(0);
  SetTask("game29.look");
}

void Game29Node::RoundStart() {
  HOTFIX();
  startTime_ = Clock::Time();
  for (const auto& thing : shown_) {
    Tween::Opacity(*thing, 1, 0.2f);
    Tween::Scale(*thing, 1, 0.2f).From(0.7f).With(Ease::OutBack);
  }
  (void)Start(TimePlay());
}

Routine Game29Node::TimePlay() {
  // SyncTime may change timeTextNum while this waits. The check after each second ends the
  // countdown when the button was pressed meanwhile.
  for (; timeTextNum > 0; --timeTextNum) {
    timeText->SetText(std::to_string(timeTextNum));
    co_await Seconds(1);
    if (!isLooking_) co_return;
  }
  OnPlayClick();
}

void Game29Node::SyncTime(int time) {
  HOTFIX(time);
  // With a gameTime of 60 and 10 seconds played, a time of 55 adds 5 seconds to the look, and one
  // of 45 takes 5 away.
  timeTextNum +=
      time + static_cast<int>(Model().playTime) - Model().gameConfig->commonConfig.gameTime;
}

void Game29Node::OnPlayClick() {
  HOTFIX();
  if (!isLooking_ || !IsOpen()) return;
  isLooking_ = false;
  // The cap holds even if SyncTime has lengthened the look or the last wait overran.
  Record().set_memory_time(std::min(static_cast<float>(Clock::Time() - startTime_),
                                    static_cast<float>(Row().MaxRememberTime)));
  SetOpen(false);
  (void)Start(ChangeSence());
}

Routine Game29Node::ChangeSence() {
  HOTFIX_ROUTINE();
  // Nobody can do anything meanwhile, and nothing is left to be remembered.
  if (currentGamePage) {
    currentGamePage->SetClock(false);
    SetTask("");
  }
  for (const auto& thing : shown_) Tween::Opacity(*thing, 0, 0.3f);
  look->SetActive(false);
  co_await Seconds(1.25);
  tray->Fill(models_, &Game29Node::Aim, &Game29Node::Drop);
  // Until here index comes from Deal, so it is a niche or kTray; kStore is first set by Refresh.
  for (Game29Item* item : Items())
    if (item->model.index != kTray) places_.Put(*item, item->model.index);
  Tween::Opacity(*discardPos, 1, 0.2f);
  co_await Seconds(0.25);  // until those stand in their niches, still unseen
  tray->Come();
  PlayTempSound("GameMove");
  SetTask(task);
  co_await Seconds(0.25);
  if (currentGamePage) currentGamePage->SetClock(true);
  SetOpen(true);
  Refresh();
}

// ---- Putting back

bool Game29Node::IsOverStore(const Game29Item& item) const {
  // Only the height counts: an exhibit beside the store at the same level is over it, too.
  const Rect store = discardPos->WorldRect();
  const float y = item.Host().WorldPosition().y;
  return y > store.y && y < store.Top();
}

float Game29Node::StoreStep(size_t count) const {
  // With a width of 1000, four exhibits stand 190 apart, as 240 would be too wide, and eight stand
  // 120 apart. A count of 0 would divide by zero, so callers pass at least 1.
  return std::min(190.f, (discardPos->Width() - 40) / static_cast<float>(count));
}

Vec2 Game29Node::StoreAt(size_t index, size_t count) const {
  constexpr float kLow = 18;  // exhibits hang so far below their middle, to stand in niches
  // Of three, index 0 gives -1, index 1 gives 0 and index 2 gives 1, so the row is centred.
  const float fromMiddle = static_cast<float>(index) - static_cast<float>(count - 1) / 2;
  return discardPos->ToWorld(discardPos->LocalRect().Center() +
                             Vec2{fromMiddle * StoreStep(count), kLow});
}

// Nothing covers anything else there.
void Game29Node::ArrangeStore() {
  constexpr float kWidest = 230;
  for (size_t i = 0; i < store_.size(); ++i) {
    tray->Place(*store_[i], StoreAt(i, store_.size()));
    store_[i]->Resize(StoreStep(store_.size()) / kWidest);
  }
}

std::optional<Vec2> Game29Node::Aim(Game29Item& item) {
  btnOk->Host().SetActive(false);
  const std::optional<Vec2> niche = places_.Aim(item);
  // The spot is the one after the last in store_, in a row widened by one. A held exhibit may
  // still be counted in store_; Drop takes it out and has the row arranged anew.
  return IsOverStore(item) ? StoreAt(store_.size(), store_.size() + 1) : niche;
}

void Game29Node::Drop(Game29Item& item, bool isPlaced) {
  HOTFIX(item, isPlaced);
  PlayTempSound("GameClick");
  const auto was = std::find_if(store_.begin(), store_.end(),
                                [&](const auto& one) { return one.Get() == &item; });
  const bool wasInStore = was != store_.end();
  if (wasInStore) store_.erase(was);
  // The drop can push another exhibit out of its niche. Only by noting beforehand who rested
  // outside can the loop below tell that one from those that lay on the tray all along.
  std::vector<Game29Item*> resting;
  for (Game29Item* other : Items())
    if (!other->IsPlaced()) resting.push_back(other);
  places_.Drop(item, isPlaced);
  if (isPlaced && places_.IndexOf(item) < 0) store_.push_back(&item);
  // Whoever it has driven out of a niche takes its place in the store.
  for (Game29Item* other : Items())
    if (wasInStore && !other->IsPlaced() && other != &item &&
        std::find(resting.begin(), resting.end(), other) == resting.end())
      store_.push_back(other);
  if (wasInStore || (isPlaced && places_.IndexOf(item) < 0)) ArrangeStore();
  Refresh();
}

void Game29Node::Refresh() {
  discardText->SetActive(store_.empty());
  bool isDone = !tray->IsHolding();
  for (Game29Item* item : Items()) {
    const int niche = places_.IndexOf(*item);
    const bool isStored = std::any_of(store_.begin(), store_.end(),
                                      [&](const auto& one) { return one.Get() == item; });
    // An exhibit in neither a niche nor the store counts as lying on the tray, and one of those is
    // enough to keep the button hidden.
    item->model.index = niche >= 0 ? niche : isStored ? kStore : kTray;
    isDone = isDone && item->model.index != kTray;
  }
  if (isDone && !btnOk->Host().IsActive())
    Tween::Scale(btnOk->Host(), 1, 0.2f).From(0.8f).With(Ease::OutBack);
  btnOk->Host().SetActive(isDone);
}

// ---- The check

void Game29Node::OnOkClick() {
  HOTFIX();
  if (!IsOpen() || isLooking_ || tray->IsHolding()) return;
  isChecked_ = true;
  int rights = 0;
  for (Game29Item* item : Items()) {
    // An exhibit that was never shown is right only in the store, where index and Home() are both
    // kStore.
    const bool isRight = item->model.index == item->model.Home();
    rights += isRight;
    item->ChooseResult(isRight);
    // kStore lies above kNiches, so stored exhibits get their mark but have no niche to light or
    // darken.
    if (item->model.index >= kNiches) continue;
    const auto niche = static_cast<size_t>(item->model.index);
    if (isRight && inventoryPos[niche]->light) inventoryPos[niche]->light->SetActive(true);
    dark[niche]->SetActive(!isRight);
  }
  Record().set_right_count(static_cast<float>(rights));
  btnOk->Host().SetActive(false);
  const bool isRight = rights == static_cast<int>(models_.size());
  PlayTempSound(isRight ? "GameRight" : "GameWrong");
  if (isRight)
    RightAction();
  else
    WrongAction();
}

// What stood wrong goes where it belongs, for all to see. No cross stays on what is right by then.
bool Game29Node::ShowHomes() {
  store_.clear();
  bool isWrong = false;
  for (Game29Item* item : Items()) {
    const int home = item->model.Home();
    isWrong = isWrong || item->model.index != home;
    item->wrong->SetActive(false);
    if (home == kStore) {
      store_.push_back(item);
    } else if (item->model.index != home) {
      tray->Place(*item, places_.PlaceAt(home).Host().WorldRect().Center());
      // It may come from the store, where ArrangeStore has shrunk it.
      item->Resize(1);
    }
  }
  for (const auto& shade : dark) shade->SetActive(false);
  discardText->SetActive(store_.empty());
  ArrangeStore();
  return isWrong;
}

Routine Game29Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    PlayTempSound("GameEnter");
    Tween::Opacity(*look, 1, 0.2f).From(0.f);
    co_await GameOf::PlaySceneAnimation(isEnter, isSuccess);
    co_return;
  }
  // While the look still lasts, the tray hasn't been filled for this round, so there is nothing to
  // send home.
  if (!isLooking_) {
    if (isChecked_) co_await Seconds(0.9);
    tray->Release();
    if (ShowHomes()) co_await SolutionSeen();
  }
  co_await EndSeen();
  // The cabinet stays and is cleared.
  constexpr float kCleared = 0.15f;
  tray->Leave();
  co_await Tween::Opacity(*discardPos, 0, kCleared);
}

// ---- How it is done

Gesture Game29Node::Answer(bool right) {
  if (!IsOpen()) return Gesture::Wait(*this, [this] { return IsOpen(); });
  if (isLooking_) return {*btnPlay, 1.3f * static_cast<float>(Row().UsingCount)};
  constexpr float kThinking = 2;
  const auto to = [this](Game29Item& item, int place, float thinking) {
    SceneObject& aim =
        place == kStore ? *discardPos : inventoryPos[static_cast<size_t>(place)]->Host();
    return Gesture::Stroke({item.icon->Host(), aim}, thinking, 0.35f);
  };
  const std::vector<Game29Item*> items = Items();
  if (!right) {  // into a niche where it doesn't belong
    const int home = items.front()->model.Home();
    // Home 3 gives niche 4, home 8 gives 0, and kStore, 80, gives 81 % 9 = 0, so the result is a
    // niche and never the home.
    return to(*items.front(), (home + 1) % kNiches, kThinking);
  }
  // What was never there is the easiest.
  for (const bool isNew : {true, false})
    for (Game29Item* item : items)
      if (const int home = item->model.Home();
          item->model.index != home && isNew == (home == kStore))
        return to(*item, home, kThinking);
  return {*btnOk, 0.3f};
}

}  // namespace game29
