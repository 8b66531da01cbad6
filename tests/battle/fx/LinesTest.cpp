#include "Looks.h"
#include "battle/fx/GEffectLine.h"
#include "battle/fx/GLineTarget.h"
#include "battle/units/hero/HeroEntity.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Mesh.h"
#include "support/TestField.h"

namespace Tolvane {
namespace {

using testing::ElementsAre;

class LinesTest : public testing::Test {
 protected:
  static constexpr int64_t kLink = 9810000007, kNoLine = 9810000002;

  // The sample line, set back to the defaults.
  Ref<GEffectLine> Show(std::vector<Ref<Entity>> targets) {
    const auto line = GEffectLine::show(kLink, source_->Owner(), std::move(targets),
                                        [this](Ref<Entity> target) { reached_.push_back(target); });
    line->_typeLineDraw = GEffectLineDraw::Line;
    line->_lifeTime = 1;
    line->_offsetLocation = {0.1f, 0, 0};
    line->_width = {0.3f};
    return line;
  }

  static const std::vector<Vec3>& Corners(const Ref<GEffectLine>& line, size_t ribbon = 0) {
    return line->Owner()->GetAllInChildren<engine::MeshRenderer>().at(ribbon)->Shape()->vertices;
  }
  static Vec3 Root(const std::vector<Vec3>& corners) { return (corners[0] + corners[1]) / 2.0f; }
  static Vec3 Tip(const std::vector<Vec3>& corners) { return (corners.end()[-1] + corners.end()[-2]) / 2.0f; }

  TestField field_{{.shippedTables = true}};
  const Ref<Entity> source_ = field_.AddUnit({0, 0, 0}), first_ = field_.AddUnit({0, 0, 6});
  const Ref<Entity> second_ = field_.AddUnit({6, 0, 6});
  std::vector<Ref<Entity>> reached_;
};

TEST_F(LinesTest, ALineTakesThirtySamplesReportsOnceAndRetractsInThirty) {
  const auto line = Show({first_});
  field_.Steps(30);
  ASSERT_EQ(Corners(line).size(), 60u);
  EXPECT_NEAR(glm::distance(Corners(line)[10], Corners(line)[11]), 0.26f, 1e-3f);
  EXPECT_TRUE(reached_.empty());
  field_.Steps(1);
  EXPECT_THAT(reached_, ElementsAre(first_));

  first_->Owner()->SetPosition({-4, 0, 0});
  field_.Steps(5);
  EXPECT_THAT(Tip(Corners(line)), IsAt(first_->centerPosition(), 0.2f));
  EXPECT_EQ(reached_.size(), 1u);

  engine::Destroy(first_->Owner());
  line->Break();
  field_.Steps(28);
  ASSERT_EQ(Corners(line).size(), 4u);
  EXPECT_THAT(Root(Corners(line)), IsAt(source_->centerPosition(), 0.01f));
  field_.Steps(2);
  EXPECT_TRUE(line && Corners(line).empty());
  field_.Steps(1);
  EXPECT_FALSE(line);
}

TEST_F(LinesTest, AChainGrowsLinkByLinkAndAFanAllAtOnce) {
  const auto chain = Show({first_, second_}), fan = Show({first_, nullptr, second_});
  fan->_typeLineType = GEffectLineType::Both;
  field_.Steps(31);
  EXPECT_TRUE(Corners(chain, 1).empty());
  EXPECT_THAT(Root(Corners(fan, 1)), IsAt(source_->centerPosition(), 0.01f));
  EXPECT_THAT(reached_, ElementsAre(first_, first_, second_));
  field_.Steps(2);
  EXPECT_THAT(Root(Corners(chain, 1)), IsAt(first_->centerPosition(), 0.01f));

  engine::Destroy(first_->Owner());
  field_.Steps(1);
  EXPECT_THAT(Root(Corners(chain, 1)), IsAt(source_->centerPosition(), 0.01f)) << "the link before it is gone";
}

TEST_F(LinesTest, ABendIsATenthOfTheLength) {
  using enum GEffectLineDraw;
  const Vec3 middle = (source_->centerPosition() + first_->centerPosition()) / 2.0f;
  for (const auto& [shape, bend] : std::map<GEffectLineDraw, Vec3>{
           {BezierLeft, {1, 0, 0}}, {BezierRight, {-1, 0, 0}}, {BezierTop, {0, 1, 0}}, {BezierBottom, {0, -1, 0}}}) {
    const auto line = Show({first_});
    line->_typeLineDraw = shape;
    field_.Steps(16);
    EXPECT_THAT(Tip(Corners(line)), IsAt(middle + bend * 0.6f, 0.01f));
  }
}

TEST_F(LinesTest, BrokenDataEndsCleanly) {
  EXPECT_FALSE(GEffectLine::show(kNoLine, source_->Owner(), {first_}));
  EXPECT_FALSE(GEffectLine::show(kLink, source_->Owner(), {}));
  const auto line = Show({first_});
  line->_lifeTime = 0;
  line->_material = nullptr;
  field_.Steps(3);
  EXPECT_THAT(Tip(Corners(line)), IsAt(first_->centerPosition(), 0.01f));
  EXPECT_EQ(reached_.size(), 1u);
}

TEST(AimingLineTest, ItArcsToTheTargetUntilThatIsLocked) {
  TestField field;
  const auto hero = field.AddHero({0, 0, 0});
  const auto target = field.AddUnit({0, 0, 4}, TestField::kMonsterGroup);
  field.Steps(2);
  hero->currentTarget = target;
  GLineTarget::instance->Update();
  const auto line = GLineTarget::instance->Owner()->Get<engine::LineRenderer>();
  ASSERT_TRUE(line->Enabled());
  EXPECT_THAT(line->Points().front(), IsAt(hero->headTopPosition(), 0.01f));
  EXPECT_THAT(line->Points().back(), IsAt(target->headTopPosition(), 0.1f));
  EXPECT_NEAR(line->Points()[line->Points().size() / 2].y, hero->headTopPosition().y + 0.62f, 0.05f);

  hero->SetTargetLocked(true);
  GLineTarget::instance->Update();
  EXPECT_FALSE(line->Enabled());
}

}  // namespace
}  // namespace Tolvane
