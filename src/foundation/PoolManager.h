#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "foundation/PoolUnit.h"

// A pool: its units in use hang under its child "work", the others under the hidden "idle".
class PoolEntity : public Component {
  COMPONENT(PoolEntity, Component)
 public:
  Optional<SceneObject> _workParent, _idleParent;

  // Without a key the type's name is the key.
  template <class T>
  T* GetIdleUnit(std::string_view key = {}) {
    return static_cast<T*>(
        GetTargetList(key.empty() ? T::typeInfo.name : key).GetIdleUnit(T::typeInfo));
  }
  PoolUnitList& GetTargetList(std::string_view key);
  void SetPrefab(const std::string& key, SceneObject* prefab) {
    GetTargetList(key).SetPrefab(prefab);
  }
  void OnUnitChangePool(PoolUnit* unit);

  void OnWake() override;
  // Units that have left the pool's object stay where they are.
  void OnDestroy() override { poolTale_.clear(); }

 private:
  std::map<std::string, std::shared_ptr<PoolUnitList>, std::less<>> poolTale_;
};

// Pools of reusable scene objects by name.
class PoolManager {
 public:
  // The pool of that name; a new one when there is none. Null when it is of another type.
  template <class T = PoolEntity>
  static T* CreatePoolEntity(const std::string& name, SceneObject* parent = nullptr) {
    return dynamic_cast<T*>(FindOrCreate(name, parent, nullptr, T::typeInfo));
  }
  template <class T = PoolEntity>
  static T* CreatePoolEntity(SceneObject* go) {
    return dynamic_cast<T*>(FindOrCreate(go->Name(), nullptr, go, T::typeInfo));
  }
  static void DestroyPool(const std::string& poolName);
  static void Clear();

 private:
  static PoolEntity* FindOrCreate(const std::string& name, SceneObject* parent, SceneObject* go,
                                  const TypeInfo& type);
  static std::map<std::string, Ref<PoolEntity>> poolList_;
};
