/*
 * Runs a round of painting a drawing from memory. LoadRoundScene deals the colours out into
 * answer_ and hides the drawing; RoundStart then starts Remember, which shows it, lets the colours
 * fade and opens the round. From there on the board's onPaint refreshes the buttons and the
 * crosses, until Finish judges the board against answer_. A wrong answer is kept in handedIn_,
 * from which ShowWrongs derives the crosses, so an empty handedIn_ means that nothing is marked.
 */
#include "games/game37/Game37Node.h"

#include "engine/motion/Tween.h"
#include "game/kit/Shake.h"
#include "game/kit/TallScreen.h"

namespace game37 {

EXPOSE(Game37Node, board, palette, things, tools, backBtn, recdBtn, clearBtn, finishBtn, Finish)

namespace {
constexpr float kComing = 0.15f;
constexpr float kFade = 0.5f;  // in which the drawing loses its colours
constexpr float kCross = 40;   // from its middle to its edge, and a little more
}  // namespace

void Game37Node::OnStart() {
  // Where there is room they don't lie on the screen's edge.
  things->SetOffset({0, TallScreen::ShiftOf(Host()) / 2});
  board->palette = palette.Get();
  board->onPaint = [this] {
    RefreshTools();
    ShowWrongs();
    if (board->IsFinished()) GiveHint();
  };
  const auto bind = [](GamePiece& button, auto run) {
    button.onTap = [run](GamePiece&) { run(); };
  };
  bind(*backBtn, [this] { board->Undo(); });
  bind(*recdBtn, [this] { board->Redo(); });
  bind(*clearBtn, [this] { board->Clear(); });
  bind(*finishBtn, [this] { Finish(); });
}

// ---- A round

void Game37Node::LoadRoundScene() {
  HOTFIX();
  const Game37Model& drawing = board->Show("Game37MapDateConfig", Row().DataId);
  // ShareColors returns one colour per entry of ItemColors and answer_ is read by piece number, so
  // there must be at least as many colours as sprites.
  if (drawing.ItemColors.size() < drawing.SpritId.size())
    throw std::runtime_error("a piece has no colour");
  answer_ = ShareColors(drawing.ItemColors, Chance());
  board->Tint(answer_, 0);
  palette->Offer(
      MixPalette(drawing.ItemColors, drawing.MoreColors, Row().SurplusColorCount, Chance()));
  Record().set_total(board->Count());
  Record().set_memory_time(Row().DisplayTime);
  board->pieces->SetOpacity(0);  // nobody learns it before play begins
  tools->SetOpacity(0);
  palette->Host().SetOpacity(0);
  // ShowWrongs reads handedIn_ by the piece numbers of the current board, so an answer to an
  // earlier drawing must not survive into this one.
  handedIn_.clear();
  RefreshTools();
  SetTask("game37.remember");
}

void Game37Node::RoundStart() {
  HOTFIX();
  // Stays closed until the end of Remember, so Finish returns at once while the colours can still
  // be seen.
  SetOpen(false);
  (void)Start(Remember());
}

Routine Game37Node::Remember() {
  Tween::Opacity(*board->pieces, 1, kComing);
  // The fade is part of the display time: with 3 seconds the wait is 2.5 and the fade takes the
  // last 0.5. Fault reports rows below 1 second, which keeps this wait at 0.5 or more.
  co_await Seconds(Row().DisplayTime - kFade);
  board->Tint(board->Colors(), kFade);
  PlayTempSound("Flop");
  ShowTools(true);
  co_await Seconds(kFade);
  SetTask(task);
  SetOpen(true);
}

Routine Game37Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    // Who learns is told about it first.
    if (!currentGamePage) board->pieces->SetOpacity(1);
  } else {
    ShowTools(false);
    // Cleared before the call, because ShowWrongs first destroys the old crosses and then stops at
    // an empty answer.
    handedIn_.clear();
    ShowWrongs();
    board->view->Reset();
    if (isSuccess) {
      co_await Cheer();
    } else if (WasOpen()) {
      // What it looked like.
      board->Tint(answer_, 0.3f);
      co_await SolutionSeen();
    }
    // The frame waits for the next drawing.
    co_await EndSeen();
    co_await Tween::Opacity(*board->pieces, 0, 0.12f);
    co_return;
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

void Game37Node::ShowTools(bool isShown) {
  const float seconds = isShown ? 0.25f : 0.12f;
  for (SceneObject* part : {&palette->Host(), tools.Get()})
    Tween::Opacity(*part, isShown ? 1 : 0, seconds);
}

void Game37Node::RefreshTools() {
  const bool isFinished = board->IsFinished();
  const auto set = [](GamePiece& button, bool isOn) {
    button.Host().SetTakesTouches(isOn);
    button.SetPale(!isOn);
  };
  set(*backBtn, board->CanUndo());
  set(*recdBtn, board->CanRedo());
  set(*clearBtn, !board->IsBlank());
  set(*finishBtn, isFinished);
  finishBtn->Host().SetTakesTouches(true);  // it tells what is missing
}

// ---- The answer

void Game37Node::Finish() {
  HOTFIX();
  if (!IsOpen()) return;
  if (!board->IsFinished()) return board->ShowBlank();
  // Who taps twice has handed in once.
  constexpr double kTwice = 0.6;
  // Unchanged colours 0.4 s after a wrong verdict are dropped, while 0.7 s after it they count as
  // another report. Changed colours are judged at once.
  if (handedIn_ == board->Colors() && Clock::Time() < judgedAt_ + kTwice) return;
  const Judgement found = Judge(board->Colors(), answer_);
  wire::Game37DepthData& record = Record();
  record.set_last_right_count(found.rightPieces);
  record.set_right_color_count(found.rightColors);
  // Adds up over all reports of the round, unlike the last count: 3 right and then 5 right leave 5
  // as the last count, 8 as the total and 2 reports.
  record.set_total_right_count(record.total_right_count() + found.rightPieces);
  record.set_report_count(record.report_count() + 1);
  if (found.rightPieces == board->Count()) {
    Right(*board);
    return;
  }
  PlayTempSound("GameWrong");
  handedIn_ = board->Colors();
  judgedAt_ = Clock::Time();
  board->view->Reset();
  ShowWrongs(true);
  WrongAction();
}

// Where it is wrong, but not what would be right.
void Game37Node::ShowWrongs(bool isNew) {
  for (const auto& cross : crosses_)
    if (cross) cross->Destroy();
  crosses_.clear();
  if (handedIn_.empty()) return;
  for (int i = 0; i < board->Count(); ++i) {
    const auto at = static_cast<size_t>(i);
    // A cross needs a piece that was handed in wrong and still has that colour. If red is right
    // and blue was handed in, painting it green removes the cross, and blue brings it back.
    if (handedIn_[at] == answer_[at] || board->Colors()[at] != handedIn_[at]) continue;
    SceneObject& cross = Make("Game37Cross", &*board->pieces);
    cross.SetWorldPosition(board->PlaceOf(i, kCross).Now());
    crosses_.emplace_back(&cross);
    // Repainting rebuilds the crosses too; without this check every stroke would make the
    // remaining ones pop up and shake again.
    if (!isNew) continue;
    Tween::Scale(cross, 1, 0.15f).From(0.4f).With(Ease::OutBack);
    Shake(board->Piece(i).Host(), board->Picture().Pos[at], 14, 0.3f);
  }
}

// It blinks and nods.
Routine Game37Node::Cheer() {
  SceneObject& drawing = *board->pieces;
  if (SceneObject* eyes = board->Part("eyes"))
    Tween::Scale(*eyes, Vec2{1, 0.1f}, 0.07f)
        .Then(Tween::Scale(*eyes, 1, 0.07f))
        .Then(Tween::Scale(*eyes, Vec2{1, 0.1f}, 0.07f))
        .Then(Tween::Scale(*eyes, 1, 0.07f));
  Tween nod = Tween::Angles(drawing, {0, 0, 5}, 0.12f).With(Ease::OutQuad);
  for (const float angle : {-5.f, 3.f, 0.f})
    nod.Then(Tween::Angles(drawing, {0, 0, angle}, 0.14f).With(Ease::InOutQuad));
  Tween::Scale(drawing, 1.06f, 0.2f).With(Ease::OutQuad).Then(Tween::Scale(drawing, 1, 0.2f));
  // The tweens run side by side and none is awaited. The nod is the longest with 0.12 + 3 * 0.14 =
  // 0.54 s, so this wait covers them all.
  co_await Seconds(0.8);
}

// Pot and piece in turn, then "done". A slip is one wrong piece, after which all goes on as if it
// were right; who doesn't slip any more mends it first.
Gesture Game37Node::Answer(bool right) {
  constexpr float kPot = 0.4f, kPiece = 0.6f, kDone = 1;
  if (!IsOpen()) return Gesture::Wait(*this, [this] { return IsOpen(); });
  const Colors& now = board->Colors();
  const engine::Color chosen = palette->ChosenColor();
  const auto piece = [this](size_t i) {
    return Gesture::Tap(board->PlaceOf(static_cast<int>(i)), kPiece);
  };
  bool hasSlipped = false;
  for (size_t i = 0; i < now.size(); ++i)
    hasSlipped |= now[i] != board->initColor && now[i] != answer_[i];
  // With a colour chosen, the slip goes to the last piece that needs another one. If there is no
  // such piece, or the chosen colour has alpha 0, another pot is tapped first.
  if (!right && !hasSlipped) {
    for (size_t i = now.size(); i-- > 0;)
      if (chosen.a > 0 && answer_[i] != chosen) return piece(i);
    return {palette->At(palette->Chosen() == 0 ? 1 : 0), kPot};
  }
  size_t next = now.size();
  // Pieces of the chosen colour go first, which saves trips to the pots. For red, blue, red with
  // red chosen, the taps are piece 0, piece 2, the blue pot, piece 1 and then the finish button.
  for (size_t i = 0; i < now.size(); ++i) {
    if (right ? now[i] == answer_[i] : now[i] != board->initColor) continue;
    if (answer_[i] == chosen) return piece(i);
    next = std::min(next, i);
  }
  if (next < now.size()) return {palette->PotOf(answer_[next]), kPot};
  return {*finishBtn, kDone};
}

}  // namespace game37
