#include "battle/skills/SkillField.h"
#include "battle/skills/targets/PushHelper.h"
#include "battle/skills/targets/RangeSelector.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "engine/physics/Body.h"

namespace Tolvane {
namespace {

constexpr Vec3 kOrigin{0, 0, 0}, kAhead{0, 0, 1};

Target Units(EntityList units) { return {.type = Target::TYPE_ENTITY, .entities = std::move(units)}; }

TEST(Target, SetsMergeAndSubtract) {
  TestField field;
  Ref<Entity> a = field.AddUnit({1, 0, 0}), b = field.AddUnit({3, 0, 0}), c = field.AddUnit({5, 0, 0}),
              d = field.AddUnit({7, 0, 0});
  Target set = Units({a, b});
  const Target points{.type = Target::TYPE_POINT, .points = {{1, 0, 0}, {2, 0, 0}}};
  set.Overlay(points);
  set.Overlay(Units({c, b, nullptr, d}));
  EXPECT_EQ(set.entities, (EntityList{a, b, d, c}));
  set.Except(Units({b, d}));
  EXPECT_EQ(set.entities, (EntityList{a, c}));

  Target merged{.type = Target::TYPE_POINT};
  merged.Overlay(points);
  merged.Overlay(points);
  EXPECT_EQ(merged.points, (std::vector<Vec3>{{2, 0, 0}, {1, 0, 0}}));

  a->ExecDeath();
  engine::Destroy(c->Owner());
  EXPECT_EQ(set.GetTargetFeetPosition(), Vec3(0));
  EXPECT_THAT(set.GetTargetCenterPosition(), IsAt(Vec3(1, 1, 0)));
  EXPECT_TRUE(set.GetEntities().empty() && set.GetCount() == 0 && !set.IsEmpty());
}

TEST(RangeSelector, EdgesOfEveryShape) {
  TestField field;
  Ref<Entity> unit = field.AddUnit(kOrigin);
  const EntityList list{nullptr, unit};
  using Shape = std::function<EntityList()>;
  const Shape circle = [&] { return RangeSelector::SelectInCircle(list, kOrigin, 5); };
  const Shape ring = [&] { return RangeSelector::SelectInRing(list, kOrigin, 2, 5); };
  const Shape rect = [&] { return RangeSelector::SelectInRect(list, kOrigin, kAhead, 4, 6); };
  auto sector = [&](float angle, float radius) -> Shape {
    return [=, &list] { return RangeSelector::SelecteInSector(list, kOrigin, kAhead, angle, radius); };
  };
  const std::tuple<Shape, Vec3, bool> cases[] = {
      {circle, {3, 0, 3.9f}, true},
      {circle, {3, 0, 4}, false},
      {circle, {0, 4, 3}, false},
      {ring, {0, 0, 2}, false},
      {ring, {0, 0, 2.1f}, true},
      {ring, {0, 0, 5}, false},
      {rect, {2, 0, 0}, true},
      {rect, {-2, 0, 6}, true},
      {rect, {0, 0, 6.1f}, false},
      {rect, {0, 0, -0.1f}, false},
      {rect, {2, 1, 3}, false},
      {sector(90, 5), {5, 0, 0}, true},
      {sector(90, 5), {0, 0, 5.1f}, false},
      {sector(44, 5), {1, 0, 1}, false},
      {sector(46, 0), {20, 0, 20}, true},
      {sector(89, 5), kOrigin, false},
      {sector(90, 5), kOrigin, true},
      {sector(90, -1), kAhead, false},
  };
  for (const auto& each : cases) {
    const auto& [shape, position, isInside] = each;
    unit->Owner()->SetPosition(position);
    EXPECT_EQ(shape().size(), size_t{isInside}) << "case " << &each - cases;
  }
}

TEST(RangeSelector, Ties) {
  TestField field;
  Ref<TestUnit> first = field.AddUnit({2, 0, 0}), far = field.AddUnit({0, 0, 9}), last = field.AddUnit({-2, 0, 0});
  const EntityList list{first, far, last};
  EXPECT_EQ(RangeSelector::SelectMinDistanceEntity(list, kOrigin), last);
  EXPECT_EQ(RangeSelector::SelectLeastHealthEntity(list, 0, 0), last);
  EXPECT_EQ(RangeSelector::SelectLeastHealthEntity(list, 0, 1), first);
  far->property.BHP.SetBasicValue(2 * TestField::kHP);
  EXPECT_EQ(RangeSelector::SelectLeastHealthEntity(list, 1, 0), far);
  EXPECT_FALSE(RangeSelector::SelectMinDistanceEntity({}, kOrigin));
}

TEST(BattleGeometry, Directions) {
  EXPECT_THAT(Utils::RotateVectorByY(kAhead, 90), IsAt(Vec3(1, 0, 0)));
  EXPECT_THAT(Utils::PolarCoordinateConvert({1, 0, 1}, {0, 0, 7}, 2, -90), IsAt(Vec3(-1, 0, 1)));
  const Vec3 from{0, 5, 2};
  auto turned = [](float angle) { return Utils::RotateVectorByY({0, 0, 2}, angle); };
  EXPECT_THAT(Utils::GetDirByDirs(from, turned(30), 10), IsAt(turned(10)));
  EXPECT_THAT(Utils::GetDirByDirs(from, turned(-30), 50), IsAt(turned(-30)));
  EXPECT_THAT(Utils::GetDirByDirs(from, turned(100), 10), IsAt(kAhead));
  EXPECT_THAT(Utils::GetDirByDirs(from, turned(30), 91), IsAt(kOrigin));
}

TEST(BattleGeometry, FreePlacesBesideABlock) {
  TestField field;
  EXPECT_FALSE(Utils::HitBlockPoint(kOrigin, {0, 0, 9}));
  EXPECT_THAT(Utils::GetEmptyPlaceByLinear(kOrigin, kAhead, 4, 30, 0.5f), IsAt(Vec3(0, 0, 4.5f)));
  EXPECT_THAT(Utils::HitBlockPointRot(kOrigin, {0, 0, 4}, kOrigin), IsAt(Vec3(0, 0, 4)));
  Ref<SceneObject> crate = field.AddWall({-6, 0, 0}, {1, 1}, "crate");
  EXPECT_FALSE(Utils::IsHitBlock(kOrigin, {-9, 0, 0}));
  EXPECT_THAT(Utils::HitEntityPoint(kOrigin, {-9, 0, 0}, "crate"), IsAt(Vec3(-5.5f, 1, 0)));

  field.AddWall({-1, 0, 2.5f}, {3, 1});  // its face is 2 m ahead, from x = -2.5 to 0.5
  EXPECT_FALSE(Utils::HitEntityPoint(kOrigin, {0, 0, 9}, *crate));
  EXPECT_THAT(Utils::GetEmptyPlaceByLinear(kOrigin, kAhead, 4, 30, 0.5f), IsAt(Vec3(0, 0, 1.5f)));
  EXPECT_THAT(Utils::GetEmptyPlaceByLinear(kOrigin, kAhead, 4, 30, 3), IsAt(Vec3(0, 0, 2)));
  auto at = [](float angle, float length) { return Utils::PolarCoordinateConvert(kOrigin, kAhead, length, angle); };
  EXPECT_THAT(Utils::GetEmptyPlaceByRound(kOrigin, kAhead, 4, 30, 0.5f), IsAt(at(30, 4)));
  EXPECT_THAT(Utils::GetEmptyPlaceByRound(kOrigin, kAhead, 4, 0, 0.5f), IsAt(kOrigin));
  EXPECT_THAT(Utils::HitBlockPointRot(kOrigin, {0, 0, 4}, kOrigin), IsAt(at(20, 4)));
  // 20 degrees are free, but their neighbour at 10 is not.
  EXPECT_THAT(RadarEx::FindEmptyPlace(*SceneObject::Create("origin"), 4, kAhead, 0), IsAt(at(40, 3.5f)));
}

TEST(BattleUtils, RanksAndPathLines) {
  std::string colors, strips;
  for (int rank = 0; rank <= 16; ++rank) {
    colors += std::to_string(Utils::GetColorByRank(rank));
    strips += std::to_string(Utils::GetRankStripNum(rank));
  }
  EXPECT_EQ(colors, "11223334444555555");
  EXPECT_EQ(strips, "00010120123012340");
  std::vector<std::string> lines{"  path: Bip001", "path: __root__/a", "x path: b"};
  EXPECT_EQ(Utils::CombinList(Utils::ConvertAll(lines)), "  path: __root__/Bip001\npath: __root__/a\nx path: b\n");
}

class Crowd : public testing::Test {
 protected:
  static float X(Ref<Entity> unit) { return unit->feetPosition().x; }

  TestField field;
  Ref<PushHelper> helper = SceneObject::Create("push")->Add<PushHelper>();
  Ref<Entity> left = field.AddMonster({0, 0, 0}), right = field.AddMonster({0.1f, 0, 0});
};

TEST_F(Crowd, RestingUnitsPartInOneStepButNotInAPause) {
  PausePool::PauseSkill();
  field.Steps(1);
  EXPECT_EQ(X(left), 0);
  PausePool::ResumeSkill();
  field.Steps(1);
  EXPECT_NEAR(X(left), -0.6f, 1e-4);
  EXPECT_NEAR(X(right), 0.7f, 1e-4);
}

TEST_F(Crowd, AUnitThatCannotBePushedLeavesItAllToTheOther) {
  left->actionMngr->pushable = right->actionMngr->pushable = false;
  helper->Update();
  EXPECT_EQ(X(right), 0.1f);
  right->actionMngr->pushable = true;
  helper->Update();
  EXPECT_EQ(X(left), 0);
  EXPECT_NEAR(X(right), 1.3f, 1e-4);
}

TEST_F(Crowd, TheHeroWeighsMoreAndKeepsItsLockedTargetClose) {
  right->isPushHelper = false;
  Ref<HeroEntity> hero = field.AddHero({0.4f, 0, 0});
  hero->body()->mass = left->body()->mass = 1;
  hero->currentTarget = left;
  hero->SetTargetLocked(true);
  helper->Update();
  EXPECT_EQ(X(left), 0);
  hero->SetTargetLocked(false);
  helper->Update();
  EXPECT_NEAR(X(left), -0.5f, 1e-4);
  EXPECT_NEAR(X(hero), 0.8f, 1e-4);
}

TEST_F(Crowd, MovingUnitsSlidePastSidewaysUnlessTheyMeetHeadOn) {
  helper->SetEnabled(false);
  field.Steps(1);
  left->body()->velocity = {3, 0, 0};
  helper->PushEachOther(left, right);
  EXPECT_EQ(X(left), 0);
  left->body()->velocity = {0, 0, 3};
  helper->PushEachOther(left, right);
  EXPECT_NEAR(X(right) - X(left), 0.1f + 5 / 30.0f, 1e-4);
  EXPECT_NEAR(left->feetPosition().z, 0, 1e-4);
}

TEST_F(Crowd, NobodyIsPressedThroughAWall) {
  field.AddWall({-0.7f, 0, 0}, {0.2f, 40});
  EntityList crowd{left, right};
  for (int i = 0; i < 20; ++i) crowd.push_back(field.AddMonster({0.2f + 0.01f * i, 0, 0.003f * (i % 3)}));
  for (int step = 0; step < 30; ++step) {
    field.Steps(1);
    for (const Ref<Entity>& unit : crowd) ASSERT_GT(X(unit), -0.11f) << step;
  }
}

}  // namespace
}  // namespace Tolvane
