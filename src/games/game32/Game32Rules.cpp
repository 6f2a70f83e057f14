/*
 * Lays out a page of notes and judges what is picked on it. The constructor draws the note values
 * and the tune, and FillRow puts that tune into some rows and keeps it from coming about
 * elsewhere. Later WindowAt turns a touched cell into a window, and Choose judges it and closes
 * its cells for a while or for good. The notes stay as dealt; closedUntil_ and left_ carry the
 * progress.
 */
#include "games/game32/Game32Rules.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "game/kit/Draws.h"

namespace game32 {

using engine::Random;

EXPOSE(Game32RoundConfig, mapId, symbolTypeCount, targetSymbolType)

namespace {

constexpr double kNeverAgain = std::numeric_limits<double>::infinity();
constexpr double kWrongStands = 1;

// Draws again until the note differs from except; -1 excludes none. It needs two different values
// in used, which even a single kind supplies as 2k and 2k + 1.
int Pick(const std::vector<int>& used, int except, Random& chance) {
  while (true)
    if (const int note = chance.Pick(used); note != except) return note;
}

}  // namespace

void Game32RoundConfig::Read(Columns& row) {
  row("MapId", mapId)("SymbolTypeCount", symbolTypeCount)("TargetSymbolType", targetSymbolType);
}

std::string Game32RoundConfig::Fault() const {
  if (mapId < 1) return "the page has no size";
  if (symbolTypeCount < 1 || symbolTypeCount > kKinds) return "there are 1 to 6 kinds of notes";
  // One kind gives just two notes, stem up and stem down, so it allows min(3, 2) = 2 different
  // ones; from two kinds on, 3 are possible.
  if (targetSymbolType < 1 || targetSymbolType > std::min(kLength, 2 * symbolTypeCount))
    return "a tune has 1 to 3 notes of those on the page";
  return {};
}

Game32Page::Game32Page(const Game32RoundConfig& round, int rows, int columns, Random& chance)
    : columns_(columns), left_(kTunes) {
  if (rows < kTunes || columns < kLength) throw std::runtime_error("the page is too small");
  std::vector<int> used;
  for (const int kind : DrawNumbers(kKinds, round.symbolTypeCount, chance))
    used.insert(used.end(), {2 * kind, 2 * kind + 1});
  tune_ = used;
  KeepRandom(tune_, round.targetSymbolType, chance);
  const std::vector<int> kept = tune_;
  while (static_cast<int>(tune_.size()) < kLength)
    tune_.insert(tune_.begin() + chance.Range(0, static_cast<int>(tune_.size())),
                 chance.Pick(kept));

  notes_.resize(static_cast<size_t>(rows * columns));
  closedUntil_.resize(notes_.size());
  const std::vector<int> withTune = DrawNumbers(rows, kTunes, chance);
  for (int row = 0; row < rows; ++row) {
    const bool hasTune = std::find(withTune.begin(), withTune.end(), row) != withTune.end();
    // Shifted and clamped as in WindowAt: with 5 columns the draws 0 to 4 start the tune at 0, 0,
    // 1, 2, 2.
    const int first = std::clamp(chance.Range(0, columns) - 1, 0, columns - kLength);
    FillRow(row, hasTune ? first : -1, used, chance);
  }
}

// Outwards from the tune, or from the left; no further one comes about.
void Game32Page::FillRow(int row, int first, const std::vector<int>& used, Random& chance) {
  int* notes = &notes_[static_cast<size_t>(row * columns_)];
  int next = 0;
  if (first >= 0) {
    std::copy(tune_.begin(), tune_.end(), notes + first);
    next = first + kLength;
  }
  for (int at = next; at < columns_; ++at) {
    // The cell filled last completes a window, so barring the tune's last note here stops a second
    // copy, even one that overlaps the first. After a tune 4 4 4 the next note can't be 4.
    const bool isNear = at >= 2 && notes[at - 2] == tune_[0] && notes[at - 1] == tune_[1];
    notes[at] = Pick(used, isNear ? tune_[2] : -1, chance);
  }
  for (int at = first - 1; at >= 0; --at) {
    const bool isNear = notes[at + 1] == tune_[1] && notes[at + 2] == tune_[2];
    notes[at] = Pick(used, isNear ? tune_[0] : -1, chance);
  }
}

// ---- Searching

int Game32Page::WindowAt(int cell) const {
  const int start = cell - cell % columns_;
  const int window = start + std::clamp(cell % columns_ - 1, 0, columns_ - kLength);
  const auto from = closedUntil_.begin() + window;
  return std::count(from, from + kLength, kNeverAgain) ? -1 : window;
}

Game32Page::Choice Game32Page::Judge(int window, double now) const {
  const auto closed = closedUntil_.begin() + window;
  const double until = *std::max_element(closed, closed + kLength);
  if (until == kNeverAgain) return Choice::None;
  // Checked before the waiting time, so a tune that touches a window just judged wrong can still
  // be chosen at once.
  if (std::equal(tune_.begin(), tune_.end(), notes_.begin() + window)) return Choice::Right;
  return until > now ? Choice::None : Choice::Wrong;
}

Game32Page::Choice Game32Page::Choose(int window, double now) {
  const Choice choice = Judge(window, now);
  if (choice == Choice::None) return choice;
  const bool isRight = choice == Choice::Right;
  std::fill_n(closedUntil_.begin() + window, kLength, isRight ? kNeverAgain : now + kWrongStands);
  left_ -= isRight;
  return choice;
}

int Game32Page::Find(Choice choice, double now) const {
  // Cells too near the end of a row are skipped, as their window would run into the next row: with
  // 6 columns, only columns 0 to 3 count.
  for (int cell = 0; cell < static_cast<int>(notes_.size()); ++cell)
    if (cell % columns_ <= columns_ - kLength && Judge(cell, now) == choice) return cell;
  return -1;
}

}  // namespace game32
