#pragma once
#include "engine/motion/Tween.h"
#include "ui/Pending.h"
#include "ui/RowList.h"

class ScrollRectPaged;
class WaitingPage;

// A list that comes page by page, on one object with its `ScrollRectPaged`: it asks for the first
// page by itself and for the next one when it is pulled past its end. Until there is something to
// show a `WaitingPage` stands in its place, which asks again and says why; any other page that
// never comes is asked for again at the next pull.
//
//   <ScrollRectPaged name="comments" left="0" right="0" top="200" bottom="0">
//     <With><PagedList/></With>
//     <Group name="content" left="56" right="56" top="0" layout="column" spacing="24" fit="height">
//       <Use name="row" template="Prefab/Game/CommentRow"/>
//       <Text name="empty" style="softText" textId="…"/>
//       <Use name="mark" template="Prefab/Common/PageMark"/>
//     </Group>
//   </ScrollRectPaged>
//
//   comments->Start(this, &CommentNode::Ask);
//
//   Pending CommentNode::Ask(int page) {
//     …
//     return Request<wire::GameComments_S2C>(this, request, &CommentNode::OnPage);
//   }
//   void CommentNode::OnPage(const wire::GameComments_S2C& reply) {
//     comments->AddPage(reply.page(), reply.comments(), &wire::Comment::id, &CommentRow::Show);
//   }
//
// With a positive `refreshThreshold`, as in a chat, it is pulled down for older pages, which go on
// top; then `mark` stands before `row`, and `content` hangs on the bottom.
class PagedList : public RowList {
  COMPONENT(PagedList, RowList)
 public:
  static constexpr int PageSize = 20;
  // Seen beyond the end while letting go would load, and until the page has come.
  Optional<SceneObject> mark;

  template <class T>
  void Start(T* owner, Pending (T::*ask)(int page)) {
    ask_ = [owner = Ref<T>(owner), ask](int page) {
      return owner ? ((*owner).*ask)(page) : Pending();
    };
    Restart();
  }
  // Once more from page 1; the rows stay until that has come.
  void Restart();
  // Page 0: the reply doesn't tell which one it is. What nobody waits for is dropped; an empty page
  // is the last one.
  template <class Items, class Id, class Fill>
  void AddPage(int page, const Items& items, Id idOf, Fill fill) {
    if (!Take(page, std::begin(items) == std::end(items))) return;
    if (pages_ <= 1)
      Show(items, idOf, fill, IsUpwards());
    else
      Add(items, idOf, fill, IsUpwards());
  }

  void OnWake() override;
  void OnFrame() override;

 protected:
  void Tell() override;

 private:
  bool IsUpwards() const;
  bool IsLoading() const { return asked_ > 0 && !reply_.IsOver(); }
  bool IsWaitedFor() const;
  Pending AskNext();
  bool Take(int page, bool isEmpty);
  void ShowPull(bool isPulled);
  void ShowMark();

  std::function<Pending(int page)> ask_;
  Ref<WaitingPage> silence_;
  Pending reply_;
  // Pages that have come, and the one that is to come; 0: none.
  int pages_ = 0, asked_ = 0;
  bool isAll_ = false, isPulled_ = false, isLoading_ = false;
  Tween fading_;
};
