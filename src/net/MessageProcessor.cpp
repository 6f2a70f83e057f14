#include "net/MessageProcessor.h"

#include "foundation/MiscUtils.h"
#include "net/LoginSession.h"
#include "net/SocketClient.h"
#include "net/protocol/wrappers.pb.h"

void MessageProcessor::Send(const google::protobuf::Message& request, bool isPrevent,
                            float delayLoadingTime) {
  if (SocketClient::GetSocketClient())
    SendMessage(wire::Wrap(request), isPrevent, delayLoadingTime);
}

void MessageProcessor::SendMessage(wire::ProtoId protoId, bool isPrevent, float delayLoadingTime) {
  wire::Msg_C2S msg;
  msg.set_proto_id(protoId);
  SendMessage(std::move(msg), isPrevent, delayLoadingTime);
}

void MessageProcessor::SendMessage(wire::Msg_C2S msg, bool isPrevent, float delayLoadingTime) {
  if (!SocketClient::GetSocketClient()) return;
  msg.set_token(LoginSession::currentToken);
  msg.set_version(MiscUtils::GetVersionName());
  SocketClient::Instance().AddSendMessageQueue(std::make_unique<wire::Msg_C2S>(std::move(msg)),
                                               isPrevent, delayLoadingTime);
}

void MessageProcessor::AnalysisMessage(const wire::Msg_S2C& msg) {
  MessageEventPoolManager::ExecuteTargetListener(msg);
}
