#pragma once
#include <google/protobuf/message.h>

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "backend/Troubles.h"

namespace backend {

class Loop;
struct Server;

// A small server of our own, for running and testing the app and nothing more: HTTP and the socket
// protocol, on this machine only, with all state below one folder. `tessel-backend` is this class
// as a program; a test or the driver has it in its own process.
//
// It lives on the engine's clock. In a stepped run no time passes while it has a request in hand,
// and time does pass while an answer waits for its moment. For HTTP that is settled with
// `engine::Web`, for the socket with `engine::LocalLink`, which both ends of a connection use.
//
// Every method can be called from every thread, except from within `onCode`.
class Backend {
 public:
  struct Options {
    std::string dataFolder;    // a folder "backend" is made in it
    std::string bundleFolder;  // with "Bundle.txt" and all that it lists
    int webPort = 0;           // 0: any free one
    int socketPort = 0;
    int statusPort = 0;  // a second one for HTTP, as the release channel "Test" has it; 0: none
    // What a text message would carry: the phone number and the code.
    std::function<void(const std::string&, const std::string&)> onCode;
    std::optional<uint64_t> seed;  // the same codes in every run
  };
  // Throws when a port is taken, the state can't be read, or two functions answer one request.
  explicit Backend(Options options);
  ~Backend();

  int WebPort() const;
  int SocketPort() const;
  // What differs from the app's own settings file when the ports are not the usual ones, as JSON.
  // The key for the login document also lies in "backend/key.xml", where the app looks for it.
  std::string Settings() const;
  // The last verification code that was sent; empty before the first.
  std::string LastCode() const;
  // Whether an app is connected.
  bool IsInUse() const;
  // How often this HTTP path, or this message id, was asked for.
  int TimesAsked(const std::string& what) const;

  void Misbehave(Trouble trouble);
  // Ends all troubles that still wait for their request.
  void Behave();
  // The text is what the notice says; none ends the maintenance.
  void SetMaintenance(std::optional<std::string> text);
  // A newer version of the app. The version ends in ".0".
  struct Update {
    std::string version;
    std::string megabytes = "30";
    bool isForced = false;
    std::string notes;
  };
  void SetUpdate(std::optional<Update> update);
  // While not, connections end and new ones are refused.
  void SetReachable(bool reachable);
  // A message that nobody asked for, to every user that is connected.
  void Push(const google::protobuf::Message& record);

 private:
  const std::unique_ptr<Loop> loop_;
  std::unique_ptr<Server> server_;
};

}  // namespace backend
