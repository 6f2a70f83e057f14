/*
 * Keeps a map from record ids to cloned rows in step with the children that follow the template
 * `row`. Filling goes through `RowOf`, which finds or clones a row; `Keep` or `Place` then settles
 * the order and calls `Tell`.
 */
#include "ui/RowList.h"

#include <unordered_set>

EXPOSE(RowList, row, empty, Remove, Clear)

void RowList::OnWake() {
  row->SetActive(false);
  if (empty) empty->SetActive(false);
}

SceneObject* RowList::Find(const std::string& id) const {
  const auto found = rows_.find(id);
  return found == rows_.end() ? nullptr : found->second.Get();
}

SceneObject& RowList::RowOf(const std::string& id) {
  if (SceneObject* known = Find(id)) return *known;
  SceneObject* made = row->Clone(row->Parent());
  made->SetName(id);
  // The new row is not in `rows_` yet, so this is the place behind the last: with the template at
  // 2 and three rows, 3 + 3 = 6.
  made->SetSiblingIndex(Start() + static_cast<int>(rows_.size()));
  made->SetActive(true);
  rows_[id] = made;
  return *made;
}

// Goes by the children because the map has no order; the template and other siblings are passed
// over.
std::vector<SceneObject*> RowList::Rows() const {
  std::vector<SceneObject*> all;
  for (SceneObject* child : row->Parent()->Children())
    if (Find(child->Name()) == child) all.push_back(child);
  return all;
}

void RowList::Keep(const std::vector<SceneObject*>& shown) {
  const std::unordered_set<const SceneObject*> kept(shown.begin(), shown.end());
  // Entries whose object is already gone are dropped as well.
  std::erase_if(rows_, [&](const auto& entry) {
    const Ref<SceneObject>& old = entry.second;
    if (old && kept.contains(old.Get())) return false;
    if (old) old->Destroy();
    return true;
  });
  SceneObject& parent = *row->Parent();
  int at = Start();
  std::unordered_set<const SceneObject*> placed;  // what the data has twice stands once
  for (SceneObject* it : shown) {
    if (!placed.insert(it).second) continue;
    // Rows already in place are not moved, so an unchanged list costs no reordering.
    if (parent.Child(at) != it) it->SetSiblingIndex(at);
    ++at;
  }
  Tell();
}

void RowList::Place(SceneObject& made, bool isFirst) {
  // Here the row is counted already, hence the - 1: with the template at 2 and four rows, the last
  // stands at 3 + 4 - 1 = 6.
  made.SetSiblingIndex(isFirst ? Start() : Start() + static_cast<int>(rows_.size()) - 1);
  Tell();
}

void RowList::Remove(const std::string& id) {
  if (SceneObject* old = Find(id)) old->Destroy();
  rows_.erase(id);
  Tell();
}

void RowList::Tell() {
  if (empty) empty->SetActive(rows_.empty());
}
