#include "engine/services/LocalLink.h"

#include <map>
#include <mutex>
#include <set>
#include <utility>

#include "engine/services/Activity.h"

namespace engine {
namespace {
std::mutex linksLock;
std::set<int> servers;
}  // namespace

struct LocalLink::Connection {
  // One end: what is on its way to it (less than none when something was taken before it was
  // counted as sent), and whether that holds an `Activity`.
  struct End {
    bool isThere = false;
    int underWay = 0;
    bool isBusy = false;
  };
  End ends[2];
  bool hasEnded = false;

  ~Connection() {
    for (const End& end : ends)
      if (end.isBusy) Activity::End();
  }

  void Add(int side, int number) {
    End& end = ends[side];
    end.underWay += number;
    const bool isBusy = end.isThere && end.underWay > 0;
    if (isBusy != std::exchange(end.isBusy, isBusy)) isBusy ? Activity::Begin() : Activity::End();
  }

  static std::map<std::pair<int, int>, std::weak_ptr<Connection>>& All() {
    static std::map<std::pair<int, int>, std::weak_ptr<Connection>> all;
    return all;
  }
};

LocalLink::LocalLink(Side side, int serverPort, int clientPort) : side_(side) {
  std::lock_guard hold(linksLock);
  if (!servers.contains(serverPort)) return;
  auto& all = Connection::All();
  std::erase_if(all, [](const auto& each) { return each.second.expired(); });
  auto& known = all[{serverPort, clientPort}];
  connection_ = known.lock();
  // The same numbers again, before the other side has seen the end.
  if (connection_ && connection_->hasEnded) connection_ = nullptr;
  if (!connection_) known = connection_ = std::make_shared<Connection>();
  // A client that doesn't count must not hold up anybody. The server always does, and the first
  // thing that it has to deal with is the new connection.
  connection_->ends[Server].isThere = connection_->ends[side].isThere = true;
  connection_->Add(Client, 0);
  connection_->Add(Server, side == Client ? 1 : -1);
}

LocalLink& LocalLink::operator=(LocalLink&& other) {
  End();
  side_ = other.side_;
  connection_ = std::move(other.connection_);
  return *this;
}

void LocalLink::Sent() {
  std::lock_guard hold(linksLock);
  if (connection_) connection_->Add(1 - side_, 1);
}

void LocalLink::Taken() {
  std::lock_guard hold(linksLock);
  if (connection_) connection_->Add(side_, -1);
}

void LocalLink::End() {
  std::lock_guard hold(linksLock);
  if (!connection_) return;
  // The other side still has to see the end. That counts before this side stops to, so that there
  // is no moment without either.
  if (!std::exchange(connection_->hasEnded, true)) connection_->Add(1 - side_, 1);
  connection_->ends[side_].isThere = false;
  connection_->Add(side_, 0);
  connection_ = nullptr;
}

void LocalLink::Announce(int serverPort) {
  std::lock_guard hold(linksLock);
  servers.insert(serverPort);
}

void LocalLink::Withdraw(int serverPort) {
  std::lock_guard hold(linksLock);
  servers.erase(serverPort);
}

}  // namespace engine
