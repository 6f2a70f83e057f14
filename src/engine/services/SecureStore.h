#pragma once
#include <string>

namespace engine {

// Secrets such as the login token: in the secret service of the desktop session, or else in an
// encrypted file of the data folder, whose key lies in a file of its own; only the user can read
// both. A stepped run always uses the file. Main thread only.
class SecureStore {
 public:
  // Empty when there is none.
  static std::string Get(const std::string& key);
  static bool Set(const std::string& key, const std::string& value);
  // True once the secret can be read no more.
  static bool Delete(const std::string& key);
};

}  // namespace engine
