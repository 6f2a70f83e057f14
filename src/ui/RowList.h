#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Engine.h"

// Rows of one kind, one for each record: known by its id, in the order of the data. A row stays as
// long as its record does, so it keeps what it shows and only moves along.
//
//   <Group name="friends" layout="column" fit="height"><With><RowList/></With>
//     <Use name="row" template="Prefab/Social/FriendRow"/>
//     <Text name="empty" style="softText" textId="…"/>
//   </Group>
//
//   friends->Show(reply.friends(), &wire::Friend::user_id, &FriendRow::Show);
//
// `idOf` gives a number or a text, `fill` is a method of the row's component that takes the record,
// or a function `(FriendRow& row, const wire::Friend& record)`.
class RowList : public Component {
  COMPONENT(RowList, Component)
 public:
  // The row that all others are copies of; they follow it, and it is hidden itself.
  Ref<SceneObject> row;
  // Shown while there are no rows, once that is known.
  Optional<SceneObject> empty;

  // These records and no others; `isUpwards`: the first one at the bottom.
  template <class Items, class Id, class Fill>
  void Show(const Items& items, Id idOf, Fill fill, bool isUpwards = false) {
    std::vector<SceneObject*> shown;
    for (const auto& item : items) shown.push_back(&FillRow(item, idOf, fill));
    if (isUpwards) std::reverse(shown.begin(), shown.end());
    Keep(shown);
  }
  // Behind those that are there, or above them. Known ones stay where they are.
  template <class Items, class Id, class Fill>
  void Add(const Items& items, Id idOf, Fill fill, bool isUpwards = false) {
    for (const auto& item : items) {
      const bool isNew = !Find(TextOf(idOf, item));
      SceneObject& made = FillRow(item, idOf, fill);
      if (isNew) Place(made, isUpwards);
    }
  }
  // One record, whose row becomes the first or the last one.
  template <class Item, class Id, class Fill>
  void PutFirst(const Item& item, Id idOf, Fill fill) {
    Place(FillRow(item, idOf, fill), true);
  }
  template <class Item, class Id, class Fill>
  void PutLast(const Item& item, Id idOf, Fill fill) {
    Place(FillRow(item, idOf, fill), false);
  }

  // Null when there is none.
  SceneObject* Find(const std::string& id) const;
  template <class Row>
  Row* Find(const std::string& id) const {
    SceneObject* found = Find(id);
    return found ? found->Get<Row>() : nullptr;
  }
  // In their order.
  std::vector<SceneObject*> Rows() const;
  void Remove(const std::string& id);
  void Clear() { Keep({}); }

  void OnWake() override;

 protected:
  // There are other rows.
  virtual void Tell();

 private:
  // The component that `fill` wants: whose method it is, or its first argument.
  template <class Row, class R, class... A>
  static Row* Wanted(R (Row::*)(A...));
  template <class Row, class R, class... A>
  static Row* Wanted(R (Row::*)(A...) const);
  template <class F, class R, class Row, class... A>
  static Row* First(R (F::*)(Row&, A...) const);
  template <class F>
  static auto Wanted(const F&) -> decltype(First(&F::operator()));

  template <class Id, class Item>
  static std::string TextOf(const Id& idOf, const Item& item) {
    return engine::Value(std::invoke(idOf, item)).AsText();
  }
  template <class Item, class Id, class Fill>
  SceneObject& FillRow(const Item& item, const Id& idOf, const Fill& fill) {
    using Row = std::remove_pointer_t<decltype(Wanted(fill))>;
    SceneObject& made = RowOf(TextOf(idOf, item));
    std::invoke(fill, *Ref<Row>(made.Get<Row>()), item);
    return made;
  }

  // The one that is there, or a new one.
  SceneObject& RowOf(const std::string& id);
  // Removes all others and puts these in order.
  void Keep(const std::vector<SceneObject*>& shown);
  void Place(SceneObject& made, bool isFirst);
  // Where the first row stands among its parent's children.
  int Start() const { return row->SiblingIndex() + 1; }

  std::unordered_map<std::string, Ref<SceneObject>> rows_;
};
