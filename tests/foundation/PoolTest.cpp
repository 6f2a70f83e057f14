/*
 * Runs two kinds of pool through taking, giving back and destroying units. The named pool from
 * PoolManager hands out the unit that came back last, while an ObjectPool is steered by the
 * functions set on it.
 */
#include "foundation/ObjectPool.h"
#include "foundation/PoolManager.h"
#include "tests/foundation/FoundationTest.h"

class PoolTest : public FoundationTest {};

TEST_F(PoolTest, HandsOutTheUnitGivenBackLast) {
  PoolEntity* pool = PoolManager::CreatePoolEntity("bullets", &Stage::Pages());
  EXPECT_EQ(PoolManager::CreatePoolEntity("bullets"), pool);
  PoolUnit *a = pool->GetIdleUnit<PoolUnit>(), *b = pool->GetIdleUnit<PoolUnit>();
  EXPECT_EQ(a->Name(), "PoolUnit_0");
  EXPECT_TRUE(a->IsActive());
  a->Restore();
  b->Restore();
  // Giving back twice must not list b twice: b would then come out again below instead of a new
  // PoolUnit_2.
  b->Restore();
  EXPECT_FALSE(a->IsActive());
  EXPECT_EQ(pool->GetIdleUnit<PoolUnit>(), b);
  a->Host().Destroy();
  EXPECT_EQ(pool->GetIdleUnit<PoolUnit>()->Name(), "PoolUnit_2") << "a destroyed one is dropped";

  // A unit that was taken elsewhere outlives its pool.
  b->Host().SetParent(&Stage::Pages());
  PoolManager::Clear();
  b->Restore();
  EXPECT_NE(PoolManager::CreatePoolEntity("bullets"), nullptr);
}

TEST_F(PoolTest, ReusesWhatItsTestAccepts) {
  ObjectPool<PoolUnit> pool;
  EXPECT_EQ(pool.Get(), nullptr);
  SceneObject* prefab = SceneObject::Create("star", &Stage::Pages());
  prefab->Add<PoolUnit>();
  pool.Prefab = prefab;
  pool.ToGet = [](PoolUnit& unit) { return !unit.Host().ActiveSelf(); };
  pool.OnGet = Bind(prefab, [](PoolUnit& unit) { unit.SetActive(true); });
  pool.OnPut = Bind(prefab, [](PoolUnit& unit) { unit.SetActive(false); });
  PoolUnit* first = pool.Get({3, 4}, &Stage::Pages());
  EXPECT_EQ(first->Host().Position(), Vec2(3, 4));
  // The first unit is active, so ToGet refuses it and the pool makes a second one.
  EXPECT_NE(pool.Get(), first);
  pool.Put(first);
  EXPECT_EQ(pool.Get(), first);
  EXPECT_EQ(pool.Count(), 2);
  const Ref<PoolUnit> gone = first;
  first->Host().Destroy();
  // The Ref outlives its object, and the count falls from 2 to 1.
  pool.Put(gone);
  EXPECT_EQ(pool.Count(), 1);
}
