/*
 * Runs a board of two nets on which each side draws lines between its own dots. `board_` holds the
 * rules' view and `bars_` the pictures of the lines; `DrawLine` and `RefuseLine` change both
 * together. The user's line is drawn and sent at once, and waits in `unconfirmed_` until the
 * server sends it back; if the turn changes first, it is taken away. Lines from the server come
 * through `GetUserOperationAction`, and `Recover` builds the whole board again from a list of
 * them.
 */
#include "eval/battle/BattleGame1Page.h"

#include <cmath>
#include <numbers>

#include "account/UserInfoModel.h"
#include "engine/template/Template.h"
#include "eval/battle/BattleGamePlayer.h"
#include "eval/battle/BattleGameTop.h"
#include "foundation/AudioManager.h"

EXPOSE(BattleGame1Page, player1Color, player2Color, playerItemParents, previewLine, lines, shades,
       InitGameRegion)

using battle::Board;
using battle::Line;

namespace {

constexpr float kThick = 30, kDepth = 7;

// From one point to another, with round ends around both.
void Span(Image& bar, Vec2 from, Vec2 to) {
  const Vec2 way = to - from;
  bar.Host().SetOffset((from + to) * 0.5f);
  // Half of `kThick` sticks out beyond each point: two points 160 apart get a bar of 190 by 30.
  bar.Host().SetSize({std::hypot(way.x, way.y) + kThick, kThick});
  bar.Host().SetAngle(AngleOf(way));
}

}  // namespace

// ---- The board

void BattleGame1Page::GameInit() {
  BattleGamePageBase::GameInit();
  // The order matters: `GetTargetItem` finds a dot by its number among the children, row by row.
  for (int net : {0, 1})
    for (int row = 0; row < Board::kRows; ++row)
      for (int column = 0; column < Board::kColumns; ++column)
        if (auto* dot = Template::Create("Prefab/Battle/Dot",
                                         playerItemParents[static_cast<size_t>(net)].Get()))
          dot->Get<BattleGame1Item>()->Init(this, ColorOf(net), row, column);
  // A user who isn't found has net -1, and then neither net takes touches.
  InitGameRegion(NetOf(UserInfoModel::Instance().userId));
}

void BattleGame1Page::InitGameRegion(int selfIndex) {
  for (int net : {0, 1})
    playerItemParents[static_cast<size_t>(net)]->SetTakesTouches(net == selfIndex);
}

BattleGame1Item* BattleGame1Page::GetTargetItem(int net, int row, int column) const {
  if (row < 0 || row >= Board::kRows || column < 0 || column >= Board::kColumns) return nullptr;
  // Holds only while the dots are the children of their net in the order in which they were made,
  // with nothing else between them.
  const auto dots = playerItemParents[static_cast<size_t>(net)]->Children();
  return dots[static_cast<size_t>(row * Board::kColumns + column)]->Get<BattleGame1Item>();
}

bool BattleGame1Page::CanConnect(const BattleGame1Item& item1, const BattleGame1Item& item2) const {
  return item1.Net() == item2.Net() && board_.CanDraw(item1.Net(), {item1.Dot(), item2.Dot()});
}

int BattleGame1Page::NetOf(const std::string& userId) const {
  const BattleGamePlayer* player = battleGameTop->GetPlayer(userId);
  return player ? player->user.battle_index() : -1;
}

// ---- Lines

Color BattleGame1Page::Shade(const Color& color) { return (color * 0.7f).WithAlpha(color.a); }

void BattleGame1Page::DrawLine(int net, const Line& line, bool isSlow) {
  constexpr float kSeconds = 0.2f;
  // The board knows the line before it has grown on the screen, so that `RefreshDots` and the
  // question of who has won don't wait for the motion.
  board_.Draw(net, line);
  const auto make = [](const Ref<SceneObject>& parent, const Color& color) {
    auto* bar = Template::Create("Prefab/Battle/Line", parent.Get())->Get<Image>();
    bar->SetColor(color);
    return bar;
  };
  const Bar bar{make(lines, ColorOf(net)), make(shades, Shade(ColorOf(net)))};
  bars_[Board::Middle(net, line)] = bar;
  const Vec2 from = GetTargetItem(net, line.from.row, line.from.column)->Host().Offset();
  const Vec2 to = GetTargetItem(net, line.to.row, line.to.column)->Host().Offset();
  const auto show = [bar, from, to](float part) {
    // The bar may have been destroyed while it was still growing, as when the board is cleared.
    if (!bar.line) return;
    const Vec2 end = from + (to - from) * part;
    Span(*bar.line, from, end);
    Span(*bar.shade, from - Vec2{0, kDepth}, end - Vec2{0, kDepth});
  };
  RefreshDots(net, line);
  // The user's own line and those of a recovery stand at once. Only one that comes from the server
  // during play grows, with a click.
  if (!isSlow) return show(1);
  AudioManager::Instance().PlaySound("Click");
  Tween::Number(0, 1, kSeconds, Bind(this, show));
}

void BattleGame1Page::RefuseLine(int net, const Line& line) {
  // Erased first, as `RefreshDots` below asks the board which dots are still joined.
  board_.Erase(net, line);
  const auto found = bars_.find(Board::Middle(net, line));
  if (found != bars_.end()) {
    for (const auto& bar : {found->second.line, found->second.shade})
      Shake(bar->Host()).Then(Bind(bar.Get(), [bar] { bar->Host().Destroy(); }));
    // Forgotten at once, though the bar still shakes: the same line can be drawn again meanwhile
    // and gets its own entry.
    bars_.erase(found);
  }
  RefreshDots(net, line);
}

Tween BattleGame1Page::Shake(SceneObject& object) {
  constexpr float kSeconds = 0.35f, kFar = 14, kTimes = 3;
  const auto move = [&object, place = object.Offset()](float time) {
    // Three swings that die away: the first reaches almost 13 at a twelfth of the time, and at the
    // end the way is 0, so the object is back in its place.
    const float way = std::sin(time * kTimes * 2 * std::numbers::pi_v<float>) * (1 - time) * kFar;
    object.SetOffset(place + Vec2{way, 0});
  };
  return Tween::Number(0, 1, kSeconds, Bind(&object, move));
}

void BattleGame1Page::RefreshDots(int net, const Line& line) {
  for (const battle::Dot& dot : {line.from, line.to}) {
    const auto isJoined = [&](int down, int right) {
      return board_.IsDrawn(net, {dot, {dot.row + down, dot.column + right}});
    };
    // A dot stays used as long as one line in any of the four directions holds it, even when
    // another has just been refused.
    GetTargetItem(net, dot.row, dot.column)
        ->SetUsed(isJoined(0, 1) || isJoined(1, 0) || isJoined(0, -1) || isJoined(-1, 0));
  }
}

void BattleGame1Page::ConnectAndNote(const BattleGame1Item& item1, const BattleGame1Item& item2) {
  if (!isSelfRound || !canOperation || !CanConnect(item1, item2)) return;
  // Locked before anything is sent, so that a second drag can't draw another line in the same
  // turn.
  canOperation = false;
  const Line line{item1.Dot(), item2.Dot()};
  DrawLine(item1.Net(), line, false);
  unconfirmed_ = line;
  // Asked after `DrawLine`, since the new line may be the one that wins.
  const bool isWon = board_.HasWon(item1.Net());
  SendOperationAction(line.Text(), true, isWon, isWon);
}

void BattleGame1Page::GetUserOperationAction(const wire::BattleAction_S2C& action) {
  const int net = NetOf(action.user_id());
  const auto line = Line::Read(action.action());
  // What comes from an unknown user, can't be read or isn't a line of the board is passed over.
  if (net < 0 || !line || !Board::IsLine(*line)) return;
  // The server has accepted the user's line, so the next change of turn leaves it standing. It was
  // drawn when the finger let go; the board decides below whether there is anything left to draw.
  if (IsSelf(action.user_id())) unconfirmed_.reset();
  if (board_.CanDraw(net, *line)) DrawLine(net, *line, true);
}

// ---- The finger's line

void BattleGame1Page::ShowPreviewLine(const BattleGame1Item& item, Vec2 end) {
  previewLine->SetActive(true);
  previewLine->SetColor(ColorOf(item.Net()).WithAlpha(0.5f));
  Span(*previewLine, item.Host().Offset(), end);
}

void BattleGame1Page::HidePreviewLine() { previewLine->SetActive(false); }

void BattleGame1Page::StopDrag() {
  if (dragged) dragged->DragEnd();
}

// ---- What the server says

void BattleGame1Page::RoundChange(const wire::BattleRoundChange_S2C& turn) {
  if (!gameRunning) return;
  StopDrag();
  // The turn has passed on without the line coming back. It has to go before the board is asked
  // for a winner, or a refused line could seem to have won.
  if (unconfirmed_) RefuseLine(NetOf(UserInfoModel::Instance().userId), *unconfirmed_);
  unconfirmed_.reset();
  BattleGamePageBase::RoundChange(turn);
  if (board_.HasWon(0) || board_.HasWon(1)) ClearBoard();  // the next game of the match
}

void BattleGame1Page::ClearBoard() {
  board_ = {};
  bars_.clear();
  // Goes through the layers and not through `bars_`, which no longer knows the refused lines that
  // are still shaking.
  for (const auto& layer : {lines, shades})
    for (SceneObject* bar : layer->Children()) bar->Destroy();
  for (const auto& net : playerItemParents)
    for (auto* dot : net->GetAllBelow<BattleGame1Item>()) dot->SetUsed(false);
  InitGameRegion(NetOf(UserInfoModel::Instance().userId));
}

void BattleGame1Page::GameCountOver(const wire::BattleGameCountOver_S2C& over) {
  StopDrag();
  // The board still has its lines here; they are cleared with the next change of turn.
  ShowWinningWay();
  BattleGamePageBase::GameCountOver(over);
}

void BattleGame1Page::GameOver(const wire::BattleGameOver_S2C& over) {
  StopDrag();
  ShowWinningWay();
  BattleGamePageBase::GameOver(over);
}

void BattleGame1Page::GaveUp(const wire::BattleGameGaveUp_S2C& gaveUp) {
  StopDrag();
  BattleGamePageBase::GaveUp(gaveUp);
}

void BattleGame1Page::ShowWinningWay() {
  const Color gold{1, 0.78f, 0.24f, 1};
  for (int net : {0, 1}) {
    if (!board_.HasWon(net)) continue;
    float delay = 0;
    // Each line turns gold 0.08 seconds after the one before: the third starts at 0.24 and is done
    // at 0.54. `at` relies on every line of the board having its bar, which holds as long as both
    // are changed together.
    for (const Line& line : board_.ShortestWay(net))
      Tween::Tint(*bars_.at(Board::Middle(net, line)).line, gold, 0.3f).Delay(delay += 0.08f);
  }
}

void BattleGame1Page::Recover(const wire::BattleGameDataRecovery_S2C& state) {
  StopDrag();
  // What the server lists is all that counts now. An older line must not be refused later on a
  // board that was built anew.
  unconfirmed_.reset();
  BattleGamePageBase::Recover(state);
  ClearBoard();
  // Backwards from the one whose turn it is; one entry for each turn.
  const int next =
      NetOf(isSelfRound ? UserInfoModel::Instance().userId : state.opponent_user().user_id());
  for (int i = 0; i < state.actions_size(); ++i) {
    // With 5 entries and net 0 to move next, the last entry (`i` = 4) belongs to net 1, the one
    // before to net 0, and the first to net 1 again. An entry that can't be read still takes up
    // its turn, so the others keep their nets.
    const int net = (state.actions_size() - i) % 2 ? 1 - next : next;
    const auto line = Line::Read(state.actions(i));
    if (line && board_.CanDraw(net, *line)) DrawLine(net, *line, false);
  }
  // The winner has moved last, and the next turn is the loser's.
  if (board_.HasWon(1 - next)) SetTurn(!isSelfRound), canOperation = false;
}
