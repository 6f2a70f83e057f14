/*
 * Keeps pools by name in one static map and hangs their units under the parent that fits their
 * state. A pool has one PoolUnitList for each key, made on first use; the list reports every
 * change to OnUnitChangePool.
 */
#include "foundation/PoolManager.h"

EXPOSE(PoolEntity, _workParent, _idleParent, SetPrefab)

std::map<std::string, Ref<PoolEntity>> PoolManager::poolList_;

void PoolEntity::OnWake() {
  if (!_workParent) _workParent = SceneObject::Create("work", &Host());
  if (!_idleParent) {
    _idleParent = SceneObject::Create("idle", &Host());
    _idleParent->SetActive(false);
  }
}

PoolUnitList& PoolEntity::GetTargetList(std::string_view key) {
  const std::string name(key.empty() ? PoolUnit::typeInfo.name : key);
  auto& list = poolTale_[name];
  // Must be owned by a shared_ptr, because the list calls shared_from_this when it makes a unit.
  if (!list) list = std::make_shared<PoolUnitList>(*this);
  return *list;
}

void PoolEntity::OnUnitChangePool(PoolUnit* unit) {
  if (!unit) return;
  const bool idle = unit->unitStatu == PoolUnitStatuType::Idle;
  unit->Host().SetParent((idle ? _idleParent : _workParent).Get(), true);
}

PoolEntity* PoolManager::FindOrCreate(const std::string& name, SceneObject* parent, SceneObject* go,
                                      const TypeInfo& type) {
  auto& pool = poolList_[name];
  // A pool that is still there is returned as it is; parent, go and type count only for a new one.
  if (!pool) {
    if (!go) go = SceneObject::Create(name, parent ? parent : &Stage::Lasting());
    pool = static_cast<PoolEntity*>(go->Add(type));
  }
  return pool.Get();
}

void PoolManager::DestroyPool(const std::string& poolName) {
  const auto found = poolList_.find(poolName);
  if (found == poolList_.end()) return;
  const Ref<PoolEntity> pool = found->second;
  poolList_.erase(found);
  if (pool) pool->Host().Destroy();
}

void PoolManager::Clear() {
  while (!poolList_.empty()) DestroyPool(std::string(poolList_.begin()->first));
}
