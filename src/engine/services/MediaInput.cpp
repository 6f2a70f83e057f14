/*
 * Gives decoders random access to bytes that are in memory, in a mapped file or still arriving
 * from the web. A download goes to a cache file: replies from `Web` report how much is held, and a
 * reader on another thread sleeps until its position is covered or the loading ends. The lock and
 * the condition variable connect the two sides, while the simple queries read atomics without
 * waiting.
 */
#include "engine/services/MediaInput.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <cstring>
#include <mutex>

#include "engine/services/Files.h"
#include "engine/services/Log.h"
#include "engine/services/MappedFile.h"
#include "engine/services/Web.h"

namespace engine {
namespace {
class MemoryInput : public MediaInput {
 public:
  explicit MemoryInput(Bytes bytes) : bytes_(std::move(bytes)) {}

  int Read(int64_t at, uint8_t* to, int size) override {
    // Cut to what is left: of 10 bytes, a read of 4 at 8 gives 2. A position past the end makes
    // the difference negative, which becomes 0.
    const int count = static_cast<int>(std::clamp<int64_t>(Size() - at, 0, size));
    if (count == 0) return 0;
    std::memcpy(to, bytes_.view.data() + at, static_cast<size_t>(count));
    return count;
  }
  int64_t Size() const override { return static_cast<int64_t>(bytes_.view.size()); }
  bool IsReady(int64_t) const override { return true; }
  bool IsComplete() const override { return true; }
  void WhenComplete(std::function<void()> action) override { action(); }
  void Abort() override {}

 private:
  const Bytes bytes_;
};

// Loads into a file of the cache, which is deleted with the last user of the bytes.
class LoadingInput : public MediaInput, public std::enable_shared_from_this<LoadingInput> {
 public:
  explicit LoadingInput(std::string url) : url_(std::move(url)) {
    static std::atomic<int> count = 0;
    const std::string folder = Files::CacheFolder() + "/streams";
    // Only before the first download of this process; later the folder may hold files that are
    // still being read.
    if (count == 0) Files::Delete(folder);  // what a crash has left
    path_ = folder + "/" + std::to_string(++count);
  }
  ~LoadingInput() override {
    request_.Cancel();
    if (file_ >= 0) ::close(file_);
    ::unlink(path_.c_str());
  }

  // A broken connection is taken up again as long as each attempt brings something.
  void Begin() {
    // With `resume`, a further attempt goes on from what the file already holds.
    Web::Request request{.url = url_, .file = path_, .resume = true, .timeout = 0};
    // The callbacks hold the object weakly, so that a running request doesn't keep an abandoned
    // input alive. This needs a shared owner, so `Begin` can't be called from the constructor.
    request.progress = [weak = weak_from_this()](int64_t held, int64_t total) {
      if (const auto self = weak.lock()) self->Note(held, total);
    };
    const int64_t before = held_;
    request_ = Web::Send(std::move(request), [weak = weak_from_this(), before](const auto& reply) {
      const auto self = weak.lock();
      if (!self) return;
      const int64_t held = Files::Size(self->path_);
      // Status 416 means that the range asked for lies outside the file. When the file already has
      // the full length, nothing was left to ask for, and that is success.
      if (reply.IsGood() || (reply.status == 416 && held == reply.total)) {
        self->Note(held, held);
        self->End(State::Complete);
      } else if (reply.error == Web::Error::Cut && held > before) {
        // `Note` comes first because `Begin` takes `held_` as its new mark. A cut at 1000 bytes
        // after starting from 0 tries again; another cut still at 1000 fails.
        self->Note(held, reply.total);
        self->Begin();
      } else {
        Log::Error("Cannot load " + self->url_ + ": " + reply.Failure());
        self->End(State::Failed);
      }
    });
  }

  int Read(int64_t at, uint8_t* to, int size) override {
    std::unique_lock hold(lock_);
    // One byte past `at` is enough to wake up, so a read may give less than `size` before the end.
    news_.wait(hold, [&] { return held_ > at || state_ != State::Loading; });
    // After a failure even bytes that are held are no longer given out.
    if (state_ == State::Failed) return -1;
    // Opened at the first read with something to report, since the file needn't exist before.
    if (file_ < 0) file_ = ::open(path_.c_str(), O_RDONLY | O_CLOEXEC);
    // When loading is complete and `at` is at the end, the count is 0, and so is the result.
    const int64_t count = std::clamp<int64_t>(held_ - at, 0, size);
    return static_cast<int>(::pread(file_, to, static_cast<size_t>(count), at));
  }
  int64_t Size() const override { return total_; }
  bool IsReady(int64_t at) const override {
    // Asks for more than 64 KiB beyond `at`. Once loading has ended, well or not, `Read` doesn't
    // wait, so that counts as ready.
    return state_ != State::Loading || held_ > at + (int64_t{64} << 10);
  }
  bool IsComplete() const override { return state_ == State::Complete; }
  bool HasFailed() const override { return state_ == State::Failed; }
  void WhenComplete(std::function<void()> action) override {
    if (state_ == State::Loading)
      whenComplete_ = std::move(action);
    else
      action();
  }
  void Abort() override {
    std::lock_guard hold(lock_);
    if (state_ == State::Loading) state_ = State::Failed;
    news_.notify_all();
  }

 private:
  enum class State { Loading, Complete, Failed };

  void Note(int64_t held, int64_t total) {
    std::lock_guard hold(lock_);
    held_ = held;
    total_ = total;
    news_.notify_all();
  }
  void End(State state) {
    {
      std::lock_guard hold(lock_);
      state_ = state;
      news_.notify_all();
    }
    // Runs after a failure too, so the action has to ask which it was. The lock is released by
    // then, because the action may call `Read` or `Abort`, which take it.
    if (const auto action = std::move(whenComplete_)) action();
  }

  const std::string url_;
  std::string path_;
  Web::Handle request_;
  std::function<void()> whenComplete_;
  std::mutex lock_;
  std::condition_variable news_;
  // Changed under the lock so that a waiting reader misses nothing, and atomic because `Size` and
  // `IsReady` read them without it.
  std::atomic<int64_t> held_{0}, total_{-1};
  std::atomic<State> state_{State::Loading};
  int file_ = -1;
};
}  // namespace

std::shared_ptr<MediaInput> MediaInput::Of(Bytes bytes) {
  return std::make_shared<MemoryInput>(std::move(bytes));
}

std::shared_ptr<MediaInput> MediaInput::Open(const std::string& pathOrUrl) {
  if (pathOrUrl.starts_with("http://") || pathOrUrl.starts_with("https://")) {
    auto input = std::make_shared<LoadingInput>(pathOrUrl);
    input->Begin();
    return input;
  }
  // The mapping is handed over along with the view, which is good only as long as the mapping
  // lives.
  if (const auto file = MappedFile::Open(pathOrUrl)) return Of({file->Bytes(), file});
  Log::Error("There is no " + pathOrUrl);
  return nullptr;
}

}  // namespace engine
