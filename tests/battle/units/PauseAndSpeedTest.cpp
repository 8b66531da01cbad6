#include <algorithm>

#include "battle/fx/AnimatorController.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/ai/BehaviourTree.h"
#include "core/GameApp.h"
#include "core/PausePool.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioMixer.h"
#include "engine/files/Settings.h"
#include "engine/physics/Collider.h"
#include "engine/render/Graphics.h"
#include "model/player/ProtocolConstant.h"
#include "support/TestField.h"

namespace Tolvane {
namespace {

using Framework::Event::EventEngine;

struct Pausable : engine::Object, IPausedComponent {
  explicit Pausable(PauseType type) { PausePool::AddKey(this, type); }
  void Pause() override {
    EXPECT_FALSE(std::exchange(isPaused, true)) << "paused twice";
    onPause();
  }
  void Resume() override { EXPECT_TRUE(std::exchange(isPaused, false)) << "resumed twice"; }

  bool isPaused = false;
  Delegate<void()> onPause;
};

struct CountingTree : BehaviourTree {
  bool NeedsPrime() const override { return false; }
  void OnStarted() override {}
  void OnUpdate() override { ++ticks; }
  int ticks = 0;
};

class PauseTest : public testing::Test {
 protected:
  std::shared_ptr<CountingTree> AddThinker(int groupId) {
    auto tree = std::make_shared<CountingTree>();
    const auto monster = field_.AddMonster({9, 0, 9}, groupId);
    monster->aiTree->bt = tree.get();
    tree->Start(monster->Owner(), nullptr);
    return tree;
  }

  TestField field_;
};

// S and s begin and end a skill pause, B and b the button pause.
TEST_F(PauseTest, PausesInAnyOrderStopWhatTheyCoverUntilTheLastEnds) {
  Pausable skill(PauseType::SkillAndButton);
  Pausable widget(PauseType::OnlyPauseButton);
  const auto enemy = AddThinker(TestField::kMonsterGroup);
  const auto ally = AddThinker(TestField::kHeroGroup);
  field_.Steps(1);

  std::string order = "BSSbss";
  do {
    int skills = 0;
    bool button = false;
    for (const char call : order + "bss") {
      if (call == 'S') PausePool::PauseSkill();
      if (call == 's') PausePool::ResumeSkill();
      if (call == 'B') PausePool::PauseButton();
      if (call == 'b') PausePool::ResumeButton();
      skills = std::max(0, skills + (call == 'S') - (call == 's'));
      button = call == 'B' || (button && call != 'b');

      const int before = GameApp::curFrame() + enemy->ticks + ally->ticks;
      field_.Steps(1);
      const bool paused = button || skills > 0;
      ASSERT_EQ(GameApp::curFrame() + enemy->ticks + ally->ticks - before, paused ? 0 : 3) << order << " at " << call;
      ASSERT_EQ(skill.isPaused, paused) << order;
      ASSERT_EQ(widget.isPaused, button) << order;
      ASSERT_EQ(engine::AudioMixer::Instance().ListenerPaused(), button) << order;
      ASSERT_EQ(PausePool::pauseStatus(), (skills > 0) + 2 * button) << order;
    }
  } while (std::ranges::next_permutation(order).found);
}

TEST_F(PauseTest, AnnouncesThePausesButNotAButtonsEndInsideASkillPause) {
  std::string heard;
  EventEngine::NewListener<PauseEvent>([&](const PauseEvent& event) {
    heard += event.isCausedBySkill ? (event.isPause ? 'S' : 's') : (event.isPause ? 'B' : 'b');
  });
  for (const auto call :
       {PausePool::PauseSkill, PausePool::PauseSkill, PausePool::PauseButton, PausePool::ResumeButton,
        PausePool::ResumeSkill, PausePool::ResumeSkill, PausePool::PauseButton, PausePool::ResumeButton})
    call();
  EXPECT_EQ(heard, "SBsBb");
}

TEST_F(PauseTest, ComponentsMayComeAndGoDuringAPause) {
  Pausable first(PauseType::SkillAndButton);
  auto doomed = std::make_unique<Pausable>(PauseType::SkillAndButton);
  std::unique_ptr<Pausable> late;
  first.onPause = [&] {
    doomed.reset();
    late = std::make_unique<Pausable>(PauseType::SkillAndButton);
  };
  PausePool::PauseSkill();
  EXPECT_TRUE(late->isPaused);
  EXPECT_FALSE(Pausable(PauseType::OnlyPauseButton).isPaused);

  PausePool::AddKey(&first, PauseType::None);
  PausePool::ResumeSkill();
  EXPECT_TRUE(first.isPaused) << "it left without being resumed";
  EXPECT_FALSE(late->isPaused);
}

TEST_F(PauseTest, LetsGoOnlyTheTreesThatItStopped) {
  const auto tree = AddThinker(TestField::kMonsterGroup);
  tree->Pause();
  PausePool::PauseButton();
  PausePool::ResumeButton();
  EXPECT_TRUE(tree->IsPaused());
}

TEST_F(PauseTest, AResetLeavesNoPauseBehind) {
  PausePool::PauseSkill();
  PausePool::PauseButton();
  PausePool::Reset();
  EXPECT_FALSE(PausePool::DemiPaused());
  EXPECT_FALSE(engine::AudioMixer::Instance().ListenerPaused());
  Pausable skill(PauseType::SkillAndButton);
  PausePool::PauseSkill();
  EXPECT_TRUE(skill.isPaused);
}

// The same flight and the same walk, once with a long pause in the middle.
TEST_F(PauseTest, UnitsNeitherMoveNorAgeBehindThePauseScreen) {
  const auto run = [&](int pausedSteps) {
    const Ref<TestUnit> flyer = field_.AddUnit({-5, 0, 0});
    const Ref<TestUnit> walker = field_.AddUnit({5, 0, -20});
    flyer->ExecKnockIntoAir({1, 0, 0}, 3);
    AITreePool::instance().Item(walker->Owner())->done(AITreeType::moveToPosition);
    walker->execAITree(AITreeType::moveToPosition, Vec3(5, 0, 20));
    field_.Steps(12);
    if (pausedSteps > 0) {
      PausePool::PauseButton();
      field_.Steps(pausedSteps);
      PausePool::ResumeButton();
    }
    field_.Steps(8);
    return std::pair(flyer->feetPosition(), walker->feetPosition());
  };
  const auto [flight, walk] = run(0);
  const auto [pausedFlight, pausedWalk] = run(400);
  EXPECT_GT(flight.y, 0.3f);
  EXPECT_GT(walk.z, -19);
  EXPECT_THAT(pausedFlight, IsAt(flight, 1e-4f));
  EXPECT_THAT(pausedWalk, IsAt(walk, 1e-3f));
}

TEST_F(PauseTest, AUnitGetsBackOnlyWhatItsPauseTook) {
  const Ref<TestUnit> unit = field_.AddUnit(Vec3(0));
  unit->body()->useGravity = false;
  unit->ExecColliderRemove();
  unit->Resume();
  EXPECT_FALSE(unit->collider()->Enabled() || unit->body()->useGravity);

  unit->ExecColliderRemoveEnd();
  unit->body()->velocity = {1, 0, 0};
  unit->Pause();
  unit->Pause();
  EXPECT_FALSE(unit->collider()->Enabled());
  unit->Resume();
  EXPECT_TRUE(unit->collider()->Enabled());
  EXPECT_EQ(unit->body()->velocity, Vec3(1, 0, 0));
}

// --- Speeds and settings

class MngrDataTest : public testing::Test {
 protected:
  TestField field_;
  Ref<TestUnit> unit_ = field_.AddUnit(Vec3(0));
  MngrDataValue& speeds_ = unit_->speeds();
  MngrData& data_ = MngrData::instance();
};

TEST_F(MngrDataTest, EffectiveSpeedsFollowPausesAndTheSharedFactor) {
  speeds_.SetSpeedAnim(2);
  speeds_.SetSpeedMove(-1);
  data_.slowAllEntity(2, 0.3f);
  data_.slowAllEntity(1, 0.5f);
  EXPECT_EQ(speeds_.speedAnimReal(), 1);
  EXPECT_EQ(speeds_.speedMoveReal(), 0);
  speeds_.SetSpeedPause(true);
  EXPECT_EQ(speeds_.speedAnimReal(), 0);
  EXPECT_EQ(unit_->animator()->Speed(), 0);
  speeds_.SetSpeedPause(false);
  EXPECT_EQ(unit_->animator()->Speed(), 1);

  field_.Steps(32);
  EXPECT_EQ(unit_->animator()->Speed(), 2);
  data_.slowAllEntity(5, 0.5f);
  field_.Steps(60);
  EXPECT_EQ(speeds_.speedAnimReal(), 1) << "the first timer was cancelled";
}

TEST_F(MngrDataTest, AHitSlowsTheAnimationButNotTheMove) {
  speeds_.SetStill(0.06f);
  EXPECT_EQ(unit_->animator()->Speed(), 0.5f);
  EXPECT_EQ(speeds_.speedMoveReal(), 1);
  field_.Steps(2);
  EXPECT_EQ(unit_->animator()->Speed(), 1);
}

TEST_F(MngrDataTest, ARootMotionRunFollowsOnlyTheMoveSpeedAndSurvivesAPause) {
  unit_->animator()->SetRootMotion(true);
  unit_->animatorController->PlayAnima("run");
  speeds_.SetSpeedMove(1.5f);
  speeds_.SetSpeedAnim(3);
  EXPECT_EQ(unit_->animator()->Speed(), 1.5f);
  speeds_.SetAnimPause(true);
  speeds_.SetAnimPause(false);
  EXPECT_EQ(unit_->animator()->Speed(), 1.5f);
}

TEST_F(MngrDataTest, EachRoleHasItsOwnSettings) {
  std::string& role = Mirel::Data::NetIO::ProtocolConstant::Instance().RoleID;
  role = "7";
  data_.SetAutoCombatMode(MngrData::AutoCombat::Automatic);
  data_.SetIsSkillAnimShow(false);
  EXPECT_EQ(engine::Settings::GetInt("com.dorn.skill.anim.autocombat.7"), 2);

  role = "8";
  EXPECT_EQ(data_.AutoCombatMode(), MngrData::AutoCombat::None);
  EXPECT_TRUE(data_.IsSkillAnimShow());
  engine::Settings::SetInt("com.dorn.skill.ui.uibattleskill.type.8", 9);
  EXPECT_EQ(data_.UIBattleSkillType(), MngrData::UIBattleSkillTypeEnum::Line);

  role = "7";
  EXPECT_EQ(data_.AutoCombatMode(), MngrData::AutoCombat::Automatic);
}

TEST_F(MngrDataTest, DeviceSettingsReachTheGraphics) {
  engine::Settings::SetInt("com.dorn.quality", 1);
  EXPECT_EQ(data_.Quality(), MngrData::QualityTypeEnum::Mid);
  data_.SetQuality(MngrData::QualityTypeEnum::Fastest);
  EXPECT_EQ(engine::Graphics::Instance().Quality(), 0);
  data_.SetQualityVSyncCount(1);
  EXPECT_EQ(data_.QualityVSyncCount(), 2);
  EXPECT_EQ(engine::Graphics::Instance().VSync(), 2);
}

}  // namespace
}  // namespace Tolvane
