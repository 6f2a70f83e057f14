/*
 * Writes ZIP bundles and plain files and has the small helpers for reading, hashing and lower
 * case. Both writers fill a ".part" file beside the target and rename it at the end, so a failure
 * leaves the old file in place. What can't be read or written is thrown as a Fault with the file's
 * name.
 */
#include "tools/pack/Bundle.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zip.h>

#include <fstream>
#include <iterator>
#include <mutex>

#include "tools/pack/Fault.h"

namespace pack {

void WriteBundle(const std::filesystem::path& file, const Entries& entries) {
  const auto part = file.string() + ".part";
  std::filesystem::create_directories(file.parent_path());
  int code = 0;
  // Of several that are opened for writing at once, libzip now and then takes one as read-only.
  static std::mutex opening;
  // Only the opening is guarded. The entries are compressed in zip_close, so several bundles can
  // still be packed at the same time.
  std::unique_lock lock(opening);
  zip_t* zip = zip_open(part.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &code);
  lock.unlock();
  if (!zip) throw Fault(part, 0, "cannot be written");
  for (const Entry& entry : entries) {
    // The archive doesn't copy the bytes or own them: it reads them in zip_close, so entries must
    // stay unchanged until then.
    auto* source = zip_source_buffer(zip, entry.bytes.data(), entry.bytes.size(), 0);
    const auto index = zip_file_add(zip, entry.name.c_str(), source, ZIP_FL_ENC_UTF_8);
    // Adding a name that is there already fails, as no overwriting is asked for. The source is
    // then still ours to free; after success it belongs to the archive.
    if (index < 0) {
      zip_source_free(source);
      zip_discard(zip);
      throw Fault(file, 0, "two entries are called " + entry.name);
    }
    zip_set_file_compression(zip, index, entry.stored ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 9);
    // A DOS date has the day in the low 5 bits and the month above them, with the year counted
    // from 1980: 1 << 5 | 1 is month 1, day 1, year 0.
    zip_file_set_dostime(zip, index, 0, (1 << 5) | 1,
                         0);  // 1 January 1980, the first date there is
    // The upper 16 bits are the Unix mode, a regular file with 0644. It is the same for each
    // entry, whatever the source files had.
    zip_file_set_external_attributes(zip, index, 0, ZIP_OPSYS_UNIX, 0100644u << 16);
  }
  if (zip_close(zip) != 0) {
    // A failed close leaves the archive open, so the reason is read before it is discarded.
    const std::string why = zip_strerror(zip);
    zip_discard(zip);
    throw Fault(file, 0, "cannot be written: " + why);
  }
  std::filesystem::rename(part, file);
}

std::string ReadFile(const std::filesystem::path& file) {
  // Opened at its end, so that tellg gives the size for the buffer.
  std::ifstream in(file, std::ios::binary | std::ios::ate);
  if (!in) throw Fault(file, 0, "cannot be read");
  std::string bytes(in.tellg(), '\0');
  in.seekg(0);
  in.read(bytes.data(), bytes.size());
  if (!in) throw Fault(file, 0, "cannot be read");
  return bytes;
}

void WriteFile(const std::filesystem::path& file, const std::string& bytes, bool secret) {
  const auto part = file.string() + ".part";
  if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
  const int out = open(part.c_str(), O_WRONLY | O_CREAT | O_TRUNC, secret ? 0600 : 0644);
  const bool written =
      out >= 0 && write(out, bytes.data(), bytes.size()) == static_cast<ssize_t>(bytes.size());
  // The order counts: close is called only for a file that was opened, but also after a failed
  // write, so that the descriptor is released.
  if (out < 0 || close(out) != 0 || !written) throw Fault(file, 0, "cannot be written");
  std::filesystem::rename(part, file);
}

std::string Md5(const std::string& bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  EVP_Digest(bytes.data(), bytes.size(), digest, &length, EVP_md5(), nullptr);
  std::string hex;
  for (unsigned i = 0; i < length; ++i) {
    // The high half of the byte comes first: 0xA7 gives "a7".
    hex += "0123456789abcdef"[digest[i] >> 4];
    hex += "0123456789abcdef"[digest[i] & 15];
  }
  return hex;
}

// Changes only A to Z, independent of the locale; the bytes of other UTF-8 letters stay as they
// are.
std::string LowerCase(std::string text) {
  for (char& c : text)
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  return text;
}

}  // namespace pack
