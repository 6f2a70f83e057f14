/*
 * Reuses scene objects of one component type and leaves it to the owner's callbacks what "free"
 * means. An object stays in the list while it is in use, so Put merely checks it and runs OnPut.
 * OnPut has to bring it into a state that ToGet accepts, or Get will pass it over and clone
 * another.
 */
#pragma once
#include <algorithm>
#include <functional>
#include <vector>

#include "engine/Engine.h"
#include "foundation/MiscUtils.h"

// A light pool: all its objects in one list, of which it hands out the first that `ToGet` accepts,
// or a new copy of `Prefab`.
template <class T>
class ObjectPool {
 public:
  Callback<T&> OnGet, OnPut;
  // When empty, any living object is accepted, so Get returns the first one even if it is in use.
  std::function<bool(T&)> ToGet;
  Ref<SceneObject> Prefab;

  int Count() const { return static_cast<int>(all_.size()); }
  int Capacity() const { return static_cast<int>(all_.capacity()); }
  void SetCapacity(int capacity) { all_.reserve(static_cast<size_t>(capacity)); }

  // Null without a template that has a T.
  T* New(Vec2 position, SceneObject* parent) {
    if (!Prefab) {
      Log::Warning("没有将预制体赋给 Prefab！");
      return nullptr;
    }
    SceneObject* copy = Prefab->Clone(parent ? parent : Prefab->Parent());
    // A world position here; Get afterwards sets the same numbers as a local one, so this counts
    // only for direct calls of New.
    copy->SetWorldPosition(position);
    T* made = copy->Get<T>();
    if (made)
      all_.push_back(made);
    else
      Log::Warning("赋给 Prefab 的预制体上没有 T 组件，请检查预制体。");
    return made;
  }

  T* Get(Vec2 localPosition = {}, SceneObject* parent = nullptr) {
    T* found = nullptr;
    for (size_t i = 0; !found && i < all_.size(); ++i)
      if (all_[i] && (!ToGet || ToGet(*all_[i]))) found = all_[i].Get();
    if (!found) found = New(localPosition, parent);
    if (!found) return nullptr;
    if (parent) found->Host().SetParent(parent, true);
    found->Host().SetPosition(localPosition);
    OnGet(*found);
    return found;
  }

  void Put(const Ref<T>& t) {
    if (!t) {
      // A null argument hints at destroyed objects, so all dead entries go at once.
      const auto gone = std::erase(all_, nullptr);
      Log::Warning(
          MiscUtils::Format("{0} 的值为 null.\r\n请在将获取到的对象摧毁前调用 {1} 方法。\r\n"
                            "已经自动将 {2} 个值为 null 的对象从 {3} 里移除。",
                            "", "Remove", gone, "ObjectPool"));
    } else if (!Has(t)) {
      Log::Warning(
          MiscUtils::Format("{0} 不存在于 {1} 里，因此它不能被回收。", t->Name(), "ObjectPool"));
    } else {
      OnPut(*t);
    }
  }

  void Add(const Ref<T>& t) {
    if (!t)
      Log::Warning(" 的值为 null.");
    else if (Has(t))
      Log::Warning(
          MiscUtils::Format("{0} 本来就存在于 {1} 里，无法添加；要想将其回收，请使用 {2} 方法。",
                            t->Name(), "ObjectPool", "Put"));
    else
      all_.push_back(t);
  }
  // The object stays in the scene.
  void Remove(const Ref<T>& t) { std::erase(all_, t); }
  void Clear() { all_.clear(); }
  void TrimExcess() {
    // With room for 100, a count of 89 shrinks the list and 90 does not.
    if (Count() < static_cast<int>(Capacity() * 0.9)) all_.shrink_to_fit();
  }
  void ForEach(const std::function<void(T&)>& action) {
    // Walks a copy, so that the action may add or remove objects.
    const auto now = all_;
    for (const auto& t : now)
      if (t && action) action(*t);
  }

 private:
  bool Has(const Ref<T>& t) const { return std::find(all_.begin(), all_.end(), t) != all_.end(); }
  std::vector<Ref<T>> all_;
};
