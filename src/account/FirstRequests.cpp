/*
 * Sends a fixed sequence of requests, some of them through hooks that other code assigns. Each
 * hook is tested first, because calling an empty std::function throws.
 */
#include "account/FirstRequests.h"

#include "account/UserInfoModel.h"
#include "net/MessageProcessor.h"
#include "net/protocol/evaluation.pb.h"
#include "net/protocol/reports.pb.h"
#include "net/protocol/training.pb.h"

// A hook has to be assigned before Send runs; one that comes later waits for the next Send.
std::function<void()> FirstRequests::noviceGuides, FirstRequests::followedUsers,
    FirstRequests::messageLists, FirstRequests::deepEvaluation, FirstRequests::unsentPlays;

void FirstRequests::Send() {
  if (noviceGuides) noviceGuides();
  UserInfoModel::BindUserInfoUpdateS2C();
  MessageProcessor::Send(wire::RequestQuestions_C2S());
  if (followedUsers) followedUsers();
  MessageProcessor::Send(wire::GetBrainValue_C2S());
  UserInfoModel::Instance().AskForTrainingReminder();
  MessageProcessor::Send(wire::SignInfo_C2S());
  if (messageLists) messageLists();
  if (deepEvaluation) deepEvaluation();
  if (unsentPlays) unsentPlays();
}
