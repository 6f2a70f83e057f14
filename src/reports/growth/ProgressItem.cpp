/*
 * Keeps a paged view of curves for each time unit and asks for a unit when its tab is chosen, once
 * until Ask starts afresh. A reply finds its view through the unit of its first curve, so it can
 * fill a view that is hidden by then. The texts and dots are shared by the views, and ShowPage
 * sets them from the page in the middle.
 */
#include "reports/growth/ProgressItem.h"

#include "foundation/MultilingualManager.h"
#include "reports/growth/MapItem.h"
#include "ui/PanelScrollRectCenter.h"
#include "ui/RowList.h"

EXPOSE(ProgressItem, dayTab, weekTab, monthTab, panelViewD, panelViewW, panelViewM, powerNameText,
       sinceTxt, todayTxt, tips, waiting, Choose, RequestBrainCurve)

// `days` go back from today, with a point for each unit.
struct ProgressItem::Span {
  wire::TimeUnit unit;
  int days;
  // Members and not objects, because the one static table serves every instance.
  Ref<Toggle> ProgressItem::* tab;
  Ref<PanelScrollRectCenter> ProgressItem::* view;
};
const ProgressItem::Span ProgressItem::spans_[] = {
    {wire::DAY, 6, &ProgressItem::dayTab, &ProgressItem::panelViewD},
    {wire::WEEK, 30, &ProgressItem::weekTab, &ProgressItem::panelViewW},
    {wire::MONTH, 360, &ProgressItem::monthTab, &ProgressItem::panelViewM},
};

const ProgressItem::Span& ProgressItem::SpanOf(wire::TimeUnit unit) {
  // The index is the distance from wire::DAY, so the rows of spans_ must follow the enum's order
  // without a gap.
  return spans_[unit - wire::DAY];
}

void ProgressItem::OnWake() {
  HOTFIX();
  for (const Span& span : spans_) {
    (this->*span.tab)->onChanged.Add(this, [this, &span](bool isOn) {
      // `span` refers to the static table, so the reference still holds after the loop.
      if (isOn) Choose(span.unit);
    });
    PanelScrollRectCenter& view = *(this->*span.view);
    view.SetActive(span.unit == unit_);
    view.onItemChanged.Add(this, &ProgressItem::ShowPage);
  }
}

void ProgressItem::Choose(wire::TimeUnit unit) {
  HOTFIX(unit);
  const Span& span = SpanOf(unit);
  unit_ = unit;
  for (const Span& each : spans_) (this->*each.view)->SetActive(&each == &span);
  PanelScrollRectCenter& view = *(this->*span.view);
  const auto pages = view.content->Get<RowList>()->Rows();
  // Curves from an earlier reply show at once, from their first page; only an empty view has to
  // wait.
  waiting->SetActive(pages.empty());
  if (!pages.empty()) view.SetCenter(pages.front(), false);
  if (!asked_.contains(unit_)) AskFor(span);
}

// The other tabs are asked for when they are chosen again.
void ProgressItem::Ask() {
  asked_.clear();
  AskFor(SpanOf(unit_));
}

void ProgressItem::AskFor(const Span& span) {
  // Noted before the reply comes, so that choosing the tab again meanwhile doesn't ask twice.
  asked_.insert(span.unit);
  wire::RequestBrainCurve_C2S request;
  request.set_days(span.days);
  request.set_unit(span.unit);
  // The units share one reply type, and reading a kept reply names no unit, so only the days are
  // kept.
  ReportSection::AskFor(request, &ProgressItem::RequestBrainCurve, span.unit == wire::DAY);
}

void ProgressItem::RequestBrainCurve(const wire::RequestBrainCurve_S2C& reply) {
  HOTFIX(reply);
  // Without a first curve there is no unit to go by.
  if (reply.brain_curves().empty()) return Refused();
  const wire::TimeUnit unit = reply.brain_curves(0).unit();
  PanelScrollRectCenter& view = *(this->*SpanOf(unit).view);
  auto& pages = *view.content->Get<RowList>();
  // Has to be read before Show fills the rows. The first time the front page counts as the one in
  // the middle; later the view is asked, so the user stays on the page.
  const bool isFirst = pages.Rows().empty();
  pages.Show(reply.brain_curves(), &wire::BrainCurve::brain_type, &MapItem::InitData);
  SceneObject* page = isFirst ? pages.Rows().front() : view.GetCenter();
  // The others stand when a finger brings them in.
  for (SceneObject* each : pages.Rows()) each->Get<MapItem>()->Settle(each == page);
  if (unit == unit_) waiting->SetActive(false);
  if (page && unit == unit_) ShowPage(*page);
}

void ProgressItem::Refused() { waiting->SetActive(false); }

void ProgressItem::ShowPage(SceneObject& page) {
  const auto pages = page.Parent()->Get<RowList>()->Rows();
  const auto at = std::ranges::find(pages, &page);
  if (at == pages.end()) return;  // the row that all are copies of
  const MapItem& item = *page.Get<MapItem>();
  powerNameText->SetText(item.Name());
  powerNameText->SetColor(item.TitleColor());
  // Each unit has a text for one and one for many.
  const int count = item.PointsBefore();
  const std::string id = "growth.ago." + std::to_string(unit_) + (count == 1 ? ".one" : "");
  sinceTxt->SetText(MultilingualManager::Format(id, count));
  sinceTxt->SetActive(count);
  todayTxt->SetActive(count);
  for (int i = 0; i < tips->ChildCount(); ++i) {
    // There is a fixed number of dots; those beyond the pages are hidden. With three pages and the
    // second in the middle, dots 0 to 2 show and dot 1 is on.
    tips->Child(i)->SetActive(i < static_cast<int>(pages.size()));
    tips->Child(i)->Get<Toggle>()->SetOn(i == at - pages.begin());
  }
}
