/*
 * Lets the finger slide a window of kLength notes over a page and pick the places where the tune
 * stands. The strokes move window_ through Select; lifting the finger calls Choose, which asks the
 * page for a verdict, marks the spot and plays the notes. A window is named by the index of its
 * first note on the page, and its stave and column follow from that. When no tune is left, the
 * next question comes.
 */
#include "games/game32/Game32Node.h"

#include <array>
#include <cmath>

#include "engine/motion/Tween.h"
#include "game/kit/GameResult.h"

namespace game32 {

EXPOSE(Game32Node, board, strokes, staves, marks, tune, targetNumText, key, Choose)

using Choice = Game32Page::Choice;

void Game32Node::OnStart() {
  strokes->onBegin = [this](int cell) {
    Select(page_.WindowAt(cell));
    return true;
  };
  strokes->onEnter = [this](int cell) { Select(page_.WindowAt(cell)); };
  // Choose reads window_, which onEnd clears, so the lift has to come first.
  strokes->onLift = [this] { Choose(); };
  strokes->onEnd = [this] { Select(-1); };
}

void Game32Node::LoadRoundScene() {
  HOTFIX();
  const GameMapModel& map = board->SetMap(Row().mapId);
  page_ = {Row(), map.mapRow, map.mapColumn, Chance()};
  // The old window must not outlive its staves: the next Select would look for its stave among the
  // new ones.
  window_ = -1;
  board->Fill<Game32Item>(page_.Notes());

  staves->DestroyChildren();
  staves_.clear();
  for (int row = 0; row < map.mapRow; ++row) {
    SceneObject& stave = Make("Game32Stave", &*staves);
    stave.SetWidth(Game32Stave::kNote * static_cast<float>(map.mapColumn));
    stave.SetPosition({0, board->PlaceOf(row * map.mapColumn).y});
    stave.SetScale(board->CellScale());
    staves_.push_back(stave.Get<Game32Stave>());
  }
  marks->DestroyChildren();
  marks->SetLast();
  for (size_t i = 0; i < tune.size(); ++i) Game32Item::Draw(*tune[i], page_.Tune()[i], *this);
  ShowLeft();
  Record().set_total_count(Record().total_count() + map.mapRow * map.mapColumn);
}

void Game32Node::ShowLeft() { targetNumText->SetText("×" + std::to_string(page_.Left())); }

// With 9 columns, window 20 lies on stave 2, at column 2. An index beyond the staves throws.
Game32Stave& Game32Node::StaveOf(int window) const {
  return *staves_.at(static_cast<size_t>(window / board->Columns()));
}

SceneObject& Game32Node::SpotOf(int window) {
  const Game32Stave& stave = StaveOf(window);
  SceneObject& spot = Make("Game32Spot", &*marks);
  // MiddleOf counts in the stave's own units, so it is scaled like the stave before it is added.
  spot.SetPosition(stave.Host().Position() +
                   stave.MiddleOf(window % board->Columns()) * board->CellScale());
  spot.SetScale(board->CellScale());
  return spot;
}

// ---- The finger

void Game32Node::Select(int window) {
  // The strokes may report the same window again; its note sounds only on arrival.
  if (window == window_) return;
  // Within one stave the window just moves, so it is hidden only when the finger changes staves or
  // leaves.
  if (window_ >= 0 && (window < 0 || &StaveOf(window) != &StaveOf(window_)))
    StaveOf(window_).SetWindow(-1);
  window_ = window;
  if (window < 0) return;
  StaveOf(window).SetWindow(window % board->Columns());
  Play(page_.Notes()[static_cast<size_t>(window) + 1]);
}

void Game32Node::Choose() {
  HOTFIX();
  const int window = window_;
  const Choice choice = window < 0 ? Choice::None : page_.Choose(window, Clock::Time());
  if (choice == Choice::None) return;
  const bool isRight = choice == Choice::Right;
  Game32Stave& stave = StaveOf(window);
  const int column = window % board->Columns();
  stave.Fill(column, isRight);
  const auto first = page_.Notes().begin() + window;
  (void)Start(PlayTune({first, first + kLength}, isRight));

  SceneObject& spot = SpotOf(window);
  if (!isRight) return Wrong(*spot.Get<Image>());
  const auto items = board->All<Game32Item>();
  // The notes found are tinted on the page itself, besides the spot above them.
  for (int i = 0; i < kLength; ++i) items[static_cast<size_t>(window + i)].SetFound();
  ShowLeft();
  Record().set_right_count(Record().right_count() + 1);
  Right(*spot.Get<Image>());
  if (page_.Left() == 0) NextQuestion();
}

void Game32Node::TimeUp() {
  HOTFIX();
  if (!IsOpen()) return;
  const double now = Clock::Time();
  for (int window; (window = page_.Find(Choice::Right, now)) >= 0;) {
    // Choosing takes the window off the page's list; without it Find would return the same one for
    // ever. Nothing is recorded, so these don't count as found.
    page_.Choose(window, now);
    StaveOf(window).Fill(window % board->Columns(), true);
    PointOutMissed(*SpotOf(window).Get<Image>());
  }
}

Gesture Game32Node::Answer(bool right) {
  const Choice choice = right ? Choice::Right : Choice::Wrong;
  const int window = page_.Find(choice, Clock::Time());
  // There may be nothing to pick at this moment, so the gesture waits until there is or the game
  // closes.
  if (window < 0)
    return Gesture::Wait(
        *this, [this, choice] { return !IsOpen() || page_.Find(choice, Clock::Time()) >= 0; });
  const auto middle = [this](int first) {
    const Vec2 place = board->PlaceOf(first + kLength / 2);
    return Gesture::Place(*board, place - board->Host().LocalRect().Center());
  };
  // A longer page takes longer to search: 36 notes give about 2.5 seconds.
  const float thinking = 0.07f * static_cast<float>(page_.Notes().size());
  if (currentGamePage || !right) return Gesture::Tap(middle(window), thinking);
  // Who learns sees how the window slides onto the tune.
  return Gesture::Stroke({middle(Beside(window)), middle(window)}, thinking, 0.5f);
}

// The neighbour to the right, or to the left where the window already touches the end of its row.
// A row must be longer than kLength, or the left one would lie in the row above.
int Game32Node::Beside(int window) const {
  const bool isLast = window % board->Columns() + kLength == board->Columns();
  return isLast ? window - 1 : window + 1;
}

// Shows the window without a finger, through the same Select, so its note sounds as well.
void Game32Node::ShowWindow(Slide slide) {
  const int window = page_.Find(Choice::Right, Clock::Time());
  if (slide == Slide::Gone || window < 0) return Select(-1);
  Select(slide == Slide::Beside ? Beside(window) : window);
}

// ---- The piano

void Game32Node::Play(int note, float pitch) {
  // White keys only, as steps of twelve to the octave.
  constexpr std::array kScale{0, 2, 4, 5, 7, 9, 11, 12, 14, 16, 17, 19};
  // Only notes 0 to 11 have a step. Note 7 is 12 steps up, which doubles the pitch.
  const auto step = static_cast<float>(kScale[static_cast<size_t>(note)]);
  PlayTempSound("Piano", pitch * std::pow(2.f, step / 12));
  // Spreads the twelve keys evenly about the middle, from -495 for note 0 to 495 for note 11.
  key->Host().SetPosition({(static_cast<float>(note) - 5.5f) * 90, key->Host().Position().y});
  Tween::Opacity(key->Host(), 0, 0.25f).From(1.f);
}

// Takes its own copy of the notes, as the page may be replaced while the tune is still playing.
Routine Game32Node::PlayTune(std::vector<int> notes, bool isRight) {
  for (const int note : notes) {
    Play(note, isRight ? 1 : 0.47f);  // an octave lower, and flat
    co_await Seconds(0.11);
  }
}

}  // namespace game32
