#pragma once
#include <cstdint>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct zip;

namespace engine {

class ArchiveSource;

// Bytes to read, and what keeps them in memory.
struct Bytes {
  std::string_view view;
  std::shared_ptr<const void> owner;
};

// A bundle: a ZIP file whose entries are read by name, from any thread. Entries that are stored
// unpacked are not copied: a font of 20 MB opens at once, and stays valid after the archive is
// gone.
class Archive {
 public:
  // None when the file is missing or broken; a log line says so once.
  static std::shared_ptr<const Archive> Open(const std::string& path);
  // The files that were found broken, or to hold something broken, since the process began.
  static std::vector<std::string> Broken();
  ~Archive();
  Archive(const Archive&) = delete;
  Archive& operator=(const Archive&) = delete;

  // Whether no other bundle has taken its place.
  bool IsCurrent() const;
  // In the order of the file, without folders.
  const std::vector<std::string>& Names() const { return names_; }
  bool Has(std::string_view name) const;
  // None when there is no such entry; also, with a log line, when it is broken or larger.
  std::optional<Bytes> Read(std::string_view name, int64_t mostBytes = int64_t{256} << 20) const;

 private:
  Archive() = default;
  std::optional<Bytes> ReadEntry(uint64_t index, int64_t mostBytes) const;

  std::string path_;
  std::unique_ptr<ArchiveSource> source_;
  zip* zip_ = nullptr;
  std::vector<std::string> names_;
  std::unordered_map<std::string, uint64_t> indexes_;
  mutable std::mutex reading_;
};

}  // namespace engine
