#pragma once
#include <string>

#include "account/UserInfoModel.h"

// The address of a page for this user: what stands in braces becomes the number that is shown.
inline std::string UserLink(std::string pattern) {
  const std::string& number = UserInfoModel::Instance().displayUserId;
  for (size_t from = 0; (from = pattern.find('{', from)) != pattern.npos; from += number.size()) {
    const size_t to = pattern.find('}', from);
    if (to == pattern.npos) break;
    pattern.replace(from, to + 1 - from, number);
  }
  return pattern;
}
