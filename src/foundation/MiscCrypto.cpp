/*
 * Builds digests, Base64, AES and RSA encryption and random names on OpenSSL. Raw bytes travel in
 * std::string and leave as lowercase hex or as Base64 text. OpenSSL's objects sit in unique_ptr
 * with Free as deleter, so early returns and exceptions release them. Need turns a failed step
 * into std::runtime_error, which callers of the encrypting and decoding functions have to expect.
 * RSAEncrypt loads the key through ServerKey on each call, so a changed setting takes effect at
 * once.
 */
#include <openssl/bio.h>
#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/rsa.h>

#include <cstdio>
#include <memory>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/services/Files.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Settings.h"

namespace {

// The releasing function is a template argument, so the deleter stores nothing and the pointer
// stays as small as a bare one.
template <auto F>
struct Free {
  template <class T>
  void operator()(T* value) const {
    F(value);
  }
};
using Digest = std::unique_ptr<EVP_MD_CTX, Free<EVP_MD_CTX_free>>;
using Cipher = std::unique_ptr<EVP_CIPHER_CTX, Free<EVP_CIPHER_CTX_free>>;
using Key = std::unique_ptr<EVP_PKEY, Free<EVP_PKEY_free>>;
using KeyUse = std::unique_ptr<EVP_PKEY_CTX, Free<EVP_PKEY_CTX_free>>;
using BigNumber = std::unique_ptr<BIGNUM, Free<BN_free>>;
using Builder = std::unique_ptr<OSSL_PARAM_BLD, Free<OSSL_PARAM_BLD_free>>;
using Parameters = std::unique_ptr<OSSL_PARAM, Free<OSSL_PARAM_free>>;

const unsigned char* Raw(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Raw(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

// Two digits for each byte, high half first: 0xAF gives 10 and 15, so "af". The loop variable must
// be unsigned, or bytes from 0x80 up would shift to a negative index.
std::string Hex(std::string_view bytes) {
  std::string text;
  for (const unsigned char byte : bytes) {
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

// Empty input gives the empty text, not the digest of nothing. GetMD5HashFromFile differs: an
// empty file does get a digest.
std::string Hash(std::string_view input, const EVP_MD* kind) {
  if (input.empty()) return {};
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  EVP_Digest(input.data(), input.size(), digest, &length, kind, nullptr);
  return Hex({reinterpret_cast<char*>(digest), length});
}

void Need(bool good, const char* what) {
  if (!good) throw std::runtime_error(what);
}

// The public key of the back end, as an XML record of two Base64 numbers or as PEM.
Key ServerKey() {
  std::string text = Settings::Get("serverKey");
  // The local back end makes a key of its own and leaves it with the app's data.
  if (text.empty())
    text = engine::Files::Read(engine::Files::DataFolder() + "/backend/key.xml").value_or("");
  // PEM begins with a row of dashes, anything else is taken for XML. Text that is neither ends in
  // a null key, which RSAEncrypt reports.
  if (text.starts_with("-----")) {
    const std::unique_ptr<BIO, Free<BIO_free>> in(
        BIO_new_mem_buf(text.data(), static_cast<int>(text.size())));
    return Key(PEM_read_bio_PUBKEY(in.get(), nullptr, nullptr, nullptr));
  }
  pugi::xml_document xml;
  if (!xml.load_buffer(text.data(), text.size())) return nullptr;
  const auto number = [&](const char* name) {
    const std::string bytes =
        MiscUtils::DecodeBase64(xml.child("RSAKeyValue").child(name).text().get());
    return BigNumber(BN_bin2bn(Raw(bytes), static_cast<int>(bytes.size()), nullptr));
  };
  const BigNumber modulus = number("Modulus"), exponent = number("Exponent");
  const Builder builder(OSSL_PARAM_BLD_new());
  OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_N, modulus.get());
  OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_E, exponent.get());
  // The builder only refers to the two numbers until this call, so modulus and exponent have to
  // live at least this long.
  const Parameters parameters(OSSL_PARAM_BLD_to_param(builder.get()));
  const KeyUse use(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr));
  // Starting from null makes EVP_PKEY_fromdata create the object, which the returned Key then
  // owns.
  EVP_PKEY* key = nullptr;
  EVP_PKEY_fromdata_init(use.get());
  EVP_PKEY_fromdata(use.get(), &key, EVP_PKEY_PUBLIC_KEY, parameters.get());
  return Key(key);
}

}  // namespace

std::string MiscUtils::GetMd5Hash(std::string_view input) { return Hash(input, EVP_md5()); }
std::string MiscUtils::GetSha1Hash(std::string_view input) { return Hash(input, EVP_sha1()); }

// Reads in pieces of 262,144 bytes, so a large file needs no more memory than a small one. A file
// that cannot be opened gives the empty text without a line in the log.
std::string MiscUtils::GetMD5HashFromFile(const std::string& fileName) {
  const std::unique_ptr<std::FILE, Free<std::fclose>> file(std::fopen(fileName.c_str(), "rbe"));
  if (!file) return {};
  const Digest digest(EVP_MD_CTX_new());
  EVP_DigestInit_ex(digest.get(), EVP_md5(), nullptr);
  std::string piece(1 << 18, '\0');
  while (const size_t got = std::fread(piece.data(), 1, piece.size(), file.get()))
    EVP_DigestUpdate(digest.get(), piece.data(), got);
  // fread returns 0 at the end and on an error alike. Without this check a file read halfway would
  // get a digest that looks valid.
  if (std::ferror(file.get())) {
    LogUtils::LogError("Cannot read " + fileName);
    return {};
  }
  std::string bytes(EVP_MAX_MD_SIZE, '\0');
  unsigned length = 0;
  EVP_DigestFinal_ex(digest.get(), Raw(bytes), &length);
  return Hex({bytes.data(), length});
}

std::string MiscUtils::EncodeBase64(std::string_view source) {
  // Three bytes become four characters, and EVP_EncodeBlock adds a closing zero, hence the 1. For
  // 5 bytes that is 7 / 3 * 4 + 1 = 9, of which 8 are returned.
  std::string text((source.size() + 2) / 3 * 4 + 1, '\0');
  text.resize(static_cast<size_t>(
      EVP_EncodeBlock(Raw(text), Raw(source), static_cast<int>(source.size()))));
  return text;
}

std::string MiscUtils::DecodeBase64(std::string_view result) {
  if (result.empty()) return {};
  std::string bytes(result.size() / 4 * 3 + 3, '\0');
  const int length = EVP_DecodeBlock(Raw(bytes), Raw(result), static_cast<int>(result.size()));
  Need(length >= 0 && result.size() % 4 == 0, "no Base64");
  // EVP_DecodeBlock counts the padding as decoded zero bytes. "QQ==" reports 3 bytes; two signs of
  // padding leave 1, the letter A.
  const size_t filled = result.ends_with("==") ? 2 : result.ends_with('=') ? 1 : 0;
  bytes.resize(static_cast<size_t>(length) - filled);
  return bytes;
}

// Returns Base64. The length of the key in bytes picks the AES variant, and ECB takes no
// initialisation vector, so null is passed for it.
std::string MiscUtils::AesEncrypt(std::string_view str, std::string_view key) {
  if (str.empty() || key.empty()) return {};
  const EVP_CIPHER* kind = key.size() == 16   ? EVP_aes_128_ecb()
                           : key.size() == 24 ? EVP_aes_192_ecb()
                           : key.size() == 32 ? EVP_aes_256_ecb()
                                              : nullptr;
  Need(kind, "an AES key has 16, 24 or 32 bytes");
  const Cipher cipher(EVP_CIPHER_CTX_new());
  // Padding adds 1 to 16 bytes. For 20 bytes the update writes 16 and the final step another 16
  // behind them, so 32 of the 52 reserved are kept.
  std::string sealed(str.size() + 32, '\0');
  int length = 0, rest = 0;
  Need(EVP_EncryptInit_ex(cipher.get(), kind, nullptr, Raw(key), nullptr) == 1 &&
           EVP_EncryptUpdate(cipher.get(), Raw(sealed), &length, Raw(str),
                             static_cast<int>(str.size())) == 1 &&
           EVP_EncryptFinal_ex(cipher.get(), Raw(sealed) + length, &rest) == 1,
       "AES failed");
  sealed.resize(static_cast<size_t>(length + rest));
  return EncodeBase64(sealed);
}

// Asks for the length with a null output first, then encrypts into a buffer of that size. PKCS #1
// padding takes 11 bytes, so a key of 2048 bits carries at most 256 - 11 = 245 bytes of content.
// The padding is random, so equal content gives different results.
std::string MiscUtils::RSAEncrypt(std::string_view content) {
  if (content.empty()) return {};
  const Key key = ServerKey();
  Need(key != nullptr, "the setting serverKey holds no RSA key");
  const KeyUse use(EVP_PKEY_CTX_new(key.get(), nullptr));
  size_t length = 0;
  std::string sealed;
  Need(EVP_PKEY_encrypt_init(use.get()) == 1 &&
           EVP_PKEY_CTX_set_rsa_padding(use.get(), RSA_PKCS1_PADDING) == 1 &&
           EVP_PKEY_encrypt(use.get(), nullptr, &length, Raw(content), content.size()) == 1,
       "RSA failed");
  sealed.resize(length);
  Need(EVP_PKEY_encrypt(use.get(), Raw(sealed), &length, Raw(content), content.size()) == 1,
       "too long for the RSA key");
  // The second call sets length to what it really wrote.
  sealed.resize(length);
  return EncodeBase64(sealed);
}

std::string MiscUtils::NewGuid() {
  std::string bytes(16, '\0');
  Need(RAND_bytes(Raw(bytes), 16) == 1, "no secure source of chance");
  return Hex(bytes);
}

std::string MiscUtils::NewFileName() {
  std::string name = NewGuid();
  // The positions are those in the finished name, so they must be inserted in rising order. The 32
  // digits end up in groups of 8, 4, 4, 4 and 12, 36 characters in all.
  for (const size_t dash : {8u, 13u, 18u, 23u}) name.insert(dash, 1, '-');
  return name;
}
