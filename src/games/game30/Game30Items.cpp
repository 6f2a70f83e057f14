/*
 * Shows posts, lines and cells by switching prepared parts on and off and tinting them. The items
 * decide nothing about the game: they are told a look, and only lines remember theirs, so that a
 * repeated redraw starts no new motion. A cell has to be shown before it is marked, since Show
 * stores the colour that SetWrong returns to.
 */
#include "games/game30/Game30Items.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"

namespace game30 {

EXPOSE(PointItem, hole, post, last, gate, select, gatePlate, core)
EXPOSE(LineItem, dots, rail, shadow, bar, stripe)
EXPOSE(GridItem, txt_LineNumTips, grass, ground)

namespace {

const engine::Color kWhite = ColorOf("#FFFFFF"), kWrong = ColorOf("#F44D5E"),
                    kGold = ColorOf("#FFD23F");

}  // namespace

void PointItem::SetLook(Look look) {
  const bool isGate = look == Look::Gate || look == Look::WrongGate;
  hole->SetActive(look == Look::Free);
  // The last post is an ordinary post with a mark on top, so both parts are on.
  post->SetActive(look == Look::Post || look == Look::Last);
  last->SetActive(look == Look::Last);
  gate->SetActive(isGate);
  gatePlate->SetColor(look == Look::WrongGate ? kWrong : ColorOf("#22B573"));
}

void PointItem::SetSelect(bool selected) { select->SetActive(selected); }

void PointItem::Victory(float delay) { Tween::Tint(*core, kGold, 0.15f).Delay(delay); }

void LineItem::SetLook(Checker::Look look, bool fromFirst) {
  using Look = Checker::Look;
  // A new line counts as Normal, so a first call with Normal leaves the parts as they were made.
  if (look == look_) return;
  // Read before the rail is switched, to tell a new rail from one that only changes its colour.
  const bool wasRail = rail->ActiveSelf();
  look_ = look;
  dots->SetActive(look == Look::Dotted);
  rail->SetActive(look != Look::Dotted && look != Look::Normal);
  bar->SetColor(look == Look::Wrong ? kWrong : kWhite);
  stripe->SetColor(look == Look::Wrong           ? ColorOf("#FFB3BC")
                   : look == Look::MultipleRight ? ColorOf("#4388FF")
                                                 : ColorOf("#F3D3A2"));
  if (!rail->ActiveSelf() || wasRail) return;
  // A rail 100 wide starts 20 wide with its middle at -40, so it reaches from -50 to -30 and grows
  // out of the first end; otherwise it starts at +40.
  const float away = fromFirst ? -0.5f : 0.5f;
  Tween::Scale(*rail, {1, 1}, 0.1f).From(Vec2{0.2f, 1});
  Tween::Position(*rail, {}, 0.1f).From(Vec2{away * 0.8f * Host().Width(), 0});
}

void LineItem::Victory(float delay) {
  Tween::Tint(*stripe, kGold, 0.15f).Delay(delay);
  Tween::Scale(*rail, {1, 1.3f}, 0.12f).Delay(delay).PingPong(1);
}

void GridItem::Show(int number, bool isDark) {
  if (isDark) ground->SetColor(ColorOf("#FFD383"));
  // Taken after the dark tint, so that a dark cell returns to its own shade.
  calm_ = ground->GetColor();
  grass->SetActive(number < 0);
  txt_LineNumTips->Host().SetActive(number >= 0);
  txt_LineNumTips->SetText(std::to_string(number));
}

void GridItem::SetWrong(bool isWrong) {
  // Without a number the text is switched off, and the cell keeps its colour.
  if (!txt_LineNumTips->IsActive()) return;
  Tween::Tint(*ground, isWrong ? ColorOf("#D42B3F") : calm_, 0.1f);
  Tween::Tint(*txt_LineNumTips, isWrong ? kWhite : ColorOf("#7A4304"), 0.1f);
}

}  // namespace game30
