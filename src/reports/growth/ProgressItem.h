#pragma once
#include <set>

#include "engine/controls/Toggle.h"
#include "reports/growth/ReportSection.h"

class PanelScrollRectCenter;

// How the brain value and each ability have moved over a week, a month or a year: a curve for each,
// side by side.
class ProgressItem : public ReportSection {
  COMPONENT(ProgressItem, ReportSection)
 public:
  Ref<Toggle> dayTab, weekTab, monthTab;
  // Their curves. The `content` of each has a `RowList` of `MapItem`s.
  Ref<PanelScrollRectCenter> panelViewD, panelViewW, panelViewM;
  // Of the curve in the middle.
  Ref<Text> powerNameText;
  // When the curve begins and ends; nothing for a single value.
  Ref<Text> sinceTxt, todayTxt;
  // The dots of the pages, in their order.
  Ref<SceneObject> tips;
  // Until there are curves.
  Ref<SceneObject> waiting;

  void OnWake() override;
  void RequestBrainCurve(const wire::RequestBrainCurve_S2C& reply);

 protected:
  void Ask() override;
  void Refused() override;

 private:
  struct Span;
  static const Span spans_[];
  static const Span& SpanOf(wire::TimeUnit unit);

  void Choose(wire::TimeUnit unit);
  void AskFor(const Span& span);
  void ShowPage(SceneObject& page);

  wire::TimeUnit unit_ = wire::DAY;
  // What was asked for since the section came into view.
  std::set<wire::TimeUnit> asked_;
};
