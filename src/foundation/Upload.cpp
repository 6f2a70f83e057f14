/*
 * Sends bytes with one PUT request and reports the outcome through exactly one of two callbacks.
 * Put() builds the address and, where a bucket is set, signs the request; Upload() checks that
 * address, attaches the body and hands it to Web::Send. The reply then leads to `done` with the
 * public address, or to a log entry and `failed`.
 */
#include "foundation/Upload.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <ctime>

#include "engine/Clock.h"
#include "engine/services/Web.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Settings.h"

using engine::Web;

namespace {

// Gives the current time in UTC as HTTP headers write it, such as "Tue, 22 Dec 2026 08:05:00 GMT".
// strftime returns the length without the terminator, which is what the string needs.
std::string HttpDate() {
  const std::time_t now = engine::Clock::UnixMillis() / 1000;
  std::tm utc{};
  gmtime_r(&now, &utc);
  char text[64];
  return std::string(text, std::strftime(text, sizeof text, "%a, %d %b %Y %H:%M:%S GMT", &utc));
}

// Returns the 20 raw bytes of the digest, not hex. They may contain zeros, so the string is built
// with the length.
std::string HmacSha1(const std::string& key, const std::string& text) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  HMAC(EVP_sha1(), key.data(), static_cast<int>(key.size()),
       reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest, &length);
  return std::string(reinterpret_cast<char*>(digest), length);
}

// The storage wants a signature where the settings name a bucket; the local back end takes the
// bytes at their public address.
Web::Request Put(const std::string& key, const std::string& contentType) {
  const std::string bucket = Settings::Get("storageBucket");
  Web::Request request{.method = "PUT", .contentType = contentType, .timeout = 0};
  if (bucket.empty()) {
    request.url = Settings::Get("storage") + "/" + key;
    return request;
  }
  request.url = "https://" + bucket + "." + Settings::Get("storageEndpoint") + "/" + key;
  // Taken once, because the signature covers this very text: a second call could fall into the
  // next second and no longer match the Date header.
  const std::string date = HttpDate();
  const std::string signature = MiscUtils::EncodeBase64(
      HmacSha1(Settings::Get("storageKeySecret"),
               "PUT\n\n" + contentType + "\n" + date + "\n/" + bucket + "/" + key));
  request.headers = {{"Date", date},
                     {"Authorization", "OSS " + Settings::Get("storageKeyId") + ":" + signature}};
  return request;
}

// The text of an element of the storage's error reply.
std::string Told(const std::string& xml, const std::string& name) {
  const size_t from = xml.find("<" + name + ">"), to = xml.find("</" + name + ">");
  if (from == xml.npos || to == xml.npos || to < from) return {};
  return xml.substr(from + name.size() + 2, to - from - name.size() - 2);
}

}  // namespace

void Upload(std::string bytes, const std::string& key, engine::Callback<std::string> done,
            engine::Action failed, const std::string& contentType) {
  Web::Request request = Put(key, contentType);
  // A refused address calls `failed` before Upload returns; otherwise the outcome arrives with the
  // reply.
  if (!MiscUtils::IsSafeAddress(request.url)) {
    LogUtils::LogError("The object storage has no safe address");
    return failed();
  }
  request.body = std::move(bytes);
  // The caller gets the address under "storage", even when the bytes went to the bucket's own
  // host.
  const std::string address = Settings::Get("storage") + "/" + key;
  Web::Send(std::move(request), [address, done = std::move(done),
                                 failed = std::move(failed)](const Web::Reply& reply) {
    if (reply.IsGood()) return done(address);
    const std::string code = Told(reply.body, "Code");
    // Without a transport error the server did answer, so its XML tells the reason; a reply
    // without a Code element is logged by its HTTP status.
    if (reply.error == Web::Error::None)
      LogUtils::Log(
          MiscUtils::Format(
              "Failed with error code: {0}; Error info: {1}. \nRequestID:{2}\tHostID:{3}",
              code.empty() ? std::to_string(reply.status) : code, Told(reply.body, "Message"),
              Told(reply.body, "RequestId"), Told(reply.body, "HostId")),
          true);
    else
      LogUtils::Log("Failed with error info: " + reply.errorText, true);
    failed();
  });
}
