/*
 * Reads a map into two figures, the answer and the one to work on, then can scatter, thin out or
 * over-join the second and find the steps that mend it. A bee is looked up by its cell, and a line
 * is kept in the lists of both its ends, so a change to one bee has to reach its neighbours too.
 * ChangeGraphical judges a figure by its looks, while NextEdit goes by the `home` that each bee
 * carries along. Pointers from GetLineSegment hold only until the list of bees grows or shrinks.
 */
#include "games/game25/Game25Rules.h"

#include <algorithm>

#include "foundation/JsonData.h"
#include "games/game25/Game25Runs.h"

namespace game25 {

using engine::Random;

EXPOSE(Game25RoundConfig, RoundId, MapConfigId, AddLine, ReduceDot, isAtHome)

void Game25RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("MapId", MapConfigId).Maybe("AddLine", AddLine);
  row.Maybe("ReduceDot", ReduceDot).Maybe("AtHome", isAtHome);
}

EXPOSE_RECORD(LineSegment, dim, pointList, home, ChangePoint, ContrastPoint)
EXPOSE_RECORD(LineSegmentNode, answerLineSegmentList, lineSegmentList, checkerlineSegmentList,
              ModifyDim, RemoveDragPoint, RemoveLine, ChangeGraphical, SearchAllFulcrumPoint,
              AddLine, RemoveLineSegment, GenPointDic, SearchSamePointAndDir, GetDifferentDirCnt,
              SearchAnSwerLineSegment, SearchUseContionPoint, CanRemovetoSingleFulcrum,
              CanRemovetoMutipleFulcrum)

// ---- A bee

bool LineSegment::ChangePoint(Dim other) const {
  return std::find(pointList.begin(), pointList.end(), other) != pointList.end();
}

bool LineSegment::ContrastPoint(const std::vector<Dim>& others) const {
  return std::ranges::all_of(others, [this](Dim other) { return ChangePoint(other); });
}

// Keeps each neighbour once, so the length of the list is the number of lines of this bee.
void LineSegment::AddPoint(Dim other) {
  if (!ChangePoint(other)) pointList.push_back(other);
}

void LineSegment::RemovePoint(Dim other) {
  const auto found = std::find(pointList.begin(), pointList.end(), other);
  if (found != pointList.end()) pointList.erase(found);
}

void LineSegment::ModifyChildPoint(Dim from, Dim to) {
  RemovePoint(from);
  AddPoint(to);
}

// ---- Figures

namespace {
const LineSegment* FindIn(const Figure& figure, Dim cell) {
  const auto found = std::ranges::find(figure, cell, &LineSegment::dim);
  return found == figure.end() ? nullptr : &*found;
}
}  // namespace

// Only entries marked as target hold a bee. Its neighbours come from its own entry, so the data
// must name a line at both ends. The ids run on from one figure to the next: with five bees in the
// answer they are 0 to 4, and the other figure starts at 5.
LineSegmentNode::LineSegmentNode(const JsonData& mapData) {
  comb.size = std::stoi(mapData["Dim"].Text());
  const auto read = [&](const JsonData& entries) {
    Figure figure;
    for (const JsonData& entry : entries) {
      if (entry["IsTarget"].Text() != "1") continue;
      LineSegment& bee = figure.emplace_back();
      bee.dim = bee.home = Dim::Parse(entry["Dim"].Text());
      bee.id = nextId_++;
      for (const JsonData& other : entry["Connection"]) bee.AddPoint(Dim::Parse(other.Text()));
    }
    return figure;
  };
  answerLineSegmentList = read(mapData["AnswerChecker"]);
  lineSegmentList = read(mapData["Checker"]);
  // Entries without a bee count here as well, since UpSetPoint needs empty cells to move to.
  for (const JsonData& entry : mapData["Checker"])
    checkerlineSegmentList.push_back(Dim::Parse(entry["Dim"].Text()));
}

const LineSegment* LineSegmentNode::GetLineSegment(Dim cell) const {
  return FindIn(lineSegmentList, cell);
}

const LineSegment* LineSegmentNode::SearchAnSwerLineSegment(Dim cell) const {
  return FindIn(answerLineSegmentList, cell);
}

LineSegment* LineSegmentNode::GetLineSegment(Dim cell) {
  return const_cast<LineSegment*>(std::as_const(*this).GetLineSegment(cell));
}

void LineSegmentNode::AddLine(Dim one, Dim other) {
  GetLineSegment(one)->AddPoint(other);
  GetLineSegment(other)->AddPoint(one);
}

void LineSegmentNode::Erase(Dim cell) {
  lineSegmentList.erase(std::remove_if(lineSegmentList.begin(), lineSegmentList.end(),
                                       [&](const LineSegment& bee) { return bee.dim == cell; }),
                        lineSegmentList.end());
}

// The free cells are gathered anew for each bee, since the one before has left a cell and taken
// another. A bee's own cell is not free, so each is sure to move, though it may land where another
// belongs.
void LineSegmentNode::UpSetPoint(Random& chance) {
  for (LineSegment& bee : lineSegmentList) {
    std::vector<Dim> free;
    for (const Dim cell : checkerlineSegmentList)
      if (!GetLineSegment(cell)) free.push_back(cell);
    if (free.empty()) throw std::runtime_error("no cell is free");
    ModifyDim(bee.dim, chance.Pick(free));
  }
}

// `from` must hold a bee and `to` must be free, or two bees would answer to one cell. The
// neighbours name this bee by its cell, so their lists change along with it.
void LineSegmentNode::ModifyDim(Dim from, Dim to) {
  LineSegment& bee = *GetLineSegment(from);
  for (const Dim other : bee.pointList) GetLineSegment(other)->ModifyChildPoint(from, to);
  bee.dim = to;
}

// The line between the two now runs through the new bee, whose cell is kNowhere until ModifyDim
// gives it a real one. Lookups go by cell, so no more than one bee may be nowhere at a time.
LineSegment& LineSegmentNode::AddDragPoint(Dim one, Dim other) {
  LineSegment bee;
  bee.dim = kNowhere;
  bee.pointList = {one, other};
  bee.id = nextId_++;
  bee.home = MissingHome().value_or(kNowhere);
  GetLineSegment(one)->ModifyChildPoint(other, kNowhere);
  GetLineSegment(other)->ModifyChildPoint(one, kNowhere);
  lineSegmentList.push_back(bee);
  return lineSegmentList.back();
}

// Undoes AddDragPoint by joining the two neighbours directly; if they are joined already, AddPoint
// keeps the one line. A bee with any other number of lines stays.
void LineSegmentNode::RemoveDragPoint(Dim cell) {
  const LineSegment* bee = GetLineSegment(cell);
  if (!bee || bee->pointList.size() != 2) return;
  const Dim one = bee->pointList[0], other = bee->pointList[1];
  GetLineSegment(one)->ModifyChildPoint(cell, other);
  GetLineSegment(other)->ModifyChildPoint(cell, one);
  Erase(cell);
}

void LineSegmentNode::RemoveLine(Dim one, Dim other) {
  for (const auto& [bee, end] : {std::pair{one, other}, {other, one}}) {
    // Each end is looked up afresh, because erasing the first bee shifts the others in the list.
    LineSegment* segment = GetLineSegment(bee);
    if (!segment) continue;
    segment->RemovePoint(end);
    if (segment->pointList.empty()) Erase(bee);
  }
}

// A line seen from either end gives the same strokes, as minmax orders each pair and the set keeps
// one. A line from A to C through B gives A-B and B-C, just as two separate lines A-B and B-C do.
std::set<std::pair<Dim, Dim>> LineSegmentNode::Strokes(const Figure& figure) const {
  std::set<std::pair<Dim, Dim>> strokes;
  for (const LineSegment& bee : figure)
    for (const Dim other : bee.pointList) {
      const std::vector<Dim> cells = comb.Through(bee.dim, other);
      for (size_t i = 1; i < cells.size(); ++i) strokes.insert(std::minmax(cells[i - 1], cells[i]));
    }
  return strokes;
}

// Who sits where does not matter: two bees may have swapped homes and the board still counts as
// solved.
bool LineSegmentNode::ChangeGraphical() const {
  for (const LineSegment& bee : lineSegmentList)
    if (!SearchAnSwerLineSegment(bee.dim)) return false;
  return Strokes(lineSegmentList) == Strokes(answerLineSegmentList);
}

// ---- Figures with too much and too little

std::vector<std::pair<Dim, Dim>> LineSegmentNode::SearchUseContionLine() const {
  std::vector<std::pair<Dim, Dim>> pairs;
  for (size_t i = 0; i < lineSegmentList.size(); ++i)
    for (size_t j = i + 1; j < lineSegmentList.size(); ++j)
      if (!lineSegmentList[i].ChangePoint(lineSegmentList[j].dim))
        pairs.emplace_back(lineSegmentList[i].dim, lineSegmentList[j].dim);
  return pairs;
}

std::vector<std::pair<Dim, Dim>> LineSegmentNode::SearchUseContionPoint(Dim cell) const {
  std::vector<std::pair<Dim, Dim>> pairs;
  for (const LineSegment& bee : lineSegmentList)
    if (bee.dim != cell && !bee.ChangePoint(cell)) pairs.emplace_back(cell, bee.dim);
  return pairs;
}

Figure LineSegmentNode::SearchAllFulcrumPoint(int lines) const {
  Figure bees;
  for (const LineSegment& bee : lineSegmentList)
    if (static_cast<int>(bee.pointList.size()) == lines) bees.push_back(bee);
  return bees;
}

Figure LineSegmentNode::CanRemovetoSingleFulcrum(const Figure& ends) const {
  Figure bees;
  for (const LineSegment& bee : ends)
    if (!SearchUseContionPoint(bee.pointList.at(0)).empty()) bees.push_back(bee);
  return bees;
}

// In a triangle the two neighbours are joined already, so taking the third bee out would lose two
// lines instead of one.
Figure LineSegmentNode::CanRemovetoMutipleFulcrum(const Figure& between) const {
  Figure bees;
  for (const LineSegment& bee : between)
    if (!GetLineSegment(bee.pointList.at(0))->ChangePoint(bee.pointList.at(1))) bees.push_back(bee);
  return bees;
}

void LineSegmentNode::RemoveLineSegment(Dim cell) {
  const LineSegment* bee = GetLineSegment(cell);
  if (!bee) return;
  // Works on a copy, because RemoveLine shrinks the list and erases the bee with its last line.
  // Neighbours left without lines go as well.
  for (const Dim other : std::vector<Dim>(bee->pointList)) RemoveLine(cell, other);
}

int LineSegmentNode::AutoAddExtraLine(int count, Random& chance) {
  for (int added = 0; added < count; ++added) {
    const auto pairs = SearchUseContionLine();
    if (pairs.empty()) return added;
    const auto [one, other] = chance.Pick(pairs);
    AddLine(one, other);
  }
  return count;
}

int LineSegmentNode::AutoSubPoint(int count, Random& chance) {
  int removed = 0;
  for (; removed < count && lineSegmentList.size() >= 3; ++removed) {
    // First those at an end, whose neighbour then gets a line to another bee.
    const Figure ends = CanRemovetoSingleFulcrum(SearchAllFulcrumPoint(1));
    if (!ends.empty()) {
      const LineSegment end = chance.Pick(ends);
      const Dim neighbour = end.pointList[0];
      const auto pairs = SearchUseContionPoint(neighbour);
      AddLine(neighbour, chance.Pick(pairs).second);
      RemoveLine(end.dim, neighbour);  // last, so that the neighbour stays
      continue;
    }
    const Figure between = CanRemovetoMutipleFulcrum(SearchAllFulcrumPoint(2));
    if (between.empty()) break;
    RemoveDragPoint(chance.Pick(between).dim);
  }
  return removed;
}

// ---- How it is solved

bool LineSegmentNode::AreJoinedAtHome(Dim one, Dim other) const {
  const LineSegment* bee = SearchAnSwerLineSegment(one);
  return bee && bee->ChangePoint(other);
}

std::optional<Dim> LineSegmentNode::MissingHome() const {
  for (const LineSegment& answer : answerLineSegmentList)
    if (std::none_of(lineSegmentList.begin(), lineSegmentList.end(),
                     [&](const LineSegment& bee) { return bee.home == answer.dim; }))
      return answer.dim;
  return {};
}

// After the wanted cell comes the first free one outside the answer, then the last free one within
// it; nothing if the comb is full.
std::optional<Dim> LineSegmentNode::FreeCell(Dim wanted) const {
  if (IsFree(wanted)) return wanted;
  std::optional<Dim> last;
  for (const Dim cell : comb.Cells()) {
    if (!IsFree(cell)) continue;
    last = cell;
    // Where nobody is at home, nobody is in the way.
    if (!SearchAnSwerLineSegment(cell)) return cell;
  }
  return last;
}

// Missing bees come first, then bees away from home, then lines to cut. A figure that needs no
// more edits also gives nothing.
std::optional<Edit> LineSegmentNode::NextEdit() const {
  if (const std::optional<Dim> missing = MissingHome()) {
    std::optional<Edit> edit;
    int most = 0;
    for (const LineSegment& bee : lineSegmentList)
      for (const Dim other : bee.pointList) {
        const Dim home = bee.home, otherHome = GetLineSegment(other)->home;
        // Counts how many ends of this line belong next to the missing bee; a line with 2 wins
        // over one with 1, and 0 is not enough. If the answer has A-M-B and the figure A-B, then M
        // goes into A-B with a worth of 2.
        const int worth = AreJoinedAtHome(home, *missing) + AreJoinedAtHome(otherHome, *missing);
        // A line that belongs to the answer must stay.
        if (worth <= most || AreJoinedAtHome(home, otherHome)) continue;
        most = worth;
        edit = Edit{OPTIONMOD::ADDPOINT, bee.dim, other, FreeCell(*missing).value_or(kNowhere)};
      }
    return edit;
  }
  std::optional<Edit> cut;
  size_t lines = 0, answers = 0;
  for (const LineSegment& bee : answerLineSegmentList) answers += bee.pointList.size();
  for (const LineSegment& bee : lineSegmentList)
    for (const Dim other : bee.pointList)
      if (AreJoinedAtHome(bee.home, GetLineSegment(other)->home))
        ++lines;
      else
        cut = Edit{OPTIONMOD::REMOVELINE, bee.dim, other, {}};
  // Both sums count a line from both ends, so an answer of three lines gives 6. A lower sum means
  // that a right line is gone, and no edit joins two present bees directly.
  if (lines != answers) return {};
  // At home it is plain which line is too much.
  const LineSegment* away = nullptr;
  for (const LineSegment& bee : lineSegmentList) {
    if (bee.dim == bee.home) continue;
    if (IsFree(bee.home)) return Edit{OPTIONMOD::MOVEPOINT, bee.dim, {}, bee.home};
    away = &bee;
  }
  if (!away) return cut;
  const std::optional<Dim> aside = FreeCell(away->home);
  if (!aside) return {};
  // Each bee that is away finds its home taken, so whoever sits in this one steps aside. Two
  // swapped bees take three moves: one aside, the other home, then the first one home.
  return Edit{OPTIONMOD::MOVEPOINT, away->home, {}, *aside};
}

}  // namespace game25
