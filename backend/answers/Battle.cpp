/*
 * Passes the battle requests of the calling user on to the server's one `battles` object, which
 * holds whatever state there is. The handlers return nothing themselves, and only a draw carries
 * data along.
 */
#include "backend/Battles.h"
#include "backend/MessageAnswers.h"
#include "net/protocol/evaluation.pb.h"

namespace backend {
namespace {

void Search(Call& call, const wire::BattleMatching_C2S&) { call.server.battles->Search(call.user); }
void Cancel(Call& call, const wire::CancelGameMatch_C2S&) {
  call.server.battles->Cancel(call.user);
}
void Draw(Call& call, const wire::BattleAction_C2S& request) {
  call.server.battles->Draw(call.user, request.action());
}
void GiveUp(Call& call, const wire::BattleGameGaveUp_C2S&) {
  call.server.battles->GiveUp(call.user);
}

const MessageAnswers battleAnswers{Search, Cancel, Draw, GiveUp};

}  // namespace
}  // namespace backend
