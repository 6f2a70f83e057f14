/*
 * Starts a child process and polls it from timed jobs until it ends. `Start` spawns it with its
 * output on a pipe, then `Watch` asks `HasEnded` again and again, which drains the pipe and
 * collects the exit status. The waiting job owns the `Program`, so the object lives exactly as
 * long as somebody still looks after the process.
 */
#include "foundation/device/Program.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/Clock.h"
#include "engine/services/Jobs.h"

namespace {
constexpr double kAskEvery = 0.05;
constexpr size_t kMostOutput = 1 << 16;
}  // namespace

bool Program::Start(std::vector<std::string> words, Done done) {
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  // `posix_spawnp` finds the end of the arguments by this null. The pointers lead into `words`,
  // which therefore must stay unchanged until the spawn.
  arguments.push_back(nullptr);
  int ends[2];
  // Close-on-exec keeps the pipe out of other children; non-blocking lets `HasEnded` read without
  // stalling the app.
  if (::pipe2(ends, O_CLOEXEC | O_NONBLOCK) != 0) return false;

  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_addopen(&files, 0, "/dev/null", O_RDONLY, 0);
  if (done)
    posix_spawn_file_actions_adddup2(&files, ends[1], 1);
  else
    posix_spawn_file_actions_addopen(&files, 1, "/dev/null", O_WRONLY, 0);
  // Runs after the output was put on 1, so the child keeps just 0, 1 and 2.
  posix_spawn_file_actions_addclosefrom_np(&files, 3);
  // A group of its own: the keys that end the app in a terminal are not meant for it.
  posix_spawnattr_t attributes;
  posix_spawnattr_init(&attributes);
  posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETPGROUP);
  pid_t process = 0;
  const int error =
      ::posix_spawnp(&process, arguments[0], &files, &attributes, arguments.data(), environ);
  posix_spawnattr_destroy(&attributes);
  posix_spawn_file_actions_destroy(&files);
  ::close(ends[1]);
  if (error != 0) {
    ::close(ends[0]);
    return false;
  }
  Watch(std::shared_ptr<Program>(new Program(process, ends[0], std::move(done))));
  return true;
}

void Program::Watch(std::shared_ptr<Program> program) {
  engine::Jobs::RunAt(engine::Clock::RealTime() + kAskEvery, [program] {
    if (!program->HasEnded()) return Watch(program);
    if (program->done_) program->done_(program->code_, std::move(program->written_));
  });
}

bool Program::HasEnded() {
  // It may wait for room in the pipe, so that is emptied first.
  const auto read = [this] {
    char piece[4096];
    // Goes on reading past the limit and drops the rest, so the child is not held up. The check
    // comes before the append: with 65535 bytes held, a full piece still makes it 69631.
    for (ssize_t size; (size = ::read(output_, piece, sizeof piece)) > 0;)
      if (written_.size() < kMostOutput) written_.append(piece, static_cast<size_t>(size));
  };
  read();
  int status = 0;
  if (::waitpid(process_, &status, WNOHANG) == 0) return false;
  // Catches what was written between the first read and the end.
  read();
  // A process ended by a signal has no exit code and reports -1.
  code_ = WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  // Once collected, the number may be given to another process; 0 keeps the destructor from
  // signalling that one.
  process_ = 0;
  return true;
}

Program::~Program() {
  // Reached with a live process when the waiting job is dropped. One without `done` is left
  // running.
  if (process_ > 0 && done_) ::kill(process_, SIGTERM);
  ::close(output_);
}
