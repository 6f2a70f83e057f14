/*
 * Sends server messages to their handlers. Common handlers sit in one table by message id; the
 * others sit in the MessageListener of their scene object, and a second table keeps, per id, the
 * order in which those listeners registered. Taking a handler from an object leaves that order as
 * it is, so whoever reads a list goes through LivingListeners, which sweeps it first.
 */
#include "net/MessageEventPoolManager.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "net/protocol/wrappers.pb.h"

namespace {
using Listeners = std::vector<Ref<MessageListener>>;

std::unordered_map<int, MessageListener::MessageEvent> commonMEs;
// The objects that listen for an id, the newest last.
std::unordered_map<int, Listeners> allProtoGos;

// A copy: a handler may add and remove others, or itself.
MessageListener::MessageEvent HandlerOf(const Ref<MessageListener>& listener, int protoId) {
  if (!listener) return {};
  const auto found = listener->handlers.find(protoId);
  return found == listener->handlers.end() ? MessageListener::MessageEvent() : found->second;
}

Listeners& LivingListeners(int protoId) {
  Listeners& all = allProtoGos[protoId];
  // An entry goes when its object is gone or its listener has no handler for this id any more.
  std::erase_if(all, [&](const auto& each) { return !HandlerOf(each, protoId); });
  return all;
}
}  // namespace

void MessageEventPoolManager::AddMessageListener(wire::ProtoId protoId, MessageEvent action) {
  commonMEs[protoId] = std::move(action);
}

void MessageEventPoolManager::RemoveCommonListener(wire::ProtoId protoId) {
  commonMEs.erase(protoId);
}

void MessageEventPoolManager::AddMessageListener(SceneObject& go, wire::ProtoId protoId,
                                                 MessageEvent action) {
  auto* listener = go.GetOrAdd<MessageListener>();
  listener->handlers[protoId] = std::move(action);
  Listeners& all = LivingListeners(protoId);
  // Whoever registers again moves to the end, so a listener stands in the list once and the latest
  // call counts as the newest.
  std::erase(all, Ref(listener));
  all.emplace_back(listener);
}

void MessageEventPoolManager::RemoveTargetListener(SceneObject& go, wire::ProtoId protoId) {
  if (auto* listener = go.Get<MessageListener>()) listener->handlers.erase(protoId);
}

bool MessageEventPoolManager::RemoveAllListener(SceneObject& go) {
  auto* listener = go.Get<MessageListener>();
  if (!listener || listener->handlers.empty()) return false;
  listener->handlers.clear();
  return true;
}

void MessageEventPoolManager::ExecuteTargetListener(const wire::Msg_S2C& msg,
                                                    const std::function<void()>& asker) {
  const auto common = commonMEs.find(msg.proto_id());
  const bool isCommon = common != commonMEs.end() && common->second;
  if (isCommon) {
    // Copied, because the handler may replace or remove itself in the table while it runs.
    const MessageEvent handler = common->second;
    handler(msg);
  }
  if (asker) return asker();
  if (isCommon) return;
  const Listeners& all = LivingListeners(msg.proto_id());
  if (!all.empty()) HandlerOf(all.back(), msg.proto_id())(msg);
}

void MessageEventPoolManager::ExecuteAllListeners(const wire::Msg_S2C& msg) {
  // A copy of the list, as a handler may register for the same id and so change the original
  // during the loop.
  const Listeners all = LivingListeners(msg.proto_id());
  for (const auto& each : all) HandlerOf(each, msg.proto_id())(msg);
}
