/*
 * Shows a ticket's words and takes the chosen ones: Show writes the known words and opens blanks
 * for the others, Fill puts a choice in, Word reads it back and Correct sets it right. A choice is
 * kept in the title's text alone, so Word has to be read before Correct. Field 0 has no blank; the
 * blank and the slip of another field are at its number less 1.
 */
#include "games/game22/Game22Item.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"
#include "game/kit/FitText.h"
#include "game/kit/SingleGameBase.h"

namespace game22 {

EXPOSE(Game22Item, head, bird, ticketTitles, blanks, slips, Ask, Fill, Show)

namespace {

constexpr const char* kHeads[]{"#E3F6F3", "#FFEDD9", "#E0EDFF"};

}  // namespace

void Game22Item::Show(const Game22Ticket& ticket, int type, bool isWhole) {
  HOTFIX(ticket, type, isWhole);
  // Taken once, before ShowFitted can change them, so that later fits start from the full size.
  if (sizes_.empty())
    for (const auto& title : ticketTitles) sizes_.push_back(title->FontSize());
  head->SetColor(ColorOf(kHeads[type - 1]));
  bird->SetSprite(Game().GetSpriteByDefaultAB("bird" + std::to_string(type)));
  for (int field = 0; field < kFields; ++field) {
    const auto at = static_cast<size_t>(field);
    const bool isShown = isWhole || ticket.IsShows[at];
    ticketTitles[at]->SetColor(ColorOf("#0B3D42"));
    Write(field, isShown ? ticket.TextList[at] : "");
    if (!field || blanks.empty()) continue;
    blanks[at - 1]->SetActive(!isShown);
    // Correct moves the title down, so it is put back on its blank here.
    ticketTitles[at]->Host().SetPosition(blanks[at - 1]->Host().Position());
    slips[at - 1]->SetActive(false);
  }
}

void Game22Item::Write(int field, const std::string& word) {
  const auto at = static_cast<size_t>(field);
  ShowFitted(*ticketTitles[at], word, sizes_[at], ticketTitles[at]->Host().Width());
}

void Game22Item::Ask(int field) {
  for (size_t i = 0; i < blanks.size(); ++i) {
    // -1 equals no field, as i + 1 starts at 1, so the last border goes.
    const bool isAsked = static_cast<int>(i) + 1 == field;
    blanks[i]->SetColor(ColorOf(isAsked ? "#FFFFFF" : "#DDF3F0"));
    blanks[i]->SetBorder(isAsked ? 8 : 0, ColorOf("#12978C"));
  }
}

void Game22Item::Fill(int field, const std::string& word) {
  Write(field, word);
  SceneObject& title = ticketTitles[static_cast<size_t>(field)]->Host();
  Tween::Offset(title, blanks[static_cast<size_t>(field) - 1]->Host().Position(), 0.2f)
      .From(blanks[static_cast<size_t>(field) - 1]->Host().Position() - Vec2{0, 200})
      .With(Ease::OutQuad);
  Tween::Opacity(title, 1, 0.12f).From(0.f);
}

const std::string& Game22Item::Word(int field) const {
  return ticketTitles[static_cast<size_t>(field)]->GetText();
}

void Game22Item::Correct(int field, const std::string& word) {
  constexpr float kAbove = 0.3f, kSmaller = 0.78f;  // parts of the field's height, of the size
  const auto at = static_cast<size_t>(field);
  Text &title = *ticketTitles[at], &slip = *slips[at - 1];
  Image& blank = *blanks[at - 1];
  // A copy, since the title gets the right word before the slip gets this one.
  const std::string chosen = title.GetText();
  if (chosen == word) return;
  ShowFitted(title, word, sizes_[at] * kSmaller, title.Host().Width());
  title.SetColor(ColorOf("#0F7F4C"));
  blank.SetColor(ColorOf("#D9F5E6"));
  if (chosen.empty()) return;
  slip.SetActive(true);
  slip.SetText(chosen);
  const Vec2 place = blank.Host().Position();
  const float height = blank.Host().Height();
  // With a height of 100, the slip sits 30 above the middle and the title 20 below it.
  slip.Host().SetPosition(place + Vec2{0, height * kAbove});
  Tween::Offset(title.Host(), place - Vec2{0, height * (0.5f - kAbove)}, 0.15f);
}

}  // namespace game22
