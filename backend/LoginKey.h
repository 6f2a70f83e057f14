#pragma once
#include <openssl/evp.h>

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace backend {

// The key pair under which the app seals what it logs in with.
class LoginKey {
 public:
  // A new pair.
  explicit LoginKey(unsigned bits = 2048);
  // One that was kept. Throws when it can't be read.
  explicit LoginKey(const std::string& kept);
  std::string Keep() const;

  // For the app's settings.
  std::string PublicXml() const;
  // The login document: `param` holds its own key, sealed with ours, and `data` the text under
  // that key, both in Base64. None when it was not made for this key pair.
  std::optional<std::string> Open(std::string_view data, std::string_view param) const;

 private:
  std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)> key_;
};

}  // namespace backend
