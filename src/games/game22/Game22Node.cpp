/*
 * Leads through a round of tickets: they are memorised together, then the gaps of one after the
 * other are filled in. scene_ steers it, going from Remember to Ask with OnClickPlay, to Judged
 * with CheckResult and back to Ask for the next ticket; LoadRoundScene and PlaySceneAnimation
 * choose by it what to do, and RoundOver sets it back to Remember. Within a ticket, question_
 * walks through questions_, and a choice is written into the ticket, where CheckResult reads it.
 */
#include "games/game22/Game22Node.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "game/kit/GamePage.h"
#include "game/kit/GameResult.h"

namespace game22 {

EXPOSE(Game22Node, testList, ticket, operation, sky, timeGroup, siteGroup, btnPlay, btnOK,
       OnClickPlay, OnClickOk)

namespace {

constexpr float kTicketHeight = 350, kBelow = 1700;
constexpr Vec2 kGone{1300, 100};  // tickets leave beside the clock
constexpr double kSeen = 2;       // seconds for which a judged ticket can be read

}  // namespace

void Game22Node::InitGameDataAndPnl() {
  HOTFIX();
  for (const JsonData& row : GetJsonData("Game22DataConfig")) {
    // Rows are appended, so a second call would double the data.
    Game22MapDataModel& list = data_.emplace_back();
    Columns(row)("TpyeId", list.TpyeId)("SubTypeId", list.SubTypeId)("DataId", list.DataId)(
        "DataArray", list.DataArray);
    // Places have names in each language; times and marks stand as they are.
    for (std::string& word : list.DataArray)
      if (list.SubTypeId == 1) word = GetLanguage(word);
  }
  // Leave moves the bird off, and ShowTicket needs this place to put it back.
  nest_ = ticket->bird->Host().Position();
  btnPlay->onTap = [this](GamePiece&) { OnClickPlay(); };
  btnOK->onTap = [this](GamePiece&) { OnClickOk(); };
  // The choice goes into the ticket at once and can be replaced until OK is tapped.
  for (ChoiceRow* group : {&*timeGroup, &*siteGroup})
    group->onChoose = [this, group](int index) {
      PlayTempSound("Flop");
      ticket->Fill(Question(), group->At(index).label->GetText());
      SetSure(true);
    };
}

// ---- A round

void Game22Node::LoadRoundScene() {
  HOTFIX();
  if (scene_ == Scene::Judged) return ShowTicket();  // the next one of the same round
  journeys_ = MakeJourneys(Row(), data_, Chance());
  scene_ = Scene::Remember;
  ticketNum_ = 0;
  for (const auto& [group, words] :
       {std::pair{&*siteGroup, &journeys_.sites}, {&*timeGroup, &journeys_.times}}) {
    // Four words stand two by two, other counts in rows of three.
    group->columns = words->size() == 4 ? 2 : 3;
    group->Offer(*words);
  }
  testList->Host().DestroyChildren();
  const auto count = static_cast<float>(journeys_.tickets.size());
  // Centres the column on 0: three tickets stand at 350, 0 and -350, two at 175 and -175.
  float place = (count - 1) / 2 * kTicketHeight;
  for (const Game22Ticket& made : journeys_.tickets) {
    auto& item = *Make("Game22Item", &testList->Host()).Get<Game22Item>();
    item.Show(made, Row().TpyeId, true);
    item.Host().SetPosition({0, place});
    place -= kTicketHeight;
  }
  testList->Host().SetPosition({});
  testList->Host().SetOpacity(0);
  sky->SetOpacity(0);
  ticket->Host().SetActive(false);
  operation->SetActive(false);
  btnPlay->Host().SetActive(true);
  btnPlay->Host().SetOpacity(0);
  btnPlay->label->SetTextId("game22.play");
  SetTask(task);
}

Routine Game22Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter && scene_ == Scene::Remember) {
    PlayTempSound("GameEnter");
    // Beside several tickets there is no room for it.
    Tween::Opacity(*sky, journeys_.tickets.size() == 1 ? 1 : 0, 0.3f);
    Tween::Opacity(btnPlay->Host(), 1, 0.2f).Delay(0.2f);
    testList->Host().SetOpacity(1);
    float delay = 0;
    Tween last;
    for (SceneObject* item : testList->Host().Children()) {
      Tween::Opacity(*item, 1, 0.15f).From(0.f).Delay(delay);
      last = Tween::Scale(*item, 1, 0.2f).From(0.8f).With(Ease::OutBack).Delay(delay);
      delay += 0.1f;
    }
    // The last ticket has the longest delay, so the others are done by then: with three, after 0.2
    // + 0.2 seconds.
    co_await last;
  } else if (isEnter) {
    SceneObject& host = ticket->Host();
    Tween::Opacity(*operation, 1, 0.15f).From(0.f).Delay(0.15f);
    co_await Tween::Position(host, {}, 0.3f).From(Vec2{0, -kBelow}).With(Ease::OutCubic);
  } else if (scene_ != Scene::Remember) {
    if (scene_ == Scene::Ask) {  // the time was over before all was said
      CountTime();
      ticket->Ask(-1);
      for (const int field : questions_)
        ticket->Correct(field, Asked().TextList[static_cast<size_t>(field)]);
      co_await SolutionSeen();
    }
    // A judged ticket stays for at least 1.5 seconds, counted from judgedAt_, so time already
    // spent is taken off.
    co_await Until([this] { return Clock::Time() >= judgedAt_ + kSeen - 0.5; });
    co_await EndSeen();
    co_await Leave();
  } else {
    CountTime();
    co_await EndSeen();
    Tween::Opacity(*sky, 0, 0.2f);
    Tween::Opacity(btnPlay->Host(), 0, 0.15f);
    co_await Tween::Opacity(testList->Host(), 0, 0.2f);
  }
}

void Game22Node::RoundStart() {
  HOTFIX();
  startTime_ = Clock::RealTime();  // as in the play's time, being away counts
  (void)Start(Remind());
}

// Who looks too long has no time left to answer.
Routine Game22Node::Remind() {
  const int gameTime = gameModel->gameConfig->commonConfig.gameTime;
  if (gameTime <= 0) co_return;
  // With 60 seconds to play, the first reminder comes after 30 and then one every 13, as long as
  // the scene lasts.
  co_await RealSeconds(gameTime * 0.5);
  while (scene_ == Scene::Remember) {
    btnPlay->label->SetTextId("game22.hurry");
    co_await RealSeconds(3);
    btnPlay->label->SetTextId("game22.play");
    co_await RealSeconds(10);
  }
}

void Game22Node::RoundOver() {
  HOTFIX();
  // Without this, the next LoadRoundScene would take Judged for a further ticket of the old round.
  scene_ = Scene::Remember;
  SingleGameBase::RoundOver();
}

// Up to the first question it is that of memorising.
void Game22Node::CountTime() {
  wire::Game22DepthData& record = Record();
  const auto time = static_cast<float>(Clock::RealTime() - startTime_);
  // Both values are set, not added: with play tapped at 12 seconds and tickets judged at 20 and
  // 35, the memory time is 12 and the answer time first 8, then 23. The memory time must therefore
  // be taken before scene_ leaves Remember.
  if (scene_ != Scene::Remember)
    record.set_answer_time(time - record.memory_time());
  else
    record.set_memory_time(time);
}

// ---- The questions

const Game22Ticket& Game22Node::Asked() const {
  return journeys_.tickets.at(static_cast<size_t>(journeys_.order.at(ticketNum_)));
}

void Game22Node::OnClickPlay() {
  HOTFIX();
  if (scene_ != Scene::Remember) return;
  CountTime();
  PlayTempSound("Click");
  Tween::Position(testList->Host(), kGone, 0.3f).With(Ease::InQuad);
  Tween::Opacity(*sky, 0, 0.2f);
  btnPlay->Host().SetActive(false);
  // Sets Ask, so the animation started next brings in the ticket instead of the list, and a second
  // tap is turned away above.
  ShowTicket();
  (void)Start(PlaySceneAnimation(true, true));
}

void Game22Node::ShowTicket() {
  questions_.clear();
  for (int field = kFrom; field < kFields; ++field)
    if (!Asked().IsShows[static_cast<size_t>(field)]) questions_.push_back(field);
  question_ = 0;
  scene_ = Scene::Ask;
  isRight_ = false;
  ticket->Host().SetActive(true);
  // Undoes what Leave did to the ticket and its bird.
  ticket->Host().SetPosition({});
  ticket->bird->Host().SetPosition(nest_);
  ticket->bird->Host().SetOpacity(1);
  ticket->Show(Asked(), Row().TpyeId, false);
  operation->SetActive(true);
  AskNow();
}

void Game22Node::AskNow() {
  ticket->Ask(Question());
  siteGroup->Host().SetActive(&Group() == &*siteGroup);
  timeGroup->Host().SetActive(&Group() == &*timeGroup);
  Group().Choose(-1);
  SetSure(false);
  btnOK->label->SetTextId(question_ + 1 < questions_.size() ? "700100970" : "700100930");
  // Type 2 and field 1 give "game22.ask21".
  SetTask("game22.ask" + std::to_string(Row().TpyeId) + std::to_string(Question()));
}

void Game22Node::SetSure(bool isSure) {
  isSure_ = isSure;
  btnOK->SetPale(!isSure);
}

void Game22Node::OnClickOk() {
  HOTFIX();
  if (!isSure_) return;
  PlayTempSound("Click");
  // Of two questions, the first tap finds 1 < 2 and asks on, the second finds 2 < 2 false and
  // judges.
  if (++question_ < questions_.size()) {
    AskNow();
    SceneObject& words = Group().Host();
    Tween::Offset(words, {0, words.Offset().y}, 0.25f)
        .From(Vec2{Host().Width(), words.Offset().y})
        .With(Ease::OutCubic);
  } else {
    ticket->Ask(-1);
    CheckResult();
  }
}

void Game22Node::CheckResult() {
  isRight_ = true;
  const Game22Ticket& asked = Asked();
  for (const int field : questions_) {
    const std::string& word = asked.TextList[static_cast<size_t>(field)];
    isRight_ = isRight_ && ticket->Word(field) == word;
    // Comes after Word, as it overwrites a wrong choice; a right one it leaves alone.
    ticket->Correct(field, word);
  }
  judgedAt_ = Clock::Time();
  wire::Game22DepthData& record = Record();
  record.set_question_count(record.question_count() + 1);
  CountTime();
  scene_ = Scene::Judged;
  // Asked() now means the next ticket, while the reference above still means the judged one.
  ++ticketNum_;
  // question_ is past the end now, so another tap on OK has to be refused.
  SetSure(false);
  if (isRight_)
    Right(*ticket);
  else
    Wrong(*ticket);
  if (ticketNum_ < journeys_.tickets.size()) NextQuestion();
}

// Only after a right answer the bird takes its ticket along.
Routine Game22Node::Leave() {
  SceneObject& bird = ticket->bird->Host();
  PlayTempSound("Click");
  if (isRight_) {
    Tween::Position(bird, bird.Position() + Vec2{60, 60}, 0.15f).With(Ease::OutQuad);
    co_await Seconds(0.12);
  } else {
    Tween::Angles(bird, {0, 0, 10}, 0.08f).From(Vec3{0, 0, -10}).PingPong(2);
    co_await Seconds(0.3);
    Tween::Angles(bird, {}, 0.05f);
    // Runs against the ticket's own move below, with the same length, time and ease: inside the
    // ticket, the two cancel out, and the bird fades where it is while the ticket goes.
    Tween::Position(bird, bird.Position() - kGone, 0.35f).With(Ease::InQuad);
    Tween::Opacity(bird, 0, 0.3f);
  }
  Tween::Opacity(*operation, 0, 0.15f);
  co_await Tween::Position(ticket->Host(), kGone, 0.35f).With(Ease::InQuad);
}

Gesture Game22Node::Answer(bool right) {
  constexpr float kRemember = 2, kWord = 2;
  if (scene_ == Scene::Remember)
    return {*btnPlay, kRemember * 4 * static_cast<float>(journeys_.tickets.size())};
  if (scene_ == Scene::Judged) return Gesture::Wait(*this, [this] { return IsOpen(); });
  const std::string& word = Asked().TextList[static_cast<size_t>(Question())];
  // A right word is chosen in one call and confirmed in the next, which finds it here. A wrong one
  // takes OK along in the same gesture, as this test would not accept it.
  if (right && isSure_ && ticket->Word(Question()) == word) return {*btnOK, 0.3f};
  const ChoiceRow& group = Group();
  for (int i = 0; i < group.Count(); ++i) {
    if ((group.At(i).label->GetText() == word) != right) continue;
    Gesture choose = Gesture::Tap(group.At(i), kWord);
    return right ? choose : choose.With(Gesture::Tap(*btnOK));
  }
  throw std::runtime_error("the word can't be chosen");
}

}  // namespace game22
