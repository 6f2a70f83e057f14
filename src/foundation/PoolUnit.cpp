/*
 * Lends out units and takes them back, making a new one when none waits. A unit holds its list by
 * a weak pointer, so Restore does nothing once the list is gone. unitStatu must be set before
 * OnUnitChangePool, which picks the parent by it.
 */
#include "foundation/PoolUnit.h"

#include "foundation/PoolManager.h"

EXPOSE(PoolUnit, destroyTimer, unitStatu, Restore)

void PoolUnit::Restore() {
  if (const auto list = parentList.lock()) list->RestoreUnit(this);
}

PoolUnit* PoolUnitList::CreateNewUnit(const TypeInfo& type) {
  SceneObject* object =
      template_ ? template_->Clone(&pool_.Host()) : SceneObject::Create(type.name, &pool_.Host());
  object->SetName(object->Name() + "_" + std::to_string(created_++));
  Component* unit = object->Get(type);
  return static_cast<PoolUnit*>(unit ? unit : object->Add(type));
}

PoolUnit* PoolUnitList::GetIdleUnit(const TypeInfo& type) {
  while (!idleList_.empty() && !idleList_.back()) idleList_.pop_back();
  PoolUnit* unit;
  if (idleList_.empty()) {
    unit = CreateNewUnit(type);
    unit->SetParentList(shared_from_this());
  } else {
    unit = idleList_.back().Get();
    idleList_.pop_back();
  }
  workList_.push_back(unit);
  unit->unitStatu = PoolUnitStatuType::Work;
  pool_.OnUnitChangePool(unit);
  return unit;
}

void PoolUnitList::RestoreUnit(PoolUnit* unit) {
  // A second Restore in a row ends here; otherwise the unit would wait twice and be lent to two
  // users.
  if (!unit || unit->unitStatu != PoolUnitStatuType::Work) return;
  std::erase_if(workList_, [&](const auto& other) { return !other || other == unit; });
  idleList_.push_back(unit);
  unit->unitStatu = PoolUnitStatuType::Idle;
  pool_.OnUnitChangePool(unit);
}
