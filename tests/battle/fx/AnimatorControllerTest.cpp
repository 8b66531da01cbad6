#include "battle/fx/AnimatorController.h"

#include "battle/fx/AniEvent.h"
#include "battle/units/MngrData.h"
#include "engine/animation/Animator.h"
#include "support/TestField.h"

namespace Tolvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(AnimatorState, ConvertsOnlyTheStatesThatScriptsUse) {
  int known = 0;
  for (int code = -1; code <= 200; ++code) {
    const std::string_view name = AnimatorStateConverter::AnimaOfState(code);
    if (name.empty()) continue;
    ++known;
    EXPECT_EQ(AnimatorStateConverter::StateOfAnima(name), code) << name;
  }
  EXPECT_EQ(known, 43);
  EXPECT_EQ(AnimatorStateConverter::AnimaOfState(132), "charge_end_03");
  for (const char* name : {"idle", "skill", "dead_cut", "dead_crash", "Run", ""})
    EXPECT_EQ(AnimatorStateConverter::StateOfAnima(name), 0) << name;
}

class AnimatorControllerTest : public testing::Test {
 protected:
  AnimatorControllerTest() {
    AniEventListener::Subscribe(model_, [this](std::string_view name, Ref<SceneObject>) {
      heard_.emplace_back(name);
      if (name == "fault") throw std::runtime_error("a handler's fault");
      if (name == "switch") controller_->PlayAnima("attack");
    });
    model_->SetActive(true);
  }
  std::vector<std::string> HeardIn(int steps) {
    field_.Steps(steps);
    return std::exchange(heard_, {});
  }

  TestField field_{{.tables = {{"ViewFI",
                                "animator,state,frame,arg\n"
                                "dummy,appear,1,appeared\n"
                                "dummy,attack,1,first\ndummy,attack,3,third\ndummy,attack,4,fourth\n"
                                "dummy,stun,2,fault\ndummy,stun,2,after\n"
                                "dummy,dash,1,switch\ndummy,dash,2,never\n"
                                "other,attack,2,foreign"}}}};
  Ref<SceneObject> model_ = TestField::MakeFigure("model", Vec3(0));
  Ref<AnimatorController> controller_ = model_->Get<AnimatorController>();
  Ref<engine::Animator> animator_ = model_->Get<engine::Animator>();
  MngrDataValue& speeds_ = *MngrData::instance().Item(model_);
  std::vector<std::string> heard_;
};

TEST_F(AnimatorControllerTest, FiresEachRowOnceInItsFrame) {
  EXPECT_THAT(HeardIn(1), ElementsAre("appeared")) << "a model that does not stand in its spawn";
  controller_->PlayAnima("attack");
  EXPECT_THAT(HeardIn(1), ElementsAre("first"));
  EXPECT_THAT(HeardIn(1), ElementsAre("third"));
  controller_->ReplayAnima("attack", false);
  EXPECT_THAT(HeardIn(100), ElementsAre("fourth")) << "a running animation goes on";

  controller_->ReplayAnima("attack", true);
  speeds_.SetSpeedAnim(3);
  EXPECT_THAT(HeardIn(1), ElementsAre("first", "third", "fourth")) << "a fast one skips nothing";

  controller_->ReplayAnima("attack", true);
  speeds_.SetSpeedPause(true);
  EXPECT_THAT(HeardIn(10), ElementsAre("first"));
}

TEST_F(AnimatorControllerTest, OutlivesHandlersThatThrowOrStartAnotherAnimation) {
  controller_->PlayAnima("stun");
  EXPECT_THAT(HeardIn(5), ElementsAre("fault", "after"));
  controller_->PlayAnima("dash");
  EXPECT_THAT(HeardIn(5), ElementsAre("switch", "first", "third", "fourth"));
}

TEST_F(AnimatorControllerTest, PlaysMovesAtTheMoveSpeedAndAllElseAtTheAnimationSpeed) {
  speeds_.SetSpeedAnim(2);
  speeds_.SetSpeedMove(0.5f);
  controller_->SetSpeedStandard(3);
  controller_->SetAnimatorState(AnimatorState::RUN);
  EXPECT_EQ(animator_->State(), "run");
  EXPECT_FLOAT_EQ(animator_->Speed(), 1.5f);
  controller_->SetAnimatorState(AnimatorState::STANDBY);
  EXPECT_FLOAT_EQ(animator_->Speed(), 2);
}

TEST_F(AnimatorControllerTest, AModelHearsEitherItsClipsOrItsTable) {
  const Ref<AniEvent> forwarder = model_->Get<AniEvent>();
  forwarder->OnAniEvent("clip");
  EXPECT_THAT(heard_, IsEmpty());
  forwarder->lockAniEvent = false;
  forwarder->OnAniEvent("clip");
  EXPECT_THAT(HeardIn(3), ElementsAre("clip"));
}

}  // namespace
}  // namespace Tolvane
