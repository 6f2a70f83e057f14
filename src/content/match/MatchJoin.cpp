#include "content/match/MatchJoin.h"

#include "content/match/MatchGetMoreChanceTipNode.h"
#include "game/ready/GameReadyNode.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/protocol/content.pb.h"
#include "ui/TipManager.h"

namespace {
void Joined(const wire::RequestJoinActive_S2C& reply) {
  if (reply.result())
    return GameReadyNode::OpenGameReadyNode(wire::BRAIN_ACTIVE, wire::GAME_TYPE_NORMAL,
                                            reply.game_id(), wire::TRAIN_SCHEME_ENUM_UNKNOWN,
                                            nullptr, true);
  if (reply.code() == wire::ERROR_ACTIVE_TICKET_COUNT)
    return MatchGetMoreChanceTipNode::OpenGetMorChanceNode(reply.finish_share());
  if (reply.code() == wire::ERROR_ACTIVE_BRAIN_VALUE)
    return TipManager::OpenTip(TipType::AlertTip, "200200290");
  ServerErrors::Show(reply.code());
}
}  // namespace

Pending MatchJoin::Ask(Component* owner, Action joined) {
  return Request<wire::RequestJoinActive_S2C>(
      owner, wire::RequestJoinActive_C2S(),
      [joined = std::move(joined)](const wire::RequestJoinActive_S2C& reply) {
        if (joined && reply.result()) joined();
        Joined(reply);
      },
      &ServerErrors::Tell);
}
