/*
 * Checks how a record from the server reaches listeners, tips and scripts. Receive wraps a record
 * in its reply envelope and hands it straight to MessageProcessor::AnalysisMessage, so most tests
 * need no connection; the one in which a script asks for a page runs a GateServer. Answer builds a
 * shared result on top of Receive. Panel gathers what it hears in one string, which lets a single
 * comparison check both content and order. What the user is told is read from the open tip through
 * CloseTip, which also presses its button.
 */
#include "engine/script/Hotfix.h"
#include "net/CommonOperateResultManager.h"
#include "tests/net/NetTest.h"
#include "ui/Node.h"
#include "ui/UIEvents.h"
#include "ui/WaitingButton.h"

namespace {

class Panel : public Component {
  COMPONENT(Panel, Component)
 public:
  std::string heard;
  void OnRank(const wire::RankList_S2C&) { heard += "rank "; }
  void OnBrain(const wire::GetBrainValue_S2C& value) { heard += value.user_id() + " "; }
  // The pointer is null when the envelope carries the id but no record; the handlers that take a
  // reference can't be called in that case.
  void OnSettle(const wire::Settle_S2C* record) { heard += record ? "settle " : "bare "; }
  void OnPosted(const wire::CommonResult_S2C& result) { heard += result.result() ? "ok " : "no "; }
  void OnKick(const wire::KickOffline_S2C& kick) {
    // A loaded script's OnKick takes over here. When that script calls OnKick on the instance
    // itself, the line below runs instead of the script again.
    HOTFIX(kick);
    heard += kick.reason() + " ";
  }
};
EXPOSE(Panel, OnKick)

class DispatchTest : public NetTest {
 protected:
  static Panel& Make() { return *SceneObject::Create("Panel", &Stage::Pages())->Add<Panel>(); }
  static void Receive(const google::protobuf::Message& record) {
    MessageProcessor::AnalysisMessage(wire::WrapReply(record));
  }
  // The result names the request it answers in proto_id, and that decides who hears it, since the
  // record type is the same for every request.
  static void Answer(wire::ProtoId request, bool result, wire::ErrorCode code) {
    wire::CommonResult_S2C record;
    record.set_proto_id(request);
    record.set_result(result);
    record.set_code(code);
    Receive(record);
  }
};

TEST_F(DispatchTest, TheNewestLivingListenerHears) {
  Panel &older = Make(), &newer = Make();
  // The order matters: older registers first, so newer is the latest listener for both records.
  for (Panel* panel : {&older, &newer}) {
    Listen<wire::RankList_S2C>(panel, &Panel::OnRank);
    Listen<wire::GetBrainValue_S2C>(panel, &Panel::OnBrain);
  }
  Receive(wire::RankList_S2C());
  // One listener takes this record, the latest to register, so older hears nothing.
  EXPECT_EQ(older.heard + "|" + newer.heard, "|rank ");

  // This one matters to all.
  wire::GetBrainValue_S2C value;
  value.set_user_id("7");
  Receive(value);
  EXPECT_EQ(older.heard + "|" + newer.heard, "7 |rank 7 ");

  // The registration ends with the host, and the next page falls to older again.
  newer.Host().Destroy();
  Receive(wire::RankList_S2C());
  EXPECT_EQ(older.heard, "7 rank ");

  // Registered again, and a handler that fails: the next message is heard all the same.
  Listen<wire::RankList_S2C>(&older,
                             [](const wire::RankList_S2C&) { throw std::runtime_error("x"); });
  // The throwing handler is now the newest and takes the page, so OnRank adds no second "rank".
  // Its exception has to stay inside the dispatch, or the test would end here.
  Receive(wire::RankList_S2C());
  Listen<wire::Settle_S2C>(&older, &Panel::OnSettle);
  Receive(wire::Settle_S2C());
  // An envelope with an id and no record. OnSettle takes a pointer and hears null; OnBrain takes a
  // reference, so it is passed over and the log says why.
  wire::Msg_S2C bare;
  bare.set_proto_id(wire::SETTLE_S2C);
  MessageProcessor::AnalysisMessage(bare);
  bare.set_proto_id(wire::GET_BRAIN_VALUE_S2C);
  MessageProcessor::AnalysisMessage(bare);
  EXPECT_EQ(older.heard, "7 rank settle bare ");
  EXPECT_NE(Logged().find("without its record"), std::string::npos);
}

TEST_F(DispatchTest, ScriptsReadAndWriteWhatAMethodGetsFromTheServer) {
  // The script replaces OnKick and calls the C++ method three times: with the record itself, with
  // JSON text that becomes "not late", and with JSON whose reason is an object and can't be
  // converted.
  ASSERT_TRUE(Hotfix::LoadTrusted(R"(
    TumoHotFix.PanelHotFix = {
      OnKick = function(self, kick)
        self.instance:OnKick(kick)
        self.instance:OnKick('{"reason": "not ' .. kick:TryGetString("reason", "") .. '"}')
        self.instance:OnKick('{"reason": {}}')
      end
    }
  )"));
  Panel& panel = Make();
  wire::KickOffline_S2C kick;
  kick.set_reason("late");
  std::string fault;
  // The failed conversion of the third call comes out of the C++ call as an exception, whose text
  // names the method and the record.
  try {
    panel.OnKick(kick);
  } catch (const std::exception& error) {
    fault = error.what();
  }
  // The first two calls had done their work before the third one failed.
  EXPECT_EQ(panel.heard, "late not late ");
  EXPECT_NE(fault.find("OnKick: KickOffline_S2C: "), std::string::npos) << fault;
  Hotfix::Unload();
}

TEST_F(DispatchTest, ScriptsTalkToTheServer) {
  ASSERT_TRUE(Hotfix::LoadTrusted(R"(
    local Gift = Class("GiftPanel", "Component")
    function Gift:OnWake()
      ServerMessages.Listen(self.instance, "RankList_S2C", function(list)
        print("page " .. list:TryGetInt("rankId", 0) .. " of " .. list:Member("rankType"):Text())
        self.instance:Get("WaitingButton"):WaitFor(ServerMessages.Request(self.instance,
            "RankList_C2S", '{"page": 2, "rankType": "GAME_WORLD", "pageCount": 20}', "RankList_S2C",
            function(asked) print("asked for " .. asked:TryGetInt("rankId", 0)) end, nil))
      end)
    end
  )"));
  // Answers the request with the page it asked for, so "asked for 2" in the log shows that the
  // script's JSON arrived. The last ReadPage keeps the connection open until the test is through.
  GateServer server([&](GateServer& self) {
    auto line = self.Accept();
    const int page = line.ReadPage();
    wire::RankList_S2C list;
    list.set_rank_id(page);
    line.Write(list);
    line.ReadPage();
  });
  ASSERT_TRUE(Connect(server.port));
  SceneObject* gift = SceneObject::Create("Gift", &Stage::Pages());
  const auto* button = gift->Add<WaitingButton>();
  // The class exists only in the script, so it is found by name rather than by a C++ type.
  gift->Add(*TypeInfo::ByName("GiftPanel"));
  wire::RankList_S2C list;
  list.set_rank_id(7);
  list.set_rank_type(wire::GAME_WORLD);
  // A page nobody asked for. It reaches the script's listener, which then sends a request of its
  // own and leaves the button waiting.
  Receive(list);
  EXPECT_NE(Logged().find("page 7 of GAME_WORLD"), std::string::npos);
  EXPECT_FALSE(button->IsInteractable());
  EXPECT_TRUE(Await([&] { return button->IsInteractable(); }));
  EXPECT_NE(Logged().find("asked for 2"), std::string::npos);
  // Lets the server's last ReadPage return; otherwise its thread would be joined only after the
  // ten seconds of patience.
  Ask(0);
  Hotfix::Unload();
}

TEST_F(DispatchTest, WhatTheServerSaysToEverybody) {
  // Makes sure there is a client, so that its absence after the kick means something.
  SocketClient::Instance();
  wire::KickOffline_S2C kick;
  kick.set_reason("Another phone");
  Receive(kick);
  EXPECT_EQ(logouts, 1);
  EXPECT_FALSE(SocketClient::GetSocketClient());
  EXPECT_EQ(CloseTip(), "Another phone");
  // The logout came with the message; closing the tip doesn't cause a second one.
  EXPECT_EQ(logouts, 1);

  wire::SystemError_S2C error;
  error.set_code(wire::ERROR_PROTO_ID);
  // Without a row in the table the tip falls back to the name of the code.
  Receive(error);
  EXPECT_EQ(CloseTip(), "ERROR_PROTO_ID") << "the table has no such row";
  error.set_code(wire::ERROR_TOKEN);
  Receive(error);
  EXPECT_EQ(CloseTip(), "450100056");
  // Of the two errors only the one about the token logs the user out.
  EXPECT_EQ(logouts, 2);

  int quits = 0;
  UIEvents::quit.Add(&Stage::Lasting(), [&] { ++quits; });
  Receive(wire::ServerMaintainTip_S2C());
  EXPECT_EQ(CloseTip(), "150500070");
  EXPECT_EQ(quits, 1);

  wire::RequestIMMessageUserOption_S2C option;
  option.set_is_success("1");
  option.set_is_shield(true);
  // Shielding succeeds without a word; lifting the shield, below, is confirmed by a tip.
  Receive(option);
  EXPECT_EQ(CloseTip(), "");
  option.set_is_shield(false);
  Receive(option);
  EXPECT_EQ(CloseTip(), "462900040");
}

TEST_F(DispatchTest, SharedResults) {
  CommonOperateResultManager::Instance().Init();
  struct {
    wire::ProtoId request;
    bool result;
    wire::ErrorCode code;
    const char* tip;
  } const cases[] = {
      {wire::GET_USER_INFO_C2S, false, wire::ERROR_USER_UN_REGISTER, "463000100"},
      {wire::GET_USER_INFO_C2S, false, wire::ERROR_SERVER, ""},
      {wire::REQUEST_START_GAME_C2S, false, wire::ERROR_GAME_ID, "100100170"},
      {wire::REQUEST_START_GAME_C2S, true, wire::ERROR_TOKEN, ""},
      {wire::REQUEST_GAME_INVITATION_CODE_C2S, false, wire::ERROR_PARAM, ""},
      {wire::REQUEST_POINTS_REDEMPTION_C2S, false, wire::ERROR_PARAM, "5040"},
      {wire::POST_COMMENT_REPLY_C2S, true, wire::ERROR_TOKEN, "460500030"},
      {wire::REQUEST_DELETE_SELF_C2S, true, wire::ERROR_TOKEN, "150500420"},
  };
  // An empty tip in a row means that none may open. GET_USER_INFO_C2S shows that the code counts
  // as well as the request: one refusal has a tip, the other has none.
  for (const auto& each : cases) {
    Answer(each.request, each.result, each.code);
    EXPECT_EQ(CloseTip(), each.tip) << wire::ProtoId_Name(each.request);
  }
  // One logout in eight answers. Three successful rows carry ERROR_TOKEN, so that code alone
  // doesn't log out when the result is true.
  EXPECT_EQ(logouts, 1);

  Panel& panel = Make();
  ListenResult<wire::PostDailyQuestion_C2S>(&panel, &Panel::OnPosted);
  Answer(wire::POST_DAILY_QUESTION_C2S, false, wire::ERROR_PARAM);
  // The answer to another request arrives in between and must leave no word in heard.
  Answer(wire::POST_COMMENT_REPLY_C2S, true, wire::ERROR_TOKEN);
  Answer(wire::POST_DAILY_QUESTION_C2S, true, wire::ERROR_TOKEN);
  EXPECT_EQ(panel.heard, "no ok ");
}

}  // namespace

// Stands for the rest room's panel.
class UserRestReminderNode : public Component {
  COMPONENT(UserRestReminderNode, Component)
 public:
  static void OpenNode(int minutes) { opened += std::to_string(minutes) + " "; }
  // Static because OpenNode is, so it outlives a test and has to be cleared before use.
  static std::string opened;
};
std::string UserRestReminderNode::opened;
EXPOSE(UserRestReminderNode, OpenNode)

namespace {

TEST_F(DispatchTest, RestRemindersWait) {
  UserRestReminderNode::opened.clear();
  bool isBusy = true;
  // Refers to a local variable, so it must not outlive the test; TearDown takes it away.
  MessageProcessor::isUserBusy = [&] { return isBusy; };
  SocketClient::Instance();
  wire::RequestUserRestReminder_S2C reminder;
  const auto remind = [&](int minutes) {
    reminder.set_minutes(minutes);
    Receive(reminder);
  };
  auto* panel = SceneObject::Create("Node", &Stage::Pages())->Add<Node>();
  remind(60);
  UIEvents::panelEntered(*panel);
  EXPECT_EQ(UserRestReminderNode::opened, "");
  isBusy = false;
  // The first entry after the user is free opens the reminder and uses it up; the second finds
  // nothing.
  UIEvents::panelEntered(*panel);
  UIEvents::panelEntered(*panel);
  EXPECT_EQ(UserRestReminderNode::opened, "60 ");

  // The next user has nothing to do with it.
  isBusy = true;
  remind(120);
  // Logging out drops the waiting 120, so the panel entered below opens nothing.
  LoginSession::ExitLogin();
  isBusy = false;
  UIEvents::panelEntered(*panel);
  // Nobody is busy now, and the reminder opens at once without a panel being entered.
  remind(180);
  EXPECT_EQ(UserRestReminderNode::opened, "60 180 ");
}

}  // namespace
