/*
 * Runs the rounds of a picture puzzle: table data becomes a Game4Checker, and the board and the
 * numbers show what it holds. A stroke brings its cells through Enter to the checker, Refresh
 * redraws the seat and its two lines, and EndDrag lets ChangeGameDone see whether the round is
 * won. Sketch draws on a copy of the checker, which Seen prefers until EndSketch drops it.
 * LoadRoundScene must come first, since the rest finds seats and answers by the checker's cell and
 * line numbers.
 */
#include "games/game4/Game4Node.h"

#include <map>

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"
#include "game/kit/GameResult.h"

namespace game4 {

EXPOSE(Game4Node, board, strokes, ground, clues, bottom, answer, answerName)

namespace {

// The numbers take two cells on the left and above.
constexpr int kBand = 2;
constexpr float kRim = 33;

// Letters of the \"Colors\" column, with the dot for an empty seat. A letter outside the map
// throws.
engine::Color ColorOf(char letter) {
  static const std::map<char, const char*> kColors{
      {'R', "#F0453F"}, {'O', "#FF8A2B"}, {'Y', "#FFC22E"}, {'G', "#22A565"}, {'B', "#3F74F5"},
      {'C', "#16A5C4"}, {'P', "#8A55F3"}, {'K', "#23264A"}, {'N', "#97562F"}, {'W', "#FFFFFF"},
      {'S', "#8A94B4"}, {'F', "#FF86AE"}, {'T', "#F3C48F"}, {'.', "#BFE0FF"}};
  return ::ColorOf(kColors.at(letter));
}

}  // namespace

void Game4Node::OnStart() {
  strokes->onBegin = [this](int cell) {
    // The sketch goes first, so that the stroke starts from the board as it really is.
    EndSketch();
    tool_ = bottom->CurOptionState;
    Enter(cell);
    return true;
  };
  strokes->onEnter = [this](int cell) { Enter(cell); };
  strokes->onEnd = [this] { EndDrag(); };
}

// ---- A round

void Game4Node::LoadRoundScene() {
  HOTFIX();
  std::vector<std::string> picture;
  colors_.clear();
  for (const JsonData& row :
       GetJsonData("Game4MapDataConfig").FindRows(0, std::to_string(Row().PassID))) {
    std::string& cells = picture.emplace_back();
    // The width comes from the data: cells are read from index 1 up to the first that is neither 0
    // nor 1. Values 1, 0, 1 and then a blank give \"Y.Y\".
    for (size_t i = 1; i < row.Size() && (row[i].Text() == "0" || row[i].Text() == "1"); ++i)
      cells += row[i].Text() == "1" ? 'Y' : '.';
    const std::string& colors = row["Colors"].Text();
    colors_.push_back(colors.empty() ? cells : colors);  // all in yellow where there are none
  }
  // Built from the zeros and ones, not from the colours. It throws when no row was found or the
  // rows differ in length.
  checker_ = Game4Checker(picture);
  sketch_.reset();
  pressed_.clear();
  counted_.clear();

  const int rows = checker_.Rows(), columns = checker_.Columns();
  const SceneObject& table = *board->Host().Parent();
  // The cell size leaves room for the rim and the numbers: on a table of 766 by 900 a board of 5
  // by 5 gets (766 - 66) / 7 = 100.
  const float size = (std::min(table.Width(), table.Height()) - 2 * kRim) /
                     static_cast<float>(std::max(rows, columns) + kBand);
  // Of a single row nothing but its own numbers is needed.
  const bool hasColumns = rows > 1;
  // Half the band to the right and down, so that board and numbers are centred together; at size
  // 100 that is (100, -100).
  const Vec2 corner{size * kBand / 2, hasColumns ? -size * kBand / 2 : 0};
  board->Host().SetWidth(size * static_cast<float>(columns));
  board->Host().SetPosition(corner);
  board->Host().SetScale(1);
  board->SetColumns(columns);
  std::vector<int> cells;
  for (int cell = 0; cell < checker_.Cells(); ++cell) cells.push_back(cell);
  board->Fill<Game4Grid>(cells);

  clues->DestroyChildren();
  clues->SetOpacity(0);
  answers_.clear();
  for (int line = 0; line < checker_.Lines(); ++line) {
    const bool isRow = line < rows;
    Game4Answer* clue = Make("Game4Answer", &*clues).Get<Game4Answer>();
    answers_.push_back(clue);
    clue->Show(checker_.ClueOf(line), isRow);
    const Vec2 first = corner + board->PlaceOf(isRow ? line * columns : line - rows);
    // From the centre of the first cell to that of a clue two cells long: 150 at size 100, which
    // puts its near edge on the edge of the board.
    const float away = size * (kBand + 1) / 2;
    clue->Host().SetPosition(first + (isRow ? Vec2{-away, 0} : Vec2{0, away}));
    clue->Host().SetScale(size / Game4Answer::kCell);
    // Column clues of a single row are hidden but still made, because answers_ is indexed by the
    // checker's lines.
    clue->Host().SetActive(isRow || hasColumns);
  }
  if (hasColumns) {
    SceneObject& horn = Make("Game4Horn", &*clues);
    horn.SetPosition(corner + board->PlaceAt({-1.5f, -1.5f}));
    horn.SetScale(size / Game4Answer::kCell);
  }
  if (const int given = Row().GivenColumn)
    for (int row = 0; row < rows; ++row)
      checker_.SetState(row * columns + given - 1, GRIDSTATE::SELECT);
  // Needs the seats, answers_ and the given column in place. It plays no sound for lines that are
  // right from the start.
  RefreshAll();
  bottom->LoadRound();
  SetTask(Row().CrossFirst ? "game4.cross" : task);
  answer->SetScale(0);
  answerName->SetText(Row().AnswerName.empty() ? "" : GetLanguage(Row().AnswerName));
  answer->SetWidth(answerName->PreferredWidth() + 120);
}

// On leaving, a solved picture with a name is shown; otherwise mistakes are pointed out, unless
// the board is untouched. The base animation comes last either way.
Routine Game4Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    PlayTempSound("GameEnter");
    Tween::Opacity(*clues, 1, 0.3f);
    bottom->ShowOption(true);
  } else {
    bottom->ShowOption(false);
    if (isSuccess && checker_.IsSolved() && !Row().AnswerName.empty()) {
      co_await ShowPicture();
    } else if (!checker_.IsSolved() && !checker_.IsUntouched()) {
      PlayTempSound("GameWrong");
      const std::vector<int> mistakes = checker_.Mistakes();
      for (const int cell : mistakes) Marks().PointOutMistake(GridOf(cell).Host());
      co_await MistakesSeen(!mistakes.empty());
    }
    co_await EndSeen();
    Tween::Opacity(*clues, 0, CellBoard::kLeaving);
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

// The cards turn over in a wave from the upper right, and the stand says what they show.
Routine Game4Node::ShowPicture() {
  const int rows = checker_.Rows(), columns = checker_.Columns();
  const auto longest = static_cast<float>(std::max(rows, columns));
  Tween::Opacity(*clues, 0, 0.2f);
  // With the numbers gone the board grows into their band: 5 by 5 is scaled by 7 / 5 = 1.4 while
  // it moves to the centre.
  Tween::Scale(board->Host(), (longest + kBand) / longest, 1).With(Ease::InOutQuad);
  co_await Tween::Position(board->Host(), {}, 1).With(Ease::InOutQuad);
  constexpr float kApart = 0.1f;
  for (int cell = 0; cell < checker_.Cells(); ++cell) {
    const int row = cell / columns, column = cell % columns;
    const char letter = colors_.at(static_cast<size_t>(row)).at(static_cast<size_t>(column));
    // Steps from the upper right corner: 0 there, and on 5 by 5 it is 4 + 4 = 8 at the lower left,
    // which starts after 0.8 seconds.
    const auto diagonal = static_cast<float>(row + columns - 1 - column);
    Game4Grid& grid = GridOf(cell);
    (void)grid.Start(grid.Turn(ColorOf(letter), diagonal * kApart));
  }
  // The turns aren't awaited themselves; this covers the last delay and its turn of 0.26 seconds.
  co_await Seconds(static_cast<float>(rows + columns - 2) * kApart + 0.3f);
  PlayTempSound("ShowAnser");
  co_await Tween::Scale(*answer, 1, 0.3f).With(Ease::OutBack);
  co_await Seconds(2);
  co_await Tween::Scale(*answer, 0, 0.3f).With(Ease::InQuad);
  PlayTempSound("GameExitScene");
}

void Game4Node::RoundOver() {
  HOTFIX();
  // After the last round the board and its numbers stay as they are.
  if (IsLast()) return;
  sketch_.reset();
  clues->DestroyChildren();
  answers_.clear();
  answer->SetScale(0);
  SingleGameBase::RoundOver();
}

void Game4Node::TimeUp() {
  HOTFIX();
  if (Model().gameConfig->TakesPointsBack()) return;  // nobody would see them
  constexpr float kMost = 0.9f;                       // of what the picture is worth
  int right = 0;
  // A row without cards isn't counted as right but still divides: 3 right rows of 5 in a round
  // worth 100 bring 0.9 * 300 / 5 = 54.
  for (int row = 0; row < checker_.Rows(); ++row)
    right += !checker_.ClueOf(row).empty() && checker_.IsCorrect(row);
  AddScore(kMost * static_cast<float>(Model().gameConfig->roundConfig.roundSuccessScore * right) /
           static_cast<float>(checker_.Rows()));
}

// ---- Strokes

void Game4Node::Enter(int cell) {
  const GRIDSTATE before = checker_.StateOf(cell);
  if (!checker_.RepGridState(cell, tool_)) return;
  // A seat the stroke accepts is pressed even when its state stays, as with a card under a stroke
  // of crosses.
  pressed_.insert(cell);
  GridOf(cell).SetPressed(true);
  if (checker_.StateOf(cell) == before) return;
  // A cell counts once a round, however often it is changed.
  if (counted_.insert(cell).second)
    Record().set_total_process_count(Record().total_process_count() + 1);
  PlayTempSound("GameClick");
  Refresh(cell);
}

void Game4Node::EndDrag() {
  // The checker must forget the stroke even when the round is gone, or the next one would go on
  // with the old paint. RoundOver empties answers_, which is the sign to leave the seats alone.
  checker_.EndDrag();
  if (answers_.empty()) return;
  for (const int cell : pressed_) GridOf(cell).SetPressed(false);
  pressed_.clear();
  ChangeGameDone();
}

void Game4Node::ChangeGameDone() {
  if (!IsOpen()) return;
  if (checker_.IsOverfull()) GiveHint();
  if (!checker_.IsSolved()) return;
  // Won by the numbers alone, so crosses may remain; they are cleared from checker and seats
  // before the round is closed as right.
  for (int cell = 0; cell < checker_.Cells(); ++cell) {
    if (checker_.StateOf(cell) != GRIDSTATE::DISBALE) continue;
    checker_.SetState(cell, GRIDSTATE::UNSELECT);
    GridOf(cell).SetState(GRIDSTATE::UNSELECT);
  }
  Right(*ground);
}

void Game4Node::Refresh(int cell) {
  GridOf(cell).SetState(Seen().StateOf(cell));
  Check(cell / checker_.Columns(), true);
  Check(checker_.Rows() + cell % checker_.Columns(), true);
}

void Game4Node::RefreshAll() {
  for (int cell = 0; cell < checker_.Cells(); ++cell) GridOf(cell).SetState(Seen().StateOf(cell));
  for (int line = 0; line < checker_.Lines(); ++line) Check(line, false);
}

void Game4Node::Check(int line, bool isHeard) {
  // RepState stands first in the condition because it must run on silent refreshes too.
  if (answers_.at(static_cast<size_t>(line))->RepState(Seen().IsCorrect(line)) && isHeard)
    PlayTempSound("GameClickRight");
}

void Game4Node::Sketch(const Game4Grid& seat) {
  // The copy is made once and kept, so the seats sketched so far form one stroke. Staying on a
  // seat changes nothing, since the checker refuses the cell it took last.
  if (!sketch_) sketch_ = checker_;
  const int cell = board->IndexOf(seat);
  if (sketch_->RepGridState(cell, bottom->CurOptionState)) Refresh(cell);
}

void Game4Node::EndSketch() {
  if (!sketch_) return;
  sketch_.reset();
  RefreshAll();
}

void Game4Node::HelpResponse() {
  HOTFIX();
  // Crosses on empty seats differ as well, so a hint may only remove a cross.
  std::vector<int> cells = checker_.Differing();
  if (!IsOpen() || cells.empty()) return;
  const int cell = Chance().Pick(cells);
  checker_.SetState(cell, checker_.AnswerOf(cell));
  Refresh(cell);
  ChangeGameDone();
}

Gesture Game4Node::Answer(bool right) {
  constexpr float kThinking = 1.35f;  // for each cell of the board
  // When the other tool is selected, the gesture becomes a tap on the wanted one; the stroke
  // itself follows from a later call.
  const auto choose = [this](OPTIONSTATE option, Gesture gesture) {
    GamePiece& piece = option == OPTIONSTATE::SELECT ? *bottom->Select : *bottom->Disabled;
    if (bottom->CurOptionState == option) return gesture;
    return Gesture::Tap({*bottom, piece.Host().Position()}, 0.3f);
  };
  if (!IsOpen()) return Gesture::Wait(*this, [this] { return !IsOpen(); });
  int cards = 0;
  for (int cell = 0; cell < checker_.Cells(); ++cell) {
    const GRIDSTATE state = checker_.StateOf(cell);
    const bool isCard = checker_.AnswerOf(cell) == GRIDSTATE::SELECT;
    cards += isCard;
    if (!right && !isCard && state == GRIDSTATE::UNSELECT)
      return choose(OPTIONSTATE::SELECT, {GridOf(cell), 0.5f});
    // Crossing out a crossed seat clears it, just as raising a raised card lowers it below. Both
    // come before new runs.
    if (right && isCard && state == GRIDSTATE::DISBALE)
      return choose(OPTIONSTATE::DISABLE, {GridOf(cell), 0.5f});
    if (right && !isCard && state == GRIDSTATE::SELECT)
      return choose(OPTIONSTATE::SELECT, {GridOf(cell), 0.5f});
  }
  const auto over = [this](const std::vector<int>& cells) {
    std::vector<Gesture::Place> places;
    for (const int cell : cells) places.emplace_back(GridOf(cell));
    return places;
  };
  for (int line = 0; Row().CrossFirst && line < checker_.Lines(); ++line) {
    const std::vector<int> cells = checker_.CellsOf(line);
    // The stroke ends on the last cell of the line, so that cell tells whether the line has been
    // done.
    if (checker_.ClueOf(line).empty() && checker_.StateOf(cells.back()) == GRIDSTATE::UNSELECT)
      return choose(OPTIONSTATE::DISABLE, Gesture::Stroke(over(cells), 0.5f, 0.2f));
  }
  const std::vector<int> run = checker_.NextRun();
  if (run.empty()) return Gesture::Wait(*this, [this] { return !IsOpen(); });
  const float part = static_cast<float>(run.size()) / static_cast<float>(cards);
  // Short runs take longer to reason out.
  size_t numbers = 0;
  for (int line = 0; line < checker_.Lines(); ++line) numbers += checker_.ClueOf(line).size();
  const float runs = static_cast<float>(numbers) / static_cast<float>(checker_.Lines());
  // Time by the share of cards in this run: 3 of 15 on 25 cells, with 15 numbers on 10 lines, give
  // 1.35 * 1.5 * 25 * 0.2, about 10 seconds.
  const float thinking = kThinking * runs * static_cast<float>(checker_.Cells()) * part;
  return choose(OPTIONSTATE::SELECT, Gesture::Stroke(over(run), thinking, 0.1f));
}

}  // namespace game4
