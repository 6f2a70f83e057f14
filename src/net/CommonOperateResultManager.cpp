/*
 * Turns the shared result of many requests into notices and hands it on. BindListener subscribes
 * to the result; CommonOpResultS2C chooses by the id of the answered request what the user reads,
 * if anything, and then calls the listeners kept for that id in results_. A page that adds its
 * handler through ListenResult therefore needs no case of its own here.
 */
#include "net/CommonOperateResultManager.h"

#include "foundation/LogUtils.h"
#include "net/LoginSession.h"
#include "net/ServerErrors.h"
#include "net/protocol/wrappers.pb.h"
#include "ui/NodeManager.h"
#include "ui/TipManager.h"

EXPOSE(CommonOperateResultManager, Init, BindListener)

namespace {
using Result = wire::CommonResult_S2C;

void LogoutIdCanOpenOtherPersonInfo(const Result& result) {
  // Other errors of these two requests give no notice here.
  if (result.code() != wire::ERROR_USER_UN_REGISTER) return;
  TipManager::OpenTip(TipType::AlertTip, "463000100", 0, Bind(&Stage::Lasting(), [] {
                        NodeManager::CloseNode("OtherPersionDataNode");
                      }));
}

void InviteCodeResult(const Result& result) {
  // Without the main node neither success nor failure is told.
  if (!NodeManager::GetNode("MainNode")) return;
  result.result() ? TipManager::Toast("463800350") : ServerErrors::Show(result.code());
}

void PostCommentS2C(const Result& result) {
  if (result.result()) TipManager::Toast("460500030");
}

void PostDailyTopicResult(const Result& result) {
  if (result.result()) TipManager::Toast("460500031");
}

void DeleteSelResult(const Result& result) {
  // This signs the user out before the listeners of the same result are called.
  if (result.result()) LoginSession::EndDeletedAccount();
}

void RequestPointsRedemptionResult(const Result& result) {
  if (!result.result()) ServerErrors::Show(result.code());
}

void RequestSetCardsResult(const Result& result) {
  // Goes by the code alone; any other outcome is left to the listeners.
  if (result.code() == wire::ERROR_SET_CARDS_PLAYER_SYNTHESIS_COUNT) TipManager::Toast("464100320");
}
}  // namespace

void CommonOperateResultManager::BindListener() {
  Listen<Result>(this, &CommonOperateResultManager::CommonOpResultS2C);
}

void CommonOperateResultManager::CommonOpResultS2C(const Result& result) {
  LogUtils::Log(wire::ErrorCode_Name(result.code()), true);
  switch (result.proto_id()) {
    case wire::GET_USER_INFO_C2S:
    case wire::GET_OTHER_USER_INFO_C2S:
      LogoutIdCanOpenOtherPersonInfo(result);
      break;
    case wire::REQUEST_GAME_INVITATION_CODE_C2S:
      InviteCodeResult(result);
      break;
    case wire::POST_COMMENT_REPLY_C2S:
      PostCommentS2C(result);
      break;
    case wire::POST_DAILY_QUESTION_C2S:
      PostDailyTopicResult(result);
      break;
    case wire::REQUEST_START_GAME_C2S:
      if (!result.result()) ServerErrors::Alert(result.code(), "100100170");
      break;
    case wire::REQUEST_DELETE_SELF_C2S:
      DeleteSelResult(result);
      break;
    case wire::REQUEST_POINTS_REDEMPTION_C2S:
      RequestPointsRedemptionResult(result);
      break;
    case wire::REQUEST_SET_CARDS_SYNTHESIS_C2S:
      RequestSetCardsResult(result);
      break;
    default:
      break;
  }
  // Reached after every case, also the default one. For a request nobody listens to, the lookup
  // adds an empty event.
  results_[result.proto_id()](result);
}
