/*
 * Reads entries from zip bundles that are mapped into memory. `Open` builds an index from names to
 * entries, and `Read` finds the entry there and hands out its bytes: a view into the mapping for a
 * stored entry, a buffer of its own for a compressed one. Bundles that failed are remembered for
 * the whole process and listed by `Broken`.
 */
#include "engine/services/Archive.h"

#include <algorithm>
#include <map>
#include <mutex>
#include <set>

#include "engine/services/ArchiveSource.h"
#include "engine/services/Log.h"

namespace engine {
namespace {
std::mutex guard;
std::map<std::string, std::set<size_t>> broken;  // and the sizes that the files had

// A broken bundle may be asked for again and again, and is told once.
bool IsNews(const std::string& path, size_t size) {
  std::lock_guard hold(guard);
  // True the first time for a path and size, so a broken file that is replaced by one of another
  // size is told again.
  return broken[path].insert(size).second;
}
}  // namespace

std::vector<std::string> Archive::Broken() {
  std::lock_guard hold(guard);
  std::vector<std::string> paths;
  for (const auto& [path, sizes] : broken) paths.push_back(path);
  return paths;
}

std::shared_ptr<const Archive> Archive::Open(const std::string& path) {
  const auto file = MappedFile::Open(path);
  if (!file) {
    // Size 0 stands for a file that couldn't be opened.
    if (IsNews(path, 0)) Log::Error("Cannot open the bundle " + path);
    return {};
  }
  std::shared_ptr<Archive> archive(new Archive);
  archive->path_ = path;
  archive->source_ = std::make_unique<ArchiveSource>(file);
  zip_error_t error;
  zip_error_init(&error);
  zip_source_t* source = archive->source_->Source();
  archive->zip_ = source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr;
  if (!archive->zip_) {
    if (IsNews(path, file->Bytes().size()))
      Log::Error("Broken bundle " + path + ": " + zip_error_strerror(&error));
    // The message above still needs the error, so it is released afterwards. libzip takes over the
    // source only when opening succeeds; here it must be freed by hand.
    zip_error_fini(&error);
    zip_source_free(source);
    return {};
  }
  const auto count = static_cast<uint64_t>(zip_get_num_entries(archive->zip_, 0));
  for (uint64_t i = 0; i < count; ++i) {
    const char* name = zip_get_name(archive->zip_, i, ZIP_FL_ENC_GUESS);
    // Entries without a name and those for folders are left out.
    if (!name || !*name || std::string_view(name).ends_with('/')) continue;
    // Of two entries with the same name the first one counts, and `names_` gets the name once.
    if (archive->indexes_.emplace(name, i).second) archive->names_.emplace_back(name);
  }
  return archive;
}

Archive::~Archive() {
  // Nothing is written, so the archive is discarded, not closed. `source_` is still there, since
  // members are destroyed after this body.
  if (zip_) zip_discard(zip_);
}

bool Archive::IsCurrent() const { return source_->File()->IsCurrent(); }

bool Archive::Has(std::string_view name) const { return indexes_.contains(std::string(name)); }

std::optional<Bytes> Archive::Read(std::string_view name, int64_t mostBytes) const {
  const auto found = indexes_.find(std::string(name));
  if (found == indexes_.end()) return {};
  // The zip handle and the place of the last read are shared by all readers. The index doesn't
  // change after `Open` and needs no lock.
  std::lock_guard hold(reading_);
  auto bytes = ReadEntry(found->second, mostBytes);
  if (!bytes) {
    // Called to put the bundle on the list of broken ones; its answer is ignored, so a bad entry
    // is logged at every read.
    IsNews(path_, source_->File()->Bytes().size());
    Log::Error("Broken entry " + found->first + " in the bundle " + path_);
  }
  return bytes;
}

std::optional<Bytes> Archive::ReadEntry(uint64_t index, int64_t mostBytes) const {
  zip_stat_t about;
  if (zip_stat_index(zip_, index, 0, &about) != 0) return {};
  // Tested before memory is taken for the entry. A negative limit counts as 0 and doesn't turn
  // into a huge unsigned number.
  if (about.size > static_cast<uint64_t>(std::max<int64_t>(0, mostBytes))) return {};
  const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> entry(zip_fopen_index(zip_, index, 0),
                                                                zip_fclose);
  if (!entry) return {};
  const auto read = [&](char* to, size_t size) {
    return zip_fread(entry.get(), to, size) == static_cast<zip_int64_t>(size);
  };

  const size_t size = about.size;
  if (about.comp_method == ZIP_CM_STORE && size > 0) {
    // Reading one byte makes the source note where the entry's data starts in the file.
    char first;
    if (!read(&first, 1)) return {};
    const std::string_view all = source_->File()->Bytes();
    const size_t start = source_->LastRead();
    // The size is compared first, so the subtraction can't wrap: with 100 bytes in the file and 30
    // in the entry, `start` may be 70 at most. The byte read must also be the one found there.
    if (size > all.size() || start > all.size() - size || all[start] != first) return {};
    // The view carries the file along, which keeps the mapping alive for as long as the bytes are
    // used.
    return Bytes{all.substr(start, size), source_->File()};
  }
  auto text = std::make_shared<std::string>(size, '\0');
  char beyond;
  // Reading past the end makes the library compare the check sum.
  if (!read(text->data(), size) || zip_fread(entry.get(), &beyond, 1) != 0) return {};
  return Bytes{*text, text};
}

}  // namespace engine
