/*
 * Serves HTTP with libmicrohttpd on the loop's own thread, without threads of the library. The
 * listeners hand their sockets to the daemon, and the loop runs it when its epoll file has
 * something or its timeout is due. An `Exchange` follows each request from its headers to its end:
 * the body is gathered, `Take` makes the answer, and `Reply` queues it. A trouble can end the
 * connection, replace or spoil the answer, or suspend the connection in `held_`, from where
 * `Resume` brings it back to `Take`.
 */
#include "backend/WebServer.h"

#include <arpa/inet.h>
#include <microhttpd.h>

#include <algorithm>
#include <charconv>
#include <cstring>
#include <stdexcept>

#include "engine/services/Log.h"
#include "engine/services/Web.h"

namespace backend {
namespace {
// 64 MiB, or 67108864 bytes; a request that goes beyond it loses its connection.
constexpr size_t kLongestBody = 64 << 20;

std::string Header(MHD_Connection* connection, const char* name) {
  const char* value = MHD_lookup_connection_value(connection, MHD_HEADER_KIND, name);
  return value ? value : "";
}

// A web page in a browser on this machine must not reach the back end, under whatever name.
bool IsFromPage(MHD_Connection* connection) {
  const std::string host = Header(connection, "Host");
  const std::string name = host.substr(0, host.rfind(':'));
  // With a picture or a link browsers send no origin.
  return !Header(connection, "Origin").empty() || !Header(connection, "Sec-Fetch-Site").empty() ||
         (name != "127.0.0.1" && name != "localhost");
}

// `from` is included and `end` is not, so equal values mean an empty part.
struct Part {
  size_t from, end;
};
// The part of a body that is asked for: none when it is to be sent whole, an empty one when there
// is no such part.
std::optional<Part> FindRange(std::string_view asked, size_t size) {
  // A list of several ranges is not split up: the body is then sent whole.
  if (!asked.starts_with("bytes=") || asked.find(',') != asked.npos) return {};
  asked.remove_prefix(6);
  const size_t dash = asked.find('-');
  if (dash == asked.npos) return {};
  const auto number = [](std::string_view text) -> std::optional<size_t> {
    size_t value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return value;
  };
  const auto first = number(asked.substr(0, dash)), last = number(asked.substr(dash + 1));
  // Of 50 bytes "bytes=10-99" gives 10 to 50, cut at the end, and "bytes=10-" gives the same.
  // "bytes=50-" begins behind the last byte and gives the empty part, while "bytes=9-2" is
  // ignored.
  if (first && (last || dash + 1 == asked.size())) {
    if (last && *last < *first) return {};
    if (*first >= size) return Part{0, 0};
    return Part{*first, last ? std::min(*last + 1, size) : size};
  }
  // Without a first number the last one counts from the end: of 100 bytes "bytes=-20" gives 80 to
  // 100, and "bytes=-200" gives everything.
  if (dash == 0 && last) return Part{size - std::min(*last, size), size};
  return {};
}

struct Sending {
  std::string bytes;
  size_t until;  // the connection breaks here
};
ssize_t SendPiece(void* sending, uint64_t position, char* out, size_t most) {
  const auto& [bytes, until] = *static_cast<Sending*>(sending);
  // Reached only when `until` lies before the announced size, because the library stops asking
  // once it has sent that many bytes.
  if (position >= until) return MHD_CONTENT_READER_END_WITH_ERROR;
  const size_t size = std::min(most, until - position);
  std::memcpy(out, bytes.data() + position, size);
  return static_cast<ssize_t>(size);
}

MHD_Result AddField(void* fields, MHD_ValueKind, const char* name, const char* value) {
  (*static_cast<decltype(WebRequest::fields)*>(fields))[name] = value ? value : "";
  return MHD_YES;
}
MHD_Result AddPosted(void* fields, MHD_ValueKind, const char* name, const char*, const char*,
                     const char*, const char* piece, uint64_t, size_t size) {
  (*static_cast<decltype(WebRequest::fields)*>(fields))[name].append(piece, size);
  return MHD_YES;
}
}  // namespace

const std::string& WebRequest::operator[](std::string_view field) const {
  static const std::string none;
  const auto found = fields.find(field);
  return found == fields.end() ? none : found->second;
}

// What is known of one request between the daemon's calls. It is created at the first call, hangs
// on the connection's context and is deleted when the request is completed.
struct WebServer::Exchange {
  WebRequest request;
  WebReply reply;
  std::optional<Trouble> trouble;
  bool isAnswered = false;
};

WebServer::WebServer(Loop& loop, Troubles& troubles, int port, int secondPort, Answer answer)
    : loop_(loop),
      troubles_(troubles),
      answer_(std::move(answer)),
      listener_(loop, port, [this](int file) { Accept(file); }),
      daemon_(MHD_start_daemon(
          MHD_USE_EPOLL | MHD_USE_NO_LISTEN_SOCKET | MHD_ALLOW_SUSPEND_RESUME, 0, nullptr, nullptr,
          +[](void* self, MHD_Connection* connection, const char* path, const char* method,
              const char*, const char* piece, size_t* size, void** context) {
            auto* exchange = static_cast<Exchange*>(*context);
            // The first call for a request brings only its headers, later ones bring pieces of the
            // body, and one with size 0 says that the body is complete.
            if (!exchange) {
              exchange = new Exchange;
              exchange->request.path = path;
              exchange->request.method = method;
              *context = exchange;
              return MHD_YES;
            }
            std::string& body = exchange->request.body;
            if (*size) {
              if (body.size() + *size > kLongestBody) return MHD_NO;
              body.append(piece, *size);
              *size = 0;
              return MHD_YES;
            }
            return static_cast<MHD_Result>(
                static_cast<WebServer*>(self)->Take(*exchange, connection));
          },
          this, MHD_OPTION_NOTIFY_COMPLETED,
          +[](void*, MHD_Connection*, void** context, MHD_RequestTerminationCode) {
            delete static_cast<Exchange*>(*context);
            *context = nullptr;
          },
          nullptr, MHD_OPTION_END)),
      files_(daemon_ ? MHD_get_daemon_info(daemon_, MHD_DAEMON_INFO_EPOLL_FD)->epoll_fd : -1) {
  if (!daemon_) throw std::runtime_error("cannot serve HTTP");
  if (secondPort) second_.emplace(loop, secondPort, [this](int file) { Accept(file); });
  // The daemon has no thread, so its sockets move only when `MHD_run` is called; its epoll file
  // becomes readable when one of them is ready.
  loop_.Watch(files_, POLLIN, [this](short) { MHD_run(daemon_); });
  loop_.SetBeforeWait([this] {
    MHD_UNSIGNED_LONG_LONG wait = 0;
    // A timeout of 0 means that work is due at once. After a hundred rounds of it the function
    // returns 0, so that a busy connection can't keep the loop here. Without a timeout it returns
    // -1, otherwise at most 1000 milliseconds.
    for (int i = 0; i < 100; ++i) {
      if (MHD_get_timeout(daemon_, &wait) != MHD_YES) return -1;
      if (wait > 0) return static_cast<int>(std::min<MHD_UNSIGNED_LONG_LONG>(wait, 1000));
      MHD_run(daemon_);
    }
    return 0;
  });
}

void WebServer::Accept(int file) {
  // The daemon wants an address with each socket; only its family is filled in.
  const sockaddr_in from{.sin_family = AF_INET};
  MHD_add_connection(daemon_, file, reinterpret_cast<const sockaddr*>(&from), sizeof from);
  MHD_run(daemon_);
}

// The library demands that suspended connections are resumed before the daemon stops. `reachable_`
// is cleared first, so that `Take` ends them instead of replying.
WebServer::~WebServer() {
  listener_.Close();
  second_.reset();
  loop_.SetBeforeWait({});
  loop_.Unwatch(files_);
  reachable_ = false;
  while (!held_.empty()) Resume(held_.begin()->first);
  MHD_stop_daemon(daemon_);
}

void WebServer::SetReachable(bool reachable) {
  reachable_ = reachable;
  reachable ? listener_.Open() : listener_.Close();
  if (second_) reachable ? second_->Open() : second_->Close();
  while (!reachable && !held_.empty()) Resume(held_.begin()->first);
}

int WebServer::Take(Exchange& exchange, MHD_Connection* connection) {
  if (!reachable_) return MHD_NO;
  // A resumed connection comes through here a second time. Its answer was made before it was held,
  // and must not be carried out again.
  if (exchange.isAnswered) return Reply(exchange, connection);

  WebRequest& request = exchange.request;
  exchange.isAnswered = true;
  // Who steers the troubles has none.
  if (request.path != "/control") exchange.trouble = troubles_.TakeForPath(request.path);
  const auto what = exchange.trouble ? std::optional(exchange.trouble->what) : std::nullopt;
  // Has to come before `answer_`, since this trouble promises that nothing is carried out.
  if (what == Trouble::Close) return MHD_NO;
  if (IsFromPage(connection)) {
    exchange.reply = {.status = 403};
  } else if (what == Trouble::Error || what == Trouble::Refuse) {
    // A code that is no HTTP error becomes 500: 404 stays, 12 does not.
    const int code = exchange.trouble->code;
    exchange.reply = {.status = code >= 400 && code < 600 ? code : 500};
  } else {
    MHD_get_connection_values(connection, MHD_GET_ARGUMENT_KIND, AddField, &request.fields);
    if (request.method == "POST") {
      // Null for a body that is no form, such as JSON; the answer then finds it only in `body`.
      if (auto* form = MHD_create_post_processor(connection, 4096, AddPosted, &request.fields)) {
        MHD_post_process(form, request.body.data(), request.body.size());
        MHD_destroy_post_processor(form);
      }
    }
    try {
      // An exception must not travel through the C library that called us, so it ends here as a
      // 500.
      exchange.reply = answer_(request);
    } catch (const std::exception& failure) {
      engine::Log::Error("Back end: " + request.path + ": " + failure.what());
      exchange.reply = {.status = 500};
    }
  }
  // The answer has been carried out by now, and only its sending waits. Returning MHD_YES without
  // a queued response is allowed because the connection is suspended.
  if (what == Trouble::Late || what == Trouble::Lost) {
    Hold(exchange, connection);
    return MHD_YES;
  }
  return Reply(exchange, connection);
}

void WebServer::Hold(Exchange& exchange, MHD_Connection* connection) {
  // The timer remembers this number and not the connection, which may be gone when it fires. A
  // lost answer gets no timer and stays held until the server becomes unreachable or is destroyed.
  const uint64_t number = ++lastNumber_;
  const std::string mark = Header(connection, "Clock-Mark");
  MHD_suspend_connection(connection);
  held_[number] = {connection, mark};
  if (exchange.trouble->what == Trouble::Late)
    loop_.After(exchange.trouble->seconds, [this, number] { Resume(number); });
  engine::Web::WaitForClock(mark);
}

void WebServer::Resume(uint64_t number) {
  const auto found = held_.find(number);
  // The timer of a connection that was already let go finds nothing here.
  if (found == held_.end()) return;
  // A copy, because the entry is erased before its values are used. Erasing comes before
  // `MHD_run`, which may lead to `Hold` and change the map, and it lets the loops that empty the
  // map come to their end.
  const auto [connection, mark] = found->second;
  held_.erase(found);
  engine::Web::GoOn(mark);
  MHD_resume_connection(connection);
  MHD_run(daemon_);
}

int WebServer::Reply(Exchange& exchange, MHD_Connection* connection) {
  WebReply& reply = exchange.reply;
  const auto what = exchange.trouble ? std::optional(exchange.trouble->what) : std::nullopt;
  // Flips four bits of the middle byte, the one at index 5 of 10. This comes before a range is cut
  // out, so a part without that byte arrives unharmed.
  if (what == Trouble::Damaged && !reply.body.empty()) reply.body[reply.body.size() / 2] ^= 0x55;

  const size_t whole = reply.body.size();
  std::optional<Part> part;
  if (reply.status == 200) part = FindRange(Header(connection, "Range"), whole);
  const std::string total = "/" + std::to_string(whole);
  std::string range;
  if (part && part->from == part->end) {
    reply = {.status = 416};
    range = "bytes *" + total;
  } else if (part) {
    reply.status = 206;
    reply.body = reply.body.substr(part->from, part->end - part->from);
    // The header names the last byte itself: the part from 10 to 20 of 100 bytes reads "bytes
    // 10-19/100".
    range = "bytes " + std::to_string(part->from) + "-" + std::to_string(part->end - 1) + total;
  }

  const size_t size = reply.body.size();
  // A cut answer announces its full size but breaks off halfway, at 500 of 1001 bytes. An empty
  // one announces one byte, so that it breaks off too.
  const size_t until = what == Trouble::Cut ? size / 2 : size;
  MHD_Response* response = MHD_create_response_from_callback(
      what == Trouble::Cut ? std::max<size_t>(size, 1) : size, 64 << 10, SendPiece,
      new Sending{std::move(reply.body), until},
      +[](void* sending) { delete static_cast<Sending*>(sending); });
  MHD_add_response_header(response, "Content-Type", reply.type.c_str());
  MHD_add_response_header(response, "Accept-Ranges", "bytes");
  if (!range.empty()) MHD_add_response_header(response, "Content-Range", range.c_str());
  const MHD_Result queued =
      MHD_queue_response(connection, static_cast<unsigned>(reply.status), response);
  // Gives up only our own reference; a queued response keeps one, and the body is deleted with the
  // last.
  MHD_destroy_response(response);
  return queued;
}

}  // namespace backend
