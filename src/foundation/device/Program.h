#pragma once
#include <sys/types.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

// Another program of this machine, started without a shell. The app looks now and then whether it
// has ended; no thread waits for it.
class Program {
 public:
  // With its exit code and what it wrote.
  using Done = std::function<void(int code, std::string output)>;

  // False when there is no such program. One with a `done` ends with the app, others live on.
  static bool Start(std::vector<std::string> words, Done done = nullptr);
  ~Program();
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;

 private:
  Program(pid_t process, int output, Done done)
      : process_(process), output_(output), done_(std::move(done)) {}
  static void Watch(std::shared_ptr<Program> program);
  bool HasEnded();

  pid_t process_;
  int output_;
  Done done_;
  std::string written_;
  int code_ = 0;
};
