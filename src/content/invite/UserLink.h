#pragma once
#include <string>

#include "account/UserInfoModel.h"

// The address of a page for this user: what stands in braces becomes the number that is shown.
inline std::string UserLink(std::string pattern) {
  for (size_t from; (from = pattern.find('{')) != pattern.npos;) {
    const size_t to = pattern.find('}', from);
    if (to == pattern.npos) break;
    pattern.replace(from, to + 1 - from, UserInfoModel::Instance().displayUserId);
  }
  return pattern;
}
