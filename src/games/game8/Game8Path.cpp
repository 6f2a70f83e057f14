/*
 * Draws a slide with its bar and shows the results on it. Show sets the colours and the bar's
 * range, which rings compare their height with. IsRaised decides from the fingers whether the bar
 * is up, and OnFrame makes the picture follow it. The two result methods flash a sign when a ring
 * hits the bar or lands.
 */
#include "games/game8/Game8Path.h"

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "game/kit/ColorOf.h"
#include "game/kit/RestingFingers.h"
#include "game/kit/SingleGameBase.h"

namespace game8 {

EXPOSE(Game8Path, background, attackerImage, resultTips, resultSign, flow, bullets, attacker,
       attackerBackground, correctPrompter, incorrectPrompter, plate, resultTipsText, number,
       ConfigID, AttackerTopY, AttackerBottomY, IsRaised, ShowResultWhenCollide, ShowResultWhenLand,
       Show)

namespace {
constexpr float kShown = 0.5f, kDash = 176;
const engine::Color kRight = ColorOf("#0F7F4C"), kWrong = ColorOf("#F44D5E");

// Comes up, stays for a moment and goes; again from the beginning when there is news meanwhile.
void Flash(SceneObject& sign) {
  // The sign stays active after fading out, at opacity 0; starting again from 1 makes it visible.
  sign.SetActive(true);
  Tween::Scale(sign, 1, 0.15f).From(0.5f).With(Ease::OutBack);
  Tween::Opacity(sign, 0, 0.12f).From(1.f).Delay(kShown);
}
}  // namespace

void Game8Path::Show(const Game8Color& color, const Game8RoundConfig& round) {
  HOTFIX(color, round);
  ConfigID = color.TrackID;
  engine::Color far = color.TrackColor * 0.86f;
  // Set after the multiplication, so that darkening can't make the background transparent.
  far.a = 1;
  background->SetColor(far);
  background->SetGradient(color.TrackColor, 180);
  // AckPosY is the middle of the bar: at 300 with a height of 80 it reaches from 260 to 340.
  AttackerTopY = round.AckPosY + round.AckHight / 2;
  AttackerBottomY = round.AckPosY - round.AckHight / 2;
  attacker->SetHeight(round.AckHight);
  attacker->SetPosition({0, round.AckPosY});
  attackerImage->SetSprite(Game().GetSpriteByDefaultAB("bar" + std::to_string(round.TrackCnt)));
  number->SetText(std::to_string(ConfigID));
  plate->SetActive(AchromatopsiaManger::IsAchromatopsia());
  // The pattern covers its distance at the speed of the rings, so both seem to slide together: at
  // 400 units a second, 176 units take 0.44 seconds.
  Tween::Offset(*flow, {0, 0}, kDash / round.MoveSpeed()).From(Vec2{0, kDash}).Loop();
}

float Game8Path::SpawnY() const { return Host().LocalRect().Top() - 30; }

bool Game8Path::IsRaised() const {
  return Game().IsOpen() && (isShown || !FingersOn(Host()).empty());
}

void Game8Path::OnFrame() {
  const bool isRaised = IsRaised();
  // The image's own state serves as memory of the last frame. Without this return the scaling
  // would start anew in each frame.
  if (isRaised == attackerImage->Host().IsActive()) return;
  attackerImage->SetActive(isRaised);
  attackerBackground->SetActive(!isRaised);
  if (isRaised) Tween::Scale(attackerImage->Host(), Vec2{1, 1}, 0.08f).From(Vec2{0.94f, 0.7f});
}

void Game8Path::ShowResultWhenCollide(bool isRight) {
  HOTFIX(isRight);
  resultTips->SetColor(isRight ? kRight : kWrong);
  resultSign->SetSprite(isRight ? "Common/Icon/check" : "Common/Icon/close");
  resultTipsText->SetText(Game().GetLanguage(isRight ? "game8.right" : "game8.wrong"));
  Flash(resultTips->Host());
}

// Hides the opposite sign first, as it may still be showing from the ring before.
void Game8Path::ShowResultWhenLand(bool isRight) {
  HOTFIX(isRight);
  (isRight ? incorrectPrompter : correctPrompter)->SetActive(false);
  Flash(isRight ? *correctPrompter : *incorrectPrompter);
}

}  // namespace game8
