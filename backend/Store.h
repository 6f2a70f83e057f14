#pragma once
#include <google/protobuf/message.h>

#include <cstdint>
#include <functional>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;

namespace backend {

// All that outlives the back end: one SQLite file. Most answers only keep a record for each user,
// with `Load` and `Save`; whoever needs to search makes a table of its own with `Run`.
class Store {
 public:
  // Throws when the file can't be opened or is none of ours, as everything here does on a failure.
  explicit Store(const std::string& file);
  ~Store();
  Store(const Store&) = delete;

  using Value = std::variant<std::nullptr_t, int64_t, std::string, double>;
  using Row = std::vector<Value>;
  // One statement, its question marks and the rows that it finds.
  std::vector<Row> Run(const std::string& statement, const Row& values = {});

  // All that the work changes, or nothing when it throws.
  void Together(const std::function<void()>& work);

  // The record of this type that a user has; one with nothing set when there is none. A user who
  // has several keeps them under names.
  template <class Record>
  Record Load(int64_t user, const std::string& name = {}) {
    Record record;
    Read(user, name, record);
    return record;
  }
  void Save(int64_t user, const google::protobuf::Message& record, const std::string& name = {});
  // A record as bytes and back, for tables of one's own. Addresses of what this back end serves are
  // kept without `address`: the next time it may have another port.
  std::string Pack(const google::protobuf::Message& record) const;
  void Unpack(const std::string& bytes, google::protobuf::Message& record) const;
  // Every row of any table whose column `user` says this one.
  void Forget(int64_t user);

  std::string address;  // where this back end serves, up to its port

 private:
  void Read(int64_t user, const std::string& name, google::protobuf::Message& record);
  sqlite3* file_ = nullptr;
};

}  // namespace backend
