#pragma once
#include "engine/Engine.h"
#include "engine/controls/ScrollView.h"

// A list that gets its rows page by page: pulled far enough past its end and let go, it asks its
// panel for the next page, and for no other one until the panel says that this one has come.
//
//   list->SetActions(Bind(this, &ChatNode::GetNextPage), Bind(this, &ChatNode::ShowHint));
class ScrollRectPaged : public ScrollView {
  COMPONENT(ScrollRectPaged, ScrollView)
 public:
  // How far that is: negative past the bottom, positive past the top.
  float refreshThreshold = -100;

  // `onDragAction` hears while a finger pulls whether letting go would load.
  void SetActions(Action nextPageAction, Callback<bool> onDragAction);
  void PageLoadComplete() { isInRefreshing = false; }
  void SendMessageGetNextPage();

  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnDisable() override;

 private:
  bool isRef = false, isDrag = false, isInRefreshing = false;
  Action SendMessageGetList;
  Callback<bool> ScrollOnDragAction;
};
