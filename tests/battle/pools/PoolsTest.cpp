#include <gmock/gmock.h>

#include "battle/buffs/bullets/Bullet.h"
#include "battle/fx/EffectBase.h"
#include "battle/fx/EffectMaster.h"
#include "battle/pools/GroupObjectPool.h"
#include "battle/pools/ObjectPool.h"
#include "battle/pools/PoolCollection.h"
#include "battle/pools/SimpleObjectPool.h"
#include "battle/units/ai/BehaviourTree.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/content/Resources.h"
#include "engine/scene/Scenes.h"
#include "support/TestContent.h"

namespace Tolvane {
namespace {

class PoolsTest : public testing::Test {
 protected:
  PoolsTest() {
    content_.Write("resources/fx/arrow.template.json", R"({"name": "Arrow", "children": [{"name": "Trail"}]})");
    content_.Write("resources/ai/wolf.graph.json", R"({"graph": "BehaviourTree", "board": {"howls": 3}})");
    content_.Write("resources/Next.scene.json", R"({"objects": []})");
    EXPECT_EQ(content_.Pack(), "");
    world_ = std::make_unique<engine::World>(engine::WorldOptions{.data = content_.Data()});
  }

  engine::TestContent content_;
  std::unique_ptr<engine::World> world_;
};

TEST_F(PoolsTest, AReturnedBulletIsLentAgain) {
  auto pool = SimpleObjectPool::NewObjectPool<Bullet>("1001-fx/arrow", "fx/arrow", 3);
  EXPECT_EQ(pool->Count(), 3);
  EXPECT_FALSE(engine::Find("Arrow")) << "free ones are hidden";
  std::vector<Ref<Bullet>> bullets;
  for (int i = 0; i < 4; ++i) bullets.push_back(pool->Borrow<Bullet>());
  EXPECT_EQ(pool->Count(), 4);
  EXPECT_EQ(pool->InFreeCount(), 4);

  pool->Return(bullets[1]);
  EXPECT_FALSE(bullets[1]->isActive() || bullets[1]->GetSourceObj()->ActiveSelf());
  EXPECT_EQ(pool->Borrow<Bullet>(), bullets[1]);
  EXPECT_TRUE(bullets[1]->isActive() && bullets[1]->GetSourceObj()->ActiveSelf());

  auto other = SimpleObjectPool::NewObjectPool<Bullet>("7", "fx/arrow", 0);
  EXPECT_EQ(other->Count(), 1);
  other->Return(bullets[0]);
  EXPECT_TRUE(bullets[0]->isActive());
  EXPECT_THAT(UtilLog::Logs().back().myValue, testing::StartsWith("Not has the behavior-tree ref"));
}

TEST_F(PoolsTest, AnEffectThatWentWithItsSceneIsNotLentAgain) {
  auto pool = SimpleObjectPool::NewBTPool<EffectBase>("glow", "fx/arrow", 2);
  engine::Scenes::Load("Next");
  world_->Steps(2);
  Ref<EffectBase> effect = pool->BorrowBT<EffectBase>();
  ASSERT_TRUE(effect);
  EXPECT_TRUE(effect->Owner()->ActiveSelf());
  EXPECT_EQ(pool->Count(), 1);
  EXPECT_FALSE(SimpleObjectPool::NewBTPool<EffectBase>("none", "fx/none", 2)->BorrowBT<EffectBase>());
}

TEST_F(PoolsTest, AReturnedTreeForgetsItsVariables) {
  auto pool = SimpleObjectPool::NewBTPool<BehaviourTree>("wolf", "ai/wolf", 2);
  Ref<BehaviourTree> tree = pool->BorrowBT<BehaviourTree>(), other = pool->BorrowBT<BehaviourTree>();
  ASSERT_TRUE(tree && other && tree != other);
  pool->Return(tree);
  EXPECT_EQ(pool->BorrowBT<BehaviourTree>(), tree);
  EXPECT_EQ(*tree->Board().Find<int>("howls"), 0);
  EXPECT_EQ(*other->Board().Find<int>("howls"), 3);
  EXPECT_FALSE(SimpleObjectPool::NewBTPool<BehaviourTree>("wolf", "", 2)->BorrowBT<BehaviourTree>());
}

TEST_F(PoolsTest, PoolsAreKnownByNameUntilTheBattleEnds) {
  auto pool = SimpleObjectPool::NewObjectPool<Bullet>("a", "fx/arrow", 1);
  PoolCollection::AddPool("a", pool);
  PoolCollection::AddPool("a", SimpleObjectPool::NewObjectPool<Bullet>("a", "fx/arrow", 1));
  EXPECT_EQ(PoolCollection::GetPool("a"), pool);

  Ref<Bullet> bullet = pool->Borrow<Bullet>();
  DestroyNow(bullet->GetSourceObj());
  PoolCollection::LasyFullFill();
  ASSERT_TRUE(bullet->GetSourceObj());
  EXPECT_FALSE(bullet->GetSourceObj()->ActiveSelf());

  PoolCollection::ClearPool();
  EXPECT_FALSE(PoolCollection::GetPool("a"));
}

TEST_F(PoolsTest, CopiesOfAPooledTemplateAreUsedAgain) {
  Ref<SceneObject> source = engine::Instantiate(engine::Resources::Load<SceneObject>("fx/arrow"));
  Ref<EffectBase> prefab = source->Add<EffectBase>();
  Ref<EffectBase> single = ObjectPool::Spawn(prefab);
  ObjectPool::Recycle(single);
  EXPECT_FALSE(single);

  ObjectPool::CreatePool(prefab);
  Ref<EffectBase> first = ObjectPool::Spawn(prefab), second = ObjectPool::Spawn(prefab);
  ObjectPool::Recycle(first);
  ObjectPool::Recycle(second);
  EXPECT_EQ(ObjectPool::Count(prefab), 2);
  EXPECT_FALSE(second->Owner()->ActiveInHierarchy());
  Destroy(first->Owner());
  EXPECT_EQ(ObjectPool::Spawn(prefab, {1, 2, 3}), second);
  EXPECT_TRUE(second->Owner()->ActiveInHierarchy());
  EXPECT_EQ(second->Owner()->Position(), Vec3(1, 2, 3));
  EXPECT_EQ(ObjectPool::Count(prefab), 0);
}

TEST_F(PoolsTest, AnEffectEndsWithTheFirstOfItsMasters) {
  EffectMaster unit, skill, stranger;
  auto make = [&](std::initializer_list<EffectMaster*> masters) {
    Ref<EffectBase> effect = SceneObject::Create("Effect")->Add<EffectBase>();
    for (EffectMaster* master : masters) effect->AppendMaster(master);
    SharedObjectPool::GetInstance().AddSharedObject(effect);
    return effect;
  };
  Ref<EffectBase> shared = make({&unit, &skill}), own = make({&unit}), free = make({});
  SharedObjectPool::GetInstance().RemoveSharedObjectMaster(&stranger);
  SharedObjectPool::GetInstance().RemoveSharedObjectMaster(&skill);
  EXPECT_FALSE(shared);
  EXPECT_TRUE(own && free);
  unit.ClearAll();
  EXPECT_FALSE(own);
  SharedObjectPool::GetInstance().ClearAll();
  EXPECT_FALSE(free);
}

TEST_F(PoolsTest, ABagOfNumbersKeepsItsOrder) {
  std::vector<float> numbers = {1, 2, 3, 4, 5}, first, second;
  GroupObjectPool bag(numbers);
  for (int i = 0; i < 5; ++i) first.push_back(bag.GetOne());
  for (int i = 0; i < 5; ++i) second.push_back(bag.GetOne());
  EXPECT_THAT(first, testing::UnorderedElementsAre(1, 2, 3, 4, 5));
  EXPECT_EQ(first, second);
}

}  // namespace
}  // namespace Tolvane
