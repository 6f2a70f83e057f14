#pragma once
#include <curl/curl.h>

#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>

#include "engine/services/Web.h"

namespace engine {

// One exchange: what was asked for, and what has come so far. The thread of `Web` works on it; the
// main thread may cancel it, and judges its time-outs.
class WebTransfer : public std::enable_shared_from_this<WebTransfer> {
 public:
  WebTransfer(Web::Request request, Web::Done done, uint64_t place);
  ~WebTransfer();

  uint64_t Place() const { return place_; }

  // On the thread of `Web`.
  CURL* Prepare();
  CURL* Curl() { return curl_; }
  bool IsStopped() const { return stopped_; }
  void Finish(CURLcode result);
  void FinishWithoutNetwork();

  // On the main thread.
  bool IsOver() const { return over_; }
  void Cancel();
  // When the next time-out is due, or 0 without any.
  double Deadline() const;
  void Expire();

  // Whether a stepped run waits for this exchange. Without effect once it has finished.
  void Count(bool counted);

 private:
  static size_t OnHeader(char* data, size_t size, size_t count, void* self);
  static size_t OnBody(char* data, size_t size, size_t count, void* self);
  static int OnSend(void* self, char*, char*, int, int);
  static int OnProgress(void* self, curl_off_t, curl_off_t down, curl_off_t, curl_off_t up);
  void AddHeader(std::string_view line);
  bool AddBody(std::string_view bytes);
  bool OpenFile();
  void CloseFile();
  void ReportProgress();
  bool Fail(Web::Error error, std::string text);
  void Conclude(CURLcode result);
  void Deliver();

  Web::Request request_;
  Web::Done done_;
  const uint64_t place_;
  const double begun_;
  std::atomic<double> lastByte_;  // sent or received
  curl_off_t bytes_ = 0;
  std::atomic<bool> stopped_{false}, expired_{false}, over_{false}, sent_{false};

  CURL* curl_ = nullptr;
  curl_slist* headers_ = nullptr;
  char message_[CURL_ERROR_SIZE] = "";
  std::string body_;
  Web::Reply reply_;
  bool toFile_ = false;
  int file_ = -1;
  std::mutex writing_;  // a cancelled exchange writes no more
  std::atomic<int64_t> held_{0}, total_{-1};
  std::atomic<bool> progressPosted_{false};

  std::mutex counting_;
  bool counted_ = false, finished_ = false;
};

}  // namespace engine
