#include <algorithm>

#include "battle/buffs/BuffEntity.h"
#include "battle/buffs/BuffProperty.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillTPL.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/Selecter.h"
#include "battle/units/SelectorUtil.h"
#include "battle/units/hero/HeroEntity.h"
#include "support/TestField.h"

namespace Tolvane {
namespace {

using S = SelectorUtil;
using testing::AnyOf;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int kAll = 1;
constexpr int kEnemies = 2;
constexpr int kFriends = 3;

// Units go by letters; all face +z. H is the hero and f its summon, the others are monsters, g a ghost.
//
//   z 6            c
//   z 3         g  b
//   z 1.5          a
//   z 0      f     H        d (x 4)
class SelectorTest : public testing::Test {
 protected:
  SelectorTest() {
    units_['H'] = field_.AddHero(Vec3(0));
    units_['f'] = field_.AddMonster({-2, 0, 0}, TestField::kHeroGroup);
    const std::tuple<char, Vec3, float> monsters[] = {{'a', {0, 0, 1.5f}, 800},
                                                      {'b', {0, 0, 3}, 300},
                                                      {'c', {0, 0, 6}, 100},
                                                      {'d', {4, 0, 0}, 900},
                                                      {'g', {-1, 0, 3}, 1}};
    for (const auto& [name, position, hp] : monsters) {
      units_[name] = field_.AddMonster(position);
      units_[name]->GetProperty()->HP = hp;
    }
    units_['g']->isGhost = true;
    units_['f']->SetMaster(units_['H']);
    units_['H']->currentTarget = units_['b'];
    units_['a']->currentTarget = units_['g'];
  }

  std::string Names(const EntityList& list) const {
    std::string names;
    for (const Ref<Entity>& unit : list)
      names += std::ranges::find_if(units_, [&](const auto& each) { return each.second == unit; })->first;
    return names;
  }
  std::string SortedNames(const EntityList& list) const {
    std::string names = Names(list);
    std::ranges::sort(names);
    return names;
  }
  Target Units(std::string_view names) const {
    Target target{.type = Target::TYPE_ENTITY};
    for (const char name : names) target.entities.push_back(units_.at(name));
    return target;
  }
  Target Select(char self, ReleaseTargetParam rule) { return S::DoSelectReleaseTarget(*units_[self], rule); }
  std::shared_ptr<Skill> HerosCastAt(Target release) {
    const SkillProperty property{.distanceType = Skill::DISTANCE_CHECK_POINT_TO_POINT, .distanceMax = 2};
    auto skill = std::make_shared<Skill>(units_['H'], std::make_shared<SkillTPL>(property));
    skill->releaseTarget = std::move(release);
    return skill;
  }

  TestField field_;
  std::map<char, Ref<Entity>> units_;
};

TEST_F(SelectorTest, ReleaseRulesChooseUnits) {
  const auto buff = std::make_shared<BuffEntity>();
  buff->OnInitialize(std::make_shared<BuffProperty>(BuffProperty{.ID = 77}), *units_['b'], 1, {});
  units_['b']->buffs.push_back(buff);
  units_['d']->GetProperty()->BHP.SetBasicValue(100000);

  const std::tuple<char, ReleaseTargetParam, std::string> cases[] = {
      {'H', {S::TYPE_TARGET_CURRENT}, "b"},
      {'a', {S::TYPE_TARGET_CURRENT}, ""},
      {'a', {S::TYPE_TARGET_CURRENT, 1}, "g"},
      {'c', {S::TYPE_TARGET_CURRENT, 1}, ""},
      {'c', {S::TYPE_TARGET_SELF}, "c"},
      {'f', {S::TYPE_TARGET_MASTER}, "H"},
      {'a', {S::TYPE_TARGET_MASTER}, ""},
      {'f', {S::TYPE_TARGET_MASTER_TARGET}, ""},  // only for agents
      {'H', {S::TYPE_TARGET_SUMMON}, "f"},
      {'H', {.type = S::TYPE_TARGET_SUMMON, .arg5 = 9}, ""},
      {'c', {S::TYPE_TARGET_HERO}, "H"},
      {'c', {S::TYPE_TARGET_FOLLOW}, ""},
      {'H', {S::TYPE_TARGET_RANGE_NEAREST_SELF_TARGET, 200, 0, 0, kEnemies}, "a"},
      {'H', {S::TYPE_TARGET_RANGE_NEAREST_SELF_TARGET, 199, 0, 0, kEnemies}, ""},  // whole metres
      {'c', {S::TYPE_TARGET_RANGE_NEAREST_SELF_TARGET, 900, 0, 0, kFriends}, "b"},
      {'H', {S::TYPE_TARGET_RANGE_NEAREST_TARGET_TARGET, 900, 0, 0, kEnemies}, "a"},
      {'H', {S::TYPE_TARGET_RANGE_RANDOM_SELF_TARGET, 500, 9, 0, kEnemies}, "abd"},
      {'a', {S::TYPE_TARGET_RANGE_RANDOM_SELF_TARGET, 200, 3, 1, kFriends}, "bbb"},
      {'a', {S::TYPE_TARGET_RANGE_RANDOM_SELF_TARGET, 200, 3, 0, kFriends, 1}, "ab"},
      {'H', {S::TYPE_TARGET_RANGE_RANDOM_CURRENT_TARGET, 400, 9, 0, kEnemies}, "ac"},
      {'c', {S::TYPE_TARGET_RANGE_RANDOM_CURRENT_TARGET, 400, 9, 0, kAll}, ""},
      {'H', {S::TYPE_TARGET_RANGE_SELF_HEALTH_LEAST, 5, 0, 0, kEnemies}, "b"},  // five metres
      {'H', {S::TYPE_TARGET_RANGE_SELF_HEALTH_LEAST, 5, 1, 0, kEnemies}, "d"},
      {'H', {S::TYPE_TARGET_RANGE_SELF_HEALTH_LEAST, 5, 0, 1, kEnemies}, "d"},
      {'c', {S::TYPE_TARGET_RANGE_SELF_NOBUFF, 500, 9, 0, 1, 77}, "b"},
      {'c', {S::TYPE_TARGET_RANGE_SELF_NOBUFF, 500, 9, 0, 0, 77}, "ac"},
  };
  for (const auto& [self, rule, expected] : cases) {
    const Target target = Select(self, rule);
    EXPECT_EQ(target.type, Target::TYPE_ENTITY);
    EXPECT_EQ(SortedNames(target.entities), expected) << self << " by type " << rule.type << ", " << rule.arg1;
  }
  EXPECT_EQ(Select('H', {9}).type, 0);

  Target event = Units("d");
  Target storage;
  EXPECT_EQ(&S::DoSelectReleaseTarget(*units_['H'], {S::TYPE_TARGET_EVENT_TARGET}, &event, storage), &event);
}

TEST_F(SelectorTest, ReleaseRulesChoosePoints) {
  EXPECT_THAT(Select('H', {S::TYPE_TARGET_POINT_CURRENT}).points, ElementsAre(Vec3(0, 1, 3)));
  EXPECT_THAT(Select('d', {S::TYPE_TARGET_POINT_CURRENT}).points, IsEmpty());
  EXPECT_THAT(Select('d', {S::TYPE_TARGET_POINT_SELF}).points, ElementsAre(Vec3(4, 0, 0)));
  EXPECT_THAT(Select('d', {S::TYPE_TARGET_POINT_SELF_DIRECTION, 299}).points, ElementsAre(IsAt(Vec3(4, 0, 2), 1e-4f)));
  EXPECT_EQ(Select('d', {S::TYPE_TARGET_POINT_SELF_BTWEEN_SERVANT}).type, Target::TYPE_POINT);

  const std::vector<Vec3> scattered = Select('H', {S::TYPE_TARGET_POINT_RANGE_RANDOM_SELF, 300, 200}).points;
  ASSERT_EQ(scattered.size(), 200u);
  for (const auto axis : {&Vec3::x, &Vec3::z}) {
    const auto [least, most] = std::ranges::minmax(scattered, {}, axis);
    EXPECT_NEAR(least.*axis, -2.9f, 0.1f);
    EXPECT_NEAR(most.*axis, 2.9f, 0.1f);
  }
  const std::vector<Vec3> pairs = Select('H', {S::TYPE_TARGET_POINT_RANGE_RANDOM_CURRENT, 200, 3}).points;
  ASSERT_EQ(pairs.size(), 6u);
  for (const int i : {1, 3, 5}) EXPECT_THAT(pairs[i].z, AnyOf(1, 5));
  EXPECT_EQ(Select('H', {S::TYPE_TARGET_POINT_RANGE_RANDOM_CURRENT, 200, 3, 0, 1}).points.size(), 3u);
  EXPECT_LE(Select('H', {S::TYPE_TARGET_POINT_RANGE_RANDOM_SELF, 300, 2000000000}).points.size(), 1000u);

  Target units = Units("abd");
  EXPECT_THAT(S::ConvertReleaseTargets(units, SkillProperty::RELEASE_TARGET_TYPE_POINT).points,
              ElementsAre(Vec3(4, 0, 0), Vec3(0, 0, 3), Vec3(0, 0, 1.5f)));
}

TEST_F(SelectorTest, RangesReachUnits) {
  const Target point{.type = Target::TYPE_POINT, .points = {{4, 0, 1}}};
  const struct {
    Target release;
    int type;
    std::array<int, 4> args;
    std::string expected;
  } cases[] = {
      {Units("c"), S::TYPE_RANGE_SELF, {}, "H"},
      {Units("cc"), S::TYPE_RANGE_SINGLE, {}, "cc"},
      {Units("abc"), S::TYPE_RANGE_SINGLE, {40}, "a"},
      {Units("abc"), S::TYPE_RANGE_SINGLE, {60}, "ab"},
      {Units(""), S::TYPE_RANGE_ALL, {}, "Habcdf"},
      {Units("H"), S::TYPE_RANGE_CIRCLE, {199}, "Ha"},
      {Units("ab"), S::TYPE_RANGE_CIRCLE, {160}, "Hab"},
      {point, S::TYPE_RANGE_CIRCLE, {150}, "d"},
      {Units(""), S::TYPE_RANGE_SECTOR, {400, 60}, "ab"},
      {Units(""), S::TYPE_RANGE_SECTOR, {0, 60, 90}, "d"},
      {Units(""), S::TYPE_RANGE_RECT, {100, 400}, "Hab"},
      {Units(""), S::TYPE_RANGE_RECT, {100, 400, 0, -90}, "Hf"},
      {Units("b"), S::TYPE_RANGE_RECT, {100, 400, 1}, "ab"},
      {point, S::TYPE_RANGE_RING, {100, 420}, "Ha"},
      {Units("g"), S::TYPE_RANGE_EXCEPT, {}, ""},
      {Units("a"), 42, {}, ""},
  };
  for (const auto& [release, type, args, expected] : cases) {
    const auto skill = HerosCastAt(release);
    const Target& effect = S::DoSelectRangeEntity(*skill, type, args[0], args[1], args[2], args[3]);
    EXPECT_EQ(SortedNames(effect.entities), expected) << "type " << type << ", " << args[0];
    EXPECT_EQ(effect.type, expected.empty() ? 0 : Target::TYPE_ENTITY) << "type " << type;
  }
}

TEST_F(SelectorTest, RangesAddToTheEffectTarget) {
  const auto skill = HerosCastAt(Units("abcd"));
  S::DoSelectRangeEntity(*skill, S::TYPE_RANGE_EXCEPT, 0, 0, 0, 0);
  EXPECT_EQ(skill->releaseTarget.entities.size(), 3u);
  S::DoSelectRangeEntity(*skill, S::TYPE_RANGE_ALL, 0, 0, 0, 0);
  EXPECT_EQ(SortedNames(skill->effectTarget.entities), "Habcdf");
  S::DoSelectRangeEntity(*skill, S::TYPE_RANGE_SINGLE, 0, 0, 0, 0);
  EXPECT_EQ(SortedNames(skill->effectTarget.entities), "Habcdf") << "or the target would be struck twice";

  // The player's aim holds an empty place for the unit that is not there.
  const auto atPoint = HerosCastAt({.type = Target::TYPE_POINT, .entities = {nullptr}, .points = {{4, 0, 1}}});
  EXPECT_THAT(S::DoSelectRangeEntity(*atPoint, S::TYPE_RANGE_SINGLE, 50, 0, 0, 0).points, ElementsAre(Vec3(4, 0, 1)));
  EXPECT_TRUE(S::DoSelectRangeEntity(*atPoint, S::TYPE_RANGE_ALL, 0, 0, 0, 0).GetSingleTarget());
}

TEST_F(SelectorTest, RefinementsFilterTheEffectTarget) {
  const std::tuple<int, std::array<int, 5>, std::string> cases[] = {
      {S::TYPE_RANGE_SECOND_FILTER_ALL, {0, 0, 0, kAll}, "Habfg"},
      {S::TYPE_RANGE_SECOND_FILTER_ALL, {0, 0, 0, kEnemies}, "ab"},
      {S::TYPE_RANGE_SECOND_FILTER_ALL, {0, 0, 0, kFriends}, "Hf"},
      {S::TYPE_RANGE_SECOND_FILTER_ALL, {0, 0, 0, 0}, ""},
      {S::TYPE_RANGE_SECOND_FILTER_ALL, {0, 0, 1, kEnemies}, "abc"},
      {S::TYPE_RANGE_SECOND_FILTER_ALL, {0, 0, 2, kEnemies}, "a"},
      {S::TYPE_RANGE_SECOND_FILTER_TARGET, {1, 0, 0, kEnemies}, "b"},
      {S::TYPE_RANGE_SECOND_FILTER_TARGET, {3, 0, 0, kEnemies}, ""},
      {S::TYPE_RANGE_SECOND_FILTER_TARGET, {0, 0, 0, kEnemies}, ""},
      {S::TYPE_RANGE_SECOND_FILTER_RANDOM, {9, 0, 0, kEnemies}, "ab"},
      {S::TYPE_RANGE_SECOND_FILTER_RANDOM, {9, 1, 0, kEnemies, 2}, "aabb"},
      {S::TYPE_RANGE_SECOND_FILTER_RANDOM, {-1, 1, 0, kEnemies}, ""},
  };
  for (const auto& [type, args, expected] : cases) {
    Target effect = Units("Habfg");
    S::DoSelectRangeTargetsSecondery(*units_['H'], Units("bc"), effect, type, args[0], args[1], args[2], args[3],
                                     args[4]);
    EXPECT_EQ(SortedNames(effect.entities), expected) << "type " << type << ", " << args[0];
  }

  const Target release{.type = Target::TYPE_POINT, .points = {Vec3(1), Vec3(2)}};
  Target effect{.type = Target::TYPE_POINT, .points = {Vec3(9)}};
  S::DoSelectRangeTargetsSecondery(*units_['H'], release, effect, S::TYPE_RANGE_SECOND_FILTER_TARGET, 2, 0, 0, 0, 0);
  EXPECT_THAT(effect.points, ElementsAre(Vec3(2)));
}

TEST(Selecter, FollowsTheHerosTargetAndShowsWhetherItIsAttacked) {
  TestField field;
  const Ref<Selecter> ring = SceneObject::Create("ring")->Add<Selecter>();
  ring->outer = SceneObject::Create("outer", ring->Owner());
  const Ref<HeroEntity> hero = field.AddHero(Vec3(0));
  field.Steps(2);
  EXPECT_EQ(ring->ColorRate(), -1);

  hero->Pause();  // it keeps the target that the test gives it
  hero->currentTarget = field.AddMonster({3, 0, 0});
  field.Steps(1);
  EXPECT_LT(ring->ColorRate(), -0.5f) << "it fades in";
  field.Steps(30);
  EXPECT_EQ(ring->ColorRate(), 0);
  EXPECT_EQ(ring->Owner()->Position(), Vec3(3, 0, 0));
  hero->SetTargetLocked(true);
  field.Steps(1);
  EXPECT_EQ(ring->ColorRate(), 1);

  PausePool::PauseSkill();
  const Quat turned = ring->outer->LocalRotation();
  hero->ClearTarget();
  field.Steps(30);
  EXPECT_EQ(ring->ColorRate(), -1);
  EXPECT_EQ(ring->outer->LocalRotation(), turned);
}

}  // namespace
}  // namespace Tolvane
