#include "battle/hud/skills/UIBattleSkill.h"

#include "battle/hud/PlayedBattle.h"
#include "battle/hud/skills/UIBattleSkillViewSkill.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/skills/Skill.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"

namespace Tolvane {
namespace {

using namespace Played;

class SkillControlsTest : public testing::TestWithParam<Layout> {
 protected:
  SkillControlsTest() {
    player.EnterLobby();
    MngrData::instance().SetIsSkillAnimShow(false);
    StartBattle(player, GetParam());
    MeetEnemies(player);
  }

  static Ref<SceneObject> Part(const std::string& path) {
    return UIBattleSkill::instance()->Owner()->FindChild("BottomRight/" + path);
  }
  static Vec2 MiddleOf(const std::string& path) {
    return OnScreen::AreaOf(*Part(path)->Get<engine::Widget>())->Center();
  }
  static bool HasCast(int64_t servant) { return Gauges().GetServantPower(servant) < BuildPowerAndSharp::POWER_MAX / 2; }
  static Vec3 CastPoint() { return HeroEntity::instance->activeSkill->releaseTarget.GetTargetFeetPosition(); }
  static bool IsRound() { return GetParam() == Layout::Round; }

  void QuickTap(std::string_view control) {
    const Vec2 point = PointOf(control);
    player.FingerDown(point);
    player.FingerUp(point);
  }

  Vec2 BeginAim(int slot, Vec2 drag) {
    const Vec2 button = MiddleOf(fmt::format("btnSkill_{}", slot));
    player.FingerDown(button);
    player.FingerMove(button + drag);
    player.Wait(0.1f);
    return button + drag;
  }

  Player player;
};

INSTANTIATE_TEST_SUITE_P(Layouts, SkillControlsTest, testing::Values(Layout::Line, Layout::Round));

TEST_P(SkillControlsTest, TheAttackButtonAttacksAndLeavesAtMostFourEchoes) {
  for (int press = 0; press < 6; ++press) QuickTap("btnAtk");
  EXPECT_EQ(OnScreen::Find("BottomRight/effect").size(), 4u);
  const Ref<Entity> target = HeroEntity::instance->currentTarget;
  ASSERT_TRUE(target);
  const float health = target->GetProperty()->HP;
  player.WaitUntil([&] { return !target || target->GetProperty()->HP < health; }, "a hit");
}

TEST_P(SkillControlsTest, CastsAtTheAimedPointAndForgetsIt) {
  FillPower(kFox);
  const Vec2 end = BeginAim(0, {0, 50});
  const Vec3 spot = engine::Find("RecO")->Position();
  EXPECT_NEAR(glm::distance(spot, HeroEntity::instance->feetPosition() + Vec3(0, 0, 4)), 0, 0.2f)
      << "half of the range";
  player.FingerUp(end);
  ASSERT_TRUE(HasCast(kFox));
  EXPECT_NEAR(glm::distance(CastPoint(), spot), 0, 0.01f);
  EXPECT_FALSE(engine::Find("RecO"));

  player.Wait(3);
  Gauges().ReleaseSkill(kFox);  // as automatic combat does
  ASSERT_TRUE(HeroEntity::instance->currentTarget);
  EXPECT_NEAR(glm::distance(CastPoint(), HeroEntity::instance->currentTarget->feetPosition()), 0, 0.01f);
}

TEST_P(SkillControlsTest, AimsWithTheFingerOfThePressThoughAnotherComesDownAtOnce) {
  FillPower(kFox);
  const Vec2 button = MiddleOf("btnSkill_0"), ground{300, 300};
  engine::Input::Feed({.kind = engine::InputEvent::Down, .finger = 0, .position = button});
  player.FingerDown(ground, 1);
  player.FingerMove(button + Vec2(0, 50), 0);
  player.Wait(0.1f);
  EXPECT_TRUE(engine::Find("RecO"));
  player.FingerUp(ground, 1);
  EXPECT_FALSE(HasCast(kFox));
  player.FingerUp(button + Vec2(0, 50), 0);
  EXPECT_TRUE(HasCast(kFox));
}

// Else it would wait for a spot out of its range, and the hero for it.
TEST_P(SkillControlsTest, CastsAtFullRangeAlsoInADash) {
  FillPower(kFox);
  const Vec2 end = BeginAim(0, {0, 100});
  HeroEntity::instance->Owner()->SetPosition(HeroEntity::instance->feetPosition() - Vec3(0, 0, 0.8f));
  player.FingerUp(end);
  ASSERT_TRUE(HeroEntity::instance->activeSkill);
  EXPECT_TRUE(HeroEntity::instance->activeSkill->isStarted);
}

TEST_P(SkillControlsTest, TheFarthestSpotsBelowAndAboveTheHeroAreInView) {
  constexpr float kBottom = 0.05f, kTopBar = 0.88f;
  for (const float way : {-100.0f, 100.0f}) {
    FillPower(kFox);
    const Vec2 end = BeginAim(0, {0, way});
    player.Wait(0.5f);
    const float height = engine::Camera::Main()->WorldToViewport(engine::Find("RecO")->Position()).y;
    EXPECT_TRUE(height > kBottom && height < kTopBar) << height;
    player.FingerUp(end);
    player.Wait(3);
  }
}

TEST_P(SkillControlsTest, TheMouseAimsALane) {
  FillPower(kHeron);
  const Vec2 button = MiddleOf("btnSkill_1"), end = button - Vec2(300, 0);
  player.FingerMove(button, -1);
  player.FingerDown(button);
  player.FingerMove(end);
  player.Wait(0.1f);
  EXPECT_EQ(engine::Find("RoundDir")->Get<engine::Renderer>()->OwnMaterial()->GetFloat("_Width"), 8);
  const Vec3 expected = HeroEntity::instance->feetPosition() - Vec3(8, 0, 0);
  player.FingerUp(end);
  ASSERT_TRUE(HasCast(kHeron));
  EXPECT_NEAR(glm::distance(CastPoint(), expected), 0, 0.2f);
  player.Wait(4);
}

TEST_P(SkillControlsTest, CastsNothingOverTheCancelAreaWithoutPowerWhenHiddenOrPaused) {
  Gauges().ChangeServantPower(kFox, 600);
  const Vec2 end = BeginAim(0, {0, 50});
  EXPECT_FALSE(engine::Find("RecO"));
  player.FingerUp(end);
  EXPECT_FALSE(HasCast(kFox));

  FillPower(kFox);
  BeginAim(0, {0, 50});
  const Vec2 cancel = MiddleOf("cancelRelease");
  player.FingerMove(cancel);
  EXPECT_EQ(Part("cancelRelease")->Get<engine::Sprite>()->Tint(), Kit::kRose);
  player.FingerUp(cancel);
  EXPECT_FALSE(HasCast(kFox));

  BeginAim(0, {0, 50});
  BattleUI::Screen()->HideUI();
  EXPECT_FALSE(engine::Find("RecO"));
  player.FingerUp(end);
  BattleUI::Screen()->ShowUI();
  player.Wait(0.1f);
  EXPECT_FALSE(HasCast(kFox));

  BeginAim(0, {0, 50});
  player.Back();  // asks whether to leave
  player.FingerUp(end);
  player.Back();
  player.Wait(0.1f);
  EXPECT_FALSE(HasCast(kFox));
}

TEST_P(SkillControlsTest, ATapCastsInTheRoundLayoutAndTakesTheWeaponInTheLine) {
  FillPower(kHeron);
  player.Tap("btnSkill_1");
  EXPECT_EQ(HasCast(kHeron), IsRound());
  EXPECT_EQ(Gauges().currWeaponID, IsRound() ? kFoxWeapon : kHeronWeapon);
}

// Also if its finger has come and gone between two frames.
TEST_P(SkillControlsTest, AQuickFlickCastsAlongItsWayAndTakesNoWeapon) {
  const Vec2 start = MiddleOf("btnSkill_1") - Vec2(0, 30), end = start + Vec2(0, 25);
  for (const bool isSeen : {false, true}) {
    FillPower(kHeron);
    player.FingerDown(start);
    if (isSeen) player.FingerMove(end);
    player.FingerUp(end);
    ASSERT_TRUE(HasCast(kHeron)) << isSeen;
    EXPECT_NEAR(CastPoint().z - HeroEntity::instance->feetPosition().z, 8, 0.2f) << isSeen;
    EXPECT_EQ(Gauges().currWeaponID, kFoxWeapon);
    player.Wait(4);
  }
}

TEST_P(SkillControlsTest, ASwitchStartsTheCooldown) {
  QuickTap("btnDurability_1");
  QuickTap("btnDurability_1");  // a double click; its second half is refused
  player.Wait(0.45f);
  EXPECT_EQ(Gauges().currWeaponID, kHeronWeapon);
  EXPECT_EQ(Part("btnAtk/iconBG")->Get<engine::Sprite>()->SpriteName(), "Common_Weapon_Bg_R");
  EXPECT_EQ(Part("btnDurability_0/LabelWeaponTypeCD")->Get<engine::Label>()->Text(), "[i]1.0");
  QuickTap("btnDurability_0");
  player.Wait(1.2f);
  EXPECT_EQ(Gauges().currWeaponID, kHeronWeapon);
  EXPECT_EQ(Part("durabilitySelect")->LocalScale(), Vec3(1));

  if (IsRound())
    player.Drag("btnDurabilityRound", {-100, -160});
  else
    player.Tap("btnDurability_0");
  EXPECT_EQ(Gauges().currWeaponID, kFoxWeapon);
  EXPECT_EQ(Part("btnAtk/iconBG")->Get<engine::Sprite>()->SpriteName(), "Common_Weapon_Bg_SR");
  EXPECT_EQ(Part("durabilitySelect")->LocalPosition(), Part("btnSkill_0")->LocalPosition());
}

TEST_P(SkillControlsTest, SlotsCloseUpWhenOneIsHidden) {
  const Vec3 attack = Part("btnAtk")->LocalPosition(), last = Part("btnSkill_1")->LocalPosition();
  const auto onArc = [&](float degrees) { return attack + engine::Euler({0, 0, degrees}) * Vec3(260, 0, 0); };
  const auto expectFirstAt = [](Vec3 place) {
    EXPECT_NEAR(glm::distance(Part("btnSkill_0")->LocalPosition(), place), 0, 0.01f);
  };
  expectFirstAt(IsRound() ? onArc(165) : last - Vec3(140, 0, 0));
  UIBattleSkill::instance()->SetSkillBtnType(1, UIBattleSkillViewSkill::isHide);
  player.Wait(0.4f);
  expectFirstAt(IsRound() ? onArc(135) : last);
  EXPECT_FALSE(player.Sees("btnSkill_1"));
}

TEST_P(SkillControlsTest, EverySlotOfAFullTeamIsWithinReach) {
  auto& settings = Mirel::Level::BattlePlayerSettingManager::GetInstance();
  const std::vector pair = settings.GetCurrSvInfoList();
  const std::vector team{pair.at(0), pair.at(1), pair[0], pair[1]};
  settings.SetAllServants(team);
  UIBattleSkill::instance()->destroy();
  UIBattleSkill::Open();
  for (int slot = 1; slot < std::ssize(team); ++slot) {
    player.Tap(fmt::format("btnDurability_{}", slot));
    player.Wait(1.2f);  // the cooldown
    EXPECT_EQ(Gauges().currWeaponID, team[slot].wpID) << slot;
  }
}

TEST_P(SkillControlsTest, HintsAppearFiveSecondsAfterTheWeaponBroke) {
  const auto hints = [] { return OnScreen::Find("UIBattleSkillChangeWeaponHelp"); };
  Gauges().ChangeWeaponSharp(kFoxWeapon, 0);
  player.Wait(4.8f);
  EXPECT_TRUE(hints().empty());
  player.Wait(3);
  ASSERT_EQ(hints().size(), 1u);
  EXPECT_TRUE(engine::Near(hints()[0]->Position(), UIBattleSkill::instance()->OffsetVextor3SkillChangeWeapon(1)));
  player.Tap("btnDurability_1");
  EXPECT_TRUE(hints().empty());
}

TEST_P(SkillControlsTest, ASharpnessLockRestsDuringAPause) {
  HeroEntity::instance->ExecWeaponSharpLock(kFox, 2);
  player.Wait(1);
  PausePool::PauseButton();
  player.Wait(2);
  EXPECT_NEAR(Part("btnDurability_0/lock/scroll")->Get<engine::Sprite>()->FillAmount(), 0.5f, 0.05f);
  PausePool::ResumeButton();
  player.Wait(1.2f);
  EXPECT_FALSE(Part("btnDurability_0/lock")->ActiveSelf());
}

TEST(UIBattleSkillTest, TheHeroTakesTheWeaponThatALessonChooses) {
  Player player;
  player.EnterLobby();
  StartBattle(player);
  UIBattleSkill::instance()->resetWeapon("1");
  player.Wait(0.5f);
  EXPECT_EQ(Gauges().currWeaponID, kHeronWeapon);
}

TEST(UIBattleSkillTest, TheHeroBeginsEveryRunWithTheFirstSlotsWeapon) {
  Player player;
  player.EnterLobby();
  StartBattle(player, Layout::Line, {kHeron, kFox});
  EXPECT_EQ(Gauges().currWeaponID, kHeronWeapon);
  player.Tap("btnDurability_1");
  Mode().OnCombatRestart();
  AwaitState(player, State::PreCombat);
  AwaitState(player, State::CoreCombat);
  EXPECT_EQ(Gauges().currWeaponID, kHeronWeapon);
  EXPECT_EQ(Shown<engine::Sprite>("btnDurability_0/Bar")->SpriteName(), "Common_Weapon_Durability_Armed");
}

}  // namespace
}  // namespace Tolvane
