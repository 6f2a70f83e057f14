#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Settings.h"

using engine::Web;

namespace {

// "https://host:1/a?b" gives "host:1".
std::string_view Host(std::string_view url) {
  const size_t scheme = url.find("://");
  if (scheme == url.npos) return {};
  url.remove_prefix(scheme + 3);
  return url.substr(0, url.find_first_of("/?#\\"));
}

// Without what may be secret in it.
std::string Shown(const std::string& url) { return url.substr(0, url.find('?')); }

void Send(const char* method, Web::Request request, WebCallback success, WebCallback failure) {
  if (!Web::HasNetwork(request.url)) {
    failure({.error = Web::Error::NoNetwork, .errorText = "No Internet Connection"});
    return;
  }
  const std::string url = Shown(request.url);
  if (!MiscUtils::IsSafeAddress(request.url)) {
    LogUtils::LogError("Not a safe address，异常地址：" + url, true);
    failure({.error = Web::Error::Untrusted, .errorText = "Not a safe address"});
    return;
  }
  LogUtils::Log(std::string("发起") + method + "请求，URL：" + url, true);
  Web::Send(std::move(request), [url, success = std::move(success),
                                 failure = std::move(failure)](const Web::Reply& reply) {
    if (reply.error == Web::Error::None && reply.status < 400) return success(reply);
    LogUtils::LogError(reply.Failure() + "，异常地址：" + url, true);
    failure(reply);
  });
}

}  // namespace

bool MiscUtils::IsSafeAddress(std::string_view url) {
  if (url.starts_with("https://")) return true;
  const std::string_view host = Host(url), name = host.substr(0, host.rfind(':'));
  if (!url.starts_with("http://") || host.find('@') != host.npos) return false;
  if (name == "127.0.0.1" || name == "localhost") return true;
  return IsTestChannel() && !name.empty() && name == Settings::Get("testServer");
}

void MiscUtils::SendHttpGetRequest(std::string url, WebCallback requestSuccessCallback,
                                   WebCallback requestFailCallback, int timeout) {
  Send("Get", {.url = std::move(url), .timeout = static_cast<double>(timeout)},
       std::move(requestSuccessCallback), std::move(requestFailCallback));
}

void MiscUtils::SendHttpPostRequest(std::string url, Web::Fields wwwf,
                                    WebCallback requestSuccessCallback,
                                    WebCallback requestFailCallback, int timeout) {
  Send("Post",
       {.url = std::move(url),
        .method = "POST",
        .form = std::move(wwwf),
        .timeout = static_cast<double>(timeout)},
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
