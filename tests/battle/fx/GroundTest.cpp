#include "../skills/SkillField.h"
#include "Looks.h"
#include "battle/fx/FocusTester.h"
#include "battle/fx/MeshYYManager.h"
#include "battle/fx/WarningArea.h"
#include "battle/levels/PlayModeMngr.h"
#include "core/PausePool.h"
#include "engine/physics/Collider.h"

namespace Tolvane {
namespace {

class WarningAreaTest : public testing::Test {
 protected:
  std::shared_ptr<Skill> Charge(int rangeType, float arg1, float arg2 = 0) {
    SkillProperty charge;
    charge.SpellType = 2;
    charge.chargeTime = 1.5f;
    charge.chargeRangeType = rangeType;
    charge.chargeRangeArg1 = arg1;
    charge.chargeRangeArg2 = arg2;
    return field_.Run("", charge);
  }

  SkillField field_;
};

TEST_F(WarningAreaTest, ACastShowsTheShapeOfItsRange) {
  const auto areas = [&](int rangeType, float arg1, float arg2 = 0) {
    return RendererUtil::DisplayWarningRenderer(*Charge(rangeType, arg1, arg2));
  };
  const auto sector = areas(4, 500, 90).at(0).As<WarningAreaCircle>();
  EXPECT_TRUE(sector->radius == 5 && sector->halfSideAngles == 45 && sector->duration == 1.5f);
  EXPECT_THAT(sector->Owner()->Position(), IsAt(Vec3(1, 0.1f, 1)));
  const auto lane = areas(5, 200, 600).at(0).As<WarningAreaSqr>();
  const auto circle = areas(3, 250).at(0).As<WarningAreaCircle>();
  EXPECT_EQ(circle->master, field_.target);
  EXPECT_THAT(circle->Owner()->Position(), IsAt(Vec3(1, 0.1f, 3)));
  EXPECT_TRUE(areas(2, 100).empty());

  const auto cast = Charge(3, 100);
  cast->releaseTarget = {.type = Target::TYPE_POINT, .points = {{4, 2, 0}, {}}};
  const auto marks = RendererUtil::DisplayWarningRenderer(*cast);
  EXPECT_THAT(marks.at(0)->Owner()->Position(), IsAt(Vec3(0, 0.1f, 0)));
  EXPECT_THAT(marks.at(1)->Owner()->Position(), IsAt(Vec3(4, 0.1f, 0)));

  field_.Steps(1);
  EXPECT_THAT(lane->sqr->WorldBounds().Size(), IsAt(Vec3(2, 0, 6)));
}

TEST_F(WarningAreaTest, ItFillsRestsInAPauseAndFades) {
  const auto area = RendererUtil::CreateCircleRenderer(field_.caster, true, 9, 1);
  area->afterdelay = 0;
  field_.Steps(15);
  PausePool::PauseSkill();
  field_.Steps(60);
  PausePool::ResumeSkill();
  EXPECT_EQ(area->round->Owner()->LocalScale(), Vec3(1.5f));
  EXPECT_NEAR(NumberOf(area->round, "_SubClipRadius"), 0.25f, 0.01f);
  EXPECT_THAT(TintOf(area->round), IsColor(0.5f, 0.25f, 0, 0.5f));
  field_.Steps(24);
  EXPECT_THAT(TintOf(area->round), IsColor(0.5f, 0, 0, 0.2f));
  field_.Steps(7);
  EXPECT_FALSE(area);
}

TEST_F(WarningAreaTest, ABreakOrAnInterruptionEndsItEarly) {
  const auto broken = RendererUtil::CreateRectRenderer(field_.caster, true, 1, 1, 9);
  const auto interrupted = RendererUtil::CreateRectRenderer(field_.target, true, 1, 1, 9);
  const auto unbreakable = RendererUtil::CreateRectRenderer(field_.caster, false, 1, 1, 9);
  field_.Steps(1);
  field_.caster->OnBreak();
  interrupted->InteruptSelf();
  field_.Steps(23);
  EXPECT_TRUE(!broken && !interrupted && unbreakable);
}

TEST_F(WarningAreaTest, ItFadesWhenTheFightEndsDuringTheCharge) {
  Charge(4, 500, 90);
  field_.Steps(1);
  ASSERT_EQ(engine::FindAll<WarningArea>().size(), 1u);
  Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode = nullptr;
  field_.Steps(20);
  EXPECT_TRUE(engine::FindAll<WarningArea>().empty());
}

TEST(UnitShadowTest, ItFitsTheColliderAndStaysOnTheFloor) {
  TestField field;
  const Ref<SceneObject> unit = SceneObject::Create("unit");
  unit->SetLocalScale(Vec3(2));
  unit->Add<engine::CapsuleCollider>()->SetRadius(0.5f);
  MeshYYManager& shadows = MeshYYManager::GetInstance();
  shadows.AddYY(unit);
  shadows.AddYY(unit);
  unit->SetPosition({1, 3, 2});
  field.Steps(1);
  ASSERT_EQ(unit->ChildCount(), 1);
  EXPECT_THAT(unit->Child(0)->Position(), IsAt(Vec3(1, 0, 2)));
  EXPECT_NEAR(unit->Child(0)->WorldScale().x, 1.414f, 0.01f);
  shadows.RemoveYY(unit);
  field.Steps(1);
  EXPECT_EQ(unit->ChildCount(), 0);
}

TEST(FocusTesterTest, ARayStopsBeforeTheNearestBlockOrAtAKeepOut) {
  TestField field;
  const Ref<SceneObject> probe = SceneObject::Create("probe");
  EXPECT_EQ(FocusTester::GetMaxRadius(*probe, 90), FocusTester::kUnlimited);
  field.AddWall({0, 0, 4.5f}, {3, 1});
  field.AddWall({0, 0, 6.5f}, {40, 1});
  field.AddWall({0, 0, -3.5f}, {4, 1}, "keepout");
  EXPECT_NEAR(FocusTester::RayTest({0, 0.1f, 0}, {0, 0, 1}), 3.5f, 1e-3f);
  EXPECT_NEAR(FocusTester::RayTest({0, 0.1f, 0}, {0, 0, -1}), 3, 1e-3f);
  EXPECT_NEAR(FocusTester::GetMaxSqrLength(*probe, 2), 3.5f, 1e-3f);
  EXPECT_NEAR(FocusTester::GetMaxSqrLength(*probe, 6), 5.5f, 1e-3f);
  EXPECT_NEAR(FocusTester::GetMaxRadius(*probe, 90), 6 * std::sqrt(2.0f) - 0.5f, 1e-2f);
  EXPECT_EQ(FocusTester::GetMaxSqrLength(*probe, 0.4f), 0);
}

TEST(FocusTesterTest, AFreeSpotIsSoughtAroundTheWishedOneAndThenFurtherOut) {
  TestField field;
  const Ref<SceneObject> probe = SceneObject::Create("probe");
  for (const float angle : {0.0f, 45.0f, -45.0f, 90.0f, -90.0f, 135.0f, -135.0f, 180.0f}) {
    const Vec3 spot = FocusTester::GetMinPos(*probe, 4, 0, 0.2f);
    EXPECT_THAT(spot, IsAt(FocusTester::GetFocus(*probe, 4, angle))) << angle;
    field.AddWall(spot, {0.2f, 0.2f});
  }
  EXPECT_THAT(FocusTester::GetMinPos(*probe, 4, 0, 0.2f), IsAt(Vec3(0, 0, 4.5f)));
  field.AddWall({}, {20, 20});
  EXPECT_THAT(FocusTester::GetMinPos(*probe, 4, 90, 0.2f), IsAt(Vec3(4, 0, 0)));
}

}  // namespace
}  // namespace Tolvane
