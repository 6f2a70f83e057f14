#pragma once
#include <openssl/types.h>

#include <filesystem>
#include <string>

namespace pack {

// An Ed25519 key pair in a PEM file. A missing file gets a fresh pair that only its owner can read.
class SigningKey {
 public:
  explicit SigningKey(const std::filesystem::path& file);
  ~SigningKey();
  SigningKey(const SigningKey&) = delete;
  SigningKey& operator=(const SigningKey&) = delete;

  std::string Sign(const std::string& bytes) const;  // 64 bytes
  std::string PublicPem() const;

 private:
  EVP_PKEY* key_ = nullptr;
};

}  // namespace pack
