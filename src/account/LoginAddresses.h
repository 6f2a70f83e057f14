#pragma once
#include <string>
#include <vector>

// The addresses of the login service, from the setting "loginServers": one is chosen by chance, and
// left for another when it doesn't answer. A test channel has one server and stays with it.
class LoginAddresses {
 public:
  // How often one thing is asked again, each time at another address.
  static constexpr int kRetries = 3;

  LoginAddresses();
  // The address that worked last, if it is still one of them.
  void Choose();
  // Unless that was done since: several requests may fail at the same address.
  void RefreshRandomLoginUrl(const std::string& failedUrl);

  std::vector<std::string> allLoginUrls, busyLoginUrls;
};
