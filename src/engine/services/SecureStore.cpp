/*
 * Keeps secrets in the desktop's secret service, or in an encrypted JSON file when that can't be
 * used. `Set` and `Delete` first read the file, then try the service, and at last bring the file's
 * entry into line, because `Get` believes the file before it asks the service. `ReadFile` and
 * `WriteFile` handle the whole set of entries at once and share `Crypt`, which both seals and
 * opens.
 */
#include "engine/services/SecureStore.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/Clock.h"
#include "engine/services/Files.h"
#include "engine/services/Log.h"
#include "engine/services/SecretService.h"

namespace engine {
namespace {
using Json = nlohmann::ordered_json;
using Result = SecretService::Result;

// The encrypted file: nonce, tag, then the secrets as JSON, AES-256-GCM.
constexpr int kKey = 32, kNonce = 12, kTag = 16;

std::string KeyPath() { return Files::DataFolder() + "/secrets.key"; }
std::string FilePath() { return Files::DataFolder() + "/secrets"; }

unsigned char* Data(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

// Empty when no random bytes could be had; callers must check for that before they use the result.
std::string RandomBytes(int size) {
  std::string bytes(static_cast<size_t>(size), '\0');
  return RAND_bytes(Data(bytes), size) == 1 ? bytes : "";
}

// `tag` is checked when opening and filled in when sealing.
std::optional<std::string> Crypt(bool seal, std::string key, std::string nonce, std::string text,
                                 std::string& tag) {
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                           EVP_CIPHER_CTX_free);
  // GCM adds no padding, so the result is as long as the text.
  std::string out(text.size(), '\0');
  int size = 0, rest = 0;
  // The order matters: when opening, the tag must be set before the final step, which fails if it
  // does not match; when sealing, the tag exists only after that step. No nonce length is set,
  // since 12 bytes is the default for GCM.
  const bool good =
      EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Data(key), Data(nonce), seal) &&
      EVP_CipherUpdate(context.get(), Data(out), &size, Data(text),
                       static_cast<int>(text.size())) &&
      (seal || EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, kTag, tag.data())) &&
      EVP_CipherFinal_ex(context.get(), Data(out) + size, &rest) &&
      (!seal || EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, kTag, tag.data()));
  // Key and text were passed by value, so this wipes the copies made for this call and leaves the
  // caller's strings as they are.
  OPENSSL_cleanse(key.data(), key.size());
  OPENSSL_cleanse(text.data(), text.size());
  if (!good) return {};
  return out;
}

bool IsHidden(const std::string& path) { return Files::Exists(path) && !Files::Read(path); }

// None while a file can't be read: it is left as it is.
std::optional<Json> ReadFile() {
  if (IsHidden(FilePath()) || IsHidden(KeyPath())) return {};
  const auto file = Files::Read(FilePath());
  // No file yet is the normal state before the first write, and no error.
  if (!file) return Json::object();
  const auto key = Files::Read(KeyPath());
  // Nonce and tag take 28 bytes, and at least one byte of text must follow. An empty set is sealed
  // as "{}" and so makes a file of 30 bytes.
  if (key && key->size() == kKey && file->size() > kNonce + kTag) {
    std::string tag = file->substr(kNonce, kTag);
    const auto text = Crypt(false, *key, file->substr(0, kNonce), file->substr(kNonce + kTag), tag);
    if (text) {
      // With `false`, broken JSON throws nothing and gives a discarded value, which is no object.
      Json secrets = Json::parse(*text, nullptr, false);
      if (secrets.is_object()) return secrets;
    }
  }
  // The contents count as empty from here on, so the next successful write replaces the file.
  Log::Error("Cannot decrypt " + FilePath());
  return Json::object();
}

bool WriteFile(const Json& secrets) {
  std::string key = Files::Read(KeyPath()).value_or("");
  // A new key is stored before anything is sealed with it; if that fails, the old secrets file is
  // left untouched.
  if (key.size() != kKey) {
    key = RandomBytes(kKey);
    if (key.empty() || !Files::Write(KeyPath(), key)) return false;
  }
  // Drawn anew for each write, because GCM loses its protection when a nonce is used twice with
  // the same key.
  const std::string nonce = RandomBytes(kNonce);
  std::string tag(kTag, '\0');
  // `replace` puts a substitute character in place of invalid UTF-8, where `dump` would otherwise
  // throw.
  const auto sealed =
      nonce.empty() ? std::nullopt
                    : Crypt(true, key, nonce,
                            secrets.dump(-1, ' ', false, Json::error_handler_t::replace), tag);
  return sealed && Files::Write(FilePath(), nonce + tag + *sealed);
}

bool UsesService() { return !Clock::IsStepped(); }
}  // namespace

// An entry of the file is always newer than that of the service, which may have been out of reach
// when it was made; an empty one stands for a secret that was deleted meanwhile.
std::string SecureStore::Get(const std::string& key) {
  // A file that can't be read counts as empty here, so the service is still asked; `Set` and
  // `Delete` give up in that case, to avoid overwriting it.
  const Json secrets = ReadFile().value_or(Json::object());
  const auto found = secrets.find(key);
  if (found != secrets.end()) return found->is_string() ? found->get<std::string>() : "";
  std::string value;
  if (UsesService()) SecretService::Get(key, value);
  return value;
}

bool SecureStore::Set(const std::string& key, const std::string& value) {
  auto secrets = ReadFile();
  if (!secrets) return false;
  // The service has the new value, so an older entry in the file must go, or `Get` would return
  // that one. Without such an entry nothing is written.
  if (UsesService() && SecretService::Set(key, value) == Result::Done)
    return secrets->erase(key) == 0 || WriteFile(*secrets);
  (*secrets)[key] = value;
  return WriteFile(*secrets);
}

bool SecureStore::Delete(const std::string& key) {
  auto secrets = ReadFile();
  if (!secrets) return false;
  // `None` will do as well: the service has no such secret. Only when it is out of reach does the
  // file get an empty entry, which hides whatever the service may still hold.
  if (UsesService() && SecretService::Delete(key) != Result::Missing)
    return secrets->erase(key) == 0 || WriteFile(*secrets);
  (*secrets)[key] = "";
  return WriteFile(*secrets);
}

}  // namespace engine
