/*
 * Chooses the login address and moves on when one fails. Addresses still to be tried are in
 * allLoginUrls, failed ones in busyLoginUrls, and the current one is held by NetWorkConfigUtils.
 */
#include "account/LoginAddresses.h"

#include <algorithm>
#include <utility>

#include "engine/Random.h"
#include "engine/Words.h"
#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"
#include "foundation/LogUtils.h"
#include "foundation/NetWorkConfigUtils.h"
#include "foundation/Settings.h"
#include "share/RuntimeTool.h"

LoginAddresses::LoginAddresses() : allLoginUrls(engine::Words(Settings::Get("loginServers"))) {}

void LoginAddresses::Choose() {
  if (RuntimeTool::IsTestChannel()) return NetWorkConfigUtils::SetIpAndPort("");
  const std::string last = engine::Preferences::GetText(ConstantUtils::LastLoginUrl);
  // If the last address was the default one and isn't in the list, or the list is empty, nothing
  // is set here.
  if (std::ranges::count(allLoginUrls, last))
    NetWorkConfigUtils::SetIpAndPort(last);
  else if (!allLoginUrls.empty() && last != NetWorkConfigUtils::DefaultLoginUrl())
    NetWorkConfigUtils::SetIpAndPort(engine::Random::Main().Pick(allLoginUrls));
}

void LoginAddresses::RefreshRandomLoginUrl(const std::string& failedUrl) {
  if (RuntimeTool::IsTestChannel() || failedUrl != NetWorkConfigUtils::ipAndPort()) return;
  busyLoginUrls.push_back(failedUrl);
  const auto left = std::ranges::find(allLoginUrls, failedUrl);
  if (left != allLoginUrls.end()) allLoginUrls.erase(left);
  // With A and B in the list, a failure of A leads to B. When B fails too, the default address is
  // next, and A and B return to the list for another round.
  std::string next = NetWorkConfigUtils::DefaultLoginUrl();
  if (allLoginUrls.empty())
    allLoginUrls = std::exchange(busyLoginUrls, {});
  else
    next = engine::Random::Main().Pick(allLoginUrls);
  NetWorkConfigUtils::SetIpAndPort(next);
  engine::Preferences::SetText(ConstantUtils::LastLoginUrl, next);
  LogUtils::Log("切换登录地址：" + next, true);
}
