/*
 * Runs web requests on one background thread around a curl multi handle and hands each result to
 * the main thread as a job. `Send` makes a transfer, counts it as an activity, arms a watch on its
 * deadline and gives it to the loop, whose thread prepares, drives and finishes it. The transfer's
 * place number is also the mark by which `WaitForClock` and `GoOn` find it. Cancelling and expiry
 * set flags on the transfer and wake the thread, which then takes it out.
 */
#include "engine/services/Web.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <charconv>
#include <csignal>
#include <map>
#include <mutex>
#include <thread>

#include "engine/Clock.h"
#include "engine/services/Jobs.h"
#include "engine/services/WebTransfer.h"

namespace engine {

EXPOSE_RECORD(Web::Reply, errorText, status, body, IsGood)

namespace {
using Transfer = std::shared_ptr<WebTransfer>;

std::atomic<bool> network{true};

// The thread that works on all requests. It starts with the first one.
class Loop {
 public:
  Loop() { Jobs::TakePlace(); }  // the jobs outlive the requests
  ~Loop() { Stop(); }

  // The transfer goes into `transfers_` for `Find` and `Stop`, and into `added_` for the thread to
  // pick up. After a `Stop` the next request starts a new thread with a new multi handle.
  void Add(const Transfer& transfer) {
    std::lock_guard hold(lock_);
    if (!thread_.joinable()) {
      // Without it a server that hangs up while something is sent to it over TLS would end the app.
      std::signal(SIGPIPE, SIG_IGN);
      static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
      (void)ready;
      multi_ = curl_multi_init();
      stopping_ = false;
      thread_ = std::thread([this] { Work(); });
    }
    transfers_[transfer->Place()] = transfer;
    added_.push_back(transfer);
    curl_multi_wakeup(multi_);
  }

  // `multi_` is null before the first request and after `Stop`.
  void Wake() {
    std::lock_guard hold(lock_);
    if (multi_) curl_multi_wakeup(multi_);
  }

  // A mark without leading digits leaves 0, which is looked up like any other place. A request
  // that has ended is no longer found.
  Transfer Find(std::string_view mark) {
    uint64_t place = 0;
    std::from_chars(mark.data(), mark.data() + mark.size(), place);
    std::lock_guard hold(lock_);
    const auto found = transfers_.find(place);
    return found == transfers_.end() ? nullptr : found->second;
  }

  void Stop() {
    {
      std::lock_guard hold(lock_);
      if (!thread_.joinable()) return;
      stopping_ = true;
      // Takes the transfer's own lock while `lock_` is held. Never the other way round: `End` lets
      // go of `lock_` before `Finish`.
      for (const auto& [place, transfer] : transfers_) transfer->Cancel();
      curl_multi_wakeup(multi_);
    }
    // Joined without the lock, which the thread needs to get to its end.
    thread_.join();
    std::lock_guard hold(lock_);
    curl_multi_cleanup(multi_);
    multi_ = nullptr;
  }

 private:
  void Work() {
    std::vector<Transfer> running;
    while (true) {
      {
        std::lock_guard hold(lock_);
        for (const Transfer& each : added_) {
          curl_multi_add_handle(multi_, each->Prepare());
          running.push_back(each);
        }
        added_.clear();
      }
      int left = 0;
      curl_multi_perform(multi_, &left);
      // A message dies when its handle is removed, so the result is passed to `End` by value.
      while (CURLMsg* message = curl_multi_info_read(multi_, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        const auto found = std::ranges::find(running, message->easy_handle, &WebTransfer::Curl);
        End(*found, message->data.result);
        running.erase(found);
      }
      // Cancelled and expired transfers leave here; `Finish` tells the two apart by their flags.
      std::erase_if(running, [this](const Transfer& each) {
        if (!each->IsStopped()) return false;
        End(each, CURLE_ABORTED_BY_CALLBACK);
        return true;
      });
      {
        // Before the rest, or the app would take a second longer to close.
        std::lock_guard hold(lock_);
        if (stopping_ && running.empty() && added_.empty()) return;
      }
      // A wakeup sent before the poll begins makes it return at once, so no request waits out the
      // second.
      curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
    }
  }

  void End(const Transfer& transfer, CURLcode result) {
    curl_multi_remove_handle(multi_, transfer->Curl());
    {
      std::lock_guard hold(lock_);
      transfers_.erase(transfer->Place());
    }
    // Last and unlocked; the caller's reference keeps the transfer alive after the erase.
    transfer->Finish(result);
  }

  std::mutex lock_;
  std::thread thread_;
  CURLM* multi_ = nullptr;
  std::vector<Transfer> added_;
  std::map<uint64_t, Transfer> transfers_;
  bool stopping_ = false;
};

Loop& TheLoop() {
  static Loop loop;
  return loop;
}

// Judged after the frame has waited for work in hand: an answer that is being made still counts.
void Watch(const std::weak_ptr<WebTransfer>& watched, double deadline) {
  if (deadline <= 0) return;
  Jobs::RunAt(deadline, [watched] {
    Jobs::Post([watched] {
      const Transfer transfer = watched.lock();
      if (!transfer || transfer->IsOver()) return;
      const double next = transfer->Deadline();
      // Bytes move the idle limit. With no limit but 30 seconds idle, begun at 0 and a byte at 12,
      // the watch wakes at 30, finds 42 and arms itself again.
      if (Clock::RealTime() < next) return Watch(watched, next);
      transfer->Expire();
      TheLoop().Wake();
    });
  });
}

bool IsOnThisMachine(std::string_view url) {
  const size_t scheme = url.find("://");
  if (scheme != url.npos) url.remove_prefix(scheme + 3);
  return url.starts_with("127.") || url.starts_with("localhost") || url.starts_with("[::1]");
}

// Asks the system for a route; nothing is sent.
bool HasRoute() {
  const auto reaches = [](int family, const auto& address) {
    const int probe = ::socket(family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    // A family the system lacks counts as one without a route.
    if (probe < 0) return false;
    const bool found =
        ::connect(probe, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
    ::close(probe);
    return found;
  };
  sockaddr_in four{.sin_family = AF_INET, .sin_port = htons(443)};
  ::inet_pton(AF_INET, "192.0.2.1", &four.sin_addr);
  sockaddr_in6 six{.sin6_family = AF_INET6, .sin6_port = htons(443)};
  ::inet_pton(AF_INET6, "2001:db8::1", &six.sin6_addr);
  return reaches(AF_INET, four) || reaches(AF_INET6, six);
}
}  // namespace

std::string Web::Reply::Failure() const {
  return error == Error::None ? "HTTP/1.1 " + std::to_string(status) : errorText;
}

// The first match wins. The view points into this reply; an absent header and an empty one look
// the same.
std::string_view Web::Reply::Header(std::string_view lowerCaseName) const {
  const auto found = std::ranges::find(headers, lowerCaseName, &Fields::value_type::first);
  return found == headers.end() ? std::string_view() : found->second;
}

bool Web::Handle::IsRunning() const { return transfer_ && !transfer_->IsOver(); }

void Web::Handle::Cancel() {
  if (!IsRunning()) return;
  transfer_->Cancel();
  TheLoop().Wake();
}

Web::Handle Web::Send(Request request, Done done) {
  Handle handle;
  // Asked before the request, and its address with it, is moved away.
  const bool reachable = HasNetwork(request.url);
  handle.transfer_ =
      std::make_shared<WebTransfer>(std::move(request), std::move(done), Jobs::TakePlace());
  // Before the thread can get hold of it, since counting has no effect once a transfer has
  // finished.
  handle.transfer_->Count(true);
  if (!reachable) {
    handle.transfer_->FinishWithoutNetwork();
    return handle;
  }
  Watch(handle.transfer_, handle.transfer_->Deadline());
  TheLoop().Add(handle.transfer_);
  return handle;
}

Web::Handle Web::Get(std::string url, Done done, double timeout) {
  return Send({.url = std::move(url), .timeout = timeout}, std::move(done));
}

bool Web::HasNetwork(std::string_view url) {
  return network && (Clock::IsStepped() || IsOnThisMachine(url) || HasRoute());
}

void Web::SetNetwork(bool there) { network = there; }

void Web::WaitForClock(std::string_view clockMark) {
  if (const Transfer transfer = TheLoop().Find(clockMark)) transfer->Count(false);
}

void Web::GoOn(std::string_view clockMark) {
  if (const Transfer transfer = TheLoop().Find(clockMark)) transfer->Count(true);
}

void Web::Shutdown() { TheLoop().Stop(); }

}  // namespace engine
