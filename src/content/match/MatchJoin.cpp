/*
 * Asks the server for a place in the match and turns its reply into one outcome: the ready page of
 * the game it names, or the caller's own answer to a refusal.
 */
#include "content/match/MatchJoin.h"

#include "game/ready/GameReadyNode.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/protocol/content.pb.h"
#include "ui/TipManager.h"

Pending MatchJoin::Ask(Component* owner, Refused refused, Action joined) {
  const auto heard = [refused = std::move(refused),
                      joined = std::move(joined)](const wire::RequestJoinActive_S2C& reply) {
    if (reply.result()) {
      // `joined` may be empty, but `spent` and `closed` are called unchecked, so a caller has to
      // give both.
      if (joined) joined();
      return GameReadyNode::OpenGameReadyNode(wire::BRAIN_ACTIVE, wire::GAME_TYPE_NORMAL,
                                              reply.game_id(), wire::TRAIN_SCHEME_ENUM_UNKNOWN,
                                              nullptr, true);
    }
    if (reply.code() == wire::ERROR_ACTIVE_TICKET_COUNT) return refused.spent(reply.finish_share());
    if (reply.code() == wire::ERROR_ACTIVE_BRAIN_VALUE)
      return TipManager::OpenTip(TipType::AlertTip, refused.lowValue);
    // Unlike the two refusals above, this one goes on to show the server's error as well.
    if (reply.code() == wire::ERROR_ACTIVE_GAME_ERROR) refused.closed();
    ServerErrors::Show(reply.code());
  };
  return Request<wire::RequestJoinActive_S2C>(owner, wire::RequestJoinActive_C2S(), heard,
                                              &ServerErrors::Tell);
}
