/*
 * Keeps the invited numbers as one text in the preferences and reduces written numbers to digits.
 */
#include "social/friends/InvitedNumbers.h"

#include "engine/Engine.h"
#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"

EXPOSE_RECORD(InvitedNumbers, Has, Add, Plain)

namespace {
// "#13800000001#13800000002"
std::string All() { return Preferences::GetText(ConstantUtils::todayInvitePhoneNumbers); }
}  // namespace

bool InvitedNumbers::Has(const std::string& phone) {
  // The closing # makes the last number match too, and a whole number is compared: 1380 isn't
  // found in #13800000001#.
  return (All() + "#").find("#" + phone + "#") != std::string::npos;
}

void InvitedNumbers::Add(const std::string& phone) {
  if (!Has(phone))
    Preferences::SetText(ConstantUtils::todayInvitePhoneNumbers, All() + "#" + phone);
}

std::string InvitedNumbers::Plain(const std::string& phone) {
  std::string digits;
  for (const char each : phone)
    if (each >= '0' && each <= '9') digits += each;
  constexpr size_t kLength = 11;
  // The code is cut only if 11 digits remain: 8613800000001 has 13 and loses its 86, while an
  // 11-digit number that starts with 86 stays whole.
  for (const std::string country : {"0086", "86"})
    if (digits.starts_with(country) && digits.size() == kLength + country.size())
      return digits.substr(country.size());
  return digits;
}
