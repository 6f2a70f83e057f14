/*
 * Turns a list of values into an area, an optional line along it, grid lines and selectable
 * columns. CreateDiagram rebuilds all of them from the fields, and the pieces share one horizontal
 * spacing so that they line up. Copies made from the templates are kept in two lists, which are
 * emptied before new ones are made. Colours go to the templates as well as to the copies.
 */
#include "ui/BrokenLineDiagram.h"

#include "engine/controls/Toggle.h"
#include "ui/BrokenLineImage.h"
#include "ui/BrokenLineSelectItem.h"

EXPOSE(BrokenLineDiagram, axisYMin, axisYMax, values, lineImg, line, bottomLineParent, bottomLine,
       SelectLineParent, selectLine, lastPoint, lastDot, list, listLine, CreateDiagram,
       CreateBottomLine, Clear, CreateSelectLine, ClearBrokenLineSelectItem, SetColor)

void BrokenLineDiagram::OnWake() {
  // Both are templates to copy, so they stay hidden themselves and each copy is switched on.
  bottomLine->SetActive(false);
  selectLine->SetActive(false);
}

float BrokenLineDiagram::HeightOf(float value) const {
  const float range = axisYMax - axisYMin;
  // With an axis from 560 to 625 and a height of 170, the value 576 lies at 16 * 170 / 65, about
  // 41.8. An axis without a range puts everything on the baseline and avoids a division by zero.
  return range > 0 ? (value - axisYMin) * lineImg->Host().Height() / range : 0;
}

float BrokenLineDiagram::PlaceOf(int index, int count) const {
  const float width = lineImg->Host().Width();
  // A width of 600 with 4 columns gives 0, 200, 400 and 600, and a single column stands at 300.
  return count > 1 ? width * static_cast<float>(index) / static_cast<float>(count - 1) : width / 2;
}

void BrokenLineDiagram::CreateDiagram() {
  HOTFIX();
  const auto count = static_cast<int>(values.size());
  std::vector<float> shown = values;
  if (count == 1) shown.push_back(values[0]);  // a single value is a flat line
  const float end = static_cast<float>(shown.size()) - 1;
  lineImg->width = end;
  lineImg->height = axisYMax - axisYMin;
  // The outline begins and ends on the baseline to enclose the area. For 571, 576 and 618.5 over
  // 560 it is (0,0), (0,11), (1,16), (2,58.5), (2,0), in units of a width of 2 and a height of 65.
  lineImg->allPoints = {{0, 0}};
  for (size_t i = 0; i < shown.size(); ++i)
    lineImg->allPoints.push_back({static_cast<float>(i), shown[i] - axisYMin});
  lineImg->allPoints.push_back({end, 0});
  lineImg->SetActive(true);
  lineImg->Changed();
  if (line) {
    line->width = lineImg->width;
    line->height = lineImg->height;
    line->allPoints = lineImg->allPoints;
    line->Changed();
  }
  if (lastPoint) {
    lastPoint->SetActive(count > 0);
    // Uses the real count and not the doubled value, so a single value is marked in the middle.
    if (count > 0) lastPoint->SetOffset({PlaceOf(count - 1, count), HeightOf(values.back())});
  }
  CreateBottomLine(count);
  CreateSelectLine(count);
}

void BrokenLineDiagram::CreateBottomLine(int count) {
  HOTFIX(count);
  Clear();
  for (int i = 0; i < count; ++i) {
    SceneObject* made = bottomLine->Clone(bottomLineParent.Get());
    made->SetScale(1);
    made->SetOffset({PlaceOf(i, count), 0});
    made->SetActive(true);
    list.emplace_back(made);
  }
}

void BrokenLineDiagram::Clear() {
  HOTFIX();
  // The list is emptied before the objects are destroyed, so it holds no reference to an old one;
  // those that are already gone are skipped.
  for (const Ref<SceneObject>& old : std::exchange(list, {}))
    if (old) old->Destroy();
}

void BrokenLineDiagram::CreateSelectLine(int count) {
  HOTFIX(count);
  ClearBrokenLineSelectItem();
  // A column is as wide as the distance between two values. The lower limit of 1 gives a single
  // column the whole width and prevents a division by zero.
  const float step = lineImg->Host().Width() / static_cast<float>(std::max(1, count - 1));
  for (int i = 0; i < count; ++i) {
    auto* made = selectLine->Host().Clone(SelectLineParent.Get())->Get<BrokenLineSelectItem>();
    made->SetActive(true);
    made->Host().SetWidth(step);
    made->Host().SetOffset({PlaceOf(i, count), 0});
    // The count may not exceed the number of values, or this access throws.
    made->Init(values.at(static_cast<size_t>(i)));
    const bool isLast = i + 1 == count;
    if (isLast) made->Get<Toggle>()->SetOn(true, false);
    made->InitRefresh(isLast);
    listLine.emplace_back(made);
  }
}

void BrokenLineDiagram::ClearBrokenLineSelectItem() {
  HOTFIX();
  for (const Ref<BrokenLineSelectItem>& old : std::exchange(listLine, {}))
    if (old) old->Host().Destroy();
}

void BrokenLineDiagram::SetColor(const Color& color) {
  HOTFIX(color);
  constexpr float kNearlyNothing = 1 / 255.f;  // nothing at all would be no second colour
  lineImg->SetColor(color.WithAlpha(0.28f));
  lineImg->SetGradient(color.WithAlpha(kNearlyNothing), 180);
  if (line) line->SetColor(color);
  if (lastDot) lastDot->SetColor(color);
  std::vector<BrokenLineSelectItem*> columns{selectLine.Get()};  // what the next ones are made of
  for (const Ref<BrokenLineSelectItem>& column : listLine)
    if (column) columns.push_back(column.Get());
  // Including the template lets the colour be set before or after the diagram is created: existing
  // columns change now, later ones inherit it.
  for (const BrokenLineSelectItem* column : columns) {
    if (column->dot) column->dot->SetColor(color);
    if (column->stem) column->stem->SetColor(color.WithAlpha(0.35f));
  }
}
