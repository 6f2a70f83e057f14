#pragma once
#include "engine/Engine.h"
#include "engine/controls/ScrollView.h"
#include "ui/Pending.h"

// A list that gets its rows page by page: pulled far enough past its end and let go, it asks its
// panel for the next page, and for no other one until this one has come, was refused or is overdue.
// A wheel can't pull: turned on at that end, it asks, too, though not after a refusal.
//
//   list->SetActions(Bind(this, &ChatNode::GetNextPage), Bind(this, &ChatNode::ShowHint));
//   void ChatNode::GetNextPage() {
//     ...
//     list->WaitFor(Request<wire::ChatList_S2C>(this, request, &ChatNode::AddPage));
//   }
class ScrollRectPaged : public ScrollView {
  COMPONENT(ScrollRectPaged, ScrollView)
 public:
  // How far that is: negative past the bottom, positive past the top.
  float refreshThreshold = -100;

  // `onDragAction` hears while a finger pulls whether letting go would load.
  void SetActions(Action nextPageAction, Callback<bool> onDragAction);
  void WaitFor(Pending page) { page_ = std::move(page); }
  // For a page that comes in another way.
  void PageLoadComplete() { page_.End(); }
  void SendMessageGetNextPage();

  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnPointer(PointerEvent& event) override;
  void OnDisable() override;

 private:
  bool isRef = false, isDrag = false;
  Pending page_, wheelRests_;
  Action SendMessageGetList;
  Callback<bool> ScrollOnDragAction;
};
