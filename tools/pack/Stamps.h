#pragma once
#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>

namespace pack {

// Remembers between runs what every file's digest was and what every bundle was made of, so that a
// run reads only files that changed.
class Stamps {
 public:
  explicit Stamps(const std::filesystem::path& file);
  void Save() const;

  // The MD5 of a file, read only when its size or time is a new one.
  std::string Digest(const std::filesystem::path& file);

  // Whether the bundle was made by this recipe and still lies there as it was made.
  bool Fresh(const std::string& bundle, const std::string& recipe,
             const std::filesystem::path& file);
  void Made(const std::string& bundle, const std::string& recipe,
            const std::filesystem::path& file);
  // Forgets bundles that are no longer asked for and tells their names.
  std::vector<std::string> Drop(const std::vector<std::string>& wanted);

 private:
  std::filesystem::path file_;
  nlohmann::json old_, files_, bundles_;
};

}  // namespace pack
