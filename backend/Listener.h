#pragma once
#include <functional>

#include "backend/Loop.h"

namespace backend {

// A port of this machine, and of no other, on which connections are taken in.
class Listener {
 public:
  // `taken` gets each new connection's file. Port 0 stands for any free one. Throws when the port
  // can't be had.
  Listener(Loop& loop, int port, std::function<void(int)> taken);
  ~Listener() { Close(); }
  Listener(const Listener&) = delete;

  int Port() const { return port_; }
  // A closed one refuses connections as a machine does on which nothing runs.
  void Open();
  void Close();

 private:
  Loop& loop_;
  int port_;
  std::function<void(int)> taken_;
  int file_ = -1;
};

}  // namespace backend
