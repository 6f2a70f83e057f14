/*
 * Runs a server on a loop and passes calls from other threads to it. Calls that touch codes,
 * counts, troubles or connections go through `Loop::Ask`, which gives back the result, so the
 * functions handed to it can refer to the caller's locals. The loop is made first and outlives the
 * server, which holds a reference to it.
 */
#include "backend/Backend.h"

#include <nlohmann/json.hpp>

#include "backend/GameServer.h"
#include "backend/Loop.h"
#include "backend/MessageAnswers.h"
#include "backend/Server.h"
#include "backend/WebAnswers.h"
#include "backend/WebServer.h"
#include "engine/services/Files.h"
#include "net/protocol/Messages.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {

Backend::Backend(Options options) : loop_(std::make_unique<Loop>()) {
  MessageAnswers::Check();
  WebAnswers::Check();
  server_ = loop_->Ask([&] { return std::make_unique<Server>(*loop_, options); });
}

Backend::~Backend() {
  // The server is taken down inside the loop and before `Close`, since it was made there and still
  // refers to the loop.
  loop_->Ask([&] {
    server_.reset();
    loop_->Close();
  });
}

int Backend::WebPort() const { return server_->web->Port(); }
int Backend::SocketPort() const { return server_->SocketPort(); }

std::string Backend::Settings() const {
  const std::string& web = server_->store.address;
  nlohmann::ordered_json settings{
      {"server", web},      {"statusServer", web}, {"storage", web + "/storage"},
      {"mapServer", web},   {"pageServer", web},   {"gamePageServer", web},
      {"shareServer", web}, {"webSite", web},      {"serverKey", server_->key.PublicXml()}};
  // The movie is named just when its file is there; otherwise the key is missing.
  if (engine::Files::Exists(server_->MoviePath()))
    settings["introMovie"] = web + "/storage/ryka/movie/movie.mp4";
  return settings.dump(2);
}

std::string Backend::LastCode() const {
  return loop_->Ask([&] { return server_->accounts.LastCode(); });
}

bool Backend::IsInUse() const {
  return loop_->Ask([&] { return server_->game->IsInUse(); });
}

int Backend::TimesAsked(const std::string& what) const {
  return loop_->Ask([&] {
    // Looks without `[]`, which would add an entry for a path that was merely asked about here.
    const auto found = server_->timesAsked.find(what);
    return found == server_->timesAsked.end() ? 0 : found->second;
  });
}

void Backend::Misbehave(Trouble trouble) {
  loop_->Ask([&] { server_->troubles.Add(std::move(trouble)); });
}

void Backend::Behave() {
  loop_->Ask([&] { server_->troubles.Clear(); });
}

void Backend::SetMaintenance(std::optional<std::string> text) {
  loop_->Ask([&] { server_->maintenance = std::move(text); });
}

void Backend::SetUpdate(std::optional<Update> update) {
  loop_->Ask([&] { server_->update = std::move(update); });
}

void Backend::SetReachable(bool reachable) {
  loop_->Ask([&] { server_->SetReachable(reachable); });
}

void Backend::Push(const google::protobuf::Message& record) {
  loop_->Ask([&] { server_->game->Push(wire::WrapReply(record)); });
}

}  // namespace backend
