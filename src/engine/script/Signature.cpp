/*
 * Checks an Ed25519 signature with OpenSSL; a key that can't be parsed gives false, like a
 * signature that doesn't fit.
 */
#include "engine/script/Signature.h"

#include <openssl/evp.h>
#include <openssl/pem.h>

#include <memory>

namespace engine {

bool IsSignedBy(std::string_view bytes, std::string_view signature, std::string_view publicKey) {
  const std::unique_ptr<BIO, decltype(&BIO_free)> pem(
      BIO_new_mem_buf(publicKey.data(), static_cast<int>(publicKey.size())), BIO_free);
  const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
      PEM_read_bio_PUBKEY(pem.get(), nullptr, nullptr, nullptr), EVP_PKEY_free);
  // PEM can hold other kinds of key, which would be verified by other rules.
  if (!key || !EVP_PKEY_is_a(key.get(), "ED25519")) return false;
  const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(),
                                                                        EVP_MD_CTX_free);
  const auto data = [](std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
  };
  // No digest is named, since Ed25519 does its own hashing and takes the message whole. Failures
  // may be negative as well as 0, hence the comparison with 1.
  return EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
         EVP_DigestVerify(context.get(), data(signature), signature.size(), data(bytes),
                          bytes.size()) == 1;
}

}  // namespace engine
