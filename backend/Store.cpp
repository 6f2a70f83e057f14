/*
 * Keeps records and tables in one SQLite file. Statements pass through `Run`, which prepares,
 * binds, steps and finalizes one of them and turns an error into an exception. Records are
 * protobuf messages, found by the user and by the name of their type with an optional suffix.
 * `Pack` takes the host off our own addresses on the way in, and `Unpack` puts the present one
 * before them on the way out.
 */
#include "backend/Store.h"

#include <sqlite3.h>
#include <sys/stat.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

namespace backend {
namespace {
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

// Where something lies that this back end serves, under another host or under none.
std::string Moved(const std::string& url, const std::string& host) {
  constexpr std::string_view kHere = "http://127.0.0.1:";
  std::string_view path = url;
  if (path.starts_with(kHere))
    path.remove_prefix(std::min(path.find('/', kHere.size()), path.size()));
  const bool isOurs = path.starts_with("/heads/") || path.starts_with("/storage/");
  return isOurs ? host + std::string(path) : url;
}

// In the fields "url", "img_urls" and the like, at any depth.
void MoveAddresses(Message& record, const std::string& host) {
  const auto& values = *record.GetReflection();
  std::vector<const FieldDescriptor*> fields;
  // Lists only the fields that are set, so going through them doesn't create empty records in the
  // others.
  values.ListFields(record, &fields);
  for (const FieldDescriptor* field : fields) {
    const bool isRecord = field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE;
    const bool isAddress = field->cpp_type() == FieldDescriptor::CPPTYPE_STRING &&
                           (field->name().ends_with("url") || field->name().ends_with("urls"));
    if (!field->is_repeated()) {
      if (isRecord) MoveAddresses(*values.MutableMessage(&record, field), host);
      if (isAddress) values.SetString(&record, field, Moved(values.GetString(record, field), host));
      continue;
    }
    for (int i = 0; (isRecord || isAddress) && i < values.FieldSize(record, field); ++i)
      if (isRecord)
        MoveAddresses(*values.MutableRepeatedMessage(&record, field, i), host);
      else
        values.SetRepeatedString(&record, field, i,
                                 Moved(values.GetRepeatedString(record, field, i), host));
  }
}
}  // namespace

Store::Store(const std::string& file) {
  const int opened = sqlite3_open(file.c_str(), &file_);
  ::chmod(file.c_str(), 0600);
  try {
    // SQLite hands out a connection even when opening fails; it holds the reason and still has to
    // be closed.
    if (opened != SQLITE_OK) throw std::runtime_error(file + ": " + sqlite3_errmsg(file_));
    Run("PRAGMA journal_mode = WAL");
    Run("PRAGMA synchronous = NORMAL");
    Run("CREATE TABLE IF NOT EXISTS records (user INTEGER, name TEXT, value BLOB,"
        " PRIMARY KEY (user, name)) WITHOUT ROWID");
  } catch (...) {
    // The destructor doesn't run for an object whose constructor throws.
    sqlite3_close(file_);
    throw;
  }
}

Store::~Store() { sqlite3_close(file_); }

std::vector<Store::Row> Store::Run(const std::string& statement, const Row& values) {
  sqlite3_stmt* prepared = nullptr;
  const auto check = [&](int result) {
    if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return result;
    // Copied before the statement is finalized, because that call may replace the connection's
    // message.
    const std::string reason = sqlite3_errmsg(file_);
    sqlite3_finalize(prepared);
    throw std::runtime_error(statement + ": " + reason);
  };
  check(sqlite3_prepare_v2(file_, statement.c_str(), -1, &prepared, nullptr));
  for (size_t i = 0; i < values.size(); ++i) {
    // SQLite counts its question marks from 1. A null in `values` matches no branch and is left
    // unbound, which SQLite reads as NULL.
    const int place = static_cast<int>(i) + 1;
    if (const auto* fraction = std::get_if<double>(&values[i])) {
      check(sqlite3_bind_double(prepared, place, *fraction));
    } else if (const auto* number = std::get_if<int64_t>(&values[i])) {
      check(sqlite3_bind_int64(prepared, place, *number));
    } else if (const auto* text = std::get_if<std::string>(&values[i])) {
      // SQLITE_STATIC makes no copy: the text has to stay in place until the statement is
      // finalized, and `values` outlives this call.
      check(sqlite3_bind_text(prepared, place, text->data(), static_cast<int>(text->size()),
                              SQLITE_STATIC));
    }
  }
  std::vector<Row> rows;
  while (check(sqlite3_step(prepared)) == SQLITE_ROW) {
    Row& row = rows.emplace_back();
    for (int i = 0; i < sqlite3_column_count(prepared); ++i) {
      if (sqlite3_column_type(prepared, i) == SQLITE_NULL) {
        row.emplace_back(nullptr);
      } else if (sqlite3_column_type(prepared, i) == SQLITE_INTEGER) {
        row.emplace_back(sqlite3_column_int64(prepared, i));
      } else if (sqlite3_column_type(prepared, i) == SQLITE_FLOAT) {
        row.emplace_back(sqlite3_column_double(prepared, i));
      } else {
        // Text and blobs both come back as plain bytes, zeros included. For an empty blob SQLite
        // gives a null pointer, which becomes an empty string.
        const auto* bytes = static_cast<const char*>(sqlite3_column_blob(prepared, i));
        const auto size = static_cast<size_t>(sqlite3_column_bytes(prepared, i));
        row.emplace_back(bytes ? std::string(bytes, size) : std::string());
      }
    }
  }
  sqlite3_finalize(prepared);
  return rows;
}

void Store::Together(const std::function<void()>& work) {
  // SQLite refuses a BEGIN inside a transaction, so the work must not call `Together` again.
  Run("BEGIN");
  try {
    work();
    Run("COMMIT");
  } catch (...) {
    // A full disk has ended the transaction already.
    if (!sqlite3_get_autocommit(file_)) Run("ROLLBACK");
    throw;
  }
}

std::string Store::Pack(const Message& record) const {
  // The caller's record is const and keeps its full addresses; only this copy is changed.
  const std::unique_ptr<Message> kept(record.New());
  kept->CopyFrom(record);
  MoveAddresses(*kept, "");
  return kept->SerializePartialAsString();
}

void Store::Unpack(const std::string& bytes, Message& record) const {
  record.ParsePartialFromString(bytes);
  MoveAddresses(record, address);
}

void Store::Save(int64_t user, const Message& record, const std::string& name) {
  Run("INSERT OR REPLACE INTO records VALUES (?, ?, ?)",
      {user, record.GetDescriptor()->name() + name, Pack(record)});
}

void Store::Forget(int64_t user) {
  // Finds the tables by their column, so a new table with a `user` column is covered without a
  // change here. `Run` has read all the names before the first DELETE starts. A table's name can't
  // be bound to a question mark, so it is joined into the text.
  for (const Row& row : Run("SELECT m.name FROM sqlite_master m JOIN pragma_table_info(m.name) c"
                            " WHERE m.type = 'table' AND c.name = 'user'"))
    Run("DELETE FROM " + std::get<std::string>(row[0]) + " WHERE user = ?", {user});
}

void Store::Read(int64_t user, const std::string& name, Message& record) {
  const auto rows = Run("SELECT value FROM records WHERE user = ? AND name = ?",
                        {user, record.GetDescriptor()->name() + name});
  // Without a row the record stays as it was passed in; `Load` passes a fresh one.
  if (!rows.empty()) Unpack(std::get<std::string>(rows[0][0]), record);
}

}  // namespace backend
