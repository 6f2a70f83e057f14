/*
 * Holds the rules of the puzzle apart from its display. The constructor turns a picture into
 * answers and clues, RepGridState applies strokes to the states, and the checks compare the runs
 * in those states with the clues. Rows and columns share one line numbering, which CellsOf
 * translates into cells. NextRun reasons from the clues and raised cards and leaves the board
 * unchanged.
 */
#include "games/game4/Game4Rules.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

namespace game4 {

EXPOSE(Game4RoundConfig, PassID, AnswerName, GivenColumn, CrossFirst)

void Game4RoundConfig::Read(::Columns& row) {
  row("PassID", PassID)("AnswerName", AnswerName)("GivenColumn", GivenColumn)("CrossFirst",
                                                                              CrossFirst);
}

// A filled cell after an empty one, or at the start, opens a new run: filled, filled, empty,
// filled gives 2, 1. A line without filled cells gives an empty list, not a zero.
std::vector<int> GetAnswerTipsNumList(const std::vector<bool>& line) {
  std::vector<int> runs;
  for (size_t i = 0; i < line.size(); ++i) {
    if (!line[i]) continue;
    if (i == 0 || !line[i - 1]) runs.push_back(0);
    ++runs.back();
  }
  return runs;
}

Game4Checker::Game4Checker(const std::vector<std::string>& picture)
    : rows_(static_cast<int>(picture.size())),
      columns_(picture.empty() ? 0 : static_cast<int>(picture.front().size())) {
  for (const std::string& row : picture) {
    if (row.empty() || row.size() != picture.front().size())
      throw std::runtime_error("the rows of a picture differ in length");
    for (const char cell : row)
      answers_.push_back(cell == '.' ? GRIDSTATE::UNSELECT : GRIDSTATE::SELECT);
  }
  if (picture.empty()) throw std::runtime_error("_passConfig == null");
  states_.assign(answers_.size(), GRIDSTATE::UNSELECT);
  // The clues come from the answers, so these must be complete first.
  for (int line = 0; line < Lines(); ++line) {
    std::vector<bool> filled;
    for (const int cell : CellsOf(line)) filled.push_back(AnswerOf(cell) == GRIDSTATE::SELECT);
    clues_.push_back(GetAnswerTipsNumList(filled));
  }
}

std::vector<int> Game4Checker::CellsOf(int line) const {
  const bool isRow = line < rows_;
  std::vector<int> cells;
  for (int i = 0; i < (isRow ? columns_ : rows_); ++i)
    cells.push_back(isRow ? line * columns_ + i : i * columns_ + line - rows_);
  return cells;
}

bool Game4Checker::IsCorrect(int line) const {
  std::vector<bool> filled;
  for (const int cell : CellsOf(line)) filled.push_back(StateOf(cell) == GRIDSTATE::SELECT);
  // Compares runs, not cells, so an arrangement other than the picture is right too if its numbers
  // agree.
  return GetAnswerTipsNumList(filled) == ClueOf(line);
}

bool Game4Checker::IsSolved() const {
  for (int line = 0; line < Lines(); ++line)
    if (!IsCorrect(line)) return false;
  return true;
}

bool Game4Checker::IsOverfull() const {
  for (int line = 0; line < Lines(); ++line) {
    const std::vector<int> cells = CellsOf(line), &clue = ClueOf(line);
    const auto raised = std::count_if(cells.begin(), cells.end(), [this](int cell) {
      return StateOf(cell) == GRIDSTATE::SELECT;
    });
    if (raised > std::accumulate(clue.begin(), clue.end(), 0)) return true;
  }
  return false;
}

// Here last_ is the cell taken last, or -1 between strokes. A refused first cell leaves it at -1,
// so the next cell can still begin the stroke.
bool Game4Checker::RepGridState(int cell, OPTIONSTATE option) {
  const bool isFilling = option == OPTIONSTATE::SELECT;
  const GRIDSTATE own = isFilling ? GRIDSTATE::SELECT : GRIDSTATE::DISBALE;
  const GRIDSTATE kept = isFilling ? GRIDSTATE::DISBALE : GRIDSTATE::SELECT;
  const GRIDSTATE state = StateOf(cell);
  if (cell == last_) return false;
  if (last_ < 0) {
    // A cross doesn't begin a stroke of cards; a card begins one of crosses and stays.
    if (state == kept && isFilling) return false;
    // The first cell decides for the whole stroke: begun on a raised card it lowers cards, begun
    // elsewhere it raises them. This keeps a stroke from flipping cells one by one.
    painted_ = state == own ? GRIDSTATE::UNSELECT : own;
  }
  // Marks of the other tool are passed over unchanged, yet the stroke goes on through them.
  if (state != kept) SetState(cell, painted_);
  last_ = cell;
  return true;
}

bool Game4Checker::IsUntouched() const {
  return std::ranges::all_of(states_, [](GRIDSTATE state) { return state == GRIDSTATE::UNSELECT; });
}

std::vector<int> Game4Checker::Differing() const {
  std::vector<int> cells;
  for (int cell = 0; cell < Cells(); ++cell)
    if (StateOf(cell) != AnswerOf(cell)) cells.push_back(cell);
  return cells;
}

std::vector<int> Game4Checker::Mistakes() const {
  std::vector<int> cells = Differing();
  // Drops what is merely unfinished: seats still open, and crosses where the picture is empty.
  std::erase_if(cells, [this](int cell) {
    return StateOf(cell) == GRIDSTATE::UNSELECT ||
           (StateOf(cell) == GRIDSTATE::DISBALE && AnswerOf(cell) != GRIDSTATE::SELECT);
  });
  return cells;
}

// Tries the fillings of each line and returns the first neighbouring open cells that one line
// settles. Cells found empty are remembered and help the crossing lines. Raised cards are taken as
// given, and crosses as open.
std::vector<int> Game4Checker::NextRun() const {
  enum Known { kOpen, kEmpty, kFilled };
  std::vector<Known> known;
  for (const GRIDSTATE state : states_)
    known.push_back(state == GRIDSTATE::SELECT ? kFilled : kOpen);
  // Another pass is worthwhile only after a cell has become empty; as open cells run out, the loop
  // ends.
  for (bool isNew = true; isNew;) {
    isNew = false;
    for (int line = 0; line < Lines(); ++line) {
      const std::vector<int> cells = CellsOf(line);
      const size_t count = cells.size();
      // What all fillings that match the numbers and what is known have in common.
      unsigned always = ~0u, ever = 0;
      // Each bit is a cell, so the work doubles with each one, and a line must be shorter than the
      // bits of an unsigned. Five cells with the number 4 allow 01111 and 11110: always keeps the
      // middle three, ever has all five.
      for (unsigned filling = 0; filling < 1u << count; ++filling) {
        std::vector<bool> filled(count);
        bool isPossible = true;
        for (size_t i = 0; i < count && isPossible; ++i) {
          filled[i] = filling >> i & 1;
          const Known cell = known[static_cast<size_t>(cells[i])];
          isPossible = cell == kOpen || (cell == kFilled) == filled[i];
        }
        if (!isPossible || GetAnswerTipsNumList(filled) != ClueOf(line)) continue;
        always &= filling;
        ever |= filling;
      }
      std::vector<int> run;
      for (size_t i = 0; i < count; ++i) {
        Known& cell = known[static_cast<size_t>(cells[i])];
        if (cell == kOpen && (always >> i & 1)) {
          run.push_back(cells[i]);
        } else if (!run.empty()) {
          // The run ends at the first cell that isn't both open and certain, so the result is one
          // unbroken stroke.
          break;
        } else if (cell == kOpen && !(ever >> i & 1)) {
          cell = kEmpty;
          isNew = true;
        }
      }
      if (!run.empty()) return run;
    }
  }
  return {};
}

}  // namespace game4
