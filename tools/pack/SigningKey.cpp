/*
 * Keeps an Ed25519 key in a PEM file and signs bytes with it. The constructor reads the key, or
 * makes and stores one if the file is missing; it either ends with a usable key or throws, so Sign
 * and PublicPem don't check again. The object owns the key and frees it.
 */
#include "tools/pack/SigningKey.h"

#include <openssl/evp.h>
#include <openssl/pem.h>

#include "tools/pack/Bundle.h"
#include "tools/pack/Fault.h"

namespace pack {
namespace {

template <class Write>
std::string Pem(Write write) {
  BIO* memory = BIO_new(BIO_s_mem());
  write(memory);
  char* data = nullptr;
  const long length = BIO_get_mem_data(memory, &data);
  // The data still belongs to the BIO, so it is copied before the BIO is freed.
  std::string text(data, length);
  BIO_free(memory);
  return text;
}

}  // namespace

SigningKey::SigningKey(const std::filesystem::path& file) {
  if (!std::filesystem::exists(file)) {
    key_ = EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519");
    if (!key_) throw Fault(file, 0, "no key could be made");
    WriteFile(file, Pem([&](BIO* to) {
                PEM_write_bio_PrivateKey(to, key_, nullptr, nullptr, 0, nullptr, nullptr);
              }),
              true);
    return;
  }
  const std::string text = ReadFile(file);
  BIO* memory = BIO_new_mem_buf(text.data(), int(text.size()));
  key_ = PEM_read_bio_PrivateKey(memory, nullptr, nullptr, nullptr);
  BIO_free(memory);
  if (!key_ || !EVP_PKEY_is_a(key_, "ED25519")) {
    // The destructor doesn't run when a constructor throws, so the key is freed here; a null key
    // does no harm.
    EVP_PKEY_free(key_);
    throw Fault(file, 0, "no Ed25519 private key in PEM form");
  }
}

SigningKey::~SigningKey() { EVP_PKEY_free(key_); }

std::string SigningKey::Sign(const std::string& bytes) const {
  std::string signature(64, '\0');
  size_t length = signature.size();
  EVP_MD_CTX* context = EVP_MD_CTX_new();
  const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
  // Ed25519 does its own hashing: no digest is named, and the bytes go in with one call.
  const bool done = EVP_DigestSignInit(context, nullptr, nullptr, nullptr, key_) == 1 &&
                    EVP_DigestSign(context, reinterpret_cast<unsigned char*>(signature.data()),
                                   &length, data, bytes.size()) == 1;
  EVP_MD_CTX_free(context);
  if (!done) throw std::runtime_error("the script could not be signed");
  return signature;
}

std::string SigningKey::PublicPem() const {
  return Pem([&](BIO* to) { PEM_write_bio_PUBKEY(to, key_); });
}

}  // namespace pack
