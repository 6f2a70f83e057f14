/*
 * Runs free colouring, where no colour is wrong. A tap on a colour goes to ChooseColorList, which
 * fills the second palette with its shades; that palette paints the board, and Painted then
 * updates the buttons. OnFinishClick closes the round and swaps the painting tools for the closing
 * view, and LoadRoundScene puts all of this back. Sharing is a chain of callbacks: OnShareClick
 * hides the controls and takes the plain picture, then OpenShard takes the one with the card and
 * shows the controls again.
 */
#include "games/game39/Game39Node.h"

#include <algorithm>
#include <sstream>

#include "engine/motion/Tween.h"
#include "foundation/Settings.h"
#include "game/kit/ColorOf.h"
#include "game/kit/GamePage.h"
#include "game/play/SingleGameManager.h"
#include "share/RuntimeTool.h"
#include "share/ShareNode.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/UIUtils.h"

namespace game39 {

EXPOSE(Game39Node, board, colors, shades, backBtn, bgBtn, finishBtn, shareBtn, btnClose, desk,
       buttom, tools, hint, bgOn, starParent, shareTip, sharImage, ChooseColorList, SetBgBtnStute,
       OnFinishClick, OnShareClick)

void Game39Node::InitGameDataAndPnl() {
  HOTFIX();
  constexpr int kCode = 185;
  // Kept from the untouched layout, because LowerBar pins the drawing anew at every step and needs
  // a fixed value to start from.
  below_ = board->Host().Pinned().bottom;
  ReadColors();
  board->palette = shades.Get();
  board->onPaint = [this] { Painted(); };
  colors->onChoose = [this](int color) { ChooseColorList(color); };
  shades->onChoose = [this](int) { RaiseChosen(); };
  backBtn->onTap = [this](GamePiece&) { board->Undo(); };
  bgBtn->onTap = [this](GamePiece&) { SetBgBtnStute(); };
  finishBtn->onTap = [this](GamePiece&) { OnFinishClick(); };
  PointerListener::SetClick(shareBtn, this, &Game39Node::OnShareClick);
  PointerListener::SetClick(btnClose, this, [] { SingleGameManager::Instance().GameExit(true); });
  sharImage->SetPicture(RuntimeTool::EncodeString2QRCode(Settings::Get("webSite"), kCode, kCode));
}

// Appends to offers_, so a second call would list every colour twice. Colours are later found by
// their position in this list.
void Game39Node::ReadColors() {
  for (const JsonData& row : GetJsonData("Game39Colors")) {
    Offer& offer = offers_.emplace_back();
    offer.circle = ColorOf(row["Circle"].Text().c_str());
    std::istringstream squares(row["Square"].Text());
    for (std::string hex; std::getline(squares, hex, ',');)
      offer.squares.push_back(ColorOf(hex.c_str()));
  }
}

void Game39Node::LoadRoundScene() {
  HOTFIX();
  board->Show("Game39DataConfig", Chosen().TryGetInt("MapId"));
  board->view->SetEnabled(true);
  std::vector<engine::Color> circles;
  for (const Offer& offer : offers_) circles.push_back(offer.circle);
  colors->Offer(circles);
  shades->Offer({});
  hint->SetActive(true);
  board->isGroundOpen = false;
  bgOn->SetActive(false);
  for (const auto& hidden : {btnClose, starParent, shareTip}) hidden->SetActive(false);
  tools->SetActive(true);
  LowerBar(0);
  shareBtn->SetActive(!!currentGamePage);
  Painted();
}

// ---- Colours

void Game39Node::ChooseColorList(int color) {
  HOTFIX(color);
  const Offer& offer = offers_.at(static_cast<size_t>(color));
  shades->Offer(offer.squares);
  hint->SetActive(false);
  const auto same = std::ranges::find(offer.squares, offer.circle);
  // Chooses the shade that equals the circle: the third of five gives 2 % 5 = 2. If none does, the
  // search ends at 5 and 5 % 5 picks the first. Each colour needs at least one shade, or this
  // would divide by zero.
  shades->Choose(static_cast<int>(same - offer.squares.begin()) % shades->Count());
  RaiseChosen();
}

void Game39Node::RaiseChosen() {
  constexpr float kHigh = 30;
  // Measured from the palette and not from where the shade is now, so repeated calls don't lift it
  // higher and higher.
  const float ground = shades->Host().LocalRect().Center().y;
  for (int i = 0; i < shades->Count(); ++i) {
    SceneObject& shade = shades->At(i).Host();
    const float y = ground + (i == shades->Chosen() ? kHigh : 0);
    Tween::Position(shade, {shade.Position().x, y}, 0.15f).With(Ease::OutQuad);
  }
}

void Game39Node::Painted() {
  backBtn->Host().SetTakesTouches(board->CanUndo());
  backBtn->SetPale(!board->CanUndo());
  finishBtn->SetPale(!board->IsFinished());
  // Without a game page this is the tutorial, where the first stroke that can be undone already
  // completes the task.
  if (!currentGamePage && board->CanUndo()) (void)Start(Taught());
}

Routine Game39Node::Taught() {
  // Closed during the pause, so OnFinishClick does nothing until RightAction has been called.
  SetOpen(false);
  co_await Seconds(1.2);
  RightAction();
}

void Game39Node::SetBgBtnStute() {
  HOTFIX();
  board->isGroundOpen = !board->isGroundOpen;
  bgOn->SetActive(board->isGroundOpen);
  TipManager::OpenTip(TipType::SimpleTip, board->isGroundOpen ? "800139201" : "800139202", 1.5f);
}

// ---- The end

void Game39Node::OnFinishClick() {
  HOTFIX();
  if (!IsOpen()) return;
  if (!board->IsFinished()) return board->ShowBlank();
  // From here on a second tap on the button returns at the check above.
  SetOpen(false);
  board->view->Reset();
  board->view->SetEnabled(false);
  PlayFanfare();
  tools->SetActive(false);
  btnClose->SetActive(true);
  starParent->SetActive(true);
  Tween::Number(0, 1, 0.25f, Bind(this, [this](float part) { LowerBar(part); }))
      .With(Ease::OutQuad);
}

// Part runs from 0, the bar in place, to 1, the bar 262 lower. Both edges move by the same amount:
// at 0.5 each has gone down by 131, so no gap opens between drawing and bar.
void Game39Node::LowerBar(float part) {
  constexpr float kFar = 262;  // one button is left
  buttom->Pin(0, 0, NAN, -kFar * part);
  const SceneObject::Distances edges = board->Host().Pinned();
  board->Host().Pin(edges.left, edges.right, edges.top, below_ - kFar * part);
}

void Game39Node::ShowControls(bool isShown) {
  buttom->SetActive(isShown);
  shareBtn->SetActive(isShown);
  if (currentGamePage) currentGamePage->ShowTop(isShown);
}

// One picture with the card is shared, one without it can be kept.
void Game39Node::OnShareClick() {
  HOTFIX();
  // The bar is inactive from here until OpenShard shows it again, which also keeps a second tap
  // from starting another pair of pictures.
  if (!buttom->ActiveSelf()) return;
  PlayTempSound("GameMug");
  ShowControls(false);
  UIUtils::PrintScreenNextFrame(Bind(this, [this](const Picture& plain) { OpenShard(plain); }));
}

void Game39Node::OpenShard(const Picture& plain) {
  shareTip->SetActive(true);
  // The plain picture is captured by value, because this callback runs after OpenShard has
  // returned. The card must be active before the second picture is asked for.
  UIUtils::PrintScreenNextFrame(Bind(this, [this, plain](const Picture& withCard) {
    shareTip->SetActive(false);
    ShowControls(true);
    ShareNode::OpenSharePanelForImage("ShareGame39SettleImage", withCard, plain);
  }));
}

Gesture Game39Node::Answer(bool right) {
  constexpr float kThinking = 1.5f;
  if (!IsOpen()) return {};
  const auto tap = [this](Vec2 place) {
    // The gesture is given relative to the middle of the desk, so the world position is made local
    // and the centre subtracted.
    return Gesture::Tap({*desk, desk->ToLocal(place) - desk->LocalRect().Center()}, kThinking);
  };
  // With no shade chosen yet the fourth colour is tapped, so the table must offer at least four.
  if (shades->Chosen() < 0) return tap(colors->At(3).Host().WorldRect().Center());
  for (int i = 0; i < board->Count(); ++i)
    if (board->Colors()[static_cast<size_t>(i)] == board->initColor)
      return tap(board->PlaceOf(i).Now());
  return tap(finishBtn->Host().WorldRect().Center());
}

}  // namespace game39
