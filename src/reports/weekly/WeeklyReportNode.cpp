/*
 * Shows one reply twice: in the report on the page and in the one that is made into a picture for
 * sharing. Init draws the last kept reply first and then asks for a new one; both take the same
 * way through RequestWeeklyPublication.
 */
#include "reports/weekly/WeeklyReportNode.h"

#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"
#include "home/LastReply.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/ShareNode.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(WeeklyReportNode, report, shareBtn, weeklyReportSharePanl, sharedReport, who,
       PrintScreenAndShare, RequestWeeklyPublication)

void WeeklyReportNode::Init() {
  HOTFIX();
  Node::Init();
  Preferences::SetInt(ConstantUtils::isClickWeeklyReport, 1);  // whichever way led here
  PointerListener::Get(shareBtn)->onClick.Add(this, &WeeklyReportNode::PrintScreenAndShare);
  PointerListener::Get(report->toAddFrientBtn)->onClick.Add(this, [] {
    NodeManager::OpenNode("FriendNode");
  });
  wire::RequestWeeklyPublication_S2C last;
  if (LastReply::Read(last)) RequestWeeklyPublication(last);
  // The button is given the request to wait for, so sharing is tied to the new reply.
  shareBtn->WaitFor(Request<wire::RequestWeeklyPublication_S2C>(
      this, wire::RequestWeeklyPublication_C2S(), &WeeklyReportNode::RequestWeeklyPublication,
      UntilAnswered(&ServerErrors::Tell)));
}

void WeeklyReportNode::RequestWeeklyPublication(const wire::RequestWeeklyPublication_S2C& reply) {
  HOTFIX(reply);
  LastReply::Keep(reply);
  report->Show(reply);
  sharedReport->Show(reply);
  // Has to follow Show, which stores the reply that HasGrade looks at.
  shareBtn->SetActive(report->HasGrade());
}

void WeeklyReportNode::PrintScreenAndShare() {
  HOTFIX();
  constexpr float kGap = 28;
  // The panel is switched on before its parts are measured, and the report is shortened before the
  // picture is taken.
  weeklyReportSharePanl->SetActive(true);
  sharedReport->KeepAbove(who->WorldRect().Top() + kGap);
  ShareNode::ShareScreen("ShareWeeklyReportNode", weeklyReportSharePanl.Get(), "450200020",
                         "450200021");
}
