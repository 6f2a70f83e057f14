/*
 * Keeps one table of the six abilities with their fixed page colours and the getters for their
 * values, and hands out references into it. All and Of pass what they return through Colored,
 * which fetches the style colours anew each time. The entries are shared, so a reference held from
 * before sees the new colours too.
 */
#include "share/Ability.h"

#include <algorithm>

#include "engine/template/Styles.h"
#include "foundation/MultilingualManager.h"

namespace {

// Takes 0xRRGGBB and gives full opacity: 0x2EBFB2 becomes about 0.18, 0.75 and 0.70. Red isn't
// masked, so a value above 24 bits would push it beyond 1.
constexpr engine::Color Hex(unsigned rgb) {
  return {static_cast<float>(rgb >> 16) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
          static_cast<float>(rgb & 255) / 255, 1};
}

using BrainValue = wire::BrainValue;
// Not constant, because Colored writes into it. The values go by position and must follow the
// order of the fields in Ability; color, tint, sign and text are left out and filled on access.
// The first entry is also the one that an unknown type gets.
std::array<Ability, 6> abilities{{
    {wire::MEMORY,
     "memory",
     "ability.memory",
     Hex(0x2EBFB2),
     Hex(0x0B7F86),
     Hex(0x075E66),
     Hex(0xE9FBF8),
     Hex(0xB4EFE7),
     {Hex(0xA0E9DF), Hex(0x7FDDD1), Hex(0x57CDBF)},
     &BrainValue::memory,
     &BrainValue::memory_progress},
    {wire::CALCULATE,
     "calculation",
     "ability.calculation",
     Hex(0x7FA5FF),
     Hex(0x3161E2),
     Hex(0x2249B8),
     Hex(0xF0F4FF),
     Hex(0xCBD9FF),
     {Hex(0xBCCEFF), Hex(0xA0B9FF), Hex(0x82A3FF)},
     &BrainValue::computing,
     &BrainValue::computing_progress},
    {wire::FOCUS,
     "focus",
     "ability.focus",
     Hex(0xB087FF),
     Hex(0x7344E2),
     Hex(0x5A2FC4),
     Hex(0xF5F0FF),
     Hex(0xDCCAFF),
     {Hex(0xCFB8FF), Hex(0xBC9BFF), Hex(0xA87FFA)},
     &BrainValue::attention,
     &BrainValue::attention_progress},
    {wire::REACTION,
     "reaction",
     "ability.reaction",
     Hex(0xFF7BA6),
     Hex(0xDB3270),
     Hex(0xAE1C54),
     Hex(0xFFF0F5),
     Hex(0xFFCADB),
     {Hex(0xFFBBD0), Hex(0xFFA3C0), Hex(0xFB84AA)},
     &BrainValue::reaction,
     &BrainValue::reaction_progress},
    {wire::REASONING,
     "reasoning",
     "ability.reasoning",
     Hex(0xFF9176),
     Hex(0xE5502A),
     Hex(0xB0360F),
     Hex(0xFFF2EE),
     Hex(0xFFCDBF),
     {Hex(0xFFBEAD), Hex(0xFFA791), Hex(0xFD8B70)},
     &BrainValue::reasoning,
     &BrainValue::reasoning_progress},
    {wire::SPATIAL,
     "spatial",
     "ability.spatial",
     Hex(0xFFC35E),
     Hex(0xF08E1C),
     Hex(0xC56A0A),
     Hex(0xFFF8EB),
     Hex(0xFFE0AF),
     {Hex(0xFFD699), Hex(0xFFCA7C), Hex(0xFEBB5C)},
     &BrainValue::space_imagine,
     &BrainValue::space_imagine_progress},
}};

// The style sheet can come late, and anew.
const Ability& Colored(Ability& ability) {
  // The four names come from one stem: "focus" leads to "focus", "focusTint", "focusSign" and
  // "focusTag". A new ability needs all four in the style sheet.
  const std::string style = ability.style;
  ability.color = engine::Styles::ColorOf(style);
  ability.tint = engine::Styles::ColorOf(style + "Tint");
  ability.sign = engine::Styles::ColorOf(style + "Sign");
  ability.text = engine::Styles::ColorOf(style + "Tag");
  return ability;
}

}  // namespace

const std::array<Ability, 6>& Ability::All() {
  // All six are coloured before the table goes out, as the caller may read any of them.
  std::ranges::for_each(abilities, Colored);
  return abilities;
}

const Ability& Ability::Of(int type) {
  // The type comes as a plain number, so one that the table doesn't know is possible; it ends at
  // the memory entry instead of failing.
  const auto found = std::ranges::find(abilities, type, &Ability::type);
  return Colored(found == abilities.end() ? abilities.front() : *found);
}

// Looked up at each call and not kept, so the table holds nothing but the id.
std::string Ability::Name() const { return MultilingualManager::GetTextDescribeFromId(nameId); }
