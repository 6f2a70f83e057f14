#pragma once
#include <string>

namespace engine {

// The password store of the desktop session, where there is one. Its library is loaded at the first
// use. A service that does not answer within two seconds counts as missing for the rest of the run.
class SecretService {
 public:
  enum class Result { Done, None, Missing };

  static Result Get(const std::string& key, std::string& value);
  static Result Set(const std::string& key, const std::string& value);
  static Result Delete(const std::string& key);
};

}  // namespace engine
