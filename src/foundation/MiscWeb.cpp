/*
 * Sends web requests and refuses addresses that are neither HTTPS nor on a short list of hosts.
 * The three public senders only fill in a request and pass it to Send, which checks the network,
 * then the address, and then hands the request over. What goes wrong on the way is reported
 * through the failure callback, and the logs show addresses without their query.
 */
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Settings.h"

using engine::Web;

namespace {

// "http://host:1/a?b" gives "host". Nothing but a port may follow: of two readers of an address
// with more in it, one may find another host.
std::string_view OpenHost(std::string_view url) {
  constexpr std::string_view kScheme = "http://";
  if (!url.starts_with(kScheme)) return {};
  url.remove_prefix(kScheme.size());
  url = url.substr(0, url.find_first_of("/?#"));
  const size_t colon = url.find(':');
  if (colon == url.npos) return url;
  // "localhost:80" passes, but "localhost:80@other" gives no host, as "@" is no digit.
  const bool isPort = url.find_first_not_of("0123456789", colon + 1) == url.npos;
  return isPort ? url.substr(0, colon) : std::string_view();
}

// Without what may be secret in it.
std::string Shown(const std::string& url) { return url.substr(0, url.find('?')); }

// The method given here is only for the log; what is sent follows the request's own. The early
// failures are reported before Send returns, so callers must be ready for that.
void Send(const char* method, Web::Request request, WebCallback success, WebCallback failure) {
  if (!Web::HasNetwork(request.url)) {
    failure({.error = Web::Error::NoNetwork, .errorText = "No Internet Connection"});
    return;
  }
  // Copied now, because the request is moved away before the reply's log needs it.
  const std::string url = Shown(request.url);
  if (!MiscUtils::IsSafeAddress(request.url)) {
    LogUtils::LogError("Not a safe address，异常地址：" + url, true);
    failure({.error = Web::Error::Untrusted, .errorText = "Not a safe address"});
    return;
  }
  LogUtils::Log(std::string("发起") + method + "请求，URL：" + url, true);
  Web::Send(std::move(request), [url, success = std::move(success),
                                 failure = std::move(failure)](const Web::Reply& reply) {
    // A 302 counts as success and a 404 as failure, even when the reply itself arrived without an
    // error.
    if (reply.error == Web::Error::None && reply.status < 400) return success(reply);
    LogUtils::LogError(reply.Failure() + "，异常地址：" + url, true);
    failure(reply);
  });
}

}  // namespace

bool MiscUtils::IsSafeAddress(std::string_view url) {
  if (url.starts_with("https://")) return true;
  const std::string_view name = OpenHost(url);
  if (name == "127.0.0.1" || name == "localhost") return true;
  // OpenHost gives an empty name for what it refuses; without the check that would equal a test
  // server set to nothing.
  return IsTestChannel() && !name.empty() && name == Settings::Get("testServer");
}

void MiscUtils::SendHttpGetRequest(std::string url, WebCallback requestSuccessCallback,
                                   WebCallback requestFailCallback, int timeout) {
  Send("Get", {.url = std::move(url), .timeout = static_cast<double>(timeout)},
       std::move(requestSuccessCallback), std::move(requestFailCallback));
}

void MiscUtils::SendHttpPostRequest(std::string url, Web::Fields wwwf,
                                    WebCallback requestSuccessCallback,
                                    WebCallback requestFailCallback, int timeout, int sendTimeout) {
  Send("Post",
       {.url = std::move(url),
        .method = "POST",
        .form = std::move(wwwf),
        .timeout = static_cast<double>(timeout),
        .sendTimeout = static_cast<double>(sendTimeout)},
       std::move(requestSuccessCallback), std::move(requestFailCallback));
}

void MiscUtils::SendHttpPutRequest(std::string url, std::string bytes,
                                   WebCallback requestSuccessCallback,
                                   WebCallback requestFailCallback, int timeout) {
  Send("Put",
       {.url = std::move(url),
        .method = "POST",
        .body = std::move(bytes),
        .timeout = static_cast<double>(timeout)},
       std::move(requestSuccessCallback), std::move(requestFailCallback));
}
