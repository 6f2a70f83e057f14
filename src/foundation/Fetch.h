#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/scene/Event.h"
#include "engine/services/Web.h"

// Downloads a file: beside its place, until length and digest are right, then renamed. What is cut,
// late or wrong is tried again a few times. Once `done` says true the file is there, whole; before
// that nothing is, or what was there before.
//
//   Fetch::Start({.url = url, .path = path, .md5 = md5}, Bind(this, &Updater::OnFile));
class Fetch : public std::enable_shared_from_this<Fetch> {
 public:
  struct Order {
    std::string url, path;
    // The digest decides, without one the length.
    std::string md5;
    int64_t length = -1;
    // A look at the finished file, on another thread.
    std::function<bool(const std::string& file)> check;
    // Keeps what has come, also for the next run, and asks only for the rest.
    bool resume = false;
    int attempts = 5;
    // Seconds without a byte.
    double patience = 10;
    // Where else to look after the server has answered with an error.
    std::function<std::string(const std::string& url)> otherUrl;
    // From 0 to 1.
    engine::Callback<float> progress;
    // The disk is full or refuses the file; `done` says false, too.
    engine::Action notWritten;
  };

  static std::shared_ptr<Fetch> Start(Order order, engine::Callback<bool> done);
  // No callback comes any more.
  void Cancel();

 private:
  Fetch(Order order, engine::Callback<bool> done);
  void Try();
  void OnReply(const engine::Web::Reply& reply);
  void Verify(int64_t length);
  void TryAgain(const std::string& why);
  void End(bool good);

  // What is known of a file that has come in part.
  bool IsPartOfThis();
  void WriteNote(int64_t length, std::string_view mark);

  Order order_;
  engine::Callback<bool> done_;
  std::string temp_, note_;
  int64_t known_ = -1;  // the length that the server has told
  std::string mark_;    // the server's name for this state of the file
  int tried_ = 0;
  bool over_ = false;
  engine::Web::Handle request_;
};
