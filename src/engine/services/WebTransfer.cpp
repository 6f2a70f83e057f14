/*
 * Carries out one HTTP exchange with curl: sets up the easy handle, takes in headers and body
 * through static callbacks, and turns the end into one job with the reply. `Prepare` comes first,
 * then the callbacks, then `Finish`, all on the loop's thread. Cancelling and expiry come from
 * outside and meet that thread in atomic flags and under `writing_`, which covers body writes and
 * the conclusion. Without a network the exchange goes straight to delivery and curl is never set
 * up.
 */
#include "engine/services/WebTransfer.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <filesystem>

#include "engine/Clock.h"
#include "engine/Words.h"
#include "engine/services/Activity.h"
#include "engine/services/Files.h"
#include "engine/services/Jobs.h"

namespace engine {
namespace {
// Holds for replies in memory even where `mostBytes` allows more.
constexpr int64_t kMostInMemory = int64_t{64} << 20;

// The whole text must be a number: "10" gives 10, while "*", "10 " and an empty text give -1,
// which stands for unknown.
int64_t Number(std::string_view text) {
  int64_t value = -1;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() && end == text.data() + text.size() ? value : -1;
}

// Makes "a=b%20c&d=" of the fields a: "b c" and d: "". For a length of 0 curl measures the text
// itself, which comes to 0 again for an empty part.
std::string Encoded(CURL* curl, const Web::Fields& form) {
  std::string text;
  const auto add = [&](const std::string& part) {
    char* escaped = curl_easy_escape(curl, part.data(), static_cast<int>(part.size()));
    text += escaped ? escaped : "";
    curl_free(escaped);
  };
  for (const auto& [name, value] : form) {
    if (!text.empty()) text += '&';
    add(name);
    text += '=';
    add(value);
  }
  return text;
}

Web::Error Kind(CURLcode result) {
  switch (result) {
    case CURLE_OK:
      return Web::Error::None;
    case CURLE_PEER_FAILED_VERIFICATION:
    case CURLE_SSL_CACERT_BADFILE:
    case CURLE_SSL_ISSUER_ERROR:
      return Web::Error::Untrusted;
    case CURLE_OPERATION_TIMEDOUT:
      return Web::Error::Timeout;
    case CURLE_PARTIAL_FILE:
    case CURLE_GOT_NOTHING:
    case CURLE_RECV_ERROR:
    case CURLE_SEND_ERROR:
    case CURLE_BAD_CONTENT_ENCODING:
    case CURLE_HTTP2:
    case CURLE_HTTP2_STREAM:
      return Web::Error::Cut;
    default:
      // Also takes the write error that curl reports after `AddBody` has refused a block, but
      // `Conclude` keeps the error set there.
      return Web::Error::Refused;
  }
}

// The log knows trouble of the network by these words and keeps it apart from the app's own faults.
const char* Words(CURLcode result) {
  switch (Kind(result)) {
    case Web::Error::Untrusted:
      return "SSL";
    case Web::Error::Timeout:
      return "Request timeout";
    case Web::Error::Cut:
      return "Unknown Error";
    default:
      return result == CURLE_COULDNT_RESOLVE_HOST ? "Cannot resolve destination host"
                                                  : "Cannot connect to destination host";
  }
}
}  // namespace

// `lastByte_` starts at `begun_`, so the idle limit also runs while nothing has come yet.
WebTransfer::WebTransfer(Web::Request request, Web::Done done, uint64_t place)
    : request_(std::move(request)),
      done_(std::move(done)),
      place_(place),
      begun_(Clock::RealTime()),
      lastByte_(begun_) {}

// The easy handle goes before the header list, which it only points to.
WebTransfer::~WebTransfer() {
  CloseFile();
  if (curl_) curl_easy_cleanup(curl_);
  curl_slist_free_all(headers_);
}

// curl copies the strings it is given as options, but not the header list or the post data. Those
// live in `headers_` and `body_` until the handle is gone.
CURL* WebTransfer::Prepare() {
  curl_ = curl_easy_init();
  // `curl_easy_setopt` is variadic and converts nothing: numbers must be passed as long or
  // curl_off_t, hence 1L.
  const auto set = [this](CURLoption option, auto value) {
    curl_easy_setopt(curl_, option, value);
  };
  set(CURLOPT_PRIVATE, this);
  set(CURLOPT_ERRORBUFFER, message_);
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_URL, request_.url.c_str());
  set(CURLOPT_USERAGENT, "Tessel");
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  // A redirection never leads from a protected address to an open one.
  set(CURLOPT_REDIR_PROTOCOLS_STR, request_.url.starts_with("http:") ? "http,https" : "https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 8L);
  set(CURLOPT_HEADERFUNCTION, &WebTransfer::OnHeader);
  set(CURLOPT_HEADERDATA, this);
  set(CURLOPT_WRITEFUNCTION, &WebTransfer::OnBody);
  set(CURLOPT_WRITEDATA, this);
  set(CURLOPT_XFERINFOFUNCTION, &WebTransfer::OnProgress);
  set(CURLOPT_XFERINFODATA, this);
  set(CURLOPT_NOPROGRESS, 0L);
  set(CURLOPT_PREREQFUNCTION, &WebTransfer::OnSend);
  set(CURLOPT_PREREQDATA, this);

  // Control characters, line breaks among them, are dropped so that one field stays one line.
  const auto addHeader = [this](std::string line) {
    std::erase_if(line, [](unsigned char c) { return c < ' '; });
    headers_ = curl_slist_append(headers_, line.c_str());
  };
  for (const auto& [name, value] : request_.headers) addHeader(name + ": " + value);
  // The same number under which `Loop::Find` looks the transfer up.
  if (Clock::IsStepped()) addHeader("Clock-Mark: " + std::to_string(place_));

  if (request_.method != "GET") {
    const bool isForm = request_.method == "POST" && request_.body.empty();
    body_ = isForm ? Encoded(curl_, request_.form) : std::move(request_.body);
    if (request_.contentType.empty()) {
      request_.contentType =
          isForm ? "application/x-www-form-urlencoded" : "application/octet-stream";
    }
    addHeader("Content-Type: " + request_.contentType);
    // A name with nothing after the colon makes curl leave out its own header.
    addHeader("Expect:");  // small servers answer it late or never
    // On a used connection that turns out to be closed, it would be sent a second time.
    set(CURLOPT_FRESH_CONNECT, 1L);
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body_.size()));
    set(CURLOPT_POSTFIELDS, body_.c_str());
    // The post data already make it a POST; for PUT and others only the word in the request is
    // replaced.
    if (request_.method != "POST") set(CURLOPT_CUSTOMREQUEST, request_.method.c_str());
  }
  if (headers_) set(CURLOPT_HTTPHEADER, headers_);

  if (!request_.file.empty()) {
    // With 500 bytes in the file this asks for "500-". A start of 0 is the whole file and needs no
    // range.
    if (request_.resume) request_.from = Files::Size(request_.file);
    if (request_.from == 0) request_.from = -1;
  }
  if (request_.from >= 0 || request_.to >= 0) {
    const std::string to = request_.to >= 0 ? std::to_string(request_.to) : "";
    // An end alone counts from the start: `from` -1 and `to` 99 give "0-99".
    const std::string range = std::to_string(std::max<int64_t>(0, request_.from)) + "-" + to;
    set(CURLOPT_RANGE, range.c_str());
  } else if (request_.file.empty()) {
    set(CURLOPT_ACCEPT_ENCODING, "");
  }
  return curl_;
}

size_t WebTransfer::OnHeader(char* data, size_t size, size_t count, void* self) {
  static_cast<WebTransfer*>(self)->AddHeader({data, size * count});
  return size * count;
}

// Taking fewer bytes than were offered makes curl end the transfer with a write error.
size_t WebTransfer::OnBody(char* data, size_t size, size_t count, void* self) {
  return static_cast<WebTransfer*>(self)->AddBody({data, size * count}) ? size * count : 0;
}

// curl calls this when the connection stands and the request is about to go out. From here
// `sendTimeout` no longer counts.
int WebTransfer::OnSend(void* self, char*, char*, int, int) {
  static_cast<WebTransfer*>(self)->sent_ = true;
  return CURL_PREREQFUNC_OK;
}

int WebTransfer::OnProgress(void* self, curl_off_t, curl_off_t down, curl_off_t, curl_off_t up) {
  auto* transfer = static_cast<WebTransfer*>(self);
  // curl also calls this when nothing moves, so only a changed sum counts as a sign of life.
  if (transfer->bytes_ != down + up) transfer->lastByte_ = Clock::RealTime();
  transfer->bytes_ = down + up;
  return 0;
}

void WebTransfer::AddHeader(std::string_view line) {
  while (!line.empty() && (line.back() == '\r' || line.back() == '\n')) line.remove_suffix(1);
  if (line.starts_with("HTTP/")) {  // a new reply: after a redirection, or a mere "continue"
    reply_.headers.clear();
    return;
  }
  const size_t colon = line.find(':');
  // The empty line that ends the headers has no colon either.
  if (colon == line.npos) return;
  std::string name = LowerCase(line.substr(0, colon));
  // "Length:  10" leaves "10". With nothing after the colon the search gives npos, and the minimum
  // leaves an empty value.
  line.remove_prefix(std::min(line.size(), line.find_first_not_of(" \t", colon + 1)));
  reply_.headers.emplace_back(std::move(name), line);
}

bool WebTransfer::AddBody(std::string_view bytes) {
  // Held from the check to the last write, so once `Cancel` has returned no more bytes reach the
  // file.
  std::lock_guard hold(writing_);
  if (stopped_) return false;
  // Status 0 means that this is the first block; `OpenFile` sets it.
  if (reply_.status == 0 && !OpenFile()) return false;
  const int64_t most = toFile_ ? request_.mostBytes : std::min(request_.mostBytes, kMostInMemory);
  if (held_ + static_cast<int64_t>(bytes.size()) > most)
    return Fail(Web::Error::TooLarge, "The reply is too large");
  held_ += static_cast<int64_t>(bytes.size());
  if (!toFile_) {
    reply_.body.append(bytes);
  } else {
    while (!bytes.empty()) {
      // May take fewer bytes than offered; the loop goes on with the rest.
      const ssize_t written = ::write(file_, bytes.data(), bytes.size());
      if (written < 0 && errno == EINTR) continue;
      if (written < 0) return Fail(Web::Error::NotWritten, "Cannot write " + request_.file);
      bytes.remove_prefix(static_cast<size_t>(written));
    }
  }
  ReportProgress();
  return true;
}

// Runs once the status and the headers are there.
bool WebTransfer::OpenFile() {
  long status = 0;
  curl_easy_getinfo(curl_, CURLINFO_RESPONSE_CODE, &status);
  reply_.status = static_cast<int>(status);

  const std::string_view range = reply_.Header("content-range");  // "bytes 5-9/10", "bytes */10"
  const size_t slash = range.find('/');
  if (slash != range.npos)
    reply_.total = Number(range.substr(slash + 1));
  else if (status == 200 && reply_.Header("content-encoding").empty())
    reply_.total = Number(reply_.Header("content-length"));
  total_ = reply_.total;

  // The body of a bad reply goes to memory, so an error page never overwrites the file.
  toFile_ = !request_.file.empty() && status >= 200 && status < 300;
  if (!toFile_) return true;
  // True when the reply continues the file. A server that ignores the range answers 200, and the
  // file is emptied and written anew.
  const bool rest = status == 206 && request_.from > 0;
  if (rest && !range.starts_with("bytes " + std::to_string(request_.from) + "-"))
    return Fail(Web::Error::Cut, "The server sent another range than was asked for");
  const std::string folder = std::filesystem::path(request_.file).parent_path().string();
  if (!folder.empty()) Files::MakeFolder(folder);
  file_ = ::open(request_.file.c_str(),
                 O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC | (rest ? 0 : O_TRUNC), 0600);
  if (file_ < 0) return Fail(Web::Error::NotWritten, "Cannot write " + request_.file);
  // Bytes from before count too, so progress and `mostBytes` are about the whole file.
  held_ = rest ? request_.from : 0;
  return true;
}

void WebTransfer::CloseFile() {
  if (file_ >= 0) ::close(file_);
  file_ = -1;
}

void WebTransfer::ReportProgress() {
  // At most one job waits. Blocks that come before it runs only raise `held_`, which the job reads
  // when its turn comes.
  if (!request_.progress || progressPosted_.exchange(true)) return;
  Jobs::Post(
      [self = shared_from_this()] {
        // Cleared before the call, so bytes that come during it are reported again.
        self->progressPosted_ = false;
        if (!self->over_) self->request_.progress(self->held_, self->total_);
      },
      place_);
}

// Returns false so that callers can record the error and leave in one statement.
bool WebTransfer::Fail(Web::Error error, std::string text) {
  reply_.error = error;
  reply_.errorText = std::move(text);
  return false;
}

void WebTransfer::Conclude(CURLcode result) {
  // An expiry wins over everything, then an error set while receiving. After "too large" curl
  // reports a write error, which must not replace it.
  if (expired_) {
    Fail(Web::Error::Timeout, "Request timeout");
  } else if (reply_.error == Web::Error::None && result != CURLE_OK) {
    Fail(Kind(result),
         std::string(Words(result)) + ": " + (message_[0] ? message_ : curl_easy_strerror(result)));
  } else if (result == CURLE_OK && reply_.status == 0) {
    OpenFile();  // a reply without a body
  }
}

// The file is closed before the callback is posted, so the callback finds it complete.
void WebTransfer::Finish(CURLcode result) {
  {
    std::lock_guard hold(writing_);
    Conclude(result);
    CloseFile();
  }
  Deliver();
}

void WebTransfer::FinishWithoutNetwork() {
  Fail(Web::Error::NoNetwork, "No Internet Connection");
  Deliver();
}

void WebTransfer::Deliver() {
  reply_.wasSent = sent_;
  Jobs::Post(
      [self = shared_from_this(), reply = std::make_shared<Web::Reply>(std::move(reply_))] {
        // What the callbacks own is freed on the main thread, also after a cancel.
        const Web::Done done = std::move(self->done_);
        const auto progress = std::move(self->request_.progress);
        // Whoever sets `over_` first decides: after a cancel the callback is skipped though its
        // job still runs.
        if (!self->over_.exchange(true) && done) done(*reply);
      },
      place_);
  // Only after the job is posted, or a stepped run could see neither an activity nor a job and let
  // time pass.
  Count(false);
  std::lock_guard hold(counting_);
  // From here a late `GoOn` can't begin an activity that nobody would end.
  finished_ = true;
}

// Waits for a block that is just being written. The loop's thread sees `stopped_` and takes the
// transfer out.
void WebTransfer::Cancel() {
  std::lock_guard hold(writing_);
  stopped_ = over_ = true;
}

// The earliest limit counts. Begun at 100 with 20 seconds in all and 30 idle it is 120; with a
// `sendTimeout` of 5 it is 105 until the request goes out.
double WebTransfer::Deadline() const {
  double due = 0;
  const auto limit = [&due](double from, double seconds) {
    if (seconds > 0) due = due > 0 ? std::min(due, from + seconds) : from + seconds;
  };
  limit(begun_, request_.timeout);
  limit(lastByte_, request_.idleTimeout);
  if (!sent_) limit(begun_, request_.sendTimeout);
  return due;
}

// Counted again first, in case a server had let the clock run, so time stands still until the
// callback is posted. `over_` stays unset, as the callback must still come.
void WebTransfer::Expire() {
  Count(true);
  std::lock_guard hold(writing_);
  expired_ = stopped_ = true;
}

void WebTransfer::Count(bool counted) {
  std::lock_guard hold(counting_);
  // Repeated calls change nothing, which keeps `Begin` and `End` in pairs.
  if (counted == counted_ || finished_) return;
  counted_ = counted;
  counted ? Activity::Begin() : Activity::End();
}

}  // namespace engine
