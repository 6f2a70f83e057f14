/*
 * Draws one cell of the plate. Show picks the pictures by size and ring and turns them to the
 * sector; SetNum, ShowWrongSum and SetSelet then change the cell's state, and Paint derives the
 * colours from all flags together. Show must come first, since the others read the model it keeps.
 */
#include "games/game45/Game45Item.h"

#include <cmath>
#include <numbers>

#include "game/kit/ColorOf.h"
#include "game/kit/FitText.h"
#include "game/kit/SingleGameBase.h"
#include "games/game45/Game45Rules.h"

namespace game45 {

EXPOSE(Game45Item, icon, vine, mark, numText, SetNum, SetSelet, Show)

namespace {
// As the pictures are drawn.
constexpr float kInner = 74, kOuter = 446;

}  // namespace

void Game45Item::Show(const Game45ItemModel& model) {
  HOTFIX(model);
  model_ = model;
  const auto size = static_cast<float>(model.size);
  // The half leads to the middle of the sector: sector 0 of 3 lies at 60 degrees.
  const float angle = (static_cast<float>(model.sector) + 0.5f) * 360 / size;
  const std::string name = std::to_string(model.size) + std::to_string(model.ring);
  const auto show = [&](const Ref<Image>& image, const std::string& sprite) {
    image->SetSprite(Game().GetSpriteByDefaultAB(sprite + name));
    image->SetNativeSize();
    image->Host().SetPosition({});
    image->Host().SetAngle(-angle);
  };
  show(icon, "cell");
  show(vine, "vine");
  vine->SetActive(model.isPrompt);

  const float width = (kOuter - kInner) / size;
  const float radius = kInner + (static_cast<float>(model.ring) + 0.5f) * width;
  const float turn = angle * std::numbers::pi_v<float> / 180;
  // Sine gives x and cosine y, so the angle runs clockwise from the top. Ring 0 of 3 has the
  // radius 74 + 62 = 136.
  middle_ = Vec2{std::sin(turn), std::cos(turn)} * radius;
  mark->Host().SetPosition(middle_);
  numText->Host().SetPosition(middle_);
  isSelet_ = isRepetition_ = isWrongSum_ = false;
  Paint();
}

void Game45Item::SetNum(int num, bool isRepetition) {
  HOTFIX(num, isRepetition);
  // Three digits are no wider than their ring.
  const float ring = (kOuter - kInner) / static_cast<float>(model_.size);
  ShowFitted(*numText, num == Game45Board::kEmpty ? "" : std::to_string(num),
             model_.size == 3 ? 76 : 62, ring * 0.88f);
  isRepetition_ = isRepetition;
  // A wrong sum was judged with the old number.
  isWrongSum_ = false;
  Paint();
}

void Game45Item::ShowWrongSum() {
  isWrongSum_ = true;
  Paint();
}

void Game45Item::SetSelet(bool isSelet) {
  HOTFIX(isSelet);
  isSelet_ = isSelet;
  Paint();
}

void Game45Item::Paint() {
  const bool isEven = model_.sector % 2 == 0;
  // The first that holds wins: selection covers a wrong sum, which covers the usual colours that
  // alternate by sector.
  icon->SetColor(ColorOf(isSelet_          ? "#FFE08A"
                         : isWrongSum_     ? (model_.isPrompt ? "#C2680F" : "#FFD2A1")
                         : model_.isPrompt ? (isEven ? "#2C57C6" : "#3A6BE0")
                                           : (isEven ? "#D3E0FF" : "#E2EBFF")));
  // Red on blue can't be read.
  mark->SetActive(isRepetition_ && model_.isPrompt);
  numText->SetColor(ColorOf(isRepetition_ ? "#D92645" : model_.isPrompt ? "#FFFFFF" : "#2449B8"));
}

}  // namespace game45
