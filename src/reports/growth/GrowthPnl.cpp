/*
 * Decides whether the weekly report can be opened from this page. On waking it hooks up the
 * button, listens for the server's reply and asks for it, and each new day asks again.
 */
#include "reports/growth/GrowthPnl.h"

#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"
#include "foundation/EternalGameObject.h"
#include "net/MessageProcessor.h"
#include "net/protocol/reports.pb.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(GrowthPnl, brainHelpTips, weeklyBtn, weeklyMark)

namespace {
constexpr const char* kWeekly = "WeeklyReportNode";
}

void GrowthPnl::OnWake() {
  HOTFIX();
  PointerListener::Get(weeklyBtn)->onClick.Add(this, &GrowthPnl::OpenWeekly);
  // Without this type nothing is listened for or requested.
  if (!TypeInfo::ByName(kWeekly)) return;
  Listen<wire::RequestWeeklyPublication_S2C>(this, &GrowthPnl::ShowWeekly);
  // The first report may come while the page is there.
  EternalGameObject::Instance().newDay.Add(this, &GrowthPnl::AskForWeekly);
  AskForWeekly();
}

void GrowthPnl::AskForWeekly() {
  // ShowWeekly gets the reply through the listener set in OnWake, so the handler here is empty.
  Request<wire::RequestWeeklyPublication_S2C>(
      this, wire::RequestWeeklyPublication_C2S(), [] {}, UntilAnswered());
}

void GrowthPnl::ShowWeekly(const wire::RequestWeeklyPublication_S2C& reply) {
  weeklyBtn->SetActive(reply.is_show());
  // WeeklyReportNode::Init sets this to 1, which ends the mark.
  weeklyMark->SetActive(!Preferences::GetInt(ConstantUtils::isClickWeeklyReport));
}

void GrowthPnl::OpenWeekly() {
  weeklyMark->SetActive(false);
  NodeManager::OpenNode(kWeekly);
}
