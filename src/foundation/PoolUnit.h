#pragma once
#include <memory>
#include <vector>

#include "engine/Engine.h"

class PoolUnitList;

enum class PoolUnitStatuType { Idle = 0, Work = 1 };

// One reusable object of a named pool; see `PoolManager`.
class PoolUnit : public Component {
  COMPONENT(PoolUnit, Component)
 public:
  float destroyTimer = 10;
  PoolUnitStatuType unitStatu = PoolUnitStatuType::Idle;
  std::weak_ptr<PoolUnitList> parentList;

  virtual void SetParentList(const std::shared_ptr<PoolUnitList>& list) { parentList = list; }
  // Gives it back.
  virtual void Restore();
};

class PoolEntity;

// The units of one kind: those that wait and those that are in use.
class PoolUnitList : public std::enable_shared_from_this<PoolUnitList> {
 public:
  explicit PoolUnitList(PoolEntity& pool) : pool_(pool) {}

  // What new units are copied from; without it they are empty objects.
  void SetPrefab(SceneObject* prefab) { template_ = prefab; }
  // The one given back last, or a new one.
  PoolUnit* GetIdleUnit(const TypeInfo& type);
  void RestoreUnit(PoolUnit* unit);

 private:
  PoolUnit* CreateNewUnit(const TypeInfo& type);

  PoolEntity& pool_;
  Ref<SceneObject> template_;
  std::vector<Ref<PoolUnit>> idleList_, workList_;
  int created_ = 0;
};
