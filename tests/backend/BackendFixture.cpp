/*
 * Gives each test a back end of its own in a temporary folder and the means to talk to it. HTTP
 * requests go through Ask, with Post adding form encoding and LogIn the encrypted login on top.
 * TestSocket speaks the other protocol, in which each message follows its length. Both block the
 * test's thread until an answer or a timeout, whereas time and posted jobs move on when a test
 * calls Frame.
 */
#include "tests/backend/BackendFixture.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <stdlib.h>
#include <sys/socket.h>
#include <unistd.h>

#include <nlohmann/json.hpp>

#include "engine/Clock.h"
#include "engine/services/Files.h"
#include "engine/services/Jobs.h"
#include "foundation/MiscUtils.h"
#include "foundation/Settings.h"
#include "net/protocol/Codec.h"

void BackendFixture::SetUp() {
  // From here on the clock is moved by Frame, so a test can let days pass at once.
  engine::Clock::UseSteps(1'800'000'000'000);
  folder = testing::TempDir() + "/tessel-XXXXXX";
  // mkdtemp puts the real name into `folder`. If it fails, SetUp stops before anything is written.
  ASSERT_TRUE(mkdtemp(folder.data()));
  engine::Files::SetDataFolder(folder);
  engine::Files::Write(folder + "/settings.json", "{}");
  Settings::SetFile(folder + "/settings.json");
  bundles = folder + "/bundles";
  engine::Files::Write(bundles + "/Bundle.txt", "0123456789");
  Restart();
}

void BackendFixture::TearDown() {
  // The server goes before the jobs and the folder that it works with.
  server.reset();
  engine::Jobs::Shutdown();
  engine::Files::Delete(folder);
}

void BackendFixture::Restart() {
  backend::Backend::Options options{.dataFolder = folder, .bundleFolder = bundles};
  // The first start leaves the ports to the back end; later ones ask for the same again, so
  // addresses that a test has noted stay right.
  if (server) {
    options.webPort = server->WebPort();
    options.socketPort = server->SocketPort();
  }
  // The old server must be gone before the new one is built, or it would still hold the ports.
  server.reset();
  server = std::make_unique<backend::Backend>(options);
}

void BackendFixture::Frame(double seconds) {
  // Time moves first, so the jobs already see the new time.
  engine::Clock::Advance(seconds);
  engine::Jobs::RunPosted();
}

// Blocks until the reply is complete. If there is none, the status stays 0, which is no HTTP
// status.
BackendFixture::Reply BackendFixture::Ask(const std::string& path, const Asked& asked) const {
  Reply reply;
  CURL* curl = curl_easy_init();
  curl_slist* headers = nullptr;
  for (const std::string& each : asked.headers) headers = curl_slist_append(headers, each.c_str());
  // Takes away the header with which curl would ask leave before sending a larger body and then
  // wait for it.
  headers = curl_slist_append(headers, "Expect:");
  const std::string url = "http://127.0.0.1:" + std::to_string(server->WebPort()) + path;
  curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
  curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
  // An empty proxy overrides those named in the environment.
  curl_easy_setopt(curl, CURLOPT_PROXY, "");
  // Keeps curl from resolving "/../" itself, so the server gets the path as the test wrote it.
  curl_easy_setopt(curl, CURLOPT_PATH_AS_IS, 1L);
  curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);
  curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, static_cast<long>(asked.seconds * 1000));
  if (asked.method != "GET") {
    // The explicit size lets a body contain zero bytes. curl doesn't copy the body, but `asked`
    // outlives the request.
    curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE, static_cast<long>(asked.body.size()));
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, asked.body.data());
    // Setting a body has made this a POST; this changes the word in the request, to PUT for
    // instance.
    curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, asked.method.c_str());
  }
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, &reply.body);
  // The plus turns the lambda into a plain function pointer, as a variadic function needs.
  // Returning fewer bytes than were given would make curl break off.
  curl_easy_setopt(
      curl, CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t size, size_t count, void* out) {
        static_cast<std::string*>(out)->append(bytes, size * count);
        return size * count;
      });
  long status = 0;
  if (curl_easy_perform(curl) == CURLE_OK) curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
  reply.status = static_cast<int>(status);
  curl_slist_free_all(headers);
  curl_easy_cleanup(curl);
  return reply;
}

BackendFixture::Reply BackendFixture::Post(const std::string& path, const Fields& fields) const {
  std::string form;
  for (const auto& [name, value] : fields) {
    // Values are escaped, since a "+" would arrive as a space and a "&" would end the field. Names
    // go in as they are.
    char* escaped = curl_easy_escape(nullptr, value.data(), static_cast<int>(value.size()));
    form += (form.empty() ? "" : "&") + name + "=" + escaped;
    curl_free(escaped);
  }
  return Ask(path, {.method = "POST", .body = form});
}

BackendFixture::Reply BackendFixture::LogIn(int type, const Fields& members) const {
  nlohmann::ordered_json document{{"loginType", type}};
  for (const auto& [name, value] : members) document[name] = value;
  // Logins count as coming from one machine unless the test names another.
  if (!document.contains("machineCode")) document["machineCode"] = "machine";
  const std::string key = "0123456789abcdef0123456789abcdef";
  // The document is encrypted with the key, and the key with RSA, so the server needs both fields.
  return Post("/quellan/user/login", {{"data", MiscUtils::AesEncrypt(document.dump(), key)},
                                      {"param", MiscUtils::RSAEncrypt(key)}});
}

std::string BackendFixture::Token(const Reply& reply) {
  // Parsing without exceptions: a body that isn't JSON gives no object, and so an empty token.
  const auto json = nlohmann::json::parse(reply.body, nullptr, false);
  if (!json.is_object() || json.value("status", 0) != 1) return "";
  return json["data"].value("token", "");
}

std::string BackendFixture::Message(const Reply& reply) {
  const auto json = nlohmann::json::parse(reply.body, nullptr, false);
  // A body that isn't JSON is returned whole, so a failed comparison shows what came instead.
  return json.is_object() ? json.value("message", "") : reply.body;
}

TestSocket::TestSocket(int port) {
  file_ = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  // A reply that never comes fails the test after a minute instead of hanging it.
  const timeval patience{.tv_sec = 60};
  ::setsockopt(file_, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
  sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port))};
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  if (::connect(file_, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0) return;
  ::close(file_);
  // Marks that there is no connection, so the destructor closes nothing.
  file_ = -1;
}

TestSocket::~TestSocket() {
  if (file_ >= 0) ::close(file_);
}

// The port at this end of the connection, not the server's.
int TestSocket::OwnPort() const {
  sockaddr_in address{};
  socklen_t size = sizeof address;
  ::getsockname(file_, reinterpret_cast<sockaddr*>(&address), &size);
  return ntohs(address.sin_port);
}

void TestSocket::Write(const std::string& bytes) const {
  // If the server has hung up, this fails the expectation; without the flag the signal could end
  // the whole test program.
  EXPECT_EQ(::send(file_, bytes.data(), bytes.size(), MSG_NOSIGNAL),
            static_cast<ssize_t>(bytes.size()));
}

std::string TestSocket::Frame(const std::string& token, const google::protobuf::Message& request) {
  wire::Msg_C2S message = wire::Wrap(request);
  message.set_token(token);
  message.set_version("1.0.0");
  const std::string bytes = wire::Encode(message);
  // Four bytes in network order, which don't count themselves: a message of 5 bytes becomes 0, 0,
  // 0, 5 and then its 5 bytes, 9 in all.
  const uint32_t size = htonl(static_cast<uint32_t>(bytes.size()));
  return std::string(reinterpret_cast<const char*>(&size), 4) + bytes;
}

bool TestSocket::ReadExactly(char* bytes, size_t size) {
  // Waits for the full size. An end or a timeout in the middle gives fewer bytes, and so false.
  return size == 0 || ::recv(file_, bytes, size, MSG_WAITALL) == static_cast<ssize_t>(size);
}

wire::Msg_S2C TestSocket::Read() {
  uint32_t size = 0;
  // A connection that ends or stays silent gives an empty message.
  if (!ReadExactly(reinterpret_cast<char*>(&size), 4)) return {};
  std::string bytes(ntohl(size), '\0');
  if (!ReadExactly(bytes.data(), bytes.size())) return {};
  return wire::Decode<wire::Msg_S2C>(bytes);
}

bool TestSocket::HasEnded() {
  char byte;
  // Waits for the server to hang up. A timeout counts as not ended, a reset as ended. A byte that
  // does arrive is used up, so no message can be read properly after it.
  const ssize_t got = ::recv(file_, &byte, 1, 0);
  return got == 0 || (got < 0 && errno == ECONNRESET);
}
