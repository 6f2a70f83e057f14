#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/scene/Type.h"

namespace engine {

class WebTransfer;

// Web requests. Each ends with exactly one call of its callback on the main thread, in whatever way
// it ends, unless it is cancelled. Certificates are always checked; whether an address may be plain
// HTTP is the caller's decision.
//
// Time-outs run on `Clock::RealTime()`. In a stepped run a request counts as an `Activity`, so no
// time passes while it is on its way. A server in the same process that answers only later on that
// clock says so: each request then carries the header "Clock-Mark", whose value the server gives to
// `WaitForClock`, and to `GoOn` from the `Jobs::RunAt` action that goes on with the answer.
// Meanwhile time passes, and the request may run into its time-out.
class Web {
 public:
  using Fields = std::vector<std::pair<std::string, std::string>>;

  enum class Error {
    None,        // there is a reply, whatever its status
    NoNetwork,   // the machine has no way out
    Refused,     // no such host, nobody listens there, or it does not speak HTTP
    Untrusted,   // the certificate is not good
    Timeout,     // later than asked
    Cut,         // the connection broke before the end
    TooLarge,    // more than `mostBytes`
    NotWritten,  // `file` cannot be written
  };

  struct Request {
    std::string url;
    std::string method = "GET";
    Fields form;              // sent in this order when the method is POST and there is no body
    std::string body;         // for POST and PUT
    std::string contentType;  // of the body
    Fields headers;
    int64_t from = -1, to = -1;  // the first and last byte wanted; -1: from the start, to the end

    // Where the bytes of a good reply go instead of into `Reply::body`. With `resume`, only what
    // comes after the bytes already there is asked for; a server that sends all of it is fine, too.
    std::string file;
    bool resume = false;
    // At most once a frame: bytes there, and bytes in all, or -1 when the server does not say.
    std::function<void(int64_t, int64_t)> progress;

    double timeout = 20;      // seconds for all of it; 0: as long as it takes
    double sendTimeout = 0;   // seconds until it begins to go out; 0: as for all of it
    double idleTimeout = 30;  // seconds without a byte received; 0: as long as it takes
    int64_t mostBytes = int64_t{1} << 30;  // unpacked; for replies in memory at most 64 MiB
  };

  struct Reply {
    RECORD(Reply)
    Error error = Error::None;
    std::string errorText;
    int status = 0;
    bool wasSent = false;  // it may have been carried out, even when there is no reply
    Fields headers;        // names in lower case
    std::string body;
    int64_t total = -1;  // the length of the whole file, also when only a range of it was sent

    bool IsGood() const { return error == Error::None && status >= 200 && status < 300; }
    // For the log: the status of a bad reply, or why there is none.
    std::string Failure() const;
    std::string_view Header(std::string_view lowerCaseName) const;
  };
  using Done = std::function<void(const Reply&)>;

  // A request that was sent. Letting go of it does not end it.
  class Handle {
   public:
    bool IsRunning() const;
    // No callback comes any more, and nothing more is written to the file.
    void Cancel();

   private:
    friend class Web;
    std::shared_ptr<WebTransfer> transfer_;
  };

  static Handle Send(Request request, Done done);
  static Handle Get(std::string url, Done done, double timeout = 20);

  // Whether the machine has a way out. For an address on this machine it needs none.
  static bool HasNetwork(std::string_view url = {});
  // Tests and the driver can take the network away; a stepped run has one whatever the machine has.
  static void SetNetwork(bool there);

  static void WaitForClock(std::string_view clockMark);
  static void GoOn(std::string_view clockMark);

  // Ends all requests without a callback.
  static void Shutdown();
};

}  // namespace engine
