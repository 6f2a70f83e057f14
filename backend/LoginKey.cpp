/*
 * Holds an RSA key pair and opens login documents with it in two steps: RSA yields an AES key, and
 * that key yields the text. `PublicXml()` gives out the half needed for sealing, while `Keep()`
 * writes the whole pair as PEM text that the second constructor reads back. Helper objects of
 * OpenSSL are freed in the function that made them, before its result is judged, so that a failure
 * leaks nothing.
 */
#include "backend/LoginKey.h"

#include <openssl/core_names.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>

#include <stdexcept>

namespace backend {
namespace {
// Four characters make three bytes. `EVP_DecodeBlock` counts the padding as zero bytes, so these
// are cut off by hand: "TQ==" decodes to 3 bytes, loses one for each of the two tests below, and
// leaves 1.
std::optional<std::string> FromBase64(std::string_view text) {
  if (text.empty() || text.size() % 4 != 0) return {};
  std::string bytes(text.size() / 4 * 3, '\0');
  if (EVP_DecodeBlock(reinterpret_cast<uint8_t*>(bytes.data()),
                      reinterpret_cast<const uint8_t*>(text.data()),
                      static_cast<int>(text.size())) < 0)
    return {};
  bytes.resize(bytes.size() - text.ends_with('=') - text.ends_with("=="));
  return bytes;
}

// Writes the number with its highest byte first and no leading zeros. An exponent of 65537 is the
// bytes 1, 0, 1 and becomes "AQAB".
std::string NumberAsBase64(const EVP_PKEY* key, const char* name) {
  BIGNUM* number = nullptr;
  EVP_PKEY_get_bn_param(key, name, &number);
  std::string bytes(static_cast<size_t>(BN_num_bytes(number)), '\0');
  BN_bn2bin(number, reinterpret_cast<uint8_t*>(bytes.data()));
  BN_free(number);
  // One more than the text needs, for the zero that `EVP_EncodeBlock` puts at its end. The resize
  // then cuts it off.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  text.resize(static_cast<size_t>(EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()),
                                                  reinterpret_cast<const uint8_t*>(bytes.data()),
                                                  static_cast<int>(bytes.size()))));
  return text;
}
}  // namespace

LoginKey::LoginKey(unsigned bits) : key_(EVP_RSA_gen(bits), EVP_PKEY_free) {
  if (!key_) throw std::runtime_error("cannot make a login key");
}

LoginKey::LoginKey(const std::string& kept) : key_(nullptr, EVP_PKEY_free) {
  BIO* text = BIO_new_mem_buf(kept.data(), static_cast<int>(kept.size()));
  key_.reset(PEM_read_bio_PrivateKey(text, nullptr, nullptr, nullptr));
  BIO_free(text);
  if (!key_) throw std::runtime_error("the login key is damaged");
}

std::string LoginKey::Keep() const {
  BIO* text = BIO_new(BIO_s_mem());
  PEM_write_bio_PrivateKey(text, key_.get(), nullptr, nullptr, 0, nullptr, nullptr);
  char* bytes = nullptr;
  const long size = BIO_get_mem_data(text, &bytes);
  // Copied before the BIO is freed, as `bytes` points into its memory.
  const std::string kept(bytes, static_cast<size_t>(size));
  BIO_free(text);
  return kept;
}

std::string LoginKey::PublicXml() const {
  return "<RSAKeyValue><Modulus>" + NumberAsBase64(key_.get(), OSSL_PKEY_PARAM_RSA_N) +
         "</Modulus><Exponent>" + NumberAsBase64(key_.get(), OSSL_PKEY_PARAM_RSA_E) +
         "</Exponent></RSAKeyValue>";
}

std::optional<std::string> LoginKey::Open(std::string_view data, std::string_view param) const {
  const auto sealedKey = FromBase64(param), sealed = FromBase64(data);
  if (!sealedKey || !sealed) return {};

  // No result can be longer than the RSA modulus. `keySize` goes in as the room there is and comes
  // back as the length found.
  std::string key(static_cast<size_t>(EVP_PKEY_get_size(key_.get())), '\0');
  size_t keySize = key.size();
  EVP_PKEY_CTX* opening = EVP_PKEY_CTX_new(key_.get(), nullptr);
  const bool isOurs =
      EVP_PKEY_decrypt_init(opening) == 1 &&
      EVP_PKEY_CTX_set_rsa_padding(opening, RSA_PKCS1_PADDING) == 1 &&
      EVP_PKEY_decrypt(opening, reinterpret_cast<uint8_t*>(key.data()), &keySize,
                       reinterpret_cast<const uint8_t*>(sealedKey->data()), sealedKey->size()) == 1;
  EVP_PKEY_CTX_free(opening);
  // AES-256 takes exactly 32 bytes and is not told the length, so any other size has to stop here.
  if (!isOurs || keySize != 32) return {};

  // Leaves room for one more block than the input has, which OpenSSL may ask of the output.
  std::string text(sealed->size() + 16, '\0');
  auto* out = reinterpret_cast<uint8_t*>(text.data());
  int size = 0, rest = 0;
  EVP_CIPHER_CTX* cipher = EVP_CIPHER_CTX_new();
  // The last call checks the padding, so a wrong key or a cut text usually shows only there.
  const bool isWhole =
      EVP_DecryptInit_ex(cipher, EVP_aes_256_ecb(), nullptr,
                         reinterpret_cast<const uint8_t*>(key.data()), nullptr) == 1 &&
      EVP_DecryptUpdate(cipher, out, &size, reinterpret_cast<const uint8_t*>(sealed->data()),
                        static_cast<int>(sealed->size())) == 1 &&
      EVP_DecryptFinal_ex(cipher, out + size, &rest) == 1;
  EVP_CIPHER_CTX_free(cipher);
  if (!isWhole) return {};
  // The two lengths together leave out the padding.
  text.resize(static_cast<size_t>(size + rest));
  return text;
}

}  // namespace backend
