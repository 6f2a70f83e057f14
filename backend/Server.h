#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "backend/Accounts.h"
#include "backend/Backend.h"
#include "backend/LoginKey.h"
#include "backend/Store.h"
#include "backend/Troubles.h"
#include "backend/World.h"

namespace backend {

class Battles;
class GameServer;
class Loop;
class WebServer;

// The parts of a running back end, for whoever answers a request. Lives on the loop's thread.
struct Server {
  Server(Loop& loop, const Backend::Options& options);
  ~Server();

  Loop& loop;
  const std::string folder, bundleFolder;
  // The film of the introduction, where one was made.
  std::string MoviePath() const { return bundleFolder + "/../movie.mp4"; }
  // What else the storage holds from the start, where it was made.
  std::string MediaFolder() const { return bundleFolder + "/../media"; }
  Store store;
  const LoginKey key;
  Accounts accounts;
  World world;
  Troubles troubles;
  std::optional<std::string> maintenance;  // what the notice says
  std::optional<Backend::Update> update;
  std::set<std::string> newerBundles;  // of these the app has only an older copy
  std::map<std::string, int> timesAsked;
  std::map<int64_t, int> connections;  // how many each user has begun
  const std::unique_ptr<WebServer> web;
  const std::unique_ptr<GameServer> game;
  const std::unique_ptr<Battles> battles;

  int SocketPort() const;
  void SetReachable(bool reachable);
};

}  // namespace backend
