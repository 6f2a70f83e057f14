/*
 * Shows one box on its rope, from its arrival to its end. SetProperty fills a new box, and Hang
 * moves it as it sinks. Boom and Drown are the two ends: both start their tweens and hand the last
 * one to Leave, which destroys the object afterwards.
 */
#include "games/game16/Game16Entity.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"
#include "game/kit/FitText.h"
#include "game/kit/SingleGameBase.h"

namespace game16 {

EXPOSE(Game16Entity, Pic, Content, rope, HitFrameAnim, splash, corner, line, SetProperty, Boom,
       Drown)

void Game16Entity::SetProperty(const Box& box) {
  HOTFIX(box);
  // The width comes before the text, because Write fits the sum into the width of the host.
  Host().SetWidth(box.width);
  Write(box.formula.Formula);
  HitFrameAnim->SetActive(false);
  splash->SetActive(false);
  // From here on only golden boxes are changed; the others keep the sprite and colour they were
  // made with.
  if (!box.isSpecial) return;
  Pic->SetSprite(Host().GetAbove<SingleGameBase>()->GetSpriteByDefaultAB("gold"));
  Content->SetColor(ColorOf("#5E3600"));
}

void Game16Entity::Come() {
  // The wait is as long as Boom takes to fade a picture: 0.15 + 0.2 = 0.35 seconds.
  constexpr float kSeconds = 0.18f, kAfter = 0.35f;
  Tween::Scale(Host(), 1, kSeconds).From(0.6f).With(Ease::OutBack).Delay(kAfter);
  Tween::Opacity(Host(), 1, kSeconds).From(0.f).Delay(kAfter);
}

void Game16Entity::Hang(Vec2 place, float rail) {
  Host().SetPosition(place);
  // The line fills the gap up to the rail: rail 300, box at 100 and line at 50 give 150. A box
  // still above the rail gets 0 instead of a negative height.
  line->SetHeight(std::max(0.f, rail - place.y - line->Position().y));
}

// Nobody else knows it any more.
void Game16Entity::Leave(Tween last) {
  // Game16Node finds boxes by their number as name, so renaming takes this one out of its reach
  // while it still plays its end.
  Host().SetName("gone");
  last.Then(Bind(this, [this] { Host().Destroy(); }));
}

void Game16Entity::Boom() {
  HOTFIX();
  HitFrameAnim->SetActive(true);
  Tween::Scale(*HitFrameAnim, 1.3f, 0.4f).From(0.5f).With(Ease::OutQuad);
  Tween::Opacity(*HitFrameAnim, 0, 0.25f).Delay(0.2f);
  Tween::Scale(Pic->Host(), 1.12f, 0.1f).Then(Tween::Scale(Pic->Host(), 0.7f, 0.2f));
  Tween::Opacity(Pic->Host(), 0, 0.2f).Delay(0.15f);
  Tween::Opacity(*rope, 0, 0.15f);
  // This tween must end last, as Leave destroys the host with it: it ends after 0.6 seconds, the
  // others after 0.45 at most.
  Leave(Tween::Opacity(Content->Host(), 0, 0.2f).Delay(0.4f));
}

void Game16Entity::Write(const std::string& sum) {
  constexpr float kSize = 72, kEdge = 16;
  ShowFitted(*Content, sum, kSize, Host().Width() - 2 * kEdge);
}

void Game16Entity::ShowAnswer(const FormulaModel& formula) {
  Write(formula.Formula + "=" + std::to_string(formula.Answer));
}

void Game16Entity::Drown(const Box& box) {
  HOTFIX(box);
  ShowAnswer(box.formula);
  splash->SetActive(true);
  Tween::Scale(*splash, {1, 1}, 0.25f).From(Vec2{0.6f, 0}).With(Ease::OutQuad);
  Tween::Opacity(*splash, 0, 0.25f).Delay(0.25f);
  Tween::Opacity(*rope, 0, 0.15f);
  constexpr float kRead = 0.8f;
  Tween::Position(Host(), Host().Position() - Vec2{0, 190}, 1.2f).Delay(kRead);
  // Fading ends at 0.8 + 0.9 + 0.3 = 2 seconds, together with the sinking that starts at 0.8 and
  // takes 1.2.
  Leave(Tween::Opacity(Host(), 0, 0.3f).Delay(kRead + 0.9f));
}

}  // namespace game16
