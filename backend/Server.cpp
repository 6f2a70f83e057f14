/*
 * Builds the parts of a back end and ties its two servers to them. The members are made in the
 * order in which the header declares them: the folder first, then the store in it, then what works
 * on that store, and the servers after these. An HTTP request is looked up by its path and
 * answered inside one transaction, while a socket message goes straight to `AnswerMessage`.
 */
#include "backend/Server.h"

#include <sys/stat.h>

#include "backend/Battles.h"
#include "backend/GameServer.h"
#include "backend/MessageAnswers.h"
#include "backend/WebAnswers.h"
#include "backend/WebServer.h"
#include "engine/services/Files.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {
// Hands the path back, so that the initialiser list can make the folder before the store opens its
// file there.
std::string PrivateFolder(const std::string& path) {
  engine::Files::MakeFolder(path);
  ::chmod(path.c_str(), 0700);
  return path;
}

// Made at the first start, and the same ever after. With a seed the back end serves one short run:
// a small key does, which is made in a tenth of the time.
LoginKey FindKey(Store& store, bool isShort) {
  store.Run("CREATE TABLE IF NOT EXISTS keys (name TEXT PRIMARY KEY, value TEXT)");
  const auto rows = store.Run("SELECT value FROM keys WHERE name = 'login'");
  // A key that was kept wins over `isShort`, which matters only while the table is empty.
  if (!rows.empty()) return LoginKey(std::get<std::string>(rows[0][0]));
  LoginKey key = isShort ? LoginKey(1024) : LoginKey();
  store.Run("INSERT INTO keys VALUES ('login', ?)", {key.Keep()});
  return key;
}
}  // namespace

Server::Server(Loop& loop, const Backend::Options& options)
    : loop(loop),
      folder(PrivateFolder(options.dataFolder + "/backend")),
      bundleFolder(options.bundleFolder),
      store(folder + "/state.sqlite"),
      key(FindKey(store, options.seed.has_value())),
      accounts(store, options.seed, options.onCode),
      world(store, accounts, bundleFolder),
      web(std::make_unique<WebServer>(loop, troubles, options.webPort, options.statusPort,
                                      [this](const WebRequest& request) {
                                        ++timesAsked[request.path];
                                        const auto answer = WebAnswers::Find(request.path);
                                        if (!answer) return WebReply{.status = 404};
                                        WebReply reply;
                                        // When the answer throws, its changes are rolled back and
                                        // the exception goes on to `WebServer::Take`, which
                                        // replies with 500.
                                        store.Together([&] { reply = answer(*this, request); });
                                        return reply;
                                      })),
      game(std::make_unique<GameServer>(loop, troubles, options.socketPort,
                                        [this](const wire::Msg_C2S& request, int64_t& user) {
                                          return AnswerMessage(*this, request, user);
                                        })),
      battles(std::make_unique<Battles>(*this)) {
  // The port is asked of the server, so this has to wait until `web` exists.
  store.address = "http://127.0.0.1:" + std::to_string(web->Port());
  accounts.heads = store.address + "/heads/";
  engine::Files::Write(folder + "/key.xml", key.PublicXml());
}

Server::~Server() = default;

int Server::SocketPort() const { return game->Port(); }

void Server::SetReachable(bool reachable) {
  web->SetReachable(reachable);
  game->SetReachable(reachable);
}

}  // namespace backend
